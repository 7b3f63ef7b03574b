/*
 * Declares rows and readers for the token passes: level rewards, missions and a shop for one pass,
 * and a shared level layout for the jade and soul passes. A level row of the first keeps its two
 * rewards as text, which GetRewardListByCycleId() resolves on demand, through the cycle table if
 * the text is a number. The readers of the jade and soul passes differ only in row type and file
 * name.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataTokenLevelReward : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Level = 0, ExpSum = 0, IsBigBool = 0;
    // Each text has two possible forms: the items spelled out, or a number that only means
    // something together with the current cycle.
    std::string CommonRewardId, SeniorRewardId;

    static std::span<const Column> Columns()
    {
        using Row = DataTokenLevelReward;
        static const Column columns[]
            = { &Row::ID, &Row::Level, &Row::ExpSum, &Row::IsBigBool, &Row::CommonRewardId, &Row::SeniorRewardId };
        return columns;
    }
    void OnReaded() override
    {
        // This gets the raw text. Which reward a number stands for is settled only at the look-up,
        // as it depends on the cycle at that time.
        CheckAwardString(CommonRewardId);
        CheckAwardString(SeniorRewardId);
    }
};

class TableTokenLevelReward : public BaseTableReader<DataTokenLevelReward> {
public:
    static TableTokenLevelReward& Instance();
    std::string_view FileName() const override { return "BattleToken_LevelReward"; }
    // Matches Level and not ID. A level without a row gives an empty result, so test it before
    // use.
    Maybe<const DataTokenLevelReward> FindByLevel(int level) const
    {
        return First([=](const DataTokenLevelReward& row) { return row.Level == level; });
    }
    /// What a reward text of a level stands for: "item,count;item,count", or a whole number that names a reward of the
    /// current season.
    static IntLists GetRewardListByCycleId(std::string_view awardStr);
};

class DataTokenLevelRewardCycle : public BaseTableData {
public:
    uint32_t id = 0;
    // These two pick a row together: correspondId is the number written in a level's reward text,
    // cycle the season it applies to.
    int32_t correspondId = 0, cycle = 0;
    IntLists Reward;

    static std::span<const Column> Columns()
    {
        using Row = DataTokenLevelRewardCycle;
        static const Column columns[] = { &Row::id, &Row::correspondId, &Row::cycle, &Row::Reward };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Reward); }
};

class TableTokenLevelRewardCycle : public BaseTableReader<DataTokenLevelRewardCycle> {
public:
    static TableTokenLevelRewardCycle& Instance();
    std::string_view FileName() const override { return "BattleToken_LevelRewardCycle"; }
};

class DataUserTokenWeeklyMission : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Week = 0;
    std::string Name, Describe;
    // A weekly mission holds its reward as a plain number, so there is no award list to check,
    // unlike in the ultimate missions.
    int32_t ExpReward = 0;
    std::string Skip;

    static std::span<const Column> Columns()
    {
        using Row = DataUserTokenWeeklyMission;
        static const Column columns[]
            = { &Row::ID, &Row::Week, &Row::Name, &Row::Describe, &Row::ExpReward, &Row::Skip };
        return columns;
    }
};

class TableUserTokenWeeklyMission : public BaseTableReader<DataUserTokenWeeklyMission> {
public:
    static TableUserTokenWeeklyMission& Instance();
    std::string_view FileName() const override { return "BattleToken_MissionCommon"; }
    /// By their ids.
    std::vector<const DataUserTokenWeeklyMission*> GetMissionsByWeek(int week) const;
};

class DataUserTokenUltimateMission : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Name, Describe, Value;
    IntLists Reward;
    std::string Skip;

    static std::span<const Column> Columns()
    {
        using Row = DataUserTokenUltimateMission;
        static const Column columns[] = { &Row::ID, &Row::Name, &Row::Describe, &Row::Value, &Row::Reward, &Row::Skip };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Reward); }
};

class TableUserTokenUltimateMission : public BaseTableReader<DataUserTokenUltimateMission> {
public:
    static TableUserTokenUltimateMission& Instance();
    std::string_view FileName() const override { return "BattleToken_MissionSpecial"; }
};

class DataUserTokenDailyObject : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Value = 0, Num = 0, LimitType = 0, LimitCount = 0, LimitLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUserTokenDailyObject;
        static const Column columns[]
            = { &Row::ID, &Row::Value, &Row::Num, &Row::LimitType, &Row::LimitCount, &Row::LimitLevel };
        return columns;
    }
};

class TableUserTokenDailyObject : public BaseTableReader<DataUserTokenDailyObject> {
public:
    static TableUserTokenDailyObject& Instance();
    std::string_view FileName() const override { return "BattleToken_Shop"; }
    // The argument goes to GetData() as it is and isn't compared with LimitType or another column
    // here.
    Maybe<const DataUserTokenDailyObject> FindByType(int type) const { return GetData(type); }
};

/// A level of the jade pass or of the soul pass.
class IDataTokenFather : public BaseTableData {
public:
    uint32_t level = 0;
    int32_t needCount = 0;
    // commonAward is one flat list and superAward a list of lists, so code that reads the one
    // doesn't fit the other.
    Ints commonAward;
    IntLists superAward;
    int32_t refreshType = 0;

    static std::span<const Column> Columns()
    {
        using Row = IDataTokenFather;
        // The pointers are to members of this base, so one list serves both derived row types,
        // which add no fields. A field added to just one of them would need a Columns() of its own
        // there.
        static const Column columns[]
            = { &Row::level, &Row::needCount, &Row::commonAward, &Row::superAward, &Row::refreshType };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(commonAward);
        CheckAwardString(superAward);
    }
};

// Two distinct types with the same content, which gives each pass its own BaseTableReader type and
// its own reader object.
class DataJadeToken : public IDataTokenFather { };
class DataSoulToken : public IDataTokenFather { };

class TableJadeToken : public BaseTableReader<DataJadeToken> {
public:
    static TableJadeToken& Instance();
    std::string_view FileName() const override { return "EventNew_Token"; }
};

class TableSoulToken : public BaseTableReader<DataSoulToken> {
public:
    static TableSoulToken& Instance();
    std::string_view FileName() const override { return "EventNew_Token_Herosoul"; }
};
