/*
 * Builds the home screen and keeps its regular duties going. `EnterScene` has the festival
 * resources fetched where asset data is used, and either way `MainSceneResourcesLoadOk` then opens
 * the home screen, the screen to jump to and the season report. The jump comes from the
 * constructor and takes further details from `GameConfige`, whose one-time flags are reset as they
 * are read. While the scene lasts, `Ticking` sends heartbeats and unsent fight reports;
 * `LeaveScene` ends that. `ReturnFromBattle` is the way in after a fight.
 */
#include "app/MainScene.h"

#include "app/GameRoot.h"
#include "base/Numbers.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "core/events/Player.h"
#include "core/player/PlayerData.h"
#include "engine/object/Clock.h"
#include "features/guild/club/MyGuild.h"
#include "features/missions/MissionManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/room/TeamNews.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/FightReport.h"
#include "platform/AdManager.h"
#include "services/AudioManager.h"
#include "services/DownloadAssetBundle.h"
#include "settings/GameConfige.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/RewardPopUps.h"
#include "ui/framework/UIFactory.h"
#include "util/Progress.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"

#include <algorithm>

namespace {

/// After a battle these lead on to the next one.
constexpr EUIResID kModeScreens[] = { UIID_StageNew, UIID_RankFight, UIID_TrialTower, UIID_RescueMode,
    UIID_CoopeationBoss, UIID_ArcadeMode, UIID_DailyChallenge, UUID_WorldPvBoss };

void OpenReplays()
{
    Ptr<OpenReplayUIPanel> param;
    // Read and reset in one step, so the next visit starts afresh. Type 1 opens the world's
    // replays and type 2 the others; any other value opens the screen without a parameter.
    const int type = std::exchange(GameConfige::Need_Load_ReplayType, 0);
    if (type == 1 || type == 2) {
        param = MakePtr<OpenReplayUIPanel>();
        param->isWorldReplay = type == 1;
    }
    UIFactory::Instance().PushGamePanel(UIID_Replays, param);
}

/// Asks for the groups while they fight, later for the knockout rounds.
void RefreshArena()
{
    constexpr int kGroups = 1, kKnockout = 2;
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    const DateTime now = Util::GetCurrentDateTime();
    // The flag is lowered even when the groups aren't made yet, so the request isn't tried again
    // until something raises it anew.
    if (std::exchange(arena.refreshDataMainScene, false)
        && now >= arena.GetTimeByType(ArenaStepType::GroupMake, false)) {
        // The groups stay of interest for five minutes after the third round's time: if that is
        // 20:00, 20:04 still asks for the groups and 20:05 for the knockout.
        const bool groups = now < arena.GetTimeByType(ArenaStepType::Group_3, false).AddMinutes(5);
        NetManager::RequestArenaBattleInfo(groups ? kGroups : kKnockout, arena.curBattleType);
    }
}

void OpenStages()
{
    auto param = MakePtr<UIStageNewOpenParam>();
    param->showEliteType = Util::IsEliteStageId(GameConfige::stageID);
    // Handed over once: the exchange clears it, so opening the stages later doesn't repeat it.
    param->battleToOld = std::exchange(GameConfige::StageBattleToOld, false);
    UIFactory::Instance().PushGamePanel(UIID_StageNew, param);
}

/// What the screen that no longer opens was to do.
void ForgetJump()
{
    GameConfige::_playerClickedAutoMatch = false;
    GameConfige::Need_Load_ChooseMode = false;
    GameConfige::StageBattleToOld = false;
    GameConfige::Need_Load_ReplayType = 0;
}

}

void MainScene::EnterScene()
{
    Clock::SetFixedStep(0.01f);
    Clock::SetMaxFrame(1.f / 3);
    if (DownloadAssetBundle::USE_ASSET_DATA) {
        DownloadAssetBundle::Instance().StartDownLoadFestival(
            Callback<>::Of<&MainScene::MainSceneResourcesLoadOk>(this));
    } else {
        // Here the home screen is built at once, before the ads, the ticking and
        // `Scene::EnterScene` below. With a download it may come later, so
        // `MainSceneResourcesLoadOk` can't rely on either order.
        MainSceneResourcesLoadOk();
    }
    AdManager::Instance().Init();
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&MainScene::Ticking>(this));
    GameRoot::Root()->StopPingCheck();
    Scene::EnterScene();
}

void MainScene::MainSceneResourcesLoadOk()
{
    if (const auto tips = PlayerNews::Instance()) {
        tips->HideLevelShow();
    }
    if (const auto frames = StoryFrames::Instance()) {
        frames->ResetNewBeeTip();
    }
    if (const auto rewards = RewardPopUp::Instance()) {
        rewards->Discard();
    }
    PlayerData& player = PlayerData::Instance();
    // The level is only ever raised: a stored 5 with 7 reached becomes 7, while a stored 7 with 5
    // reached stays.
    player.CurrentLevel = std::max(player.CurrentLevel, Util::GetReachedLevel());
    // Home has to be pushed first, since the screen to jump to lies on top of it.
    UIFactory::Instance().PushGamePanel(UIID_Main);
    // The guide wins only on the way back from a battle; a jump asked for otherwise still opens
    // its screen.
    if (jump_ui != UIID_Begin && isReturnByBattle && NewbeeGuide::Instance().IsBattleUnlockFunction()) {
        ForgetJump(); // the guide begins at home
    } else if (jump_ui != UIID_Begin) {
        EnterSpecialPanel();
    }
    AudioManager::Instance().PlayMainSceneBGM();
    // Must come before `ShowSeasonReport`, which sets it again if it shows something.
    GameConfige::Showed_ScoreResult = false;
    ShowSeasonReport();
    FightReport::Instance().SendLost();
    EventManager::Instance().SendEvent(EID_MainSceneLoadOk);
}

void MainScene::EnterSpecialPanel()
{
    if (jump_ui == UIID_Guild && !MyGuild::Exists()) {
        return; // it was lost during a fight for it
    }
    // Written for every screen that gets this far, so an old `true` can't survive: `UIID_StageNew`
    // sets it, `UIID_Guild` clears it.
    GameConfige::Need_Load_ChooseMode
        = std::find(std::begin(kModeScreens), std::end(kModeScreens), jump_ui) != std::end(kModeScreens);
    if (jump_ui == UIID_Replays) {
        OpenReplays();
    } else if (jump_ui == UIID_StageNew) {
        // Replays and stages take their details from `GameConfige` and ignore `panelParam`. Of the
        // rest, a page above 0 is meant for the guild alone; for other screens nothing would open.
        OpenStages();
    } else if (panelParam < 1) {
        RefreshArena();
        OpenScreen(jump_ui);
    } else if (jump_ui == UIID_Guild) {
        auto param = MakePtr<OpenGuildParam>();
        param->type = panelParam;
        UIFactory::Instance().PushGamePanel(UIID_Guild, param);
    }
}

/// Once after each season.
void MainScene::ShowSeasonReport()
{
    constexpr int kEndOfSeason = 4;
    PlayerData& player = PlayerData::Instance();
    const int score = player._last_season_score;
    if (score <= 0) {
        return;
    }
    // Cleared before anything is shown, so entering the scene again doesn't repeat the report;
    // `score` keeps the value for the calls below.
    player._last_season_score = player._last_season_rank = 0;
    if (player._last_big_season_details.empty()) {
        auto param = MakePtr<LevelUpOpenParam>();
        param->showType = kEndOfSeason;
        param->score_last_season = score;
        UIFactory::Instance().PushGamePanel(UIID_LevelUp, param);
        GameConfige::Showed_ScoreResult = true;
        return;
    }
    const std::vector<std::string_view> parts = Text::SplitViews(player._last_big_season_details, ',');
    std::optional<int> details[4]; // wins, their share, longest streak, favourite animal
    // Details of "12,60,5,3" give 12 wins, a share of 60, a streak of 5 and animal 3. Further
    // parts are ignored; a missing or unreadable one stays empty, and then no details are shown.
    for (size_t i = 0; i < std::min(parts.size(), std::size(details)); ++i) {
        details[i] = ParseNumber<int>(parts[i]);
    }
    if (details[0] && details[1] && details[2] && details[3]) {
        if (const auto tips = PlayerNews::Instance()) {
            tips->ShowLastBigSeasonDetails(score, *details[0], *details[1], *details[2], *details[3]);
        }
        GameConfige::Showed_ScoreResult = true;
    }
}

void MainScene::Ticking()
{
    constexpr int kBeat = 10, kReport = 30; // seconds
    // The counter is raised here, once per tick, and never reset. Ticks 10, 20 and 30 bring a
    // heartbeat, and tick 30 also the fight reports, as the check below uses the raised value.
    const bool beats = ++_tickingCounter % kBeat == 0;
    TeamNews::Instance().Tell(beats);
    if (beats) {
        EventManager::Instance().SendEvent(EID_TrySendHeartBeat);
    }
    if (_tickingCounter % kReport == 0) {
        FightReport::Instance().SendLost();
    }
}

void MainScene::Update() { MissionManager::Instance().Update(); }

void MainScene::LeaveScene()
{
    TeamNews::Instance().Tell();
    // Without this the next tick would still call into a scene that has been left.
    EventManager::Instance().UnregisterEvent(EID_SecondTicking, EventCallBack::Of<&MainScene::Ticking>(this));
    DownloadAssetBundle::Instance().UnloadFestival();
    if (const auto tips = MatchStrip::Instance()) {
        tips->EndPlayBattleMatch();
    }
    Scene::LeaveScene();
}

void ReturnFromBattle(EUIResID screen)
{
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    const auto home = MakePtr<MainScene>(screen);
    // Has to be set before `Load`, because `MainSceneResourcesLoadOk` decides by it between the
    // guide and the jump.
    home->isReturnByBattle = true;
    home->Load();
}
