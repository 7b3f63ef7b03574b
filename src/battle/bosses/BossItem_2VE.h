#pragma once

#include "battle/Forward.h"
#include "battle/bosses/BossItem.h"

/// The boss of two players: it counts their damage, ends the battle when its pool runs out, and casts on both sides.
class BossItem_2VE final : public BossItem {
public:
    AnimalATKAndDamage& bossATK() const;
    void TakeBossDamage(float damage) override;

    /// Half of each side falls asleep.
    static void Skill_MiHuanQu(int tunrs);
    /// Lightning strikes one animal after the other.
    void Skill_ShenFaNuLei(float damage);
    /// For a pair of turns hits heal and heals hurt.
    static void Skill_LiangLiFanZhuan();
    static void Skill_KillAll();

    void OnFrame() override;

private:
    static void Sleep(bool left, int turns);
    static Routine Lightning(bool left, float damage);
    static void Kill(bool left);
    static Routine Wait2DelayCheckSkill();
    void Fall();

    bool bInit = false; // the pool has been seen above 0
    bool _falls = false;
};
