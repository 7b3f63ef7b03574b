/*
 * Accepts the server's text only if its last line is the decimal CRC-32 of the lines before it,
 * then reads each value by its fixed line number. Carriage returns are dropped first, and the
 * lines are joined without their breaks for the sum.
 */
#include "app/update/VersionFile.h"

#include "base/Bytes.h"

#include <zlib.h>

namespace {

// Three outcomes: a missing field gives nothing, "1" gives true, other text gives false.
std::optional<bool> Flag(const std::vector<std::string>& fields, size_t place)
{
    return place < fields.size() ? std::optional(fields[place] == "1") : std::nullopt;
}

}

// "aé" is the bytes 61 C3 A9; A9 is skipped and C3 becomes '?', so the sum is taken over "a?".
uint32_t VersionFile::GetCRC32Str(std::string_view text)
{
    std::string ascii;
    for (const char byte : text) {
        if ((byte & 0xC0) != 0x80) { // a character's further bytes don't count
            ascii += byte & 0x80 ? '?' : byte;
        }
    }
    return static_cast<uint32_t>(crc32(0, AsBytes(ascii).data(), static_cast<uInt>(ascii.size())));
}

std::optional<VersionFile> VersionFile::Parse(std::string_view text)
{
    constexpr size_t kFewestLines = 5;
    const std::vector<std::string> lines = Text::Split(Text::Replace(text, "\r", ""), "\n");
    std::string checked;
    for (size_t i = 0; i + 1 < lines.size(); ++i) {
        checked += lines[i];
    }
    if (lines.size() < kFewestLines || lines.back() != ToText(GetCRC32Str(checked))) {
        return std::nullopt;
    }
    const auto line = [&](size_t place) { return place < lines.size() ? std::optional(lines[place]) : std::nullopt; };
    const std::vector<std::string> version = Text::Split(lines[1], ";");
    VersionFile file;
    file.version = version[0];
    file.platformSdk = Flag(version, 1);
    file.audit = Flag(version, 2);
    file.downloadPage = lines[2];
    file.serverList = lines[3];
    file.forceUpdate = Text::Contains(lines[4], "forceupdate");
    file.googlePlayPage = line(8);
    file.package = line(9);
    file.forceUpdateText = line(11);
    file.appStorePage = line(15);
    file.notes = text.substr(text.find('|') + 1);
    return file;
}
