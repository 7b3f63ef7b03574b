/*
 * Describes the tables for pets: animals, items, wishes, the levels of food and water, and pots.
 * Each row class lists its fields in Columns(), and its reader class names the file and gives one
 * shared instance. Rows with money in them override OnReaded() to scale it. Two readers add
 * lookups by something other than the row's id: TablePetInfo by animal, TablePotLevelUp by type
 * and level.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataPetInfo : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0; // group of animals
    int32_t typeId = 0; // the animal
    int32_t nameId = 0;
    int32_t grow = 0; // from here on it counts as grown
    int32_t desId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPetInfo;
        // Static because the span handed out doesn't own the array.
        static const Column columns[] = { &Row::id, &Row::type, &Row::typeId, &Row::nameId, &Row::grow, &Row::desId };
        return columns;
    }
};

class TablePetInfo : public BaseTableReader<DataPetInfo> {
public:
    static TablePetInfo& Instance();
    std::string_view FileName() const override { return "informationTable"; }
    // Builds the index by animal; GetDataByTypeId() and GetTypeById() find nothing before it has
    // run.
    void OnInitialized() override;

    // Takes the animal's typeId, not the row's id. The result is empty for an animal without a
    // row, so check it before use.
    Maybe<const DataPetInfo> GetDataByTypeId(int typeId) const { return _typeIDCache.Get(typeId); }
    /// The group of an animal, 0 for none.
    int GetTypeById(int typeId) const;

private:
    // From typeId to a row of this table. The pointers don't own the rows and hold only as long as
    // those stay in place.
    Dict<int, const DataPetInfo*> _typeIDCache;
};

class DataPetItem : public BaseTableData {
public:
    uint32_t id = 0;
    // Of these, only price is changed by OnReaded().
    int32_t addPetFood = 0, addPetWater = 0, price = 0, quality = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPetItem;
        static const Column columns[] = { &Row::id, &Row::addPetFood, &Row::addPetWater, &Row::price, &Row::quality };
        return columns;
    }
    void OnReaded() override;
};

class TablePetItem : public BaseTableReader<DataPetItem> {
public:
    static TablePetItem& Instance();
    std::string_view FileName() const override { return "mutualitemTable"; }
};

class DataPassivityNeed : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t wishType = 0, needItemId = 0, awardId = 0, weight = 0, showTime = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPassivityNeed;
        static const Column columns[]
            = { &Row::id, &Row::wishType, &Row::needItemId, &Row::awardId, &Row::weight, &Row::showTime };
        return columns;
    }
};

class TablePassivityNeed : public BaseTableReader<DataPassivityNeed> {
public:
    static TablePassivityNeed& Instance();
    std::string_view FileName() const override { return "passivityneedTable"; }
};

class DataPetFood : public BaseTableData {
public:
    uint32_t level = 0;
    // upgradeCost is scaled after reading. goldRate and goldTime are the values before guild
    // skills, which the two getters below add.
    int32_t nextLevel = 0, upgradeCost = 0, needGrowth = 0, goldRate = 0, goldTime = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPetFood;
        static const Column columns[]
            = { &Row::level, &Row::nextLevel, &Row::upgradeCost, &Row::needGrowth, &Row::goldRate, &Row::goldTime };
        return columns;
    }
    void OnReaded() override;
    /// With what the guild's skills add.
    float GetTrueGoldRate() const;
    // Worked out like the rate, then converted to a whole number.
    int GetTrueGoldTime() const;
};

class TablePetFood : public BaseTableReader<DataPetFood> {
public:
    static TablePetFood& Instance();
    std::string_view FileName() const override { return "PetFoodTable"; }
};

class DataPetWater : public BaseTableData {
public:
    uint32_t level = 0;
    // goldMax is scaled after reading, along with upgradeCost.
    int32_t nextLevel = 0, upgradeCost = 0, needGrowth = 0, goldSec = 0, goldMax = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPetWater;
        static const Column columns[]
            = { &Row::level, &Row::nextLevel, &Row::upgradeCost, &Row::needGrowth, &Row::goldSec, &Row::goldMax };
        return columns;
    }
    void OnReaded() override;
};

class TablePetWater : public BaseTableReader<DataPetWater> {
public:
    static TablePetWater& Instance();
    std::string_view FileName() const override { return "PetWaterTable"; }
};

class DataPotLevelUp : public BaseTableData {
public:
    uint32_t id = 0;
    // The lookups find a row by type and level together; id plays no part in them. cost is scaled
    // after reading.
    int32_t type = 0, level = 0, cost = 0, contain = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPotLevelUp;
        static const Column columns[] = { &Row::id, &Row::type, &Row::level, &Row::cost, &Row::contain };
        return columns;
    }
    void OnReaded() override;
};

class TablePotLevelUp : public BaseTableReader<DataPotLevelUp> {
public:
    static TablePotLevelUp& Instance();
    std::string_view FileName() const override { return "potTable"; }

    // Scans the rows and takes the first that matches both numbers; empty when there is none.
    Maybe<const DataPotLevelUp> GetDataByLevel(int type, int level) const;
    int GetMaxLevelByType(int type) const;
    // The row with the highest level above 0, or empty when the type has none, which
    // GetMaxLevelByType() turns into 0.
    Maybe<const DataPotLevelUp> GetMaxLevelDefByType(int type) const;
};
