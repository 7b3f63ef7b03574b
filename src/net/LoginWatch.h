#pragma once

#include "core/Manager.h"

#include <string>
#include <string_view>

/// Most requests may fail unnoticed; those on the way into the game may not, or the player would wait for ever. This
/// knows the one message that the way in hangs on. When that fails, the player is told and led back to the login.
class LoginWatch : public Singleton<LoginWatch> {
public:
    static constexpr int kTakeUpSession = 9998; // who is in the game asks for it on a new line

    /// In place of the former one. Awaiting the same again doesn't give it more time.
    void Await(int actionId);
    bool Awaits(int actionId) const { return _awaited != 0 && _awaited == actionId; }
    bool IsWaiting() const { return _awaited != 0; }
    void Cancel() { _awaited = 0; }

    // what becomes of messages, awaited or not
    void OnApplied(int actionId);
    void OnFailed(int actionId, std::string_view how);
    /// False when nothing was awaited, so that the loss is still to be dealt with.
    bool OnLineLost();
    /// The root object tells the player of this one.
    void OnUnreachable(std::string_view why);
    /// Once a frame.
    void Update();

    /// Ends the connection; the player reads the language text `textId` and goes back to the login.
    void GiveUp(std::string why, int textId = kServerFailed);
    /// Why the way in has failed last, for developers; empty if it never has.
    const std::string& Failure() const { return _failure; }

private:
    static constexpr int kServerFailed = 21100;

    int _awaited = 0; // an action id
    double _deadline = 0; // real time since the start
    std::string _failure;
};
