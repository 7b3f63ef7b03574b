/*
 * Tells socket addresses from web addresses by their text alone, without resolving anything.
 */
#include "net/Endpoint.h"

#include "base/Numbers.h"
#include "base/Text.h"

std::optional<Endpoint> Endpoint::Parse(std::string_view address)
{
    const auto parts = Text::SplitViews(address, ':');
    const auto port = parts.size() == 2 ? ParseNumber<uint16_t>(parts[1]) : std::nullopt;
    // A port that can't be parsed counts as 0 and is refused like it. "host:80" passes; "host" and
    // "a:b:80" don't have two parts.
    if (port.value_or(0) == 0 || parts[0].empty() || Text::Contains(parts[0], "/")) {
        return std::nullopt;
    }
    return Endpoint { std::string(parts[0]), *port };
}

bool IsWebAddress(std::string_view address)
{
    return address.starts_with("http://") || address.starts_with("https://");
}
