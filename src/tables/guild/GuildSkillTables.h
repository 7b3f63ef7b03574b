#pragma once

#include "tables/BaseTableReader.h"

class DataUnionTable_Skill : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Level, NextLevel, SkillName, SkillRare, SkillIcon, SkillDes, SkillType, SkillValue, PriceType, UpCost;

    static std::span<const Column> Columns()
    {
        using Row = DataUnionTable_Skill;
        static const Column columns[] = { &Row::ID, &Row::Level, &Row::NextLevel, &Row::SkillName, &Row::SkillRare,
            &Row::SkillIcon, &Row::SkillDes, &Row::SkillType, &Row::SkillValue, &Row::PriceType, &Row::UpCost };
        return columns;
    }
};

class TableUnionTable_Skill : public BaseTableReader<DataUnionTable_Skill> {
public:
    static TableUnionTable_Skill& Instance();
    std::string_view FileName() const override { return "UnionTable_Skill"; }
};

/// A guild skill at one level. The rows of a skill share type and place and stand by rising level.
class DataGuildSkill : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t pos = 0, level = 0, nextLevel = 0;
    std::string typeName, icon, iconLocked;
    int32_t type = 0;
    std::string des;
    float value = 0;
    int32_t progress = 0;
    Ints diamonCost; // the price of a study, and what each study of the day adds
    int32_t goldCost = 0;
    Ints frontSkill; // rows that must have been reached

    static std::span<const Column> Columns()
    {
        using Row = DataGuildSkill;
        static const Column columns[] = { &Row::id, &Row::pos, &Row::level, &Row::nextLevel, &Row::typeName, &Row::icon,
            &Row::iconLocked, &Row::type, &Row::des, &Row::value, &Row::progress, &Row::diamonCost, &Row::goldCost,
            &Row::frontSkill };
        return columns;
    }
};

class TableGuildSkill : public BaseTableReader<DataGuildSkill> {
public:
    static TableGuildSkill& Instance();
    std::string_view FileName() const override { return "uniontable_skillnew"; }

    /// A skill keeps one progress for all its levels. This much completes a level,
    int GetProgressByLevel(int type, int level) const;
    /// and this much is where it begins.
    int GetProgressNotNoeByLevel(int type, int level) const;
    Maybe<const DataGuildSkill> GetDataGuildSkillByLevel(int type, int level) const;
};
