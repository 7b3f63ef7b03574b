/*
 * Declares the tables of player benefits, the VIP shop and the VIP levels, each as a row type with
 * its list of fields and a reader with one shared instance. TablePlayerBenefits gathers its rows
 * by kind as it is initialized. The two VIP tables look levels up by number; TableVIP also finds a
 * level by experience, and TableVIPNew finds the level that grants more of a privilege. Their rows
 * look alike but differ in field types, so code for one doesn't simply fit the other.
 */
#pragma once

#include "core/player/PlayerEnums.h"
#include "tables/BaseTableReader.h"

class DataPlayerBenefits : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t PlayerCounts = 0;
    IntLists award;
    // Rows with the same Type form one benefit. StartMinutes counts for the whole benefit, and 0
    // means that this row leaves it as it is.
    int32_t StartMinutes = 0, Type = 0;
    // Like StartMinutes, taken over into the benefit only when positive.
    float extra = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPlayerBenefits;
        static const Column columns[]
            = { &Row::ID, &Row::PlayerCounts, &Row::award, &Row::StartMinutes, &Row::Type, &Row::extra };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

/// What a benefit pays, the more players have bought it.
struct TablePlayerBenefitsList {
    // Points to rows that the table holds, in the order of the table. The list doesn't own them,
    // so it is valid only as long as those rows are.
    std::vector<const DataPlayerBenefits*> TableData;
    // The last positive extra among the rows, or 0 if none has one.
    float Extra = 0;
    int32_t StartMinutes = 0;
};

class TablePlayerBenefits : public BaseTableReader<DataPlayerBenefits> {
public:
    static TablePlayerBenefits& Instance();
    std::string_view FileName() const override { return "EventNew_Weflare"; }
    void OnInitialized() override;

    using BaseTableReader::GetData;
    // Looks up by kind, not by row key. The using line above keeps the base class's GetData
    // visible, which this overload would otherwise hide.
    Maybe<const TablePlayerBenefitsList> GetData(PlayerBenefits benefits) const
    {
        return _tablePlayerBenefits.Find(static_cast<int32_t>(benefits));
    }

private:
    // Filled by OnInitialized; a kind without any row has no entry here.
    Dict<int32_t, TablePlayerBenefitsList> _tablePlayerBenefits; // by kind
};

// The fields stay as read, price included, since there is no OnReaded to adjust them.
class DataVIPShop : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name, icon, des;
    int32_t color = 0, price = 0, dailyLimit = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataVIPShop;
        static const Column columns[]
            = { &Row::id, &Row::name, &Row::icon, &Row::des, &Row::color, &Row::price, &Row::dailyLimit };
        return columns;
    }
};

class TableVIPShop : public BaseTableReader<DataVIPShop> {
public:
    static TableVIPShop& Instance();
    std::string_view FileName() const override { return "VIPShopTable"; }
};

class DataVIPShopTableBananaRate : public BaseTableData {
public:
    uint32_t ID = 0;
    // All of these are text, even Level, so they need converting before they can be compared or
    // multiplied.
    std::string Level, X_1, X_2, X_3, X_4, X_5, X_6, X_7;

    static std::span<const Column> Columns()
    {
        using Row = DataVIPShopTableBananaRate;
        static const Column columns[]
            = { &Row::ID, &Row::Level, &Row::X_1, &Row::X_2, &Row::X_3, &Row::X_4, &Row::X_5, &Row::X_6, &Row::X_7 };
        return columns;
    }
};

class TableVIPShopTableBananaRate : public BaseTableReader<DataVIPShopTableBananaRate> {
public:
    static TableVIPShopTableBananaRate& Instance();
    std::string_view FileName() const override { return "VIPShopTableBananaRate"; }
};

class DataVIP : public BaseTableData {
public:
    uint32_t id = 0;
    // LevelUpRecharge is the experience at which this level begins, not what is needed to leave
    // it. GetVIPDataByExp relies on it rising with level.
    int32_t level = 0, LevelUpRecharge = 0;
    std::string icon, iconLittle, dailyReward, spReward;
    int32_t price = 0, des1_id = 0, des2_id = 0, des3_id = 0, des4_id = 0, des5_id = 0, des6_id = 0, des7_id = 0,
            des8_id = 0, des9_id = 0, des10_id = 0;
    Ints value1;
    // The types vary from column to column: value1 is a list, value2 to value8 are fractions and
    // value9 to value13 whole numbers. The list in Columns must keep each field at its place.
    float value2 = 0, value3 = 0, value4 = 0, value5 = 0, value6 = 0, value7 = 0, value8 = 0;
    int32_t value9 = 0, value10 = 0, value11 = 0, value12 = 0, value13 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataVIP;
        static const Column columns[] = { &Row::id, &Row::level, &Row::LevelUpRecharge, &Row::icon, &Row::iconLittle,
            &Row::dailyReward, &Row::spReward, &Row::price, &Row::des1_id, &Row::des2_id, &Row::des3_id, &Row::des4_id,
            &Row::des5_id, &Row::des6_id, &Row::des7_id, &Row::des8_id, &Row::des9_id, &Row::des10_id, &Row::value1,
            &Row::value2, &Row::value3, &Row::value4, &Row::value5, &Row::value6, &Row::value7, &Row::value8,
            &Row::value9, &Row::value10, &Row::value11, &Row::value12, &Row::value13 };
        return columns;
    }
    void OnReaded() override { CheckAwardString(spReward); }
};

class TableVIP : public BaseTableReader<DataVIP> {
public:
    static TableVIP& Instance();
    std::string_view FileName() const override { return "VIPTable"; }
    // Turns the level into the row's key by adding 100, so level 3 is row 103. Use this instead of
    // GetData when you have a level.
    Maybe<const DataVIP> GetVIPData(int vipLevel) const;
    /// The level that an amount of VIP experience amounts to.
    Maybe<const DataVIP> GetVIPDataByExp(int vipExp) const;
};

// Not interchangeable with DataVIP: here price is a list, the des fields are text instead of
// numbers, and value1 is a single number instead of a list.
class DataVIPNew : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t level = 0, LevelUpRecharge = 0;
    std::string icon, iconLittle;
    int32_t ShowValue = 0;
    std::string Reward;
    Ints price;
    std::string des1_id, des2_id, des3_id, des4_id, des5_id, des6_id, des7_id, des8_id, des9_id, des10_id, des11_id,
        des12_id, des13_id, des14_id, des15_id, des16_id, des17_id;
    // The value fields hold what a level grants. TableVIPNew ties some of them to a purpose
    // through its methods, for instance value4 to the stage count.
    int32_t value1 = 0;
    // Being a float, this one can't be passed to LevelAbove or Most, which take pointers to
    // int32_t fields.
    float value2 = 0;
    int32_t value3 = 0, value4 = 0, value5 = 0, value6 = 0, value7 = 0, value8 = 0, value9 = 0, value10 = 0,
            value11 = 0, value12 = 0, value13 = 0, value14 = 0, value15 = 0, value16 = 0, value17 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataVIPNew;
        static const Column columns[] = { &Row::id, &Row::level, &Row::LevelUpRecharge, &Row::icon, &Row::iconLittle,
            &Row::ShowValue, &Row::Reward, &Row::price, &Row::des1_id, &Row::des2_id, &Row::des3_id, &Row::des4_id,
            &Row::des5_id, &Row::des6_id, &Row::des7_id, &Row::des8_id, &Row::des9_id, &Row::des10_id, &Row::des11_id,
            &Row::des12_id, &Row::des13_id, &Row::des14_id, &Row::des15_id, &Row::des16_id, &Row::des17_id,
            &Row::value1, &Row::value2, &Row::value3, &Row::value4, &Row::value5, &Row::value6, &Row::value7,
            &Row::value8, &Row::value9, &Row::value10, &Row::value11, &Row::value12, &Row::value13, &Row::value14,
            &Row::value15, &Row::value16, &Row::value17 };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Reward); }
};

class TableVIPNew : public BaseTableReader<DataVIPNew> {
public:
    static TableVIPNew& Instance();
    std::string_view FileName() const override { return "VIPTableNew"; }
    // Works out _maxLevel from the rows, so it has to run again whenever they change.
    void OnInitialized() override;

    // 0 for an empty table and before OnInitialized has run.
    int MaxLevel() const { return _maxLevel; }
    /// Nothing above the highest level.
    Maybe<const DataVIPNew> GetVIPData(int vipLevel) const;

    // The lowest level that grants more than the player has, or as much as asked for; 0 when none does.
    int GetMoreVitVipLevel(int curVitBuy) const { return LevelAbove(&DataVIPNew::value3, curVitBuy); }
    // With value4 at 1, 2, 2 and 5 for levels 0 to 3, a count of 2 gives level 3 and a count of 5
    // gives 0.
    int GetMoreStageCountVipLevel(int curStageCount) const { return LevelAbove(&DataVIPNew::value4, curStageCount); }
    int GetMore2veCountVipLevel(int curBuy) const { return LevelAbove(&DataVIPNew::value10, curBuy); }
    int GetTrialFreeSweepLevel(int curMaxSweep) const { return LevelAbove(&DataVIPNew::value8, curMaxSweep); }
    int GetMoreDailyChallengLevel(int curCount) const { return LevelAbove(&DataVIPNew::value14, curCount); }
    // Subtracting 1 turns "more than" into "at least": a count of 5 looks for a value12 above 4,
    // so a level that grants exactly 5 qualifies.
    int GetMoreSuperWeaponCallVipLevel(int count) const { return LevelAbove(&DataVIPNew::value12, count - 1); }
    int GetMoreHeroCallBuyCountVipLevel(int count) const { return LevelAbove(&DataVIPNew::value13, count - 1); }
    // Comparing with 0 finds the first level where the privilege is present at all. A result of 0
    // may also mean level 0 itself, because LevelAbove returns 0 when nothing matches.
    int GetRescueUnlockLevel() const { return LevelAbove(&DataVIPNew::value7, 0); }
    int GetMeleeResetFreeLevel() const { return LevelAbove(&DataVIPNew::value6, 0); }

    /// The most that any level grants.
    int GetMaxStageCountVipLevel() const { return Most(&DataVIPNew::value4); }
    int GetMaxDailyChallengCount() const { return Most(&DataVIPNew::value14); }

private:
    // The member pointer chooses the column, so a new privilege needs only a one-line method
    // above. The comparison is strict.
    int LevelAbove(int32_t DataVIPNew::* privilege, int value) const;
    // Returns the greatest number in the column, not the level that holds it, which goes for
    // GetMaxStageCountVipLevel too. It never falls below 0.
    int Most(int32_t DataVIPNew::* column) const;

    // Kept so that MaxLevel needn't scan the rows at each call.
    int _maxLevel = 0;
};
