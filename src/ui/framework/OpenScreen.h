#pragma once

#include "ui/framework/EUIResID.h"
#include "ui/framework/UIPanelOpenParamter.h"

/// Opens a screen for a player who has touched its button. Nothing happens for one that the store's review hides.
void OpenScreen(EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr);
