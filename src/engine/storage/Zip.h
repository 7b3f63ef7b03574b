#pragma once

#include "base/Bytes.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Zip archives. Names are UTF-8 with '/' between folders.
namespace Zip {

struct Entry {
    std::string name;
    Bytes bytes;
};

/// What an archive may hold at most; a larger one is refused whole.
struct Limits {
    size_t entries = 10'000;
    size_t bytes = 256 << 20; // unpacked, all entries together
};

/// All files of an archive, in its order; folders are left out, and so are names that are absolute or climb with "..".
/// Nothing and a log line for a broken or oversized archive.
std::optional<std::vector<Entry>> Read(ByteView archive, const Limits& limits = {});
/// Unpacks below `folder`, replacing older files. Returns the names it wrote; nothing when the archive is refused or a
/// file can't be written.
std::optional<std::vector<std::string>> Unpack(ByteView archive, std::string_view folder, const Limits& limits = {});
/// An archive of these entries, packed as small as possible. Empty, with a log line, when it can't be made.
Bytes Write(const std::vector<Entry>& entries);

}
