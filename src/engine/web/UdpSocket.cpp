/*
 * Exchanges datagrams with one peer over a connected UDP socket. `Open` starts the look-up, and as
 * long as `_lookup` is set, `Send` queues copies in `_waiting`. `OnLookedUp` opens the socket and
 * sends the queue; without a socket, datagrams are dropped silently.
 */
#include "engine/web/UdpSocket.h"

#include "engine/web/Address.h"

#include <unistd.h>

void UdpSocket::Open(std::string_view host, int port)
{
    Close();
    _port = port;
    _failed = false;
    _lookup = HostLookup::Start(host);
    _lookup->WhenDone(Callback<>::Of<&UdpSocket::OnLookedUp>(this));
}

void UdpSocket::OnLookedUp()
{
    if (!_lookup || !_lookup->Done()) {
        return; // closed or opened anew meanwhile
    }
    const std::vector<std::string> addresses = _lookup->Addresses();
    // Must be cleared before the loop below, or `Send` would only queue the datagrams again.
    _lookup = nullptr;
    if (!addresses.empty()) {
        const SocketAddress address(addresses.front(), _port);
        _handle = OpenSocket(address.Family(), SOCK_DGRAM);
        // For UDP, `connect` only fixes the peer: `send` then needs no address, and `recv`
        // delivers nothing from others.
        _failed = _handle < 0 || connect(_handle, address.Get(), address.length) != 0;
    } else {
        _failed = true;
    }
    for (const Bytes& datagram : std::exchange(_waiting, {})) {
        Send(datagram);
    }
}

void UdpSocket::Close()
{
    if (_handle >= 0) {
        close(_handle);
        _handle = -1;
    }
    _lookup = nullptr;
    _waiting.clear();
}

void UdpSocket::Send(ByteView datagram)
{
    if (_lookup) {
        _waiting.emplace_back(datagram.begin(), datagram.end());
    } else if (_handle >= 0) {
        send(_handle, datagram.data(), datagram.size(), MSG_NOSIGNAL); // like any datagram, it may be lost
    }
}

std::optional<Bytes> UdpSocket::Receive()
{
    // No UDP payload over IP is longer without jumbograms, so none is cut short.
    constexpr size_t kLongest = 65536;
    if (_handle < 0) {
        return std::nullopt;
    }
    Bytes datagram(kLongest);
    const ssize_t count = recv(_handle, datagram.data(), datagram.size(), 0);
    if (count < 0) {
        return std::nullopt;
    }
    // A count of 0 is an empty datagram, not an end as it would be with TCP.
    datagram.resize(static_cast<size_t>(count));
    return datagram;
}
