#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// Each side's beasts and the gauge of its main one. In stages a tap holds the own beast back.
class BeastPanels final : public BattleDisplay {
public:
    void Open() override;
    void OnFrame() override;

private:
    struct Panel {
        Ref<Node> node;
        int powerNeed = 0;
        int shownPower = 0;
        int lastBeastPower = 0; // from which the bar grows
        float beastTimer = -1; // since the power changed
        float glowTimer = 0; // seconds left
    };

    Panel& Of(bool left) { return _panels[left ? 0 : 1]; }
    void EventGameStart();
    void InitBeastSkill(bool left);
    void OnClickBeast(bool left);
    void OnBeastStateChange(bool left);
    void EBeastPowerChanged(Maybe<EventParam> param);
    void EventBeastAttack(Maybe<EventParam> param);
    void UpdateBeast(bool left);
    void ShowPower(bool left, int power);

    Panel _panels[2];
};
