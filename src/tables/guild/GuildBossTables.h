/*
 * Declares rows and readers for the guild bosses, their positions on the field and the rank
 * rewards. The readers add no lookups and the rows do not override OnReaded, so callers work
 * through the base reader and have to interpret the cells themselves.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataGuildBoss : public BaseTableData {
public:
    uint32_t id = 0;
    std::string BossName;
    int32_t BossID = 0;
    std::string BossIcon;
    int32_t BossAtlas = 0;
    // Wider than the other numbers, so it can exceed 2147483647; arithmetic with it should stay in
    // int64_t.
    int64_t BaseHp = 0;
    int32_t BossLevel = 0, BossSpeed = 0, AwardMoney = 0, AwardExp = 0, OnceSliver = 0, DailySliver = 0, bgID = 0,
            bombHp = 0, BombDamage = 0;
    IntLists bossProp; // turn, prop
    int32_t abilityID = 0;
    Floats RewardRmbDiamondRate, RewardGuildCoinRate;
    IntLists b;

    static std::span<const Column> Columns()
    {
        using Row = DataGuildBoss;
        // Static because the span that is returned refers to this array after the call has ended.
        static const Column columns[] = { &Row::id, &Row::BossName, &Row::BossID, &Row::BossIcon, &Row::BossAtlas,
            &Row::BaseHp, &Row::BossLevel, &Row::BossSpeed, &Row::AwardMoney, &Row::AwardExp, &Row::OnceSliver,
            &Row::DailySliver, &Row::bgID, &Row::bombHp, &Row::BombDamage, &Row::bossProp, &Row::abilityID,
            &Row::RewardRmbDiamondRate, &Row::RewardGuildCoinRate, &Row::b };
        return columns;
    }
};

class TableGuildBoss : public BaseTableReader<DataGuildBoss> {
public:
    static TableGuildBoss& Instance();
    std::string_view FileName() const override { return "UnionTable_Monster"; }
};

class DataMonsterPos : public BaseTableData {
public:
    uint32_t id = 0;
    // The first entry is special, so bomb n, counted from 1, is at index n.
    IntLists pos; // of the boss, then of each bomb, in field coordinates

    static std::span<const Column> Columns()
    {
        using Row = DataMonsterPos;
        static const Column columns[] = { &Row::id, &Row::pos };
        return columns;
    }
};

class TableMonsterPos : public BaseTableReader<DataMonsterPos> {
public:
    static TableMonsterPos& Instance();
    std::string_view FileName() const override { return "UnionTable_MonsterPos"; }
};

class DataUnionTable_MonsterRank : public BaseTableData {
public:
    uint32_t ID = 0;
    // The bounds are text, so convert them before comparing: as strings, "10" comes before "9".
    std::string Min, Max, Reward;

    static std::span<const Column> Columns()
    {
        using Row = DataUnionTable_MonsterRank;
        static const Column columns[] = { &Row::ID, &Row::Min, &Row::Max, &Row::Reward };
        return columns;
    }
};

class TableUnionTable_MonsterRank : public BaseTableReader<DataUnionTable_MonsterRank> {
public:
    static TableUnionTable_MonsterRank& Instance();
    std::string_view FileName() const override { return "UnionTable_MonsterRank"; }
};
