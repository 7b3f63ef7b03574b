/*
 * Describes the rows of four tables about what stands in a stage, with a reader for each. A Data
 * class holds the cells of one row and gives its fields to the reader through Columns; the Table
 * class adds the file's name and the shared Instance. Columns names no column, only member
 * pointers, so the order in that list has to be kept in step with the table. Positions stay text
 * here, while hit points and similar values are decoded to numbers or lists.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataStage_balloon : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t lose_count = 0;
    Strings icon, ropeIcon;
    Ints aniID;
    Floats hp, aniHp;
    Ints spawn_turns;
    /* Kept as one text: a std::string field isn't split at commas or semicolons as the lists above
       are. */
    std::string _spawm_pos, _pos_change;

    static std::span<const Column> Columns()
    {
        using Row = DataStage_balloon;
        /* The array is static so that the returned span stays valid after the call. */
        static const Column columns[] = { &Row::id, &Row::lose_count, &Row::icon, &Row::ropeIcon, &Row::aniID, &Row::hp,
            &Row::aniHp, &Row::spawn_turns, &Row::_spawm_pos, &Row::_pos_change };
        return columns;
    }
};

class TableStage_balloon : public BaseTableReader<DataStage_balloon> {
public:
    static TableStage_balloon& Instance();
    std::string_view FileName() const override { return "stageTable_balloon"; }
};

/* Has the same fields in the same order as DataStage_balloon but belongs to another file. The two
   share no code, so a column added to both files has to be added in both classes. */
class DataStage_NewBalloon : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t lose_count = 0;
    Strings icon, ropeIcon;
    Ints aniID;
    Floats hp, aniHp;
    Ints spawn_turns;
    std::string _spawm_pos, _pos_change;

    static std::span<const Column> Columns()
    {
        using Row = DataStage_NewBalloon;
        static const Column columns[] = { &Row::id, &Row::lose_count, &Row::icon, &Row::ropeIcon, &Row::aniID, &Row::hp,
            &Row::aniHp, &Row::spawn_turns, &Row::_spawm_pos, &Row::_pos_change };
        return columns;
    }
};

class TableStage_NewBalloon : public BaseTableReader<DataStage_NewBalloon> {
public:
    static TableStage_NewBalloon& Instance();
    std::string_view FileName() const override { return "stageTable_NewBalloon"; }
};

class DataStage_stone : public BaseTableData {
public:
    uint32_t id = 0;
    std::string root_pos;
    int32_t rope_id = 0;
    /* DecodeCell leaves the field alone when a cell is empty, so the 0 given here is then the
       value. */
    float rope_initHp = 0, rope_currentHp = 0;
    int32_t ani_id = 0;
    float ani_initHp = 0, ani_currentHp = 0;
    Floats speed;
    std::string _stone_spawn_pos;
    /* One list per group: "100,80;50" gives {100, 80} and {50}. A comma always parts numbers here,
       so "1,500" is 1 and 500, not 1500 as in a single float field. */
    FloatLists stone_initHp, stone_currentHp;

    static std::span<const Column> Columns()
    {
        using Row = DataStage_stone;
        /* Neighbours such as rope_initHp and rope_currentHp have the same type. Swapped here, they
           would still compile and decode, only into each other's field. */
        static const Column columns[] = { &Row::id, &Row::root_pos, &Row::rope_id, &Row::rope_initHp,
            &Row::rope_currentHp, &Row::ani_id, &Row::ani_initHp, &Row::ani_currentHp, &Row::speed,
            &Row::_stone_spawn_pos, &Row::stone_initHp, &Row::stone_currentHp };
        return columns;
    }
};

class TableStage_stone : public BaseTableReader<DataStage_stone> {
public:
    static TableStage_stone& Instance();
    std::string_view FileName() const override { return "stageTable_stone"; }
};

class DataStage_tree : public BaseTableData {
public:
    uint32_t id = 0;
    std::string right_formation;
    float stage_hp_coe = 0, player_hp_coe = 0;
    Ints propList;
    /* A text cell, in which DecodeCell changes nothing but a written "\n", which becomes a line
       break. */
    std::string buffStr;
    Ints mode;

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
