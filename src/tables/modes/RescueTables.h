#pragma once

#include "tables/BaseTableReader.h"

/// The keys of the rescue buffs.
enum class RescueBuffType : int {
    Recover = 1,
    Thunderstroke = 2,
    HideBody = 3,
    ChangeSmall = 4,
    Ice = 5,
    Pellet = 6,
    Rebound = 7,
    Snipe = 9,
    Blast = 10,
    DoubleShot = 11,
    Fortress = 12,
    IceCircle = 13,
    Coalescence = 15,
    Barrage = 16,
    Conscious = 17,
    LiveLife = 22,
    ChangeBig = 23,
    Pounding = 28,
    AimAt = 30,
    FireCircle = 31,
    Revise = 32,
    Meteor = 33,
    Blizzard = 34,
    QuickHelp1 = 103,
    QuickHelp2 = 104,
    HolyLight1 = 105,
    HolyLight2 = 106,
    Breaking = 107,
    DogSoul1 = 108,
    DogSoul2 = 109,
    DogSoul3 = 110,
    CatSoul1 = 111,
    CatSoul2 = 112,
    CatSoul3 = 113,
};

/// A mode of the arcade, each with its special rule.
class DataBananaMode : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t name_id = 0;
    int32_t typeid_ = 0; // SpecialGameType
    int32_t des_id = 0;
    std::string Modeicon, icon2;

    static std::span<const Column> Columns()
    {
        using Row = DataBananaMode;
        static const Column columns[]
            = { &Row::id, &Row::name_id, &Row::typeid_, &Row::des_id, &Row::Modeicon, &Row::icon2 };
        return columns;
    }
};

class TableBananaMode : public BaseTableReader<DataBananaMode> {
public:
    static TableBananaMode& Instance();
    std::string_view FileName() const override { return "BananaModeRandomTable"; }

    /// The name of any mode.
    std::string GetRandomType() const;
    /// By the mode's own id.
    Maybe<const DataBananaMode> GetDataByTypeId(int id) const { return GetData(static_cast<uint32_t>(id)); }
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

/// What can happen at a place of the rescue map.
class DataRescueMode : public BaseTableData {
public:
    uint32_t eventId = 0;
    std::string eventTitle, eventIcon, eventDes;
    IntLists eventPos;
    FloatLists award; // item, count or a share of what the player gets elsewhere

    static std::span<const Column> Columns()
    {
        using Row = DataRescueMode;
        static const Column columns[]
            = { &Row::eventId, &Row::eventTitle, &Row::eventIcon, &Row::eventDes, &Row::eventPos, &Row::award };
        return columns;
    }
    void OnReaded() override;
};

class TableRescueMode : public BaseTableReader<DataRescueMode> {
public:
    static TableRescueMode& Instance();
    std::string_view FileName() const override { return "RescueEventTable"; }

    /// An event's rewards, item and count, for this player.
    static IntLists GetAward(const DataRescueMode& data);
};
