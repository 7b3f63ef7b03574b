/*
 * Pairs three row classes with their readers: Columns says which cell fills which field, FileName
 * which file the rows belong to, and Instance gives access to the one reader.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataStageAbility : public BaseTableData {
public:
    uint32_t id = 0;
    /* All of it comes from one cell, so a line has just two, the key and this. */
    FloatLists ability;

    static std::span<const Column> Columns()
    {
        using Row = DataStageAbility;
        static const Column columns[] = { &Row::id, &Row::ability };
        return columns;
    }
};

class TableStageAbility : public BaseTableReader<DataStageAbility> {
public:
    static TableStageAbility& Instance();
    std::string_view FileName() const override { return "EquipmentTable_ForAI"; }
};

class DataStageNewbee : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t stage_id = 0, turns = 0, attackerPosID = 0, targetAtkID = 0, tipsID = 0, needHighattack = 0,
            aiAttackerPosID = 0, aiTargetAtkID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStageNewbee;
        /* All cells after the key are int32_t, so two swapped entries would still compile and
           decode, with the values in the wrong fields. */
        static const Column columns[] = { &Row::id, &Row::stage_id, &Row::turns, &Row::attackerPosID, &Row::targetAtkID,
            &Row::tipsID, &Row::needHighattack, &Row::aiAttackerPosID, &Row::aiTargetAtkID };
        return columns;
    }
};

class TableStageNewbee : public BaseTableReader<DataStageNewbee> {
public:
    static TableStageNewbee& Instance();
    std::string_view FileName() const override { return "outseastagenewbeetable"; }
};

class DataTutotialStage : public BaseTableData {
public:
    uint32_t id = 0;
    Ints invincible_pos_id;
    /* Public and a column like the others, despite the underscore. */
    std::string _tactics;

    static std::span<const Column> Columns()
    {
        using Row = DataTutotialStage;
        static const Column columns[] = { &Row::id, &Row::invincible_pos_id, &Row::_tactics };
        return columns;
    }
};

class TableTutotialStage : public BaseTableReader<DataTutotialStage> {
public:
    static TableTutotialStage& Instance();
    /* The spelling has to be that of the table index. */
    std::string_view FileName() const override { return "TutotialStageTable"; }
};
