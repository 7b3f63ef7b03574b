#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Where a socket leads.
struct Endpoint {
    std::string host;
    uint16_t port = 0;

    /// "host:port"; nothing for anything else.
    static std::optional<Endpoint> Parse(std::string_view address);
};

/// An address of the web, to which requests go by HTTP.
bool IsWebAddress(std::string_view address);
