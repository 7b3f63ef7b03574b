#include "app/APP.h"
#include "core/player/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Gzip.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/StageRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameDefines.h"
#include "standin/FrameServer.h"
#include "standin/Responder.h"
#include "tables/TableManagement.h"
#include "tests/TempFolder.h"
#include "tests/net/WireBytes.h"
#include "tests/protocol/SnapshotBytes.h"
#include "ui/framework/UIFactory.h"
#include "util/Messages.h"

#include <gmock/gmock.h>

#include <chrono>
#include <mutex>
#include <random>
#include <thread>

#include <unistd.h>

namespace {

using Messages = std::vector<Responder::Outgoing>;

constexpr std::string_view kKey = "0123456789abcdef0123456789ABCDEF";
constexpr int kServerList = 9999, kTakeUp = 9998, kLogin = 10012, kEnter = 10014, kSnapshot = 10002, kStages = 2034;
constexpr int kOnlineCount = 2015, kGuildRank = 2168;
constexpr std::string_view kOkay = "UI_Tips/AN_CENTER/Fr_Okay/BT_Okay";

/// The whole client, from its start, against the stand-in's game behind a line on which a test does mischief.
class BadServer : public testing::Test {
protected:
    /// Gets what the server is about to send, the reply first, and changes it; on the server's thread.
    using Mischief = std::function<void(int client, Messages& messages)>;

    BadServer()
    {
        Preferences::Reload();
        Preferences::SetInt("bIsReadFromLocalTables", 1);
        Preferences::SetString("guest_guid", "GUE-test");
        Variables::Set("CipherKey", kKey);
        Variables::Set("ServerAddress", server->Address());
        // Comes after the variables are set, since it reads them. The key has to be the one that
        // the responder is given below.
        GameDefines::ReadVariables();
        Device::Use(MakeCountingDevice(1280, 720));
        Interface::SetScreen({ 1280, 720 });
        Machine::AssumeNetwork(Machine::Reach::Local);
        Log::SetSink([](Log::Level, std::string_view) { });
    }
    ~BadServer() override
    {
        // A mischief may refer to variables of a test that has already returned, while the
        // server's thread runs on until its member is destroyed. So it is dropped before anything
        // else.
        Do(0, {});
        World::Instance().Reset();
        ResetAllManagers();
        Device::Use(nullptr);
        Variables::Reload();
        Log::SetSink({});
    }

    /// To the answers of this action from now on; 0: to all.
    void Do(int action, Mischief mischief)
    {
        // Both are changed under one lock, so that the server's thread can't meet the new action
        // with the old mischief.
        const std::lock_guard lock(_mutex);
        _action = action;
        _mischief = std::move(mischief);
    }
    int Asked(int action)
    {
        const std::lock_guard lock(_mutex);
        return _asked[action];
    }

    /// Game time flies, but hardly passes while a reply is owed, unless the server is known to stall.
    template <class F> bool Until(F&& done, bool stalls = false)
    {
        // The limit counts game time: when nothing is owed, 90 seconds take about 450 frames of
        // 0.2.
        const double end = Clock::UnscaledNow() + 90;
        while (!done() && Clock::UnscaledNow() < end) {
            // While a reply is owed, a frame of 0.001 goes with a real sleep of a millisecond, so
            // game time stays close to real time and the client's timeouts don't run out before
            // the server's thread has had its turn. With stalls set no reply is expected, and the
            // long frames bring the timeout on quickly.
            const bool waits = (!stalls && Net::Instance().IsWaiting()) || !TableManagement::Instance().Initialized();
            Input::Step();
            World::Instance().RunFrame(waits ? 0.001 : 0.2);
            std::this_thread::sleep_for(std::chrono::milliseconds(waits || stalls ? 1 : 0));
        }
        // Asked once more, so that a condition met in the last frame still counts; false means
        // that time ran out.
        return done();
    }
    void Pass(double seconds)
    {
        // Can overshoot by a frame: with nothing owed, Pass(0.01) runs a single one of 0.2. More
        // than 90 seconds can't be passed in one call, because Until() gives up then.
        Until([end = Clock::UnscaledNow() + seconds] { return Clock::UnscaledNow() >= end; });
    }

    static bool Shows(std::string_view path)
    {
        const Maybe<Node> node = Interface::Root().Find(path);
        return node && node->ActiveInTree();
    }
    static bool IsTold() { return Shows(kOkay); }
    static bool IsCovered() { return UIFactory::Instance().NetMask->ActiveInTree(); }
    // The main screen alone doesn't prove that the login is complete or that the player can touch
    // anything, so the flag and the mask are asked for too.
    static bool IsHome() { return Shows("UI_Main") && Action10002::LOGIN_OKAY && !IsCovered(); }

    /// Where the button is, whatever lies over it.
    void Tap(std::string_view path)
    {
        Pass(1);
        const Maybe<TouchArea> area = Interface::Root().Find(path)->GetBelow<TouchArea>();
        // Goes from the node's own coordinates to the world, then to the interface's root, and
        // from there to the screen, where the finger is put down.
        const Vec2 middle
            = Interface::ToScreen(Interface::Root().ToLocal(area->GetNode().ToWorld(area->Box().Center())));
        Input::FingerDown(0, middle);
        // At least one frame runs between down and up, so that the client sees the finger before
        // it is lifted.
        Pass(0.01);
        Input::FingerUp(0, middle);
        Pass(0.01);
    }
    bool ReachLogin()
    {
        APP::Instance();
        return Until([&] { return Shows("UI_Login") && !IsCovered(); });
    }
    /// What the login screens do for a guest.
    void LogIn()
    {
        Net::Instance().ResetGameServerSocket();
        NetManager::InitNetSetting();
        NetManager::RequestGuestLogin("GUE-test", 1);
    }
    /// The player confirms the message, finds the login screen, and gets in now that the server behaves.
    void ExpectWayBackIn()
    {
        Do(0, {});
        // Taken before the tap, so that a higher count shows that the client has really begun
        // again from the server list.
        const int lists = Asked(kServerList);
        ASSERT_TRUE(IsTold());
        Tap(kOkay);
        ASSERT_TRUE(Until([&] { return Asked(kServerList) > lists; }));
        ASSERT_TRUE(ReachLogin());
        // Twelve seconds in which a timer or an answer of the old session could still throw the
        // player out, which would ask for the list a second time.
        Pass(12);
        EXPECT_EQ(Asked(kServerList), lists + 1) << "nothing of the former session sends him back again";
        EXPECT_FALSE(UIFactory::Instance().NetDelay->ActiveInTree());
        LogIn();
        EXPECT_TRUE(Until(IsHome));
        EXPECT_FALSE(IsTold());
    }

private:
    void Serve(int client, ByteView frame)
    {
        // Held until the answers are sent, so whoever sees a new count through Asked() knows that
        // the mischief has run, too. It also means that a mischief must not call Do() or Asked():
        // one thread can't lock this mutex twice.
        const std::lock_guard lock(_mutex);
        Messages messages = responder.Answer(client, frame, server->Address()).value();
        // The mischiefs expect the reply first.
        std::ranges::stable_partition(messages, [](const auto& message) { return message.head.MsgId != 0; });
        // Pushes have MsgId 0 and now stand behind the replies, each group in its old order: push,
        // reply, push has become reply, push, push.
        const int action = messages.at(0).head.ActionId;
        // Counted before the mischief, so that a request whose answer is thrown away still counts
        // as asked.
        ++_asked[action];
        if (_mischief && (_action == 0 || _action == action)) {
            _mischief(client, messages);
        }
        for (const Responder::Outgoing& message : messages) {
            server->Send(message.client, responder.Seal(message));
        }
    }

    TempFolder _device;
    std::mutex _mutex;
    int _action = 0;
    Mischief _mischief;
    std::map<int, int> _asked;

protected:
    Responder responder { { .cipherKey = std::string(kKey) } };
    const FrameServer::Handlers handlers { [this](int client, ByteView frame) { Serve(client, frame); },
        [this](int client) { responder.OnClosed(client); }, [] {} };
    /// Below those that the system gives to anybody, so that it is still free after an outage.
    const uint16_t port = static_cast<uint16_t>(10'000 + getpid() % 20'000);
    // Declared last and so destroyed first, while the handlers, the responder and the mutex that
    // its callbacks use still exist. Process 45123 serves at port 10,000 + 5,123 = 15,123, and
    // does so again when a test puts a new server in here.
    std::optional<FrameServer> server { std::in_place, handlers, port };
};

/// A snapshot up to its list of units.
WireBytes SnapshotStart() { return WireBytes().Text("").Text("").Text("").Int(1).Int(0).Int(1001).Int(0); }

}

TEST_F(BadServer, ASnapshotCutAtAnyByteIsTakenOrTold)
{
    ASSERT_TRUE(ReachLogin());
    SnapshotBytes snapshot;
    snapshot.units.resize(1);
    snapshot.units[0].Int(10001).Int(5).Int(2).Int(30).Text("").Text("1,2").Int(0).Int(0).Text("").Long(0).Int(0);
    const Bytes whole = snapshot.Write().bytes;
    int taken = 0;
    for (size_t length = 0; length < whole.size(); ++length) {
        // The length is copied, because the mischief is called later on the server's thread and
        // must not depend on the loop's counter.
        Do(kOnlineCount, [&, length](int, Messages& messages) {
            messages[0].head.ActionId = kSnapshot;
            messages[0].head.MsgId = 0; // a push
            messages[0].body.assign(whole.begin(), whole.begin() + static_cast<ptrdiff_t>(length));
        });
        // The message of the round before has to go, or IsTold() would be true at once and the new
        // cut would not be tested.
        Util::CloseMessage();
        Net::Instance().ResetGameServerSocket();
        NetManager::RequestOnlineCount();
        Net::NoNetWorkWaitingPlayer = true; // spares this test the sixty requests that follow each that is taken
        // That the client has gone on to wait for the stages is the sign that it took the
        // snapshot.
        const auto isTaken = [] { return LoginWatch::Instance().Awaits(kStages); };
        ASSERT_TRUE(Until([&] { return isTaken() || IsTold(); })) << length;
        // Put back in each round, so that the login in ExpectWayBackIn() runs with the usual
        // requests.
        Net::NoNetWorkWaitingPlayer = false;
        taken += isTaken() ? 1 : 0;
    }
    EXPECT_EQ(taken, 201 - 16) << "cut between two values after the session, it is an older server's";
    ExpectWayBackIn();
}

TEST_F(BadServer, WhateverBreaksTheLoginIsTold)
{
    // Changes the second message: in the answer to kEnter the reply comes first and the snapshot
    // follows.
    const auto snapshot = [](const WireBytes& body) -> Mischief {
        return [body](int, Messages& messages) { messages[1].body = body.bytes; };
    };
    // Throws the proper messages away, so that Serve() has nothing left to seal, and puts the
    // given bytes on the line as they are. They are captured by value, since the mischief outlives
    // this call.
    const auto instead = [this](const WireBytes& raw, bool hangsUp = false) -> Mischief {
        return [=, this](int client, Messages& messages) {
            messages.clear();
            server->SendRaw(client, raw.bytes);
            if (hangsUp) {
                server->Drop(client);
            }
        };
    };
    // Changes the status alone and leaves the body and the pushes, while decline sends a bare
    // reply with neither.
    const Mischief refuse = [](int, Messages& messages) { messages[0].head.StatusCode = 10000; };
    const Mischief decline = [](int, Messages& messages) {
        messages.resize(1);
        messages[0].head.StatusCode = 3;
        messages[0].body.clear();
    };
    // Announces 100,000 units and gives a single number for each, so a fairly small reply claims
    // to hold 1.1 million values.
    WireBytes emptyRecords = SnapshotStart().Int(100'000); // each stands for eleven values
    for (int i = 0; i < 100'000; ++i) {
        emptyRecords.Int(4);
    }
    // Packs one byte more than NetReader::kMaxSize, all of them zero, which shrinks to very
    // little. It is encrypted with the right key, so that the unpacked size is what the client
    // stumbles over and not the cipher.
    const Bytes bomb = Cipher::EncryptAes(Gzip::Deflate(Bytes(NetReader::kMaxSize + 1)), AsBytes(kKey));

    const struct {
        const char* name;
        int action;
        Mischief mischief;
        // Set where the client finds out only by running out of time; it picks the pace in Until()
        // and the time expected below.
        bool stalls = false;
    } cases[] = {
        { "a text longer than the reply", kEnter, snapshot(WireBytes().Int(0x7FFFFFFF)) },
        { "a negative length", kEnter, snapshot(WireBytes().Int(-1)) },
        { "more units than bytes", kEnter, snapshot(SnapshotStart().Int(0x7FFFFFFF)) },
        { "a negative record size", kEnter, snapshot(SnapshotStart().Int(1).Int(-8).Int(10001)) },
        { "a flood of empty records", kEnter, snapshot(emptyRecords) },
        { "a frame of two gigabytes", kEnter, instead(WireBytes().Int(0x7FFFFFFF)) },
        { "a negative frame", kEnter, instead(WireBytes().Int(-5)) },
        { "a gzip bomb", kEnter, instead(WireBytes().Int(static_cast<int>(bomb.size())).Raw(bomb)), true },
        { "half a frame, then silence", kEnter, instead(WireBytes().Int(64).Long(0)), true },
        { "half a frame, then the end", kEnter, instead(WireBytes().Int(64).Long(0), true) },
        { "no snapshot", kEnter, [](int, Messages& messages) { messages.resize(1); }, true },
        { "the guest's own account refused", kLogin,
            [](int, Messages& all) { all[0].body = WireBytes().Int(0).bytes; } },
        { "a refused login", kLogin, refuse },
        { "a login refused with a low status", kLogin, decline },
        { "no stages", kStages, refuse },
        { "no stages and a low status", kStages, decline },
    };
    ASSERT_TRUE(ReachLogin());
    for (const auto& each : cases) {
        Util::CloseMessage();
        Do(each.action, each.mischief);
        const int asked = Asked(each.action);
        LogIn();
        ASSERT_TRUE(Until([&] { return Asked(each.action) > asked; })) << each.name;
        // The clock starts when the server has dealt with the request, so the time before it
        // doesn't count towards the fifteen seconds below.
        const double start = Clock::UnscaledNow();
        if (std::string_view(each.name) == "half a frame, then silence") {
            Pass(0.1);
            EXPECT_TRUE(Net::Instance().IsWaiting()) << "the rest is awaited at the pace of real time";
        }
        ASSERT_TRUE(Until(IsTold, each.stalls)) << each.name;
        // Works in both directions: a case that stalls must be told after more than 15 seconds of
        // game time, the others within them.
        EXPECT_EQ(Clock::UnscaledNow() - start > 15, each.stalls) << each.name;
        EXPECT_FALSE(IsCovered() || Action10002::LOGIN_OKAY) << each.name;
    }
    ExpectWayBackIn();
}

TEST_F(BadServer, AnswersInReverseOrderLeadHomeToo)
{
    ASSERT_TRUE(ReachLogin());
    // From the answer with the stages on, everything is held back inside the mischief until the
    // last request of the wave is answered. That answer goes out first and the held ones follow
    // from the newest to the oldest: stages, A, B, last leaves as last, B, A, stages.
    Do(0, [held = Messages()](int, Messages& messages) mutable {
        constexpr int kLastOfTheWave = 2695;
        const int action = messages[0].head.ActionId;
        if (action == kEnter) {
            std::ranges::reverse(messages); // the snapshot overtakes the reply that announces it
        } else if (action == kLastOfTheWave) {
            messages.insert(messages.end(), held.rbegin(), held.rend());
            held.clear();
        } else if (action == kStages || !held.empty()) {
            held.insert(held.end(), messages.begin(), messages.end());
            messages.clear();
        }
    });
    LogIn();
    ASSERT_TRUE(Until([] { return Action10002::LOGIN_OKAY; }));
    Do(0, {});
    EXPECT_TRUE(Until(IsHome));
    // A message that came up only after the player is home would still be caught in this time.
    Pass(25);
    EXPECT_FALSE(IsTold());
    EXPECT_GT(PlayerData::Instance().vitCount, 0);
}

TEST_F(BadServer, AtHomeALostLineIsTakenUpAndADeadServerIsTold)
{
    ASSERT_TRUE(ReachLogin());
    LogIn();
    ASSERT_TRUE(Until(IsHome));
    // The server hangs up instead of answering, so the reply stays owed; the wait below therefore
    // runs with stalls set.
    Do(kGuildRank, [this](int client, Messages& messages) {
        messages.clear();
        server->Drop(client);
    });
    NetManager::RequestGuildRank(1);
    ASSERT_TRUE(Until([&] { return Asked(kTakeUp) == 1; }, true));
    EXPECT_TRUE(Until([] { return IsHome() && !UIFactory::Instance().NetDelay->ActiveInTree(); }))
        << "the lost request takes its mask along";
    EXPECT_FALSE(IsTold());

    // The line stays open but nothing comes back on it. The test sends no request of its own here:
    // the client has to notice the silence by itself.
    Do(0, [](int, Messages& messages) { messages.clear(); });
    EXPECT_TRUE(Until([] { return UIFactory::Instance().NetDelay->ActiveInTree(); }, true));
    EXPECT_EQ(UIFactory::Instance().NetDelay->GetBelow<Label>()->Text(), "连接中...");
    EXPECT_TRUE(Until(IsTold, true));
    ExpectWayBackIn();
}

TEST_F(BadServer, AShortOutageEndsNothingALongOneLeadsToTheLogin)
{
    ASSERT_TRUE(ReachLogin());
    LogIn();
    ASSERT_TRUE(Until(IsHome));
    // The longest outage stands last because it leads to the login, while each round needs the
    // main screen to begin with.
    for (const double seconds : { 1, 4, 20 }) {
        Pass(31); // a loss right after another one doesn't count
        // Taken before the outage, so that the check below asks for this very screen and not for
        // one built by a new login.
        const Ref<Node> home { *Interface::Root().Find("UI_Main") };
        const int takenUp = Asked(kTakeUp);
        // Only the line goes away. The responder lives on with what it knows of the player, and
        // the new server gets the same port, so the client can find its session again.
        server.reset();
        NetManager::RequestOnlineCount(); // falls into the gap
        Pass(seconds);
        server.emplace(handlers, port);
        EXPECT_TRUE(Until([] { return IsHome() || Shows("UI_Login"); }));
        Pass(10);
        EXPECT_FALSE(UIFactory::Instance().NetDelay->ActiveInTree() || IsTold());
        EXPECT_EQ(home && IsHome(), seconds < 5) << seconds;
        EXPECT_EQ(Asked(kTakeUp) > takenUp, seconds < 5) << seconds;
    }
}

TEST_F(BadServer, RefusalsAtHomeGoUnnoticedAndAreNotRepeatedInALoop)
{
    ASSERT_TRUE(ReachLogin());
    LogIn();
    ASSERT_TRUE(Until(IsHome));
    Pass(5);
    // Counted on the server's thread and read on the test's, hence atomic.
    std::atomic<int> refused = 0;
    Do(0, [&](int, Messages& messages) {
        if (messages[0].head.ActionId != kOnlineCount) {
            messages.resize(1);
            // The two kinds of refusal take turns, beginning with the low status: the first gets
            // 3, the second 10000, the third 3 again.
            messages[0].head.StatusCode = ++refused % 2 == 0 ? 10000 : 3;
            messages[0].body.clear();
        }
    });
    NetManager::RequestRankingList();
    Pass(30);
    EXPECT_TRUE(Until(IsHome));
    Do(0, {});
    EXPECT_FALSE(IsTold() || UIFactory::Instance().NetDelay->ActiveInTree());
    // At least one refusal shows that the mischief took hold. Fifteen in some 30 seconds leave
    // room for what the client asks now and then, but not for a request repeated as soon as it is
    // refused.
    EXPECT_THAT(refused.load(), testing::AllOf(testing::Ge(1), testing::Le(15)));
}

TEST_F(BadServer, WhoFloodsTheLineLocksNobodyOut)
{
    constexpr int kLines = 3000;
    ASSERT_TRUE(ReachLogin());
    LogIn();
    ASSERT_TRUE(Until(IsHome));
    Pass(5);
    // Puts 3000 small messages in front of the reply that the test waits for, so the client has to
    // work through all of them first.
    Do(kOnlineCount, [](int, Messages& messages) {
        Responder::Outgoing line = messages[0];
        line.head.MsgId = 0;
        line.head.ActionId = 1; // the answer to a heartbeat
        line.body.clear();
        messages.insert(messages.begin(), kLines, line);
    });
    bool answered = false;
    NetManager::RequestOnlineCount(ActionCallback(&Net::Instance(), [&] { answered = true; }));
    int frames = 0;
    // Runs the frames itself instead of using Until(), since it has to count those that begin with
    // something still to receive.
    for (int i = 0; !answered && i < 60'000; ++i) {
        frames += Net::Instance().IsReceiving() ? 1 : 0;
        World::Instance().RunFrame(0.03);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(answered);
    // Fewer than 300 frames for 3000 messages, so more than ten are taken in per frame on average.
    // One per frame would keep the reply waiting for 3000.
    EXPECT_LT(frames, kLines / 10);
}

TEST_F(BadServer, WhatWaitsBehindALargeAnswerComesInManyShortFrames)
{
    constexpr int kPushes = 30, kLarge = 3'000'000; // arrives in several frames
    constexpr double kWork = 0.005; // seconds that each takes
    ASSERT_TRUE(ReachLogin());
    LogIn();
    ASSERT_TRUE(Until(IsHome));
    Pass(5);
    Do(kOnlineCount, [](int, Messages& messages) {
        // Copied before the reply's body grows, so that the 30 pushes stay small and only the
        // reply is large.
        Responder::Outgoing push = messages[0];
        push.head.MsgId = 0;
        push.head.ActionId = kGuildRank;
        messages.insert(messages.end(), kPushes, push);
        // The fixed seed gives the same bytes in every run. The generator is handed on by
        // reference, so that it isn't copied.
        std::mt19937 noise(1); // or it would be packed to nothing
        std::ranges::generate_n(std::back_inserter(messages[0].body), kLarge, std::ref(noise));
    });
    int applied = 0, most = 0;
    // Each push keeps the thread busy for 5 milliseconds, 150 for all 30. Taken in at once, they
    // would make one long frame.
    ActionFactory::Create(kGuildRank)->AddCallback(ActionCallback(&Net::Instance(), [&] {
        ++applied;
        for (const double end = Machine::ThreadSeconds() + kWork; Machine::ThreadSeconds() < end;) { }
    }));
    Net::KeepsFramesShort = true;
    NetManager::RequestOnlineCount();
    for (int i = 0; applied < kPushes && i < 5000; ++i) {
        const int before = applied;
        World::Instance().RunFrame(0.016);
        // Keeps the highest number of pushes that a single frame has applied. It has to end at 1,
        // although three of them, at 15 milliseconds, would fit into a frame of 16.
        most = std::max(most, applied - before);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(applied, kPushes);
    EXPECT_EQ(most, 1);
}
