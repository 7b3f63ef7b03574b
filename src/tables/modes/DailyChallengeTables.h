#pragma once

#include "tables/BaseTableReader.h"

class DataStageDailyChallenge : public BaseTableData {
public:
    uint32_t stageId = 0;
    int32_t stageType = 0, difficulty = 0;
    std::string titleName, bgName;
    int32_t unlockLevel = 0, needPower = 0;
    IntLists award;
    int32_t needStage = 0, challengeStageId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStageDailyChallenge;
        static const Column columns[] = { &Row::stageId, &Row::stageType, &Row::difficulty, &Row::titleName,
            &Row::bgName, &Row::unlockLevel, &Row::needPower, &Row::award, &Row::needStage, &Row::challengeStageId };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableStageDailyChallenge : public BaseTableReader<DataStageDailyChallenge> {
public:
    static TableStageDailyChallenge& Instance();
    std::string_view FileName() const override { return "DailyChallenggeTable_Stage"; }
    void OnInitialized() override { _stageDic = GroupBy(&DataStageDailyChallenge::stageType); }

    /// The stages of each type.
    const Groups& stageDic() const { return _stageDic; }
    /// The player level that opens a type; out of reach for an unknown one.
    int GetMinLevelByType(int stageType) const;

private:
    Groups _stageDic;
};

class DataTypeDailyChallenge : public BaseTableData {
public:
    uint32_t stageType = 0;
    std::string stageName;
    int32_t dailySweepCount = 0;
    Ints sweepCost; // of the first, second … paid sweep of a day

    static std::span<const Column> Columns()
    {
        using Row = DataTypeDailyChallenge;
        static const Column columns[] = { &Row::stageType, &Row::stageName, &Row::dailySweepCount, &Row::sweepCost };
        return columns;
    }
};

class TableTypeDailyChallenge : public BaseTableReader<DataTypeDailyChallenge> {
public:
    static TableTypeDailyChallenge& Instance();
    std::string_view FileName() const override { return "DailyChallenggeTable_Type"; }

    /// The price in diamonds of a day's paid sweep, counted from 0; negative numbers are free.
    int GetCostCount(int stageType, int count) const;
};
