#pragma once

#include "battle/Lists.h"
#include "battle/weapons/ThrowingArm.h"

/// Aims and lets go, for the player and for the computer.
///
/// The battle screen tells which animal was touched and where the finger is: `AnimalAttacker`, `AttackDir` and once
/// `InstantiteWeapon`, then `PullingWeapon` for each move and `ReleaseStone`. How far the arm is pulled shows, but
/// doesn't change the speed of the shot.
class AttackManage : public Component, public ThrowingArm {
public:
    using Nodes = std::vector<Ref<Node>>;

    /// The present battle's.
    static AttackManage& Instance();
    void Init();
    float MaxMagnitude() const;
    void SetMaxMagnitude(float magnitude) { maxMagnitude = magnitude; }
    /// How far the finger has pulled, in the world.
    Vec2 AttackDir() const { return attackDir; }
    void SetAttackDir(Vec2 direction) { attackDir = direction; }

    // --- AttackManage.cpp: the player's aim
    void InstantiteWeapon();
    void PullingWeapon();
    void ReleaseStone() { ReleaseStone(-attackDir); }
    void ReleaseStone(Vec2 direction);
    void PlayerCancleAttack();
    /// The battle ends any aim in progress.
    void SystemCancelAttack();
    /// The share of hit points with which something on the list can be broken by one hit.
    static float GetNewbeeNotificationHpCoe(const Nodes& list, const Weapon& weapon, float coefficient);

    // --- AttackManage.Queries.cpp
    /// What lies under a point of the display; else the nearest body of the side to move that the finger is behind.
    static Maybe<Node> GetTargettedGO(Vec2 pixel);
    /// Where one of the right side's living animals is; there must be one.
    static Vec2 GetTargetPos();
    /// A rough aim to the right.
    static Vec2 GetDir(Vec2 animal, Vec2 target);

    // --- AttackManage.Newbee.cpp: a newcomer's shots
    bool CheckNewbeeCanAttack(int posID) const;
    Vec2 CheckNewBeeAttackDir(Vec2 direction);

    // --- AttackManage.AI.cpp: the opponent that this client plays
    void UpdateAIAttack();
    /// The computer shoots. When nobody on its side can, its turn passes.
    void AIAttackCallBack(bool isForce);
    void DelayAttack() { AIAttackCallBack(false); }
    /// Asks again later for a shot that came too early in the turn.
    Routine Wait2DelayAttack();
    /// The computer goes for a field prop in this turn.
    bool IsGetProp();
    /// A shot would meet the first field prop in the middle of the field.
    bool CheckCanShot();

    // --- AttackManage.Auto.cpp: the player lets the computer play
    void UpdateWaitForPlayerAttack();
    /// The side's first animal that can throw.
    static Maybe<Node> GetTuoGuanAttacker(bool isLeft);

    // --- AttackManage.PeakFight.cpp: a scripted first shot
    void UpdatePeakFightAttack();
    void UpdateDrag();
    /// Lets go, once the arm points roughly at the target.
    void CheckPeakFightShot(Vec2 dragDir);

    void OnFixedStep() override;

    bool OPEN_COMPONENT = false;
    Ref<Node> AnimalAttacker; // whom the player has touched
    float startDragTime = 1; // until the computer takes up its arm
    bool hasAttack = false; // the computer has shot in this turn
    bool isTuoGuanActive = false; // an automatic shot is on its way
    bool PeackFightLockInput = false;

private:
    enum class PropChoice { Open, Take, Leave };

    bool IsClientLeft() const;
    Nodes& OwnAnimals() const;
    Nodes& Targets() const;
    void Highlight(const Nodes& animals, bool on);
    void ShowHints();
    void HideHints(const Nodes& list);
    void CountShot() const;
    void TipSide() const;
    void EndAim();
    Vec2 BeginnersDirection(Vec2 direction) const;
    Vec2 LessonDirection() const;
    Vec2 SnapTo(Vec2 direction, const ATKList& targets) const;

    static bool IsAITurn();
    void ShootForAI(Node& animal);

    bool StartAutomaticPull(bool left);
    void StartScriptedPull();

    float maxMagnitude = 8; // field units
    Vec2 attackDir;
    int _lift = 0; // what is added to the thrower's draw order
    float alphaChangeHpCoe = -1; // -1: not known yet
    PropChoice RandomGetPropState = PropChoice::Open;
    Vec2 tuoGuanDir;
    float tuoGuanTimer = 0;
    Ref<Node> PeakFightAttacker;
    Ref<Node> peakFightTarget;
    float stateTimer = 0; // of the scripted pull
    float PeackFightAutoRelaseTimer = 0;
};
