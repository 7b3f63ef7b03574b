/*
 * Declares two level tables, each as a row class that lists its fields as columns and a reader
 * class that names the file and gives one shared instance. One holds an experience amount and a
 * rate per level. The other holds the stars a level requires, plus a need and a rate for each of
 * seven qualities, from which its getters pick by quality number.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataPropLevel : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t level = 0, upgrade_exp = 0;
    float propRate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPropLevel;
        // Static because the returned span only points at the array, which has to outlive the
        // call.
        static const Column columns[] = { &Row::id, &Row::level, &Row::upgrade_exp, &Row::propRate };
        return columns;
    }
};

class TablePropLevel : public BaseTableReader<DataPropLevel> {
public:
    static TablePropLevel& Instance();
    std::string_view FileName() const override { return "MagicLevel"; }
};

class DataMagicStoneLevel : public BaseTableData {
public:
    // The getters of the table find their row by this number.
    uint32_t Level = 0;
    int32_t NextLevel = 0, RequireStars = 0, R_Need = 0, SR_Need = 0, SSR_Need = 0, XR_Need = 0, XRPlus_Need = 0,
            XXR_Need = 0, XXRPlus_Need = 0;
    float R_Rate = 0, SR_Rate = 0, SSR_Rate = 0, XR_Rate = 0, XRPlus_Rate = 0, XXR_Rate = 0, XXRPlus_Rate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMagicStoneLevel;
        static const Column columns[] = { &Row::Level, &Row::NextLevel, &Row::RequireStars, &Row::R_Need, &Row::SR_Need,
            &Row::SSR_Need, &Row::XR_Need, &Row::XRPlus_Need, &Row::XXR_Need, &Row::XXRPlus_Need, &Row::R_Rate,
            &Row::SR_Rate, &Row::SSR_Rate, &Row::XR_Rate, &Row::XRPlus_Rate, &Row::XXR_Rate, &Row::XXRPlus_Rate };
        return columns;
    }
};

class TableMagicStoneLevel : public BaseTableReader<DataMagicStoneLevel> {
public:
    static TableMagicStoneLevel& Instance();
    std::string_view FileName() const override { return "PropLevelTable"; }
    // `quality` runs from 3 to 9. For another one, or a level without a row, the answer is the largest number: a price
    // that nobody can pay, a factor to be ignored.
    int GetCost(int quality, int level) const;
    float GetStarFactor(int quality, int level) const;
    // Depends on the level alone; without a row it too answers the largest number.
    int GetNeedStars(int level) const;
};
