/*
 * Lets the real `Net` talk to a local server and checks how replies, pushes, timeouts and lost
 * connections reach the game. A test sets the server's behaviour with `WhenAsked`, sends with
 * `Ask`, then runs frames in `FramesUntil` until the callbacks have filled `answered` or player
 * data has changed. The handler runs under a mutex apart from the test's frames. Two clocks
 * matter: timeouts follow game time, which a test can hurry, while the socket needs real time.
 */
#include "net/Net.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "core/player/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Gzip.h"
#include "engine/storage/Variables.h"
#include "engine/web/Address.h"
#include "net/NetWriter.h"
#include "protocol/ActionFactory.h"
#include "settings/GameDefines.h"
#include "standin/FrameServer.h"
#include "standin/HttpServer.h"
#include "tests/net/MessageFixture.h"

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>
#include <unistd.h>

namespace {

constexpr std::string_view kLineKey = "0123456789abcdef0123456789ABCDEF";
constexpr int kServerTime = 2119; // two messages with short replies
constexpr int kHeartbeat = 2015;

/// The real client against a server that does what a test tells it.
class NetTest : public testing::Test {
protected:
    using Frame = std::function<void(int client, std::string request)>;

    // Port 0 lets the system pick a free port, which `Address()` then tells the client.
    NetTest()
        : _server({ [this](int client, ByteView frame) { Serve(client, frame); }, [](int) {}, [] {} }, 0)
    {
        Variables::Set("CipherKey", kLineKey);
        World::Instance().Reset();
        NetWriter::Instance().SetUrl(_server.Address());
    }
    ~NetTest() override
    {
        World::Instance().Reset();
        ResetAllManagers();
        Variables::Reload();
    }

    // Must come before `Ask`, or the request meets the default handler, which answers nothing. The
    // lock makes the change wait for a handler that is still running, so a handler can't call this
    // itself.
    void WhenAsked(Frame serve)
    {
        const std::lock_guard lock(_mutex);
        _serve = std::move(serve);
    }
    void Send(int client, const WireBytes& reply) { SendPlain(client, reply.bytes); }
    void SendPlain(int client, ByteView plain) { _server.Send(client, Cipher::EncryptAes(plain, AsBytes(kLineKey))); }
    void Drop(int client) { _server.Drop(client); }
    /// From the test's own thread: bytes as they are.
    void SendRaw(int client, ByteView bytes)
    {
        _server.Run([&] { _server.SendRaw(client, bytes); });
    }

    /// The message id of a request as the server got it.
    static int MsgId(const std::string& request)
    {
        // Unescaped first, because the request goes out escaped: "?d=MsgId%3d2%26Sid" becomes
        // "?d=MsgId=2&Sid", and the character after the nine of the prefix is 2. One digit is
        // taken, so ids from 1 to 9 come out right.
        return NumberOr(Text::UnescapeUrl(request).substr(std::string_view("?d=MsgId=").size(), 1));
    }
    void Ask(int action, bool showLoading = false)
    {
        Net::Instance().Send(action, [this, action] { answered.push_back(action); }, {}, showLoading);
    }
    /// Runs frames until `done`, each of `length` seconds of game time, and notes the longest.
    template <class F> bool FramesUntil(F&& done, double length = 0.01)
    {
        // The limit is ten seconds of real time, whatever game time a frame is given, so a reply
        // that stays away fails the test instead of hanging it.
        const double end = SteadySeconds() + 10;
        while (!done() && SteadySeconds() < end) {
            const double start = SteadySeconds();
            World::Instance().RunFrame(length);
            EventManager::Instance().Update();
            longestFrame = std::max(longestFrame, SteadySeconds() - start);
            // Gives the server real time to work. The pause isn't part of `longestFrame`.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Asked once more, so a condition met in the last frame still counts. A `done` that counts
        // its calls gets one extra.
        return done();
    }
    static double SteadySeconds()
    {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }

    std::vector<int> answered;
    double longestFrame = 0;

private:
    void Serve(int client, ByteView frame)
    {
        const std::lock_guard lock(_mutex);
        const auto plain = Cipher::DecryptAes(frame, AsBytes(kLineKey));
        // A frame that can't be deciphered reaches the handler as an empty text.
        _serve(client, plain ? std::string(AsText(*plain)) : "");
    }

    std::mutex _mutex;
    Frame _serve = [](int, const std::string&) { };
    // Declared last, so it is built after the mutex and the handler and destroyed while both still
    // exist; its callbacks use them.
    FrameServer _server;
};

}

TEST_F(NetTest, RepliesFindTheirRequestsInAnyOrder)
{
    std::vector<int> ids;
    WhenAsked([&](int client, const std::string& request) {
        ids.push_back(MsgId(request));
        // Answers nothing until both requests are in, so the second can be answered before the
        // first.
        if (ids.size() == 2) {
            Send(client, WireBytes().Int(70).Reply(kHeartbeat)); // unasked
            // The id outranks the action: the body is read as the heartbeat's, and 80 becomes the
            // online count. The 90 that follows finds its request ended and changes nothing.
            Send(client, WireBytes().Int(80).Reply(kServerTime, ids[1])); // under another action's name
            Send(client, WireBytes().Int(90).Reply(kServerTime, ids[1])); // again
            Send(client, WireBytes().Long(DateTime(2030, 1, 1).Ticks()).Reply(kServerTime, ids[0]));
        }
    });
    Ask(kServerTime);
    Ask(kHeartbeat);
    EXPECT_TRUE(FramesUntil([&] { return answered.size() >= 3; }));
    EXPECT_EQ(answered, (std::vector { kHeartbeat, kHeartbeat, kServerTime })) << "a push calls back too";
    EXPECT_EQ(PlayerData::Instance().Online_count, 80);
    EXPECT_EQ(PlayerData::Instance().Login_Server_time(), DateTime(2030, 1, 1).Ticks());
}

TEST_F(NetTest, AStallingServerNeverHoldsAFrame)
{
    // The handler sleeps while the second request waits behind it. A frame that waited for the
    // server would last about a second, twice what the test allows.
    WhenAsked([&](int client, const std::string&) {
        SendPlain(client, {}); // no reply at all
        std::this_thread::sleep_for(std::chrono::seconds(1));
    });
    std::vector<int> failed;
    Net::Instance().NetErrorCallback = [&](Net::eNetError error, int action, const std::string&) {
        EXPECT_EQ(error, Net::eNetError::eTimeOut);
        failed.push_back(action);
    };
    Ask(kServerTime);
    Ask(kHeartbeat);
    const double start = SteadySeconds();
    // Forty frames of half a second make up the 20 seconds, and they pass in a small part of the
    // real ten-second limit.
    EXPECT_TRUE(FramesUntil([&] { return failed.size() == 2; }, 0.5)) << "after 20 seconds of game time";
    EXPECT_LT(longestFrame, 0.5);
    EXPECT_LT(SteadySeconds() - start, 9);
    EXPECT_TRUE(answered.empty());
}

// Sends one reply in four parts with more than 15 seconds of game time after each, over 60 in all.
// That is far beyond the 20 after which a silent server fails, so the wait has to start again with
// each part.
TEST_F(NetTest, ARequestWaitsAsLongAsItsReplyComesIn)
{
    constexpr size_t kParts = 4;
    std::atomic<int> asking = 0;
    WireBytes frame;
    WhenAsked([&](int client, const std::string& request) {
        const Bytes reply
            = Cipher::EncryptAes(WireBytes().Int(5).Reply(kHeartbeat, MsgId(request)).bytes, AsBytes(kLineKey));
        frame.Int(static_cast<int>(reply.size())).Raw(reply);
        // Set last: once the test sees a client here, `frame` is complete and can be read from the
        // test's thread.
        asking = client;
    });
    Ask(kHeartbeat);
    ASSERT_TRUE(FramesUntil([&] { return asking > 0; }, 0.001));
    const size_t size = frame.bytes.size() / kParts;
    for (size_t part = 0; part < kParts; ++part) {
        EXPECT_TRUE(answered.empty());
        // The last part takes whatever the division left over, as `npos` equals the span's own
        // value for "to the end".
        SendRaw(asking, ByteView(frame.bytes).subspan(part * size, part + 1 < kParts ? size : std::string::npos));
        // First real time with tiny frames, so that the bytes get through the socket before the
        // game clock jumps ahead.
        FramesUntil([end = SteadySeconds() + 0.3] { return SteadySeconds() > end; }, 0.001);
        const double now = Clock::UnscaledNow();
        FramesUntil([&] { return Clock::UnscaledNow() > now + 15; }, 1);
    }
    EXPECT_EQ(answered, std::vector { kHeartbeat });
    EXPECT_EQ(PlayerData::Instance().Online_count, 5);
}

TEST_F(NetTest, ALostConnectionIsToldAndTheNextRequestCanOpenAnother)
{
    bool drops = true;
    WhenAsked([&](int client, const std::string& request) {
        if (drops) {
            Drop(client);
        } else {
            Send(client, WireBytes().Int(5).Reply(kHeartbeat, MsgId(request)));
        }
    });
    Listener lost(EID_SockedDisconnect);
    Ask(kHeartbeat);
    EXPECT_TRUE(FramesUntil([&] { return lost.Count() > 0; }));
    // `Count` runs the bus again, so a second event for the same loss would show here.
    EXPECT_EQ(lost.Count(), 1);

    // Changed before the second `Ask`, so that the new connection meets a server that answers.
    drops = false;
    Net::Instance().CloseSocketActiveResetSocket();
    Ask(kHeartbeat);
    EXPECT_TRUE(FramesUntil([&] { return !answered.empty(); }));
    EXPECT_EQ(PlayerData::Instance().Online_count, 5);
}

TEST_F(NetTest, HostileFramesAreDroppedAndTheRestGoesOn)
{
    // One byte more than a reply may unpack to, yet small on the wire.
    const Bytes bomb = Gzip::Deflate(Bytes(NetReader::kMaxSize + 1));
    WhenAsked([&](int client, const std::string& request) {
        SendPlain(client, AsBytes("no reply"));
        SendPlain(client, bomb);
        // No request here has the id 77, so neither refusal has anyone to reach.
        Send(client, WireBytes().Reply(kHeartbeat, 77, 10000)); // the refusal of a request that has ended
        Send(client, WireBytes().Reply(kHeartbeat, 77, 3));
        Send(client, WireBytes().Int(0x7FFFFFFF).Reply(2306)); // a list of two thousand million goods
        Send(client, WireBytes().Int(1).Reply(123456)); // a message that nobody knows
        // The true reply comes last on the same connection. Once it is answered, the frames before
        // it have been dealt with and haven't cost the connection.
        SendPlain(client, Gzip::Deflate(WireBytes().Int(9).Reply(kHeartbeat, MsgId(request)).bytes));
    });
    Ask(kHeartbeat);
    EXPECT_TRUE(FramesUntil([&] { return !answered.empty(); }));
    EXPECT_EQ(PlayerData::Instance().Online_count, 9);
    EXPECT_TRUE(PlayerData::Instance().goodList.empty());
}

TEST_F(NetTest, ASecondAnswerIsDroppedAndNewsOfTheSameActionIsNot)
{
    WhenAsked([&](int client, const std::string& request) {
        Send(client, WireBytes().Int(7).Reply(kHeartbeat, MsgId(request)));
        Send(client, WireBytes().Int(8).Reply(kHeartbeat, MsgId(request)));
        Send(client, WireBytes().Int(9).Reply(kHeartbeat));
    });
    Ask(kHeartbeat);
    // Waits for the 9, the last of the three, so the count of callbacks below is final: one for
    // the 7 and one for the 9.
    EXPECT_TRUE(FramesUntil([&] { return PlayerData::Instance().Online_count == 9; }));
    EXPECT_EQ(answered.size(), 2u);
}

TEST_F(NetTest, NothingGoesOutToABrokenAddressOrWhileBlocked)
{
    int asked = 0;
    WhenAsked([&](int, const std::string&) { ++asked; });
    Net::Instance(); // being made, it lifts the block
    Net::NoNetWorkWaitingPlayer = true;
    // The block is checked before the action is looked up; otherwise this unknown number would
    // throw, as it does two lines on.
    Ask(424242); // not even looked up
    Net::NoNetWorkWaitingPlayer = false;
    EXPECT_THROW(Ask(424242), std::invalid_argument);
    // No address, no port, a colon too many, a port that isn't a number and one above 65535. `Ask`
    // must return quietly for these.
    for (const char* address : { "", "host", "host:1:2", "host:port", "host:70000" }) {
        NetWriter::Instance().SetUrl(address);
        Ask(kHeartbeat);
    }
    int frames = 0;
    // Fifty frames of one second each, more than the 20 that a request may wait, so a late sending
    // would still be counted.
    EXPECT_TRUE(FramesUntil([&] { return ++frames > 50; }, 1));
    EXPECT_EQ(asked, 0);
}

TEST_F(NetTest, SpeaksHttpToAWebAddress)
{
    const HttpServer web([](const HttpServer::Request& request) {
        // AES works in blocks of 16 bytes, so an enciphered body has a length that 16 divides.
        // Anything else gets status 5.
        const bool isEnciphered = request.method == "POST" && !request.body.empty() && request.body.size() % 16 == 0;
        const Bytes reply = WireBytes().Int(11).Reply(kHeartbeat, 0, isEnciphered ? 0 : 5).bytes;
        // Unlike on the socket, the reply goes back plain, with no cipher or frame around it.
        return HttpServer::Reply { .body = std::string(AsText(reply)) };
    });
    NetWriter::Instance().SetUrl(web.Address());
    Ask(kHeartbeat, true);
    EXPECT_TRUE(FramesUntil([&] { return !answered.empty(); }));
    EXPECT_EQ(PlayerData::Instance().Online_count, 11);
}

TEST(FrameServer, DropsWhoHasSaidNothingInTime)
{
    // The server's work is done in `Turn`, so the test decides when it looks at its clients.
    FrameServer::ByHand hand([](ByteView) { });
    int closed = 0;
    const FrameServer server({ .onFrame = [](int, ByteView) {},
                                 .onClosed = [&](int) { ++closed; },
                                 .onTick = [] {},
                                 .patience = std::chrono::milliseconds(50) },
        0);
    const SocketAddress address("127.0.0.1", NumberOr(Text::Split(server.Address(), ":")[1]));
    const int silent = socket(AF_INET, SOCK_STREAM, 0), heard = socket(AF_INET, SOCK_STREAM, 0);
    // Four bytes of length, lowest first, which don't count themselves, then one byte of content:
    // a complete frame.
    constexpr uint8_t kFrame[] = { 1, 0, 0, 0, 7 };
    ASSERT_EQ(connect(silent, address.Get(), address.length), 0);
    ASSERT_EQ(connect(heard, address.Get(), address.length), 0);
    ASSERT_EQ(send(heard, kFrame, sizeof(kFrame), 0), sizeof(kFrame));
    hand.Turn();
    EXPECT_EQ(closed, 0);
    // Longer than the patience of 50 milliseconds, so the next turn closes the silent client and
    // keeps the one that was heard.
    std::this_thread::sleep_for(std::chrono::milliseconds(60));
    hand.Turn();
    EXPECT_EQ(closed, 1);
    close(silent);
    close(heard);
}
