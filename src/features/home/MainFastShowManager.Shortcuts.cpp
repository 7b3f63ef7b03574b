/*
 * Decides which shortcuts the home screen offers. CanFastShow first asks ModeKnown whether the
 * mode is unlocked and its lesson finished, and only then applies the mode's own test. Except for
 * Trial, that test lists its rules in a fixed order, and AnyRule pairs them by position with
 * switches from the configuration. The rules draw on the visit and battle marks of this manager
 * and on the player's records of the day.
 */
#include "features/home/MainFastShowManager.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/StageRecords.h"
#include "features/UnLockType.h"
#include "features/home/NoticeTerms.h"
#include "features/missions/MeleeMissionManager.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/PlayerSettings.h"
#include "tables/ClientConfigTables.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"

using namespace NoticeTerms;

namespace {

// The last steps of the lessons that introduce the modes.
constexpr int kRankLesson = 1500, kAdventureLesson = 3100, kMeleeLesson = 4200, kTrialLesson = 4300,
              kRescueLesson = 5300;
constexpr int kWorthwhileSweepTime = 180;

bool ModeKnown(int function, int lesson)
{
    return Util::IsUnlockFunction(function) && PlayerTutorial::Instance().isNewbeeFinished(lesson);
}

/// The configuration switches each rule on by a number above 0 in its place.
bool AnyRule(const std::vector<int>& switches, std::initializer_list<bool> rules)
{
    size_t place = 0;
    for (const bool holds : rules) {
        // The place advances for rules that fail or are switched off too, so position alone ties a
        // rule to its switch. Switches {0, 1} with rules {true, false} give false: the first rule
        // holds but is off, the second is on but fails. The caller has worked out all the rules
        // beforehand, so an early return skips none of their calls.
        if (Entry(switches, place++) > 0 && holds) {
            return true;
        }
    }
    return false;
}

bool NextStageUnbeaten()
{
    const auto& stages = PlayerStages::Instance().stageInfo;
    const auto stage
        = stages ? stages->stageDic.Get(Util::StageAllowed(PlayerStages::Instance().GetMaxPassStage(1))) : nullptr;
    // Without stage data, or without a record of that stage, it counts as unbeaten.
    return !stage || Entry(stage->stars, 0) < 1;
}

}

bool MainFastShowManager::CanFastShow(MainFastType mainFastType) const
{
    switch (mainFastType) {
    case MainFastType::Melee:
        return ModeKnown(UnLockType::Melee, kMeleeLesson) && CanShowMelee();
    case MainFastType::Rescue:
        return ModeKnown(UnLockType::RescueMode, kRescueLesson) && CanShowRescue();
    case MainFastType::Trial:
        return ModeKnown(UnLockType::TrialTower, kTrialLesson) && TrialTowerManager::Instance().IsCanGetHangUp()
            && TrialTowerManager::Instance().SweepTime() >= kWorthwhileSweepTime;
    case MainFastType::Rank:
        return ModeKnown(UnLockType::Rank, kRankLesson) && CanShowRank();
    case MainFastType::Adventure:
        return ModeKnown(UnLockType::PVEBattle, kAdventureLesson)
            && CanShowAdventure(GameDefines::MainFastShowAdventureArr, Util::IsCanContinueStage(true, true));
    case MainFastType::AdventureSweep:
        // Differs from Adventure only in the switches and the first rule; the lesson and the marks
        // are the same.
        return ModeKnown(UnLockType::PVEBattle, kAdventureLesson)
            && CanShowAdventure(GameDefines::MainFastShowAdventureSweepArr, NextStageUnbeaten());
    default:
        // None ends here, as does a new type until it gets a case.
        return false;
    }
}

bool MainFastShowManager::CanShowMelee() const
{
    constexpr MainFastType mode = MainFastType::Melee;
    const bool awardWaits = std::ranges::any_of(MeleeMissionManager::Instance().missionList,
        [](const MeleeMissionInfo& mission) { return !mission.isGet && mission.step > 0; });
    // The order has to match the configuration: with switches {0, 0, 1, 0, 0, 0} only the third
    // rule counts, so the shortcut shows until the first arcade win of the day. A rule inserted in
    // the middle would shift the switches of those behind it.
    return AnyRule(GameDefines::MainFastShowMeleeArr,
        { PlayerScores::Instance().TodayOtherModeBattleCounts > 0, !GetCurrentDayChange(mode),
            PlayerDaily::Instance().TodayArcadeWinTimes <= 0, !GetCurrentLoginIn(mode), !GetCurrentDayIn(mode),
            awardWaits });
}

bool MainFastShowManager::CanShowRescue() const
{
    constexpr MainFastType mode = MainFastType::Rescue;
    return AnyRule(GameDefines::MainFastShowRescueArr,
        { RescueModeManager::Instance().IsClickRescueMode(), !GetCurrentLoginIn(mode), !GetCurrentDayIn(mode) });
}

bool MainFastShowManager::CanShowRank() const
{
    constexpr MainFastType mode = MainFastType::Rank;
    const auto level = TableExp::Instance().GetData(PlayerLevel::Instance().TodayLevel);
    return AnyRule(GameDefines::MainFastShowRankArr,
        { !GetCurrentDayChange(mode), !GetCurrentLoginIn(mode), !GetCurrentDayIn(mode),
            PlayerScores::Instance().RankAndRelaxWinTimesToday > 0,
            level && PlayerLevel::Instance().TodayGainExpFromFight < level->max_exp_per_day });
}

bool MainFastShowManager::CanShowAdventure(const std::vector<int>& switches, bool firstRule) const
{
    // AdventureSweep is judged by the marks of Adventure as well, so a visit marked for Adventure
    // counts for both shortcuts.
    constexpr MainFastType mode = MainFastType::Adventure;
    return AnyRule(switches,
        { firstRule, !GetCurrentLoginIn(mode), !GetCurrentDayIn(mode), !GetCurrentLoginChange(mode),
            !GetCurrentDayChange(mode), PlayerHome::Instance().vitCount >= Entry(GameDefines::VitStageArr, 0) });
}
