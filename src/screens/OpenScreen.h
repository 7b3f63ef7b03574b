#pragma once

#include "ui/framework/EUIResID.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// Adds the classes of all screens, overlays and widgets to the component table, under the names that layouts and the
/// panel stack know them by. Each folder brings its own, in a file `<Name>Screens.cpp`.
void AddScreens();

/// Tells the player that this version doesn't have what he has touched yet.
void SayComingSoon();

/// Opens a screen for a player who has touched its button. One that this version doesn't have yet says so.
void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr);
bool IsScreenBuilt(EUIResID screen);
