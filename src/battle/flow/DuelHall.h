#pragma once

#include "settings/GameConfige.h"
#include "ui/framework/EUIResID.h"

/// Where the present battle was begun: there a duel leads back that is called off.
inline EUIResID DuelHall()
{
    switch (GameConfige::_gameType) {
    case GameType::P2VE:
        return UIID_CoopeationBoss;
    case GameType::FriendBattle:
    case GameType::FairBattle:
    case GameType::Arcade_Invite:
        return FriendView;
    default:
        return UIID_NewMode;
    }
}
