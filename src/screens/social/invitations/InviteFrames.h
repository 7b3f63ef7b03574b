#pragma once

#include "base/DateTime.h"
#include "net/RequestGuard.h"
#include "screens/tips/TipFrame.h"

// Both count down while they show, and give up at 0. The game's speed changes nothing in that: somebody else waits.

/// The player waits for the one whom he has invited to fight.
class InviterFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "Fr_wait_others_ac_invite";

    void Open(int seconds);
    void Tick();
    void Withdraw();
    /// The answer is the same for yes and no. After a yes the duel follows, and this is called again.
    void OnAnswered();

private:
    int _secondsLeft = 0;
    DateTime _end;
    std::optional<DateTime> _refusal; // when his answer must have been a no
};

/// The player is invited to fight.
class InviteeFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "Fr_wait_ac_invite";

    void Open(int seconds, std::string_view invitation);
    void Tick();
    void Answer(bool accept);
    void OnWithdrawn();

private:
    RequestGuard _answer;
    int _secondsLeft = 0;
    DateTime _end;
};
