#pragma once

#include "screens/tips/TipFrame.h"

/// A title that the player has earned, with what it gives.
class NewTitleFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_TitleTips";
    void Open(int titleId);

    void OnDisable() override;

private:
    void Wear(int titleId);
};

/// A letter from a boss for two, who can be challenged from now on.
class BossLetterFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_BossUnlock";
    void Open(int stageId);
    void Unfold();
};
