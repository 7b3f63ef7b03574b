/*
 * Times one answer from a host on a thread of its own, because the name look-up and the waiting
 * both block. `Start` returns the operation at once, while the detached thread runs `Measure`,
 * which uses an ICMP echo where such a socket opens and a TCP handshake otherwise. The result
 * travels back through `Background::Post`, and the posted function stores it before it finishes
 * the operation.
 */
#include "engine/web/Ping.h"

#include "engine/object/Background.h"
#include "engine/web/Address.h"
#include "engine/web/HostLookup.h"

#include <cerrno>
#include <netinet/in.h>
#include <poll.h>
#include <thread>
#include <unistd.h>

namespace {

/// Sends an echo request and waits for the answer. Systems let programs do that without rights of their own.
bool Echo(int handle, const SocketAddress& address, int milliseconds)
{
    const bool six = address.Family() == AF_INET6;
    // 128 is the echo request of ICMPv6 and 8 that of ICMP. The other seven bytes are zero.
    const uint8_t request[8] = { static_cast<uint8_t>(six ? 128 : 8) }; // the system fills in the sum and the number
    pollfd answer { handle, POLLIN, 0 };
    return sendto(handle, request, sizeof(request), 0, address.Get(), address.length) == sizeof(request)
        && poll(&answer, 1, milliseconds) > 0 && (answer.revents & POLLIN);
}

/// A refused connection is an answer, too.
bool Handshake(int handle, const SocketAddress& address, int milliseconds)
{
    if (connect(handle, address.Get(), address.length) == 0 || errno == ECONNREFUSED) {
        return true;
    }
    pollfd answer { handle, POLLOUT, 0 };
    // On a non-blocking socket EINPROGRESS means that the handshake goes on. `errno` is tested
    // first, before `poll` can change it.
    if (errno != EINPROGRESS || poll(&answer, 1, milliseconds) <= 0) {
        return false;
    }
    // The socket turns writable when the handshake ends, well or badly; only SO_ERROR tells which.
    int error = 0;
    socklen_t size = sizeof(error);
    getsockopt(handle, SOL_SOCKET, SO_ERROR, &error, &size);
    return error == 0 || error == ECONNREFUSED;
}

int Measure(const std::string& host, float timeout)
{
    constexpr int kWebPort = 443;
    const std::vector<std::string> addresses = LookUpHost(host);
    if (addresses.empty()) {
        return -1;
    }
    const SocketAddress address(addresses.front(), kWebPort);
    const int milliseconds = static_cast<int>(timeout * 1000);
    const int protocol = address.Family() == AF_INET6 ? static_cast<int>(IPPROTO_ICMPV6) : IPPROTO_ICMP;
    int handle = OpenSocket(address.Family(), SOCK_DGRAM, protocol);
    // The choice is made by whether the socket opens. An echo that stays unanswered gives -1 and
    // isn't followed by a handshake.
    const bool echo = handle >= 0;
    if (!echo) {
        handle = OpenSocket(address.Family(), SOCK_STREAM);
    }
    // The clock starts after the look-up, so neither the result nor `timeout` includes the time
    // that took.
    const double start = SteadySeconds();
    const bool answered = handle >= 0 && (echo ? Echo : Handshake)(handle, address, milliseconds);
    const double seconds = SteadySeconds() - start;
    if (handle >= 0) {
        close(handle);
    }
    // Fractions are cut off: 0.0237 seconds become 23, and anything below a millisecond 0.
    return answered ? static_cast<int>(seconds * 1000) : -1;
}

}

Ref<Ping> Ping::Start(std::string_view host, float timeout)
{
    const Ref<Ping> ping = StartOperation<Ping>();
    std::thread([ping, host = std::string(host), timeout] {
        // `Measure` runs here, on the new thread, while the capture is built; only the finished
        // number is posted.
        Background::Post([ping, time = Measure(host, timeout)] {
            if (ping) {
                ping->_time = time;
                ping->Finish();
            }
        });
    }).detach();
    return ping;
}
