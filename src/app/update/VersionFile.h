#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// What the content server says about versions and addresses. Only its first five lines are always there.
struct VersionFile {
    std::string version; // the newest of the program
    std::optional<bool> platformSdk;
    std::optional<bool> audit;
    std::string downloadPage;
    std::string serverList;
    bool forceUpdate = false; // the program may load and install its next version itself
    std::optional<std::string> googlePlayPage;
    std::optional<std::string> package; // the installation's address
    std::optional<std::string> forceUpdateText;
    std::optional<std::string> appStorePage;
    std::string notes; // what is new

    /// Nothing when the last line isn't the checksum of the others: something on the way answered in the server's
    /// place.
    static std::optional<VersionFile> Parse(std::string_view text);
    /// The CRC-32 of a text; a character outside ASCII counts as '?'.
    static uint32_t GetCRC32Str(std::string_view text);
};
