/*
 * Declares the rows and readers of the seven tables behind event 15. A row type names its members
 * in Columns, and six of the seven pass their award cells to CheckAwardString in OnReaded. The
 * readers add look-ups by type number and Group, which return a list of pointers to rows or a
 * Maybe that can be empty. The rows belong to the table, and callers only borrow them.
 */
#pragma once

#include "tables/BaseTableReader.h"

// A declaration is enough, since the type is used here only by reference.
class DataMainActivity;

// A `Group` that a look-up takes is that of the calendar entry that runs.

class DataEvent15_Chest : public BaseTableData {
public:
    uint32_t Id = 0;
    // TypeId and type are separate keys, and a chest look-up needs both to match. Mind the
    // argument order: getListByType takes type first, GetBigAward takes TypeId first, and the
    // compiler can't tell the two ints apart.
    int32_t TypeId = 0, type = 0;
    // Treated as an award in spite of its name, hence the call in OnReaded.
    Ints ChestId;
    // IsBig is more than a flag: GetBigAward accepts 1 and 3 and passes over other values.
    int32_t displayProbaility = 0, IsBig = 0;
    Strings Group;
    IntLists Rate;

    // The entries follow the members above, and a pointer carries no column name, so keep both in
    // the same order when a member is added.
    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_Chest;
        static const Column columns[] = { &Row::Id, &Row::TypeId, &Row::type, &Row::ChestId, &Row::displayProbaility,
            &Row::IsBig, &Row::Group, &Row::Rate };
        return columns;
    }
    void OnReaded() override { CheckAwardString(ChestId); }
};

class TableEvent15_Chest : public BaseTableReader<DataEvent15_Chest> {
public:
    static TableEvent15_Chest& Instance();
    std::string_view FileName() const override { return "event15_Chest"; }
    // No sort is applied, unlike in the gift lists; the list is empty when no row fits.
    std::vector<const DataEvent15_Chest*> getListByType(int type, int TypeId, const Strings& Group) const;
    /// The big prize of a pool; the table's first row when it has none.
    Maybe<const DataEvent15_Chest> GetBigAward(int TypeId, const Strings& Group, int type) const;
};

class DataEvent15_gift : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t type = 0;
    Ints price;
    float discount = 0;
    IntLists rewards;
    int32_t limitCount = 0;
    Strings Group;
    // getList sorts by priority in rising order, so 1 is shown before 2.
    int32_t heat = 0, priority = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_gift;
        static const Column columns[] = { &Row::Id, &Row::type, &Row::price, &Row::discount, &Row::rewards,
            &Row::limitCount, &Row::Group, &Row::heat, &Row::priority };
        return columns;
    }
    void OnReaded() override { CheckAwardString(rewards); }
};

class TableEvent15_gift : public BaseTableReader<DataEvent15_gift> {
public:
    static TableEvent15_gift& Instance();
    std::string_view FileName() const override { return "Event15_gift"; }
    /// In the order in which they are shown.
    std::vector<const DataEvent15_gift*> getList(int typeID, const Strings& Group) const;
};

class DataEvent15ShowGift : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TypeId = 0;
    Strings Group;
    int32_t otherTypeId = 0;
    std::string EventWeapon, EventWeaponBg;
    Ints EventWeaponLB1;
    int32_t EventWeaponLB2 = 0;
    Strings EventWeaponSP1;
    int32_t JumpId = 0, ItemId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15ShowGift;
        static const Column columns[]
            = { &Row::Id, &Row::TypeId, &Row::Group, &Row::otherTypeId, &Row::EventWeapon, &Row::EventWeaponBg,
                  &Row::EventWeaponLB1, &Row::EventWeaponLB2, &Row::EventWeaponSP1, &Row::JumpId, &Row::ItemId };
        return columns;
    }
};

class TableEvent15ShowGift : public BaseTableReader<DataEvent15ShowGift> {
public:
    static TableEvent15ShowGift& Instance();
    std::string_view FileName() const override { return "Event15_giftshow"; }
    // The first row that fits wins, so further rows for the same TypeId and group are never
    // reached. The result is empty when none fits.
    Maybe<const DataEvent15ShowGift> getConfig(int TypeId, const Strings& Group) const;
};

class DataEvent15_GiftPurchase : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t type = 0, price = 0;
    // A float here, while DataEvent15_GiftSuper keeps it as a whole number.
    float displayDiscount = 0;
    IntLists rewards;
    // A list here; the other two gift tables hold a single number.
    Ints limitCount;
    int32_t purchaseId = 0;
    std::string Title;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_GiftPurchase;
        static const Column columns[] = { &Row::Id, &Row::type, &Row::price, &Row::displayDiscount, &Row::rewards,
            &Row::limitCount, &Row::purchaseId, &Row::Title, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(rewards); }
};

class TableEvent15_GiftPurchase : public BaseTableReader<DataEvent15_GiftPurchase> {
public:
    static TableEvent15_GiftPurchase& Instance();
    std::string_view FileName() const override { return "Event15_gift_purchase"; }
    /// By their ids.
    std::vector<const DataEvent15_GiftPurchase*> getList(int type, const Strings& Group) const;
};

class DataEvent15_GiftSuper : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t type = 0, price = 0, displayDiscount = 0;
    IntLists rewards;
    int32_t limitCount = 0, purchaseId = 0;
    std::string UIID;
    Strings Group;
    std::string slogan;
    int32_t BigAwardId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_GiftSuper;
        static const Column columns[] = { &Row::Id, &Row::type, &Row::price, &Row::displayDiscount, &Row::rewards,
            &Row::limitCount, &Row::purchaseId, &Row::UIID, &Row::Group, &Row::slogan, &Row::BigAwardId };
        return columns;
    }
    void OnReaded() override { CheckAwardString(rewards); }
};

class TableEvent15_GiftSuper : public BaseTableReader<DataEvent15_GiftSuper> {
public:
    static TableEvent15_GiftSuper& Instance();
    std::string_view FileName() const override { return "Event15_gift_Super"; }
    /// By their ids.
    std::vector<const DataEvent15_GiftSuper*> getList(int type, const Strings& Group) const;
};

class DataEvent15_Mission : public BaseTableData {
public:
    uint32_t Id = 0;
    // RowsOfEvent reads TypeId and Group by these names, so a rename has to reach that template
    // too.
    int32_t TypeId = 0;
    IntLists EventType;
    int32_t Cycle = 0;
    std::string Des, Way, Icon;
    IntLists award;
    int32_t UI_Type = 0, Count = 0;
    // For rows that go by weeks, the second entry is the week; RowsOfEvent looks for the highest
    // one among the rows of the event.
    Strings Group;
    std::string title_icon, missionTypeDes;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_Mission;
        static const Column columns[] = { &Row::Id, &Row::TypeId, &Row::EventType, &Row::Cycle, &Row::Des, &Row::Way,
            &Row::Icon, &Row::award, &Row::UI_Type, &Row::Count, &Row::Group, &Row::title_icon, &Row::missionTypeDes };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableEvent15_Mission : public BaseTableReader<DataEvent15_Mission> {
public:
    static TableEvent15_Mission& Instance();
    std::string_view FileName() const override { return "Event15_Mission"; }
    /// The missions of a running event, by their ids.
    std::vector<const DataEvent15_Mission*> getList(int type, const DataMainActivity& activity) const;
};

class DataEvent15_shopshow : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TypeId = 0, PriceShow = 0;
    IntLists Reward;
    std::string EventBg;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_shopshow;
        static const Column columns[]
            = { &Row::Id, &Row::TypeId, &Row::PriceShow, &Row::Reward, &Row::EventBg, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Reward); }
};

class TableEvent15_shopshow : public BaseTableReader<DataEvent15_shopshow> {
public:
    static TableEvent15_shopshow& Instance();
    std::string_view FileName() const override { return "Event15_shopshow"; }
    // Takes the first fitting row. Unlike GetBigAward it has no fallback, so callers must handle
    // an empty result.
    Maybe<const DataEvent15_shopshow> GetConfig(int TypeID, const Strings& Group) const;
};
