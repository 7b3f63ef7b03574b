#pragma once

#include "tables/BaseTableReader.h"

/// A kind of elf in four variants. An elf's type id is its kind × 1000000 plus up to three parts of two digits: the
/// more of them aren't 0, the rarer is the variant.
class DataElf : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name_common, name_rare, name_super, name_legend, icon_common, icon_rare, icon_super, icon_legend,
        elf_icon_bg_common, elf_icon_bg_rare, elf_icon_bg_super, elf_icon_bg_legend, des1, des2, des3_common, des3_rare,
        des3_super, des3_legend;
    float base_Value = 0, pvp_coe = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataElf;
        static const Column columns[] = { &Row::id, &Row::name_common, &Row::name_rare, &Row::name_super,
            &Row::name_legend, &Row::icon_common, &Row::icon_rare, &Row::icon_super, &Row::icon_legend,
            &Row::elf_icon_bg_common, &Row::elf_icon_bg_rare, &Row::elf_icon_bg_super, &Row::elf_icon_bg_legend,
            &Row::des1, &Row::des2, &Row::des3_common, &Row::des3_rare, &Row::des3_super, &Row::des3_legend,
            &Row::base_Value, &Row::pvp_coe };
        return columns;
    }
};

class TableElf : public BaseTableReader<DataElf> {
public:
    static TableElf& Instance();
    std::string_view FileName() const override { return "TableElf"; }

    /// The kind, then the parts that aren't 0.
    static Ints GetAllTypeID(int typeID);
    static int GetElfID(int typeID) { return typeID / kKind; }
    std::string GetIcon(int typeID) const;
    std::string GetIconBg(int typeID) const;
    std::string GetName(int typeID) const;
    std::string GetDes3(int typeID) const;

private:
    static constexpr int kKind = 1000000;
    using Variants = std::array<std::string DataElf::*, 4>;
    std::string TextOf(int typeID, const Variants& columns) const;
};

class DataElfLevel : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t nextLevel = 0, expNeed = 0, stoneNeed = 0, bananaNeed = 0, elfNeed = 0;
    float value = 0;
    int32_t restone = 0, rebanana = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataElfLevel;
        static const Column columns[] = { &Row::id, &Row::nextLevel, &Row::expNeed, &Row::stoneNeed, &Row::bananaNeed,
            &Row::elfNeed, &Row::value, &Row::restone, &Row::rebanana };
        return columns;
    }
};

class TableElfLevel : public BaseTableReader<DataElfLevel> {
public:
    static TableElfLevel& Instance();
    std::string_view FileName() const override { return "TableElfLevel"; }

    /// The next level, this one included, that takes another elf; 0 for none.
    int GetNextUpStageLevel(int level) const;
};
