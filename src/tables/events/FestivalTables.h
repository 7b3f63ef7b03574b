/*
 * Declares rows and readers for six festival tables. A reader only names its table and gives
 * access to its shared instance; finding and walking the rows is left to BaseTableReader. A row
 * type tells the reader about its members through Columns, and their C++ types settle whether a
 * cell is held as text, a number or lists of numbers. Many cells stay text, so code that counts or
 * compares with them has to parse them first.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataEventNew_Active : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Start_Date, Event_Time and LevelNeed are held as text too, so comparing them directly would
       go by characters: "10" sorts before "9". */
    std::string Type, Start_Date, Event_ID, Event_Value, Event_Time, LevelNeed, Serverchannel;

    /* The static array outlives the call, which the returned span relies on. An entry's place ties
       it to its column, as a member pointer holds no name. */
    static std::span<const Column> Columns()
    {
        using Row = DataEventNew_Active;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::Start_Date, &Row::Event_ID, &Row::Event_Value,
            &Row::Event_Time, &Row::LevelNeed, &Row::Serverchannel };
        return columns;
    }
};

class TableEventNew_Active : public BaseTableReader<DataEventNew_Active> {
public:
    static TableEventNew_Active& Instance();
    std::string_view FileName() const override { return "EventNew_Active"; }
};

class DataEventNew_FestivalExchange : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Group is one string here, so it doesn't fit EditionOf, which takes the split form that
       DataEventNew_NianShou has. */
    std::string Type, Recharge, Rechargename, Award, PurchaseNum, Reset, Banner, Tap, Label1, Label2, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventNew_FestivalExchange;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::Recharge, &Row::Rechargename, &Row::Award,
            &Row::PurchaseNum, &Row::Reset, &Row::Banner, &Row::Tap, &Row::Label1, &Row::Label2, &Row::Group };
        return columns;
    }
};

class TableEventNew_FestivalExchange : public BaseTableReader<DataEventNew_FestivalExchange> {
public:
    static TableEventNew_FestivalExchange& Instance();
    std::string_view FileName() const override { return "EventNew_FestivalExchange"; }
};

class DataEventNew_mail : public BaseTableData {
public:
    uint32_t Id = 0;
    /* Kept as plain text, so code that needs the award's numbers has to parse it. */
    std::string Reward;

    static std::span<const Column> Columns()
    {
        using Row = DataEventNew_mail;
        static const Column columns[] = { &Row::Id, &Row::Reward };
        return columns;
    }
};

class TableEventNew_mail : public BaseTableReader<DataEventNew_mail> {
public:
    static TableEventNew_mail& Instance();
    std::string_view FileName() const override { return "EventNew_mail"; }
};

class DataEventNew_NianShou : public BaseTableData {
public:
    uint32_t ID = 0;
    /* A number here, while Type is text in DataEventNew_Active and DataEventNew_FestivalExchange. */
    int32_t Type = 0;
    std::string MonsterName, Monsterpic;
    int32_t MonsterHp = 0;
    /* Lists of awards, not amounts of damage: OnReaded puts both through CheckAwardString. */
    IntLists MonsterHurt, MonsterKill;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventNew_NianShou;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::MonsterName, &Row::Monsterpic, &Row::MonsterHp,
            &Row::MonsterHurt, &Row::MonsterKill, &Row::Group };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(MonsterHurt);
        CheckAwardString(MonsterKill);
    }
};

class TableEventNew_NianShou : public BaseTableReader<DataEventNew_NianShou> {
public:
    static TableEventNew_NianShou& Instance();
    std::string_view FileName() const override { return "EventNew_NianShou"; }
};

class DataEventNew_NianShouSeed : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Text, unlike the numeric ID beside it. */
    std::string BOSS_ID;

    static std::span<const Column> Columns()
    {
        using Row = DataEventNew_NianShouSeed;
        static const Column columns[] = { &Row::ID, &Row::BOSS_ID };
        return columns;
    }
};

class TableEventNew_NianShouSeed : public BaseTableReader<DataEventNew_NianShouSeed> {
public:
    static TableEventNew_NianShouSeed& Instance();
    std::string_view FileName() const override { return "EventNew_NianShouSeed"; }
};

class DataEventNew_ShengZhuang : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Day;
    /* Lists of lists, so one row can carry several awards of either kind. */
    IntLists Reward, AdvancedReward;

    static std::span<const Column> Columns()
    {
        using Row = DataEventNew_ShengZhuang;
        static const Column columns[] = { &Row::ID, &Row::Day, &Row::Reward, &Row::AdvancedReward };
        return columns;
    }
};

class TableEventNew_ShengZhuang : public BaseTableReader<DataEventNew_ShengZhuang> {
public:
    static TableEventNew_ShengZhuang& Instance();
    std::string_view FileName() const override { return "EventNew_ShengZhuang"; }
};
