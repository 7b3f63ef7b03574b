/*
 * Plays lost connections and absences of the player against a clock that the tests drive, and
 * counts the requests the client sends in reply. The fixture starts the program with a recorder in
 * the network's place, which notes the id of each action and keeps the last package. A request
 * therefore stays unanswered until a test runs the callback of that package. Clock and world move
 * on together in Pass, so ten seconds of silence cost no real waiting.
 */
#include "app/APP.h"
#include "app/AppComponents.h"
#include "app/GameRoot.h"
#include "app/update/ResourceUpdateHelper.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/App.h"
#include "engine/effect/Effects.h"
#include "engine/host/Machine.h"
#include "engine/input/InputComponents.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Interface.h"
#include "engine/widget/WidgetComponents.h"
#include "net/GameAction.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/NetReader.h"
#include "protocol/account/Snapshot.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <thread>

namespace {

constexpr int kOnlineCount = 2015; // the heartbeat
constexpr int kRelogin = 9998;
constexpr int kServerTime = 2119;

/// A logged-in player and a server that says nothing unless it is asked to.
class ConnectionTest : public testing::Test {
protected:
    ConnectionTest()
    {
        Preferences::Reload();
        AddWidgetComponents();
        AddInputComponents();
        AddEffectComponents();
        AddAppComponents();
        Variables::Set("CipherKey", std::string(32, 'k'));
        Interface::SetScreen({ 1280, 720 });
        Machine::AssumeNetwork(Machine::Reach::Local);
        SetUtcClock([] { return now; });
        APP::Instance();
        Net::Instance().SetRecorder([this](const Ptr<SocketPackage>& package, const ActionParam&) {
            _sent.push_back(package->ActionId);
            _last = package;
        });
        Pass(3); // beyond the time in which a lost connection would count as an old one
        Action10002::LOGIN_OKAY = true;
        // Whatever the start has sent is dropped, so that each test counts from zero.
        _sent.clear();
    }
    ~ConnectionTest() override
    {
        Action10002::LOGIN_OKAY = false;
        World::Instance().Reset();
        ResetAllManagers();
    }

    // The clock moves before the frame, so that the frame already sees the new time. The margin of
    // 1e-6 keeps a rounded sum from adding a frame: 0.1 s are two frames, 0 s none.
    void Pass(double seconds)
    {
        for (double passed = 0; passed < seconds - 1e-6; passed += 0.05) {
            now = now.AddSeconds(0.05);
            World::Instance().RunFrame(0.05);
        }
    }
    int64_t Sent(int action) const { return std::count(_sent.begin(), _sent.end(), action); }
    void Beat()
    {
        EventManager::Instance().SendEvent(EID_TrySendHeartBeat);
        Pass(0.1);
    }
    // Needs a package sent before, as it runs the callback of the last one.
    void Answer() { _last->Action->OnCallback({}); }

    // Static, so that the clock function can read it without a capture. It runs on from one test
    // to the next.
    static inline DateTime now { 2024, 3, 5, 12 };
    std::vector<int> _sent;
    Ptr<SocketPackage> _last;
    TempFolder _device;
};

TEST_F(ConnectionTest, SilentServerMeansANewConnection)
{
    Beat();
    Beat(); // the first one is still under way
    EXPECT_EQ(Sent(kOnlineCount), 1);
    // Brings the silence to 9.2 s, still without a relogin. At 10.7 s there is one, so the wait
    // ends in between.
    Pass(9);
    EXPECT_EQ(Sent(kRelogin), 0);
    Pass(1.5);
    EXPECT_EQ(Sent(kRelogin), 1);
}

TEST_F(ConnectionTest, OneMissedHeartbeatMeansOneNewConnection)
{
    Beat();
    Pass(9.95);
    Beat(); // falls into the pause between two connections
    Pass(0.3);
    ASSERT_EQ(Sent(kRelogin), 1);
    ASSERT_EQ(Sent(kOnlineCount), 1);
    // This reply is decoded from an empty reader, so the callback gets the action's own response
    // data.
    NetReader empty(Net::Instance().HeadFormater);
    _last->Action->TryDecodePackage(empty);
    _last->Action->OnCallback(_last->Action->GetResponseData());
    // Longer than the wait for a heartbeat, so one still counted as open would show as a second
    // relogin.
    Pass(12);
    EXPECT_EQ(Sent(kRelogin), 1);
}

TEST_F(ConnectionTest, AnsweredHeartbeatLeavesTheConnection)
{
    Beat();
    Answer();
    Beat();
    EXPECT_EQ(Sent(kOnlineCount), 2);
    Answer();
    Pass(12);
    EXPECT_EQ(Sent(kRelogin), 0);
}

TEST_F(ConnectionTest, LossesInQuickSuccessionCountOnce)
{
    // The relogins are running totals, as nothing clears the list between rows. With the 0.3 s
    // after each loss, the third comes 1.3 s after the second and adds nothing; the fourth comes
    // 2.3 s after the third and counts.
    const struct {
        double after;
        int relogins;
    } losses[] = { { 0, 0 }, { 30, 1 }, { 1, 1 }, { 2, 2 } }; // the first one falls into the start
    ResourceUpdateHelper::Instance().Reset(); // else its own time-out leads back to the login
    for (const auto& loss : losses) {
        Pass(loss.after);
        EventManager::Instance().SendEvent(EID_SockedDisconnect);
        Pass(0.3);
        EXPECT_EQ(Sent(kRelogin), loss.relogins) << loss.after;
    }
}

TEST_F(ConnectionTest, ABattleThatIsPausedOrEndsHoldsUpNoRelogin)
{
    // Time stops and the battle's timers go before a single frame has run, yet the relogin has to
    // go out within the next four frames.
    NetManager::TryUDPRelogin();
    GameRoot::SetTimeScale(0);
    TimeEventManager::Instance().ReleaseBattle();
    Pass(0.2);
    GameRoot::SetTimeScale(1);
    EXPECT_EQ(Sent(kRelogin), 1);
    EXPECT_FALSE(Net::NoNetWorkWaitingPlayer);
}

TEST_F(ConnectionTest, AServerThatStaysAwayEndsAPausedStageToo)
{
    ResourceUpdateHelper::Instance().Reset();
    Variables::Set("ping_address", "127.0.0.1");
    // The round that comes back has to be first: the preference that the other one sets would stay
    // and fail it.
    for (const bool comesBack : { true, false }) {
        GameRoot::SetTimeScale(0);
        for (int refusal = 0; refusal < 52; ++refusal) {
            GameRoot::Root()->ShowServerBlockedMsg(true);
            Pass(0.1);
        }
        if (comesBack) {
            GameRoot::Root()->OnSessionTakenUp();
        }
        for (int frame = 0; frame < 40 && Preferences::GetInt("relogin_changeserver") == 0; ++frame) {
            Pass(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(5)); // for the ping
        }
        EXPECT_EQ(Preferences::GetInt("relogin_changeserver"), !comesBack);
    }
    GameRoot::SetTimeScale(1);
}

TEST_F(ConnectionTest, ReturnDependsOnHowLongOneWasAway)
{
    struct Case {
        DateTime left;
        double seconds;
        int action; // 0: back to the login
    };
    const Case cases[] = {
        { DateTime(2024, 3, 5, 12), 60, kOnlineCount },
        { DateTime(2024, 3, 5, 12), 600, kRelogin },
        { DateTime(2024, 3, 5, 4, 58), 300, kRelogin }, // over the turn of the game day
        { DateTime(2024, 3, 5, 4, 55), 420, 0 },
        { DateTime(2024, 3, 5, 12), 3601, 0 },
    };
    for (const Case& each : cases) {
        Action10002::LOGIN_OKAY = true;
        // Makes the hours in the cases local ones. 4:58 and 300 s end at 5:03, 4:55 and 420 s at
        // 5:02, both beyond the turn of the day.
        SetLocalOffsetMinutes(0);
        Preferences::DeleteKey("relogin_changeserver");
        now = each.left;
        Pass(0.1);
        GameRoot::Root()->OnAppPause(true);
        // The absence is one leap of the clock without frames.
        now = each.left.AddSeconds(each.seconds);
        _sent.clear();
        GameRoot::Root()->OnAppPause(false);
        Pass(0.3);
        for (const int action : { kOnlineCount, kRelogin }) {
            EXPECT_EQ(Sent(action), action == each.action) << each.seconds << " s, action " << action;
        }
        EXPECT_EQ(Sent(kServerTime), each.action != 0) << each.seconds << " s";
        EXPECT_EQ(Preferences::GetInt("relogin_changeserver"), each.action == 0) << each.seconds;
    }
}

}
