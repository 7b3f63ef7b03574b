/*
 * Fills the shared PlayerData with a sample player for tests. Times hang on a single `now`, so
 * that what is finished or still running stays so whenever the tests run. Lessons are only added
 * here: a later call with `knowsAllFunctions` false doesn't take back the guides of an earlier
 * one.
 */
#pragma once

#include "core/player/FormationData.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "engine/storage/Preferences.h"
#include "util/Time.h"

/// Somebody who has played for a while: animals that earn coins, chests, and the tutorial behind them.
inline void MeetPlayer(int level = 28, bool knowsAllFunctions = true)
{
    constexpr int kLessons[] = { 100, 200, 300, 500, 1100, 1200, 1500 };
    constexpr int kAnimals[] = { 10001, 10011, 10019, 10020, 10025, 10028 };
    PlayerData& player = PlayerData::Instance();
    player.ID = 100024;
    player.Name = "小团子";
    player.Icon = "portrait-shiba";
    player.Level = level;
    player.Exp = 4200;
    player.Money = 248000;
    player.RmbDiamond = 1280;
    player.Seed = 36;
    player.vitCount = 86;
    player.Score_normal = 900;
    player.IsCumulativeSigninToday = true;
    player.playerFormationsList = { MakePtr<FormationData>(), MakePtr<FormationData>(), MakePtr<FormationData>() };
    player.playerSelectMapID = 1;
    player.curServerName = "绵绵云端";
    player.curSectionName = "一区";
    for (const int lesson : kLessons) {
        player.SetNewbeeFinish(lesson);
    }
    constexpr int kFirstFunctionGuide = 2700, kLastFunctionGuide = 7900;
    // Runs from 2700 to 7900 by 50, both ends included: 105 guides, or none if the flag is false.
    for (int guide = kFirstFunctionGuide; knowsAllFunctions && guide <= kLastFunctionGuide; guide += 50) {
        player.SetNewbeeFinish(guide);
    }
    Preferences::SetInt("NEWBEE_IS_DONE", 1);
    const DateTime now = Util::GetCurrentDateTime();
    player.roleCreateTime = now.AddDays(-2);
    // The same moment in ticks, so it has to follow the line above.
    player.RegisteTimeData = player.roleCreateTime.Ticks();
    for (const int animal : kAnimals) {
        player.UpdateActor(animal, 5, 1, 3, "", "", 1, 0, "", now.AddHours(5).Ticks(), 0);
        // A separate record for each animal, so that changing one leaves the others alone.
        auto income = MakePtr<HuangUpMoneyInfo>();
        income->startTime = now.AddHours(-3);
        income->stepLength = 60;
        income->moneyGain = 120;
        player.actorHangupMoneyDic.Set(animal, { income });
    }
    // The two lists go together by place: 1001 was finished a minute ago, 1002 has two hours left,
    // 1003 has no time set.
    player.UnitChestIDList = { 1001, 1002, 1003, 0 };
    player.UnitChestFinishedTimeDataList = { now.AddMinutes(-1).Ticks(), now.AddHours(2).Ticks(), 0, 0 };
}
