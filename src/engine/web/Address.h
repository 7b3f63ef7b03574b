#pragma once

#include <cstdint>
#include <string>
#include <sys/socket.h>

/// A numeric address and port as the system's socket calls take them.
struct SocketAddress {
    sockaddr_storage storage {};
    socklen_t length = 0; // 0: it wasn't an address

    SocketAddress(const std::string& numbers, int port);
    int Family() const { return storage.ss_family; }
    const sockaddr* Get() const { return reinterpret_cast<const sockaddr*>(&storage); }
};

/// A socket that never blocks and ends with the program's `exec`; -1 when the system refuses.
int OpenSocket(int family, int kind, int protocol = 0);
/// Seconds of a clock that nobody sets back.
double SteadySeconds();
