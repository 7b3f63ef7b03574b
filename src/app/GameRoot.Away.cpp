/*
 * Takes the game through its departure to the background, its return and its end. OnAppPause drops
 * reports that repeat the known state and hands the others to LeaveForBackground or ComeBack. The
 * departure stamps _pause_return_time, and the return measures the absence from it, first for the
 * battle's timers and then in JudgeAbsence, which decides how much of the session is renewed.
 * Quitting takes neither path: it saves and reports for itself and settles a battle that is still
 * open.
 */
#include "app/GameRoot.h"
#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "base/Log.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "core/player/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "features/guild/GVGManager.h"
#include "features/missions/ReportQueue.h"
#include "features/modes/P2VEData.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "net/requests/LoginRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QoNotificationManager.h"
#include "platform/QuilletSDKManager.h"
#include "platform/ShareManager.h"
#include "protocol/account/Snapshot.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"
#include "util/LogServer.h"
#include "util/Random.h"

#include <limits>

namespace {

// The setting can already describe the next battle, so the scene has to confirm that one is on.
bool InVersusBattle()
{
    return GameConfige::_isPVP() && SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr;
}

// The stored consent gates both directions: leaving and quitting pass true, coming back passes
// false.
void RefreshNotifications(bool paused)
{
    if (Preferences::GetInt("bAllowedNotification") > 0) {
        QoNotificationManager::Instance().RefreshNotification(paused);
    }
}

/// A battle against the program that plays another player, whatever lies over it; guild battles stand still by
/// themselves.
bool PlaysLocalAI()
{
    return InVersusBattle() && !GameConfige::BattleKey().empty() && GameConfige::_isPlayWithAI
        && !GameModes::Current().war;
}

/// Another player waits for the local one's shot. His own turn is his: a shot may be on its way.
bool IsAwaitedByPlayer()
{
    const auto battle = GameManager::Instance();
    return InVersusBattle() && battle && battle->IsLocalTurn() && !GameConfige::_isPlayWithAI
        && !GameModes::Current().war && !GameConfige::isReplay();
}

// No battle counts as over, so ResetAllGameData reports no defeat for one that doesn't exist.
bool IsBattleOver()
{
    const auto battle = GameManager::Instance();
    return !battle || battle->GameState() == GameState::Victory || battle->GameState() == GameState::GameOver;
}

std::string ReachName()
{
    switch (Machine::NetworkReach()) {
    case Machine::Reach::Mobile:
        return "ReachableViaCarrierDataNetwork";
    case Machine::Reach::Local:
        return "ReachableViaLocalAreaNetwork";
    case Machine::Reach::None:
        break;
    }
    return "NotReachable";
}

/// A number that this device gave itself.
int VirtualDeviceID()
{
    // 0 stands for "no number yet". The drawn number is stored at once, so later calls and later
    // runs report the same one.
    int id = Preferences::GetInt("VirtualDeviceID");
    if (id == 0) {
        id = Util::RandomRange(std::numeric_limits<int32_t>::max());
        Preferences::SetInt("VirtualDeviceID", id);
    }
    return id;
}

/// The second player of a co-op room isn't ready while he is away.
void WithdrawCoopReadiness()
{
    const auto top = UIFactory::Instance().GetTopPanel();
    const Ptr<P2VERoomDetail> room = P2VEData::Instance().my2VERoomData;
    const int me = PlayerData::Instance().ID;
    // Nothing is sent unless the room is the top panel and the local player is its second player
    // and ready.
    if (top && top->ResID() == UIID_CoopeationRoom && room && room->subPlayerID == me && room->bSubPlayerReady) {
        const bool helps = room->mainPlayerID == me ? room->bMainPlayerHelpMode : room->bSubPlayerHelpMode;
        // The request carries the room's settings together, so difficulty, openness and help mode
        // go back as they are; only the readiness becomes false.
        NetManager::RequestChangeRoomInfo(room->difficultyLevel, room->bPublic, false, helps);
    }
}

void HideNetMask() { Net::Instance().RequestDelegate(Net::Status::eEndRequest); }

/// Not every app tells that it has shared. One that tells of the contrary does so in these moments. Who has gone to
/// share again meanwhile is waited for anew.
Routine TakeShareBack()
{
    // JudgeAbsence writes a new stamp at each return, so the stamp identifies the return that
    // started this routine. A return at 100 s stamps 103. If another at 100.3 s stamps 103.3, this
    // routine finds a different value after its wait and leaves the matter to the later one.
    const double thisReturn = GameRoot::homeBackTimeNetDelayOkay;
    co_await Seconds(0.5f);
    if (GameRoot::homeBackTimeNetDelayOkay == thisReturn) {
        ShareManager::Instance().OnShareBack();
    }
}

// Asks five times, 0.1 seconds apart, so that a mask which comes up shortly after the return is
// taken away as well; the single call at the end of ComeBack would miss it.
Routine yieldDisableMaskCollider()
{
    for (int i = 0; i < 5; ++i) {
        co_await Seconds(0.1f);
        HideNetMask();
    }
}

}

void GameRoot::OnAppPause(bool paused)
{
    // Stands before the test for repetition, so each report of a pause saves the talks, even a
    // repeated one.
    if (paused) {
        PlayerData::Instance().SavePrivateTalk();
    }
    // A report that changes nothing only reaches the analytics. While isPaused is false, another
    // "not paused" ends here, and ComeBack doesn't measure an absence that had no departure.
    if (paused == isPaused) {
        QoDataAnalyticsManager::Instance().OnStart();
        QoDataAnalyticsManager::Instance().OnEvent("GameOpen");
        return;
    }
    isPaused = paused;
    paused ? LeaveForBackground() : ComeBack();
}

// Tells the server and the panels that the player is going, while the app can still send. What is
// switched here has its counterpart in ComeBack: the timer check, the exit state and the
// notifications.
void GameRoot::LeaveForBackground()
{
    if (Action10002::LOGIN_OKAY) {
        NetManager::TimerChecker(true);
    }
    SendMissionReports();
    if (InVersusBattle()) {
        // 1 reports the player as gone from the battle; ComeBack sends 0 for the same player.
        NetManager::RefreshPlayerExitInBattle(PlayerData::Instance().ID, 1, true);
    }
    if (const auto tips = MatchStrip::Instance()) {
        tips->CancelSearch();
    }
    WithdrawCoopReadiness();
    // The start of the absence, by the device's clock. ComeBack and JudgeAbsence both subtract it.
    _pause_return_time = DateTime::LocalNow();
    RefreshNotifications(true);
    ReportLeavePoint();
}

/// Where in the tutorial a new player went away.
void GameRoot::ReportLeavePoint()
{
    // Once the first step is done the point becomes -1, which means that there is nothing to
    // report.
    if (Preferences::GetInt("NEWBEE_IS_STEP_ONE_DONE") == 1) {
        GameDefines::_LeavePoint = -1;
    }
    if (GameDefines::_LeavePoint == -1) {
        return;
    }
    const PlayerData& player = PlayerData::Instance();
    LogServer::Put(
        LogServer::Record {
            { "LeavePoint", ToText(GameDefines::_LeavePoint) },
            { "IS_RELEASE_BUILD", ToText(GameDefines::IS_RELEASE_BUILD) },
            { "UserID", ToText(player.ID) },
            { "Name", player.Name },
            { "Platform", Machine::Platform() },
            { "DeviceMode", Machine::Model() },
            { "Channel", Format("{0}-{1}", GameDefines::SectionId, GameDefines::BlockId) },
            { "Net", ReachName() },
            { "GameID", VersionInfo::GameID },
            { "QuDao", VersionInfo::GetChannelName() },
            { "TDDeviceID", "" },
            { "VirtualDeviceID", ToText(VirtualDeviceID()) },
            { "QuilletUID", GameDefines::_UID },
            { "TimeFromStart", ToText(Clock::UnscaledNow()) },
        },
        LogServer::DataType::LeavePoint);
}

void GameRoot::ComeBack()
{
    StartOnApp(this, yieldDisableMaskCollider());
    QuilletSDKManager::getInstance().CHECK_LEBIAN_UPDATE();
    // Read once, so that all steps of this return go by the same answer even if one of them
    // changes the login state.
    const bool loggedIn = Action10002::LOGIN_OKAY;
    if (loggedIn) {
        NetManager::TimerChecker(false);
    }
    // Negative when the device's clock was set back meanwhile.
    const double away = (DateTime::LocalNow() - _pause_return_time).TotalSeconds();
    if (PlaysLocalAI()) {
        LocalAIManager::getInstance().onResume(away);
    } else if (IsAwaitedByPlayer()) { // whose client has counted on
        // The turn went on for the other player, so the absence comes off the local timer: 20
        // seconds left and 12 away make 8. The lower bound of 0 keeps a clock that was set back
        // from lengthening the turn.
        GameManager::Instance()->_inputTimer -= static_cast<float>(std::max(away, 0.0));
    }
    if (loggedIn) {
        AudioManager::Instance().play(AudioFile::Carnival_End);
    }
    if (InVersusBattle()) {
        NetManager::RefreshPlayerExitInBattle(PlayerData::Instance().ID, 0, true);
    }
    QoDataAnalyticsManager::Instance().OnStart();
    RefreshNotifications(false);
    if (loggedIn) {
        // Has to come before TakeShareBack, which remembers the stamp that is written here.
        JudgeAbsence();
        if (const auto tips = StatusCovers::Instance()) {
            tips->OnPauseback();
        }
        StartOnApp(this, TakeShareBack());
    }
    HideNetMask();
}

/// A short absence only asks whether the server is still there. After a longer one the player is logged in again, and
/// all over when an hour or the turn of the game day has passed.
void GameRoot::JudgeAbsence()
{
    constexpr double kShort = 120; // seconds
    constexpr double kHour = 3600;
    constexpr double kShortOverTurn = 0.1f * kHour;
    constexpr int kTurn = 5; // o'clock
    constexpr float kAnswerTime = 5;
    const double now = Clock::UnscaledNow();
    homeBackTimeNetDelayOkay = now + 3;
    // Disconnect ignores losses of the line for 30 seconds from this moment. Both stamps use the
    // unscaled clock, as Disconnect does, while the absence is measured by the device's clock.
    homeBackTime = now;
    const DateTime back = DateTime::LocalNow();
    const double away = (back - _pause_return_time).TotalSeconds();
    // A negative absence lands here too and costs no new login.
    if (away <= kShort) {
        // Starts the countdown that CountDownConnection runs. The answer sets it to 0 and so ends
        // it; if it runs out on a silent line, the player is logged in again.
        try_connect_time = kAnswerTime;
        NetManager::RequestOnlineCount(ActionCallback(this, [this] { try_connect_time = 0; }));
        return;
    }
    // Comparing hours is enough, since an absence of an hour or more is caught by the other
    // condition. Gone at 4:50 and back at 5:04 is 840 seconds, above the 360 required, and resets
    // all. Gone at 4:58 and back at 5:01 is 180 seconds and only renews the login.
    const bool dayTurned = _pause_return_time.Hour() < kTurn && back.Hour() >= kTurn;
    if (away >= kHour || (dayTurned && away > kShortOverTurn)) {
        NetManager::RequestReloginAndResetServer();
    } else {
        NetManager::TryUDPRelogin();
    }
}

// Repeats the saving and reporting of a departure, because quitting doesn't call
// LeaveForBackground.
void GameRoot::OnAppQuit()
{
    PlayerData::Instance().SavePrivateTalk();
    SendMissionReports();
    RefreshNotifications(true);
    ResetAllGameData();
}

void GameRoot::ResetAllGameData()
{
    // Leaves the moment at which an arcade battle was abandoned, in ticks, for a later run to
    // read.
    if (!GameConfige::BattleKey().empty() && GameConfige::_gameType == GameType::Arcade) {
        Preferences::SetString("other_mode_runaway_time", ToText(DateTime::LocalNow().Ticks()));
    }
    // Quitting in the middle of a guild battle gives it up: it is reported with the result 0. A
    // battle already won or lost is left out, so its result isn't reported over.
    if (GameConfige::_gameType == GameType::GVG && SceneLoadManager::Instance().GetCurrentScene<BattleScene>()
        && !IsBattleOver()) {
        const GVGBattleInfo& lost = GVGManager::Instance().gvgBattleInfo;
        NetManager::RequestEndGVGBattle(
            lost.cityId, lost.posId, lost.teamId, lost.enemyUserId, 0, lost.myPower, lost.enemyPower);
    }
    Preferences::SetInt("NEWBEE_IS_DONE", 1);
    PlayerData::Instance().SaveIngnoreList();
}
