/*
 * Runs a TCP connection as a state machine that `Update` polls once a frame. `Connect` starts a
 * look-up, `OnLookedUp` lines up the addresses found, and `TryNextAddress` works through them
 * until `CheckConnected` sees one stand. From then on `Read` and `Write` move bytes between the
 * system and two buffers, each with an offset that marks how much of it is used up. Errors go
 * through `Fail`, which moves on to the next address while connecting and otherwise ends the
 * connection.
 */
#include "engine/web/TcpSocket.h"

#include "engine/web/Address.h"

#include <cerrno>
#include <cstring>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

namespace {

constexpr size_t kReadStep = 64 << 10;
// With steps of 64 KiB, 16 reads come to at most 1 MiB in one update.
constexpr size_t kReadsAnUpdate = 16; // so that a flood can't hold up the frame

/// Drops what was used up once that is most of the buffer.
void Shrink(Bytes& buffer, size_t& used)
{
    if (used == buffer.size()) {
        buffer.clear();
        // Waiting for more than half keeps the copying small: with 60 of 100 bytes used, 40 are
        // moved; with 50 used, nothing happens yet.
        used = 0;
    } else if (used > buffer.size() / 2) {
        buffer.erase(buffer.begin(), buffer.begin() + static_cast<ptrdiff_t>(used));
        used = 0;
    }
}

bool MustWait(int error) { return error == EAGAIN || error == EWOULDBLOCK || error == EINTR; }

}

void TcpSocket::Connect(std::string_view host, int port, float timeout)
{
    Close();
    _error.clear();
    _wasConnected = false;
    _port = port;
    _timeout = timeout;
    // This first deadline covers the look-up. `_handle` is still -1 then, so `CheckConnected` goes
    // straight to the comparison with the clock.
    _deadline = SteadySeconds() + timeout;
    _state = State::Connecting;
    _lookup = HostLookup::Start(host);
    _lookup->WhenDone(Callback<>::Of<&TcpSocket::OnLookedUp>(this));
}

void TcpSocket::OnLookedUp()
{
    if (_state != State::Connecting || !_lookup || !_lookup->Done()) {
        return; // the answer to an earlier attempt
    }
    _addresses = _lookup->Addresses();
    _lookup = nullptr;
    if (_addresses.empty()) {
        Fail("the host name wasn't found");
        return;
    }
    // The addresses share the time: 10 seconds and four addresses give each 2.5. The test for an
    // empty list above keeps the divisor from being zero.
    _timeout /= static_cast<double>(_addresses.size());
    // Reversed, so that `pop_back` takes them in the order in which they were found.
    std::reverse(_addresses.begin(), _addresses.end());
    TryNextAddress();
}

// Needs at least one address in `_addresses`. It and `Fail` may call each other, but each round
// removes an address, so the chain ends.
void TcpSocket::TryNextAddress()
{
    CloseHandle();
    const SocketAddress address(_addresses.back(), _port);
    _addresses.pop_back();
    _deadline = SteadySeconds() + _timeout;
    _handle = OpenSocket(address.Family(), SOCK_STREAM);
    if (_handle < 0) {
        Fail(std::strerror(errno));
        return;
    }
    const int yes = 1;
    setsockopt(_handle, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof(yes)); // requests are small and wanted at once
    if (connect(_handle, address.Get(), address.length) != 0 && errno != EINPROGRESS) {
        Fail(std::strerror(errno));
    }
}

// Leaves `_error` and `_wasConnected` as they are; `Connect` resets those. The offsets must go
// back to 0 together with the buffers, or `Unsent` would subtract more than there is.
void TcpSocket::Close()
{
    CloseHandle();
    _lookup = nullptr;
    _addresses.clear();
    _unsent.clear();
    _received.clear();
    _sent = _taken = 0;
    _state = State::Closed;
}

void TcpSocket::CloseHandle()
{
    if (_handle >= 0) {
        close(_handle);
        _handle = -1;
    }
}

/// While connecting, the next address gets its chance first.
void TcpSocket::Fail(std::string_view why)
{
    if (_state == State::Connecting && !_addresses.empty()) {
        TryNextAddress();
        return;
    }
    // The buffers stay, so what arrived before the failure can still be taken.
    CloseHandle();
    _error = why;
    _state = State::Failed;
}

void TcpSocket::Update()
{
    if (_state == State::Connecting) {
        CheckConnected();
    }
    // Not an `else`: a connection that has just been made reads and writes in the same update.
    // `Write` has its own test because `Read` may have ended the connection.
    if (_state == State::Connected) {
        Read();
    }
    if (_state == State::Connected) {
        Write();
    }
}

void TcpSocket::CheckConnected()
{
    // A time-out of 0 makes `poll` look without waiting.
    pollfd wanted { _handle, POLLOUT, 0 };
    if (_handle >= 0 && poll(&wanted, 1, 0) > 0) {
        int error = 0;
        socklen_t size = sizeof(error);
        getsockopt(_handle, SOL_SOCKET, SO_ERROR, &error, &size);
        if (error != 0) {
            Fail(std::strerror(error));
        } else {
            _state = State::Connected;
            _wasConnected = true;
        }
    } else if (SteadySeconds() > _deadline) {
        Fail("the connection took too long");
    }
}

bool TcpSocket::Send(ByteView bytes)
{
    if (_state != State::Connecting && _state != State::Connected) {
        return false;
    }
    Shrink(_unsent, _sent);
    _unsent.insert(_unsent.end(), bytes.begin(), bytes.end());
    if (_state == State::Connected) {
        Write();
    }
    // `Write` may have failed just now, so the state is looked at again.
    return _state != State::Failed;
}

void TcpSocket::Write()
{
    while (Unsent() > 0) {
        // MSG_NOSIGNAL turns a broken connection into an error here instead of a SIGPIPE, which
        // would end the program by default. The system may take only part of the bytes, hence the
        // loop.
        const ssize_t count = send(_handle, _unsent.data() + _sent, Unsent(), MSG_NOSIGNAL);
        if (count < 0) {
            if (!MustWait(errno)) {
                Fail(std::strerror(errno));
            }
            return;
        }
        _sent += static_cast<size_t>(count);
    }
}

void TcpSocket::Read()
{
    // The limit is tested before each step, so the unread bytes can pass `kMaxUnread` by less than
    // one step. After that the system's own buffer fills up and TCP slows the sender down.
    for (size_t i = 0; i < kReadsAnUpdate && Received().size() < kMaxUnread; ++i) {
        Shrink(_received, _taken);
        const size_t filled = _received.size();
        _received.resize(filled + kReadStep);
        const ssize_t count = recv(_handle, _received.data() + filled, kReadStep, 0);
        // Kept at once, since later calls may change `errno`.
        const int error = errno;
        // Cuts off the part of the step that wasn't filled; after an error, where `count` is -1,
        // that is the whole step.
        _received.resize(filled + static_cast<size_t>(std::max<ssize_t>(count, 0)));
        if (count == 0) {
            CloseHandle();
            _state = State::PeerClosed;
            return;
        }
        if (count < 0) {
            if (!MustWait(error)) {
                Fail(std::strerror(error));
            }
            return;
        }
    }
}

// Asking for more than there is takes what there is: 100 of 60 unread bytes take 60. So `_taken`
// never passes the buffer's end.
void TcpSocket::Take(size_t count) { _taken += std::min(count, Received().size()); }
