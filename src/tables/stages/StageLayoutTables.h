/*
 * Describes stage layouts with balloons, stones or trees, and the readers of their tables. Balloon
 * and stone rows receive positions as text, in fields with a leading underscore, and OnReaded()
 * parses these into Vec2 lists. The parsed lists are not in Columns(), so they hold nothing until
 * that step has run. Tree rows have no such step.
 */
#pragma once

#include "tables/BaseTableReader.h"

/// A row of balloons that carry an animal each. The lists run in step: entry i is balloon i.
class DataStage_balloon : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t lose_count = 0;
    Strings icon, ropeIcon;
    Ints aniID;
    Floats hp, aniHp;
    Ints spawn_turns;
    // Position texts as they stand in the table; spawm_pos and pos_change hold the parsed form.
    std::string _spawm_pos, _pos_change;

    static std::span<const Column> Columns()
    {
        using Row = DataStage_balloon;
        static const Column columns[] = { &Row::id, &Row::lose_count, &Row::icon, &Row::ropeIcon, &Row::aniID, &Row::hp,
            &Row::aniHp, &Row::spawn_turns, &Row::_spawm_pos, &Row::_pos_change };
        return columns;
    }
    std::vector<Vec2> spawm_pos; // where each balloon appears
    // One list of points per balloon, so pos_change[2] belongs to the balloon that appears at
    // spawm_pos[2].
    std::vector<std::vector<Vec2>> pos_change; // and where it goes

    void OnReaded() override;
};

class TableStage_balloon : public BaseTableReader<DataStage_balloon> {
public:
    static TableStage_balloon& Instance();
    std::string_view FileName() const override { return "stageTable_balloon"; }
};

// Inherits both the columns and the parsing, so a change to DataStage_balloon affects the two
// tables alike. Being a type of its own, it gives the second table a separate reader base.
class DataStage_NewBalloon : public DataStage_balloon { };

class TableStage_NewBalloon : public BaseTableReader<DataStage_NewBalloon> {
public:
    static TableStage_NewBalloon& Instance();
    std::string_view FileName() const override { return "stageTable_NewBalloon"; }
};

class DataStage_stone : public BaseTableData {
public:
    uint32_t id = 0;
    // Stays as text; unlike _stone_spawn_pos, it is not parsed in OnReaded().
    std::string root_pos;
    int32_t rope_id = 0;
    float rope_initHp = 0, rope_currentHp = 0;
    int32_t ani_id = 0;
    float ani_initHp = 0, ani_currentHp = 0;
    Floats speed;
    std::string _stone_spawn_pos;
    FloatLists stone_initHp, stone_currentHp;

    static std::span<const Column> Columns()
    {
        using Row = DataStage_stone;
        static const Column columns[] = { &Row::id, &Row::root_pos, &Row::rope_id, &Row::rope_initHp,
            &Row::rope_currentHp, &Row::ani_id, &Row::ani_initHp, &Row::ani_currentHp, &Row::speed,
            &Row::_stone_spawn_pos, &Row::stone_initHp, &Row::stone_currentHp };
        return columns;
    }
    // Parsed once from _stone_spawn_pos; changing that text later doesn't update these points.
    std::vector<std::vector<Vec2>> stone_spawn_pos;

    void OnReaded() override { stone_spawn_pos = ToVector2ListArray(_stone_spawn_pos); }
};

class TableStage_stone : public BaseTableReader<DataStage_stone> {
public:
    static TableStage_stone& Instance();
    std::string_view FileName() const override { return "stageTable_stone"; }
};

/// A tree of animals, boards and ropes.
class DataStage_tree : public BaseTableData {
public:
    uint32_t id = 0;
    std::string right_formation;
    float stage_hp_coe = 0, player_hp_coe = 0;
    Ints propList; // the field prop of each turn, 0 for none
    std::string buffStr; // "position,BuffType,value;…": what lasts on the enemy's animals from the start
    Ints mode; // SpecialGameType

    static std::span<const Column> Columns()
    {
        using Row = DataStage_tree;
        static const Column columns[] = { &Row::id, &Row::right_formation, &Row::stage_hp_coe, &Row::player_hp_coe,
            &Row::propList, &Row::buffStr, &Row::mode };
        return columns;
    }
};

class TableStage_tree : public BaseTableReader<DataStage_tree> {
public:
    static TableStage_tree& Instance();
    std::string_view FileName() const override { return "stageTable_tree"; }
};
