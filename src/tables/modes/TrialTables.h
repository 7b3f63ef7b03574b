/*
 * Holds the tables of the trial tower: its floors, the gifts for passing levels and the goods of
 * its shop. The row types pass their awards, goods and prices to CheckAwardString in OnReaded().
 * The shop's reader also groups its rows by type in OnInitialized(), so the groups are there only
 * after that step. Floors and shop meet in needTrial, which is compared with a current trial id.
 */
#pragma once

#include "tables/BaseTableReader.h"

/// A floor of the tower.
class DataTrial : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t next_id = 0;
    std::string chapter, icon, illustration;
    int32_t background_ID = 0;
    std::string name;
    Floats special_rules; // BattleSpecialType, parameter
    std::string specialName, rules_des;
    IntLists sweepAward, award; // for each idle day, for passing
    // GetMatchNumberByPower() compares power_value with the player's power; an equal value still
    // counts as a match.
    int32_t monster_ID = 0, equip_ID = 0, time = 0, power_value = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTrial;
        static const Column columns[] = { &Row::id, &Row::next_id, &Row::chapter, &Row::icon, &Row::illustration,
            &Row::background_ID, &Row::name, &Row::special_rules, &Row::specialName, &Row::rules_des, &Row::sweepAward,
            &Row::award, &Row::monster_ID, &Row::equip_ID, &Row::time, &Row::power_value };
        return columns;
    }
    void OnReaded() override
    {
        // Both are lists of lists, one for passing the floor and one for the idle days, and each
        // needs its own call.
        CheckAwardString(award);
        CheckAwardString(sweepAward);
    }
};

class TableTrial : public BaseTableReader<DataTrial> {
public:
    static TableTrial& Instance();
    std::string_view FileName() const override { return "trialTable"; }

    /// The highest floor that this power matches, 0 for none.
    int GetMatchNumberByPower(int power) const;
};

class DataTrialGift : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t passLevel = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataTrialGift;
        static const Column columns[] = { &Row::id, &Row::passLevel, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableTrialGift : public BaseTableReader<DataTrialGift> {
public:
    static TableTrialGift& Instance();
    std::string_view FileName() const override { return "TrialTowerGiftTable"; }
};

class DataTrialShop : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0, typeName = 0;
    Ints shopArr, priceArr, limitArr;
    // The goods count as still ahead while needTrial is greater than the current trial id; at an
    // equal id they no longer do.
    int32_t needTrial = 0, discount = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTrialShop;
        static const Column columns[] = { &Row::id, &Row::type, &Row::typeName, &Row::shopArr, &Row::priceArr,
            &Row::limitArr, &Row::needTrial, &Row::discount };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(shopArr);
        CheckAwardString(priceArr);
    }
};

class TableTrialShop : public BaseTableReader<DataTrialShop> {
public:
    static TableTrialShop& Instance();
    std::string_view FileName() const override { return "TrialTowerShopTable"; }
    // Grouping once here spares callers a scan for each tab. The assignment replaces the earlier
    // groups, so running it again doesn't add rows twice.
    void OnInitialized() override { _shopTypeDic = GroupBy(&DataTrialShop::type); }

    /// The goods of each tab, in the order of the tabs.
    const Groups& shopTypeDic() const { return _shopTypeDic; }
    /// The next floor that brings new goods, 0 for none.
    int GetNextUnlockTrialId(int curTrialId) const;

private:
    // Derived from the rows, so it has to be built again whenever they change.
    Groups _shopTypeDic;
};
