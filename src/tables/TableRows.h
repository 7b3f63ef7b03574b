#pragma once

#include "base/Dict.h"
#include "tables/BaseTableData.h"

#include <bit>
#include <cstddef>
#include <memory>
#include <span>

/// Where a column's field lies in its row and how its text is read.
struct Column {
    template <class Row, class Field>
    Column(Field Row::* field)
        : offset(std::bit_cast<std::ptrdiff_t>(field)) // what such a pointer is, on all our platforms
        , decode(&DecodeCell<Field>)
    {
    }

    std::ptrdiff_t offset;
    bool (*decode)(std::string_view text, void* field);
};

/// What code that serves all tables knows of a row class.
struct RowClass {
    using Storage = std::unique_ptr<void, void (*)(void*)>;

    std::span<const Column> columns; // the first one is the key, a uint32_t
    size_t size;
    Storage (*make)(size_t count);
    BaseTableData& (*base)(void* row);

    template <class T> static const RowClass& Of()
    {
        static const RowClass made {
            T::Columns(),
            sizeof(T),
            [](size_t count) {
                return Storage(std::make_unique<T[]>(count).release(),
                    [](void* rows) { std::unique_ptr<T[]>(static_cast<T*>(rows)); });
            },
            [](void* row) -> BaseTableData& { return *static_cast<T*>(row); },
        };
        return made;
    }
};

/// The rows of one table file, in file order, with a hash from key to place.
class TableRows {
public:
    static constexpr uint32_t kNone = UINT32_MAX;

    TableRows() = default;
    /// Reads a table's text: a row a line, cells separated by tabs, the key first. Lines that don't begin with a key
    /// are skipped; of several with the same key the last one counts, at the place of the first. A cell that is
    /// missing or doesn't fit its column leaves the default. Safe on any thread.
    TableRows(const RowClass& rowClass, std::string_view text);

    const std::vector<uint32_t>& Keys() const { return _keys; }
    uint32_t Place(uint32_t key) const;
    /// The first row; the others follow without gaps.
    const void* Data() const { return _rows.get(); }
    /// Runs the last step of one row.
    void Finish(size_t place);
    /// What was wrong in the text: a line for each bad cell, short row and repeated key; the first few.
    const std::string& Errors() const { return _errors; }

private:
    std::vector<std::string_view> FindRows(std::string_view text);
    size_t SlotOf(uint32_t key) const;
    void Decode(std::string_view line, std::byte* row, uint32_t key);
    void AddError(const std::string& line);

    const RowClass* _class = nullptr;
    std::vector<uint32_t> _keys;
    std::vector<uint32_t> _slots; // places by the hash of their keys; a power of two, at most half of them used
    RowClass::Storage _rows { nullptr, nullptr };
    std::string _errors;
    int _errorCount = 0;
};
