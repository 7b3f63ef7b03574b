#pragma once

#include "battle/Forward.h"
#include "core/Manager.h"
#include "engine/object/Node.h"

class DataBeastDetail;
struct BeastInfo;

/// The beasts of both sides, for one battle. After each shot of its side the main beast strikes once: with its skill
/// when its gauge is full. The two others only lend it passive values.
class BeastBattleManager : public Singleton<BeastBattleManager> {
public:
    enum class 筛选条件 : int { 攻击者 = 1, 生命最低, 生命最高, 受伤最多, 随机, 随机受伤, 所有 };
    enum class 单位类型 : int { 单位 = 1, 棍子, 绳子, 动物 };
    enum class 被动技能 : int { 初始能量 = 1, 技能效果, 能量返还, 普攻伤害 };
    using Targets = std::vector<Ref<ATKAndDamage>>;

    /// The active skill of a row.
    struct Skill {
        explicit Skill(const DataBeastDetail& row);

        bool onOwnSide = false;
        筛选条件 condition {};
        int count = 0;
        单位类型 unit {};
        int type = 0; // 1 hurts, 2 heals
        int extraBuff = 0, turns = 0;
        float buffRate = 0; // 0: always
        float repeats = 0; // above 1 an object may be chosen again
    };

    static constexpr int kMainSlot = 1;

    BeastBattleManager() { Init(); }
    static void Release() { Drop(); }
    static Maybe<const BeastInfo> BeastAt(int slot, bool bLeft);
    static Maybe<const DataBeastDetail> RowAt(int slot, bool bLeft);

    // --- BeastBattleManager.cpp: the gauges
    void Init();
    int LeftPower() const { return _leftPower; }
    int RightPower() const { return _rightPower; }
    int Power(bool bLeft) const { return bLeft ? _leftPower : _rightPower; }
    void SetLeftPower(int power) { SetPower(true, power); }
    void SetRightPower(int power) { SetPower(false, power); }
    bool& Waits(bool bLeft) { return bLeft ? leftWait : rightWait; }
    void OnGameStart();
    void OnTurnStartAddPower();
    void OnKillAddPower(ATKAndDamage& atk);
    void OnDeathAddPower(ATKAndDamage& atk);
    void ResetPower(bool bLeft);
    static float GetInactiveSkillValue(被动技能 type, bool bLeft);

    // --- BeastBattleManager.Attack.cpp
    /// The beast of the side to move has its go; the battle goes on as with a weapon in the air.
    void EventBeastAttack();
    /// What beasts have hit in this turn.
    Targets& CurTurnDamageList();
    static Maybe<ATKAndDamage> GetBeastNormalAttackTarget(bool bLeft);
    static Targets GetBeastSkillAttackTarget(const DataBeastDetail& data, bool bLeft);
    /// The best target last; equal ones keep their order.
    static Targets SortTarget(筛选条件 p, Targets list, int seed);

    int LeftMaxPower = 0, RightMaxPower = 0;
    bool leftWait = false, rightWait = false; // its owner holds it back
    float LeftTreasureDamageRate = 0, RightTreasureDamageRate = 0;
    Ref<Node> leftPanel, rightPanel; // widgets from which the shots leave; without them from above the formation

private:
    void SetPower(bool bLeft, int power);
    void EventBeastNormalAttack(bool bLeft);
    void EventBeastSkillAttack(bool bLeft);
    Vec2 StartPoint(bool bLeft) const;
    static Routine DelayShot(bool bLeft, Vec2 startPos, Ref<ATKAndDamage> target, float delay, int index);

    int _leftPower = 0, _rightPower = 0;
    Targets _curTurnDamageList;
    int lastDamageTurn = -1;
};
