#pragma once

#include "tables/BaseTableReader.h"

class DataActorGrowth : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t animalID = 0, growLevel = 0, nextLevel = 0, mission_1 = 0, mission_2 = 0, mission_3 = 0, stepLength = 0,
            goldGain = 0;
    Ints reward;

    static std::span<const Column> Columns()
    {
        using Row = DataActorGrowth;
        static const Column columns[] = { &Row::id, &Row::animalID, &Row::growLevel, &Row::nextLevel, &Row::mission_1,
            &Row::mission_2, &Row::mission_3, &Row::stepLength, &Row::goldGain, &Row::reward };
        return columns;
    }
    void OnReaded() override;
    /// The time of a money step, shortened by what the player's guild, VIP level and grade grant.
    float GetTrueStepLength() const;
    /// What a step of the full length brings then.
    int GetTrueGoldGain() const;
};

class TableActorGrowth : public BaseTableReader<DataActorGrowth> {
public:
    static TableActorGrowth& Instance();
    std::string_view FileName() const override { return "ActorGrowthTable"; }
    /// A hero shares the growth of its ordinary form.
    Maybe<const DataActorGrowth> GetActorGrowthByActorId(int actorId, int growLevel) const;
    int GetActorMaxGrowth(int actorId) const;
};

class DataStarPower : public BaseTableData {
public:
    uint32_t star = 0;
    int32_t limitLevel = 0;
    float starParam = 0;
    int32_t SR_Cost = 0, SSR_Cost = 0, XR_Cost = 0;
    float powerParam = 0;
    int32_t srExtraPower = 0, ssrExtraPower = 0, xrExtraPower = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStarPower;
        static const Column columns[] = { &Row::star, &Row::limitLevel, &Row::starParam, &Row::SR_Cost, &Row::SSR_Cost,
            &Row::XR_Cost, &Row::powerParam, &Row::srExtraPower, &Row::ssrExtraPower, &Row::xrExtraPower };
        return columns;
    }
    /// Pieces for reaching the star; out of reach for units of other qualities than SR, SSR and XR.
    int PiecesFor(int quality) const;
};

class TableStarPower : public BaseTableReader<DataStarPower> {
public:
    static TableStarPower& Instance();
    std::string_view FileName() const override { return "HeroTable"; }
    int GetStarCost(int star, int quality) const;
    int GetStarExtraPower(int star, int quality) const;
    float GetPowerParamByStar(int star) const;
};

class DataUnitLevel : public BaseTableData {
public:
    uint32_t id = 0;
    Ints unit_cost1, unit_return_1, unit_cost2, unit_return_2, unit_cost3, unit_return_3, unit_cost4, unit_return_4;
    int32_t banana_cost1 = 0, banana_cost2 = 0, banana_cost3 = 0, banana_cost4 = 0, expAward1 = 0, expAward2 = 0,
            expAward3 = 0, expAward4 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitLevel;
        static const Column columns[] = { &Row::id, &Row::unit_cost1, &Row::unit_return_1, &Row::unit_cost2,
            &Row::unit_return_2, &Row::unit_cost3, &Row::unit_return_3, &Row::unit_cost4, &Row::unit_return_4,
            &Row::banana_cost1, &Row::banana_cost2, &Row::banana_cost3, &Row::banana_cost4, &Row::expAward1,
            &Row::expAward2, &Row::expAward3, &Row::expAward4 };
        return columns;
    }
    // What a unit's next level costs and gives. A hero's quality counts one less.
    const Ints& UnitCostFor(int quality) const;
    int BananaCostFor(int quality) const;
    int ExpAwardFor(int quality) const;
    void OnReaded() override;
};

class TableUnitLevel : public BaseTableReader<DataUnitLevel> {
public:
    static TableUnitLevel& Instance();
    std::string_view FileName() const override { return "UnitLevel"; }
    // Without a row the price is out of reach and nothing is given.
    Ints GetLevelUpUnitCost(int level, int quality) const;
    int GetLevelUpBananaCost(int level, int quality) const;
    int GetLevelUpExpAward(int level, int quality) const;
    int GetDevideItemCounts(int level, int quality) const;
    int GetDevideRebackBanana(int level, int quality) const;
};

class DataLevelBreak : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t unitLevel = 0;
    Ints cost_actor, cost_stick;
    int32_t powerTeam = 0;
    float attribute = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataLevelBreak;
        static const Column columns[]
            = { &Row::id, &Row::unitLevel, &Row::cost_actor, &Row::cost_stick, &Row::powerTeam, &Row::attribute };
        return columns;
    }
};

class TableLevelBreak : public BaseTableReader<DataLevelBreak> {
public:
    static TableLevelBreak& Instance();
    std::string_view FileName() const override { return "UnitPowerExtraTable"; }
    // The first row, in file order, at, up to, above, or from a level.
    Maybe<const DataLevelBreak> GetDataByLevel(int level) const;
    Maybe<const DataLevelBreak> GetDataByRecentlyLevel(int recentlyLevel) const;
    Maybe<const DataLevelBreak> GetNextDataByCurLevel(int level) const;
    Maybe<const DataLevelBreak> GetNearestDataByLevel(int level) const;
    /// 0 without a row: no break-through is left.
    static int GetBreakStoneCost(Maybe<const DataLevelBreak> data, int quality, bool isActor);
};
