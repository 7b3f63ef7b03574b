/*
 * Holds the row types and readers for help texts, tips, jump targets and update notices. A row
 * lists its members in Columns, and its reader inherits loading and lookup from BaseTableReader.
 * Three readers add something of their own: TableHow groups its rows once they are in, TableIntro
 * turns a row into finished text, and TableResourceUpdateNotice filters by time. Some rows hold
 * text directly and others hold only a number for it, so check the field's type before showing it.
 */
#pragma once

#include "base/DateTime.h"
#include "tables/BaseTableReader.h"

class DataHow : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0;
    std::string typeName, detail, skipTo;
    Ints param;
    int32_t isBest = 0, unlockId = 0, isHideSkip = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataHow;
        // Kept static because the span does not own the array. The entries are bare member
        // pointers without names, so a new field must go in at the place that matches the data.
        static const Column columns[] = { &Row::id, &Row::type, &Row::typeName, &Row::detail, &Row::skipTo, &Row::param,
            &Row::isBest, &Row::unlockId, &Row::isHideSkip };
        return columns;
    }
};

class TableHow : public BaseTableReader<DataHow> {
public:
    static TableHow& Instance();
    std::string_view FileName() const override { return "HowTable"; }
    // Fills howDic from the loaded rows, so the groups are empty until this has run. They hold
    // pointers to the table's rows, not copies, and must be built again if the rows are replaced.
    void OnInitialized() override { howDic = GroupBy(&DataHow::type); }

    Groups howDic; // the ways to obtain each type of resource
};

class DataIntro : public BaseTableData {
public:
    uint32_t id = 0;
    // The id of a language text, not the text itself; GetUIIntro looks the words up in the
    // player's language.
    int32_t des_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataIntro;
        static const Column columns[] = { &Row::id, &Row::des_id };
        return columns;
    }
};

class TableIntro : public BaseTableReader<DataIntro> {
public:
    // Rows are found by the number of the screen: GetUIIntro casts its argument to the unsigned id
    // and looks that up.
    static TableIntro& Instance();
    std::string_view FileName() const override { return "introTable"; }
    /// The text behind a help button, in black.
    std::string GetUIIntro(int eUIType) const;
};

class DataJumpUIConfig : public BaseTableData {
public:
    uint32_t Id = 0;
    Strings param;

    static std::span<const Column> Columns()
    {
        using Row = DataJumpUIConfig;
        static const Column columns[] = { &Row::Id, &Row::param };
        return columns;
    }
};

class TableJumpUIConfig : public BaseTableReader<DataJumpUIConfig> {
public:
    static TableJumpUIConfig& Instance();
    std::string_view FileName() const override { return "JumpUI"; }
};

class DataLevelintro : public BaseTableData {
public:
    uint32_t id = 0;
    // A string in the row itself, unlike des_id in DataIntro, so it does not change with the
    // player's language by way of a text id.
    std::string des;

    static std::span<const Column> Columns()
    {
        using Row = DataLevelintro;
        static const Column columns[] = { &Row::id, &Row::des };
        return columns;
    }
};

class TableLevelintro : public BaseTableReader<DataLevelintro> {
public:
    static TableLevelintro& Instance();
    std::string_view FileName() const override { return "LevelintroTable"; }
};

class DataResourceUpdateNotice : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Type = 0;
    // Dates as lists of numbers: year, month, day, then perhaps hour and minute. Begin is included
    // in the period and End is not; with three numbers both mean 05:00 on that day.
    Ints Begin, End;
    int32_t TapType = 0;
    std::string Tap, Notice;

    static std::span<const Column> Columns()
    {
        using Row = DataResourceUpdateNotice;
        static const Column columns[]
            = { &Row::ID, &Row::Type, &Row::Begin, &Row::End, &Row::TapType, &Row::Tap, &Row::Notice };
        return columns;
    }
};

class TableResourceUpdateNotice : public BaseTableReader<DataResourceUpdateNotice> {
public:
    static TableResourceUpdateNotice& Instance();
    std::string_view FileName() const override { return "ResourceUpdateNotice"; }
    /// The notices whose time it is, by the device's clock.
    std::vector<const DataResourceUpdateNotice*> GetNoticeList(DateTime curTime) const;
};

class DataTips : public BaseTableData {
public:
    uint32_t id = 0;
    // A number, so it cannot be shown as it is, unlike the Notice string of
    // DataResourceUpdateNotice.
    int32_t content_id = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTips;
        static const Column columns[] = { &Row::id, &Row::content_id };
        return columns;
    }
};

class TableTips : public BaseTableReader<DataTips> {
public:
    static TableTips& Instance();
    std::string_view FileName() const override { return "tipsTable"; }
};
