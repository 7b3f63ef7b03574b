#pragma once

#include "battle/sync/SyncRecords.h"
#include "battle/weapons/ThrowingArm.h"

/// Moves the arm of the other side, whoever plays it: the computer in stages, another player whose shot arrived, or a
/// replay.
class EnemyAI : public Component, public ThrowingArm {
public:
    using States = std::vector<RigidbodyStateInfo>;
    static constexpr int kBossRounds = 10; // then lightning ends the fight against a guild's or the world's boss

    /// The present battle's.
    static EnemyAI& Instance();
    void Init();

    void UpdateAI();
    void UpdatePvP();
    /// Prepares a shot as the other side made it; the next step releases it.
    void AttackNetSet(int pelkoID, Vec2 dir, float magnitude, Vec2 stonePos, const States& info, const States& info2);
    static void CheckBossFaceTo();
    static void SendBossSkill();
    Routine Wait2SendBossSkill();

    void OnFixedStep() override;

    bool OPEN_COMPONENT = false;

private:
    void UpdateReplay();
    bool StrikeWithLightning();
    bool WaitForProp();
    bool Prepare();
    void Release();
    /// The turn has ended before it, or another one comes first.
    void GiveUpShot();
    void Aim(float seconds); // since the arm was taken up

    float _AIThinkTime = 1; // seconds before the arm is taken up
    float _pullingStringTransitionTime = 0.8f;
    float _waitTime = 0.8f; // that the pulled arm is held
    float _timer = 0; // of the shot
    Vec2 direction;
    float _magnitude = 0; // received
    Vec2 _dir;
    Vec2 _netStonePos;
    States netInfoList, netInfoList2;
    float rePlayTimer = 0;
};
