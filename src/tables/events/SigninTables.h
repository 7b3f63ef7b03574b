/*
 * Declares rows and readers for four tables: a sign-in series in turns, a month calendar, a plain
 * list of awards and a list whose rows also carry needRmb. Columns() lists the fields of a row,
 * and the rows with an OnReaded() pass their awards through CheckAwardString there. The series is
 * searched by turn and the calendar by month and day; the other two readers add no look-up of
 * their own.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataCumulativeSignin : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t day = 0;
    // One flat list, unlike the lists of lists that hold the awards in the other sign-in rows.
    Ints awardList;
    std::string name;
    bool isShow = false;
    std::string skeldaName;
    int32_t turn = 0, gifid = 0;
    Ints words;

    static std::span<const Column> Columns()
    {
        using Row = DataCumulativeSignin;
        static const Column columns[] = { &Row::id, &Row::day, &Row::awardList, &Row::name, &Row::isShow,
            &Row::skeldaName, &Row::turn, &Row::gifid, &Row::words };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableCumulativeSignin : public BaseTableReader<DataCumulativeSignin> {
public:
    static TableCumulativeSignin& Instance();
    std::string_view FileName() const override { return "Event00_FirstSignTable"; }
    /// The days of one cycle.
    std::vector<const DataCumulativeSignin*> GetListByTurn(int turn) const
    {
        // Only turn is compared, so rows with isShow off are in the result too.
        return Where([=](const DataCumulativeSignin& row) { return row.turn == turn; });
    }
};

class DataSignInAward : public BaseTableData {
public:
    // month and day together pick a row; if two rows had the same pair, GetDataByMonthAndDay()
    // would return the first.
    uint32_t id = 0, month = 0, day = 0;
    // A filled totalSignAward is what puts a day into GetTotalAwardListByMonth(); signAward plays
    // no part there.
    IntLists signAward, totalSignAward;
    int32_t VIPLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataSignInAward;
        static const Column columns[]
            = { &Row::id, &Row::month, &Row::day, &Row::signAward, &Row::totalSignAward, &Row::VIPLevel };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(signAward);
        CheckAwardString(totalSignAward);
    }
};

class TableSignInAward : public BaseTableReader<DataSignInAward> {
public:
    static TableSignInAward& Instance();
    std::string_view FileName() const override { return "Event00_SigninNew"; }
    /// An empty row for a day that the month doesn't list.
    const DataSignInAward& GetDataByMonthAndDay(uint32_t month, uint32_t day) const;
    /// The days on which the sign-ins of the month so far earn something more.
    std::vector<const DataSignInAward*> GetTotalAwardListByMonth(uint32_t month) const;
};

class DataSignin : public BaseTableData {
public:
    uint32_t id = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataSignin;
        static const Column columns[] = { &Row::id, &Row::awardList };
        return columns;
    }
};

class TableSignin : public BaseTableReader<DataSignin> {
public:
    static TableSignin& Instance();
    std::string_view FileName() const override { return "Event01_SignInTable"; }
};

class DataSupperSignin : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t needRmb = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataSupperSignin;
        static const Column columns[] = { &Row::id, &Row::needRmb, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableSupperSignin : public BaseTableReader<DataSupperSignin> {
public:
    static TableSupperSignin& Instance();
    // The class is named for sign-in, but the file it reads is named for daily recharge, with Tale
    // as its spelling.
    std::string_view FileName() const override { return "Event06_DailyRechargeTale"; }
};
