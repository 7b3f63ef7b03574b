/*
 * Describes the rows of the newcomer mission and event tables and gives each kind of row a reader
 * with a shared instance. A row class lists its members in Columns() and a reader names its data
 * in FileName(); BaseTableReader is where the two meet. Where a row overrides OnReaded, it passes
 * its award column to CheckAwardString. Selecting by type hands a nested parameter column to
 * MissionParam::OfKind and yields ids, so a caller still has to look up the rows.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/missions/MissionParam.h"

class DataActorGrowthMission : public BaseTableData {
public:
    uint32_t missionID = 0;
    std::string missionName, missionDes;
    IntLists paramList;
    Ints reward;
    // Text here, while DataNewbeeDayMission keeps a number under the same name, so code written
    // for one doesn't fit the other.
    std::string skipTo;

    static std::span<const Column> Columns()
    {
        using Row = DataActorGrowthMission;
        // The array is static because the returned span only points at it; with a plain local the
        // span would dangle once the function returns. An entry is just a member pointer without a
        // column name, so its position is what tells it from another entry of the same type.
        static const Column columns[]
            = { &Row::missionID, &Row::missionName, &Row::missionDes, &Row::paramList, &Row::reward, &Row::skipTo };
        return columns;
    }
};

class TableActorGrowthMission : public BaseTableReader<DataActorGrowthMission> {
public:
    static TableActorGrowthMission& Instance();
    std::string_view FileName() const override { return "ActorGrowthMissionTable"; }
    std::vector<int> GetDataListByType(int type) const
    {
        // The member pointer tells OfKind which column to look in, so the same helper also serves
        // rows that name that column differently, such as missionDetail in DataMissionDetail_WuZi.
        return MissionParam::OfKind(*this, &DataActorGrowthMission::paramList, type);
    }
};

class DataMeleeMission : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t star = 0;
    Ints award;
    std::string missionName, missionDes;
    IntLists missionParam;

    static std::span<const Column> Columns()
    {
        using Row = DataMeleeMission;
        static const Column columns[]
            = { &Row::id, &Row::star, &Row::award, &Row::missionName, &Row::missionDes, &Row::missionParam };
        return columns;
    }
    // CheckAwardString gets a flat list here and a nested one in DataLevelEvent, so it has to
    // accept both forms.
    void OnReaded() override { CheckAwardString(award); }
};

class TableMeleeMission : public BaseTableReader<DataMeleeMission> {
public:
    static TableMeleeMission& Instance();
    // This name shares nothing with the class name, so searching for the class won't lead to the
    // data.
    std::string_view FileName() const override { return "BananaModeChallengeTable"; }
};

class DataLevelEvent : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t level_request = 0;
    IntLists awardList;
    int32_t diamond_need = 0;
    // A string, unlike the numbers around it, so it needs converting before any arithmetic.
    std::string diamond_cut;
    int32_t rmb_need = 0, rmb_cut_id = 0, diamond_need_origin = 0, rmb_need_orign = 0, rmb_recharge_id = 0,
            rmb_recharge_onsale_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataLevelEvent;
        // Many of these entries are int32_t, so the compiler can't notice when two of them trade
        // places.
        static const Column columns[] = { &Row::id, &Row::level_request, &Row::awardList, &Row::diamond_need,
            &Row::diamond_cut, &Row::rmb_need, &Row::rmb_cut_id, &Row::diamond_need_origin, &Row::rmb_need_orign,
            &Row::rmb_recharge_id, &Row::rmb_recharge_onsale_id };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableLevelEvent : public BaseTableReader<DataLevelEvent> {
public:
    static TableLevelEvent& Instance();
    std::string_view FileName() const override { return "Event03_BuyGiftTable"; }
};

class DataGradeEvent : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t group_id = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataGradeEvent;
        // A member left out of this list can't be filled as a column and keeps its initial value
        // unless OnReaded sets it.
        static const Column columns[] = { &Row::id, &Row::group_id, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableGradeEvent : public BaseTableReader<DataGradeEvent> {
public:
    static TableGradeEvent& Instance();
    std::string_view FileName() const override { return "Event08_RankAwardTable"; }
};

class DataMissionDetail_WuZi : public BaseTableData {
public:
    uint32_t id = 0;
    std::string missionName, missionIcon;
    int32_t missionStar = 0;
    std::string missionDes;
    // Serves two purposes: OfKind selects rows by it, and the first number of its second list is
    // what Target() returns.
    IntLists missionDetail;

    static std::span<const Column> Columns()
    {
        using Row = DataMissionDetail_WuZi;
        static const Column columns[] = { &Row::id, &Row::missionName, &Row::missionIcon, &Row::missionStar,
            &Row::missionDes, &Row::missionDetail };
        return columns;
    }
    // The outer size is tested before the second list is touched, and that list before its first
    // number. {{4}, {20}} gives 20, while {{4}} and {{4}, {}} both give 1. A stored 0 or negative
    // number is returned as it stands.
    int Target() const { return missionDetail.size() > 1 && !missionDetail[1].empty() ? missionDetail[1][0] : 1; }
};

class TableMissionDetail_WuZi : public BaseTableReader<DataMissionDetail_WuZi> {
public:
    static TableMissionDetail_WuZi& Instance();
    std::string_view FileName() const override { return "EventNew_WuZiLianZhu"; }
    std::vector<int> GetDataListByType(int type) const
    {
        return MissionParam::OfKind(*this, &DataMissionDetail_WuZi::missionDetail, type);
    }
};

class DataMissionExtra_WuZi : public BaseTableData {
public:
    uint32_t id = 0;
    Ints require;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataMissionExtra_WuZi;
        static const Column columns[] = { &Row::id, &Row::require, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableMissionExtra_WuZi : public BaseTableReader<DataMissionExtra_WuZi> {
public:
    static TableMissionExtra_WuZi& Instance();
    std::string_view FileName() const override { return "EventNew_WuZiLianZhu_Extra"; }
};

class DataNewbeeDayMission : public BaseTableData {
public:
    uint32_t missionID = 0;
    // GetDataListByType compares this with the asked day, and GetMaxDay takes the largest. A row
    // left at 0 is already open on day 0.
    int32_t unlockDay = 0;
    std::string missionName, missionDes;
    IntLists paramList;
    Ints award;
    // Type isn't what GetDataListByType filters on; that method matches its argument through
    // paramList.
    int32_t skipTo = 0, Type = 0, Score = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataNewbeeDayMission;
        static const Column columns[] = { &Row::missionID, &Row::unlockDay, &Row::missionName, &Row::missionDes,
            &Row::paramList, &Row::award, &Row::skipTo, &Row::Type, &Row::Score };
        return columns;
    }
};

class TableNewbeeDayMission : public BaseTableReader<DataNewbeeDayMission> {
public:
    static TableNewbeeDayMission& Instance();
    std::string_view FileName() const override { return "NewbeeTargetTable"; }
    /// The ids of the goals that count this kind of action and are open on this day.
    std::vector<int> GetDataListByType(int type, int day) const;
    // Walks the whole table at each call, so keep the result when it's needed inside a loop.
    int GetMaxDay() const;
};

class DataChengZhangZhiLu : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t award_id = 0, name_id = 0, number = 0, target = 0;
    std::string icon;
    int32_t ui_get_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataChengZhangZhiLu;
        static const Column columns[]
            = { &Row::id, &Row::award_id, &Row::name_id, &Row::number, &Row::target, &Row::icon, &Row::ui_get_id };
        return columns;
    }
};

class TableChengZhangZhiLu : public BaseTableReader<DataChengZhangZhiLu> {
public:
    static TableChengZhangZhiLu& Instance();
    // The lower-case start sets this name apart from the others here and is part of the name.
    std::string_view FileName() const override { return "tableChengZhangZhiLu"; }
};
