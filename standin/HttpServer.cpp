/*
 * One thread accepts connections and gives each a detached thread, which reads one request, asks
 * the handler, waits out the reply's delay, sends and closes. The mutex is held while the handler
 * runs, so that requests are answered one at a time; it also guards the count of connections,
 * which the destructor waits to see at 0. Waits are cut into steps of 50 milliseconds, so that a
 * stop is noticed soon.
 */
#include "standin/HttpServer.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "standin/Loopback.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr size_t kLongestHead = 64 << 10;
constexpr size_t kLongestBody = 2 << 20; // above the largest picture that is taken
constexpr int kHttpTick = 50; // milliseconds between two looks at whether the server stops
constexpr std::chrono::seconds kPatience(10); // for a whole request, and for each step of its reply

const char* Reason(int status)
{
    switch (status) {
    case 200:
        return "OK";
    case 302:
        return "Found";
    case 404:
        return "Not Found";
    case 500:
        return "Internal Server Error";
    default:
        return "Other";
    }
}

// "GET /a%20b?x=1 HTTP/1.1" gives the method "GET", the path "/a b" and the query "x=1", which
// stays escaped. Header names become lower case, so that a look-up needn't care how the client
// wrote them.
HttpServer::Request ReadHead(std::string_view head)
{
    HttpServer::Request request;
    const std::vector<std::string> lines = Text::Split(head, "\r\n");
    const std::vector<std::string> first = Text::Split(lines[0], " ");
    request.method = first[0];
    if (first.size() > 1) {
        const size_t mark = first[1].find('?');
        request.path = Text::UnescapeUrl(first[1].substr(0, mark));
        request.query = mark == std::string::npos ? "" : first[1].substr(mark + 1);
    }
    for (size_t i = 1; i < lines.size(); ++i) {
        const size_t colon = lines[i].find(':');
        if (colon != std::string::npos) {
            request.headers[Text::ToLower(lines[i].substr(0, colon))] = Text::Trim(lines[i].substr(colon + 1));
        }
    }
    return request;
}

std::string Write(const HttpServer::Reply& reply, bool withBody)
{
    auto headers = reply.headers;
    headers.emplace("Content-Type", reply.type);
    // Tells the body's size also when the body is left out, as for HEAD.
    headers.emplace("Content-Length", ToText(reply.body.size()));
    headers.emplace("Connection", "close");
    std::string text = Format("HTTP/1.1 {0} {1}\r\n", reply.status, Reason(reply.status));
    for (const auto& [name, value] : headers) {
        text += name + ": " + value + "\r\n";
    }
    return text + "\r\n" + (withBody ? reply.body : "");
}

}

HttpServer::HttpServer(Handler handler, uint16_t port)
    : _handler(std::move(handler))
    , _listener(ListenOnLoopback(port))
    , _port(port)
{
    _thread = std::thread([this] { Serve(); });
}

HttpServer::~HttpServer()
{
    _stopping = true;
    // The accepting thread goes first, so that the count can't rise any more. The detached ones
    // use this object and have to be gone before it is.
    _thread.join();
    std::unique_lock lock(_mutex);
    _closed.wait(lock, [this] { return _connections == 0; });
    close(_listener);
}

std::string HttpServer::Address(std::string_view path) const { return Format("http://127.0.0.1:{0}{1}", _port, path); }

void HttpServer::Serve()
{
    while (!_stopping) {
        pollfd wanted { _listener, POLLIN, 0 };
        if (poll(&wanted, 1, kHttpTick) <= 0) {
            continue;
        }
        const int connection = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC);
        if (connection < 0) {
            continue;
        }
        // Held to the end of this round: the count goes up before the new thread can take its one
        // off, and comes down here if no thread could be started.
        const std::lock_guard lock(_mutex);
        ++_connections;
        const auto answer = [this, connection] {
            Guarded("Web server", [&] { Answer(connection); });
            close(connection);
            const std::lock_guard lock(_mutex);
            --_connections;
            // Still under the lock, so that the destructor can't get past its wait and destroy
            // _closed during this call.
            _closed.notify_all();
        };
        if (!Guarded("Web server", [&] { std::thread(answer).detach(); })) { // too many threads
            close(connection);
            --_connections;
        }
    }
}

/// False when the client isn't ready in time or the server stops.
bool HttpServer::Wait(int connection, short event, Time until) const
{
    while (std::chrono::steady_clock::now() < until && !_stopping) {
        pollfd wanted { connection, event, 0 };
        if (poll(&wanted, 1, kHttpTick) > 0) {
            return true;
        }
    }
    return false;
}

void HttpServer::Answer(int connection)
{
    std::string received;
    size_t headEnd = std::string::npos;
    // At first the limit for the head, then the size of the whole request: a head of 100 bytes and
    // a Content-Length of 20 make it 100 + 4 + 20 = 124.
    size_t wanted = kLongestHead;
    Request request;
    // One deadline for the whole request, so that a client that sends a few bytes now and then
    // doesn't keep the thread for longer.
    const Time until = std::chrono::steady_clock::now() + kPatience;
    while (received.size() < wanted) {
        char step[16 << 10];
        // Running out of time counts as 0 bytes, like a closed connection; both end without a
        // reply.
        const ssize_t count = Wait(connection, POLLIN, until) ? recv(connection, step, sizeof(step), 0) : 0;
        if (count <= 0) {
            return;
        }
        received.append(step, static_cast<size_t>(count));
        if (headEnd == std::string::npos && (headEnd = received.find("\r\n\r\n")) != std::string::npos) {
            request = ReadHead(std::string_view(received).substr(0, headEnd));
            const auto length = NumberOr<size_t>(request.headers["content-length"], 0);
            wanted = headEnd + 4 + std::min(length, kLongestBody);
        }
    }
    // The limit was reached without the blank line that ends a head.
    if (headEnd == std::string::npos) {
        return;
    }
    request.body = received.substr(headEnd + 4);

    float delay = 0;
    const std::string reply = Ask(request, delay);
    // Waited out after Ask has let go of the mutex, so that others are answered meanwhile.
    for (float waited = 0; waited < delay && !_stopping; waited += kHttpTick / 1000.f) {
        std::this_thread::sleep_for(std::chrono::milliseconds(kHttpTick));
    }
    // The ten seconds start anew for each part, so that a long reply may take longer while the
    // client goes on reading.
    const auto ready = [&] { return Wait(connection, POLLOUT, std::chrono::steady_clock::now() + kPatience); };
    for (size_t sent = 0; sent < reply.size() && ready();) {
        // The socket blocks by default. MSG_DONTWAIT sends what fits now, and the loop gets to
        // look at the time and at _stopping.
        const ssize_t count = send(connection, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL | MSG_DONTWAIT);
        if (count < 0) {
            return;
        }
        sent += static_cast<size_t>(count);
    }
}

std::string HttpServer::Ask(const Request& request, float& delay)
{
    const std::lock_guard lock(_mutex);
    // Stays 500 if the handler throws, so that the client still gets a reply.
    Reply reply { .status = 500 };
    Guarded(request.path, [&] { reply = _handler(request); });
    delay = reply.delay;
    return Write(reply, request.method != "HEAD");
}
