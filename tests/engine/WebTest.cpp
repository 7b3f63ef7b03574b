/*
 * Runs requests, sockets and pings against servers inside the test, over the loopback interface.
 * Nothing completes by itself: FramesUntil runs the world's frames, and for sockets the condition
 * must call Update too. HttpServer answers requests through Serve, while Peer is the blocking far
 * end of a socket and needs a thread of its own wherever both sides have to move at once.
 */
#include "engine/object/World.h"
#include "engine/storage/Gzip.h"
#include "engine/web/Address.h"
#include "engine/web/Ping.h"
#include "engine/web/TcpSocket.h"
#include "engine/web/UdpSocket.h"
#include "engine/web/WebRequest.h"
#include "standin/HttpServer.h"

#include <arpa/inet.h>
#include <chrono>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <thread>
#include <unistd.h>

namespace {

/// Runs frames until `done` or for at most ten seconds.
template <class F> bool FramesUntil(F&& done)
{
    // Ten seconds bound a failure; a condition that already holds returns without running a frame.
    const double end = SteadySeconds() + 10;
    while (!done() && SteadySeconds() < end) {
        World::Instance().RunFrame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The condition is asked again after it has come true, so it must bear being called once more.
    return done();
}

/// The other side of a connection, played by hand. It blocks, but for ten seconds at most.
class Peer {
public:
    // Binding to port 0 lets the system choose a free one, which getsockname then reads back, so
    // tests running side by side don't collide. A datagram socket has no connections and isn't
    // listened on.
    explicit Peer(int kind = SOCK_STREAM)
        : _listener(socket(AF_INET, kind, 0))
    {
        sockaddr_in address {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        const timeval patience { 10, 0 };
        setsockopt(_listener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        if (kind == SOCK_STREAM) {
            listen(_listener, 1);
        }
    }
    ~Peer()
    {
        Drop();
        close(_listener);
    }
    void Accept() { _connection = accept(_listener, nullptr, nullptr); }
    // MSG_NOSIGNAL turns a send to a closed connection into an error instead of a SIGPIPE that
    // would end the process.
    void Send(std::string_view text) const { send(_connection, text.data(), text.size(), MSG_NOSIGNAL); }
    std::string Receive(size_t length) const
    {
        std::string text(length, '\0');
        // MSG_WAITALL gathers the pieces until the length is reached, the peer closes or the wait
        // runs out. A failure gives -1, which becomes an empty string.
        text.resize(static_cast<size_t>(std::max<ssize_t>(recv(_connection, text.data(), length, MSG_WAITALL), 0)));
        return text;
    }
    void Drop()
    {
        if (_connection >= 0) {
            // The member is -1 before close runs, so the destructor's Drop after an explicit one
            // does nothing.
            close(std::exchange(_connection, -1));
        }
    }
    /// Answers one datagram with itself, twice.
    void Echo() const
    {
        char text[100];
        sockaddr_in from {};
        socklen_t size = sizeof(from);
        // Keeps the sender's address for the answers; a datagram over 100 bytes would be cut.
        const ssize_t count = recvfrom(_listener, text, sizeof(text), 0, reinterpret_cast<sockaddr*>(&from), &size);
        for (int i = 0; i < 2 && count > 0; ++i) {
            sendto(_listener, text, static_cast<size_t>(count), 0, reinterpret_cast<sockaddr*>(&from), size);
        }
    }

    int port = 0;

private:
    int _listener;
    int _connection = -1;
};

class WebTest : public testing::Test {
protected:
    void TearDown() override { World::Instance().Reset(); }

    /// Runs to its end. The request stays readable until the next frame but one.
    static const WebRequest& Finish(Ref<WebRequest> request)
    {
        // The reference returned doesn't keep the request alive, so callers read everything they
        // need before they run further frames.
        EXPECT_TRUE(FramesUntil([=] { return request->Done(); }));
        return *request;
    }
    // Accept comes last because the system completes connections for a listening port by itself.
    // Called first it would block this thread, which has to keep updating the socket for it to
    // connect at all.
    static bool Connect(TcpSocket& socket, Peer& peer)
    {
        socket.Connect("localhost", peer.port);
        const bool connected = Becomes(socket, TcpSocket::State::Connected);
        peer.Accept();
        return connected;
    }
    // The state changes only through Update, so each frame calls it before looking.
    static bool Becomes(TcpSocket& socket, TcpSocket::State state)
    {
        return FramesUntil([&] {
            socket.Update();
            return socket.GetState() == state;
        });
    }
};

// Chooses the reply by path. /echo sends back what it received as "method query content-type x-own
// body", with "-" for a header that didn't come; the other paths each bring about one special
// case, and an unknown one gives 404.
HttpServer::Reply Serve(const HttpServer::Request& request)
{
    if (request.path == "/echo") {
        const auto header = [&](const char* name) {
            const auto found = request.headers.find(name);
            return found == request.headers.end() ? "-" : found->second;
        };
        return { .body = request.method + " " + request.query + " " + header("content-type") + " " + header("x-own")
                + " " + request.body };
    }
    if (request.path == "/packed") {
        return { .body = std::string(AsText(Gzip::Deflate(Bytes(100'000, 'x')))),
            .headers = { { "Content-Encoding", "gzip" } } };
    }
    if (request.path == "/moved") {
        return { .status = 302, .headers = { { "Location", "/echo?moved" } } };
    }
    if (request.path == "/to-a-file") {
        return { .status = 302, .headers = { { "Location", "file:///etc/hostname" } } };
    }
    if (request.path == "/slow") {
        return { .delay = 5 };
    }
    // Promises eight bytes and sends four.
    if (request.path == "/cut") {
        return { .body = "half", .headers = { { "Content-Length", "8" } } };
    }
    return { .status = 404, .body = "nothing here" };
}

}

TEST_F(WebTest, RequestsCarryMethodHeadersAndBody)
{
    const HttpServer server(&Serve);
    // The query arrives still encoded, and the space at the end stands before an empty body.
    EXPECT_EQ(Finish(WebRequest::Get(server.Address("/echo?a=%20b"))).Text(), "GET a=%20b - - ");
    const WebRequest& put = Finish(WebRequest::Send({ .url = server.Address("/echo"),
        .method = "PUT",
        .headers = { { "X-Own", "1" } },
        .body = std::string("a\0b", 3) }));
    // The length is given because the body holds a zero byte, at which a plain literal would end.
    // Two spaces follow PUT as the query between them is empty.
    EXPECT_EQ(put.Text(), std::string("PUT  application/octet-stream 1 a\0b", 35));
    EXPECT_EQ(put.Header("content-TYPE"), "application/octet-stream");
    // A body sent with Post is declared as a form, one sent with Send as plain bytes.
    EXPECT_EQ(Finish(WebRequest::Post(server.Address("/echo"), "x=1")).Text(),
        "POST  application/x-www-form-urlencoded - x=1");
    EXPECT_EQ(Finish(WebRequest::Get(server.Address("/moved"))).Text(), "GET moved - - ");
    const WebRequest& missing = Finish(WebRequest::Get(server.Address("/missing")));
    EXPECT_EQ(missing.Status(), 404);
    // A 404 is still a reply: it has a status and a text, and Error stays empty.
    EXPECT_EQ(missing.Error(), "");
    EXPECT_EQ(missing.Text(), "nothing here");
}

TEST_F(WebTest, RepliesAreInflatedUpToTheirLimit)
{
    const HttpServer server(&Serve);
    const std::string url = server.Address("/packed");
    const WebRequest& plain = Finish(WebRequest::Get(url));
    EXPECT_EQ(plain.Text(), std::string(100'000, 'x'));
    // The header goes once the body is inflated, as it would no longer describe it.
    EXPECT_EQ(plain.Header("Content-Encoding"), "");
    // One byte less than the inflated text. The packed body is far smaller, so the limit must
    // apply to what comes out of it.
    const WebRequest& bomb = Finish(WebRequest::Send({ .url = url, .maxSize = 99'999 }));
    EXPECT_EQ(bomb.Error(), "the reply is too long");
    EXPECT_EQ(bomb.Status(), 0);
    const WebRequest& packed = Finish(WebRequest::Send({ .url = url, .inflate = false }));
    // Without inflating, header and bytes stay as they were sent, and the caller unpacks them.
    EXPECT_EQ(packed.Header("Content-Encoding"), "gzip");
    EXPECT_EQ(Gzip::Inflate(packed.Data())->size(), 100'000u);
}

TEST_F(WebTest, WhatHasNoReplyEndsWithAnError)
{
    const HttpServer server(&Serve);
    uint16_t free = 0;
    {
        // The server is gone at the end of this statement, which leaves a port where nobody
        // listens.
        free = HttpServer(&Serve).Port();
    }
    // In turn: a refused connection, a timeout, a reply cut short, a scheme that isn't HTTP, a
    // redirect to one, something that is no address, and a header value with a line break, which
    // would start a header of its own.
    const Ref<WebRequest> requests[] = {
        WebRequest::Get(Format("http://127.0.0.1:{0}/", free)),
        WebRequest::Get(server.Address("/slow"), 0.1f),
        WebRequest::Get(server.Address("/cut")),
        WebRequest::Get("file:///etc/hostname"),
        WebRequest::Get(server.Address("/to-a-file")),
        WebRequest::Get("no address"),
        WebRequest::Send({ .url = server.Address("/echo"), .headers = { { "X-Own", "1\r\nHost: other" } } }),
    };
    size_t ended = 0;
    for (const Ref<WebRequest>& request : requests) {
        // The handler holds a reference to its request, so it can still read it when it runs.
        request->WhenDone([request, &ended] {
            EXPECT_NE(request->Error(), "");
            EXPECT_EQ(request->Status(), 0);
            // What did arrive is dropped: not even the "half" from /cut is shown.
            EXPECT_EQ(request->Text(), "");
            ++ended;
        });
    }
    EXPECT_TRUE(FramesUntil([&] { return ended == std::size(requests); }));
    const Ref<WebRequest> slow = WebRequest::Get(server.Address("/slow"));
    slow->Cancel();
    // Cancelling takes effect at once, without a frame.
    EXPECT_TRUE(slow->Done());
    EXPECT_EQ(slow->Error(), "cancelled");
}

TEST_F(WebTest, SocketsJoinWhatArrivesInPieces)
{
    Peer peer;
    TcpSocket socket;
    socket.Connect("localhost", peer.port);
    EXPECT_TRUE(socket.Send(AsBytes("early "))); // waits for the connection
    ASSERT_TRUE(Becomes(socket, TcpSocket::State::Connected));
    peer.Accept();
    EXPECT_TRUE(socket.Send(AsBytes("late")));
    socket.Update();
    EXPECT_EQ(peer.Receive(10), "early late");

    peer.Send("ab");
    // The comma runs Update first and gives the comparison as the result.
    EXPECT_TRUE(FramesUntil([&] { return socket.Update(), socket.Received().size() == 2; }));
    peer.Send("cd");
    EXPECT_TRUE(FramesUntil([&] { return socket.Update(), socket.Received().size() == 4; }));
    // Bytes collect in Received until they are taken; Take(1) removes only the first.
    socket.Take(1);
    EXPECT_EQ(AsText(socket.Received()), "bcd");
    peer.Send("last");
    peer.Drop();
    EXPECT_TRUE(Becomes(socket, TcpSocket::State::PeerClosed));
    // What came before the peer closed stays readable, but nothing more can be sent.
    EXPECT_EQ(AsText(socket.Received()), "bcdlast");
    EXPECT_FALSE(socket.Send(AsBytes("x")));
}

TEST_F(WebTest, AStalledPeerHoldsUpNothing)
{
    Peer peer;
    TcpSocket socket;
    ASSERT_TRUE(Connect(socket, peer));
    // 20 MiB, more than the system buffers for a peer that doesn't read, so part of it has to wait
    // in the socket.
    const std::string flood(20 << 20, 'x');
    const double start = SteadySeconds();
    EXPECT_TRUE(socket.Send(AsBytes(flood)));
    socket.Update();
    EXPECT_LT(SteadySeconds() - start, 10); // on a busy machine; it would wait for ever
    EXPECT_GT(socket.Unsent(), 0u);
    // Receive blocks until it has everything, while this thread must go on updating the socket to
    // send the rest.
    std::thread reader([&] { EXPECT_EQ(peer.Receive(flood.size()), flood); });
    EXPECT_TRUE(FramesUntil([&] { return socket.Update(), socket.Unsent() == 0; }));
    reader.join();
}

TEST_F(WebTest, ConnectionsThatFailSayWhy)
{
    int port = 0;
    {
        // The temporary Peer closes its port at the end of this statement.
        port = Peer().port;
    }
    TcpSocket socket;
    socket.Connect("127.0.0.1", port);
    EXPECT_TRUE(Becomes(socket, TcpSocket::State::Failed));
    EXPECT_NE(socket.Error(), "");
    // Replaced at once by the next line, whose failure must come from the closed port.
    socket.Connect("no.such.host.invalid", port);
    socket.Connect("localhost", port); // the first look-up's answer comes to nothing
    EXPECT_TRUE(Becomes(socket, TcpSocket::State::Failed));
    Peer peer;
    EXPECT_TRUE(Connect(socket, peer)); // and the socket works again
}

TEST_F(WebTest, DatagramsKeepTheirBounds)
{
    const Peer peer(SOCK_DGRAM);
    UdpSocket socket;
    socket.Open("localhost", peer.port);
    // With nothing there, Receive returns empty instead of waiting.
    EXPECT_FALSE(socket.Receive());
    socket.Send(AsBytes("time?"));
    std::thread echo([&] { peer.Echo(); });
    std::vector<Bytes> answers;
    EXPECT_TRUE(FramesUntil([&] {
        if (std::optional<Bytes> answer = socket.Receive()) {
            answers.push_back(*answer);
        }
        // Two answers of five bytes must arrive as two, never joined to ten.
        return answers.size() == 2;
    }));
    echo.join();
    EXPECT_EQ(AsText(answers.at(1)), "time?");
}

TEST_F(WebTest, PingsEndWithATimeOrWithout)
{
    const Ref<Ping> near = Ping::Start("127.0.0.1");
    const Ref<Ping> nowhere = Ping::Start("no.such.host.invalid");
    // -2 is no result of a ping, so it marks a handler that hasn't run yet; -1 means that no
    // answer came.
    int times[] = { -2, -2 };
    near->WhenDone([&] { times[0] = near->Time(); });
    nowhere->WhenDone([&] { times[1] = nowhere->Time(); });
    EXPECT_TRUE(FramesUntil([&] { return times[0] != -2 && times[1] != -2; }));
    EXPECT_GE(times[0], 0);
    EXPECT_EQ(times[1], -1);
}
