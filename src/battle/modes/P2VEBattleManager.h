#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"

class Data2VEBattleStage;

/// The battle of two players against a boss.
class P2VEBattleManager : public Tracked {
public:
    static P2VEBattleManager& Instance();
    static bool IsEmpty();
    static void Release();

    Maybe<const Data2VEBattleStage> BattleStageData();
    const std::vector<Ref<ATKAndDamage>>& AtkList();
    Maybe<Node> Boss();
    void InitBoss(Node& boss);
    void AccountBossContinueDamage();
    void CheckFaceTo(bool toSide);
    void CheckSkill();

    int roomID = 0;
    float P2VESumDamage = 0;
    float P2VEMaxOneTurnDamage = 0;
    float P2VETurnDamage = 0;
    int LastAttackTurns = -1;
    Ref<AnimalATKAndDamage> lastLeftAttacker, lastRightAttacker;
    bool bPartnerOutBattle = false;
    int DamageReversalTurn = -1; // the pair of turns in which hits heal and heals hurt
    std::vector<Ref<Node>> AnimalList; // the boss's side
};
