#pragma once

#include "screens/tips/TipFrame.h"

// Both count down while they show, and give up at 0.

/// The player waits for the one whom he has invited to fight.
class InviterFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "Fr_wait_others_ac_invite";

    void Open(int seconds);
    void Tick();
    void Withdraw();

private:
    int _secondsLeft = 0;
};

/// The player is invited to fight.
class InviteeFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "Fr_wait_ac_invite";

    void Open(int seconds, std::string_view invitation);
    void Tick();
    void Answer(bool accept);

private:
    int _secondsLeft = 0;
};
