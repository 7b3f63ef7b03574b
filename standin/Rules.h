#pragma once

#include "base/Maybe.h"
#include "tables/TableRows.h"

#include <algorithm>

/// The server's own copy of the tables, as their files say. It runs on a thread of its own and may not ask the
/// client's.
namespace Rules {

TableRows Read(const RowClass& rowClass, std::string_view file);

/// The rows of a table, read on first use. Amounts of gold aren't multiplied yet.
template <class Table> auto Rows()
{
    using Row = typename decltype(std::declval<Table>().Values())::value_type;
    static const TableRows rows = Read(RowClass::Of<Row>(), Table().FileName());
    return std::span(static_cast<const Row*>(rows.Data()), rows.Keys().size());
}

/// The first row that `test` accepts.
template <class Table, class Test> auto First(Test test)
{
    const auto rows = Rows<Table>();
    const auto found = std::ranges::find_if(rows, test);
    return Maybe<const typename decltype(rows)::value_type>(found == rows.end() ? nullptr : &*found);
}

template <class Table> auto Find(int id)
{
    return First<Table>([=](const auto& row) { return static_cast<int>(row.id) == id; });
}

/// One of the numbers in a row of the client's settings; 0 when it is missing.
int Setting(int id, size_t place = 0);

}
