#pragma once

#include "tables/BaseTableReader.h"

struct PropInfo;

/// How likely an opponent that the program plays brings a prop. Each animal of the lists that is there multiplies the
/// weight by 5 or 2 or divides it by 10.
class DataPropAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t base_rate = 0;
    Ints enemyListContainsX5, enemyListContainsX2, myListContainsX5, myListContainsX2, myListContainsD10;
    float winRate = 0;
    int32_t minSocre = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPropAI;
        static const Column columns[]
            = { &Row::id, &Row::base_rate, &Row::enemyListContainsX5, &Row::enemyListContainsX2, &Row::myListContainsX5,
                  &Row::myListContainsX2, &Row::myListContainsD10, &Row::winRate, &Row::minSocre };
        return columns;
    }
};

class TablePropAI : public BaseTableReader<DataPropAI> {
public:
    static TablePropAI& Instance();
    std::string_view FileName() const override { return "PropForAI"; }

    /// Draws an opponent's props for his level. The lists hold the types of the animals on both sides.
    std::vector<Ptr<PropInfo>> GetAIPropList(
        const Ints& AIAniList, const Ints& PlayerAniList, int AIScore, int AILevel) const;
};
