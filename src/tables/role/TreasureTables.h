/*
 * Declares the data behind treasures: their levels, stars and pieces, and the skills they carry. A
 * treasure's number ties the tables together: it is typeId in the level and star rows and an entry
 * of weaponList in the skill rows. The readers with groups fill them in OnInitialized(), so group
 * lookups depend on that step. The groups hold pointers to the rows, which must stay in place
 * while the groups are used.
 */
#pragma once

#include "settings/GameDefines.h"
#include "tables/BaseTableReader.h"

class DataTreasureSkill : public BaseTableData {
public:
    uint32_t id = 0;
    // typeId is the skill and is shared by its rows; GetDataByLevel() returns the first of them
    // with the wanted level.
    int32_t typeId = 0, quality = 0, level = 0, nameId = 0, des_1_id = 0, des_2_id = 0;
    std::string icon;
    // GetMinSkillLevel() reads this list from the skill's first row alone, so that row decides
    // which treasures are compared.
    Ints weaponList;
    int32_t cost = 0;
    Floats skillParam;
    bool isActiveSkill = false;
    int32_t skillPower = 0, ShowInList = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureSkill;
        static const Column columns[] = { &Row::id, &Row::typeId, &Row::quality, &Row::level, &Row::nameId,
            &Row::des_1_id, &Row::des_2_id, &Row::icon, &Row::weaponList, &Row::cost, &Row::skillParam,
            &Row::isActiveSkill, &Row::skillPower, &Row::ShowInList };
        return columns;
    }
    // Changes the cost in place, so a second call on the same row would multiply it again.
    void OnReaded() override { cost *= GameDefines::MONEY_RATE; }
};

/// What a treasure's skill does in battle.
struct TreasureSkillParam {
    // GetParamData() fills the members by position from the first four numbers of skillParam, so
    // their order must follow the data.
    int type = 0;
    int group = 0;
    float value = 0;
    int duration = 0;
};

class TableTreasureSkill : public BaseTableReader<DataTreasureSkill> {
public:
    static TableTreasureSkill& Instance();
    std::string_view FileName() const override { return "LeadSkill"; }
    void OnInitialized() override;

    /// The skill rows of a treasure.
    std::vector<const DataTreasureSkill*> GetDataByWeapon(int typeID) const { return _weaponDic.Get(typeID); }
    /// The first row of a skill.
    Maybe<const DataTreasureSkill> GetDataBySkill(int typeID) const;
    Maybe<const DataTreasureSkill> GetDataByLevel(int typeID, int level) const;
    /// The lowest start level among the treasures that carry the skill; -1 when none does.
    int GetMinSkillLevel(int skillID) const;
    int GetMaxSkillLevel(int skillID) const;
    /// By row id. What the row doesn't say is 0.
    TreasureSkillParam GetParamData(int id) const;

private:
    Groups _typeDic; // by skill
    Groups _weaponDic; // by treasure
};

class DataTreasureLevel : public BaseTableData {
public:
    uint32_t id = 0;
    // activeLevel is read from a treasure's first row as its start level, while the highest level
    // and the sloganId come from the last row.
    int32_t typeId = 0, sloganId = 0, level = 0, costSelfCount = 0, otherCost = 0, activeLevel = 0;
    FloatLists attribute;
    // GetNextAttribute2() compares the entry at index 1; a row with fewer than two entries counts
    // as having no value.
    Floats attribute2;
    // The highest star that this level allows. It must not fall from level to level, since
    // GetMaxStar() reads it off the last row.
    int32_t maxStar = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureLevel;
        static const Column columns[] = { &Row::id, &Row::typeId, &Row::sloganId, &Row::level, &Row::costSelfCount,
            &Row::otherCost, &Row::activeLevel, &Row::attribute, &Row::attribute2, &Row::maxStar };
        return columns;
    }
};

class TableTreasureLevel : public BaseTableReader<DataTreasureLevel> {
public:
    static TableTreasureLevel& Instance();
    std::string_view FileName() const override { return "LeadWeaponLv"; }
    void OnInitialized() override { _dic = GroupBy(&DataTreasureLevel::typeId); }

    // `typeid_` is a treasure.
    /// The level that a treasure starts with.
    int GetInitLevel(int typeid_) const;
    // 1 for an unknown treasure, as with GetInitLevel(), whereas GetMaxStar() and
    // GetWeaponNameId() give 0.
    int GetMaxLevel(int typeid_) const;
    int GetMaxStar(int typeid_) const;
    int GetWeaponNameId(int typeid_) const;
    /// The first level that allows a star; -1 when none does.
    int GetUpStarNeedLevel(int typeid_, int star) const;
    Maybe<const DataTreasureLevel> GetDataByLevel(int typeid_, int level) const;
    /// The level at which the extra attribute next grows.
    Maybe<const DataTreasureLevel> GetNextAttribute2(const DataTreasureLevel& cur) const;

private:
    Maybe<const DataTreasureLevel> LastRow(int typeid_) const;

    Groups _dic; // by treasure, lowest level first
};

class DataTreasurePiece : public BaseTableData {
public:
    // The item id is the key: GetMinComposeCount() passes it to GetData() and gives 0 when no row
    // has it.
    uint32_t id = 0;
    int32_t composeCost = 0, composeItemId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasurePiece;
        static const Column columns[] = { &Row::id, &Row::composeCost, &Row::composeItemId };
        return columns;
    }
};

class TableTreasurePiece : public BaseTableReader<DataTreasurePiece> {
public:
    static TableTreasurePiece& Instance();
    std::string_view FileName() const override { return "LeadWeaponPiece"; }
    int GetMinComposeCount(int itemId) const;
};

class DataTreasureStar : public BaseTableData {
public:
    uint32_t id = 0;
    // GetDataByStar() takes the first row that matches both numbers, so a pair should occur once.
    int32_t typeId = 0, star = 0;
    Ints upProgressCost, attribute1;
    int32_t upStarCost = 0;
    float attribute2 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureStar;
        static const Column columns[] = { &Row::id, &Row::typeId, &Row::star, &Row::upProgressCost, &Row::attribute1,
            &Row::upStarCost, &Row::attribute2 };
        return columns;
    }
};

class TableTreasureStar : public BaseTableReader<DataTreasureStar> {
public:
    static TableTreasureStar& Instance();
    std::string_view FileName() const override { return "LeadWeaponStar"; }
    void OnInitialized() override { _dic = GroupBy(&DataTreasureStar::typeId); }

    Maybe<const DataTreasureStar> GetDataByStar(int typeID, int star) const;
    // Compares the rows instead of taking the last one, so the star rows may stand in another
    // order, unlike the level rows. 0 when the treasure has none.
    int GetMaxStar(int typeID) const;

private:
    Groups _dic; // by treasure
};
