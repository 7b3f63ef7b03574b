#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// An icon for each special rule of the battle. Its name shows as the battle begins, and whenever it is tapped.
class ModeIcons final : public BattleDisplay {
public:
    void Open() override;

private:
    void InitModeIcon();
    void UpdateIcon(std::string_view picture);
    static void OnClickModeIcon(Node& icon);
    void EventOpenModeIcon();
    Routine Introduce();
    void Unfold(bool open);

    std::vector<Ref<Node>> _showMagicIntroList;
    RoutineHandle _introduction;
};
