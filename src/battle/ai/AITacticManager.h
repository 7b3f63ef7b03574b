#pragma once

#include "battle/Forward.h"
#include "core/Manager.h"
#include "engine/object/Node.h"
#include "tables/battle/AITacticTables.h"

class DataAnimals;

/// Chooses for the computer who attacks whom.
///
/// Rows of the tactic table that fit the field become candidates. Each gets its targets and a weight; the heaviest is
/// taken, or in versus battles one by chance. The choice holds until `ResetAttacker`.
class AITacticManager : public SystemBasis<AITacticManager> {
public:
    using Nodes = std::vector<Ref<Node>>;

    /// A tactic that could be followed.
    struct AITacticInfo {
        DataAITactic data; // its own copy; `rate` becomes its weight
        Ref<Node> attacker;
        Ref<Node> target;
    };

    // --- AITacticManager.cpp: the choice
    /// Chosen when it is first asked for. Nobody: nobody can, or no tactic fits.
    Maybe<Node> Attacker();
    void SetAttacker(Maybe<Node> animal) { attacker = animal.Get(); }
    Maybe<Node> AimTarget() const { return aimTarget.Get(); }
    void SetAimTarget(Maybe<Node> target) { aimTarget = target.Get(); }
    Maybe<Node> PlayerLastAttacker() const { return playerLastAttacker.Get(); }
    void SetPlayerLastAttacker(Maybe<Node> animal);
    /// The table's rows by animal; read when it is empty.
    Dict<int, std::vector<DataAITactic>>& AllDataDic();
    /// The next question chooses anew.
    void ResetAttacker();
    void FindPvPAttaker();
    void CheckInfo(Maybe<const AITacticInfo> info, const Nodes& enemyList, const Nodes& myAniList);

    // --- AITacticManager.Targets.cpp
    /// Candidates with targets from such without.
    std::vector<AITacticInfo> GetInfoList(
        const std::vector<AITacticInfo>& datalist, const Nodes& enemyList, int enemyFormationID);
    static int GetPosAddHPRate(int enemyFormationID, int enemyPosID);

    // --- AITacticManager.Weights.cpp
    float GetCurTurnAttackAnimalRate(const Nodes& myList, int myAliveAniCount, const DataAnimals& targetAnimalsData);
    float GetTargetCostCoe(const Node& obj);
    Dict<int, float> GetTypeCoeDic(const Nodes& myAnimalList);
    float GetShanYangCoe(const Node& attacker);
    float GetXingXingCoe(const Node& attacker);
    float GetTuZiCOE(const Node& target);
    float GetShiZiCoe(const Node& attacker);
    float GetAttackQiECOE(const Node& target, int myAliveAniCounts);

    // --- AITacticManager.Masks.cpp: what isn't worth a try
    bool CheckMaskedTacticType1(int attackerTypeId, int tacticID, const Nodes& enemyList, int enemyformationID);
    bool CheckMaskedTacticTypes2To4(
        const Node& attacker, const Node& target, const Nodes& enemyList, int enemyformationID);

    // --- AITacticManager.Stages.cpp
    void FindTutorialAttacker();
    void FindStageAttcker();
    /// Who is best on the lowest boards when no tactic fits.
    Maybe<Node> GetAttacker();
    Maybe<Node> Get2VEAIAimTarget(Node& attacker);

    bool bForceHighAttack = false; // the shot takes the steep arc
    bool bCanHighAttack = false; // it may, past a shield

private:
    /// Who fights whom.
    struct Sides {
        Nodes attackers, own, enemies;
        int ownAlive = 0;
        int enemyFormation = 0;
    };
    /// What a formation has least of.
    struct Weakness {
        float DataAnimals::* coefficient; // how well an animal hits it
        float share; // that is left
    };

    static Sides FindSides();
    static Weakness FindWeakness(const Nodes& own, int alive);
    static float Threat(const Weakness& weakness, const DataAnimals& animal);
    std::vector<AITacticInfo> FindCandidates(const Sides& sides);
    void Weigh(std::vector<AITacticInfo>& candidates, const Sides& sides);
    float Weight(const AITacticInfo& info, const Sides& sides, const Dict<int, float>& types, const Weakness& weakness);
    void Draw(std::vector<AITacticInfo> candidates, const Sides& sides);
    void TakeFirst(const Sides& sides);
    bool FollowLesson();

    Maybe<Node> FindAnimal(const AITacticInfo& info, const Nodes& enemies, int formation);

    Ref<Node> attacker;
    Ref<Node> aimTarget;
    Ref<Node> playerLastAttacker;
    int lastTactic = -1; // those of its family make a combo
    Dict<int, std::vector<DataAITactic>> allDataDic;
};
