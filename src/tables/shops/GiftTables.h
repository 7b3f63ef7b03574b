/*
 * Describes the rows of the gift, bag and offer tables and the readers that hand them out. Where a
 * row needs more than its columns, OnReaded scales money amounts, passes awards through
 * CheckAwardString or derives a group key. Two readers choose by the player's level,
 * TableSaleGiftBag and TableOpenServerGift, and the latter also needs OnInitialized to have built
 * its index. The remaining readers add little or nothing to their base, so the rules for their
 * data lie in the row types.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/GroupedTable.h"
#include "tables/events/EventGroups.h"

class DataSaleGiftBag : public BaseTableData {
public:
    // Carries the kind in its hundreds, so 203 is a weekly bag and the number can't be chosen
    // freely.
    uint32_t id = 0;
    // Lowest and highest level, both included; the lowest is waived for some bags with hero call
    // tickets. A bag with fewer than two entries is never offered by GetListByType.
    Ints levelLimit;
    // Id of the bag that has to be bought first. IsHaveRequestData looks for it only among bags of
    // the kind it is given.
    int32_t request = 0;
    IntLists rewardList;
    // GetListByType doesn't apply sortIndex, so a caller that needs this order has to sort the
    // result itself.
    int32_t price = 0, limitBuyNum = 0, sortIndex = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataSaleGiftBag;
        static const Column columns[] = { &Row::id, &Row::levelLimit, &Row::request, &Row::rewardList, &Row::price,
            &Row::limitBuyNum, &Row::sortIndex };
        return columns;
    }
    void OnReaded() override { CheckAwardString(rewardList); }
};

// Is given the player's level as an argument, but asks the player's state for the hero call, so
// its answer can change while the level stays the same.
class TableSaleGiftBag : public BaseTableReader<DataSaleGiftBag> {
public:
    static TableSaleGiftBag& Instance();
    std::string_view FileName() const override { return "DailyWeeklyGift"; }
    /// The bags of a kind (1 daily, 2 weekly, 3 monthly) that a player of this level is offered.
    std::vector<const DataSaleGiftBag*> GetListByType(int type, int level) const;
    /// Whether a bag of this kind is offered only after the bag `id` was bought.
    bool IsHaveRequestData(int type, int id) const;
};

class DataTrialWeekGift : public BaseTableData {
public:
    uint32_t id = 0;
    Ints giftAward;
    int32_t rechargeId = 0;
    std::string giftName;

    static std::span<const Column> Columns()
    {
        using Row = DataTrialWeekGift;
        static const Column columns[] = { &Row::id, &Row::giftAward, &Row::rechargeId, &Row::giftName };
        return columns;
    }
};

class TableTrialWeekGift : public BaseTableReader<DataTrialWeekGift> {
public:
    static TableTrialWeekGift& Instance();
    std::string_view FileName() const override { return "Event13_Weekend"; }
};

class DataOpenServerGift : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t activeType = 0;
    IntLists awardList;
    int32_t rechargeId = 0, dayLimitCount = 0, turnLimitCount = 0;
    // A list of texts, while the lookups take a number: ByEditionNumber builds the numeric keys of
    // _shopDic from it.
    Strings Group;
    float originPrice = 0, disCount = 0;
    // Lowest player level for the gift. GetDataListByGroup leaves out gifts above the player's
    // level; GetDataByGroup doesn't look at it.
    int32_t limitLevel = 0;
    bool heroType = false;
    int32_t giftNameId = 0, giftItemId = 0, giftHeroNameId = 0, GiftTap = 0;
    Ints GiftTitle;

    static std::span<const Column> Columns()
    {
        using Row = DataOpenServerGift;
        static const Column columns[] = { &Row::id, &Row::activeType, &Row::awardList, &Row::rechargeId,
            &Row::dayLimitCount, &Row::turnLimitCount, &Row::Group, &Row::originPrice, &Row::disCount, &Row::limitLevel,
            &Row::heroType, &Row::giftNameId, &Row::giftItemId, &Row::giftHeroNameId, &Row::GiftTap, &Row::GiftTitle };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableOpenServerGift : public BaseTableReader<DataOpenServerGift> {
public:
    static TableOpenServerGift& Instance();
    std::string_view FileName() const override { return "EventSeries_KaiFuTeHui"; }
    // Both lookups read only _shopDic, so they find nothing before this has run.
    void OnInitialized() override { _shopDic = ByEditionNumber(*this, &DataOpenServerGift::Group); }

    Maybe<const DataOpenServerGift> GetDataByGroup(int group) const;
    /// What the player's level reaches.
    std::vector<const DataOpenServerGift*> GetDataListByGroup(int group) const;

private:
    // Holds the gifts of a group whatever their level. The level is applied at each call, so a
    // player who rises sees new gifts without the index being made again.
    Editions<int32_t, DataOpenServerGift> _shopDic;
};

class DataGift : public BaseTableData {
public:
    uint32_t id = 0;
    // counts is an amount of money when Des_id is the money text, and OnReaded scales it then;
    // item_id isn't asked.
    int32_t item_id = 0, name_id = 0, Des_id = 0, counts = 0, rate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGift;
        static const Column columns[]
            = { &Row::id, &Row::item_id, &Row::name_id, &Row::Des_id, &Row::counts, &Row::rate };
        return columns;
    }
    void OnReaded() override;
};

class TableGift : public BaseTableReader<DataGift> {
public:
    static TableGift& Instance();
    std::string_view FileName() const override { return "giftTable"; }
};

class DataGroupGift : public BaseTableData {
public:
    uint32_t id = 0;
    // OnReaded multiplies awardBanana in place by MONEY_RATE, so the value in memory differs from
    // the table's, and a second run on the same row would scale it again. price stays as read.
    int32_t GropeNeed = 0, price = 0, awardBanana = 0;
    // Five columns rather than one list of lists; a sixth would have to be added in Columns() and
    // in the loop of OnReaded too.
    Ints item1, item2, item3, item4, item5;

    static std::span<const Column> Columns()
    {
        using Row = DataGroupGift;
        static const Column columns[] = { &Row::id, &Row::GropeNeed, &Row::price, &Row::awardBanana, &Row::item1,
            &Row::item2, &Row::item3, &Row::item4, &Row::item5 };
        return columns;
    }
    void OnReaded() override;
};

class TableGroupGift : public BaseTableReader<DataGroupGift> {
public:
    static TableGroupGift& Instance();
    std::string_view FileName() const override { return "GroupGiftTable"; }
};

class DataHeroStarGift : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t needStar = 0;
    std::string award;

    static std::span<const Column> Columns()
    {
        using Row = DataHeroStarGift;
        static const Column columns[] = { &Row::id, &Row::needStar, &Row::award };
        return columns;
    }
    // The award is text in this row, so CheckAwardString is called on a string where the other
    // rows hand it number lists.
    void OnReaded() override { CheckAwardString(award); }
};

class TableHeroStarGift : public BaseTableReader<DataHeroStarGift> {
public:
    static TableHeroStarGift& Instance();
    std::string_view FileName() const override { return "HeroStarGift"; }
};

class DataPropgift : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Gift_ID, Item_ID, Quantity, Rate;

    static std::span<const Column> Columns()
    {
        using Row = DataPropgift;
        static const Column columns[] = { &Row::Id, &Row::Gift_ID, &Row::Item_ID, &Row::Quantity, &Row::Rate };
        return columns;
    }
};

class TablePropgift : public BaseTableReader<DataPropgift> {
public:
    static TablePropgift& Instance();
    std::string_view FileName() const override { return "propgiftTable"; }
};

class DataSelectableGift : public BaseTableData {
public:
    uint32_t ID = 0;
    // Decides how Items is read: 1 and 2 are plain awards, 3 is awards with a count between two
    // bounds, and OnReaded leaves other types alone.
    int32_t Type = 0;
    // For type 3 an entry has its item in place 0 and the bounds in places 2 and 3: in
    // {kMoneyItem, 1, 5, 10} the 5 and the 10 are multiplied by MONEY_RATE and the 1 is left.
    IntLists Items;

    static std::span<const Column> Columns()
    {
        using Row = DataSelectableGift;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::Items };
        return columns;
    }
    void OnReaded() override;
};

class TableSelectableGift : public BaseTableReader<DataSelectableGift> {
public:
    static TableSelectableGift& Instance();
    std::string_view FileName() const override { return "SelectGiftTable"; }
};

class DataPopGiftItem : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Type = 0;
    Ints ItemType;
    int32_t Multiple = 0;
    Ints Level;
    int32_t CD = 0, Price = 0;
    IntLists Rewards;
    std::string Title, Des;
    int32_t RechargeID = 0, NextMultiple = 0;
    IntLists NextRewards;

    static std::span<const Column> Columns()
    {
        using Row = DataPopGiftItem;
        static const Column columns[]
            = { &Row::ID, &Row::Type, &Row::ItemType, &Row::Multiple, &Row::Level, &Row::CD, &Row::Price, &Row::Rewards,
                  &Row::Title, &Row::Des, &Row::RechargeID, &Row::NextMultiple, &Row::NextRewards };
        return columns;
    }
    // Worked out in OnReaded from Type and ItemType, not read from the table, so it isn't in
    // Columns() and is 0 until then.
    int32_t Group = 0; // offers of one group replace each other

    void OnReaded() override;
    // Tests the first entry as well, since a list that holds one empty entry has a size of 1 but
    // no award.
    bool HasNextAward() const { return !NextRewards.empty() && !NextRewards[0].empty(); }
};

class TablePopGiftItem : public BaseTableReader<DataPopGiftItem> {
public:
    static TablePopGiftItem& Instance();
    std::string_view FileName() const override { return "ShopDiscountTable"; }
};

class DataStaticGift : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t seconds = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStaticGift;
        static const Column columns[] = { &Row::id, &Row::seconds };
        return columns;
    }
};

class TableStaticGift : public BaseTableReader<DataStaticGift> {
public:
    static TableStaticGift& Instance();
    std::string_view FileName() const override { return "staticGiftTable"; }
};

class DataSuperGift : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t PurchaseID = 0;
    std::string Name, Desc;
    int32_t Price = 0;
    Ints LimitNum;
    // The four slots of TableSuperGift::Get, from Award as slot 0 to Award4 as slot 3. A fifth
    // needs the array and the bound in Get changed together, beside Columns() and OnReaded.
    IntLists Award, Award2, Award3, Award4;
    int32_t GroupID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataSuperGift;
        static const Column columns[] = { &Row::Id, &Row::PurchaseID, &Row::Name, &Row::Desc, &Row::Price,
            &Row::LimitNum, &Row::Award, &Row::Award2, &Row::Award3, &Row::Award4, &Row::GroupID };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(Award);
        CheckAwardString(Award2);
        CheckAwardString(Award3);
        CheckAwardString(Award4);
    }
};

// Rests on GroupedTable, unlike the other readers here, which derive from BaseTableReader
// directly. Its Get works on the row it is given without any lookup, and a slot outside the range
// gives an empty result.
class TableSuperGift : public GroupedTable<DataSuperGift> {
public:
    static TableSuperGift& Instance();
    std::string_view FileName() const override { return "SuperGiftTable"; }
    /// The awards of a slot, 0 to 3.
    static Maybe<const IntLists> Get(const DataSuperGift& data, int slot);
};
