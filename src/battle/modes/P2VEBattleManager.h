#pragma once

#include "battle/Forward.h"
#include "core/Manager.h"
#include "engine/object/Node.h"
#include "util/SeededRandom.h"

#include <optional>

class BossItem_2VE;
class Data2VEBattleSkill;
class Data2VEBattleStage;
enum class BombType : int;

/// The battle of two players against a boss: the boss's side, where it hangs, and its skills. It lives from the match
/// until `Release`.
class P2VEBattleManager : public Singleton<P2VEBattleManager> {
public:
    enum class SkillType : int { 昏睡 = 1, 纵火, 牢笼, 天雷, 诅咒, 收割, 召唤分身, 召唤食物, 召唤护卫, 召唤炸弹 };

    /// A skill that has been announced. Its pairs are for the left and the right side.
    struct SkillInfo {
        int id = 0;
        int restTurn = 0; // checks before it fires
        int readyEffID = 0;
        std::array<int, 2> lockedEffID {};
        std::array<Ref<ATKAndDamage>, 2> lockedAtk;
    };

    // --- P2VEBattleManager.cpp
    P2VEBattleManager() { Init(); }
    static bool IsEmpty() { return !_current; }
    static void Release() { Drop(); }

    Maybe<const Data2VEBattleStage> BattleStageData() const;
    /// Its root.
    Maybe<Node> Boss() const;
    void InitBoss(BossItem_2VE& boss);
    /// An animal of the boss's side comes or goes, with all that it hangs from.
    void Join(Node& animal);
    void Leave(Node& animal);
    const std::vector<Ref<ATKAndDamage>>& AtkList() const { return atkList; }
    /// Another layout; both clients draw alike.
    void RandomPos();
    Vec2 GetBossPos() const;
    Vec2 GetBombPos(int index) const;
    /// The boss's side turns to the side that has shot, or to the other one.
    void CheckFaceTo(bool bAttackChesk);
    void AccountBossContinueDamage();
    /// Two items.
    void SpawnBomb(BombType type);

    // --- P2VEBattleManager.Skills.cpp
    /// Once a turn at most.
    void CheckSkill();
    /// Has the turn's skills used now, if they haven't been. True once they have.
    bool CatchUpOnSkills();
    /// Something of a skill lands in so many seconds. The turn waits for it.
    void StrikeIn(float seconds);
    bool IsStriking() const;
    /// The turn whose skills were used last.
    int SkillTurn() const { return _usedSkillTurn; }
    void EventBossSkill();
    void DoSkill(const Data2VEBattleSkill& skill);
    /// A boss that is held or taunted forgets those announced skills that can be interrupted.
    void CheckSkillOnAttacked();
    /// Just these, each with the checks before it fires.
    void SetAnnounced(const std::vector<std::pair<int, int>>& skills);
    static Maybe<ATKAndDamage> GetLockedTarget(SkillType type, size_t index);

    int roomID = 0, stageID = 0, difficulty = 0;
    float P2VESumDamage = 0;
    float P2VEMaxOneTurnDamage = 0;
    float P2VETurnDamage = 0;
    int LastAttackTurns = -1;
    Ref<Node> turnAttacker; // who has thrown in this turn before the boss did
    Ref<AnimalATKAndDamage> lastLeftAttacker, lastRightAttacker;
    bool bPartnerOutBattle = false;
    int DamageReversalTurn = -1; // the pair of turns in which hits heal and heals hurt
    std::vector<Ref<Node>> AnimalList; // the boss's side
    std::vector<SkillInfo> SkillList;
    int CurPosID = -1;

private:
    void Init();
    SeededRandom& Rand();
    void Announce(const Data2VEBattleSkill& skill);
    void Prepare(const Data2VEBattleSkill& skill, int restTurn);
    void Say(const std::string& words) const;
    static void Skill_ZuZhou(const Data2VEBattleSkill& skill) { StrikeLocked(skill, SkillType::诅咒); }
    static void Skill_ShouGe(const Data2VEBattleSkill& skill) { StrikeLocked(skill, SkillType::收割); }
    static void StrikeLocked(const Data2VEBattleSkill& skill, SkillType type);
    static void _laoLong(const Ref<AnimalATKAndDamage>& atk);
    static void GetLockedInfo(const Data2VEBattleSkill& skill, SkillInfo& info);
    void CheckLockedInfo();
    static void EndSkillEff(const SkillInfo& info);
    void EventBattleEnd();

    static inline Ref<P2VEBattleManager> _current;
    std::vector<Ref<ATKAndDamage>> atkList;
    Ref<BossItem_2VE> _boss;
    std::optional<SeededRandom> _rand;
    int lastSkillTurn = -1;
    int _usedSkillTurn = -1; // follows it when the event has come
    double _strikingUntil = 0; // game time
};
