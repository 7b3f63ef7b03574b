/*
 * Describes the rows of the rescue tables and the readers for them. Each Data class holds one row
 * and lists its fields in Columns; the matching Table class builds on BaseTableReader, names its
 * file and is reached through Instance. The entries of Columns are bare member pointers without a
 * column's name, so their position is all that tells them apart. A new column therefore needs a
 * field and the right place in that list.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataBananaMode : public BaseTableData {
public:
    uint32_t id = 0;
    /* The underscore at the end of typeid_ is needed because typeid is a C++ keyword. */
    int32_t name_id = 0, typeid_ = 0, des_id = 0;
    std::string Modeicon, icon2;

    static std::span<const Column> Columns()
    {
        using Row = DataBananaMode;
        /* Static because the returned span only points to the array, which has to outlive the
           call. */
        static const Column columns[]
            = { &Row::id, &Row::name_id, &Row::typeid_, &Row::des_id, &Row::Modeicon, &Row::icon2 };
        return columns;
    }
};

class TableBananaMode : public BaseTableReader<DataBananaMode> {
public:
    static TableBananaMode& Instance();
    std::string_view FileName() const override { return "BananaModeRandomTable"; }
};

class DataRescueBuff : public BaseTableData {
public:
    uint32_t buffId = 0;
    std::string buffQuality;
    int32_t weight = 0;
    std::string buffIcon, buffTitle, buffDes;

    static std::span<const Column> Columns()
    {
        using Row = DataRescueBuff;
        static const Column columns[]
            = { &Row::buffId, &Row::buffQuality, &Row::weight, &Row::buffIcon, &Row::buffTitle, &Row::buffDes };
        return columns;
    }
};

class TableRescueBuff : public BaseTableReader<DataRescueBuff> {
public:
    static TableRescueBuff& Instance();
    std::string_view FileName() const override { return "RescueBuffTable"; }
};

class DataRescueMode : public BaseTableData {
public:
    uint32_t eventId = 0;
    std::string eventTitle, eventIcon, eventDes;
    IntLists eventPos;
    /* In such a cell ";" parts the inner lists and "," their numbers: "1,2.5;3" gives {1, 2.5} and
       {3}. */
    FloatLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataRescueMode;
        static const Column columns[]
            = { &Row::eventId, &Row::eventTitle, &Row::eventIcon, &Row::eventDes, &Row::eventPos, &Row::award };
        return columns;
    }
};

class TableRescueMode : public BaseTableReader<DataRescueMode> {
public:
    static TableRescueMode& Instance();
    std::string_view FileName() const override { return "RescueEventTable"; }
};
