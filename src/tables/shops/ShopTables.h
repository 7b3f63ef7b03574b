/*
 * Declares the shop's tables, each as a row type that lists its fields as member pointers and a
 * reader that names its table and gives out one shared instance. Rows with awards or money prices
 * finish them in OnReaded. Most readers add nothing to the lookups of their base class.
 * TableLimitShopNew also keeps an index by group, TableShopItem selects goods for a player and
 * describes skills, and TableShopExp turns experience into a level. Queries return const rows, so
 * callers can read the shared data but not change it.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/events/EventGroups.h"

class DataLimitShopNew : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t activeId = 0;
    IntLists awardList;
    int32_t rechargeId = 0, dayLimitCount = 0, turnLimitCount = 0, containerId = 0;
    Ints titleNameId;
    std::string titleBg;
    float originPrice = 0, disCount = 0;
    int32_t limitLevel = 0;
    bool heroType = false;
    int32_t giftNameId = 0, giftItemId = 0, giftHeroNameId = 0;
    std::string bannerIcon;
    // The reader files the row by these strings, through ByEditionNumber, so that it can be asked
    // for by an int.
    Strings group;
    int32_t Sort = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataLimitShopNew;
        // A field left out of this list has no column to be filled from and keeps its default.
        static const Column columns[] = { &Row::id, &Row::activeId, &Row::awardList, &Row::rechargeId,
            &Row::dayLimitCount, &Row::turnLimitCount, &Row::containerId, &Row::titleNameId, &Row::titleBg,
            &Row::originPrice, &Row::disCount, &Row::limitLevel, &Row::heroType, &Row::giftNameId, &Row::giftItemId,
            &Row::giftHeroNameId, &Row::bannerIcon, &Row::group, &Row::Sort };
        return columns;
    }
    // Runs on the finished row, because the check needs the award list already filled.
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableLimitShopNew : public BaseTableReader<DataLimitShopNew> {
public:
    static TableLimitShopNew& Instance();
    std::string_view FileName() const override { return "EventNew_LimitedShop"; }
    // Both group queries look only in this index, so they have nothing to find before this has
    // run. The assignment replaces the index as a whole, so nothing from an earlier initialization
    // remains in it.
    void OnInitialized() override { _shopDic = ByEditionNumber(*this, &DataLimitShopNew::group); }

    // The first row of the group, for callers that need just one; null when the group is unknown.
    Maybe<const DataLimitShopNew> GetDataByGroup(int group) const;
    // The whole group, where GetDataByGroup gives only its first row.
    std::vector<const DataLimitShopNew*> GetDataListByGroup(int group) const { return _shopDic.Get(group); }

private:
    // Leads from a group number to rows that the table itself holds. It must be rebuilt whenever
    // those rows are replaced.
    Editions<int32_t, DataLimitShopNew> _shopDic;
};

// Has no OnReaded of its own, so cost is not multiplied by MONEY_RATE here, unlike a money price
// in DataShopItem.
class DataTimeLimit : public BaseTableData {
public:
    uint32_t id = 0;
    std::string icon;
    int32_t name_id = 0, dis_id = 0, cost = 0, content_dis_id = 0, content_dis_id2 = 0, unlock_day = 0,
            duration_day = 0, cycle = 0, display_vip_level = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTimeLimit;
        static const Column columns[]
            = { &Row::id, &Row::icon, &Row::name_id, &Row::dis_id, &Row::cost, &Row::content_dis_id,
                  &Row::content_dis_id2, &Row::unlock_day, &Row::duration_day, &Row::cycle, &Row::display_vip_level };
        return columns;
    }
};

class TableTimeLimit : public BaseTableReader<DataTimeLimit> {
public:
    static TableTimeLimit& Instance();
    // Easy to mix up with its neighbours: TableLimitShopNew reads EventNew_LimitedShop and
    // TableTimeLimitShop reads timeLimitShopTable.
    std::string_view FileName() const override { return "LimitShopTable"; }
};

class DataShopDailyItem : public BaseTableData {
public:
    uint32_t ID = 0;
    // A list in spite of its singular name. OnReaded passes it to CheckAwardString as a whole, as
    // other rows do with their awards.
    Ints ItemID;
    // Price stays as read: this row's OnReaded deals with ItemID only.
    int32_t DailyLimit = 0, Price = 0, Discount = 0;
    std::string Icon;
    int32_t vip = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataShopDailyItem;
        static const Column columns[]
            = { &Row::ID, &Row::ItemID, &Row::DailyLimit, &Row::Price, &Row::Discount, &Row::Icon, &Row::vip };
        return columns;
    }
    void OnReaded() override { CheckAwardString(ItemID); }
};

class TableShopDailyItem : public BaseTableReader<DataShopDailyItem> {
public:
    static TableShopDailyItem& Instance();
    std::string_view FileName() const override { return "ShopDailyItemTable"; }
};

// One article of the shop. Animals, boards and other goods share this row type, and type_id tells
// them apart.
class DataShopItem : public BaseTableData {
public:
    uint32_t id = 0;
    // Lookups match type_id and item_id together, so two types may use the same item_id without
    // being confused. For animals and boards item_id is also what ownership is checked by.
    int32_t type_id = 0, item_id = 0, name_id = 0, b_infinite = 0;
    Strings icon;
    int32_t des_id = 0;
    Ints number;
    // pricetype decides whether OnReaded multiplies price by MONEY_RATE. Code that reads price
    // afterwards must not scale it again.
    int32_t price = 0, pricetype = 0;
    // Left as read, whatever the types say: OnReaded touches only price.
    Ints unlock_price, unlock_price_type;
    // unlock_level is the shop level from which the article is on sale, and -1 keeps it off sale
    // at every level. details2_id leads to the text that Getdetails2Str fills in.
    int32_t unlock_level = 0, details1_id = 0, details2_id = 0;
    bool canTry = false;

    static std::span<const Column> Columns()
    {
        using Row = DataShopItem;
        static const Column columns[] = { &Row::id, &Row::type_id, &Row::item_id, &Row::name_id, &Row::b_infinite,
            &Row::icon, &Row::des_id, &Row::number, &Row::price, &Row::pricetype, &Row::unlock_price,
            &Row::unlock_price_type, &Row::unlock_level, &Row::details1_id, &Row::details2_id, &Row::canTry };
        return columns;
    }
    // Relies on pricetype being filled already, since it decides there whether to scale the price.
    void OnReaded() override;
};

class TableShopItem : public BaseTableReader<DataShopItem> {
public:
    static TableShopItem& Instance();
    std::string_view FileName() const override { return "shopItemsTable"; }
    /// The shop's row of an animal (type 2), a board (type 3) or other goods.
    Maybe<const DataShopItem> GetDataBuyTypeAndID(int type, int id) const;
    // Returns the id of the shop's row, not of the article; 0 when no row has this type and id.
    int GetShopIDByItemID(int id, int type) const;
    /// The goods of a tab; type 4 shares its tab with type 5.
    std::vector<const DataShopItem*> GetShopItemsByType(int nType) const;

    // Animals and boards. Type 0 stands for both.

    /// What a player of this level may buy. VIP players may buy early, and what the player owns is always listed.
    std::vector<const DataShopItem*> GetShopItemsByGrade(int nLevel, int type) const;
    /// What such a player can't buy yet.
    std::vector<const DataShopItem*> GetShopItemsUnable(int nLevel, int type) const;
    // Only what unlocks at exactly this level, such as the news to show on reaching it. Neither
    // ownership nor VIP status matters, so a level between two unlocks gives no rows.
    std::vector<const DataShopItem*> GetCertainShopItemsByShopLevel(int nLevel) const;
    /// The next level at which something is unlocked; the highest number when nothing is left.
    int GetClosestUnlockLevel(int nLevel) const;

    /// The description of a unit's skill with its numbers at this level and star. `atkOrRopeSta` and `bodyOrStickSta`
    /// are what the unit's equipment adds to attack and body.
    static std::string Getdetails2Str(
        const DataShopItem& item, int level, int star, float atkOrRopeSta, float bodyOrStickSta);
};

class DataShopExp : public BaseTableData {
public:
    uint32_t id = 0;
    // upgrade_exp is a running total, not the amount for one level: GetCurrentShopLevel compares
    // it with all the experience gained. Its values must therefore rise from row to row.
    int32_t level = 0, next_level = 0, upgrade_exp = 0, daily_exp = 0;
    bool show_button = false;

    static std::span<const Column> Columns()
    {
        using Row = DataShopExp;
        static const Column columns[]
            = { &Row::id, &Row::level, &Row::next_level, &Row::upgrade_exp, &Row::daily_exp, &Row::show_button };
        return columns;
    }
};

class TableShopExp : public BaseTableReader<DataShopExp> {
public:
    static TableShopExp& Instance();
    // The table's name differs from the class's. This string is what the reader reports, so
    // renaming the class must not change it.
    std::string_view FileName() const override { return "ShopLevelTable"; }
    /// The level that a total experience amounts to; 0 past the end of the table.
    int GetCurrentShopLevel(int exp) const;
};

// Carries a single level for each id. The field is spelled unluck_level, and that spelling is what
// callers have to use.
class DataShopUnlock : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t unluck_level = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataShopUnlock;
        static const Column columns[] = { &Row::id, &Row::unluck_level };
        return columns;
    }
};

class TableShopUnlock : public BaseTableReader<DataShopUnlock> {
public:
    static TableShopUnlock& Instance();
    std::string_view FileName() const override { return "ShopPlaceTable"; }
};

// Follows the price rule of DataShopItem, though the field is spelled priceType here and pricetype
// there.
class DataShopRandom : public BaseTableData {
public:
    uint32_t id = 0;
    std::string item_pic, item_pic_L;
    int32_t name_id = 0;
    std::string des;
    int32_t intor = 0, type = 0;
    Ints include;
    // Where priceType is money, price already includes MONEY_RATE once the row has been read.
    int32_t price = 0, priceType = 0, rarity = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataShopRandom;
        static const Column columns[] = { &Row::id, &Row::item_pic, &Row::item_pic_L, &Row::name_id, &Row::des,
            &Row::intor, &Row::type, &Row::include, &Row::price, &Row::priceType, &Row::rarity };
        return columns;
    }
    void OnReaded() override;
};

class TableShopRandom : public BaseTableReader<DataShopRandom> {
public:
    static TableShopRandom& Instance();
    std::string_view FileName() const override { return "ShopRandomTable"; }
};

// Holds two prices, each with a type of its own: price_1 goes with price_type_1 and price_2 with
// price_type_2. There is no OnReaded, so both stay as the table gives them.
class DataUpgradeShopItem : public BaseTableData {
public:
    uint32_t index_id = 0;
    int32_t type_id = 0, item_id = 0, buy_times = 0, price_1 = 0, price_type_1 = 0, price_2 = 0, price_type_2 = 0,
            max_buy_times = 0, level_request = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUpgradeShopItem;
        static const Column columns[] = { &Row::index_id, &Row::type_id, &Row::item_id, &Row::buy_times, &Row::price_1,
            &Row::price_type_1, &Row::price_2, &Row::price_type_2, &Row::max_buy_times, &Row::level_request };
        return columns;
    }
};

class TableUpgradeShopItem : public BaseTableReader<DataUpgradeShopItem> {
public:
    static TableUpgradeShopItem& Instance();
    std::string_view FileName() const override { return "tableShopUpgrade"; }
};

// Apart from Id, the fields are text, Price and Item_Id included. Code that wants to calculate
// with them has to convert them first.
class DataTimeLimitShop : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Name_Id, Type, Item_Id, Icon, Price, Show_In_Shop, Item_Table_Id;

    static std::span<const Column> Columns()
    {
        using Row = DataTimeLimitShop;
        static const Column columns[] = { &Row::Id, &Row::Name_Id, &Row::Type, &Row::Item_Id, &Row::Icon, &Row::Price,
            &Row::Show_In_Shop, &Row::Item_Table_Id };
        return columns;
    }
};

class TableTimeLimitShop : public BaseTableReader<DataTimeLimitShop> {
public:
    static TableTimeLimitShop& Instance();
    std::string_view FileName() const override { return "timeLimitShopTable"; }
};
