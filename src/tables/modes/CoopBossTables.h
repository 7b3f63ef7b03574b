#pragma once

#include "tables/BaseTableReader.h"

class Data2VEBattlePos : public BaseTableData {
public:
    uint32_t id = 0;
    Floats bossPos;
    FloatLists monsterPos;

    static std::span<const Column> Columns()
    {
        using Row = Data2VEBattlePos;
        static const Column columns[] = { &Row::id, &Row::bossPos, &Row::monsterPos };
        return columns;
    }
};

class Table2VEBattlePos : public BaseTableReader<Data2VEBattlePos> {
public:
    static Table2VEBattlePos& Instance();
    std::string_view FileName() const override { return "PVEBattle_2PVM_Pos"; }
};

class Data2VEBattleSkill : public BaseTableData {
public:
    uint32_t id = 0;
    std::string name, des;
    Ints skillUse; // the skill turns in which it fires
    int32_t waitRound = 0, interruptedType = 0, skillType = 0;
    float extraParam = 0;
    int32_t effReadyID = 0;
    std::string tipsReady;
    int32_t effStartID = 0;
    std::string tipsStart;
    int32_t effLockedID = 0, effHitID = 0;

    static std::span<const Column> Columns()
    {
        using Row = Data2VEBattleSkill;
        static const Column columns[] = { &Row::id, &Row::name, &Row::des, &Row::skillUse, &Row::waitRound,
            &Row::interruptedType, &Row::skillType, &Row::extraParam, &Row::effReadyID, &Row::tipsReady,
            &Row::effStartID, &Row::tipsStart, &Row::effLockedID, &Row::effHitID };
        return columns;
    }
    /// Any line that the boss says when it announces the skill or when it acts; empty when it has none.
    std::string GetRamdomReadyStr() const;
    std::string GetRamdomStartStr() const;
};

class Table2VEBattleSkill : public BaseTableReader<Data2VEBattleSkill> {
public:
    static Table2VEBattleSkill& Instance();
    std::string_view FileName() const override { return "PVEBattle_2PVM_Skill"; }
};

/// A boss at one difficulty.
class Data2VEBattleStage : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t stageID = 0, difficulty = 0;
    std::string stageName;
    int32_t bossLevel = 0, bossID = 0, bossHp = 0, bombHp = 0, bombDamage = 0;
    std::string bombPath;
    float minDamageRate = 0;
    Ints skills;
    int32_t equipID = 0, awardCount = 0;
    IntLists reward, helpReward;
    int32_t bossNameID = 0, des = 0, unlockLevel = 0;
    std::string bossIcon;
    int32_t power = 0;
    IntLists robotWaitTime; // for each robot partner the least and the most seconds before it comes
    float timeRate = 0;
    IntLists passAwardList;

    static std::span<const Column> Columns()
    {
        using Row = Data2VEBattleStage;
        static const Column columns[] = { &Row::id, &Row::stageID, &Row::difficulty, &Row::stageName, &Row::bossLevel,
            &Row::bossID, &Row::bossHp, &Row::bombHp, &Row::bombDamage, &Row::bombPath, &Row::minDamageRate,
            &Row::skills, &Row::equipID, &Row::awardCount, &Row::reward, &Row::helpReward, &Row::bossNameID, &Row::des,
            &Row::unlockLevel, &Row::bossIcon, &Row::power, &Row::robotWaitTime, &Row::timeRate, &Row::passAwardList };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(reward);
        CheckAwardString(helpReward);
        CheckAwardString(passAwardList);
    }
};

class Table2VEBattleStage : public BaseTableReader<Data2VEBattleStage> {
public:
    static Table2VEBattleStage& Instance();
    std::string_view FileName() const override { return "PVEBattle_2PVM_Stage"; }

    /// Every boss once, at its first difficulty.
    std::vector<const Data2VEBattleStage*> GetStageList() const;
    /// What a boss can give at a difficulty, or at any (0): each item once, with its largest count.
    IntLists GetAward(int stageID, int diff) const;
    Maybe<const Data2VEBattleStage> GetDataByStageID(int stageID) const;
    Maybe<const Data2VEBattleStage> GetDataByStageID(int stageID, int difficulty) const;
    std::vector<const Data2VEBattleStage*> GetDataListByStageID(int stageID) const;
};
