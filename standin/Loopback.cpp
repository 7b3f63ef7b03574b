#include "standin/Loopback.h"

#include "base/Format.h"

#include <arpa/inet.h>
#include <cerrno>
#include <netinet/in.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

int ListenOnLoopback(uint16_t& port)
{
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int yes = 1;
    // Lets a restarted program bind again while old connections linger in TIME_WAIT.
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    sockaddr_in address {};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    if (bind(listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener, SOMAXCONN) != 0) {
        // `errno` is read before `close`, which may overwrite it.
        const char* why = errno == EACCES ? "is the system's" : "is taken";
        close(listener);
        throw std::runtime_error(Format("port {0} {1}", port, why));
    }
    // For port 0 the system chooses during `bind`, so the number is known only now.
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    return listener;
}
