#pragma once

#include "base/Maybe.h"
#include "tables/TableRows.h"

#include <algorithm>

/// The server's own copy of the tables, as their files say. It runs on a thread of its own and may not ask the
/// client's.
namespace Rules {

TableRows Read(const RowClass& rowClass, std::string_view file);

template <class Table> using RowOf = typename decltype(std::declval<Table>().Values())::value_type;

template <class Table> const TableRows& Loaded()
{
    static const TableRows rows = Read(RowClass::Of<RowOf<Table>>(), Table().FileName());
    return rows;
}

/// The rows of a table, read on first use. Amounts of gold aren't multiplied yet.
template <class Table> auto Rows()
{
    return std::span(static_cast<const RowOf<Table>*>(Loaded<Table>().Data()), Loaded<Table>().Keys().size());
}

/// The first row that `test` accepts.
template <class Table, class Test> auto First(Test test)
{
    const auto rows = Rows<Table>();
    const auto found = std::ranges::find_if(rows, test);
    return Maybe<const typename decltype(rows)::value_type>(found == rows.end() ? nullptr : &*found);
}

/// By the first column, whatever its name.
template <class Table> Maybe<const RowOf<Table>> Find(int id)
{
    const auto& keys = Loaded<Table>().Keys();
    const auto found = std::ranges::find(keys, static_cast<uint32_t>(id));
    return found == keys.end() ? nullptr : &Rows<Table>()[found - keys.begin()];
}

/// The numbers in a row of the client's settings.
const std::vector<int>& Settings(int id);
/// One of them; 0 when it is missing.
int Setting(int id, size_t place = 0);

}
