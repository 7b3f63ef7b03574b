/*
 * Declares the row and reader types of five event tables. A row type lists its fields in
 * Columns(), and its OnReaded() passes the reward column through CheckAwardString; the matching
 * reader names its table file and offers the look-ups. The readers of events 09 and 12 also keep
 * an index that OnInitialized() builds from the rows, so GetRewards() and GetDatas() have nothing
 * to give until that has run.
 */
#pragma once

#include "tables/BaseTableReader.h"

// The declaration is enough here, as the type is only used by reference; code that reads its
// members needs the full definition.
class DataMainActivity;

// A `Group` that a look-up takes is that of the calendar entry that runs.

class DataEvent09 : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Price = 0;
    IntLists Rewards;
    // HeroID stays text: GetHeroID() takes a row to show a hero only if this parses as a whole
    // number.
    std::string HeroID, Des, HeroPicture;
    int32_t MinDisplayPurchase = 0;
    // One text that must equal the key exactly; the chest, mail and exchange rows hold a list of
    // groups instead.
    std::string Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent09;
        static const Column columns[] = { &Row::ID, &Row::Price, &Row::Rewards, &Row::HeroID, &Row::Des,
            &Row::HeroPicture, &Row::MinDisplayPurchase, &Row::Group };
        // The span only points at the array, so the array has to be static to outlive the call.
        return columns;
    }
    void OnReaded() override { CheckAwardString(Rewards); }
};

class TableEvent09 : public BaseTableReader<DataEvent09> {
public:
    static TableEvent09& Instance();
    std::string_view FileName() const override { return "Event09_TotalRechargeTable"; }
    void OnInitialized() override;

    /// The rewards by edition of the event, then by row id.
    const Dict<std::string, Dict<uint32_t, IntLists>>& GetRewards() const { return _rewards; }
    /// The first reward of an edition that shows a hero.
    Maybe<const DataEvent09> GetHeroID(std::string_view group) const;

private:
    // Filled only by OnInitialized(). GetRewards() hands out a reference to this very object, so a
    // holder of it sees the index emptied and refilled if that runs again.
    Dict<std::string, Dict<uint32_t, IntLists>> _rewards;
};

class DataEvent12 : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Type = 0, Serial = 0, NeedType = 0, NeedCount = 0;
    IntLists RewardIDs;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent12;
        static const Column columns[]
            = { &Row::ID, &Row::Type, &Row::Serial, &Row::NeedType, &Row::NeedCount, &Row::RewardIDs };
        return columns;
    }
    void OnReaded() override { CheckAwardString(RewardIDs); }
};

class TableEvent12 : public BaseTableReader<DataEvent12> {
public:
    static TableEvent12& Instance();
    std::string_view FileName() const override { return "Event12_Collecting"; }
    // The assignment replaces the whole index, so a repeated run leaves no old groups behind.
    void OnInitialized() override { _groups = GroupBy(&DataEvent12::Type); }

    std::vector<const DataEvent12*> GetDatas(int type) const { return _groups.Get(type); }

private:
    Groups _groups;
};

class DataEvent16Chest : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TypeId = 0, ChestType = 0;
    IntLists award;
    int32_t Probaility = 0, quality = 0;
    StringLists Display;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent16Chest;
        static const Column columns[] = { &Row::Id, &Row::TypeId, &Row::ChestType, &Row::award, &Row::Probaility,
            &Row::quality, &Row::Display, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableEvent16Chest : public BaseTableReader<DataEvent16Chest> {
public:
    static TableEvent16Chest& Instance();
    std::string_view FileName() const override { return "Event16_xianshiyingxiongChest"; }
    std::vector<const DataEvent16Chest*> GetListByQuality(int quality, int TypeId, const Strings& Group) const;
    /// The first row of a kind of chest, which says how it is shown.
    Maybe<const DataEvent16Chest> GetListByDisplay(int chestType, int TypeId, const Strings& Group) const;
    // Each kind found here can be passed to GetListByDisplay() with the same type id and Group to
    // get a row of it; note that the kind comes first there.
    std::vector<int> GetChestTypeList(int typeId, const Strings& Group) const;
};

class DataEvent16Mail : public BaseTableData {
public:
    uint32_t Id = 0;
    // Two separate filters: GetListByType() takes the first as TypeId and the second as subtype.
    int32_t TypeId = 0, Type = 0;
    Ints Rank, award;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent16Mail;
        static const Column columns[] = { &Row::Id, &Row::TypeId, &Row::Type, &Row::Rank, &Row::award, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableEvent16Mail : public BaseTableReader<DataEvent16Mail> {
public:
    static TableEvent16Mail& Instance();
    std::string_view FileName() const override { return "Event16_xianshiyingxiongmail"; }
    std::vector<const DataEvent16Mail*> GetListByType(int TypeId, int subtype, const Strings& Group) const;
};

class DataEvent19Exchange : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TypeId = 0;
    Ints Cost;
    int32_t DesId = 0;
    IntLists AwardList;
    int32_t LimitCount = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent19Exchange;
        static const Column columns[]
            = { &Row::Id, &Row::TypeId, &Row::Cost, &Row::DesId, &Row::AwardList, &Row::LimitCount, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(AwardList); }
};

class TableEvent19Exchange : public BaseTableReader<DataEvent19Exchange> {
public:
    static TableEvent19Exchange& Instance();
    std::string_view FileName() const override { return "EventNew_FenShou"; }
    // Takes the whole activity rather than its Group, and leaves the choice of rows to
    // RowsOfEvent().
    std::vector<const DataEvent19Exchange*> GetListByTypeIdAndGroup(int typeId, const DataMainActivity& activity) const;
};
