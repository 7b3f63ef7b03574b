/*
 * Serves its clients in turns: a turn polls, accepts, reads, cuts the bytes into frames for
 * onFrame, writes, closes who was dropped or stayed silent, and ticks. Send and SendRaw just add
 * to a client's unsent bytes and Drop just sets a flag; the turn does the rest. The mutex _turn is
 * held except during the poll, which is when Run gets in. If a ByHand exists at construction there
 * is no thread, and its Turn drives the server.
 */
#include "standin/FrameServer.h"

#include "base/Format.h"
#include "base/Log.h"
#include "standin/Loopback.h"

#include <cstring>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr size_t kLongestFrame = 4 << 20; // requests are short
constexpr size_t kMostUnsent = 32 << 20; // a client that doesn't read is dropped
constexpr size_t kMostClients = 64;
constexpr int kTick = 50; // milliseconds

FrameServer::ByHand* byHand = nullptr;

}

FrameServer::ByHand::ByHand(Watcher watcher)
    : _watcher(std::move(watcher))
{
    byHand = this;
}

FrameServer::ByHand::~ByHand() { byHand = nullptr; }

int FrameServer::ByHand::Turn()
{
    // Goes on until a poll finds nothing ready. The count of frames is then handed out and set
    // back, so that the next call starts from 0.
    while (_server->Turn(0)) { }
    return std::exchange(_server->_framesSent, 0);
}

void FrameServer::ByHand::DropAll()
{
    for (auto& [handle, client] : _server->_clients) {
        client.dropped = true;
    }
}

void FrameServer::ByHand::SetAway(bool away)
{
    DropAll();
    if (away) {
        // The -1 may stay in the poll list: poll passes over negative descriptors.
        close(std::exchange(_server->_listener, -1));
    } else {
        _server->_listener = ListenOnLoopback(_server->_port);
    }
}

FrameServer::FrameServer(Handlers handlers, uint16_t port)
    : _handlers(std::move(handlers))
    , _listener(ListenOnLoopback(port))
    , _port(port)
{
    if (!byHand) {
        // Started last, as Serve uses the other members at once.
        _thread = std::thread([this] { Serve(); });
        return;
    }
    byHand->_server = this;
    // The old handler is copied into the new one before the assignment replaces it.
    _handlers.onFrame = [onFrame = _handlers.onFrame](int client, ByteView frame) {
        byHand->_watcher(frame);
        onFrame(client, frame);
    };
}

FrameServer::~FrameServer()
{
    // The thread sees the flag after one more turn at the latest, and once it is joined nobody
    // else works on the clients. Those still connected are closed without onClosed.
    _stopping = true;
    if (_thread.joinable()) {
        _thread.join();
    }
    for (const auto& [handle, client] : _clients) {
        close(handle);
    }
    close(_listener);
}

std::string FrameServer::Address() const { return Format("127.0.0.1:{0}", _port); }

void FrameServer::Run(const std::function<void()>& work)
{
    // Not to be called from a handler: the turn holds this mutex already, and it isn't recursive.
    const std::lock_guard lock(_turn);
    work();
}

void FrameServer::Serve()
{
    while (!_stopping) {
        Turn(kTick);
    }
}

bool FrameServer::Turn(int wait)
{
    std::unique_lock lock(_turn);
    std::vector<pollfd> wanted { { _listener, POLLIN, 0 } };
    for (const auto& [handle, client] : _clients) {
        // POLLOUT is asked for just while something is unsent. An idle socket can nearly always be
        // written to and would end each poll at once.
        const short events = client.unsent.empty() ? POLLIN : POLLIN | POLLOUT;
        wanted.push_back({ handle, events, 0 });
    }
    // Open to Run while it waits. Clients are erased further down in this function and nowhere
    // else, so that the handles in the list are still found afterwards.
    lock.unlock();
    const int ready = poll(wanted.data(), wanted.size(), wait);
    lock.lock();
    if (wanted[0].revents != 0) {
        Accept();
    }
    for (size_t i = 1; i < wanted.size(); ++i) {
        Client& client = _clients.at(wanted[i].fd);
        if ((wanted[i].revents & (POLLIN | POLLHUP | POLLERR)) != 0) {
            Read(wanted[i].fd, client);
        }
        // Tried whatever the poll said, so that an answer made in Read goes out in the same turn.
        Write(wanted[i].fd, client);
    }
    const auto now = std::chrono::steady_clock::now();
    for (auto it = _clients.begin(); it != _clients.end();) {
        // Patience ends with the first whole frame: a client that has sent one may then be quiet
        // for as long as it likes.
        const bool silent = !it->second.heard && now - it->second.since > _handlers.patience;
        if (!it->second.dropped && !silent) {
            ++it;
            continue;
        }
        close(it->first);
        Guarded("Stand-in", [&] { _handlers.onClosed(it->first); });
        it = _clients.erase(it);
    }
    Guarded("Stand-in", [&] { _handlers.onTick(); });
    return ready > 0;
}

void FrameServer::Accept()
{
    const int handle = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
    // One too many is accepted and closed. Left in the queue, it would wake the poll again and
    // again.
    if (handle >= 0 && _clients.size() >= kMostClients) {
        close(handle);
    } else if (handle >= 0) {
        const int yes = 1;
        setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof(yes));
        // Indexing makes the entry, and its `since` starts the patience.
        _clients[handle];
    }
}

void FrameServer::Read(int handle, Client& client)
{
    uint8_t step[64 << 10];
    const ssize_t count = recv(handle, step, sizeof(step), 0);
    // 0 means that the other side has closed. After EAGAIN or EINTR the next turn tries again.
    if (count == 0 || (count < 0 && errno != EAGAIN && errno != EINTR)) {
        client.dropped = true;
    } else if (count > 0) {
        client.received.insert(client.received.end(), step, step + count);
        TakeFrames(handle, client);
    }
}

void FrameServer::TakeFrames(int handle, Client& client)
{
    // Frames may come in pieces or several at once. If the length says 10, a frame takes 14 bytes:
    // with 9 received they are kept for later, with 20 one frame is handed over and the next
    // length is read from the 6 left.
    size_t taken = 0;
    const auto rest = [&] { return ByteView(client.received).subspan(taken); };
    uint32_t length = 0;
    while (!client.dropped && rest().size() >= sizeof(length)) {
        std::memcpy(&length, rest().data(), sizeof(length));
        if (length > kLongestFrame) {
            client.dropped = true;
        } else if (rest().size() < sizeof(length) + length) {
            break;
        } else {
            // The handler gets a view into `received`, good until it returns; the bytes are erased
            // after the loop.
            Guarded("Stand-in", [&] { _handlers.onFrame(handle, rest().subspan(sizeof(length), length)); });
            taken += sizeof(length) + length;
            client.heard = true;
        }
    }
    client.received.erase(client.received.begin(), client.received.begin() + static_cast<ptrdiff_t>(taken));
}

void FrameServer::Write(int handle, Client& client)
{
    if (client.unsent.empty()) {
        return;
    }
    // Without MSG_NOSIGNAL, a connection closed by the client could end the program with SIGPIPE.
    const ssize_t count = send(handle, client.unsent.data(), client.unsent.size(), MSG_NOSIGNAL);
    if (count > 0) {
        client.unsent.erase(client.unsent.begin(), client.unsent.begin() + count);
    } else if (errno != EAGAIN && errno != EINTR) {
        client.dropped = true;
    }
}

void FrameServer::Send(int client, ByteView frame)
{
    const auto length = static_cast<uint32_t>(frame.size());
    // In the machine's own byte order, as TakeFrames reads it.
    SendRaw(client, { reinterpret_cast<const uint8_t*>(&length), sizeof(length) });
    SendRaw(client, frame);
    ++_framesSent;
}

void FrameServer::SendRaw(int client, ByteView bytes)
{
    const auto found = _clients.find(client);
    if (found == _clients.end()) {
        return;
    }
    Client& to = found->second;
    // Looked at before the bytes are added, so that the last addition may go past the limit.
    if (to.unsent.size() > kMostUnsent) {
        to.dropped = true;
    } else {
        to.unsent.insert(to.unsent.end(), bytes.begin(), bytes.end());
    }
}

void FrameServer::Drop(int client)
{
    const auto found = _clients.find(client);
    if (found != _clients.end()) {
        found->second.dropped = true;
    }
}
