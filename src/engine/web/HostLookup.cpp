/*
 * Turns a host name into numeric addresses without holding up the caller. A host that is already
 * numeric ends the operation at once; otherwise a detached thread does the slow look-up and posts
 * the result through Background, where the operation is ended. Both ways lead through End, which
 * stores the addresses before it finishes.
 */
#include "engine/web/HostLookup.h"

#include "engine/object/Background.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <thread>

namespace {

std::string Numbers(const addrinfo& entry)
{
    char text[INET6_ADDRSTRLEN] = "";
    const void* address = entry.ai_family == AF_INET
        ? static_cast<const void*>(&reinterpret_cast<const sockaddr_in*>(entry.ai_addr)->sin_addr)
        : static_cast<const void*>(&reinterpret_cast<const sockaddr_in6*>(entry.ai_addr)->sin6_addr);
    return inet_ntop(entry.ai_family, address, text, sizeof(text)) ? text : "";
}

bool IsNumeric(const std::string& host)
{
    // Large enough for either family, as its content isn't used.
    in6_addr address;
    return inet_pton(AF_INET, host.c_str(), &address) == 1 || inet_pton(AF_INET6, host.c_str(), &address) == 1;
}

}

std::vector<std::string> LookUpHost(const std::string& host)
{
    addrinfo wanted {};
    wanted.ai_socktype = SOCK_STREAM; // one entry an address
    addrinfo* first = nullptr;
    std::vector<std::string> addresses;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &first) != 0) {
        // A failed look-up shows as an empty list.
        return addresses;
    }
    // Two passes put IPv4 addresses before IPv6 ones and keep the system's order within each
    // family.
    for (const int family : { AF_INET, AF_INET6 }) {
        for (const addrinfo* entry = first; entry; entry = entry->ai_next) {
            if (entry->ai_family == family) {
                addresses.push_back(Numbers(*entry));
            }
        }
    }
    freeaddrinfo(first);
    return addresses;
}

Ref<HostLookup> HostLookup::Start(std::string_view host)
{
    const Ref<HostLookup> lookup = StartOperation<HostLookup>();
    std::string name(host);
    if (IsNumeric(name)) {
        lookup->End({ std::move(name) });
        return lookup;
    }
    // A thread of its own, because a look-up can hang for half a minute and the program may end meanwhile.
    std::thread([lookup, name = std::move(name)] {
        // The look-up stands in the capture, so it runs on this thread before anything is posted.
        Background::Post([lookup, addresses = LookUpHost(name)] {
            if (lookup) {
                lookup->End(addresses);
            }
        });
    }).detach();
    return lookup;
}

void HostLookup::End(std::vector<std::string> addresses)
{
    _addresses = std::move(addresses);
    Finish();
}
