#pragma once

#include "base/Bytes.h"
#include "engine/web/HostLookup.h"

#include <string>
#include <string_view>

/// A stream connection that never holds up the frame: `Update` moves along whatever can move.
class TcpSocket : public Tracked {
public:
    /// `PeerClosed`: all that the other side sent has been received, and it will send no more.
    enum class State : uint8_t { Closed, Connecting, Connected, PeerClosed, Failed };
    /// Unread bytes beyond this stay with the sender until some are taken.
    static constexpr size_t kMaxUnread = 32 << 20;

    TcpSocket() = default;
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;
    ~TcpSocket() { Close(); }

    /// Starts anew. `host` is a name or an address.
    void Connect(std::string_view host, int port, float timeout = 10);
    /// Drops the connection and everything unsent or unread.
    void Close();
    /// Once a frame.
    void Update();

    State GetState() const { return _state; }
    /// Since the last `Connect`: tells a connection that broke from one that never stood.
    bool WasConnected() const { return _wasConnected; }
    /// Why the state is `Failed`.
    const std::string& Error() const { return _error; }

    /// Queues the bytes; while connecting they wait. False when there is no connection to send on.
    bool Send(ByteView bytes);
    size_t Unsent() const { return _unsent.size() - _sent; }
    /// What has arrived and wasn't taken yet. Good until the next call.
    ByteView Received() const { return ByteView(_received).subspan(_taken); }
    void Take(size_t count);

private:
    void OnLookedUp();
    void TryNextAddress();
    void CheckConnected();
    void Write();
    void Read();
    void Fail(std::string_view why);
    void CloseHandle();

    State _state = State::Closed;
    bool _wasConnected = false;
    int _handle = -1;
    int _port = 0;
    double _timeout = 0; // for each address
    double _deadline = 0;
    std::string _error;
    Ref<HostLookup> _lookup;
    std::vector<std::string> _addresses; // still to be tried, the next one last
    Bytes _unsent;
    size_t _sent = 0; // of `_unsent`
    Bytes _received;
    size_t _taken = 0; // of `_received`
};
