#pragma once

#include "ui/framework/EUIResID.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// Opens a screen for a player who has touched its button. One that this version doesn't have yet says so.
void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr);
