#pragma once

#include "base/Bytes.h"
#include "engine/web/HostLookup.h"

#include <optional>
#include <string_view>

/// Datagrams to and from one peer. Nothing blocks; what is sent before the peer's name is looked up waits for it.
class UdpSocket : public Tracked {
public:
    UdpSocket() = default;
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;
    ~UdpSocket() { Close(); }

    void Open(std::string_view host, int port);
    void Close();
    /// The name wasn't found or the system refused.
    bool Failed() const { return _failed; }

    void Send(ByteView datagram);
    /// The next datagram that has arrived.
    std::optional<Bytes> Receive();

private:
    void OnLookedUp();

    int _handle = -1;
    int _port = 0;
    bool _failed = false;
    Ref<HostLookup> _lookup;
    std::vector<Bytes> _waiting;
};
