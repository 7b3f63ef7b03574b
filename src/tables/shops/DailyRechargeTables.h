/*
 * Describes the rows and readers of the tables for recharge events, rebates and daily discounts.
 * Where a row type overrides OnReaded, it passes its award column through CheckAwardString. Two
 * readers build an index by group in OnInitialized and can't answer before that; the others go
 * through their rows on each call or add no lookup of their own. How long an event still runs
 * isn't in these rows but comes from the event calendar.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/events/EventGroups.h"

class DataEvent04_MonthCard : public BaseTableData {
public:
    uint32_t ID = 0;
    // Award is plain text here, while the other row types of this header hold theirs as numbers,
    // so code that handles those can't take this one.
    std::string Card_Name, Recharge, Award;

    // Only the members listed here are tied to columns; a member left out keeps its initial value
    // unless other code sets it.
    static std::span<const Column> Columns()
    {
        using Row = DataEvent04_MonthCard;
        static const Column columns[] = { &Row::ID, &Row::Card_Name, &Row::Recharge, &Row::Award };
        return columns;
    }
};

class TableEvent04_MonthCard : public BaseTableReader<DataEvent04_MonthCard> {
public:
    static TableEvent04_MonthCard& Instance();
    std::string_view FileName() const override { return "Event04_MonthCardTable"; }
};

class DataEvent11_DailyFirstRecharge : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Progress = 0;
    IntLists RewardString;
    // GetDataByGroup goes by Group; TypeId plays no part in it.
    int32_t TypeId = 0, Group = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent11_DailyFirstRecharge;
        static const Column columns[] = { &Row::ID, &Row::Progress, &Row::RewardString, &Row::TypeId, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(RewardString); }
};

class TableEvent11_DailyFirstRecharge : public BaseTableReader<DataEvent11_DailyFirstRecharge> {
public:
    static TableEvent11_DailyFirstRecharge& Instance();
    std::string_view FileName() const override { return "Event11_DailyFirstRechargeTable"; }
    // Takes the first row whose Group matches, so of several rows in a group the later ones are
    // never returned here. A group without rows gives an empty result.
    Maybe<const DataEvent11_DailyFirstRecharge> GetDataByGroup(int group) const
    {
        return First([=](const DataEvent11_DailyFirstRecharge& row) { return row.Group == group; });
    }
};

class DataDailyRecharge : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t rechargeId = 0;
    IntLists award;
    int32_t TypeId = 0;
    // A list, so one row can carry several entries; ByEdition reads it to build _dic.
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataDailyRecharge;
        static const Column columns[] = { &Row::id, &Row::rechargeId, &Row::award, &Row::TypeId, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableDailyRecharge : public BaseTableReader<DataDailyRecharge> {
public:
    static TableDailyRecharge& Instance();
    std::string_view FileName() const override { return "Event11_DailyRechargeTable"; }
    // Has to run before GetListByGroup can find anything, since _dic starts out empty and is
    // filled nowhere else.
    void OnInitialized() override { _dic = ByEdition(*this, &DataDailyRecharge::Group); }

    // The group has to be given in the form of the keys that ByEdition makes; the row's own Group
    // column is a list and isn't compared with the argument here.
    std::vector<const DataDailyRecharge*> GetListByGroup(std::string_view group) const { return _dic.Get(group); }

private:
    Editions<std::string, DataDailyRecharge> _dic;
};

class DataEvent11_DailyRechargeTableNew : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t RechargeID = 0;
    IntLists RewardString;
    int32_t TypeId = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent11_DailyRechargeTableNew;
        static const Column columns[] = { &Row::ID, &Row::RechargeID, &Row::RewardString, &Row::TypeId, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(RewardString); }
};

class TableEvent11_DailyRechargeTableNew : public BaseTableReader<DataEvent11_DailyRechargeTableNew> {
public:
    static TableEvent11_DailyRechargeTableNew& Instance();
    std::string_view FileName() const override { return "Event11_DailyRechargeTableNew"; }
    void OnInitialized() override { _dic = ByEdition(*this, &DataEvent11_DailyRechargeTableNew::Group); }

    std::vector<const DataEvent11_DailyRechargeTableNew*> GetListByGroup(std::string_view group) const
    {
        return _dic.Get(group);
    }

private:
    // Kept apart from the index in TableDailyRecharge: the same group text can lead to different
    // rows in the two tables.
    Editions<std::string, DataEvent11_DailyRechargeTableNew> _dic;
};

class DataKaiFuLeiChong : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Recharge = 0;
    IntLists Reward;
    std::string FR_Bg, FR_Line_2;
    int32_t LB_NameID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataKaiFuLeiChong;
        static const Column columns[]
            = { &Row::ID, &Row::Recharge, &Row::Reward, &Row::FR_Bg, &Row::FR_Line_2, &Row::LB_NameID };
        return columns;
    }
};

class TableKaiFuLeiChong : public BaseTableReader<DataKaiFuLeiChong> {
public:
    static TableKaiFuLeiChong& Instance();
    std::string_view FileName() const override { return "Event20_KaiFuLeiChong"; }
};

class DataEventAddUp : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t need = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataEventAddUp;
        static const Column columns[] = { &Row::id, &Row::need, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableEventAddUp : public BaseTableReader<DataEventAddUp> {
public:
    static TableEventAddUp& Instance();
    std::string_view FileName() const override { return "EventNew_EventAddup"; }
};

class DataDailyDiscount : public BaseTableData {
public:
    uint32_t id = 0;
    // Compared for equality in GetByDay, so a day without a row of its own has no offer; nothing
    // falls back on an earlier day.
    int32_t day = 0;
    // A flat list of numbers, where the other numeric award columns are lists of lists; OnReaded
    // hands it to CheckAwardString in that form.
    Ints item;
    // vip_level decides between the two offers of a day in GetByDay: 0 is for everybody, 1 or more
    // for VIP players. price is a column of its own and isn't worked out here from original_price
    // and discount.
    int32_t original_price = 0, discount = 0, price = 0, vip_level = 0, daily_count = 0, limit_count = 0;
    FloatLists rate_rand;

    static std::span<const Column> Columns()
    {
        using Row = DataDailyDiscount;
        static const Column columns[] = { &Row::id, &Row::day, &Row::item, &Row::original_price, &Row::discount,
            &Row::price, &Row::vip_level, &Row::daily_count, &Row::limit_count, &Row::rate_rand };
        return columns;
    }
    void OnReaded() override { CheckAwardString(item); }
};

class TableDailyDiscount : public BaseTableReader<DataDailyDiscount> {
public:
    static TableDailyDiscount& Instance();
    std::string_view FileName() const override { return "EventNew_MeiRiZheKou"; }
    /// The day's offer for everybody and the one for VIP players.
    std::array<Maybe<const DataDailyDiscount>, 2> GetByDay(int day) const;
};

class DataRmbDiamondReback : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t need = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataRmbDiamondReback;
        static const Column columns[] = { &Row::id, &Row::need, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableRmbDiamondReback : public BaseTableReader<DataRmbDiamondReback> {
public:
    static TableRmbDiamondReback& Instance();
    std::string_view FileName() const override { return "EventSeries_DiamondCost"; }
};

class DataMeiRiChongZhi : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t need = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataMeiRiChongZhi;
        static const Column columns[] = { &Row::id, &Row::need, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

// The one reader here that can tell its event's time, and it gets this from TableMainActivity
// rather than from its rows.
class TableMeiRiChongZhi : public BaseTableReader<DataMeiRiChongZhi> {
public:
    static TableMeiRiChongZhi& Instance();
    std::string_view FileName() const override { return "EventSeries_MeiRiChongZhi"; }
    /// Seconds until the event ends, -1 when it doesn't run.
    static int GetEventRestTime();
};

class DataTianTianFanLi : public BaseTableData {
public:
    uint32_t id = 0;
    // Not used by GetDataList, which gives all days of a group together; code that wants a single
    // day has to look at this itself.
    int32_t day = 0;
    IntLists award;
    int32_t group = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTianTianFanLi;
        static const Column columns[] = { &Row::id, &Row::day, &Row::award, &Row::group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableTianTianFanLi : public BaseTableReader<DataTianTianFanLi> {
public:
    static TableTianTianFanLi& Instance();
    std::string_view FileName() const override { return "EventSeries_TianTianFanLi"; }
    // Makes a new vector on each call, empty when no row has the group. Its pointers lead to rows
    // that belong to the table, so the caller mustn't delete them.
    std::vector<const DataTianTianFanLi*> GetDataList(int group) const
    {
        return Where([=](const DataTianTianFanLi& row) { return row.group == group; });
    }
};
