#pragma once

#include "tables/BaseTableReader.h"

class DataUnitExtraAbility_Level : public BaseTableData {
public:
    uint32_t BreakID = 0;
    int32_t Level = 0, NextLevel = 0, Type = 0, Pos = 0, NameID = 0;
    std::string Icon;
    int32_t ValueType = 0;
    float ValueAdd = 0;
    int32_t CostPiece = 0, LevelRequest = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitExtraAbility_Level;
        static const Column columns[] = { &Row::BreakID, &Row::Level, &Row::NextLevel, &Row::Type, &Row::Pos,
            &Row::NameID, &Row::Icon, &Row::ValueType, &Row::ValueAdd, &Row::CostPiece, &Row::LevelRequest };
        return columns;
    }
};

class TableUnitExtraAbility_Level : public BaseTableReader<DataUnitExtraAbility_Level> {
public:
    static TableUnitExtraAbility_Level& Instance();
    std::string_view FileName() const override { return "UnitExtraAbility_Level"; }
    void OnInitialized() override;

    /// The levels of each position, the first one first.
    Groups actorDic, boardDic;
};

class DataUnitExtraAbility_Link : public BaseTableData {
public:
    uint32_t LinlID = 0;
    int32_t Level = 0, NextLevel = 0, Type = 0;
    Ints ValueType;
    float SRAdd = 0, SSRAdd = 0, XRAdd = 0;
    int32_t LevelRequest = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitExtraAbility_Link;
        static const Column columns[] = { &Row::LinlID, &Row::Level, &Row::NextLevel, &Row::Type, &Row::ValueType,
            &Row::SRAdd, &Row::SSRAdd, &Row::XRAdd, &Row::LevelRequest };
        return columns;
    }
};

class TableUnitExtraAbility_Link : public BaseTableReader<DataUnitExtraAbility_Link> {
public:
    static TableUnitExtraAbility_Link& Instance();
    std::string_view FileName() const override { return "UnitExtraAbility_Link"; }
    // `levelArr` has the level row of each of the unit's positions, below 1 for one that isn't open. The lowest level
    // decides.
    /// The bonus that a unit has earned.
    Maybe<const DataUnitExtraAbility_Link> GetCurLinkData(int type, const Ints& levelArr) const;
    /// The one after it.
    Maybe<const DataUnitExtraAbility_Link> GetNextLinkData(int type, const Ints& levelArr) const;
    /// What the bonus is worth for this unit; its quality decides.
    static float GetLinkAttrValue(int type, int typeId, Maybe<const DataUnitExtraAbility_Link> data);
};

class DataUnitGroup : public BaseTableData {
public:
    uint32_t GroupID = 0;
    int32_t ItemID = 0;
    std::string NeedItemIDString, GroupName;
    int32_t ValueType = 0;
    float ValueAdd = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitGroup;
        static const Column columns[]
            = { &Row::GroupID, &Row::ItemID, &Row::NeedItemIDString, &Row::GroupName, &Row::ValueType, &Row::ValueAdd };
        return columns;
    }
};

class TableUnitGroup : public BaseTableReader<DataUnitGroup> {
public:
    static TableUnitGroup& Instance();
    std::string_view FileName() const override { return "UnitGroupTable"; }
    void OnInitialized() override;

    /// The partner groups that give a unit its bonus.
    std::vector<const DataUnitGroup*> GetDataListByID(int typeID, bool isActor) const;
    /// The groups in which a unit is a partner that others need.
    std::vector<const DataUnitGroup*> GetAffectDataListByID(int typeID, bool isActor) const;

private:
    Groups _dic, _affectDic; // by the unit's item id
};
