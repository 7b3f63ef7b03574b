/*
 * Describes the beast tables, each as a row class and a reader class. A row class lists its fields
 * in `Columns`; the reader names the file and inherits loading and look-up from `BaseTableReader`.
 * No row here overrides `OnReaded` and no reader overrides `OnInitialized`, so values stay as they
 * were read, and finding rows by anything but the key means a scan with `First` or `Where`.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataBeastDetail : public BaseTableData {
public:
    uint32_t typeId = 0;
    std::string beastName;
    int32_t quality = 0;
    float ropeParam = 0, stickParam = 0, killParam = 0, attackAdd = 0, aniHpAdd = 0, stickAdd = 0, ropeAdd = 0;
    int32_t powerNeed = 0;
    std::string activeSkillName, activeSkillIcon, activeSkillDes;
    Floats activeSkillParam;
    std::string helpSkillName, helpSkillIcon, helpSkillDes;
    Floats helpSkillParam;
    std::string beastIcon, beastSmallIcon;
    int32_t weaponPrefab = 0, skillPrefab = 0;
    FloatLists skillParam;
    int32_t makeNeed = 0, returnNum = 0;
    bool noHaveHide = false;
    std::string beastDes;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastDetail;
        /* The entries are member pointers, which carry no names, so only the position ties a field
           to its column. `ropeParam` and `stickParam` are both floats: swapping them here would
           compile and exchange their values. The array is static because the returned span merely
           points to it; a local array would be gone after the return. */
        static const Column columns[] = { &Row::typeId, &Row::beastName, &Row::quality, &Row::ropeParam,
            &Row::stickParam, &Row::killParam, &Row::attackAdd, &Row::aniHpAdd, &Row::stickAdd, &Row::ropeAdd,
            &Row::powerNeed, &Row::activeSkillName, &Row::activeSkillIcon, &Row::activeSkillDes, &Row::activeSkillParam,
            &Row::helpSkillName, &Row::helpSkillIcon, &Row::helpSkillDes, &Row::helpSkillParam, &Row::beastIcon,
            &Row::beastSmallIcon, &Row::weaponPrefab, &Row::skillPrefab, &Row::skillParam, &Row::makeNeed,
            &Row::returnNum, &Row::noHaveHide, &Row::beastDes };
        return columns;
    }
};

/* What `GetData` returns points into the table's rows. `Initialize` drops those rows for a new
   load, so don't keep such a pointer across loads. */
class TableBeastDetail : public BaseTableReader<DataBeastDetail> {
public:
    static TableBeastDetail& Instance();
    std::string_view FileName() const override { return "BeastTable"; }
};

class DataBeastLottery : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t group = 0, awardType = 0;
    /* Not passed through `CheckAwardString`, as this row has no `OnReaded`: the numbers are those
       of the file. */
    Ints award;
    int32_t widget = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastLottery;
        static const Column columns[] = { &Row::id, &Row::group, &Row::awardType, &Row::award, &Row::widget };
        return columns;
    }
};

class TableBeastLottery : public BaseTableReader<DataBeastLottery> {
public:
    static TableBeastLottery& Instance();
    /* The file isn't named after the class: lottery rows come from the chest file. */
    std::string_view FileName() const override { return "BeastTable_Chest"; }
};

class DataBeastLevel : public BaseTableData {
public:
    /* Unsigned like the keys that `GetData` takes. A signed level of -1 passed there would turn
       into 4294967295. */
    uint32_t level = 0;
    int32_t needExp = 0;
    float attrRatio = 0, attackParam = 0, aniHpParam = 0, stickParam = 0, ropeParam = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastLevel;
        static const Column columns[] = { &Row::level, &Row::needExp, &Row::attrRatio, &Row::attackParam,
            &Row::aniHpParam, &Row::stickParam, &Row::ropeParam };
        return columns;
    }
};

class TableBeastLevel : public BaseTableReader<DataBeastLevel> {
public:
    static TableBeastLevel& Instance();
    std::string_view FileName() const override { return "BeastTable_Level"; }
};

class DataBeastStar : public BaseTableData {
public:
    uint32_t star = 0;
    int32_t needBeast = 0;
    /* Each ratio has a column of its own. A new one has to go into `Columns` at the place it has
       in the file, or the columns after it shift. */
    float srRatio = 0, ssrRatio = 0, xrRatio = 0, xrplusRatio = 0, xxrRatio = 0, xxrplusRatio = 0;
    int32_t skillLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastStar;
        static const Column columns[] = { &Row::star, &Row::needBeast, &Row::srRatio, &Row::ssrRatio, &Row::xrRatio,
            &Row::xrplusRatio, &Row::xxrRatio, &Row::xxrplusRatio, &Row::skillLevel };
        return columns;
    }
};

class TableBeastStar : public BaseTableReader<DataBeastStar> {
public:
    static TableBeastStar& Instance();
    std::string_view FileName() const override { return "BeastTable_Star"; }
};

class DataBeastTalent : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t needLevel = 0, attrType = 0, attrValue = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastTalent;
        static const Column columns[] = { &Row::id, &Row::needLevel, &Row::attrType, &Row::attrValue };
        return columns;
    }
};

class TableBeastTalent : public BaseTableReader<DataBeastTalent> {
public:
    static TableBeastTalent& Instance();
    std::string_view FileName() const override { return "BeastTable_Talent"; }
};

class DataBeastWards : public BaseTableData {
public:
    uint32_t subId = 0;
    /* No index by `group` exists. One would have to be rebuilt in `OnInitialized`, for example
       with `GroupBy`, because its row pointers go stale with each load. */
    int32_t group = 0, attrType = 0;
    float addPercent = 0;
    int32_t unlockLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastWards;
        static const Column columns[]
            = { &Row::subId, &Row::group, &Row::attrType, &Row::addPercent, &Row::unlockLevel };
        return columns;
    }
};

class TableBeastWards : public BaseTableReader<DataBeastWards> {
public:
    static TableBeastWards& Instance();
    std::string_view FileName() const override { return "BeastTable_Wards"; }
};
