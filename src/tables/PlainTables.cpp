/*
 * Builds the tables as tab-separated text from the content folder. ReadPlainTables groups the
 * files by stem, and JoinedTable makes one text of each group: series are written out first, then
 * rows are merged by key in PlainRows, where the earlier text wins. The language files are merged
 * the same way and then split into one table per language. PlainTables shares one such result
 * among its callers under a mutex and lets it go with the last of them.
 */
#include "tables/PlainTables.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/storage/Files.h"
#include "tables/AnimalSheets.h"

#include <algorithm>
#include <filesystem>
#include <mutex>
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
    // A missing folder or an error on the way just ends the walk, and what was found until then is
    // returned. The order of a directory walk isn't specified, so the sorting below is what makes
    // the result the same everywhere.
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

std::vector<std::string> TextsOf(const Paths& files)
{
    std::vector<std::string> texts;
    // A file that can't be read keeps its place as an empty text, so the first text still belongs
    // to the first file.
    std::ranges::transform(files, std::back_inserter(texts),
        [](const std::filesystem::path& file) { return Files::ReadText(file.string()).value_or(""); });
    return texts;
}

/// The rows of several files. A key that an earlier one has given is passed over.
struct PlainRows {
    void Add(std::string_view text)
    {
        const size_t before = rows.size();
        for (std::string_view line : Text::SplitViews(text, '\n')) {
            line = line.substr(0, line.find_last_not_of('\r') + 1);
            // The names of the columns, and other lines without a number in the first cell, drop
            // out here.
            const std::optional<int64_t> key = ParseNumber<int64_t>(line.substr(0, line.find('\t')));
            if (key && !taken.contains(*key)) {
                rows.push_back({ *key, std::string(line) });
            }
        }
        // Keys are noted only after the whole text: 5 twice in one text gives two rows, 5 again in
        // a later text gives none.
        for (size_t i = before; i < rows.size(); ++i) {
            taken.insert(rows[i].key);
        }
    }
    /// … and what their lines for every animal make.
    void Add(const std::vector<std::string>& texts, const AnimalSheets& animals, AnimalSheets::FirstWords words)
    {
        // The written rows of all texts go in before the made ones, so a row written out in any
        // file wins over one made for every animal.
        std::ranges::for_each(texts, [this](const std::string& text) { Add(text); });
        std::ranges::for_each(texts, [&](const std::string& text) { Add(animals.RowsFor(text, words)); });
    }
    bool IsSorted() const { return std::ranges::is_sorted(rows, {}, &PlainRow::key); }
    // Stable, so rows with the same key keep the order in which they were added.
    void Sort() { std::ranges::stable_sort(rows, {}, &PlainRow::key); }

    std::vector<PlainRow> rows;
    std::unordered_set<int64_t> taken;
};

/// A line with the keys "102..114" is thirteen rows, in which a cell such as "8+28" counts on: 8, 36, 64 …
void AddSeries(std::string& rows, std::string_view line)
{
    // The caller has made sure that the first cell holds "..". An end below the start gives no
    // rows at all.
    const std::vector<std::string_view> cells = Text::SplitViews(line, '\t');
    const size_t dots = cells[0].find("..");
    const auto first = NumberOr<int64_t>(cells[0].substr(0, dots));
    const auto last = NumberOr<int64_t>(cells[0].substr(dots + 2));
    for (int64_t key = first; key <= last; ++key) {
        rows += ToText(key);
        for (const std::string_view cell : std::span(cells).subspan(1)) {
            const size_t plus = cell.find('+');
            const auto start = ParseNumber<int64_t>(cell.substr(0, plus));
            // Only a cell with a number on both sides of the plus counts on; another is copied
            // into each row as it is. For key 104 of "102..114", "8+28" gives 8 + 2 * 28 = 64.
            const auto step = plus < cell.size() ? ParseNumber<int64_t>(cell.substr(plus + 1)) : std::nullopt;
            rows += '\t';
            rows += start && step ? ToText(*start + (key - first) * *step) : std::string(cell);
        }
        rows += '\n';
    }
}

std::string WithSeries(const std::string& text)
{
    std::string rows;
    for (std::string_view line : Text::SplitViews(text, '\n')) {
        line = line.substr(0, line.find_last_not_of('\r') + 1);
        // Only the first cell decides: two dots in a later one, in a text for example, don't make
        // a series.
        if (line.substr(0, line.find('\t')).find("..") != std::string_view::npos) {
            AddSeries(rows, line);
        } else if (!line.empty()) {
            rows.append(line) += '\n';
        }
    }
    return rows;
}

std::string JoinedTable(std::vector<std::string> texts, const AnimalSheets& animals)
{
    for (std::string& text : texts) {
        if (text.find("..") != std::string::npos) {
            text = WithSeries(text);
        }
    }
    // There has to be at least one text. The first one gives the names of the columns and decides
    // whether the result is sorted.
    const std::string& own = texts.front();
    // A single file without a line that begins with "{" has nothing to join and is passed on as it
    // is.
    if (texts.size() == 1 && own.find("\n{") == std::string::npos) {
        return own;
    }
    PlainRows joined;
    // These rows go in alone first, to see whether they are sorted. The next Add meets them again,
    // but by then their keys are taken.
    joined.Add(own);
    const bool sorted = joined.IsSorted(); // then it stays so
    joined.Add(texts, animals, AnimalSheets::kTables);
    // When the first file isn't sorted, its order is kept and the added rows stay behind it.
    if (sorted) {
        joined.Sort();
    }
    std::string text = own.substr(0, own.find('\n')) + "\n"; // the names of the columns
    for (const PlainRow& row : joined.rows) {
        text.append(row.line) += '\n';
    }
    return text;
}

void AddLanguageTables(Dict<std::string, std::string>& tables, const AnimalSheets& animals)
{
    Paths files = PlainFiles("languages");
    std::erase_if(files, [](const std::filesystem::path& file) { return file.parent_path().filename() == "fixed"; });
    if (files.empty()) {
        return;
    }
    PlainRows joined;
    joined.Add(TextsOf(files), animals, AnimalSheets::kTexts);
    joined.Sort();
    std::string chinese = "Id\tChinese\n", english = "Id\tEnglish\n", traditional = "Id\tTw\n";
    for (const PlainRow& row : joined.rows) {
        std::vector<std::string_view> cells = Text::SplitViews(row.line, '\t');
        // Missing cells become empty ones, so cells[1] to cells[3] can be read below whatever the
        // row's length.
        cells.resize(4);
        const auto add = [&](std::string& table, std::string_view words) {
            table.append(cells[0]).append("\t").append(words) += '\n';
        };
        add(chinese, cells[1]);
        add(english, cells[2]);
        // Without words of its own, the Tw table takes the Chinese ones.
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
        // PlainFiles gives the files of the folder itself first, so such a file comes before its
        // namesakes from deeper folders and is the one JoinedTable takes the column names from.
        files[file.stem().string()].push_back(file);
    }
    const AnimalSheets animals;
    Dict<std::string, std::string> tables;
    for (const auto& [name, paths] : files) {
        tables.Set(name, JoinedTable(TextsOf(paths), animals));
    }
    AddLanguageTables(tables, animals);
    return tables;
}

std::shared_ptr<const Dict<std::string, std::string>> PlainTables()
{
    static std::mutex mutex;
    // Weak, so that the cache alone doesn't keep the tables in memory.
    static std::weak_ptr<const Dict<std::string, std::string>> known;
    static std::string knownRoot;
    // Held during the reading too, so a second caller waits and can share the result instead of
    // reading the files again.
    const std::lock_guard lock(mutex);
    auto tables = known.lock();
    if (tables && knownRoot == Files::ContentRoot()) {
        return tables;
    }
    // True when tables of another content root are still in use. Those stay the known ones, and
    // the new ones go to this caller alone, so each further call reads again until the old ones
    // are let go.
    const bool isHeld = static_cast<bool>(tables);
    tables = std::make_shared<const Dict<std::string, std::string>>(ReadPlainTables());
    if (!isHeld) {
        known = tables;
        knownRoot = Files::ContentRoot();
    }
    return tables;
}
