#pragma once

#include "tables/BaseTableReader.h"

/// A way for the computer to shoot with one kind of animal. Ids that differ in the last digit only are one family,
/// whose tactics follow each other as a combo. Rows are copied and changed where candidates are weighed.
class DataAITactic : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name;
    int32_t comboRate = 0; // factor of `rate` in a combo
    float rate = 0;
    int32_t animalID = 0;
    int32_t animalLayer = 0; // boards above the animal
    Ints enemyRest; // numbers of living enemies
    int32_t analysisType = 0;
    Ints analysisStr, attackPos;
    int32_t bForceHighAttack = 0, bCanHighAttack = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAITactic;
        static const Column columns[] = { &Row::id, &Row::name, &Row::comboRate, &Row::rate, &Row::animalID,
            &Row::animalLayer, &Row::enemyRest, &Row::analysisType, &Row::analysisStr, &Row::attackPos,
            &Row::bForceHighAttack, &Row::bCanHighAttack };
        return columns;
    }
};

class TableAITactic : public BaseTableReader<DataAITactic> {
public:
    static TableAITactic& Instance();
    std::string_view FileName() const override { return "tableAITactic"; }
};
