#include "tables/TableRows.h"
#include "base/Format.h"
#include "base/Numbers.h"

#include <cstring>

namespace {

constexpr int kMostErrors = 10;

uint64_t Hash(uint32_t key) { return key * 0x9E3779B97F4A7C15ull; }

/// Cuts off and returns what stands before the next `separator`.
std::string_view Take(std::string_view& text, char separator)
{
    const size_t end = text.find(separator);
    const std::string_view taken = text.substr(0, end);
    text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    return taken;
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
    const auto count = static_cast<size_t>(std::count(text.begin(), text.end(), '\n')) + 1;
    std::vector<std::string_view> lines;
    lines.reserve(count);
    _keys.reserve(count);
    uint32_t highest = 0; // files are mostly sorted: a higher key than all before needs no look-up
    while (!text.empty()) {
        std::string_view line = Take(text, '\n');
        while (!line.empty() && line.back() == '\r') {
            line.remove_suffix(1);
        }
        const std::optional<uint32_t> key = ParseNumber<uint32_t>(line.substr(0, line.find('\t')));
        if (!key) {
            continue;
        }
        const uint32_t place = *key > highest ? kNone : Place(*key);
        if (place != kNone) {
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
    Take(line, '\t');
    std::memcpy(row + _class->columns[0].offset, &key, sizeof key);
    for (const Column& column : _class->columns.subspan(1)) {
        const std::string_view cell = Take(line, '\t');
        if (!column.decode(cell, row + column.offset) && ++_errorCount <= kMostErrors) {
            _errors += Format("key {0}: 解析错误 column {1}: {2}\n", key, &column - _class->columns.data(), cell);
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
