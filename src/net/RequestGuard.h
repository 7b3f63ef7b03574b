#pragma once

#include "base/Callback.h"

class GameAction;

/// "A request is under way", without a flag that somebody has to clear: `Net` tells the guard how each request ends.
///
///     _claim.Send([&] { NetManager::RequestGetGradeAward(id); });
class RequestGuard : public Tracked {
public:
    /// Runs `request` now, unless what it sent before is still under way; false when nothing went out. `onFailed` runs
    /// when that is refused, damaged, late or cut off, but not after `Release`, logout or the guard's end.
    bool Send(const Callback<>& request, Callback<> onFailed = {});
    bool Busy() const;
    /// Stops waiting. The reply is still applied.
    void Release();
    static void ReleaseAll();

private:
    friend class Net;
    static void OnSent(const GameAction& action, bool onBattleLine);
    /// Gives what is to be called if it has failed.
    [[nodiscard]] static Callback<> OnEnded(const GameAction& action);
    static void OnLineDropped(bool battleLine);
};
