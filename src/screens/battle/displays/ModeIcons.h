#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// An icon for each special rule of the battle, also for the harder hits of a long one. Its name shows as the rule
/// begins, and whenever it is tapped.
class ModeIcons final : public BattleDisplay {
public:
    void Open() override;
    void OnFrame() override;

private:
    void InitModeIcon();
    Node& UpdateIcon(std::string_view picture);
    static void OnClickModeIcon(Node& icon);
    void EventOpenModeIcon();
    Routine Introduce();
    void Unfold(bool open);

    std::vector<Ref<Node>> _showMagicIntroList;
    RoutineHandle _introduction;
    bool _damageHasGrown = false;
};
