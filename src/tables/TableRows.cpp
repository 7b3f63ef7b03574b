/*
 * Turns a table's text into an array of rows and a hash index from key to place. The constructor
 * first lets `FindRows` collect the lines with a key, merge repeated keys and fill the index, so
 * the number of rows is known when they are made; `Decode` then fills them cell by cell. `_keys`,
 * the lines and the rows share one order, and `_slots` holds places in it. Cells that don't fit
 * are noted as errors and keep their defaults.
 */
#include "tables/TableRows.h"
#include "base/Format.h"

#include <cstring>

namespace {

constexpr int kMostErrors = 10;

/// Cuts off and returns the first line.
std::string_view TakeLine(std::string_view& text)
{
    const size_t end = text.find('\n');
    const std::string_view line = text.substr(0, end);
    text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    // Windows line ends leave a '\r' here; a line of nothing else becomes empty.
    return line.substr(0, line.find_last_not_of('\r') + 1);
}

size_t FirstSlot(uint32_t key, size_t slots)
{
    constexpr uint32_t kGoldenRatio = 0x9E3779B9; // spreads keys that follow each other evenly
    // The product wraps at 32 bits and is then scaled to the number of slots: with 8 slots, key 1
    // gives 4 and key 2 gives 1.
    return uint64_t { key * kGoldenRatio } * slots >> 32;
}

/// Most cells are a few bare digits. Reads such a cell and finds its end in one pass; `npos` for any other cell.
size_t ReadDigits(std::string_view cells, uint32_t& number)
{
    constexpr size_t kMostDigits = 10;
    uint64_t read = 0;
    size_t length = 0;
    for (; length < cells.size() && cells[length] >= '0' && cells[length] <= '9'; ++length) {
        read = read * 10 + static_cast<uint64_t>(cells[length] - '0');
    }
    const bool ends = length == cells.size() || cells[length] == '\t';
    // The limit of INT32_MAX lets one result serve signed and unsigned fields; larger numbers are
    // left to `DecodeCell`.
    if (length == 0 || length > kMostDigits || read > INT32_MAX || !ends) {
        return std::string_view::npos;
    }
    number = static_cast<uint32_t>(read);
    return length;
}

/// Where the line's key ends; `npos` when it has none.
size_t ReadKey(std::string_view line, uint32_t& key)
{
    if (const size_t end = ReadDigits(line, key); end != std::string_view::npos) {
        return end;
    }
    const std::string_view first = line.substr(0, line.find('\t'));
    return !first.empty() && DecodeCell<uint32_t>(first, &key) ? first.size() : std::string_view::npos;
}

bool HoldsInt(const Column& column)
{
    return column.decode == &DecodeCell<int32_t> || column.decode == &DecodeCell<uint32_t>;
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

/// What follows each key.
std::vector<std::string_view> TableRows::FindRows(std::string_view text)
{
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        const std::string_view line = TakeLine(text);
        uint32_t key = 0;
        if (const size_t end = ReadKey(line, key); end != std::string_view::npos) {
            _keys.push_back(key);
            lines.push_back(line.substr(end));
        }
    }

    // A power of two for the mask in `SlotOf`, and at least half free so that its search ends: 5
    // lines give 16 slots, none give 1.
    _slots.assign(std::bit_ceil(2 * lines.size()), kNone);
    constexpr size_t kAhead = 16; // a large table's slots are in no cache
    uint32_t count = 0; // of different keys
    for (size_t i = 0; i < lines.size(); ++i) {
        __builtin_prefetch(&_slots[FirstSlot(_keys[std::min(i + kAhead, lines.size() - 1)], _slots.size())]);
        uint32_t& place = _slots[SlotOf(_keys[i])];
        if (place == kNone) {
            place = count++;
        } else {
            AddError(Format("key {0} comes again", _keys[i]));
        }
        // `place` is never above `i`, so lines still to come aren't overwritten. A repeated key
        // gets its old place, so its last line wins: keys 7, 8, 7 leave two rows.
        _keys[place] = _keys[i];
        lines[place] = lines[i];
    }
    _keys.resize(count);
    lines.resize(count);
    return lines;
}

/// The slot that holds the key's place, or the free one where it belongs.
size_t TableRows::SlotOf(uint32_t key) const
{
    size_t slot = FirstSlot(key, _slots.size());
    while (_slots[slot] != kNone && _keys[_slots[slot]] != key) {
        slot = (slot + 1) & (_slots.size() - 1);
    }
    return slot;
}

void TableRows::Decode(std::string_view line, std::byte* row, uint32_t key)
{
    const std::span<const Column> columns = _class->columns;
    std::memcpy(row + columns[0].offset, &key, sizeof key);
    size_t end = 0; // of the cell that was read last
    for (size_t i = 1; i < columns.size(); ++i) {
        // Also true after the line's last cell, where `end` is `npos`. The fields left over keep
        // their defaults.
        if (end >= line.size()) {
            AddError(Format("key {0}: 解析错误 only {1} of {2} cells", key, i, columns.size()));
            return;
        }
        line.remove_prefix(end + 1);
        void* field = row + columns[i].offset;
        // An empty cell keeps the default; with `end` at 0 the next turn cuts off just the tab.
        if (line.starts_with('\t')) {
            end = 0;
            continue;
        }
        // `ReadDigits` writes only when it succeeds, so otherwise the default is still there for
        // `decode`.
        end = HoldsInt(columns[i]) ? ReadDigits(line, *static_cast<uint32_t*>(field)) : std::string_view::npos;
        if (end == std::string_view::npos) {
            end = line.find('\t');
            if (!columns[i].decode(line.substr(0, end), field)) {
                AddError(Format("key {0}: 解析错误 column {1}: {2}", key, i, line.substr(0, end)));
            }
        }
    }
}

void TableRows::AddError(const std::string& line)
{
    if (++_errorCount <= kMostErrors) {
        _errors += line + "\n";
    }
}

// Without slots there is nothing for `SlotOf` to search.
uint32_t TableRows::Place(uint32_t key) const { return _slots.empty() ? kNone : _slots[SlotOf(key)]; }

void TableRows::Finish(size_t place)
{
    _class->base(static_cast<std::byte*>(_rows.get()) + place * _class->size).OnReaded();
}
