/*
 * Declares the row types of small configuration tables for formations, occupations, chests and
 * unit power, together with their readers. Each Data class lists its file-backed fields as member
 * pointers in Columns(), and the Table class beside it binds that row type to a file name and a
 * shared instance. Where plain fields aren't enough, a row adjusts itself in OnReaded, while
 * TableUnitChestUp builds an index over its rows in OnInitialized. Lookups by chest depend on that
 * index.
 */
#pragma once

#include "settings/GameDefines.h"
#include "tables/BaseTableReader.h"

class DataFormation : public BaseTableData {
public:
    uint32_t id = 0;
    Floats rope_length, board_length;

    static std::span<const Column> Columns()
    {
        using Row = DataFormation;
        // The array is static because the returned span only refers to it; an ordinary local would
        // be gone when the function returns. The same holds for every Columns() below. A new field
        // needs an entry here as well as its declaration.
        static const Column columns[] = { &Row::id, &Row::rope_length, &Row::board_length };
        return columns;
    }
};

class TableFormation : public BaseTableReader<DataFormation> {
public:
    static TableFormation& Instance();
    std::string_view FileName() const override { return "formationTable"; }
};

class DataOccupation : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Name, JobIcon, Icon;

    static std::span<const Column> Columns()
    {
        using Row = DataOccupation;
        static const Column columns[] = { &Row::Id, &Row::Name, &Row::JobIcon, &Row::Icon };
        return columns;
    }
};

class TableOccupation : public BaseTableReader<DataOccupation> {
public:
    static TableOccupation& Instance();
    std::string_view FileName() const override { return "Occupation"; }
};

class DataTempleteId : public BaseTableData {
public:
    uint32_t TempleteId = 0;
    std::string ParamTables, Des;

    static std::span<const Column> Columns()
    {
        using Row = DataTempleteId;
        static const Column columns[] = { &Row::TempleteId, &Row::ParamTables, &Row::Des };
        return columns;
    }
};

class TableTempleteId : public BaseTableReader<DataTempleteId> {
public:
    static TableTempleteId& Instance();
    std::string_view FileName() const override { return "TempleteIdTable"; }
};

class DataUnitChestUp : public BaseTableData {
public:
    uint32_t id = 0;
    // Several rows share a chestID, one for each step of that chest. GetLevelData compares
    // upLevelNeed with the number of chests bought, so it is a running total and not the distance
    // from the step before: steps at 10 and 30 are 20 purchases apart.
    int32_t chestID = 0, displayRange = 0, upLevelNeed = 0;
    std::string des;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitChestUp;
        static const Column columns[] = { &Row::id, &Row::chestID, &Row::displayRange, &Row::upLevelNeed, &Row::des };
        return columns;
    }
};

class TableUnitChestUp : public BaseTableReader<DataUnitChestUp> {
public:
    static TableUnitChestUp& Instance();
    std::string_view FileName() const override { return "UnitChestUpTable"; }
    // GetLevelData looks only in _dic, so it finds no chest until this has run. Assigning the new
    // groups replaces the old ones, which keeps a second run from listing rows twice.
    void OnInitialized() override { _dic = GroupBy(&DataUnitChestUp::chestID); }

    /// The level that a chest has reached after so many were opened; past the last one it stays there.
    Maybe<const DataUnitChestUp> GetLevelData(int chestID, int buyCount) const;

private:
    // The groups hold pointers to the table's own rows, not copies, so they are good only while
    // those rows stay in place.
    Groups _dic; // by chest
};

class DataAccordPower : public BaseTableData {
public:
    uint32_t id = 0;
    float value = 0;
    int32_t power = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAccordPower;
        static const Column columns[] = { &Row::id, &Row::value, &Row::power };
        return columns;
    }
};

class TableAccordPower : public BaseTableReader<DataAccordPower> {
public:
    static TableAccordPower& Instance();
    // The file is named differently from the class; a search for the class name won't lead to the
    // data.
    std::string_view FileName() const override { return "UnitPower"; }
};

class DataPowerTeam : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t unitLevel = 0, unitCount = 0, unitPower = 0;
    IntLists award;
    int32_t gainBreakStoneRate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPowerTeam;
        static const Column columns[]
            = { &Row::id, &Row::unitLevel, &Row::unitCount, &Row::unitPower, &Row::award, &Row::gainBreakStoneRate };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TablePowerTeam : public BaseTableReader<DataPowerTeam> {
public:
    static TablePowerTeam& Instance();
    std::string_view FileName() const override { return "UnitPowerTeamTable"; }
};

class DataUnitStallUnlock : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t nextID = 0, needLevel = 0, UnlickPrice = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitStallUnlock;
        static const Column columns[] = { &Row::id, &Row::nextID, &Row::needLevel, &Row::UnlickPrice };
        return columns;
    }
};

class TableUnitStallUnlock : public BaseTableReader<DataUnitStallUnlock> {
public:
    static TableUnitStallUnlock& Instance();
    std::string_view FileName() const override { return "UnitStallUnlock"; }
};

class DataUnitChest : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t name_id = 0, des_id = 0;
    std::string icon;
    int32_t times = 0, multi = 0;
    float SR_Rate = 0, SSR_Rate = 0;
    int32_t banana_base_award = 0;
    float cd = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitChest;
        static const Column columns[] = { &Row::id, &Row::name_id, &Row::des_id, &Row::icon, &Row::times, &Row::multi,
            &Row::SR_Rate, &Row::SSR_Rate, &Row::banana_base_award, &Row::cd };
        return columns;
    }
    // Scales the file's value in place, so code that reads banana_base_award must not apply
    // MONEY_RATE again. If the rate were 100, a 5 in the file would be held as 500. Running this
    // twice on a row would scale it twice.
    void OnReaded() override { banana_base_award *= GameDefines::MONEY_RATE; }
};

class TableUnitChest : public BaseTableReader<DataUnitChest> {
public:
    static TableUnitChest& Instance();
    // Chest rows come from AccordChest, whereas their upgrade steps come from the separate file
    // UnitChestUpTable.
    std::string_view FileName() const override { return "AccordChest"; }
};
