/*
 * Starts battles of the single modes and replays, reports their beginning and end, and keeps the
 * rules on stages, waiting times and missions. A loader checks that its battle exists, calls
 * NewBattle to put the shared settings in GameConfige and PlayerBattle back to defaults, writes
 * its own values over them and loads the scene. Values written before NewBattle are lost if it
 * resets them, so that order has to stay. The reports read the same shared settings, which must
 * therefore be filled in before a report is made.
 */
#include "util/battle/BattleStart.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerUnits.h"
#include "core/player/StageRecords.h"
#include "features/UnLockType.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/ActorMissionManager.h"
#include "features/missions/MissionManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "net/ActionParam.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/Time.h"
#include "util/battle/BattleSync.h"
#include "util/battle/Unplayable.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

// StageAllowed treats the numbers from here on as a row of their own, apart from the ordinary
// stages that begin at 1.
constexpr int kFirstElite = 9001;

void LoadBattle() { MakePtr<BattleScene>()->Load(); }

void Refuse() { FloatWord::text(Util::FixedText("关卡载入好像遇到了一些问题*&^%$#@!")); }

/// The power of the formation that a stage hangs up against the player.
int TreePower(int analysisStageID)
{
    // A stage without a formation row counts as power 0.
    const auto tree = TableStage_tree::Instance()[static_cast<uint32_t>(analysisStageID)];
    return tree ? PlayerPower::Instance().GetFormationPower(tree->right_formation, 0) : 0;
}

/// Writes down what a stage's battle is. False, and the player is told, when there is no such stage.
bool PrepareStage(int stageID, std::optional<GameType> type = {})
{
    GameConfige::stageID = stageID;
    if (stageID > 0) {
        QoDataAnalyticsManager::Instance().OnEventNew(2, "1");
    }
    // The sign is checked before the cast, since -1 would turn into 4294967295 and be looked up as
    // a stage.
    const auto stage = stageID > 0 ? TableStage::Instance()[static_cast<uint32_t>(stageID)] : nullptr;
    if (!stage) {
        Refuse();
        return false;
    }
    Util::NewBattle(type.value_or(static_cast<GameType>(stage->type)));
    // Written a second time because NewBattle has just set it to 0; the first writing covers the
    // case of a refused stage.
    GameConfige::stageID = stageID;
    GameConfige::_analysisStageID = stage->analysisStageID;
    const bool balloons = stage->type == static_cast<int>(GameType::Stage_balloon);
    // The table's own type decides here, not the `type` passed in: a daily challenge on a balloon
    // stage still takes need_power.
    GameConfige::enemyPower = balloons ? stage->need_power : TreePower(stage->analysisStageID);
    return true;
}

std::string GameTypeName()
{
    struct Name {
        GameType type;
        const char* text;
    };
    static constexpr Name kNames[] = { { GameType::NotMatching, "NotMatching" }, { GameType::Rank, "Rank" },
        { GameType::FriendBattle, "FriendBattle" }, { GameType::Arcade, "Arcade" },
        { GameType::Stage_tree, "Stage_tree" }, { GameType::Stage_balloon, "Stage_balloon" },
        { GameType::Duel, "Duel" }, { GameType::Relex, "Relex" }, { GameType::FairBattle, "FairBattle" },
        { GameType::Stage_Boss, "Stage_Boss" }, { GameType::Arcade_Invite, "Arcade_Invite" },
        { GameType::GuildBattle, "GuildBattle" }, { GameType::Stage_Trial_Tower, "Stage_Trial_Tower" },
        { GameType::Stage_Rescue, "Stage_Rescue" }, { GameType::P2VE, "P2VE" }, { GameType::World_Boss, "World_Boss" },
        { GameType::Stage_Daily, "Stage_Daily" }, { GameType::GVG, "GVG" }, { GameType::Arena, "Arena" } };
    const auto name = std::find_if(
        std::begin(kNames), std::end(kNames), [](const Name& each) { return each.type == GameConfige::_gameType; });
    // A type that isn't in the list is reported as an empty text.
    return name == std::end(kNames) ? "" : name->text;
}

/// What every report of a battle's beginning tells of the player's side.
void AddOwnSide(ActionParam& report)
{
    std::string animals, boards;
    NetManager::GetToPlayBattleStr(animals, boards);
    report.Set("battle_array_id", PlayerUnits::Instance().playerSelectMapID);
    report.Set("pet_list", animals);
    report.Set("rope_list", boards);
}

/// Reports the beginning of a battle in one mode; the end's report will tell how long it took.
void ReportBegin(std::string_view event, std::string_view endEvent, ActionParam report)
{
    AddOwnSide(report);
    QoDataAnalyticsManager::Instance().OnTAEvent(event, report);
    // The name has to be the very one that is sent when the battle ends, as TAPointEndGame does
    // with battle_end; otherwise the time belongs to no event.
    QoDataAnalyticsManager::Instance().TimeEvent(endEvent);
}

/// Both the begin and the end of a battle tell these of it; the end also since when it ran.
ActionParam BattleReport(bool ended)
{
    ActionParam battle = { { "battle_type", GameTypeName() } };
    // When the score has no grade, the report goes out without player_rank.
    if (const auto grade = TableChampionConfig::Instance().GetGradeByScore(PlayerScores::Instance().Score_normal)) {
        battle.Set("player_rank", Util::GetLanguageStr(grade->grade_name_id));
    }
    if (ended) {
        battle.Set("battle_begin_time", GameConfige::battleStartTime);
    }
    battle.Set("target_id", GameConfige::enemyId);
    battle.Set("target_level", GameConfige::enemyLevel);
    battle.Set("target_array_strength", GameConfige::enemyPower);
    battle.Set("is_robot", GameDefines::IsRealPlayer(GameConfige::enemyId));
    return battle;
}

/// What the rescue's current event gives: "item,count;item,count".
std::string RescueSpoils()
{
    const auto& event = RescueModeManager::Instance().currentInfo;
    const auto row = event ? TableRescueMode::Instance()[static_cast<uint32_t>(event->eventId)] : nullptr;
    // No current event, or one without a row, gives an empty text. Each award needs at least two
    // numbers, as at() throws when one is missing.
    return !row ? "" : Joined(TableRescueMode::GetAward(*row), ";", [](const Ints& award) {
        return Format("{0},{1}", award.at(0), award.at(1));
    });
}

/// Missions may ask for certain units or modes: the lists behind the first two of their parameters.
template <class F> void ReportMission(const IntLists& paramList, int param1, int param2, F report)
{
    const auto asks = [&](size_t list, int param) {
        return std::find(paramList[list].begin(), paramList[list].end(), param) != paramList[list].end();
    };
    // Fewer than three lists mean that the mission asks for nothing special, so it is told of any
    // battle. With three lists the third must hold param1: for {101, 102}, 102 is reported as
    // (102, 0) and 7 isn't reported at all. With four, both parameters must be found. The size is
    // tested first, so `asks` never reads a list that isn't there.
    if (paramList.size() < 3) {
        report(0, 0);
    } else if (paramList.size() == 3 && asks(2, param1)) {
        report(param1, 0);
    } else if (paramList.size() == 4 && asks(2, param1) && asks(3, param2)) {
        report(param1, param2);
    }
}

}

namespace Util {

void NewBattle(GameType type)
{
    constexpr float kPlainSkill = 50;
    // Whoever wants to keep one of the values below has to save it first, as LoadRescue does with
    // the ability and LoadReplay with the speed.
    GameConfige::_gameType = type;
    GameConfige::_replayType = ReplayType::NotReplay;
    GameConfige::SetBattleKey("");
    PlayerBattle::Instance().ownFormationAsMet.clear();
    GameConfige::stageID = GameConfige::_analysisStageID = 0;
    GameConfige::_specialTypeList.clear();
    GameConfige::battleSpecialType = BattleSpecialType::None;
    GameConfige::battleSpecialParam = 0;
    GameConfige::_isRevenge = false;
    GameConfige::_muti_rewards_times = 1;
    GameConfige::ReplayTimeScaleRate = 1;

    // the player on the left against the stage
    GameConfige::_isClient = GameConfige::_isPlayWithAIAtLeft = true;
    GameConfige::_isPlayWithAI = false;
    GameConfige::AI_IQ_COE = kPlainSkill;
    GameConfige::AI_ATTACK_COE = GameConfige::AI_HP_COE = 1;
    GameConfige::AIAbilityDataID = 0;
    GameConfige::AIAbilityRate = GameConfige::GuildWarEnemyRate = 0;
    GameConfige::RobotPower_Rank = GameConfige::enemy_highest_power = 0;
    GameConfige::enemyId = GameConfige::enemyLevel = GameConfige::enemyPower = 0;
    BattleScene::my_formation_power = BattleScene::enemy_formation_power = 0;
    PlayerBattle& player = PlayerBattle::Instance();
    player.enemyName.clear();
    player.enemyLevel = player.enemyGrade = player.enemyClothesId = player.enemyTitleId = 0;
    player.enemyInhibitValue = player.enemyBattleAddHurt = player.enemyBattleReduceHurt = 0;
}

void LoadPVEBattleScene(int stageID)
{
    if (!PrepareStage(stageID)) {
        return;
    }
    // Id and level 0 stand for a stage, which has no player behind it.
    TAPointStartGame(0, 0, GameConfige::enemyPower);
    ReportBegin("fortuitous_meeting_begin", "fortuitous_meeting_end", { { "level_id", stageID } });
    GameConfige::battleStartTime = GetCurrentDateTime();
    LoadBattle();
    // Counts this start, so that GetPVEBumpsRatio changes with the number of tries.
    SetPVEBumpsRatio(stageID);
}

void LoadDailyChallenge(int stageId)
{
    // The given type overrides the one in the stage's row. No report is sent and no try is counted
    // here, unlike in LoadPVEBattleScene.
    if (PrepareStage(stageId, GameType::Stage_Daily)) {
        LoadBattle();
    }
}

void LoadWorldBossScene(int stageID)
{
    // NewBattle leaves this field alone, so it can be written first; GameConfige::stageID is 0 in
    // this mode.
    GameConfige::WorldBossStageID = stageID;
    const auto stage = stageID > 0 ? TableWorldBossStage::Instance()[static_cast<uint32_t>(stageID)] : nullptr;
    if (!stage) {
        Refuse();
        return;
    }
    NewBattle(GameType::World_Boss);
    GameConfige::enemyPower = PlayerPower::Instance().GetFormationPower(stage->formation, 0);
    LoadBattle();
}

void LoadBossBattle()
{
    NewBattle(GameType::Stage_Boss);
    const auto& guild = PlayerGuild::Instance().myGuildData;
    // A boss at 0 or below goes into battle with 1 hit point, and that is written to the guild's
    // own record; 350 stays 350.
    guild->CurBossHp = guild->CurBossHp <= 0 ? 1 : guild->CurBossHp;
    TAPointStartGame(0, 0, 0);
    ActionParam report = { { "club_id", guild->id }, { "club_battle_type", GameTypeName() },
        { "club_boss_id", guild->CurBossStageID } };
    // The report is sent directly instead of through ReportBegin, so no time is measured for the
    // hunt itself, only for battle_end.
    AddOwnSide(report);
    QoDataAnalyticsManager::Instance().OnTAEvent("club_hunting_begin", report);
    LoadBattle();
}

void LoadTrialTowerBattle()
{
    const int floor = TrialTowerManager::Instance().CurrentBatttleID;
    const auto trial = TableTrial::Instance()[static_cast<uint32_t>(floor)];
    // Leaves before NewBattle, so the settings stay as they were.
    if (!trial) {
        return;
    }
    NewBattle(GameType::Stage_Trial_Tower);
    const Floats& rules = trial->special_rules; // a floor may have none
    // A floor with the rules {3, 0.5} gets special type 3 with parameter 0.5; a floor without
    // rules gets 0 for both.
    GameConfige::battleSpecialType = static_cast<BattleSpecialType>(rules.empty() ? 0 : ToInt(rules[0]));
    GameConfige::battleSpecialParam = rules.size() > 1 ? rules[1] : 0;
    // monster_ID is looked up in the same table of formations as a stage's analysisStageID.
    TAPointStartGame(0, 0, TreePower(trial->monster_ID));
    ReportBegin("trial_begin", "trial_end", { { "level_id", floor } });
    GameConfige::battleStartTime = GetCurrentDateTime();
    LoadBattle();
}

void LoadRescue(const Ptr<FormationData>& enemy_formation, int power)
{
    // Checked before anything is reset, so a refused formation leaves the settings of the battle
    // alone.
    if (Unplayable::Refuse(*enemy_formation)) {
        return;
    }
    const int ability = GameConfige::AIAbilityDataID; // both were drawn with the formation
    const float abilityRate = GameConfige::AIAbilityRate;
    NewBattle(GameType::Stage_Rescue);
    GameConfige::AIAbilityDataID = ability;
    GameConfige::AIAbilityRate = abilityRate;
    // Has to follow NewBattle, which clears the enemy's name, level and grade.
    PlayerBattle::Instance().SetEnemyInfo(enemy_formation);
    TAPointStartGame(0, 0, power);
    GameConfige::battleStartTime = GetCurrentDateTime();
    ReportBegin("save_battle_begin", "save_battle_end", { { "current_spoils_list", RescueSpoils() } });
    LoadBattle();
}

void LoadReplay(std::string_view replayDataStr, int replayType)
{
    constexpr int kWatchReplay = 86; // a kind of mission
    const bool loaded = Guarded("Replay", [&] {
        const float speed = GameConfige::ReplayTimeScaleRate;
        NewBattle(GameConfige::_gameType); // until the text names it
        GameConfige::ReplayTimeScaleRate = speed; // whoever watches again has chosen it
        ReadReplayData(replayDataStr);
        const PlayerBattle& player = PlayerBattle::Instance();
        const bool coop = GameConfige::_gameType == GameType::P2VE; // whose second place may be free
        // The early return below isn't a failure to Guarded, as the lambda gives no result; the
        // player reads this message and not the one about a lost replay.
        if (!Unplayable::CanHang(*player._leftFormation) || (!coop && !Unplayable::CanHang(*player._rightFormation))) {
            FloatWord::text(Util::FixedText(Unplayable::kReplay));
            return;
        }
        // NewBattle has set NotReplay and made the player a client, so both are changed only now
        // that the text has been read.
        GameConfige::_replayType = static_cast<ReplayType>(replayType);
        GameConfige::_isClient = false;
        // A user id below 1 means that nobody sits there. With 12 on the left and 0 on the right
        // both flags are true; with 0 on the left and 12 on the right only the first is.
        GameConfige::_isPlayWithAI = player._leftUserID < 1 || player._rightUserID < 1;
        GameConfige::_isPlayWithAIAtLeft = player._rightUserID < 1;
        LoadBattle();
        // Counted after loading, so a replay that can't be read or hung up doesn't advance the
        // mission.
        MissionManager::Instance().UpdateDailyMission(kWatchReplay, 1, -1);
        UpdateNewbeeDayMission(kWatchReplay, 1, -1, -1);
    });
    if (!loaded) {
        FloatWord::text(Util::FixedText("本场回放被隔壁大佬偷走了..."));
    }
}

void TAPointStartGame(int enemy_id, int enemy_level, int enemy_power)
{
    // These four come before BattleReport, which reads the target from GameConfige and not from
    // the parameters.
    GameConfige::battleStartTime = GetCurrentDateTime();
    GameConfige::enemyId = enemy_id;
    GameConfige::enemyLevel = enemy_level;
    GameConfige::enemyPower = enemy_power;
    ReportBegin("battle_begin", "battle_end", BattleReport(false));
}

void TAPointEndGame(bool isWin, int64_t money, int score, int chestId)
{
    const auto texts = NetManager::GetBattleResultStr();
    // Must run before the next NewBattle, which would wipe the type, the enemy and its power that
    // are reported here.
    ActionParam report = BattleReport(true);
    report.Set("pet_list", texts.animals);
    report.Set("rope_list", texts.boards);
    report.Set("is_win", isWin);
    report.Set("get_point", score);
    report.Set("pet_using_list", texts.animalused);
    report.Set("pet_remaining_list", texts.animalrest);
    report.Set("rope_remaining_list", texts.boardrest);
    report.Set("get_box_id", chestId);
    report.Set("get_gold_number", money);
    QoDataAnalyticsManager::Instance().OnTAEvent("battle_end", report);
}

bool ShowsLuckyAwardApart()
{
    const GameType type = GameConfige::_gameType;
    // The type alone isn't enough, because it keeps its value after the battle scene has been
    // left.
    return SceneLoadManager::Instance().GetCurrentScene<BattleScene>()
        && (type == GameType::Rank || type == GameType::Stage_Trial_Tower || type == GameType::Stage_Rescue);
}

void SetPVEBumpsRatio(int stageId)
{
    constexpr int kMost = 3;
    Dict<int, int>& tries = PlayerStages::Instance().stageInfo->BumpsReduceDic;
    const auto known = tries.Find(stageId);
    // The first start stores 0, the next ones 1, 2 and 3, and there it stays.
    tries.Set(stageId, known ? std::min(*known + 1, kMost) : 0);
}

float GetPVEBumpsRatio(int stageId)
{
    if (HasPassedStage(stageId) || IsEliteStageId(stageId)) {
        return 1;
    }
    const int tries = PlayerStages::Instance().stageInfo->BumpsReduceDic[stageId];
    // 0 tries give 1.1, 1 gives 1.067 and 2 give 1.034; from 3 on the bonus is gone. Passed and
    // elite stages have none to begin with.
    return tries <= 2 ? static_cast<float>(tries) * -0.033f + 0.1f + 1.0f : 1;
}

void DelayStage(int stageId)
{
    constexpr int kLongest = 3; // times the first wait
    if (const Ptr<PlayerStages::StageData> stage = PlayerStages::Instance().GetStage(stageId)) {
        ++stage->replayTimes;
        // Were StageReplayTime 60, the waits would be 60, 120 and 180 seconds, and 180 for every
        // later time. A stage that the player has no record of gets no wait.
        const int wait = GameDefines::StageReplayTime * std::min(stage->replayTimes, kLongest);
        stage->replayLocalStartTime = GetCurrentDateTime();
        stage->replayLocalEndTime = stage->replayLocalStartTime.AddSeconds(wait);
    }
}

bool ReadyBattle(int userId)
{
    constexpr int kTooSoon = 20020;
    constexpr int kOtherServer = 20431;
    const auto end = CdDic.Find(userId);
    // GetDeltaTime is negative while the end lies ahead, so -30 means 30 left and a refusal that
    // names them. A user without an entry has nothing left to wait.
    if (const int64_t left = end ? -GetDeltaTime(*end) : 0; left > 0) {
        FloatWord::text(Format(GetLanguageStr(kTooSoon), left));
        return false;
    }
    const PlayerSocial& player = PlayerSocial::Instance();
    if (player.cur_chat_section != player.my_server_section) {
        FloatWord::text(GetLanguageStr(kOtherServer));
        return false;
    }
    return true;
}

bool HasPassedStage(int stageID)
{
    const PlayerStages& player = PlayerStages::Instance();
    // Also false before stageInfo is there, so callers needn't check for it; a stage counts as
    // passed once its first star is above 0.
    const auto stage = player.stageInfo ? player.GetStage(stageID) : nullptr;
    return stage && !stage->stars.empty() && stage->stars[0] > 0;
}

int StageAllowed(int maxStageID)
{
    // The search never leaves its row: from 9003 it tries 9003 and 9002 against the player's level
    // and then answers 9001 without asking for the level, just as the ordinary row ends at 1.
    const int first = maxStageID < kFirstElite ? 1 : kFirstElite;
    for (int id = maxStageID; id > first; --id) {
        const auto stage = TableStage::Instance()[static_cast<uint32_t>(id)];
        if (stage && stage->unlockLevel <= PlayerLevel::Instance().Level) {
            return id;
        }
    }
    return first;
}

bool IsCanContinueStage(bool checkVit, bool isCheckEliteLose)
{
    if (!IsUnlockFunction(UnLockType::PVEBattle)) {
        return false;
    }
    const int cost = GameDefines::VitStageArr.empty() ? 0 : GameDefines::VitStageArr[0];
    const auto isOpen = [&](int stageType, int vit) {
        // A row is open while the furthest stage that the level allows hasn't been passed.
        // GetMaxPassStage gives the start of the search, and `vit` matters only if checkVit is
        // set.
        return !HasPassedStage(StageAllowed(PlayerStages::Instance().GetMaxPassStage(stageType)))
            && (!checkVit || PlayerHome::Instance().vitCount >= vit);
    };
    // The ordinary row is asked first, and the elite conditions count only when it isn't open.
    if (isOpen(1, cost)) {
        return true;
    }
    if ((isCheckEliteLose && MainFastShowManager::Instance().IsEliteStageLose())
        || !HasPassedStage(GameDefines::OpenEliteStageId)) {
        return false;
    }
    // An elite stage costs twice as much: with a cost of 5 the player needs 10.
    return isOpen(2, 2 * cost);
}

void UpdateNewbeeDayMission(int type, int step, int param1, int param2)
{
    const TableNewbeeDayMission& missions = TableNewbeeDayMission::Instance();
    NewbeeDayManager& days = NewbeeDayManager::Instance();
    const int day = days.GetDayFromCreateTime();
    constexpr int kFirstBattles = 5; // which count for nothing
    // With 4 battles nothing is reported, with 5 it is; nor is anything once the last day in the
    // table is over.
    if (day > missions.GetMaxDay() || PlayerScores::Instance().SumBattleTimesFromBeginning() < kFirstBattles) {
        return;
    }
    for (const int id : missions.GetDataListByType(type, day)) {
        const IntLists& paramList = missions[static_cast<uint32_t>(id)]->paramList;
        // The first number of the second list is the goal, so a mission that has reached it isn't
        // reported again. Each row needs that number, since at() throws without it.
        if (days.NewbeeDayStep(id) < paramList.at(1).at(0)) {
            ReportMission(paramList, param1, param2,
                [&](int first, int second) { days.RequestNewbeeDayMissionUpdate(id, step, first, second); });
        }
    }
}

void UpdateActorMission(int type, int step, int param1, int param2)
{
    // The missions of this type that haven't been met yet. Several animals may hold the same one,
    // and striking it off here lets it be reported once at most.
    std::vector<int> untold = TableActorGrowthMission::Instance().GetDataListByType(type);
    for (const auto& [typeId, animal] : PlayerUnits::Instance()._newActorDic) {
        for (const auto& mission : animal->actorMissionList) {
            const auto row = mission->DataActorGrowthMission();
            // If two animals hold mission 11, the first strikes it off; for the second std::erase
            // removes nothing, returns 0 and the mission is skipped. The row is tested first, so a
            // mission without one strikes nothing off. It is struck off even when ReportMission
            // finds that the parameters don't fit, as they wouldn't fit for the next animal
            // either.
            if (row && std::erase(untold, mission->missionId) > 0) {
                ReportMission(row->paramList, param1, param2, [&](int first, int second) {
                    ActorMissionManager::Instance().RequestActorMissionUpdate(mission->missionId, step, first, second);
                });
            }
        }
    }
}

void UpdateMeleeMission(int, int, int, int) { }

}
