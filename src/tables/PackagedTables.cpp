#include "tables/PackagedTables.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Variables.h"
#include "settings/GameDefines.h"
#include "tables/PlainTables.h"

#include <filesystem>
#include <fstream>

namespace {

std::string Digest(std::string_view text) { return Text::ToHex(Cipher::Md5(AsBytes(text))); }

/// The real form has every cell; a plain table may leave out the empty ones at the end of a row.
std::string WithAllCells(std::string_view plain)
{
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
    std::string digests = Format("{0} {1}", config.Shift, config.UseLocalTable);
    for (const auto& [name, text] : tables) {
        digests += name + Digest(text);
    }
    return Digest(digests);
}

/// Doesn't wait for the disk: with hundreds of files that takes seconds of the first start.
bool WriteQuickly(const std::string& path, std::string_view bytes)
{
    std::ofstream file(path, std::ios::binary);
    return file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush().good();
}

/// Such a file is left empty when the power fails before the disk has it.
bool AnyIsEmpty(const Dict<std::string, std::string>& tables, const TableCacheConfig& config)
{
    return std::any_of(tables.begin(), tables.end(), [&](const auto& table) {
        std::error_code missing;
        return std::filesystem::file_size(config.GetLocalTablePath(table.key, config.UseLocalTable), missing) == 0;
    });
}

/// As a device, or the content server, holds them: "Tables/<name>.zip" for each, scrambled, and the index last.
bool Pack(const Dict<std::string, std::string>& tables, const TableCacheConfig& config)
{
    const std::string version = Version(tables, config);
    std::string index = version + "\n";
    Files::MakeFolder(config.BasePath + config.TablePath);
    for (const auto& [name, text] : tables) {
        const std::string whole = WithAllCells(text);
        const std::string stored = config.UseLocalTable ? whole : TablesCache::ShiftUnits(whole, config.Shift);
        if (!WriteQuickly(config.GetLocalTablePath(name, config.UseLocalTable), stored)) {
            return false;
        }
        index += Format("{0}|{1}|{2}|{3}\n", name, Digest(stored), stored.size(), version);
    }
    return Files::Write(config.BasePath + "/asset.idx", index);
}

}

TableCacheConfig InstalledTables(std::string folder)
{
    TableCacheConfig config;
    config.BasePath = std::move(folder);
    config.UseLocalTable = GameDefines::USE_LOCAL_TABLE;
    config.Shift = Variables::GetInt("table_shift", config.Shift);
    return config;
}

void InstallPackagedTables(const TableCacheConfig& config)
{
    const auto shared = PlainTables();
    const Dict<std::string, std::string>& tables = *shared;
    const std::string version = Version(tables, config);
    const std::string mark = config.BasePath + config.TablePath + "packaged.md5"; // the version installed last
    if (Files::Exists(config.BasePath + "/asset.idx") && Files::Read(mark) == version && !AnyIsEmpty(tables, config)) {
        return;
    }
    Files::Remove(mark); // whatever stops the packing, the next start begins it again
    if (Pack(tables, config)) {
        Files::Write(mark, version);
    }
}
