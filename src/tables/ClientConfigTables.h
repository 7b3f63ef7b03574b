#pragma once

#include "tables/BaseTableReader.h"

class DataClientConfig : public BaseTableData {
public:
    uint32_t id = 0;
    std::string value;

    static std::span<const Column> Columns()
    {
        using Row = DataClientConfig;
        static const Column columns[] = { &Row::id, &Row::value };
        return columns;
    }
};

class TableClientConfig : public BaseTableReader<DataClientConfig> {
public:
    static TableClientConfig& Instance();
    std::string_view FileName() const override { return "clientConfigTable"; }
};

class DataExp : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t level = 0, next_level = 0;
    int64_t upgrade_exp = 0;
    bool show_button = false;
    float line_len = 0;
    int32_t power = 0, max_exp_per_day = 0;
    Ints pvpExp, mission_award_exp, mission_active_exp;
    int64_t Upgrade_Exp2 = 0, Upgrade_Exp3 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataExp;
        static const Column columns[] = { &Row::id, &Row::level, &Row::next_level, &Row::upgrade_exp, &Row::show_button,
            &Row::line_len, &Row::power, &Row::max_exp_per_day, &Row::pvpExp, &Row::mission_award_exp,
            &Row::mission_active_exp, &Row::Upgrade_Exp2, &Row::Upgrade_Exp3 };
        return columns;
    }
};

/// How far a player's level has come.
struct LevelProgress {
    int64_t gained = 0; // since the level was reached; above the span while the next one isn't told yet
    int64_t span = 0; // 0 at the last level

    float Share() const; // 0 to 1
    /// "20 / 100"
    std::string Text() const;
};

class TableExp : public BaseTableReader<DataExp> {
public:
    static TableExp& Instance();
    std::string_view FileName() const override { return "expTable"; }
    /// The total experience at which the row's level is left, by the curve that the player is on.
    static int64_t GetUpgradeExp(const DataExp& data);
    int64_t GetUpgradeExpOfLevel(int level) const; // 0 for a level without a row
    LevelProgress ProgressAt(int level, int64_t exp) const;
    /// The level that a total experience amounts to; 0 past the end of the table.
    int GetCurrentLevel(int64_t exp) const;
};

class DataUnlockLevel : public BaseTableData {
public:
    uint32_t id = 0;
    std::string funcName;
    int32_t unlockType = 0, unlockParam = 0;
    std::string unlock_des, icon;
    int32_t intorId = 0;
    IntLists resourceList;
    std::string smallIcon;

    static std::span<const Column> Columns()
    {
        using Row = DataUnlockLevel;
        static const Column columns[] = { &Row::id, &Row::funcName, &Row::unlockType, &Row::unlockParam,
            &Row::unlock_des, &Row::icon, &Row::intorId, &Row::resourceList, &Row::smallIcon };
        return columns;
    }
    void OnReaded() override { CheckAwardString(resourceList); }
};

class TableUnlockLevel : public BaseTableReader<DataUnlockLevel> {
public:
    static TableUnlockLevel& Instance();
    std::string_view FileName() const override { return "tableUnlockLevel"; }
    /// Whether the player may use a function, an `UnLockType`.
    bool IsUnLock(int id) const;
    std::string GetUnlockTitleName(int type) const;
    std::string GetUnlockBigSpriteName(int type) const;
    /// What opens with the player's level, lowest first.
    std::vector<const DataUnlockLevel*> GetLevelList() const;
    /// The first one above this level.
    Maybe<const DataUnlockLevel> GetNextLevelData(int level) const;
    /// At most `count` of them, from this level on.
    std::vector<const DataUnlockLevel*> GetLatelyList(int latelyLevel, int count) const;
};

class DataUnlockFunctionConfig : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string UnlockName;
    Strings CondType;
    int32_t Section = 0, Des = 0;
    std::string Icon, IconSuit, ScreenShot;
    int32_t TaskId1 = 0;
    std::string TaskDes1;
    IntLists paramList1;
    int32_t JumpTo1 = 0, TaskId2 = 0;
    std::string TaskDes2;
    IntLists paramList2;
    int32_t JumpTo2 = 0, TaskId3 = 0;
    std::string TaskDes3;
    IntLists paramList3;
    int32_t JumpTo3 = 0;
    IntLists Award;

    static std::span<const Column> Columns()
    {
        using Row = DataUnlockFunctionConfig;
        static const Column columns[] = { &Row::Id, &Row::UnlockName, &Row::CondType, &Row::Section, &Row::Des,
            &Row::Icon, &Row::IconSuit, &Row::ScreenShot, &Row::TaskId1, &Row::TaskDes1, &Row::paramList1,
            &Row::JumpTo1, &Row::TaskId2, &Row::TaskDes2, &Row::paramList2, &Row::JumpTo2, &Row::TaskId3,
            &Row::TaskDes3, &Row::paramList3, &Row::JumpTo3, &Row::Award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

/// One of the small tasks that come with a handbook entry.
struct UnlockTask {
    int32_t Id = 0;
    int32_t FunctionId = 0; // the entry
    IntLists ParamLst;
    int32_t JumpTo = 0;
};

class TableUnlockFunctionConfig : public BaseTableReader<DataUnlockFunctionConfig> {
public:
    static TableUnlockFunctionConfig& Instance();
    std::string_view FileName() const override { return "UnLockhandbook"; }
    void OnInitialized() override;

    Maybe<const UnlockTask> GetConfig(int TaskId) const { return _UnlockTaskDict.Find(TaskId); }

private:
    Dict<int32_t, UnlockTask> _UnlockTaskDict;
};
