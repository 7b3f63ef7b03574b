#include "net/Endpoint.h"

#include "base/Numbers.h"

std::optional<Endpoint> Endpoint::Parse(std::string_view address)
{
    const size_t colon = address.rfind(':');
    if (colon == std::string_view::npos) {
        return std::nullopt;
    }
    std::string_view host = address.substr(0, colon);
    const bool isBracketed = host.starts_with('[') && host.ends_with(']');
    if (isBracketed) {
        host = host.substr(1, host.size() - 2);
    }
    const auto port = ParseNumber<uint16_t>(address.substr(colon + 1));
    if (host.empty() || port.value_or(0) == 0 || host.find_first_of(isBracketed ? "[]/" : ":[]/") < host.size()) {
        return std::nullopt;
    }
    return Endpoint { std::string(host), *port };
}

bool IsWebAddress(std::string_view address)
{
    return address.starts_with("http://") || address.starts_with("https://");
}
