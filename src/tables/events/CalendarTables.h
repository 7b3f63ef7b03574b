#pragma once

#include "base/DateTime.h"
#include "core/Manager.h"
#include "tables/BaseTableReader.h"
#include "tables/events/EEventType.h"

#include <array>
#include <optional>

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
        static const Column columns[] = { &Row::Id, &Row::TempleteId, &Row::TypeId, &Row::StartIndex, &Row::EndIndex,
            &Row::EventTimeType, &Row::unlockLevel, &Row::eventParam, &Row::EventStartTime, &Row::continueDays,
            &Row::Sort, &Row::Desc, &Row::bolckParam, &Row::ServerChannel, &Row::Group };
        return columns;
    }
};

/// The activity calendar: which events run, for this server and this player, and how long. Ask it as often as you like,
/// every second too.
class TableMainActivity : public BaseTableReader<DataMainActivity> {
public:
    static TableMainActivity& Instance();
    std::string_view FileName() const override { return "ActivityTable"; }
    void OnInitialized() override;

    struct Event {
        Maybe<const DataMainActivity> data; // the entry that runs
        DateTime start; // of that entry. When none runs, of the last one for this server: for countdowns to it
        DateTime end; // the minimum when none runs
    };
    Event GetCurEvent(int type) const;
    Event GetCurEvent(int type, DateTime time) const;
    Maybe<const DataMainActivity> GetCurData(int type) const { return GetCurEvent(type).data; }
    Maybe<const DataMainActivity> GetCurData(int type, DateTime time) const { return GetCurEvent(type, time).data; }
    DateTime GetCurEventStartTime(int type) const { return GetCurEvent(type).start; }
    DateTime GetCurEventEndTime(int type) const { return GetCurEvent(type).end; }
    /// Whole seconds until the event ends, -1 when it doesn't run.
    int GetRestTime_Sec(int type) const;

    /// A ranked event counts as running for some more time, in which its results are shown.
    Maybe<const DataMainActivity> GetCurRankData(int type) const;
    int GetRankRestTime_Sec(int type) const;
    /// That time in seconds.
    static double GetPowerRankDelayTime(int type);

    /// When one entry starts or has started; the minimum for one that never runs here.
    DateTime GetEventStartTime(const DataMainActivity& data) const;
    int GetRestTime_Sec(const DataMainActivity& checkData) const;

    std::vector<const DataMainActivity*> GetEventDataListByType(int type) const { return _typeDic.Get(type); }
    /// The rankings by power. Unless their dates are fixed, these events end at midnight, not when the game's day does.
    static constexpr std::array<int32_t, 5> EventType0024List = { EEventType::BookPower, EEventType::PropPower,
        EEventType::StarPower, EEventType::WeaponPower, EEventType::BeastPower };
    /// Whether an entry isn't meant for this server block.
    static bool CheckSkipByBlockId(const Ints& bolckParam);

private:
    struct Entry {
        const DataMainActivity* row;
        DateTime start, end;
    };
    /// The entries of one type that this server has. Which of them are open is worked out again only when one begins or
    /// ends.
    struct Plan {
        std::vector<Entry> entries, open; // in file order
        DateTime from, until; // while `open` holds
    };
    /// What start times depend on besides the table.
    struct Basis {
        DateTime serverOpening;
        int64_t registration = 0;
        int32_t block = 0;
        bool operator==(const Basis&) const = default;
    };
    /// Events as such, or with the time in which their results are shown.
    enum Span { Running, Ranked };

    Event Find(Span span, int type, DateTime time) const;
    Plan MakePlan(Span span, int type) const;
    static Entry MakeEntry(const DataMainActivity& row, double delay);
    static void Refresh(Plan& plan, DateTime time);

    Groups _typeDic;
    mutable Basis _basis;
    mutable std::array<Dict<int32_t, Plan>, 2> _plans; // by span and type
};

/// A calendar entry that runs, as a record of its own.
struct DataEventActive {
    explicit DataEventActive(const DataMainActivity& data);

    uint32_t id;
    int32_t openType;
    Ints starTime;
    int32_t eventType, eventParam, continueDays, unlockLevel;
    Ints bolckParam;
    Strings Group;
};

/// The calendar for those who keep the entry.
class TableEventActive : public Singleton<TableEventActive> {
public:
    std::optional<DataEventActive> GetCurData(int type) const;
    std::optional<DataEventActive> GetCurData(int type, DateTime time) const;
    int GetRestTime_Sec(int type) const { return TableMainActivity::Instance().GetRestTime_Sec(type); }
    DateTime GetCurEventStartTime(int type) const { return TableMainActivity::Instance().GetCurEventStartTime(type); }
    DateTime GetCurEventEndTime(int type) const { return TableMainActivity::Instance().GetCurEventEndTime(type); }
};

class DataActivityTimePlan : public BaseTableData {
public:
    uint32_t ID = 0;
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
