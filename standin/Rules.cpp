#include "standin/Rules.h"

#include "protocol/FieldCodec.h"
#include "tables/ClientConfigTables.h"
#include "tables/PlainTables.h"

TableRows Rules::Read(const RowClass& rowClass, std::string_view file)
{
    static const Dict<std::string, std::string> tables = ReadPlainTables();
    return { rowClass, tables.Get(file) };
}

std::vector<int> Rules::Settings(int id)
{
    const Maybe<const DataClientConfig> row = Find<TableClientConfig>(id);
    return row ? FieldCodec::Numbers(row->value) : std::vector<int>();
}

int Rules::Setting(int id, size_t place)
{
    const std::vector<int> numbers = Settings(id);
    return place < numbers.size() ? numbers[place] : 0;
}
