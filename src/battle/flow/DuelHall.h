#pragma once

#include "settings/GameConfige.h"
#include "ui/framework/EUIResID.h"

/// Where a battle leads back that is called off.
inline EUIResID DuelHall() { return GameConfige::_gameType == GameType::P2VE ? UIID_CoopeationBoss : UIID_NewMode; }
