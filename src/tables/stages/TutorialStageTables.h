#pragma once

#include "tables/BaseTableReader.h"

/// A set of bonuses for the objects of an enemy that the program plays.
class DataStageAbility : public BaseTableData {
public:
    uint32_t id = 0;
    FloatLists ability; // attribute id, value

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

    /// What a stage's enemy gets of an attribute; 0 for nothing.
    float GetStageAbility(int stageID, int abilityID) const;
    /// The same from a set.
    float GetAbility(int dataID, int abilityID) const;
};

/// What the guidance and the computer do in one turn of a tutorial stage.
class DataStageNewbee : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t stage_id = 0, turns = 0, attackerPosID = 0, targetAtkID = 0, tipsID = 0, needHighattack = 0,
            aiAttackerPosID = 0, aiTargetAtkID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStageNewbee;
        static const Column columns[] = { &Row::id, &Row::stage_id, &Row::turns, &Row::attackerPosID, &Row::targetAtkID,
            &Row::tipsID, &Row::needHighattack, &Row::aiAttackerPosID, &Row::aiTargetAtkID };
        return columns;
    }
};

class TableStageNewbee : public BaseTableReader<DataStageNewbee> {
public:
    static TableStageNewbee& Instance();
    std::string_view FileName() const override { return "outseastagenewbeetable"; }
    void OnInitialized() override;

    /// Nothing in battles between players.
    Maybe<const DataStageNewbee> GetStageNewbeeData(int stage, int turns) const;

private:
    Dict<int, Dict<int, const DataStageNewbee*>> _turnDic;
};

class DataTutotialStage : public BaseTableData {
public:
    uint32_t id = 0;
    Ints invincible_pos_id; // ATKID of objects that must survive
    std::string _tactics;

    static std::span<const Column> Columns()
    {
        using Row = DataTutotialStage;
        static const Column columns[] = { &Row::id, &Row::invincible_pos_id, &Row::_tactics };
        return columns;
    }
    Dict<int32_t, int32_t> tactics; // turn → row of the AI tactics

    void OnReaded() override { tactics = ToIntDic(_tactics); }
};

class TableTutotialStage : public BaseTableReader<DataTutotialStage> {
public:
    static TableTutotialStage& Instance();
    std::string_view FileName() const override { return "TutotialStageTable"; }
};
