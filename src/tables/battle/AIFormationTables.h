#pragma once

#include "tables/BaseTableReader.h"

struct FormationData;

/// How strong the enemies of the rescue map are, from a score on.
class DataAIDataCaculator : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0, equipID = 0;
    float equipCOE = 0;
    int32_t addLevel = 0;
    Ints stars;

    static std::span<const Column> Columns()
    {
        using Row = DataAIDataCaculator;
        static const Column columns[]
            = { &Row::id, &Row::score, &Row::equipID, &Row::equipCOE, &Row::addLevel, &Row::stars };
        return columns;
    }
};

class TableAIDataCaculator : public BaseTableReader<DataAIDataCaculator> {
public:
    static TableAIDataCaculator& Instance();
    std::string_view FileName() const override { return "AIDataCaculatorTable"; }

    /// The last row below the score, else the first one.
    Maybe<const DataAIDataCaculator> GetDataByScore(int score) const;
};

/// A guild that opponents pretend to belong to.
class DataAIGuild : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t icon = 0;
    std::string name;
    int32_t rd = 0; // weight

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
    std::string_view FileName() const override { return "AIGuildTable"; }

    /// The guild of an opponent of this level, who may well have none.
    Maybe<const DataAIGuild> GetRandomAI(int level) const;
};

/// A formation for opponents that the program plays.
class DataPvPAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t times = 0;
    std::string formation;
    int32_t minScore = 0; // -n: for a new player's battle number n only
    int32_t maxScore = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPvPAI;
        static const Column columns[] = { &Row::id, &Row::times, &Row::formation, &Row::minScore, &Row::maxScore };
        return columns;
    }
};

class TablePvPAI : public BaseTableReader<DataPvPAI> {
public:
    static TablePvPAI& Instance();
    std::string_view FileName() const override { return "PVPAITable"; }

    /// The keys of the formations for a score; with `bRank` new players meet what is reserved for them.
    Ints GetScoreTypeList(int score, bool bRank) const;
    /// The formation text of an opponent in a match. `starAddList` says how many units get one star, two stars …; the
    /// ability is a row of `TableStageAbility` and its factor.
    std::string GetFormationStr(
        int levelSumAddTimes, const Ints& starAddList, int AbilityID, float AbilityRate, int enemyLevel) const;
    /// The enemy of a place on the rescue map: the same for the same seed.
    Ptr<FormationData> GetRescueModeFormationStr(
        int score, int seed, int levelSumAddTimes, const Ints& starAddList, int AbilityID, float AbilityRate) const;
};

/// A formation for one of a new player's first ranked battles.
class DataNewbeePVPRobot : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0;
    Ints param; // the ranked wins and the win streak that it takes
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
    std::string_view FileName() const override { return "PVPNewBeeFormatTable"; }

    /// The next one that this player is to meet.
    Maybe<const DataNewbeePVPRobot> TryGetData() const;
};
