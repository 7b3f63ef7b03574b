#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// A boss's name and health, and the damage done to it.
class BossBar final : public BattleDisplay {
public:
    static bool HasBoss();

    void Open() override;
    void OnFrame() override { UpdateWorldBossHpLabel(); }

private:
    void MakeRoom();
    void EventBossHpChanged(Maybe<EventParam> param);
    void ShowHealth(float curHp);
    void ShowShare(float share, std::string_view amount);
    void EventChangeWorldBossRate();
    void UpdateWorldBossHpLabel();

    Ref<Node> tBossParent, tBossDamage;
    std::string _name;
    float BossInitHp = 0;
    float lastWorldBossHpRate = 1, curWorldBossHpRate = 0; // the world boss's bar slides from one to the other
    float worldBossHpChangeTimer = 0; // seconds left
};
