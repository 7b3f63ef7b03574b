#pragma once

#include "ui/framework/EUIResID.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// Tells the player that this version doesn't have what he has touched yet.
void SayComingSoon();

/// Opens a screen for a player who has touched its button. One that this version doesn't have yet says so.
void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr);
bool IsScreenBuilt(EUIResID screen);
