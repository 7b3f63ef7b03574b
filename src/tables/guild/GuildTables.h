/*
 * Describes the guild's basic tables: levels, building, donations, medals, positions and tasks.
 * Most rows are plain data that callers fetch through the base reader. Two rows also calculate: a
 * level adds the skill bonus to its member limit, and a task derives its target from the guild
 * level. Building rows have their cost and gains passed to CheckAwardString in OnReaded.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataGuildLevel : public BaseTableData {
public:
    uint32_t id = 0;
    // maxMember is the limit before skills; use maxMemberTotal where the bonus has to count.
    int32_t level = 0, upgrade_exp = 0, maxMember = 0, level4Count = 0, level3Count = 0, level2Count = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildLevel;
        // The array outlives the call because it is static, which the returned span depends on.
        // Keep the entries in column order, since nothing else in them tells which column they
        // stand for.
        static const Column columns[] = { &Row::id, &Row::level, &Row::upgrade_exp, &Row::maxMember, &Row::level4Count,
            &Row::level3Count, &Row::level2Count };
        return columns;
    }
    /// With what the guild's skills add.
    int maxMemberTotal() const;
};

class TableGuildLevel : public BaseTableReader<DataGuildLevel> {
public:
    static TableGuildLevel& Instance();
    std::string_view FileName() const override { return "UnionTable_Basic"; }
};

class DataGuildBuild : public BaseTableData {
public:
    uint32_t id = 0;
    // Each of these is one flat list, unlike the awardList of other tables, which is a list of
    // lists; CheckAwardString is used on both forms.
    Ints gain_pack1, gain_pack2, cost_str;
    int32_t limit_daily = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildBuild;
        static const Column columns[]
            = { &Row::id, &Row::gain_pack1, &Row::gain_pack2, &Row::cost_str, &Row::limit_daily };
        return columns;
    }
    // All three lists need the check, the cost as well as the gains, so a further list of this
    // kind has to be added here too.
    void OnReaded() override
    {
        CheckAwardString(cost_str);
        CheckAwardString(gain_pack1);
        CheckAwardString(gain_pack2);
    }
};

class TableGuildBuild : public BaseTableReader<DataGuildBuild> {
public:
    static TableGuildBuild& Instance();
    std::string_view FileName() const override { return "UnionTable_Build"; }

    // Returns pointers to rows, so the caller owns none of them and must not delete them.
    std::vector<const DataGuildBuild*> getList() const;
};

/// How many gifts of units a grade may give and wish for.
class DataDonate : public BaseTableData {
public:
    uint32_t id = 0;
    // GetDanateLimit picks one of the last three by quality: 3 reads r_limit, 4 sr_limit and 5
    // ssr_limit. It does not consult medelLimit.
    int32_t grade = 0, medelLimit = 0, r_limit = 0, sr_limit = 0, ssr_limit = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataDonate;
        static const Column columns[]
            = { &Row::id, &Row::grade, &Row::medelLimit, &Row::r_limit, &Row::sr_limit, &Row::ssr_limit };
        return columns;
    }
};

class TableDonate : public BaseTableReader<DataDonate> {
public:
    static TableDonate& Instance();
    std::string_view FileName() const override { return "UnionTable_Donate"; }

    /// The gifts that a wish for a unit of this quality can get.
    int GetDanateLimit(int grade, int quality) const;
};

class DataGuildMedal : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t need_level = 0, can_use_times = 0;
    std::string icon;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildMedal;
        static const Column columns[] = { &Row::id, &Row::need_level, &Row::can_use_times, &Row::icon };
        return columns;
    }
};

class TableGuildMedal : public BaseTableReader<DataGuildMedal> {
public:
    static TableGuildMedal& Instance();
    std::string_view FileName() const override { return "UnionTable_Icon"; }
};

/// What a position in the guild may do.
class DataGuildPosionPower : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t controlLevel = 0, appvoteApply = 0;
    // A float among whole numbers, so it can hold a fraction; storing it in an int would lose that
    // part.
    float awardRate = 0;
    int32_t changeMedal = 0, changePositionName = 0, changeMinGrade = 0, changeNotice = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildPosionPower;
        static const Column columns[] = { &Row::id, &Row::controlLevel, &Row::appvoteApply, &Row::awardRate,
            &Row::changeMedal, &Row::changePositionName, &Row::changeMinGrade, &Row::changeNotice };
        return columns;
    }
};

class TableGuildPosionPower : public BaseTableReader<DataGuildPosionPower> {
public:
    static TableGuildPosionPower& Instance();
    std::string_view FileName() const override { return "UnionTable_Position"; }
};

class DataGuildTask : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name, des;
    int32_t type = 0, base_target = 0;
    // Growth per guild level, which may be a fraction. GetTarget multiplies first and converts
    // afterwards, so small steps add up: 0.25 adds 1 at level 4, where converting 0.25 first would
    // lose it.
    float target_increase_per = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildTask;
        static const Column columns[]
            = { &Row::id, &Row::name, &Row::des, &Row::type, &Row::base_target, &Row::target_increase_per };
        return columns;
    }
    /// The target grows with the guild.
    int GetTarget(int guildLevel) const;
};

class TableGuildTask : public BaseTableReader<DataGuildTask> {
public:
    static TableGuildTask& Instance();
    std::string_view FileName() const override { return "UnionTable_Quest"; }

    // Every task is included whatever its type, so a caller that wants one type has to filter.
    std::vector<const DataGuildTask*> getList() const;
};
