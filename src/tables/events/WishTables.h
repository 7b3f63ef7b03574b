/*
 * Declares rows and readers for eight wish tables. The readers for wishes, wish steps, tasks and
 * task steps build on GroupedTable; their rows carry a GroupID and pass Award through
 * CheckAwardString in OnReaded(). The other four extend BaseTableReader directly. No progress is
 * held here: callers pass in a level, a slot or a number of wishes and get back the matching row,
 * position or step.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/GroupedTable.h"

class DataWishDaily : public BaseTableData {
public:
    uint32_t ID = 0;
    IntLists FixedAward, Select;
    // GetDataByLevel() stops at the first later row above the level it is given, so the rows have
    // to stand in ascending order of this column.
    int32_t Level = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishDaily;
        static const Column columns[] = { &Row::ID, &Row::FixedAward, &Row::Select, &Row::Level };
        return columns;
    }
};

class TableWishDaily : public BaseTableReader<DataWishDaily> {
public:
    static TableWishDaily& Instance();
    std::string_view FileName() const override { return "WishDailyTable"; }
    /// The offer of the highest shop level that is reached, or the first one.
    Maybe<const DataWishDaily> GetDataByLevel(int level) const;
};

class DataWishGift : public BaseTableData {
public:
    uint32_t ID = 0;
    IntLists Award;
    int32_t RechargeID = 0;
    Ints LimitType;
    int32_t UserLevel = 0, GiftName = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishGift;
        static const Column columns[]
            = { &Row::ID, &Row::Award, &Row::RechargeID, &Row::LimitType, &Row::UserLevel, &Row::GiftName };
        return columns;
    }
};

class TableWishGift : public BaseTableReader<DataWishGift> {
public:
    static TableWishGift& Instance();
    std::string_view FileName() const override { return "WishGiftTable"; }
    std::vector<const DataWishGift*> GetDatasByLevel(int level) const
    {
        // The result grows with the level: with gifts at UserLevel 0, 10 and 30, level 12 gives
        // the first two. LimitType isn't looked at, so a caller has to apply it itself.
        return Where([=](const DataWishGift& row) { return row.UserLevel <= level; });
    }
};

class DataWishMission : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Unlock = 0;
    // All five are text, MissionDay and MissionTime included, and this type parses none of them.
    std::string MissionName, MissionIcon, MissionDay, MissionTime, MissionDes;
    Ints MissionValue;
    IntLists MissionAward;
    int32_t JumpUI = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishMission;
        static const Column columns[]
            = { &Row::ID, &Row::Unlock, &Row::MissionName, &Row::MissionIcon, &Row::MissionDay, &Row::MissionTime,
                  &Row::MissionDes, &Row::MissionValue, &Row::MissionAward, &Row::JumpUI };
        return columns;
    }
};

class TableWishMission : public BaseTableReader<DataWishMission> {
public:
    static TableWishMission& Instance();
    std::string_view FileName() const override { return "WishMissionTable"; }
};

class DataWishProcess : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Name;
    // A running total within the group, not an increment: SearhID() compares it with the whole
    // number of wishes, so a step at 30 after one at 10 takes 20 more.
    int32_t WishNum = 0;
    IntLists Award;
    int32_t GroupID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishProcess;
        static const Column columns[] = { &Row::Id, &Row::Name, &Row::WishNum, &Row::Award, &Row::GroupID };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TableWishProcess : public GroupedTable<DataWishProcess> {
public:
    static TableWishProcess& Instance();
    std::string_view FileName() const override { return "WishProcessTable"; }
    /// How many wishes reach a step; 0 past the last one.
    int GetWishNum(int groupID, int index) const;
    /// How many steps `num` wishes reach. The bounds are those of the stretch that `num` lies in; they stay as they are
    /// when no step is reached.
    int SearhID(int groupID, int num, int& minNum, int& maxNum) const;
};

class DataWishShop : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Tyoe;
    IntLists Items, Price;
    Ints LimitType;
    // The gift table has a column of this name too, but this reader has no look-up by level, so
    // callers filter on it themselves.
    int32_t UserLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishShop;
        static const Column columns[]
            = { &Row::ID, &Row::Tyoe, &Row::Items, &Row::Price, &Row::LimitType, &Row::UserLevel };
        return columns;
    }
};

class TableWishShop : public BaseTableReader<DataWishShop> {
public:
    static TableWishShop& Instance();
    std::string_view FileName() const override { return "WishShopTable"; }
};

class DataWish : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Name;
    // The only column of the wish tables that can hold a fraction.
    float Property = 0;
    IntLists Award;
    int32_t GroupID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWish;
        static const Column columns[] = { &Row::Id, &Row::Name, &Row::Property, &Row::Award, &Row::GroupID };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

// The rows are grouped, but GetID() takes no group: it clamps against the row count of the whole
// table.
class TableWish : public GroupedTable<DataWish> {
public:
    static TableWish& Instance();
    std::string_view FileName() const override { return "WishTable"; }
    /// A slot within the bounds of the table.
    int GetID(int slot) const;
};

class DataWishTaskProcess : public BaseTableData {
public:
    uint32_t id = 0;
    // GetMaxLiveness() takes the highest of these across the table, so a group with lower steps
    // may never get to that value.
    int32_t liveness = 0;
    IntLists Award;
    int32_t desId = 0, GroupID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishTaskProcess;
        static const Column columns[] = { &Row::id, &Row::liveness, &Row::Award, &Row::desId, &Row::GroupID };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TableWishTaskProcess : public GroupedTable<DataWishTaskProcess, 5> {
public:
    static TableWishTaskProcess& Instance();
    std::string_view FileName() const override { return "WishTaskProcess"; }
    /// Of all groups.
    int GetMaxLiveness() const;
};

class DataWishTask : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t missonNameId = 0;
    std::string missionDes;
    IntLists paramList, Award;
    // This liveness belongs to a single task. GetMaxLiveness() doesn't read it, as it goes through
    // the rows of TableWishTaskProcess.
    int32_t liveness = 0, unlockLevel = 0, GroupID = 0, JumpId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWishTask;
        static const Column columns[] = { &Row::id, &Row::missonNameId, &Row::missionDes, &Row::paramList, &Row::Award,
            &Row::liveness, &Row::unlockLevel, &Row::GroupID, &Row::JumpId };
        return columns;
    }
    // paramList has the same type as Award but holds no award to check, so only Award is passed
    // on.
    void OnReaded() override { CheckAwardString(Award); }
};

class TableWishTask : public GroupedTable<DataWishTask, 5> {
public:
    static TableWishTask& Instance();
    std::string_view FileName() const override { return "WishTaskTable"; }
};
