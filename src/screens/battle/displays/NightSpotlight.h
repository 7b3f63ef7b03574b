#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// At night only a window of the field is lit. It follows who aims, then the weapon, and else rests on a formation.
class NightSpotlight final : public BattleDisplay {
public:
    void Open() override { _opAreaMask = Child("nightMode"); }
    void OnLateFrame() override { UpdateNightMode(); }

private:
    enum class Lit { Nothing, Shot, LeftSide, RightSide };

    void UpdateNightMode();
    void ChooseTarget();
    void SetNightModeTarget(Vec2 onField, Lit kind);

    Ref<Node> _opAreaMask;
    Vec2 night_mode_lastTargetPos, night_mode_targetPos; // the ends of its glide, in the mask's space
    float night_mode_timer = 0;
    Lit night_mode_lastState = Lit::Nothing;
};
