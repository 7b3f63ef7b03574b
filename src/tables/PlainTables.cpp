#include "tables/PlainTables.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <filesystem>
#include <unordered_set>

namespace {

using Paths = std::vector<std::filesystem::path>;

struct PlainRow {
    int64_t key = 0;
    std::string line;
};

/// The text files below a folder of the content: those of the folder itself first, then by path.
Paths PlainFiles(std::string_view name)
{
    namespace fs = std::filesystem;
    const fs::path folder = fs::path(Files::ContentRoot()) / name;
    Paths own, deeper;
    std::error_code error;
    for (fs::recursive_directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
        if (it->path().extension() == ".txt") {
            (it.depth() == 0 ? own : deeper).push_back(it->path());
        }
    }
    std::ranges::sort(own);
    std::ranges::sort(deeper);
    own.insert(own.end(), deeper.begin(), deeper.end());
    return own;
}

std::string PlainText(const std::filesystem::path& file) { return Files::ReadText(file.string()).value_or(""); }

std::vector<PlainRow> RowsIn(std::string_view text)
{
    std::vector<PlainRow> rows;
    for (std::string_view line : Text::SplitViews(text, '\n')) {
        line = line.substr(0, line.find_last_not_of('\r') + 1);
        if (const std::optional<int64_t> key = ParseNumber<int64_t>(line.substr(0, line.find('\t')))) {
            rows.push_back({ *key, std::string(line) });
        }
    }
    return rows;
}

/// Adds the files' rows. What was in the order of its keys stays so.
void AddRows(std::vector<PlainRow>& rows, std::span<const std::filesystem::path> files)
{
    const bool sorted = std::ranges::is_sorted(rows, {}, &PlainRow::key);
    std::unordered_set<int64_t> taken;
    size_t noted = 0;
    for (const std::filesystem::path& file : files) {
        for (; noted < rows.size(); ++noted) {
            taken.insert(rows[noted].key);
        }
        for (PlainRow& row : RowsIn(PlainText(file))) {
            if (!taken.contains(row.key)) {
                rows.push_back(std::move(row));
            }
        }
    }
    if (sorted) {
        std::ranges::stable_sort(rows, {}, &PlainRow::key);
    }
}

std::string JoinedTable(std::span<const std::filesystem::path> files)
{
    std::string text = PlainText(files.front());
    if (files.size() == 1) {
        return text;
    }
    std::vector<PlainRow> rows = RowsIn(text);
    AddRows(rows, files.subspan(1));
    text = text.substr(0, text.find('\n')) + "\n"; // the names of the columns
    for (const PlainRow& row : rows) {
        text.append(row.line) += '\n';
    }
    return text;
}

void AddLanguageTables(Dict<std::string, std::string>& tables)
{
    Paths files = PlainFiles("languages");
    std::erase_if(files, [](const std::filesystem::path& file) { return file.parent_path().filename() == "fixed"; });
    if (files.empty()) {
        return;
    }
    std::vector<PlainRow> rows;
    AddRows(rows, files);
    std::string chinese = "Id\tChinese\n", english = "Id\tEnglish\n", traditional = "Id\tTw\n";
    for (const PlainRow& row : rows) {
        std::vector<std::string_view> cells = Text::SplitViews(row.line, '\t');
        cells.resize(4);
        const auto add = [&](std::string& table, std::string_view words) {
            table.append(cells[0]).append("\t").append(words) += '\n';
        };
        add(chinese, cells[1]);
        add(english, cells[2]);
        add(traditional, cells[3].empty() ? cells[1] : cells[3]);
    }
    tables.Set("mutiLanguageTable_CN", std::move(chinese));
    tables.Set("mutiLanguageTable_EN", std::move(english));
    tables.Set("mutiLanguageTable_TW", std::move(traditional));
}

}

Dict<std::string, std::string> ReadPlainTables()
{
    Dict<std::string, Paths> files;
    for (const std::filesystem::path& file : PlainFiles("tables")) {
        files[file.stem().string()].push_back(file);
    }
    Dict<std::string, std::string> tables;
    for (const auto& [name, paths] : files) {
        tables.Set(name, JoinedTable(paths));
    }
    AddLanguageTables(tables);
    return tables;
}
