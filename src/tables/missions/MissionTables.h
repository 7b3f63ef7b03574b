/*
 * Describes the tables for achievements, liveness awards, daily and main missions, and mission
 * refreshes. Each row lists its members for the base reader; some then adjust their values in
 * OnReaded, by scaling money or checking awards. TableAchievement goes a step further and builds
 * groups in OnInitialized, which have to exist before its lookups are used. Daily missions are
 * searched by the kind in their parameter cell, through MissionParam.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/missions/MissionParam.h"

class DataAchieveExp : public BaseTableData {
public:
    uint32_t id = 0;
    std::string icon;
    int32_t cur_level_exp = 0, sum_exp = 0;
    Ints achieveCoin;

    static std::span<const Column> Columns()
    {
        using Row = DataAchieveExp;
        // The span handed back refers to this array, which is why it is static and built only
        // once.
        static const Column columns[] = { &Row::id, &Row::icon, &Row::cur_level_exp, &Row::sum_exp, &Row::achieveCoin };
        return columns;
    }
};

class TableAchieveExp : public BaseTableReader<DataAchieveExp> {
public:
    static TableAchieveExp& Instance();
    std::string_view FileName() const override { return "achievementExpTable"; }
};

class DataAchievement : public BaseTableData {
public:
    uint32_t id = 0;
    // analysis_type says what analysis_count measures. If it is money, OnReaded has already scaled
    // the count, so callers must not apply the rate again.
    int32_t type = 0, name_id = 0, award_id = 0, des_id = 0, point = 0, analysis_type = 0, analysis_count = 0;
    Ints analysis_list;
    int32_t tell_all = 0, temp_des_id = 0;
    std::string icon;
    // Only rows with isActive above 0 enter the groups; the others can still be reached through
    // the base reader.
    int32_t knightMedalId = 0, knightMedalLevel = 0, isActive = 0, show_type = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAchievement;
        static const Column columns[]
            = { &Row::id, &Row::type, &Row::name_id, &Row::award_id, &Row::des_id, &Row::point, &Row::analysis_type,
                  &Row::analysis_count, &Row::analysis_list, &Row::tell_all, &Row::temp_des_id, &Row::icon,
                  &Row::knightMedalId, &Row::knightMedalLevel, &Row::isActive, &Row::show_type };
        return columns;
    }
    void OnReaded() override;
};

class TableAchievement : public BaseTableReader<DataAchievement> {
public:
    static TableAchievement& Instance();
    std::string_view FileName() const override { return "achievementTable"; }
    void OnInitialized() override;

    /// The achievements in use by type, each list by id.
    const Groups& GetAchieveDic() const { return _dic; }
    // Returns a copy of the list, though its pointers still lead to the same rows. GetAchieveDic
    // avoids that copy by giving a reference to all groups.
    std::vector<const DataAchievement*> GetAchieveItemByType(int type_id) const { return _dic.Get(type_id); }

private:
    // Filled by OnInitialized and empty until then. It refers to rows without owning them.
    Groups _dic;
};

class DataLiveness : public BaseTableData {
public:
    uint32_t id = 0;
    // GetMaxLiveness takes the highest of these over all rows, so the rows need not be sorted by
    // it.
    int32_t liveness = 0;
    IntLists awardList;
    int32_t desId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataLiveness;
        static const Column columns[] = { &Row::id, &Row::liveness, &Row::awardList, &Row::desId };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableLiveness : public BaseTableReader<DataLiveness> {
public:
    static TableLiveness& Instance();
    std::string_view FileName() const override { return "activeAwardTable"; }
    int GetMaxLiveness() const;
};

class DataMissionNew : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t missonNameId = 0;
    std::string missionDes;
    // In paramList the first list begins with the kind and the second with the count, so "31;500"
    // means kind 31 and count 500. For kind 31 the count is money, and OnReaded multiplies the 500
    // by MONEY_RATE.
    IntLists paramList, award;
    int32_t liveness = 0, unlockLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMissionNew;
        static const Column columns[] = { &Row::id, &Row::missonNameId, &Row::missionDes, &Row::paramList, &Row::award,
            &Row::liveness, &Row::unlockLevel };
        return columns;
    }
    void OnReaded() override;
};

class TableMissionNew : public BaseTableReader<DataMissionNew> {
public:
    static TableMissionNew& Instance();
    std::string_view FileName() const override { return "everydayMissionTable"; }
    // Returns ids, not rows. The type is compared with the kind in paramList, and because a
    // missing kind reads as 0, type 0 also finds rows with an empty cell.
    std::vector<int> GetDataListByType(int type) const
    {
        return MissionParam::OfKind(*this, &DataMissionNew::paramList, type);
    }
};

class DataMissionMain : public BaseTableData {
public:
    uint32_t missionId = 0;
    int32_t missionType = 0;
    std::string missionName, missionDes;
    // Both are flat lists here, while the helpers in MissionParam take a list of lists, so they do
    // not fit this missionParam.
    Ints missionParam, missionAward;
    std::string skip;
    int32_t skipParam = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMissionMain;
        static const Column columns[] = { &Row::missionId, &Row::missionType, &Row::missionName, &Row::missionDes,
            &Row::missionParam, &Row::missionAward, &Row::skip, &Row::skipParam };
        return columns;
    }
    // Only the award is checked; missionParam stays as it was read.
    void OnReaded() override { CheckAwardString(missionAward); }
};

class TableMissionMain : public BaseTableReader<DataMissionMain> {
public:
    static TableMissionMain& Instance();
    std::string_view FileName() const override { return "MissionMainTargetTable"; }
};

class DataRefreshMission : public BaseTableData {
public:
    uint32_t id = 0;
    // Already multiplied by MONEY_RATE once OnReaded has run, so compare it with amounts in that
    // same unit.
    int32_t cost = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRefreshMission;
        static const Column columns[] = { &Row::id, &Row::cost };
        return columns;
    }
    void OnReaded() override;
};

class TableRefreshMission : public BaseTableReader<DataRefreshMission> {
public:
    static TableRefreshMission& Instance();
    std::string_view FileName() const override { return "missionRefreshTable"; }
};

class DataMission : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0, des_id = 0;
    float rate = 0;
    // Kept as text, unlike the parsed cells of the daily missions, so whoever uses it has to take
    // it apart.
    std::string analysis_str;
    int32_t award_diamond_count = 0, stars = 0, award_seed_count = 0, award_r_count = 0, award_sr_count = 0,
            award_rmbdiamond_count = 0, name_id = 0, show_type = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMission;
        static const Column columns[] = { &Row::id, &Row::type, &Row::des_id, &Row::rate, &Row::analysis_str,
            &Row::award_diamond_count, &Row::stars, &Row::award_seed_count, &Row::award_r_count, &Row::award_sr_count,
            &Row::award_rmbdiamond_count, &Row::name_id, &Row::show_type };
        return columns;
    }
};

// Adds no search by type or kind, so such a selection has to go through the base reader.
class TableMission : public BaseTableReader<DataMission> {
public:
    static TableMission& Instance();
    std::string_view FileName() const override { return "missionTable"; }
};
