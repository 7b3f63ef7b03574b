/*
 * Declares rows and readers for three power rankings, Prop, Star and Weapon, each with two tables:
 * one with mail texts and a picture, one of awards with an Unlock column. The three rank rows have
 * the same columns as each other, and so do the three award rows, but they are separate types that
 * share no base beyond BaseTableData. A change of layout therefore has to be made in each of the
 * three copies if they are to stay alike. The readers add only an accessor and a file name.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataEventRank_PropPoweRank : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Everything but the id is text, MailAward included. This type converts none of it, so whoever
       uses the award has to parse it. */
    std::string TypeId, Mail, BigPicture, MailAward, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventRank_PropPoweRank;
        static const Column columns[]
            = { &Row::ID, &Row::TypeId, &Row::Mail, &Row::BigPicture, &Row::MailAward, &Row::Group };
        /* The list is built on the first call and shared by later ones; being static, it outlives
           the call that returns a span over it. */
        return columns;
    }
};

class TableEventRank_PropPoweRank : public BaseTableReader<DataEventRank_PropPoweRank> {
public:
    static TableEventRank_PropPoweRank& Instance();
    /* Spelled PoweRank, like the class. This is a runtime text, so the compiler won't notice if it
       stops matching the table. */
    std::string_view FileName() const override { return "EventRank_PropPoweRank"; }
};

class DataEventRank_PropPowerAward : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string TypeId, Unlock, Award, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventRank_PropPowerAward;
        static const Column columns[] = { &Row::ID, &Row::TypeId, &Row::Unlock, &Row::Award, &Row::Group };
        return columns;
    }
};

class TableEventRank_PropPowerAward : public BaseTableReader<DataEventRank_PropPowerAward> {
public:
    static TableEventRank_PropPowerAward& Instance();
    std::string_view FileName() const override { return "EventRank_PropPowerAward"; }
};

class DataEventRank_StarPoweRank : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string TypeId, Mail, BigPicture, MailAward, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventRank_StarPoweRank;
        static const Column columns[]
            = { &Row::ID, &Row::TypeId, &Row::Mail, &Row::BigPicture, &Row::MailAward, &Row::Group };
        return columns;
    }
};

/* Each reader class is its own argument to Singleton, so the star rankings are held apart from the
   prop and weapon ones although the columns are the same. */
class TableEventRank_StarPoweRank : public BaseTableReader<DataEventRank_StarPoweRank> {
public:
    static TableEventRank_StarPoweRank& Instance();
    std::string_view FileName() const override { return "EventRank_StarPoweRank"; }
};

class DataEventRank_StarPowerAward : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string TypeId, Unlock, Award, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventRank_StarPowerAward;
        static const Column columns[] = { &Row::ID, &Row::TypeId, &Row::Unlock, &Row::Award, &Row::Group };
        return columns;
    }
};

class TableEventRank_StarPowerAward : public BaseTableReader<DataEventRank_StarPowerAward> {
public:
    static TableEventRank_StarPowerAward& Instance();
    std::string_view FileName() const override { return "EventRank_StarPowerAward"; }
};

class DataEventRank_WeaponPoweRank : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string TypeId, Mail, BigPicture, MailAward, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventRank_WeaponPoweRank;
        static const Column columns[]
            = { &Row::ID, &Row::TypeId, &Row::Mail, &Row::BigPicture, &Row::MailAward, &Row::Group };
        return columns;
    }
};

class TableEventRank_WeaponPoweRank : public BaseTableReader<DataEventRank_WeaponPoweRank> {
public:
    static TableEventRank_WeaponPoweRank& Instance();
    std::string_view FileName() const override { return "EventRank_WeaponPoweRank"; }
};

class DataEventRank_WeaponPowerAward : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Group is a single text that nothing here compares; a caller that wants the rows of one group
       has to filter them itself. */
    std::string TypeId, Unlock, Award, Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEventRank_WeaponPowerAward;
        static const Column columns[] = { &Row::ID, &Row::TypeId, &Row::Unlock, &Row::Award, &Row::Group };
        return columns;
    }
};

class TableEventRank_WeaponPowerAward : public BaseTableReader<DataEventRank_WeaponPowerAward> {
public:
    static TableEventRank_WeaponPowerAward& Instance();
    std::string_view FileName() const override { return "EventRank_WeaponPowerAward"; }
};
