/*
 * Puts the shipped tables on the device and finds out whether they are still whole.
 * InstallPackagedTables compares a stored mark, the version of the shipped tables followed by a
 * seal over the files on disk, with both worked out anew; when they differ, it packs each table,
 * writes the index and then the mark. SealTables renews only the seal, so that tables from a
 * content server outlast the next check. PackedTable and PackedIndex use the same packing but
 * write nothing.
 */
#include "tables/PackagedTables.h"

#include "base/Log.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Variables.h"
#include "settings/GameDefines.h"
#include "tables/PlainTables.h"

#include <fstream>

namespace {

std::string Digest(std::string_view text) { return Text::ToHex(Cipher::Md5(AsBytes(text))); }

/// The real form has every cell; a plain table may leave out the empty ones at the end of a row.
std::string WithAllCells(std::string_view plain)
{
    // The first line, with the names of the columns, sets the number of tabs. With "Id\tA\tB" it
    // is 2, so "7\tx" gets one more tab and a longer line none. Blank lines are dropped and a "\r"
    // at the end of a line goes too.
    const std::vector<std::string_view> lines = Text::SplitViews(plain, '\n');
    const auto tabs = [](std::string_view line) { return std::ranges::count(line, '\t'); };
    const ptrdiff_t wanted = tabs(lines[0]);
    std::string whole;
    for (std::string_view line : lines) {
        line = line.substr(0, line.find_last_not_of('\r') + 1);
        if (!line.empty()) {
            whole.append(line).append(static_cast<size_t>(std::max<ptrdiff_t>(wanted - tabs(line), 0)), '\t') += '\n';
        }
    }
    return whole;
}

/// Changes with every change of a table.
std::string Version(const Dict<std::string, std::string>& tables, const TableCacheConfig& config)
{
    // Shift and UseLocalTable count as well, because they change the packed bytes even when the
    // plain text stays the same.
    std::string digests = Format("{0} {1}", config.Shift, config.UseLocalTable);
    for (const auto& [name, text] : tables) {
        digests += name + Digest(text);
    }
    return Digest(digests);
}

std::string Packed(std::string_view plain, const TableCacheConfig& config)
{
    const std::string whole = WithAllCells(plain);
    return config.UseLocalTable ? whole : TablesCache::ShiftUnits(whole, config.Shift);
}

std::string IndexLine(std::string_view name, std::string_view packed, std::string_view version)
{
    // Digest and size are those of the packed bytes, as they lie in the file, not of the plain
    // text.
    return Format("{0}|{1}|{2}|{3}\n", name, Digest(packed), packed.size(), version);
}

/// Doesn't wait for the disk: with hundreds of files that takes seconds of the first start. What a power failure spoils
/// is found by the seal.
bool WriteQuickly(const std::string& path, std::string_view bytes)
{
    std::ofstream file(path, std::ios::binary);
    // The flush has to come before good(): a full disk may show only when the buffer is handed to
    // the system.
    if (!file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush().good()) {
        Log::Error("{0} can't be written", path);
        return false;
    }
    return true;
}

/// "Tables/<name>.zip" for each, scrambled, and the index last.
bool Install(const Dict<std::string, std::string>& tables, const std::string& version, const TableCacheConfig& config)
{
    std::string index = version + "\n";
    Files::MakeFolder(config.BasePath + config.TablePath);
    for (const auto& [name, text] : tables) {
        const std::string packed = Packed(text, config);
        if (!WriteQuickly(config.GetLocalTablePath(name, config.UseLocalTable), packed)) {
            return false;
        }
        index += IndexLine(name, packed, version);
    }
    return Files::Write(config.BasePath + "/asset.idx", index);
}

constexpr std::string_view kMark = "packaged.md5"; // the version installed last, and the seal

std::string MarkPath(const TableCacheConfig& config)
{
    // No slash is put between the parts, so TablePath has to bring its own at the end. Seal joins
    // folder and file in the same way.
    return Format("{0}{1}{2}", config.BasePath, config.TablePath, kMark);
}

/// Changes when anything of the index and the tables on the device is lost or spoiled.
std::string Seal(const TableCacheConfig& config)
{
    const std::string folder = config.BasePath + config.TablePath;
    std::string digests = Digest(Files::Read(config.BasePath + "/asset.idx").value_or(""));
    for (const std::string& file : Files::List(folder)) {
        // The mark holds the seal itself; counted in, it would change the seal by being written.
        if (file != kMark) {
            digests += file + Digest(Files::Read(folder + file).value_or(""));
        }
    }
    return Digest(digests);
}

void Mark(const std::string& version, const TableCacheConfig& config)
{
    Files::Write(MarkPath(config), version + "\n" + Seal(config));
}

}

TableCacheConfig InstalledTables(std::string folder)
{
    TableCacheConfig config;
    config.BasePath = std::move(folder);
    config.UseLocalTable = GameDefines::USE_LOCAL_TABLE;
    // Shift is part of Version, so another value here makes the next InstallPackagedTables pack
    // everything again.
    config.Shift = Variables::GetInt("table_shift", config.Shift);
    return config;
}

void InstallPackagedTables(const TableCacheConfig& config)
{
    const auto tables = PlainTables();
    const std::string version = Version(*tables, config);
    const std::string mark = Files::Read(MarkPath(config)).value_or("");
    // Another version leads straight to a new installation. All files are read for the seal only
    // when the version is still the same.
    if (mark.starts_with(version)) {
        if (mark == version + "\n" + Seal(config)) {
            return;
        }
        Log::Warning("Tables in {0} are lost or spoiled; the program's own take their place", config.BasePath);
    }
    Files::Remove(MarkPath(config)); // whatever stops the packing, the next start begins it again
    if (Install(*tables, version, config)) {
        Mark(version, config);
    }
}

void SealTables(const TableCacheConfig& config)
{
    const std::string mark = Files::Read(MarkPath(config)).value_or("");
    // Keeps the version line and renews the seal below it. Without a mark the version line stays
    // empty, so the next InstallPackagedTables doesn't find its own there and installs the shipped
    // tables.
    Mark(mark.substr(0, mark.find('\n')), config);
}

std::string PackedTable(std::string_view name, const TableCacheConfig& config)
{
    const auto tables = PlainTables();
    const auto table = tables->Find(name);
    return table ? Packed(*table, config) : std::string();
}

std::string PackedIndex(const TableCacheConfig& config)
{
    const auto tables = PlainTables();
    const std::string version = Version(*tables, config);
    // Built just as Install builds the index it writes, so the two have to change together.
    std::string index = version + "\n";
    for (const auto& [name, text] : *tables) {
        index += IndexLine(name, Packed(text, config), version);
    }
    return index;
}
