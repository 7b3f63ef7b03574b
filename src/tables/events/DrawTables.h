/*
 * Describes the rows of six event tables and the readers that load them. A row type lists its
 * members in Columns, the reader names its table in FileName, and OnReaded lets a row put its
 * award cells through CheckAwardString. Two readers also derive data in OnInitialized: prize pools
 * by number, and the ids of the main prizes. Their getters only return what was built there, so
 * they have nothing to give before it has run.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/events/EventGroups.h"

class DataEvent02_FruitGather : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Series_Name, Item_Need, Item_Award, Limit;

    // An entry is a bare member pointer without a column name, so its place in the list matters:
    // add a new member here as well as above, in the matching position. The array is static
    // because the returned span doesn't own it.
    static std::span<const Column> Columns()
    {
        using Row = DataEvent02_FruitGather;
        static const Column columns[] = { &Row::ID, &Row::Series_Name, &Row::Item_Need, &Row::Item_Award, &Row::Limit };
        return columns;
    }
};

class TableEvent02_FruitGather : public BaseTableReader<DataEvent02_FruitGather> {
public:
    static TableEvent02_FruitGather& Instance();
    std::string_view FileName() const override { return "Event02_FruitGatherTable"; }
};

class DataEvent14_qiribipingRank : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Type, Typedes, RangeMin, RangeMax, Value;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent14_qiribipingRank;
        static const Column columns[]
            = { &Row::Id, &Row::Type, &Row::Typedes, &Row::RangeMin, &Row::RangeMax, &Row::Value };
        return columns;
    }
};

class TableEvent14_qiribipingRank : public BaseTableReader<DataEvent14_qiribipingRank> {
public:
    static TableEvent14_qiribipingRank& Instance();
    std::string_view FileName() const override { return "event14_qiribipingRank"; }
};

class DataZhanXing : public BaseTableData {
public:
    uint32_t ID = 0;
    Ints Rewards;
    int32_t Type = 0, EventID = 0;
    // The second entry is the number of the pool, as in {"ParamCondition", "3"} for pool 3.
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataZhanXing;
        static const Column columns[] = { &Row::ID, &Row::Rewards, &Row::Type, &Row::EventID, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Rewards); }
};

class TableZhanXing : public BaseTableReader<DataZhanXing> {
public:
    static TableZhanXing& Instance();
    std::string_view FileName() const override { return "Event18_StarChest"; }
    // A row whose Group has no number in second place joins no pool and is noted as an error
    // instead.
    void OnInitialized() override { _tables = ByEditionNumber(*this, &DataZhanXing::Group); }

    /// A pool of prizes.
    std::vector<const DataZhanXing*> GetGroup(int group) const { return _tables.Get(group); }

private:
    // Points into the rows of the table, so it has to be rebuilt whenever they are replaced.
    Editions<int32_t, DataZhanXing> _tables;
};

class DataScratchCard : public BaseTableData {
public:
    uint32_t id = 0;
    IntLists commonList, superList;
    std::string total5, total10, total15, spriteId;
    int32_t bigAwardId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataScratchCard;
        static const Column columns[] = { &Row::id, &Row::commonList, &Row::superList, &Row::total5, &Row::total10,
            &Row::total15, &Row::spriteId, &Row::bigAwardId };
        return columns;
    }
    // Both prize lists and the three totals hold awards; spriteId and bigAwardId are left as read.
    void OnReaded() override
    {
        CheckAwardString(commonList);
        CheckAwardString(superList);
        CheckAwardString(total5);
        CheckAwardString(total10);
        CheckAwardString(total15);
    }
};

class TableScratchCard : public BaseTableReader<DataScratchCard> {
public:
    static TableScratchCard& Instance();
    std::string_view FileName() const override { return "EventNew_GuaGuaLe"; }
    /// The award text for 5 (1), 10 (2) or 15 (3) scratched cards.
    std::string GetTotalData(int id, int subID) const;
};

class DataEvent_FreeBox : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Event_ID, Reward;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent_FreeBox;
        static const Column columns[] = { &Row::ID, &Row::Event_ID, &Row::Reward };
        return columns;
    }
};

class TableEvent_FreeBox : public BaseTableReader<DataEvent_FreeBox> {
public:
    static TableEvent_FreeBox& Instance();
    std::string_view FileName() const override { return "Event_FreeBox"; }
};

class DataEventXunBao : public BaseTableData {
public:
    uint32_t id = 0;
    // The first number identifies the item; ProtectedItems uses that one alone.
    Ints items;
    // 1 marks a main prize; OnInitialized passes over rows with other values.
    int32_t main = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEventXunBao;
        static const Column columns[] = { &Row::id, &Row::items, &Row::main };
        return columns;
    }
    void OnReaded() override { CheckAwardString(items); }
};

class TableEventXunBao : public BaseTableReader<DataEventXunBao> {
public:
    static TableEventXunBao& Instance();
    std::string_view FileName() const override { return "LeadWeaponChest"; }
    void OnInitialized() override;

    /// The items of the main prizes, each once.
    const Ints& ProtectedItems() const { return _protectedItems; }

private:
    // Kept in the order of the rows. ProtectedItems returns a reference to it, so a new run of
    // OnInitialized changes what a caller holds.
    Ints _protectedItems;
};
