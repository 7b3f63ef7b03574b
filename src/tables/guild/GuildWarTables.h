#pragma once

#include "tables/BaseTableReader.h"

/// What it pays to destroy the formation of a member of this level.
class DataGuildWarDestory : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t guild_gold = 0, guild_contribution = 0, banana = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildWarDestory;
        static const Column columns[] = { &Row::id, &Row::guild_gold, &Row::guild_contribution, &Row::banana };
        return columns;
    }
    void OnReaded() override;
};

class TableGuildWarDestory : public BaseTableReader<DataGuildWarDestory> {
public:
    static TableGuildWarDestory& Instance();
    std::string_view FileName() const override { return "UnionTable_BattleReward"; }
};

/// A level of the guild war, which the power of all guilds decides, with the rewards for the first, the second and the
/// other guilds, each for its best member and for the others.
class DataGuildWarAward : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t language_id = 0, award_debris_id = 0, lowest_value = 0, highest_value = 0, fmvp_diamond = 0,
            fmvp_debris = 0, fmember_diamond = 0, fmember_debris = 0, smvp_diamond = 0, smvp_debris = 0,
            smember_diamond = 0, smember_debris = 0, tmvp_diamond = 0, tmvp_debris = 0, tmember_diamond = 0,
            tmember_debris = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildWarAward;
        static const Column columns[] = { &Row::id, &Row::language_id, &Row::award_debris_id, &Row::lowest_value,
            &Row::highest_value, &Row::fmvp_diamond, &Row::fmvp_debris, &Row::fmember_diamond, &Row::fmember_debris,
            &Row::smvp_diamond, &Row::smvp_debris, &Row::smember_diamond, &Row::smember_debris, &Row::tmvp_diamond,
            &Row::tmvp_debris, &Row::tmember_diamond, &Row::tmember_debris };
        return columns;
    }
};

class TableGuildWarAward : public BaseTableReader<DataGuildWarAward> {
public:
    static TableGuildWarAward& Instance();
    std::string_view FileName() const override { return "UnionTable_SumReward"; }

    /// The top level has no upper bound.
    Maybe<const DataGuildWarAward> GetGuildWarId(int powerValue) const;
};
