#include "tables/TableRows.h"
#include "base/Format.h"
#include "base/Numbers.h"

#include <cstring>

namespace {

constexpr int kMostErrors = 10;

uint64_t Hash(uint32_t key) { return key * 0x9E3779B97F4A7C15ull; }

/// Cuts off and returns the first line.
std::string_view TakeLine(std::string_view& text)
{
    const size_t end = text.find('\n');
    const std::string_view line = text.substr(0, end);
    text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    return line.substr(0, line.find_last_not_of('\r') + 1);
}

/// Adds a line to a table's errors, unless there are enough.
template <class... Args> void Note(std::string& errors, int& count, std::string_view format, const Args&... args)
{
    if (++count <= kMostErrors) {
        errors.append(Format(format, args...)).append("\n");
    }
}

}

TableRows::TableRows(const RowClass& rowClass, std::string_view text)
    : _class(&rowClass)
{
    const std::vector<std::string_view> lines = FindRows(text);
    _rows = rowClass.make(lines.size());
    for (size_t i = 0; i < lines.size(); ++i) {
        Decode(lines[i], static_cast<std::byte*>(_rows.get()) + i * rowClass.size, _keys[i]);
    }
}

std::vector<std::string_view> TableRows::FindRows(std::string_view text)
{
    std::vector<std::string_view> lines;
    uint32_t highest = 0; // files are mostly sorted: a higher key than all before needs no look-up
    while (!text.empty()) {
        const std::string_view line = TakeLine(text);
        const std::optional<uint32_t> key = ParseNumber<uint32_t>(line.substr(0, line.find('\t')));
        if (!key) {
            continue;
        }
        const uint32_t place = *key > highest ? kNone : Place(*key);
        if (place != kNone) {
            Note(_errors, _errorCount, "key {0} comes again", *key);
            lines[place] = line;
            continue;
        }
        highest = std::max(highest, *key);
        _index.Add(Hash(*key), static_cast<uint32_t>(_keys.size()));
        _keys.push_back(*key);
        lines.push_back(line);
    }
    return lines;
}

void TableRows::Decode(std::string_view line, std::byte* row, uint32_t key)
{
    const std::span<const Column> columns = _class->columns;
    std::memcpy(row + columns[0].offset, &key, sizeof key);
    size_t tab = line.find('\t');
    for (size_t i = 1; i < columns.size(); ++i) {
        if (tab == std::string_view::npos) {
            Note(_errors, _errorCount, "key {0}: 解析错误 only {1} of {2} cells", key, i, columns.size());
            return;
        }
        line.remove_prefix(tab + 1);
        tab = line.find('\t');
        const std::string_view cell = line.substr(0, tab);
        if (!columns[i].decode(cell, row + columns[i].offset)) {
            Note(_errors, _errorCount, "key {0}: 解析错误 column {1}: {2}", key, i, cell);
        }
    }
}

uint32_t TableRows::Place(uint32_t key) const
{
    const uint64_t hash = Hash(key);
    uint32_t cursor = 0;
    uint32_t place = _index.Next(hash, cursor);
    while (place != kNone && _keys[place] != key) {
        place = _index.Next(hash, cursor);
    }
    return place;
}

void TableRows::Finish(size_t place)
{
    _class->base(static_cast<std::byte*>(_rows.get()) + place * _class->size).OnReaded();
}
