#pragma once

#include "base/Maybe.h"
#include "tables/TableRows.h"

#include <string>
#include <string_view>

/// `BaseTableReader<Row>` serves one configuration table; `BaseTableReader<>` is what all of them have in common.
template <class Row = void> class BaseTableReader;

template <> class BaseTableReader<void> {
public:
    virtual ~BaseTableReader() = default;

    /// Without folder and extension.
    virtual std::string_view FileName() const = 0;
    /// Runs after the rows of all tables are finished: the place to build indexes over `Values`. It also runs when a
    /// new load empties the table, so that no index outlives its rows.
    virtual void OnInitialized() { }

    /// Empties the table and registers it for the load that is about to start.
    void Initialize();
    /// Whether a load has filled all tables.
    bool Initialized() const;

    size_t Count() const { return _rows.Keys().size(); }
    const std::vector<uint32_t>& Keys() const { return _rows.Keys(); }
    bool ContainsKey(uint32_t key) const { return _rows.Place(key) != TableRows::kNone; }

    /// What went wrong so far, a line each.
    const std::string& Errors() const { return _errors; }
    void AddError(std::string_view error) const;

    const RowClass& GetRowClass() const { return _rowClass; }
    void SetRows(TableRows rows);
    /// Runs the last step of one row. What it throws is kept in `Errors`.
    void FinishRow(size_t place);

protected:
    explicit BaseTableReader(const RowClass& rowClass)
        : _rowClass(rowClass)
    {
    }
    /// The row's place, or `TableRows::kNone`, also before the tables may be used.
    uint32_t Find(uint32_t key) const;
    const void* Data() const { return _rows.Data(); }

private:
    const RowClass& _rowClass;
    TableRows _rows;
    mutable std::string _errors;
};

template <class Row> class BaseTableReader : public BaseTableReader<> {
public:
    Maybe<const Row> GetData(uint32_t key) const
    {
        const uint32_t place = Find(key);
        return place == TableRows::kNone ? nullptr : &Values()[place];
    }
    Maybe<const Row> operator[](uint32_t key) const { return GetData(key); }
    /// All rows in file order.
    std::span<const Row> Values() const { return { static_cast<const Row*>(Data()), Count() }; }

    /// The first row in file order that `test` accepts.
    template <class Test> Maybe<const Row> First(Test test) const
    {
        for (const Row& row : Values()) {
            if (test(row)) {
                return row;
            }
        }
        return nullptr;
    }
    /// All rows that `test` accepts, in file order.
    template <class Test> std::vector<const Row*> Where(Test test) const
    {
        std::vector<const Row*> found;
        for (const Row& row : Values()) {
            if (test(row)) {
                found.push_back(&row);
            }
        }
        return found;
    }

    /// Rows by one of their columns, each group in file order.
    using Groups = Dict<int32_t, std::vector<const Row*>>;

protected:
    BaseTableReader()
        : BaseTableReader<>(RowClass::Of<Row>())
    {
    }
    /// An index for `OnInitialized` to build.
    Groups GroupBy(int32_t Row::* column) const
    {
        Groups groups;
        for (const Row& row : Values()) {
            groups[row.*column].push_back(&row);
        }
        return groups;
    }
};

/// Fills one table from plain text, as a load would, and opens all tables for look-ups: for tests and tools.
void LoadText(BaseTableReader<>& reader, std::string_view text);
