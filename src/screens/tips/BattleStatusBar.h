#pragma once

#include "screens/tips/TipFrame.h"

#include <deque>

/// The time, the battery and the network's delay above a battle.
class BattleStatusBar final : public TipFrame {
public:
    static constexpr std::string_view kRegion = "AN_TOP";
    static constexpr std::string_view kName = "FR_StatusBar";

    /// Every second, also outside battles.
    void Tick();
    void OnFrame() override;

private:
    void RefreshBattery();
    Routine tryPingEverySec();
    int getAvaagePing() const;

    int updatebattery_level_tick = 0;
    std::deque<int> pingQueue; // milliseconds
};
