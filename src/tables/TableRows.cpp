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
    return line.substr(0, line.find_last_not_of('\r') + 1);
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
    while (!text.empty()) {
        const std::string_view line = TakeLine(text);
        const std::string_view first = line.substr(0, line.find('\t'));
        if (uint32_t key = 0; !first.empty() && DecodeCell<uint32_t>(first, &key)) {
            _keys.push_back(key);
            lines.push_back(line);
        }
    }

    _slots.assign(std::bit_ceil(2 * lines.size()), kNone);
    uint32_t count = 0; // of different keys
    for (size_t i = 0; i < lines.size(); ++i) {
        uint32_t& place = _slots[SlotOf(_keys[i])];
        if (place == kNone) {
            place = count++;
        } else {
            AddError(Format("key {0} comes again", _keys[i]));
        }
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
    constexpr uint32_t kGoldenRatio = 0x9E3779B9; // spreads keys that follow each other evenly
    size_t slot = uint64_t { key * kGoldenRatio } * _slots.size() >> 32;
    while (_slots[slot] != kNone && _keys[_slots[slot]] != key) {
        slot = (slot + 1) & (_slots.size() - 1);
    }
    return slot;
}

void TableRows::Decode(std::string_view line, std::byte* row, uint32_t key)
{
    const std::span<const Column> columns = _class->columns;
    std::memcpy(row + columns[0].offset, &key, sizeof key);
    size_t tab = line.find('\t');
    for (size_t i = 1; i < columns.size(); ++i) {
        if (tab == std::string_view::npos) {
            AddError(Format("key {0}: 解析错误 only {1} of {2} cells", key, i, columns.size()));
            return;
        }
        line.remove_prefix(tab + 1);
        tab = line.find('\t');
        const std::string_view cell = line.substr(0, tab);
        if (!columns[i].decode(cell, row + columns[i].offset)) {
            AddError(Format("key {0}: 解析错误 column {1}: {2}", key, i, cell));
        }
    }
}

void TableRows::AddError(const std::string& line)
{
    if (++_errorCount <= kMostErrors) {
        _errors += line + "\n";
    }
}

uint32_t TableRows::Place(uint32_t key) const { return _slots.empty() ? kNone : _slots[SlotOf(key)]; }

void TableRows::Finish(size_t place)
{
    _class->base(static_cast<std::byte*>(_rows.get()) + place * _class->size).OnReaded();
}
