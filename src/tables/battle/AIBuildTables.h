/*
 * Describes the rows of the tables that computer formations are built from and names the data of
 * each. A row class lists its fields as member pointers in Columns(), and the table class binds
 * that row type to BaseTableReader and supplies FileName(). A new field therefore needs both a
 * member and an entry in Columns().
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataAIFormationConfig : public BaseTableData {
public:
    uint32_t ID = 0;
    // These are kept as text, unlike the numeric fields of the other rows here, so whoever needs
    // numbers has to parse them.
    std::string Power, EquipID, EquipMulti, TotalUnitLevel, Star;

    static std::span<const Column> Columns()
    {
        using Row = DataAIFormationConfig;
        // The array is static because the returned span merely points at it; a plain local array
        // would be gone after the return.
        static const Column columns[]
            = { &Row::ID, &Row::Power, &Row::EquipID, &Row::EquipMulti, &Row::TotalUnitLevel, &Row::Star };
        return columns;
    }
};

class TableAIFormationConfig : public BaseTableReader<DataAIFormationConfig> {
public:
    static TableAIFormationConfig& Instance();
    // The view stays valid because it points to a string literal. An override that built a
    // temporary string would leave it dangling.
    std::string_view FileName() const override { return "AIFormationConfig"; }
};

/// An animal of the formation builder: how well it does in each class and, for each formation layout, at each place.
class DataCreatAIFormation_DongWu : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0, type1 = 0, type2 = 0, type3 = 0, type4 = 0;
    // The suffixes aren't in ascending order, so pick an array by its name and not by its place in
    // the list.
    Ints posarr_5, posarr_1, posarr_12, posarr_2, posarr_9, posarr_8;

    static std::span<const Column> Columns()
    {
        using Row = DataCreatAIFormation_DongWu;
        static const Column columns[] = { &Row::id, &Row::score, &Row::type1, &Row::type2, &Row::type3, &Row::type4,
            &Row::posarr_5, &Row::posarr_1, &Row::posarr_12, &Row::posarr_2, &Row::posarr_9, &Row::posarr_8 };
        return columns;
    }
};

class TableCreatAIFormation_DongWu : public BaseTableReader<DataCreatAIFormation_DongWu> {
public:
    static TableCreatAIFormation_DongWu& Instance();
    // The data name is spelled independently of the class, so renaming the class must leave this
    // string as it is.
    std::string_view FileName() const override { return "CreateAI_dongwubiao"; }
};

/// A board of the formation builder, likewise.
class DataCreatAIFormation_GunSheng : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0, bChangJingLu = 0;
    // Spelled posArr here but posarr in DataCreatAIFormation_DongWu, so code that handles both
    // rows can't share the member names.
    Ints posArr_16, posArr_7, posArr_14, posArr_3, posArr_11;

    static std::span<const Column> Columns()
    {
        using Row = DataCreatAIFormation_GunSheng;
        static const Column columns[] = { &Row::id, &Row::score, &Row::bChangJingLu, &Row::posArr_16, &Row::posArr_7,
            &Row::posArr_14, &Row::posArr_3, &Row::posArr_11 };
        return columns;
    }
};

class TableCreatAIFormation_GunSheng : public BaseTableReader<DataCreatAIFormation_GunSheng> {
public:
    static TableCreatAIFormation_GunSheng& Instance();
    std::string_view FileName() const override { return "CreateAI_gunshengbiao"; }
};

/// A style of the formation builder: how many animals of each class it has.
class DataCreatAIFormation_LiuPai : public BaseTableData {
public:
    uint32_t id = 0;
    // The zero initializers give a row defined values before its columns are filled in.
    int32_t type1 = 0, type2 = 0, type3 = 0, type4 = 0, rate = 0, score = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataCreatAIFormation_LiuPai;
        static const Column columns[]
            = { &Row::id, &Row::type1, &Row::type2, &Row::type3, &Row::type4, &Row::rate, &Row::score };
        return columns;
    }
};

class TableCreatAIFormation_LiuPai : public BaseTableReader<DataCreatAIFormation_LiuPai> {
public:
    static TableCreatAIFormation_LiuPai& Instance();
    std::string_view FileName() const override { return "CreateAI_LiuPaiBiao"; }
};

/// A unit of random formations.
class DataRandFromation : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t item_id = 0;
    int32_t type = 0; // 2 animal, 3 board
    int32_t aim_type = 0; // the group of an animal, 1 to 3
    int32_t rate = 0, rate_ai = 0; // weights for players and for their opponents
    int32_t group = 0; // the power of opponents that it takes

    static std::span<const Column> Columns()
    {
        using Row = DataRandFromation;
        // The entries have different member types, integers here and text or Ints lists in other
        // rows; a field of a new type needs a Column that can be made from its pointer.
        static const Column columns[]
            = { &Row::id, &Row::item_id, &Row::type, &Row::aim_type, &Row::rate, &Row::rate_ai, &Row::group };
        return columns;
    }
};

class TableRandFromation : public BaseTableReader<DataRandFromation> {
public:
    static TableRandFromation& Instance();
    std::string_view FileName() const override { return "randomformationTable"; }
};
