/*
 * Describes the tables for activities, their time plan and parameters, and notifications. Each row
 * class gives its column order in `Columns`, and its reader adds the file name to what
 * `BaseTableReader` does. Nothing is converted or indexed after reading, so text columns stay text
 * and callers interpret them.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataMainActivity : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TempleteId = 0, TypeId = 0, StartIndex = 0, EndIndex = 0, EventTimeType = 0, unlockLevel = 0,
            eventParam = 0;
    Ints EventStartTime;
    int32_t continueDays = 0, Sort = 0;
    std::string Desc;
    Ints bolckParam;
    Strings ServerChannel, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataMainActivity;
        /* Follows the file's column order, which the compiler can't check: `StartIndex` and
           `EndIndex` have the same type, so exchanging them would go unnoticed until the values
           are used. */
        static const Column columns[] = { &Row::Id, &Row::TempleteId, &Row::TypeId, &Row::StartIndex, &Row::EndIndex,
            &Row::EventTimeType, &Row::unlockLevel, &Row::eventParam, &Row::EventStartTime, &Row::continueDays,
            &Row::Sort, &Row::Desc, &Row::bolckParam, &Row::ServerChannel, &Row::Group };
        return columns;
    }
};

class TableMainActivity : public BaseTableReader<DataMainActivity> {
public:
    static TableMainActivity& Instance();
    std::string_view FileName() const override { return "ActivityTable"; }
};

class DataActivityTimePlan : public BaseTableData {
public:
    uint32_t ID = 0;
    /* `Position` and the others are kept as raw text. A row that wants them parsed would do so in
       `OnReaded`, where the helpers of `BaseTableData` are within reach. */
    std::string Icon, AchievementLV_Unlock, Consume, Position;

    static std::span<const Column> Columns()
    {
        using Row = DataActivityTimePlan;
        static const Column columns[]
            = { &Row::ID, &Row::Icon, &Row::AchievementLV_Unlock, &Row::Consume, &Row::Position };
        return columns;
    }
};

class TableActivityTimePlan : public BaseTableReader<DataActivityTimePlan> {
public:
    static TableActivityTimePlan& Instance();
    std::string_view FileName() const override { return "ActivityTimePlan"; }
};

class DataActiviyParams : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Text here, whereas `DataMainActivity::TypeId` is an `int32_t`: comparing the two needs a
       conversion. */
    std::string TypeId, Title, Value;

    static std::span<const Column> Columns()
    {
        using Row = DataActiviyParams;
        static const Column columns[] = { &Row::ID, &Row::TypeId, &Row::Title, &Row::Value };
        return columns;
    }
};

class TableActiviyParams : public BaseTableReader<DataActiviyParams> {
public:
    static TableActiviyParams& Instance();
    std::string_view FileName() const override { return "ActiviyParamsTable"; }
};

class DataNotification : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t content_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataNotification;
        static const Column columns[] = { &Row::id, &Row::content_id };
        return columns;
    }
};

class TableNotification : public BaseTableReader<DataNotification> {
public:
    static TableNotification& Instance();
    std::string_view FileName() const override { return "notificationTable"; }
};
