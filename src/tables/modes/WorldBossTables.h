/*
 * Holds the world boss tables: the bosses, the rewards for damage, the marks of the leading
 * player, and the rewards for guilds and persons. Rewards for battle, guild and person come in two
 * tables, one plain and one for multiple servers, with types of their own because the field names
 * and the table name differ. Seven of the eight row types pass their reward to CheckAwardString
 * when read. The leader marks are the one table with extra state, a list of thresholds that
 * OnInitialized() must fill before TrySearchIndex() is used.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataPVBossTable_BattleReward : public BaseTableData {
public:
    uint32_t Id = 0;
    // The threshold that belongs to the reward. This reader adds no search for it, so a caller has
    // to compare the rows itself.
    int32_t Damage = 0;
    IntLists Award;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_BattleReward;
        static const Column columns[] = { &Row::Id, &Row::Damage, &Row::Award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TablePVBossTable_BattleReward : public BaseTableReader<DataPVBossTable_BattleReward> {
public:
    static TablePVBossTable_BattleReward& Instance();
    std::string_view FileName() const override { return "PVBossTable_BattleReward"; }
};

// Has the same three kinds of field as DataPVBossTable_BattleReward, but calls the reward
// RewardString and the number ID. Code written for one type therefore doesn't compile for the
// other without a change.
class DataPVBossTable_BattleRewardMultiServer : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Damage = 0;
    // Already a list of integer lists in spite of its name, so it needs no parsing by the caller.
    IntLists RewardString;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_BattleRewardMultiServer;
        static const Column columns[] = { &Row::ID, &Row::Damage, &Row::RewardString };
        return columns;
    }
    void OnReaded() override { CheckAwardString(RewardString); }
};

class TablePVBossTable_BattleRewardMultiServer : public BaseTableReader<DataPVBossTable_BattleRewardMultiServer> {
public:
    static TablePVBossTable_BattleRewardMultiServer& Instance();
    std::string_view FileName() const override { return "PVBossTable_BattleRewardMultiServer"; }
};

// One boss with its picture, equipment and three skills. Each skill is spread over a name, a
// description, a list of values and an icon, and the meaning of the values differs from skill to
// skill. There is no reward among the fields, so OnReaded() isn't overridden.
class DataWorldBossStage : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Name;
    int32_t typeID = 0;
    std::string formation, skillName_1, skillDes_1;
    Floats skillValue_1; // the prop of each round
    std::string skillName_2, skillDes_2;
    Floats skillValue_2; // what each further hit of a turn loses, the least share that stays
    std::string skillName_3, skillDes_3;
    Floats skillValue_3; // object type or 0, share of damage added
    std::string Skill1_Icon, Skill2_Icon, Skill3_Icon, BossIcon, BossPicture;
    int32_t EquipID = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWorldBossStage;
        // The skills' names, descriptions and values come first and the three icons follow as a
        // block, just as the fields are declared. Keep both lists in step when a field is added.
        static const Column columns[] = { &Row::ID, &Row::Name, &Row::typeID, &Row::formation, &Row::skillName_1,
            &Row::skillDes_1, &Row::skillValue_1, &Row::skillName_2, &Row::skillDes_2, &Row::skillValue_2,
            &Row::skillName_3, &Row::skillDes_3, &Row::skillValue_3, &Row::Skill1_Icon, &Row::Skill2_Icon,
            &Row::Skill3_Icon, &Row::BossIcon, &Row::BossPicture, &Row::EquipID };
        return columns;
    }
};

class TableWorldBossStage : public BaseTableReader<DataWorldBossStage> {
public:
    static TableWorldBossStage& Instance();
    std::string_view FileName() const override { return "PVBossTable_Boss"; }
};

/// A mark that the damage of the leading player passes: it lifts the damage of all players.
class DataPVBossTable_LeaderEffect : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Name;
    // The damage that has to be exceeded: GetConfigByHurt() doesn't count a mark that is merely
    // equalled. The rows need to rise by this value, as that method takes the last one passed.
    int32_t Need = 0;
    // A number here, while the guild and person reward rows have a text field of the same name.
    float BuffEffect = 0;
    IntLists Award;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_LeaderEffect;
        static const Column columns[] = { &Row::Id, &Row::Name, &Row::Need, &Row::BuffEffect, &Row::Award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

// Offers two ways to find a mark: GetConfigByHurt() gives the row itself, TrySearchIndex() its
// place. They differ at the edge, as the first leaves out a mark equal to the damage.
class TablePVBossTable_LeaderEffect : public BaseTableReader<DataPVBossTable_LeaderEffect> {
public:
    static TablePVBossTable_LeaderEffect& Instance();
    std::string_view FileName() const override { return "PVBossTable_LeaderEffect"; }
    // Copies Need from the rows into _needDamageList; until it has run, the list is empty and
    // there is nothing to search.
    void OnInitialized() override;

    /// The last mark below the leader's damage.
    Maybe<const DataPVBossTable_LeaderEffect> GetConfigByHurt(int hurt) const;
    /// The place of the last mark that isn't above `num`.
    bool TrySearchIndex(int num, int& index) const;

private:
    // Entry i belongs to row i of Values(), so an index found here can be used on the rows.
    // Sorting or filtering this list alone would break that link.
    Ints _needDamageList;
};

class DataPVBossTable_RewardForGuild : public BaseTableData {
public:
    uint32_t Id = 0;
    // Text, so it can't be used in a calculation as the BuffEffect of DataPVBossTable_LeaderEffect
    // can.
    std::string BuffEffect;
    IntLists Award;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_RewardForGuild;
        static const Column columns[] = { &Row::Id, &Row::BuffEffect, &Row::Award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TablePVBossTable_RewardForGuild : public BaseTableReader<DataPVBossTable_RewardForGuild> {
public:
    static TablePVBossTable_RewardForGuild& Instance();
    std::string_view FileName() const override { return "PVBossTable_RewardForGuild"; }
};

class DataPVBossTable_RewardForGuildMultiServer : public BaseTableData {
public:
    uint32_t ID = 0;
    // The rank is kept as text, so finding the row for a given rank takes parsing first.
    std::string RankShow;
    IntLists RewardString;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_RewardForGuildMultiServer;
        static const Column columns[] = { &Row::ID, &Row::RankShow, &Row::RewardString };
        return columns;
    }
    void OnReaded() override { CheckAwardString(RewardString); }
};

class TablePVBossTable_RewardForGuildMultiServer : public BaseTableReader<DataPVBossTable_RewardForGuildMultiServer> {
public:
    static TablePVBossTable_RewardForGuildMultiServer& Instance();
    std::string_view FileName() const override { return "PVBossTable_RewardForGuildMultiServer"; }
};

// Built like DataPVBossTable_RewardForGuild, yet a separate type, since a reader is tied to one
// row type and one table name.
class DataPVBossTable_RewardForPerson : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string BuffEffect;
    IntLists Award;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_RewardForPerson;
        static const Column columns[] = { &Row::Id, &Row::BuffEffect, &Row::Award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TablePVBossTable_RewardForPerson : public BaseTableReader<DataPVBossTable_RewardForPerson> {
public:
    static TablePVBossTable_RewardForPerson& Instance();
    std::string_view FileName() const override { return "PVBossTable_RewardForPerson"; }
};

// The counterpart for multiple servers: RankShow takes the place of BuffEffect, and RewardString
// that of Award.
class DataPVBossTable_RewardForPersonMultiServer : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string RankShow;
    IntLists RewardString;

    static std::span<const Column> Columns()
    {
        using Row = DataPVBossTable_RewardForPersonMultiServer;
        static const Column columns[] = { &Row::ID, &Row::RankShow, &Row::RewardString };
        return columns;
    }
    void OnReaded() override { CheckAwardString(RewardString); }
};

class TablePVBossTable_RewardForPersonMultiServer : public BaseTableReader<DataPVBossTable_RewardForPersonMultiServer> {
public:
    static TablePVBossTable_RewardForPersonMultiServer& Instance();
    std::string_view FileName() const override { return "PVBossTable_RewardForPersonMultiServer"; }
};
