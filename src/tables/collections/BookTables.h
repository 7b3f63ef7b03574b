/*
 * Describes the book table and the tables for ranks, scores and awards around it. TableBook groups
 * its rows by item on initialization, and its lookups read a book's levels from that grouping. Two
 * pairs of classes have nearly the same names but read different tables: one pair keeps its
 * columns as text, the other has typed fields and lookups by type and group.
 */
#pragma once

#include "tables/BaseTableReader.h"

// Not to be confused with DataBookPowerRank, whose name differs by one letter and whose TypeId is
// a number rather than text.
class DataBookPoweRank : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string TypeId, Mail, BigPicture, MailAward, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataBookPoweRank;
        static const Column columns[]
            = { &Row::ID, &Row::TypeId, &Row::Mail, &Row::BigPicture, &Row::MailAward, &Row::Group };
        return columns;
    }
};

class TableBookPoweRank : public BaseTableReader<DataBookPoweRank> {
public:
    static TableBookPoweRank& Instance();
    std::string_view FileName() const override { return "BookPoweRank"; }
};

// Despite the 2 in its name, this is the row of the table called BookPowerAward;
// DataBookPowerAward belongs to EventNew_PowerAward.
class DataBookPowerAward2 : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string TypeId, Unlock, Award, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataBookPowerAward2;
        static const Column columns[] = { &Row::ID, &Row::TypeId, &Row::Unlock, &Row::Award, &Row::Group };
        return columns;
    }
};

class TableBookPowerAward2 : public BaseTableReader<DataBookPowerAward2> {
public:
    static TableBookPowerAward2& Instance();
    std::string_view FileName() const override { return "BookPowerAward"; }
};

// One level of a book. The rows that share an itemId form the book.
class DataBook : public BaseTableData {
public:
    uint32_t id = 0;
    // The progress needed for this level is needParam, and it must not fall from one level to the
    // next, or GetCanMaxLevel stops too early.
    int32_t type = 0, level = 0, itemId = 0, quality = 0, needParam = 0;
    std::string des;
    int32_t valueType = 0, value = 0, breakStoneNeed = 0;
    Ints levelAward;

    static std::span<const Column> Columns()
    {
        using Row = DataBook;
        static const Column columns[] = { &Row::id, &Row::type, &Row::level, &Row::itemId, &Row::quality,
            &Row::needParam, &Row::des, &Row::valueType, &Row::value, &Row::breakStoneNeed, &Row::levelAward };
        return columns;
    }
    void OnReaded() override { CheckAwardString(levelAward); }
};

class TableBook : public BaseTableReader<DataBook> {
public:
    static TableBook& Instance();
    std::string_view FileName() const override { return "BookTable"; }
    // The groups hold pointers to the rows, so they can be built only once the rows are in place
    // and must be rebuilt if those are replaced.
    void OnInitialized() override { _dic = GroupBy(&DataBook::itemId); }

    const Groups& Entries() const { return _dic; }
    /// The first level of every book of a kind.
    std::vector<const DataBook*> GetListByType(int type) const;
    /// The level that `nValue` progress reaches.
    int GetCanMaxLevel(int itemID, int nValue) const;
    // Reads the type from the book's first level and gives 0 if there is none.
    int GetHonorTypeByItemID(int itemID) const;
    /// Levels count from 1.
    Maybe<const DataBook> GetDataByItemIdAndHonorLevel(int itemId, int honorLevel) const;
    // Counts the rows, which is the top level because levels start at 1 and leave no gaps.
    int GetMaxHonorLevel(int itemId) const { return static_cast<int>(_dic.Get(itemId).size()); }

private:
    Groups _dic; // a book's levels
};

class DataBookTableScore : public BaseTableData {
public:
    uint32_t ID = 0;
    // These columns are text, Score included, so a caller has to convert them before calculating.
    std::string EventType, Quality, PerType, Score;

    static std::span<const Column> Columns()
    {
        using Row = DataBookTableScore;
        static const Column columns[] = { &Row::ID, &Row::EventType, &Row::Quality, &Row::PerType, &Row::Score };
        return columns;
    }
};

class TableBookTableScore : public BaseTableReader<DataBookTableScore> {
public:
    static TableBookTableScore& Instance();
    std::string_view FileName() const override { return "BookTableScore"; }
};

class DataBookPowerRank : public BaseTableData {
public:
    uint32_t Id = 0;
    // Rank and TypeId together narrow the choice, but rows for different groups can still share
    // both.
    int32_t Rank = 0, TypeId = 0, MailId = 0;
    Strings BigPicture;
    IntLists award;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataBookPowerRank;
        static const Column columns[]
            = { &Row::Id, &Row::Rank, &Row::TypeId, &Row::MailId, &Row::BigPicture, &Row::award, &Row::Group };
        return columns;
    }
    // The award is a list of lists here, unlike levelAward in DataBook, which is a single flat
    // list.
    void OnReaded() override { CheckAwardString(award); }
};

class TableBookPowerRank : public BaseTableReader<DataBookPowerRank> {
public:
    static TableBookPowerRank& Instance();
    std::string_view FileName() const override { return "EventNew_PoweRank"; }
    // `Group` is that of the running event.
    Maybe<const DataBookPowerRank> GetDataByTypeId(int typeId, const Strings& Group) const;
    // The rank must match exactly; a rank that lies between two rows finds nothing and gives null.
    Maybe<const DataBookPowerRank> GetDataByTypeId(int typeId, const Strings& Group, int rank) const;
    // Collects the rows that the first overload would choose from, in table order.
    std::vector<const DataBookPowerRank*> GetListByTypeId(int typeId, const Strings& Group) const;
};

class DataBookPowerAward : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TypeId = 0, UnlockValue = 0;
    IntLists Award;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataBookPowerAward;
        static const Column columns[] = { &Row::Id, &Row::TypeId, &Row::UnlockValue, &Row::Award, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TableBookPowerAward : public BaseTableReader<DataBookPowerAward> {
public:
    static TableBookPowerAward& Instance();
    std::string_view FileName() const override { return "EventNew_PowerAward"; }
    /// `Group` is that of the running event.
    std::vector<const DataBookPowerAward*> getDataByTypeId(int typeId, const Strings& Group) const;
};
