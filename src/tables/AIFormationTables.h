/*
 * Describes the rows of four tables and names the file of each. A row class lists its fields as
 * member pointers in `Columns()`, and its table class hands that row type to `BaseTableReader`.
 * Callers reach a table through `Instance()`.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataAIDataCaculator : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0, equipID = 0;
    float equipCOE = 0;
    int32_t addLevel = 0;
    Ints stars;

    /* The array is static because the returned span only points to it and must stay valid after
       the call. */
    static std::span<const Column> Columns()
    {
        using Row = DataAIDataCaculator;
        /* A field takes part as a column only when it is listed here, so a new field needs an
           entry as well as a declaration. */
        static const Column columns[]
            = { &Row::id, &Row::score, &Row::equipID, &Row::equipCOE, &Row::addLevel, &Row::stars };
        return columns;
    }
};

class TableAIDataCaculator : public BaseTableReader<DataAIDataCaculator> {
public:
    static TableAIDataCaculator& Instance();
    std::string_view FileName() const override { return "AIDataCaculatorTable"; }
};

class DataAIGuild : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t icon = 0;
    std::string name;
    int32_t rd = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAIGuild;
        static const Column columns[] = { &Row::id, &Row::icon, &Row::name, &Row::rd };
        return columns;
    }
};

class TableAIGuild : public BaseTableReader<DataAIGuild> {
public:
    static TableAIGuild& Instance();
    /* The file name puts "Table" last, unlike the class name, so a search for one doesn't find the
       other. */
    std::string_view FileName() const override { return "AIGuildTable"; }
};

class DataPvPAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t times = 0;
    std::string formation;
    int32_t minScore = 0, maxScore = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPvPAI;
        /* The score bounds come last, after the formation, in the same order as the fields. */
        static const Column columns[] = { &Row::id, &Row::times, &Row::formation, &Row::minScore, &Row::maxScore };
        return columns;
    }
};

class TablePvPAI : public BaseTableReader<DataPvPAI> {
public:
    static TablePvPAI& Instance();
    std::string_view FileName() const override { return "PVPAITable"; }
};

class DataNewbeePVPRobot : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0;
    Ints param;
    std::string formation;

    static std::span<const Column> Columns()
    {
        using Row = DataNewbeePVPRobot;
        static const Column columns[] = { &Row::id, &Row::type, &Row::param, &Row::formation };
        return columns;
    }
};

class TableNewbeePVPRobot : public BaseTableReader<DataNewbeePVPRobot> {
public:
    static TableNewbeePVPRobot& Instance();
    /* This name differs from the class name in more than word order; renaming the class doesn't
       change which table is named. */
    std::string_view FileName() const override { return "PVPNewBeeFormatTable"; }
};
