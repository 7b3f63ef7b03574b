/*
 * Describes the stages and the star awards of their chapters as table rows, with a reader for each
 * table. The Data classes list their fields in Columns, and the Table classes name the file and
 * give access through Instance. Stages and awards are tied together only by the chapter number
 * that both carry. Normal and hard awards have the same columns but separate files and readers,
 * and only the normal ones have a check after reading and a lookup of their own.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataStage : public BaseTableData {
public:
    uint32_t id = 0;
    // stageType and the type further down are two separate columns; don't take one for the other.
    int32_t nextid = 0, stageType = 0;
    std::string icon;
    int32_t bgID = 0, chapter = 0, display_stage = 0;
    std::string stage_name;
    int32_t type = 0, analysisStageID = 0, play_start_animation = 0, min_AI_IQ = 0, defeat_string_id = 0,
            scoring_limit = 0, bananaAward = 0, weeklyAward = 0;
    // Lists of lists: "1,5;2,10" in the cell gives {1, 5} and {2, 10}. If a single number can't be
    // read, the whole field is left empty.
    IntLists hang_up_stage_award, up_quality_rate;
    int32_t ablity_id = 0;
    IntLists pass_stage_award;
    Ints stage_time;
    IntLists stage_target;
    // A column of its own, read as text. It isn't worked out from stage_target, so a change of one
    // doesn't show in the other.
    std::string stage_target_str;
    int32_t need_power = 0, red_power = 0, green_power = 0, value_k = 0, real_power = 0, need_level = 0,
            stage_level = 0, stage_str_id = 0, is_static_prop = 0;
    std::string playerFormation;
    Ints enemy_animation_ids;
    int32_t waitCD = 0, unlockLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStage;
        // The entries stand in the same order as the fields above, which makes the two easy to
        // compare. With one left out, each field after it would move to its neighbour's place; as
        // many are int32_t, that can go by without any error.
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
};

class TableStage : public BaseTableReader<DataStage> {
public:
    static TableStage& Instance();
    std::string_view FileName() const override { return "stageTable"; }
};

class DataChapterStarAward : public BaseTableData {
public:
    uint32_t id = 0;
    // The number counts the awards within one chapter, and GetAwardDataByChapterNum looks for it
    // together with the chapter. The id plays no part in that search.
    int32_t chapter = 0, number = 0, star = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataChapterStarAward;
        static const Column columns[] = { &Row::id, &Row::chapter, &Row::number, &Row::star, &Row::award };
        return columns;
    }
    // Works on the decoded list, so it has to run after the award cell has been read.
    void OnReaded() override { CheckAwardString(award); }
};

class TableChapterStarAward : public BaseTableReader<DataChapterStarAward> {
public:
    static TableChapterStarAward& Instance();
    std::string_view FileName() const override { return "stageTable_gift"; }

    /// The chest of that number, 1 to 3, in a chapter.
    Maybe<const DataChapterStarAward> GetAwardDataByChapterNum(int32_t chapterID, int32_t number) const;
};

// The fields and their order are those of DataChapterStarAward; a column that comes to both files
// has to be added to both classes.
class DataHardStarAward : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t chapter = 0, number = 0, star = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataHardStarAward;
        static const Column columns[] = { &Row::id, &Row::chapter, &Row::number, &Row::star, &Row::award };
        return columns;
    }
};

class TableHardStarAward : public BaseTableReader<DataHardStarAward> {
public:
    static TableHardStarAward& Instance();
    std::string_view FileName() const override { return "stageTable_gift_hard"; }
};
