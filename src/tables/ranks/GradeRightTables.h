/*
 * Holds the tables of the grade system: encouragements, levels and rights. A level doesn't store
 * its smaller rights; they point back to it by LevelID, and MiniRights() collects them from the
 * other table. That makes the rights table a requirement for the levels, while the encouragements
 * stand alone.
 */
#pragma once

#include "tables/BaseTableReader.h"

// MiniRights() names this type before it is defined; as it deals only in pointers, the declaration
// is enough.
class DataGradeRight;

class DataGradeEncourage : public BaseTableData {
public:
    uint32_t ID = 0;
    Floats Encourage;
    Ints Cost;

    static std::span<const Column> Columns()
    {
        using Row = DataGradeEncourage;
        static const Column columns[] = { &Row::ID, &Row::Encourage, &Row::Cost };
        return columns;
    }
};

class TableGradeEncourage : public BaseTableReader<DataGradeEncourage> {
public:
    static TableGradeEncourage& Instance();
    std::string_view FileName() const override { return "GradeEncourage"; }
};

class DataGradeLevel : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Picture;
    Floats BigRight; // kind of right, value
    std::string BigRightDes;
    Ints Gold;
    int32_t GradeLabel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGradeLevel;
        static const Column columns[]
            = { &Row::ID, &Row::Picture, &Row::BigRight, &Row::BigRightDes, &Row::Gold, &Row::GradeLabel };
        return columns;
    }
    /// The rights that the level brings along.
    std::vector<const DataGradeRight*> MiniRights() const;
};

class TableGradeLevel : public BaseTableReader<DataGradeLevel> {
public:
    static TableGradeLevel& Instance();
    std::string_view FileName() const override { return "GradeLevel"; }

    // The highest level id in the table, 0 when it has no rows.
    int MaxLevel() const;
};

class DataGradeRight : public BaseTableData {
public:
    uint32_t ID = 0;
    // LevelID refers to DataGradeLevel::ID. Right is the kind that GetText() searches for, and
    // several rows may share it.
    int32_t LevelID = 0, Right = 0;
    Floats Param; // the value at each level of the right
    std::string RightIcon, RightName, RightDes;
    Ints Cost;
    int32_t ParamType = 0; // 1: the value is a number, else a share

    static std::span<const Column> Columns()
    {
        using Row = DataGradeRight;
        static const Column columns[] = { &Row::ID, &Row::LevelID, &Row::Right, &Row::Param, &Row::RightIcon,
            &Row::RightName, &Row::RightDes, &Row::Cost, &Row::ParamType };
        return columns;
    }
    // There is one value for each level, so a Param of {5, 10, 15} means 3 levels, and an empty
    // one means 0.
    int MaxLevel() const { return static_cast<int>(Param.size()); }
};

class TableGradeRight : public BaseTableReader<DataGradeRight> {
public:
    static TableGradeRight& Instance();
    std::string_view FileName() const override { return "GradeRight"; }

    /// What a kind of right does.
    Maybe<const std::string> GetText(int type) const;
    /// The text of the first kind that has one.
    Maybe<const std::string> GetText(std::span<const int> types) const;
};
