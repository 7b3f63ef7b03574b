#pragma once

#include "tables/BaseTableReader.h"

class DataStage : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t nextid = 0, stageType = 0;
    std::string icon;
    int32_t bgID = 0, chapter = 0, display_stage = 0;
    std::string stage_name;
    int32_t type = 0, analysisStageID = 0, play_start_animation = 0, min_AI_IQ = 0, defeat_string_id = 0,
            scoring_limit = 0, bananaAward = 0, weeklyAward = 0;
    IntLists hang_up_stage_award, up_quality_rate;
    int32_t ablity_id = 0;
    IntLists pass_stage_award;
    Ints stage_time;
    IntLists stage_target;
    std::string stage_target_str;
    int32_t need_power = 0, red_power = 0, green_power = 0, value_k = 0, real_power = 0, need_level = 0,
            stage_level = 0, stage_str_id = 0, is_static_prop = 0;
    std::string playerFormation;
    Ints enemy_animation_ids;
    int32_t waitCD = 0, unlockLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStage;
        static const Column columns[] = { &Row::id, &Row::nextid, &Row::stageType, &Row::icon, &Row::bgID,
            &Row::chapter, &Row::display_stage, &Row::stage_name, &Row::type, &Row::analysisStageID,
            &Row::play_start_animation, &Row::min_AI_IQ, &Row::defeat_string_id, &Row::scoring_limit, &Row::bananaAward,
            &Row::weeklyAward, &Row::hang_up_stage_award, &Row::up_quality_rate, &Row::ablity_id,
            &Row::pass_stage_award, &Row::stage_time, &Row::stage_target, &Row::stage_target_str, &Row::need_power,
            &Row::red_power, &Row::green_power, &Row::value_k, &Row::real_power, &Row::need_level, &Row::stage_level,
            &Row::stage_str_id, &Row::is_static_prop, &Row::playerFormation, &Row::enemy_animation_ids, &Row::waitCD,
            &Row::unlockLevel };
        return columns;
    }
    void OnReaded() override;
    std::string Number() const { return Format("{0}-{1}", chapter, display_stage); }
};

class TableStage : public BaseTableReader<DataStage> {
public:
    static TableStage& Instance();
    std::string_view FileName() const override { return "stageTable"; }
    void OnInitialized() override { _chapters = GroupBy(&DataStage::chapter); }

    // Of the map's stages; the tutorial's have no chapter.
    std::vector<const DataStage*> GetStagesByChapter(int chapter_id, int stageType) const;
    /// All up to the stage `max` that are open to a player of this level.
    std::vector<const DataStage*> GetStagesByChapter(int level, int max, int stageType) const;

    /// The elite stages that drop an item, a unit's pieces for example.
    std::vector<const DataStage*> GetElitePieceList(int itemId) const;

private:
    Groups _chapters;
};

/// A chest of a chapter, opened by the stars won there. A chapter has three, in file order and with rising stars; the
/// third takes all of them.
class IDataStarAward : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t chapter = 0, number = 0, star = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = IDataStarAward;
        static const Column columns[] = { &Row::id, &Row::chapter, &Row::number, &Row::star, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

/// The chests of all chapters of one kind.
template <class Row> class ChapterStarReader : public BaseTableReader<Row> {
public:
    std::vector<const IDataStarAward*> GetAwardListByChapter(int chapterID) const
    {
        std::vector<const IDataStarAward*> awards;
        for (const Row& row : this->Values()) {
            if (row.chapter == chapterID) {
                awards.push_back(&row);
            }
        }
        return awards;
    }
    /// The chest of that number, 1 to 3.
    Maybe<const IDataStarAward> GetAwardDataByChapterNum(int chapterID, int number) const
    {
        return this->First([=](const Row& row) { return row.chapter == chapterID && row.number == number; });
    }
    /// The stars that open every chest; 0 for an unknown chapter.
    int GetTotalStarByChapter(int chapterID) const
    {
        int total = 0;
        for (const IDataStarAward* award : GetAwardListByChapter(chapterID)) {
            total = std::max(total, award->star);
        }
        return total;
    }
};

class DataChapterStarAward : public IDataStarAward { };

class TableChapterStarAward : public ChapterStarReader<DataChapterStarAward> {
public:
    static TableChapterStarAward& Instance();
    std::string_view FileName() const override { return "stageTable_gift"; }
};

class DataHardStarAward : public IDataStarAward { };

class TableHardStarAward : public ChapterStarReader<DataHardStarAward> {
public:
    static TableHardStarAward& Instance();
    std::string_view FileName() const override { return "stageTable_gift_hard"; }
};
