#pragma once

#include "engine/object/Operation.h"

#include <string>
#include <string_view>
#include <vector>

/// Looks up the addresses of a host name off the frame.
class HostLookup final : public Operation {
public:
    static Ref<HostLookup> Start(std::string_view host);

    /// As numbers, IPv4 first. Empty when the name wasn't found.
    const std::vector<std::string>& Addresses() const { return _addresses; }

private:
    void End(std::vector<std::string> addresses);

    std::vector<std::string> _addresses;
};

/// The same on the calling thread, however long it takes.
std::vector<std::string> LookUpHost(const std::string& host);
