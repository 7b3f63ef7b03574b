/*
 * Describes the rows of eleven shop tables and gives a reader for each. A Data class holds the
 * fields of one row and lists them in Columns(); the matching Table class hands that type to
 * BaseTableReader and names its table in FileName(), so the reading itself is left to the base.
 * Four of the row types also override OnReaded() to pass their goods to CheckAwardString. Callers
 * reach a table through Instance() and then use what the base offers or the few lookups added
 * here.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataAchieveShop : public BaseTableData {
public:
    uint32_t id = 0;
    std::string icon, name;
    int32_t rare = 0;
    std::string des;
    // Below 1 the decoration counts as owned by everybody: OwnedWith() adds its id without a
    // purchase. A row with 0 is included that way, a row with 1 isn't.
    int32_t unlockLevel = 0;
    Ints cost;
    float position = 0;
    Ints limits;

    static std::span<const Column> Columns()
    {
        using Row = DataAchieveShop;
        // The array is static because the returned span doesn't own its elements; an ordinary
        // local array would be gone once the function returns. The fields stand in the order of
        // their declaration. A new field has to be added here too, since declaring it alone
        // doesn't make it a column. The same holds for the other row types.
        static const Column columns[] = { &Row::id, &Row::icon, &Row::name, &Row::rare, &Row::des, &Row::unlockLevel,
            &Row::cost, &Row::position, &Row::limits };
        return columns;
    }
};

class TableAchieveShop : public BaseTableReader<DataAchieveShop> {
public:
    // Defined in the .cpp, which keeps Singleton out of this header.
    static TableAchieveShop& Instance();
    // The name is written out by hand and isn't derived from the class name, so renaming the class
    // must leave it alone.
    std::string_view FileName() const override { return "achievement_storeTable"; }
    /// The decoration that an object of the home screen shows; 0 when it is none.
    int GetDataIdByIcon(std::string_view icon) const;
    /// What somebody owns who has bought these: some decorations everybody has.
    Ints OwnedWith(const Ints& bought) const;
};

class DataCandyShop : public BaseTableData {
public:
    uint32_t id = 0;
    // HasHeadFrame() looks item_id up in TableItem and then asks for the head frame by that item's
    // itemId, so neither this row's id nor its price plays a part.
    int32_t item_id = 0, price = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataCandyShop;
        static const Column columns[] = { &Row::id, &Row::item_id, &Row::price };
        return columns;
    }
};

class TableCandyShop : public BaseTableReader<DataCandyShop> {
public:
    static TableCandyShop& Instance();
    std::string_view FileName() const override { return "CandyShopTable"; }
    /// Whether the player owns the head frame that a row sells.
    bool HasHeadFrame(int id) const;
};

class DataEventFestivalShop : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t group = 0;
    std::string itemName, icon;
    int32_t color = 0;
    std::string des;
    Ints itemDetail;
    int32_t uiCounts = 0, fee = 0, everyDayNumber = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEventFestivalShop;
        static const Column columns[] = { &Row::id, &Row::group, &Row::itemName, &Row::icon, &Row::color, &Row::des,
            &Row::itemDetail, &Row::uiCounts, &Row::fee, &Row::everyDayNumber };
        return columns;
    }
    // The goods are one flat list here, not a list of lists as in DataTreasureShop. The fee is a
    // plain number and isn't part of the check.
    void OnReaded() override { CheckAwardString(itemDetail); }
};

class TableEventFestivalShop : public BaseTableReader<DataEventFestivalShop> {
public:
    static TableEventFestivalShop& Instance();
    std::string_view FileName() const override { return "Event00_FestivalShop"; }
};

class DataTreasureShop : public BaseTableData {
public:
    uint32_t id = 0;
    // GetDataByTurn() picks a row by unlockId and turn together. Neither is enough alone, as one
    // unlockId can have a row for each of its turns.
    int32_t unlockId = 0, turn = 0, duration = 0;
    IntLists award;
    Ints cost;
    int32_t dayLimitCount = 0, turnLimitCount = 0, containerId = 0;
    std::string titleName, titleDraw;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureShop;
        static const Column columns[] = { &Row::id, &Row::unlockId, &Row::turn, &Row::duration, &Row::award, &Row::cost,
            &Row::dayLimitCount, &Row::turnLimitCount, &Row::containerId, &Row::titleName, &Row::titleDraw };
        return columns;
    }
    // Covers award alone; cost stays as it was read.
    void OnReaded() override { CheckAwardString(award); }
};

class TableTreasureShop : public BaseTableReader<DataTreasureShop> {
public:
    static TableTreasureShop& Instance();
    std::string_view FileName() const override { return "EventNew_LimitedSystemShop"; }
    // Scans the rows, as the caller knows the unlock and the turn but not the row id. Both must
    // match: with rows for (5, 1) and (5, 2), asking for 5 and 2 gives the second, while 5 and 3
    // gives an empty result that has to be tested before use. If a pair occurs twice, the first
    // row wins.
    Maybe<const DataTreasureShop> GetDataByTurn(int unlockId, int turn) const
    {
        return First([=](const DataTreasureShop& row) { return row.unlockId == unlockId && row.turn == turn; });
    }
};

class DataGVGShop : public BaseTableData {
public:
    uint32_t id = 0;
    Ints shopArr, priceArr, limitArr;

    static std::span<const Column> Columns()
    {
        using Row = DataGVGShop;
        static const Column columns[] = { &Row::id, &Row::shopArr, &Row::priceArr, &Row::limitArr };
        return columns;
    }
    void OnReaded() override
    {
        // Goods and price are both flat lists of integers and take the same path; limitArr is left
        // as it was read.
        CheckAwardString(shopArr);
        CheckAwardString(priceArr);
    }
};

class TableGVGShop : public BaseTableReader<DataGVGShop> {
public:
    static TableGVGShop& Instance();
    std::string_view FileName() const override { return "GVGTable_Shop"; }
};

class DataWeaponShop : public BaseTableData {
public:
    // Numbers the row of the shop. It is separate from itemId, so an item's id can't stand in for
    // it in a lookup by row.
    uint32_t shopId = 0;
    int32_t itemId = 0;
    Ints costArr, limits;

    static std::span<const Column> Columns()
    {
        using Row = DataWeaponShop;
        static const Column columns[] = { &Row::shopId, &Row::itemId, &Row::costArr, &Row::limits };
        return columns;
    }
};

class TableWeaponShop : public BaseTableReader<DataWeaponShop> {
public:
    static TableWeaponShop& Instance();
    std::string_view FileName() const override { return "LeadWeaponStore"; }
};

class DataPetsShopItem : public BaseTableData {
public:
    uint32_t id = 0;
    // Item_Name is an integer like the rest, not text, so it can't be shown as it is. With no list
    // among the fields, the row does nothing further in OnReaded().
    int32_t Item_Name = 0, Item_Include = 0, Item_Price = 0, PriceType = 0, Rate = 0, quantity = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPetsShopItem;
        static const Column columns[] = { &Row::id, &Row::Item_Name, &Row::Item_Include, &Row::Item_Price,
            &Row::PriceType, &Row::Rate, &Row::quantity };
        return columns;
    }
};

class TablePetsShopItem : public BaseTableReader<DataPetsShopItem> {
public:
    static TablePetsShopItem& Instance();
    std::string_view FileName() const override { return "petshopTable"; }
};

class DataRankShop : public BaseTableData {
public:
    uint32_t id = 0;
    // The price is a single number here, where DataWeaponShop and DataBadgeShop keep a list of
    // integers for the cost.
    int32_t itemType = 0, itemID = 0, counts = 0, price = 0, rate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRankShop;
        static const Column columns[]
            = { &Row::id, &Row::itemType, &Row::itemID, &Row::counts, &Row::price, &Row::rate };
        return columns;
    }
};

class TableRankShop : public BaseTableReader<DataRankShop> {
public:
    static TableRankShop& Instance();
    std::string_view FileName() const override { return "rankShopTable"; }
};

class DataBadgeShop : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t ItemID = 0;
    Ints Cost, Limit;

    static std::span<const Column> Columns()
    {
        using Row = DataBadgeShop;
        static const Column columns[] = { &Row::ID, &Row::ItemID, &Row::Cost, &Row::Limit };
        return columns;
    }
};

class TableBadgeShop : public BaseTableReader<DataBadgeShop> {
public:
    static TableBadgeShop& Instance();
    std::string_view FileName() const override { return "RunesShop"; }
};

class DataTestShop : public BaseTableData {
public:
    uint32_t Id = 0;
    // Everything except Id is kept as text, even the amounts and the weight. Code that needs a
    // number or a list from these fields has to parse it, and no check is made when the row is
    // read.
    std::string Item_ID, RestrictAmount, Consume, Quality, Weight, NeedChapter, Place;

    static std::span<const Column> Columns()
    {
        using Row = DataTestShop;
        static const Column columns[] = { &Row::Id, &Row::Item_ID, &Row::RestrictAmount, &Row::Consume, &Row::Quality,
            &Row::Weight, &Row::NeedChapter, &Row::Place };
        return columns;
    }
};

class TableTestShop : public BaseTableReader<DataTestShop> {
public:
    static TableTestShop& Instance();
    std::string_view FileName() const override { return "TestShopTable"; }
};

class DataGuildShop : public BaseTableData {
public:
    uint32_t id = 0;
    Ints packinfo;
    std::string name;
    int32_t quality_id = 0, price = 0, week_limite = 0, price_up = 0, limit_level = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildShop;
        static const Column columns[] = { &Row::id, &Row::packinfo, &Row::name, &Row::quality_id, &Row::price,
            &Row::week_limite, &Row::price_up, &Row::limit_level };
        return columns;
    }
    // Checks the goods of the pack; price and price_up are plain numbers and stay outside it.
    void OnReaded() override { CheckAwardString(packinfo); }
};

class TableGuildShop : public BaseTableReader<DataGuildShop> {
public:
    static TableGuildShop& Instance();
    std::string_view FileName() const override { return "UnionTable_Shop"; }
    // Hands out a view of the rows and not a copy, in the order of Values(). The span owns
    // nothing, so it mustn't be kept longer than the rows themselves.
    std::span<const DataGuildShop> getList() const { return Values(); }
};
