/*
 * Describes the rows and readers of the equipment, suit, attribute, piece and gem tables. Each
 * Data class holds one row with defaulted fields and names its columns through Columns(), and each
 * Table class pairs that row type with a table name and adds lookups where plain access by id is
 * not enough. The suit row also derives a set of ids from its columns in OnReaded. Lookups hand
 * out Maybe values, pointers or references to rows the reader holds, so treat them as views and
 * not as data to own.
 */
#pragma once

#include "tables/BaseTableReader.h"

#include <set>

class DataEquipment : public BaseTableData {
public:
    uint32_t equipId = 0;
    int32_t level = 0, quality = 0;
    std::string name, icon;
    // type is the part: values below 5 make IsActorEquip true, and GetMaxQualityEquip compares its
    // part argument with it.
    int32_t equipDesId = 0, type = 0;
    Ints main_Base;
    int32_t extra_Num = 0;
    IntLists other_Value;
    int32_t suitID = 0;

    // The array is a function-local static, so it is built once and the returned span stays valid
    // after the call. The other row classes rely on the same pattern.
    static std::span<const Column> Columns()
    {
        using Row = DataEquipment;
        static const Column columns[] = { &Row::equipId, &Row::level, &Row::quality, &Row::name, &Row::icon,
            &Row::equipDesId, &Row::type, &Row::main_Base, &Row::extra_Num, &Row::other_Value, &Row::suitID };
        return columns;
    }
};

class TableEquipment : public BaseTableReader<DataEquipment> {
public:
    static TableEquipment& Instance();
    std::string_view FileName() const override { return "EquipmentTable"; }
    /// The equipment row of an item; nothing when the item is something else.
    Maybe<const DataEquipment> GetDataByTableItem_Id(int itemId) const;
    /// Equipment for animals, not for boards.
    bool IsActorEquip(int itemId) const;
    // Finds the row with exactly this level, quality and part; it does not fall back to a lower
    // quality, so an absent combination gives nothing.
    Maybe<const DataEquipment> GetMaxQualityEquip(int level, int quality, int part) const;
};

class DataEquipSuit : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name;
    IntLists suitIdList;
    // Each list starts with the number of pieces it needs, which GetFloatListByCount compares with
    // the count; that first number is a threshold, not a bonus.
    Floats addValue1, addValue2, addValue3;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipSuit;
        static const Column columns[]
            = { &Row::id, &Row::name, &Row::suitIdList, &Row::addValue1, &Row::addValue2, &Row::addValue3 };
        return columns;
    }
    // Not a column: OnReaded fills it from suitIdList, and the set drops ids listed twice.
    std::set<int32_t> SuitItemIds; // the equipment that belongs to the suit

    void OnReaded() override;
};

class TableEquipSuit : public BaseTableReader<DataEquipSuit> {
public:
    static TableEquipSuit& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Series"; }
    /// The bonus tier for so many pieces, else the first one.
    static const Floats& GetFloatListByCount(const DataEquipSuit& suit, int count);
};

class DataAttribute : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name;
    // Holds the id that GetDataByRelevanceId searches for; the first row with that value is
    // returned.
    int32_t relevanceId = 0;
    float randomBase = 0, randomUpgrade = 0, equipLevelUpgrade = 0;
    std::string attrDes;
    int32_t sortIndex = 0;
    std::string attrIcon;
    // fromType limits who can have the row listed: 0 for both, 1 for actors, 2 for the rest.
    // typeId is the display group that GetAttrListByType selects.
    int32_t fromType = 0, typeId = 0;
    // False hides the row from lists unless the unit already has the attribute.
    bool isShow = false;
    std::string attrDes2;

    static std::span<const Column> Columns()
    {
        using Row = DataAttribute;
        static const Column columns[] = { &Row::id, &Row::name, &Row::relevanceId, &Row::randomBase,
            &Row::randomUpgrade, &Row::equipLevelUpgrade, &Row::attrDes, &Row::sortIndex, &Row::attrIcon,
            &Row::fromType, &Row::typeId, &Row::isShow, &Row::attrDes2 };
        return columns;
    }
};

class TableAttribute : public BaseTableReader<DataAttribute> {
public:
    static TableAttribute& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Value"; }
    /// The percentage that raises a flat attribute.
    Maybe<const DataAttribute> GetDataByRelevanceId(int id) const;
    /// What a screen lists of a display group: what is always shown, and what the unit has.
    std::vector<const DataAttribute*> GetAttrListByType(bool isActor, int type, const Dict<int, float>& haveDic) const;
};

class DataEquipPiece : public BaseTableData {
public:
    uint32_t id = 0;
    // composeCost is the number GetMinComposeCount returns for a piece.
    int32_t composeCost = 0, composeItemId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipPiece;
        static const Column columns[] = { &Row::id, &Row::composeCost, &Row::composeItemId };
        return columns;
    }
};

class TableEquipPiece : public BaseTableReader<DataEquipPiece> {
public:
    static TableEquipPiece& Instance();
    std::string_view FileName() const override { return "EquipPiece"; }
    /// Pieces that compose an item; 0 for what isn't a piece.
    int GetMinComposeCount(int itemId) const;
};

// Combination and property are lists of numbers, while the gem row below has a single property;
// both rows carry a property_type.
class DataGemCombination : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name;
    Ints Combination;
    int32_t property_type = 0;
    Ints property;

    static std::span<const Column> Columns()
    {
        using Row = DataGemCombination;
        static const Column columns[]
            = { &Row::id, &Row::name, &Row::Combination, &Row::property_type, &Row::property };
        return columns;
    }
};

// Adds no lookups of its own; rows are reached through the base reader.
class TableGemCombination : public BaseTableReader<DataGemCombination> {
public:
    static TableGemCombination& Instance();
    std::string_view FileName() const override { return "gemcombinationTable"; }
};

class DataGemProperty : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t grade = 0, nameId = 0, property_type = 0, property = 0, kind = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGemProperty;
        static const Column columns[]
            = { &Row::id, &Row::grade, &Row::nameId, &Row::property_type, &Row::property, &Row::kind };
        return columns;
    }
};

class TableGemProperty : public BaseTableReader<DataGemProperty> {
public:
    static TableGemProperty& Instance();
    std::string_view FileName() const override { return "gemTable"; }
};
