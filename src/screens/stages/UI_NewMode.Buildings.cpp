#include "screens/stages/UI_NewMode.h"
#include "battle/GameType.h"
#include "core/player/PlayerData.h"
#include "core/player/RankRecords.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/role/LeadManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/Calendar.h"
#include "screens/OpenScreen.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "screens/stages/HallBuildings.h"
#include "screens/stages/StageRows.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/ranks/GradeTables.h"
#include "tutorial/Lessons.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/View.h"
#include "ui/widgets/FloatWord.h"
#include "util/Jumps.h"
#include "util/PlayerLook.h"
#include "util/Progress.h"
#include "util/RedPoints.h"
#include "util/Time.h"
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
    return unlockType == UnLockType::Arena
        ? ArenaBattleManager::Instance().IsUnlockArena() && Calendar::Runs(EEventType::ArenaBattle)
        : Util::IsUnlockFunction(unlockType);
}

// Each of these shows what an open building tells of its mode, and says whether something waits there.

bool ShowMelee(Node& building)
{
    if (const Maybe<const DataBananaMode> mode = Util::GetTodayGameType()) {
        UIHelp::UpdateSprite(building, "SP_Build/center/FR_BoardScreen/SP_ModePicture", mode->Modeicon);
    }
    const PlayerData& player = PlayerData::Instance();
    const int level = GameDefines::arcadeOneKeyUnlockArr.at(0);
    const int vip = GameDefines::arcadeOneKeyUnlockArr.at(1);
    const bool atOneTouch = LeadManager::Instance().onekeyUnload || player.Level >= level
        || (vip > 0 && player.VIPLevelNew >= vip) || player.TodayArcadeWinTimes >= 1;
    return player.TodayOtherModeBattleCounts > 0 && atOneTouch;
}

bool ShowTower(Node& building)
{
    TrialTowerManager& tower = TrialTowerManager::Instance();
    UIHelp::UpdateLabelText(building, "LB_Layers", Format(Util::GetLanguageStr(kFloor), tower.currentPass));
    return tower.CanShowShopRedPoint() || tower.IsCanGetHangUp() || tower.CanShowGiftRedPoint();
}

bool ShowWorldBoss(Node& building)
{
    const bool runs = Calendar::Runs(EEventType::DevilBattle);
    const bool here = runs && UI_WorldPvBoss::IsStart();
    UIHelp::SetActive(building, "SP_Build/SP_Enable", runs);
    UIHelp::SetActive(building, "SP_Build/SP_Disable", !runs);
    UIHelp::SetActive(building, "FR_Active", here);
    return (runs && UI_WorldPvBoss::HasAchievementRedPoint()) || (here && UI_WorldPvBoss::HasRedPointLimitCount());
}

bool ShowRescue(Node& building)
{
    RescueModeManager& rescue = RescueModeManager::Instance();
    UIHelp::SetActive(building, "SP_Build/SP_State_Enable", !rescue.isGetBossAward);
    UIHelp::SetActive(building, "SP_Build/SP_State_Finish", rescue.isGetBossAward);
    return rescue.isNotCanChallenge() || (rescue.IsCanGetBossAward() && !rescue.isGetBossAward);
}

bool ShowRank(Node& building)
{
    PlayerData& player = PlayerData::Instance();
    const int grade = player.my_areaData ? player.my_areaData->grade_id : 0;
    if (TableChampionConfig::Instance().ContainsKey(static_cast<uint32_t>(grade))) {
        GradeLook::ShowCupAndStars(*building.Find("FR_GroupIcon"), player.Score_normal);
    }
    GradeLook::ShowSeasonDates(*building.Find("FR_SeasonInfo"));
    return EventData::Instance().isCanGetRankStarReward() || EventData::Instance().isCanGetRankOneKey();
}

bool ShowAdventure(Node& building)
{
    const PlayerData& player = PlayerData::Instance();
    if (player.hangUpInfos.empty()) {
        NetManager::Instance().RequestChangeHangUp(1);
    }
    if (const auto stage = StageRows::Row(std::max(player.GetCurrentMaxPass(StageRows::kNormal), 1))) {
        UIHelp::UpdateLabelText(building, "FR_Flag/LB_Stage", StageRows::Number(*stage));
        UIHelp::UpdateSprite(building, "SP_Build/FR_Panel/SP_ChapterBg", StageRows::ChapterPicture(stage->chapter));
    }
    return Util::BHaveNoGetChapterIdList(StageRows::kNormal) || Util::BHaveNoGetChapterIdList(StageRows::kElite);
}

bool ShowArena(Node& building)
{
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    const auto ranking = arena.arenaRankDic.Find(arena.curBattleType == 1 ? 2 : 1);
    const Maybe<const ArenaRankInfo> champion = ranking ? arena.GetRankInfo(*ranking, 1) : nullptr;
    Node& stand = *building.Find("ChampionMode");
    View(stand)["LB_Name"].Literal(champion ? champion->name : "");
    UIHelp::SetActive(stand, "SP_Champion", champion != nullptr);
    if (champion) {
        Util::SetPlayerSkelda(*stand.Find("SP_Champion"), champion->roleId, 0, -200, 100, 100);
        Util::SetPlayerTitle(stand.Find("SP_Title"), champion->titleId);
    }
    return arena.BNotice();
}

bool ShowMode(Node& building, int unlockType)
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
    default:
        return false;
    }
}

}

// --- showing

void UI_NewMode::RefreshBuildings()
{
    constexpr const char* kOnlyWhenOpen[]
        = { "SP_Build", "LB_Layers", "FR_Active", "FR_GroupIcon", "FR_SeasonInfo", "ChampionMode" };
    for (const HallBuilding& building : kHallBuildings) {
        Node& node = *_builds->Find(building.name);
        const bool open = IsOpen(building.unlockType);
        for (const char* name : kOnlyWhenOpen) {
            if (const Maybe<Node> part = node.Find(name)) {
                part->SetActive(open);
            }
        }
        UIHelp::SetActive(node, "FR_BuildLocked", !open);
        UIHelp::SetActive(node, "RedPoint", open && ShowMode(node, building.unlockType));
        if (const Maybe<const DataUnlockLevel> row = UnlockRow(building.unlockType); row && !open) {
            UIHelp::UpdateLabelText(
                node, "FR_BuildLocked/LB_LockedNew", Format(Util::GetLanguageStr(kOpensAt), row->unlockParam));
        }
    }
}

void UI_NewMode::RefreshQuickEntries()
{
    const auto suggested = [](MainFastType mode) { return MainFastShowManager::Instance().CanFastShow(mode); };
    P2VEData& coop = P2VEData::Instance();
    Node& grid = Child("AN_TOP_RIGHT/FR_NoticeList/gird");
    UIHelp::SetActive(
        grid, "BT_WorldBoss", UI_WorldPvBoss::IsStart() && !UI_WorldPvBoss::IsMax() && UI_WorldPvBoss::IsShow());
    UIHelp::SetActive(grid, "BT_Arcade", suggested(MainFastType::Melee));
    UIHelp::SetActive(grid, "BT_Rescue", suggested(MainFastType::Rescue));
    UIHelp::SetActive(grid, "BT_Trial", suggested(MainFastType::Trial));
    UIHelp::SetActive(grid, "BT_Rank", suggested(MainFastType::Rank));
    UIHelp::SetActive(
        grid, "BT_AdvantureSwap", !suggested(MainFastType::Adventure) && suggested(MainFastType::AdventureSweep));
    UIHelp::SetActive(grid, "BT_Coopeation",
        IsOpen(UnLockType::JointBattle) && coop.GetStageBattleRestCount(coop.GetMaxPassStageID()) > 0);
    UIHelp::SetActive(grid, "BT_DailyChallenge",
        IsOpen(UnLockType::DailyChallenge) && DailyChallengeManager::Instance().IsShowRedPoint());
    grid.Get<Layout>()->Reposition();
}

// --- entering

void UI_NewMode::Enter(int unlockType, EUIResID screen)
{
    if (unlockType == UnLockType::Matching) {
        StartRelaxMatch();
    } else if (unlockType == UnLockType::WorldBoss) {
        EnterWorldBoss();
    } else if (unlockType == UnLockType::Arena) {
        EnterArena();
    } else if (Util::IsUnlockFunctionAndTips(unlockType, false)) {
        OpenScreen(screen);
    }
}

void UI_NewMode::StartRelaxMatch()
{
    if (!Util::IsUnlockFunctionAndTips(UnLockType::Matching, false)) {
        return;
    }
    if (Util::BGuidingType(Lessons::kMatch)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickMatch");
    }
    QoDataAnalyticsManager::Instance().OnEvent("UI_ClickMatch");
    PlayerData::Instance().Cur_Matching_GameType = GameType::Relex;
    GameConfige::enterChestEmptyIndex = Util::GetChestEmptyIndex();
    NetManager::Instance().JoinMatching(
        static_cast<int>(GameType::Relex), [](Ptr<ActionResult>) { UI_Tips::Instance()->StartPlayBattleMatch(); });
}

void UI_NewMode::EnterWorldBoss()
{
    constexpr uint32_t kBossDays = 14601; // a row of the calendar
    if (UI_WorldPvBoss::IsShow()) {
        OpenScreen(UUID_WorldPvBoss);
    } else if (Calendar::Runs(EEventType::DevilBattle)) {
        Util::IsUnlockFunctionAndTips(UnLockType::WorldBoss, false);
    } else if (const auto row = TableMainActivity::Instance().GetData(kBossDays); row && !row->EventStartTime.empty()) {
        FloatWord::text(Format(Util::GetLanguageStr(kBossComesAt), row->EventStartTime[0]));
    }
}

void UI_NewMode::EnterArena()
{
    if (IsOpen(UnLockType::Arena)) {
        OpenScreen(UIID_ArenaEntry);
    } else if (const Maybe<const DataUnlockLevel> row = UnlockRow(UnLockType::Arena)) {
        FloatWord::text(Format(Util::WordsOf(row->unlock_des, kOpensAt), row->unlockParam));
    }
}
