/*
 * Fills the tiles of the hub with the player's present state: lock, dot, counters, pictures and
 * countdowns. ShowTiles makes the full pass; for a tile with a lock look, ShowTileLock draws open
 * or locked first, and its result decides whether the details of that mode are filled in. Ticking
 * ends the pass and also answers the second event, so the countdowns are right at once and stay
 * so. UpdateOtherModeUI can run alone, as it does when a quick game is answered. Nothing is cached
 * here: each call reads the player data and the mode managers afresh.
 */
#include "screens/versus/hub/UI_ChooseMode.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerUnits.h"
#include "core/player/StageRecords.h"
#include "engine/effect/Animator.h"
#include "engine/widget/Sprite.h"
#include "features/UnLockType.h"
#include "features/events/EventData.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/stages/ChapterAwards.h"
#include "net/requests/StageRequests.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/road/Skirmish.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/modes/RescueTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kTileOpensAt = 530182, kTileTimeLeft = 530079; // language texts

/// A locked tile is grey and says when it opens; "FR_Open" holds what only an open one tells.
bool ShowTileLock(View tile, int unlockType, bool open)
{
    const auto row = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(unlockType));
    tile["BgSprite"].Get<Sprite>()->SetGrey(!open);
    tile["SP_Ground"].Get<Sprite>()->SetGrey(!open);
    tile["FR_Open"].Show(open);
    // A type without a row in the table leaves the label empty.
    tile["FR_Lock"].Show(!open)["LB_LockedNew"].Text(row ? Kit::Words(kTileOpensAt, row->unlockParam) : "");
    // The dot is cleared even on an open tile, so none is left from an earlier pass. A caller must
    // therefore set its own dot after this call, not before.
    tile.Dot(false);
    return open;
}

// For modes that depend on the unlock check alone. The world boss has a condition of its own and
// calls the other overload.
bool ShowTileLock(View tile, int unlockType)
{
    return ShowTileLock(tile, unlockType, Util::IsUnlockFunction(unlockType));
}

int SecondsUntilTicks(int64_t ticks)
{
    // A moment still ahead gives a negative difference, hence the minus: -90 becomes 90 seconds
    // left, while 5, a moment already past, becomes -5 and is held at 0. Ticks of 0 or less count
    // as no moment set and give 0 as well.
    return ticks > 0 ? static_cast<int>(std::max<int64_t>(-Util::GetDeltaTime(ticks), 0)) : 0;
}

void ShowWorldBossTile(View tile)
{
    constexpr int kComesAt = 3306500;
    constexpr uint32_t kBossDays = 14601; // a row of the calendar
    const auto days = TableMainActivity::Instance().GetData(kBossDays);
    if (ShowTileLock(tile, UnLockType::WorldBoss, UI_WorldPvBoss::IsShow())) {
        tile.Dot(UI_WorldPvBoss::HasAchievementRedPoint() || UI_WorldPvBoss::HasRedPointLimitCount());
    } else if (!Calendar::Runs(EEventType::DevilBattle) && days && !days->EventStartTime.empty()) {
        // Replaces the text ShowTileLock has just written, so it has to come after that call. It
        // applies only while the event is not running and its calendar row names a start;
        // otherwise the usual unlock text remains.
        tile["LB_LockedNew"].Text(Kit::Words(kComesAt, days->EventStartTime[0]));
    }
}

/// One after the other they play the motion.
void ShowParade(View row, const Ints& animals, std::string_view motion)
{
    Kit::Fill(row, animals, [&](View cell, int typeId, int index) {
        Skirmish::ShowAnimal(cell, "SP_Normal", "SP_Hurt", typeId);
        // The start is shifted by the animal's share of the row: four animals get 0, 0.25, 0.5 and
        // 0.75, so they do not move in step. An empty list has no cell and so no division by zero.
        cell.Get<Animator>()->Play(motion, static_cast<float>(index) / static_cast<float>(animals.size()));
    });
}

}

void UI_ChooseMode::ShowTiles()
{
    EventData& events = EventData::Instance();
    if (const View tile = Ui("relaxMode"); ShowTileLock(tile, UnLockType::Melee)) {
        // The same two conditions ClickedQuickGame demands: a win today and battles left. The dot
        // thus promises a quick game that will not be refused for either reason.
        tile.Dot(
            PlayerDaily::Instance().TodayArcadeWinTimes > 0 && PlayerScores::Instance().TodayOtherModeBattleCounts > 0);
        // The count is refreshed as long as today's streak has not passed the target: with a
        // target of 3, streaks of 0 to 3 qualify and 4 does not.
        if (Calendar::Runs(EEventType::ScratchCard)
            && events.GetGGLWinTarget() >= PlayerDaily::Instance().TodayArcadeStreakWinNow) {
            events.sendManage = false;
            tile["BT_GuaGuaLe"].Text(events.GetAwardCount());
        }
    }
    if (const View tile = Ui("rankMode"); ShowTileLock(tile, UnLockType::Rank)) {
        tile.Dot(events.isCanGetRankStarReward() || events.isCanGetRankOneKey());
        GradeLook::ShowCupAndStars(tile["FR_GroupIcon"], PlayerScores::Instance().Score_normal);
    }
    if (const View tile = Ui("trialMode"); ShowTileLock(tile, UnLockType::TrialTower)) {
        TrialTowerManager& tower = TrialTowerManager::Instance();
        tile.Dot(tower.HasNews());
        // Before the first floor is passed currentPass is 0 and the label is hidden; 12 gives
        // "第12层".
        tile["LB_Layers"].Show(tower.currentPass > 0).Text(Kit::Words("第{0}层", tower.currentPass));
    }
    if (const View tile = Ui("BT_RescueMode"); ShowTileLock(tile, UnLockType::RescueMode)) {
        RescueModeManager& rescue = RescueModeManager::Instance();
        tile.Dot(rescue.HasNews());
        tile["FR_Finish"].Show(rescue.isGetBossAward);
    }
    if (const View tile = Ui("BT_DailyChallenge"); ShowTileLock(tile, UnLockType::DailyChallenge)) {
        tile.Dot(DailyChallengeManager::Instance().IsShowRedPoint());
    }
    if (const View tile = Ui("CoopeationMode"); ShowTileLock(tile, UnLockType::JointBattle)) {
        tile.Dot(P2VEData::Instance().CanShow2VEBossRedPoint());
    }
    ShowWorldBossTile(Ui("BT_WorldBoss"));
    // Unlike the tiles above, this one vanishes while locked instead of turning grey.
    Ui("WorldPKMode").Show(Util::IsUnlockFunction(UnLockType::WorldBattle));
    UpdateOtherModeUI();
    ShowAdventure();
    // Without this the countdowns would show old values until the next second event.
    Ticking();
}

// Writes the battles left today against the daily maximum, whether or not the tile is unlocked. It
// touches no dot, so it can run apart from ShowTiles.
void UI_ChooseMode::UpdateOtherModeUI()
{
    constexpr int kBattlesLeft = 20438;
    const View tile = Ui("relaxMode");
    tile["Label_ticket"].Text(Kit::Words(
        kBattlesLeft, PlayerScores::Instance().TodayOtherModeBattleCounts, GameDefines::ArcadeMaxWinAwardCount));
    // If today has no mode, the tile keeps the picture it has.
    if (const Maybe<const DataBananaMode> mode = Util::GetTodayGameType()) {
        tile["BgSprite"].Picture(mode->Modeicon);
    }
}

void UI_ChooseMode::ShowAdventure()
{
    const View tile = Ui("BT_Adventure");
    if (!ShowTileLock(tile, UnLockType::PVEBattle)) {
        return;
    }
    tile.Dot(Util::BHaveNoGetChapterIdList(StageRows::kNormal) || Util::BHaveNoGetChapterIdList(StageRows::kElite));
    if (PlayerHome::Instance().hangUpInfos.empty()) {
        // Sent at each call for as long as the list is empty. The tile does not wait for the
        // reply; the lines below draw it from what is known now.
        NetManager::RequestChangeHangUp(1);
    }
    // A player who has passed nothing has 0 here, which is raised to 1 so that the first stage is
    // named.
    const auto stage = StageRows::Row(std::max(PlayerStages::Instance().GetCurrentMaxPass(StageRows::kNormal), 1));
    tile["LB_Stage"].Text(stage ? stage->Number() : "");
    tile["LB_ChapterName"].Text(stage ? StageRows::Name(*stage) : "");
    ShowSkirmish();
}

/// The player's animals against those of the stage on which they idle.
void UI_ChooseMode::ShowSkirmish()
{
    const View tile = Ui("BT_Adventure");
    Ints own;
    // Without a formation the list stays empty and the parade is filled with no animals.
    if (const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation()) {
        for (const auto& [place, animal] : formation->actorsDic) {
            own.push_back(Kit::UnitOf(*animal).typeId);
        }
    }
    ShowParade(tile["FR_Animals"], own, "StageAnimal");
    // The idling stage can differ from the one named on the tile, which follows the highest pass.
    // Without stageInfo stage 1 is used; if the stage has no row, ground and enemies stay as they
    // were.
    if (const auto stage = StageRows::Row(
            PlayerStages::Instance().stageInfo ? PlayerStages::Instance().stageInfo->curHangUpStageID : 1)) {
        tile["SP_Ground"].Picture(StageRows::ChapterPicture(stage->chapter));
        ShowParade(tile["FR_Enemies"], stage->enemy_animation_ids, "StageEnemyGroup");
    }
}

// Both countdowns are worked out anew from a fixed moment rather than lowered by one, so a late or
// lost tick causes no drift. At 0 a label is hidden.
void UI_ChooseMode::Ticking()
{
    constexpr int kSweepIn = 530141;
    const TrialTowerManager& tower = TrialTowerManager::Instance();
    const int rescue = SecondsUntilTicks(RescueModeManager::Instance().nextRefreshTime);
    const int sweep = SecondsUntilTicks(tower.sweepStartTime.Ticks());
    Ui("BT_RescueMode")["LB_TimeRest"]
        .Show(rescue > 0)
        .Text(Kit::Words(kTileTimeLeft, Util::GetTime03Simple03(rescue)));
    // A moment ahead is not enough here: the tower must also allow the sweep.
    Ui("trialMode")["LB_TimeRest"]
        .Show(sweep > 0 && tower.canSweep)
        .Text(Kit::Words(kSweepIn, Util::GetTime03Simple03(sweep)));
    UpdatePvBossTimer();
}

void UI_ChooseMode::UpdatePvBossTimer()
{
    constexpr int kBeginsIn = 3300030;
    // While the boss is not on show, its tile carries the lock text and has no countdown to
    // update.
    if (!UI_WorldPvBoss::IsShow()) {
        return;
    }
    const bool here = UI_WorldPvBoss::IsStart();
    // One label serves two countdowns, to the end while the fight is on and to the start before
    // it. The flag is read once so that the time and the words around it always belong together.
    const TimeSpan left = here ? UI_WorldPvBoss::GetEndTime() : UI_WorldPvBoss::GetStartTime();
    Ui("BT_WorldBoss")["FR_Active"].Show(here);
    Ui("BT_WorldBoss")["LB_TimeRest"].Text(
        Kit::Words(here ? kTileTimeLeft : kBeginsIn, Util::GetTime03Simple03(ToInt(left.TotalSeconds()))));
}
