#include "app/GameRoot.h"
#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/storage/Variables.h"
#include "engine/web/Ping.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr float kAnswerTime = 5; // seconds for the heartbeat's answer
constexpr int kNoNetwork = 20112;
constexpr const char* kNoConnection = "连接游戏服务器失败，请检查网络连接";

bool HasNetwork() { return Machine::NetworkReach() != Machine::Reach::None; }
bool InBattle() { return SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr; }

/// Guild battles are fought against the program, as are duels for which nobody was found: they need no line.
bool IsAgainstPlayer() { return GameConfige::_isPVP() && !GameConfige::_isPlayWithAI && !GameModes::Current().war; }

}

void GameRoot::SendHeartBeat()
{
    if (try_resend_hear > 0) {
        return;
    }
    try_resend_hear = kAnswerTime;
    NetManager::RequestOnlineCount(ActionCallback(this, [this] {
        Net::ShowNetDelay(false);
        try_connect_time = try_resend_hear = 0;
    }));
}

void GameRoot::Disconnect()
{
    constexpr double kAfterReturn = 30; // seconds in which the return's own check takes care of it
    constexpr double kSameLoss = 3;
    if (InBattle() && !HasNetwork()) {
        Kit::Tell(Util::GetLanguageStr(kNoNetwork), { this, [this] { ShowServerBlockedMsg(false); } });
        return;
    }
    const double now = Clock::UnscaledNow();
    if (now - homeBackTime < kAfterReturn
        || (lastDisconnectEnsureTime > 0 && now - lastDisconnectEnsureTime < kSameLoss)) {
        return;
    }
    lastDisconnectEnsureTime = now;
    if (HasNetwork()) {
        NetManager::TryUDPRelogin();
    } else {
        Kit::Tell(Util::GetLanguageStr(kNoNetwork), [] { NetManager::RequestReloginAndResetServer(); });
    }
}

/// Who is cut off from a battle has lost it, and hears so from the server. When that has gone, nobody has lost.
void GameRoot::BattleDisconnect()
{
    constexpr int kBrokenOff = 20234;
    const auto battle = GameManager::Instance();
    if (battle && IsAgainstPlayer() && InBattle() && !GameConfige::BattleKey().empty() && !battle->IsOver()
        && battle->GameState() != GameState::FormationDestory) {
        FloatWord::text(Util::GetLanguageStr(kBrokenOff));
    }
}

void GameRoot::ShowServerBlockedMsg(bool resetNetwork)
{
    _refused |= resetNetwork;
    if (!_waitForServer.Running()) {
        _waitForServer = StartOnApp(this, WaitForServer(resetNetwork));
    }
}

/// The next outage has its own time.
void GameRoot::OnSessionTakenUp()
{
    try_connect_time = try_resend_hear = 0;
    _waitForServer.Stop();
    _refused = false;
}

/// Who is in the game tries again meanwhile: a server that is back within that time ends nothing.
Routine GameRoot::WaitForServer(bool resetNetwork)
{
    constexpr int kTries = 10;
    constexpr float kPause = 0.5f; // seconds
    for (int i = 1; i <= kTries; ++i) {
        co_await UnscaledSeconds(kPause);
        if (i < kTries && Action10002::LOGIN_OKAY && std::exchange(_refused, false)) {
            NetManager::TryUDPRelogin();
        }
    }
    const bool isAway = std::exchange(_refused, false);
    if (isAway || !resetNetwork) {
        Net::ShowNetDelay(false);
        StartPingCheck(isAway);
    }
}

void GameRoot::StartPingCheck(bool resetNetwork)
{
    if (!HasNetwork()) {
        FloatWord::text(Util::FixedText(kNoConnection));
    }
    if (!GameDefines::APPLE_AUDIT) {
        const RoutineHandle check = StartOnApp(this, PingConnect(resetNetwork));
        if (resetNetwork) {
            _waitForServer = check; // it ends, too, when the session is taken up again
        }
    }
}

Routine GameRoot::PingConnect(bool resetNetwork)
{
    constexpr int kBad = 500; // milliseconds
    constexpr int kPollsUntilTold = 21;
    constexpr int kServerIsAway = 20143;
    const Ref<Ping> ping = Ping::Start(Variables::GetText("ping_address", "1.1.1.1"));
    const Ptr<std::optional<int>> time = MakePtr<std::optional<int>>();
    ping->WhenDone([ping, time] { *time = ping->Time(); });
    for (int polls = 0; !time->has_value(); ++polls) {
        co_await UnscaledSeconds(0.1f); // a stage may be paused
        if (polls >= kPollsUntilTold) {
            polls = 0;
            FloatWord::text(Util::FixedText(kNoConnection));
        }
    }
    if (const auto tips = StatusCovers::Instance()) {
        tips->ShowBadNetwork(**time > kBad);
    }
    if (resetNetwork) {
        try_connect_time = try_resend_hear = 0;
        _refused = false;
        StopPingCheck();
        FloatWord::text(Util::GetLanguageStr(kServerIsAway));
        NetManager::RequestReloginAndResetServer();
    }
}

Routine GameRoot::Wait2StartPingCheck()
{
    for (int i = 0; i < 5; ++i) {
        co_await Seconds(2);
        StartPingCheck(false);
    }
}

void GameRoot::StopPingCheck() { _Wait2StartPingCheckRoutine.Stop(); }
