#pragma once

#include "ui/framework/EUIResID.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// Adds the classes of all screens, overlays and widgets to the component table, under the names that layouts and the
/// panel stack know them by. Each folder brings its own, in a file `<Name>Screens.cpp`.
void AddScreens();

/// Opens a screen for a player who has touched its button. Nothing happens for one that the store's review hides.
void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr);
