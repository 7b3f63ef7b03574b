#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// An icon for each special rule of the battle; a tap folds its name open or shut.
class ModeIcons final : public BattleDisplay {
public:
    void Open() override;

private:
    void InitModeIcon();
    void UpdateIcon(std::string_view picture);
    static void OnClickModeIcon(Node& icon);
    void EventOpenModeIcon();

    std::vector<Ref<Node>> _showMagicIntroList;
};
