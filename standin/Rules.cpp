/*
 * Reads the tables' files into rows for the templates of the header and gives the client's
 * settings as lists of numbers, parsed on first use and then kept.
 */
#include "standin/Rules.h"

#include "protocol/FieldCodec.h"
#include "tables/ClientConfigTables.h"
#include "tables/PlainTables.h"

TableRows Rules::Read(const RowClass& rowClass, std::string_view file)
{
    static const auto tables = PlainTables();
    return { rowClass, tables->Get(file) };
}

const std::vector<int>& Rules::Settings(int id)
{
    static const auto all = [] {
        std::map<int, std::vector<int>> numbers;
        for (const uint32_t id : Loaded<TableClientConfig>().Keys()) {
            numbers.emplace(id, FieldCodec::Numbers(Find<TableClientConfig>(static_cast<int>(id))->value));
        }
        return numbers;
    }();
    // An id without a row gets this one empty list, from which Setting yields 0.
    static const std::vector<int> none;
    const auto found = all.find(id);
    return found == all.end() ? none : found->second;
}

int Rules::Setting(int id, size_t place)
{
    const std::vector<int>& numbers = Settings(id);
    return place < numbers.size() ? numbers[place] : 0;
}
