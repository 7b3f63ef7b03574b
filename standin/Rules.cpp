#include "standin/Rules.h"

#include "engine/storage/Files.h"
#include "protocol/FieldCodec.h"
#include "tables/ClientConfigTables.h"

TableRows Rules::Read(const RowClass& rowClass, std::string_view file)
{
    return { rowClass, Files::Read(Format("{0}/tables/{1}.txt", Files::ContentRoot(), file)).value_or("") };
}

int Rules::Setting(int id, size_t place)
{
    const Maybe<const DataClientConfig> row = Find<TableClientConfig>(id);
    const std::vector<int> numbers = row ? FieldCodec::Numbers(row->value) : std::vector<int>();
    return place < numbers.size() ? numbers[place] : 0;
}
