#pragma once

#include "screens/tips/TipFrame.h"

/// Two players face each other, and what stands between them slides aside.
class BattleTweenFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_PlayerBattleTween";

    void OnFrame() override;

private:
    bool _arenaMove = false;
    float _arenaTime = 0;
    int _arenaBeforeX = 0, _arenaAfterX = 0;
};
