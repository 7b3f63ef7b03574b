/*
 * Describes the rows of six fund tables and the readers that load them. Each Data class holds the
 * cells of one row and lists its members in Columns; the Table class of the same name passes that
 * row type to BaseTableReader and names its data with FileName. Callers reach a reader through
 * Instance, defined in the source file. The row types look alike but differ in field names and
 * columns, so code written for one does not fit the others unchanged.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataGrowFund : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t need_stage = 0;
    Ints awardCommon;
    /* A list of lists, unlike the flat awardCommon, so readers need two indexes to reach a single
       number. */
    IntLists awardSuper;
    std::string targetName;
    int32_t group = 0, rechargeId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGrowFund;
        /* The array is static because the returned span only points at it; a local array would be
           gone when the caller reads it. Member pointers carry no column names, so keep the order
           of this list when adding a field. */
        static const Column columns[] = { &Row::id, &Row::need_stage, &Row::awardCommon, &Row::awardSuper,
            &Row::targetName, &Row::group, &Row::rechargeId };
        return columns;
    }
};

class TableGrowFund : public BaseTableReader<DataGrowFund> {
public:
    static TableGrowFund& Instance();
    /* The view points at a string literal, which lives as long as the program. A name put together
       in a local string would dangle here. */
    std::string_view FileName() const override { return "Event05_GrowFundTable"; }
};

class DataLevelFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t needLevel = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string Name;
    int32_t type = 0, rechargeId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataLevelFund;
        static const Column columns[]
            = { &Row::ID, &Row::needLevel, &Row::Awards, &Row::SuperAwards, &Row::Name, &Row::type, &Row::rechargeId };
        return columns;
    }
};

class TableLevelFund : public BaseTableReader<DataLevelFund> {
public:
    static TableLevelFund& Instance();
    std::string_view FileName() const override { return "Event05_LevelFundTable"; }
};

class DataRankFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t needGroup = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string Name;
    /* Need_Day stands beside needGroup as a second need, which the other fund rows in this header
       do not have. */
    int32_t type = 0, rechargeId = 0, Need_Day = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRankFund;
        static const Column columns[] = { &Row::ID, &Row::needGroup, &Row::Awards, &Row::SuperAwards, &Row::Name,
            &Row::type, &Row::rechargeId, &Row::Need_Day };
        return columns;
    }
};

class TableRankFund : public BaseTableReader<DataRankFund> {
public:
    static TableRankFund& Instance();
    std::string_view FileName() const override { return "Event05_RankFundTable"; }
};

class DataTowerFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t NeedStage = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string Name;
    int32_t group = 0, rechargeId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTowerFund;
        static const Column columns[]
            = { &Row::ID, &Row::NeedStage, &Row::Awards, &Row::SuperAwards, &Row::Name, &Row::group, &Row::rechargeId };
        return columns;
    }
};

class TableTowerFund : public BaseTableReader<DataTowerFund> {
public:
    static TableTowerFund& Instance();
    std::string_view FileName() const override { return "Event05_TowerFundTable"; }
};

class DataEvent15_MouthFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t ActiveID = 0, FundType = 0;
    Ints Award;
    /* One number, where the other funds keep a list of lists for their second award. */
    int32_t SpecialAward = 0;
    /* Names the edition, as in "ParamCondition,3", from which EditionOf takes "3". The row has no
       TypeId, so ByEdition and ByEditionNumber can work on it but RowsOfEvent cannot. */
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_MouthFund;
        static const Column columns[]
            = { &Row::ID, &Row::ActiveID, &Row::FundType, &Row::Award, &Row::SpecialAward, &Row::Group };
        return columns;
    }
};

class TableEvent15_MouthFund : public BaseTableReader<DataEvent15_MouthFund> {
public:
    static TableEvent15_MouthFund& Instance();
    std::string_view FileName() const override { return "Event15_MouthFund"; }
};

class DataBeastFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t needDays = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string des;
    /* RowsOfEvent reads members named exactly TypeId and Group, and this row has both. Renaming
       either would stop that template from compiling for this table. */
    int32_t type = 0, rechargeId = 0, TypeId = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastFund;
        static const Column columns[] = { &Row::ID, &Row::needDays, &Row::Awards, &Row::SuperAwards, &Row::des,
            &Row::type, &Row::rechargeId, &Row::TypeId, &Row::Group };
        return columns;
    }
};

class TableBeastFund : public BaseTableReader<DataBeastFund> {
public:
    static TableBeastFund& Instance();
    std::string_view FileName() const override { return "Event19_BeastFundTable"; }
};
