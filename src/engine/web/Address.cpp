/*
 * Fills socket addresses from numeric text, opens sockets that don't block, and reads a clock for
 * measuring spans of time.
 */
#include "engine/web/Address.h"

#include <arpa/inet.h>
#include <chrono>
#include <fcntl.h>
#include <netinet/in.h>

SocketAddress::SocketAddress(const std::string& numbers, int port)
{
    auto* four = reinterpret_cast<sockaddr_in*>(&storage);
    auto* six = reinterpret_cast<sockaddr_in6*>(&storage);
    // IPv4 is tried first, then IPv6. If neither parses, `length` stays 0, which callers can test.
    if (inet_pton(AF_INET, numbers.c_str(), &four->sin_addr) == 1) {
        four->sin_family = AF_INET;
        four->sin_port = htons(static_cast<uint16_t>(port));
        length = sizeof(*four);
    } else if (inet_pton(AF_INET6, numbers.c_str(), &six->sin6_addr) == 1) {
        six->sin6_family = AF_INET6;
        six->sin6_port = htons(static_cast<uint16_t>(port));
        length = sizeof(*six);
    }
}

int OpenSocket(int family, int kind, int protocol)
{
    const int handle = socket(family, kind, protocol);
    // A refused socket has no handle to set flags on, so -1 goes straight back.
    if (handle >= 0) {
        fcntl(handle, F_SETFD, FD_CLOEXEC);
        fcntl(handle, F_SETFL, O_NONBLOCK);
    }
    return handle;
}

double SteadySeconds()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
