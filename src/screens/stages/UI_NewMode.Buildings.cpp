/*
 * Decides what each building of the hall shows and what happens when it is clicked.
 * RefreshBuildings walks the building table, switches the locked and open parts, and lets ShowMode
 * fill an open building and report whether its red point is due. RefreshQuickEntries does the same
 * kind of work for the shortcuts in the corner. Clicks arrive at Enter, which sends matching,
 * world boss and arena down paths of their own and opens a screen for the others once the unlock
 * check has passed.
 */
#include "screens/stages/UI_NewMode.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/RankRecords.h"
#include "engine/layout/Layout.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/Unlocking.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/Melee.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/stages/ChapterAwards.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "screens/stages/HallBuildings.h"
#include "screens/stages/StageRows.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/modes/RescueTables.h"
#include "tables/ranks/GradeTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/View.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Jumps.h"
#include "util/Progress.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr int kOpensAt = 530182, kBossComesAt = 3306500, kFloor = 3312153; // language texts

Maybe<const DataUnlockLevel> UnlockRow(int type)
{
    return TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(type));
}

bool IsOpen(int unlockType)
{
    // The arena needs its own unlock and a running calendar event; for the other types the common
    // unlock check decides alone.
    return unlockType == UnLockType::Arena
        ? ArenaBattleManager::Instance().IsUnlockArena() && Calendar::Runs(EEventType::ArenaBattle)
        : Util::IsUnlockFunction(unlockType);
}

// Each of these shows what an open building tells of its mode, and says whether something waits there.

bool ShowMelee(View building)
{
    // Without a mode for today the building keeps the picture it has.
    if (const Maybe<const DataBananaMode> mode = Util::GetTodayGameType()) {
        building["SP_Build/center/FR_BoardScreen/SP_ModePicture"].Picture(mode->Modeicon);
    }
    return Melee::OneKeyWaits();
}

bool ShowTower(View building)
{
    TrialTowerManager& tower = TrialTowerManager::Instance();
    building["LB_Layers"].Text(Kit::Words(kFloor, tower.currentPass));
    return tower.HasNews();
}

bool ShowWorldBoss(View building)
{
    const bool runs = Calendar::Runs(EEventType::DevilBattle);
    // True only while the event runs as well, so the active mark can't show over the disabled
    // picture.
    const bool here = runs && UI_WorldPvBoss::IsStart();
    building["SP_Build/SP_Enable"].Show(runs);
    building["SP_Build/SP_Disable"].Show(!runs);
    building["FR_Active"].Show(here);
    // Achievements may call for attention during the whole event, the limited count only once the
    // boss has started.
    return (runs && UI_WorldPvBoss::HasAchievementRedPoint()) || (here && UI_WorldPvBoss::HasRedPointLimitCount());
}

bool ShowRescue(View building)
{
    RescueModeManager& rescue = RescueModeManager::Instance();
    building["SP_Build/SP_State_Enable"].Show(!rescue.isGetBossAward);
    building["SP_Build/SP_State_Finish"].Show(rescue.isGetBossAward);
    return rescue.HasNews();
}

bool ShowRank(View building)
{
    PlayerScores& player = PlayerScores::Instance();
    // Without area data the grade is 0. A grade that the table doesn't know leaves the cup and
    // stars as they are, while the season dates are still filled in.
    const int grade = player.my_areaData ? player.my_areaData->grade_id : 0;
    if (TableChampionConfig::Instance().ContainsKey(static_cast<uint32_t>(grade))) {
        GradeLook::ShowCupAndStars(building["FR_GroupIcon"].GetNode(), player.Score_normal);
    }
    GradeLook::ShowSeasonDates(building["FR_SeasonInfo"].GetNode());
    return EventData::Instance().isCanGetRankStarReward() || EventData::Instance().isCanGetRankOneKey();
}

bool ShowAdventure(View building)
{
    // As long as the list is empty, each refresh of an open adventure building asks the server
    // again to hang up at stage 1.
    if (PlayerHome::Instance().hangUpInfos.empty()) {
        NetManager::RequestChangeHangUp(1);
    }
    // A player who has passed nothing yet has 0 here; the max turns that into stage 1, so the flag
    // still has a stage to name.
    if (const auto stage
        = StageRows::Row(std::max(PlayerStages::Instance().GetCurrentMaxPass(StageRows::kNormal), 1))) {
        building["FR_Flag/LB_Stage"].Text(stage->Number());
        building["SP_Build/FR_Panel/SP_ChapterBg"].Picture(StageRows::ChapterPicture(stage->chapter));
    }
    // Uncollected chapter awards of either kind, normal or elite, light the red point.
    return Util::BHaveNoGetChapterIdList(StageRows::kNormal) || Util::BHaveNoGetChapterIdList(StageRows::kElite);
}

bool ShowArena(View building)
{
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    // Looks into the ranking of the other battle type: type 1 reads ranking 2, and any other value
    // reads ranking 1.
    const auto ranking = arena.arenaRankDic.Find(arena.curBattleType == 1 ? 2 : 1);
    // A ranking that isn't there ends up as no champion, the same as a ranking without a first
    // place.
    const Maybe<const ArenaRankInfo> champion = ranking ? arena.GetRankInfo(*ranking, 1) : nullptr;
    const View stand = building["ChampionMode"];
    stand["LB_Name"].Literal(champion ? champion->name : "");
    // Name and figure are set in both cases, so a champion from an earlier refresh doesn't stay on
    // the stand.
    stand["SP_Champion"].Show(champion != nullptr);
    if (champion) {
        Util::SetPlayerSkelda(stand["SP_Champion"].GetNode(), champion->roleId, 0, -200, 100, 100);
        Util::SetPlayerTitle(stand["SP_Title"].GetNode(), champion->titleId);
    }
    return arena.BNotice();
}

// Does two things at once: it fills in the parts that belong to the mode and returns whether the
// red point is due. Call it for open buildings only, since some branches show nodes that a locked
// building has to hide, and the adventure branch may send a request.
bool ShowMode(View building, int unlockType)
{
    switch (unlockType) {
    case UnLockType::DailyChallenge:
        return DailyChallengeManager::Instance().IsShowRedPoint();
    case UnLockType::JointBattle:
        return P2VEData::Instance().CanShow2VEBossRedPoint();
    case UnLockType::RescueMode:
        return ShowRescue(building);
    case UnLockType::Melee:
        return ShowMelee(building);
    case UnLockType::PVEBattle:
        return ShowAdventure(building);
    case UnLockType::Rank:
        return ShowRank(building);
    case UnLockType::TrialTower:
        return ShowTower(building);
    case UnLockType::Arena:
        return ShowArena(building);
    case UnLockType::WorldBoss:
        return ShowWorldBoss(building);
    // Matching ends here: its building has nothing to fill in and gets no red point.
    default:
        return false;
    }
}

}

// --- showing

void UI_NewMode::RefreshBuildings()
{
    // Looked up with Optional, so a building may lack some of them. FR_BuildLocked and RedPoint
    // below are expected on every building.
    constexpr const char* kOnlyWhenOpen[]
        = { "SP_Build", "LB_Layers", "FR_Active", "FR_GroupIcon", "FR_SeasonInfo", "ChampionMode" };
    for (const HallBuilding& building : kHallBuildings) {
        const View node = _builds[building.name];
        const bool open = IsOpen(building.unlockType);
        // Has to run before ShowMode, which may hide some of these again. FR_Active, for one, is
        // switched on here for an open world boss and off again there when the boss hasn't
        // started.
        for (const char* name : kOnlyWhenOpen) {
            node.Optional(name).Show(open);
        }
        node["FR_BuildLocked"].Show(!open);
        // The && keeps ShowMode from running for a locked building.
        node["RedPoint"].Show(open && ShowMode(node, building.unlockType));
        // Only a locked building with a row in the unlock table gets a new text; the number in it
        // is the row's unlockParam.
        if (const Maybe<const DataUnlockLevel> row = UnlockRow(building.unlockType); row && !open) {
            node["FR_BuildLocked/LB_LockedNew"].Text(Kit::Words(kOpensAt, row->unlockParam));
        }
    }
}

void UI_NewMode::RefreshQuickEntries()
{
    const auto suggested = [](MainFastType mode) { return MainFastShowManager::Instance().CanFastShow(mode); };
    P2VEData& coop = P2VEData::Instance();
    const View grid = Ui("AN_TOP_RIGHT/FR_NoticeList/gird");
    // Three conditions must hold together: the boss has started, the maximum isn't reached, and
    // the mode is shown to this player.
    grid["BT_WorldBoss"].Show(UI_WorldPvBoss::IsStart() && !UI_WorldPvBoss::IsMax() && UI_WorldPvBoss::IsShow());
    grid["BT_Arcade"].Show(suggested(MainFastType::Melee));
    grid["BT_Rescue"].Show(suggested(MainFastType::Rescue));
    grid["BT_Trial"].Show(suggested(MainFastType::Trial));
    grid["BT_Rank"].Show(suggested(MainFastType::Rank));
    // The sweep entry gives way to the adventure: if both are suggested, it stays hidden.
    grid["BT_AdvantureSwap"].Show(!suggested(MainFastType::Adventure) && suggested(MainFastType::AdventureSweep));
    // Counts the fights left at the furthest stage passed, so the entry goes away when they are
    // used up.
    grid["BT_Coopeation"].Show(
        IsOpen(UnLockType::JointBattle) && coop.GetStageBattleRestCount(coop.GetMaxPassStageID()) > 0);
    grid["BT_DailyChallenge"].Show(
        IsOpen(UnLockType::DailyChallenge) && DailyChallengeManager::Instance().IsShowRedPoint());
    // Comes last, when it is settled which entries show.
    grid.Get<Layout>()->Reposition();
}

// --- entering

void UI_NewMode::Enter(int unlockType, EUIResID screen)
{
    // These three check their own conditions and ignore the screen that was passed in. The screen
    // in the matching row is therefore not opened from here.
    if (unlockType == UnLockType::Matching) {
        StartRelaxMatch();
    } else if (unlockType == UnLockType::WorldBoss) {
        EnterWorldBoss();
    } else if (unlockType == UnLockType::Arena) {
        // The common check below doesn't know about the arena's calendar event, so the arena can't
        // go through it.
        EnterArena();
    } else if (Util::IsUnlockFunctionAndTips(unlockType, false)) {
        OpenScreen(screen);
    }
}

// Called from a click on the building and from OnPanelOpen when the player wants another match.
// Neither caller checks the unlock, so it is done here first, and a locked mode ends the call
// before anything is stored or sent.
void UI_NewMode::StartRelaxMatch()
{
    if (!Util::IsUnlockFunctionAndTips(UnLockType::Matching, false)) {
        return;
    }
    if (Util::BGuidingType(Lessons::kMatch)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickMatch");
    }
    QoDataAnalyticsManager::Instance().OnEvent("UI_ClickMatch");
    // Stored before the request goes out. OnPanelOpen compares this value later to decide whether
    // another match of this kind should start.
    PlayerScores::Instance().Cur_Matching_GameType = GameType::Relex;
    GameConfige::enterChestEmptyIndex = Util::GetChestEmptyIndex();
    // The waiting view starts with the server's reply, not with the click.
    NetManager::JoinMatching(
        static_cast<int>(GameType::Relex), [](Ptr<ActionResult>) { UI_Tips::Instance()->StartPlayBattleMatch(); });
}

void UI_NewMode::EnterWorldBoss()
{
    constexpr uint32_t kBossDays = 14601; // a row of the calendar
    // Tries three cases in order. A boss that is shown opens its screen; an event that runs
    // without being shown goes to the unlock check for its tip; otherwise the player is told the
    // first start time from the calendar. If the row is missing or has no start time, the click
    // does nothing.
    if (UI_WorldPvBoss::IsShow()) {
        OpenScreen(UUID_WorldPvBoss);
    } else if (Calendar::Runs(EEventType::DevilBattle)) {
        Util::IsUnlockFunctionAndTips(UnLockType::WorldBoss, false);
    } else if (const auto row = TableMainActivity::Instance().GetData(kBossDays); row && !row->EventStartTime.empty()) {
        Kit::Say(Kit::Words(kBossComesAt, row->EventStartTime[0]));
    }
}

void UI_NewMode::EnterArena()
{
    // Uses the same test as the building's look, so an arena that looks open also opens. Otherwise
    // the row's text is filled with unlockParam, and without a row nothing is said.
    if (IsOpen(UnLockType::Arena)) {
        OpenScreen(UIID_ArenaEntry);
    } else if (const Maybe<const DataUnlockLevel> row = UnlockRow(UnLockType::Arena)) {
        Kit::Say(Format(Util::WordsOf(row->unlock_des, kOpensAt), row->unlockParam));
    }
}
