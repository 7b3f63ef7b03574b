#pragma once

#include "tables/BaseTableReader.h"

/// A hero soul at one level. Its key is soul × 1000 + level.
class DataMajorPower : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t Type = 0, Level = 0;
    IntLists ValueList; // attribute id, value
    int32_t Cost = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMajorPower;
        static const Column columns[] = { &Row::Id, &Row::Type, &Row::Level, &Row::ValueList, &Row::Cost };
        return columns;
    }
};

class TableMajorPower : public BaseTableReader<DataMajorPower> {
public:
    static TableMajorPower& Instance();
    std::string_view FileName() const override { return "MajorPowerTable"; }

    Maybe<const DataMajorPower> GetDataByLevel(int id, int level) const;
    int GetMaxLevelByType(int typeId) const;
};

/// A hero soul. Each of its stages holds a chip.
class DataMajorPowerMain : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string animal_Pic, Bg_Pic, Name;
    Ints From_Stage;
    int32_t minLevel = 0;
    IntLists Reward; // level, item, count

    static std::span<const Column> Columns()
    {
        using Row = DataMajorPowerMain;
        static const Column columns[]
            = { &Row::Id, &Row::animal_Pic, &Row::Bg_Pic, &Row::Name, &Row::From_Stage, &Row::minLevel, &Row::Reward };
        return columns;
    }
};

class TableMajorPowerMain : public BaseTableReader<DataMajorPowerMain> {
public:
    static TableMajorPowerMain& Instance();
    std::string_view FileName() const override { return "MajorPowerTable_Main"; }

    /// The soul whose chip a stage holds.
    Maybe<const DataMajorPowerMain> GetDataByStageId(int stageId) const;
};
