/*
 * Ties each building of the street to its layout node, its unlock type and its screen, in one
 * constant table. The order of the rows matters: the search for news walks them from either end,
 * and a clicked arrow turns a row's index into a scroll position.
 */
#pragma once

#include "features/UnLockType.h"
#include "ui/framework/EUIResID.h"

struct HallBuilding {
    // Looked up as a child of the street by exactly this spelling.
    const char* name;
    int unlockType;
    EUIResID screen;
};

/// From left to right, as the layout has them.
inline constexpr HallBuilding kHallBuildings[] = {
    { .name = "BT_DailyChallenge", .unlockType = UnLockType::DailyChallenge, .screen = UIID_DailyChallenge },
    { .name = "CoopeationMode", .unlockType = UnLockType::JointBattle, .screen = UIID_CoopeationBoss },
    { .name = "BT_RescueMode", .unlockType = UnLockType::RescueMode, .screen = UIID_RescueMode },
    { .name = "relaxMode", .unlockType = UnLockType::Melee, .screen = UIID_ArcadeMode },
    { .name = "BT_Adventure", .unlockType = UnLockType::PVEBattle, .screen = UIID_StageNew },
    { .name = "rankMode", .unlockType = UnLockType::Rank, .screen = UIID_RankFight },
    { .name = "matchMode", .unlockType = UnLockType::Matching, .screen = UIID_Begin }, // it has no screen
    { .name = "trialMode", .unlockType = UnLockType::TrialTower, .screen = UIID_TrialTower },
    { .name = "NewPvPMode", .unlockType = UnLockType::Arena, .screen = UIID_ArenaEntry },
    { .name = "BT_WorldBoss", .unlockType = UnLockType::WorldBoss, .screen = UUID_WorldPvBoss },
};
