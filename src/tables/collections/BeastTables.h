/*
 * Describes the beast tables and the lookups on them: kinds of beast, chests, levels, stars,
 * talents and wards. A beast's own row carries its quality and makeNeed, which the star table
 * combines with a star's row to get a ratio or a piece count. Talents and wards are filtered by
 * level or group instead. Lookups return pointers to rows that the tables keep, so callers must
 * not delete them.
 */
#pragma once

#include "core/player/AttributeDic.h"
#include "tables/BaseTableReader.h"

/// A kind of beast. The piece of a beast is the item with its id plus 1000.
class DataBeastDetail : public BaseTableData {
public:
    // This is the typeId that the star table's methods take to find the beast.
    uint32_t typeId = 0;
    std::string beastName;
    // Decides which ratio column of DataBeastStar applies: 4 is the first, srRatio, and 9 the
    // last, xxrplusRatio.
    int32_t quality = 0;
    float ropeParam = 0, stickParam = 0, killParam = 0, attackAdd = 0, aniHpAdd = 0, stickAdd = 0, ropeAdd = 0;
    int32_t powerNeed = 0;
    std::string activeSkillName, activeSkillIcon, activeSkillDes;
    Floats activeSkillParam; // by star, like helpSkillParam
    std::string helpSkillName, helpSkillIcon, helpSkillDes;
    Floats helpSkillParam;
    std::string beastIcon, beastSmallIcon;
    int32_t weaponPrefab = 0, skillPrefab = 0; // weapons
    FloatLists skillParam;
    // Scales the cost of every star of this beast, since GetUpStarPieceCount multiplies it by the
    // star's needBeast.
    int32_t makeNeed = 0; // pieces
    int32_t returnNum = 0;
    bool noHaveHide = false;
    std::string beastDes;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastDetail;
        // The span handed back refers to this array, which is static so that it outlives the call.
        static const Column columns[] = { &Row::typeId, &Row::beastName, &Row::quality, &Row::ropeParam,
            &Row::stickParam, &Row::killParam, &Row::attackAdd, &Row::aniHpAdd, &Row::stickAdd, &Row::ropeAdd,
            &Row::powerNeed, &Row::activeSkillName, &Row::activeSkillIcon, &Row::activeSkillDes, &Row::activeSkillParam,
            &Row::helpSkillName, &Row::helpSkillIcon, &Row::helpSkillDes, &Row::helpSkillParam, &Row::beastIcon,
            &Row::beastSmallIcon, &Row::weaponPrefab, &Row::skillPrefab, &Row::skillParam, &Row::makeNeed,
            &Row::returnNum, &Row::noHaveHide, &Row::beastDes };
        return columns;
    }
};

class TableBeastDetail : public BaseTableReader<DataBeastDetail> {
public:
    static TableBeastDetail& Instance();
    std::string_view FileName() const override { return "BeastTable"; }
};

class DataBeastLottery : public BaseTableData {
public:
    uint32_t id = 0;
    // Rows with the same group make up one chest.
    int32_t group = 0, awardType = 0;
    Ints award;
    // The weight of the entry within its group. Its chance is this over the total that
    // GetListByGroup reports: 20 out of 100 is one in five.
    int32_t widget = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastLottery;
        static const Column columns[] = { &Row::id, &Row::group, &Row::awardType, &Row::award, &Row::widget };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableBeastLottery : public BaseTableReader<DataBeastLottery> {
public:
    static TableBeastLottery& Instance();
    std::string_view FileName() const override { return "BeastTable_Chest"; }

    /// What a chest holds and the sum of the weights.
    std::vector<const DataBeastLottery*> GetListByGroup(int group, int& totalWidget) const;
};

class DataBeastLevel : public BaseTableData {
public:
    // The key is the level, so a level's values are found without a scan.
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
    // GetMaxStar takes the highest of these keys, so a new row at the top raises the limit without
    // a change in code.
    uint32_t star = 0;
    int32_t needBeast = 0; // pieces for this star, times the beast's makeNeed
    // One column for each quality from 4 to 9. A seventh quality needs a field, a column and an
    // entry in GetStarRatio's array.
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

    // Gives 0 for an empty table and doesn't rely on the order of the rows.
    int GetMaxStar() const;
    /// The pieces for the next star; 0 at the top.
    int GetUpStarPieceCount(int typeId, int curStar) const;
    // Gives 0 for an unknown beast, an unknown star or a quality without a ratio column, so 0
    // can't tell these cases apart.
    float GetStarRatio(int typeId, int star) const;
};

class DataBeastTalent : public BaseTableData {
public:
    uint32_t id = 0;
    // The level is inclusive: a talent with needLevel 10 already counts at beast level 10. The
    // value is whole here but is summed as a float.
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

    // Holds the sum of all talents reached so far, not just the newest; below the first needLevel
    // it is empty.
    AttributeDic GetAttrDicByBeastLevel(int beastLevel) const;
    /// The last one for a beast that has them all.
    Maybe<const DataBeastTalent> GetNextTalent(int curLevel) const;
};

/// A place where a beast lends one of its attributes.
class DataBeastWards : public BaseTableData {
public:
    uint32_t subId = 0;
    // Several wards can share a group; GetListByGroup collects them.
    int32_t group = 0, attrType = 0;
    float addPercent = 0;
    // Compared with the player's level, not with the beast's.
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

    // The list keeps the order of the table and is empty for a group without wards.
    std::vector<const DataBeastWards*> GetListByGroup(int group) const;
    /// The player level that opens the first one.
    int GetUnlockMinLevel() const;
    // The highest group number in use, which equals the number of groups only if none is skipped.
    int GetMaxGroup() const;
};
