#pragma once

#include "core/Manager.h"
#include "net/ActionParam.h"
#include "net/RequestGuard.h"

/// Tells the server how a fight has ended. A result without an answer may have counted or not: it stays on the device,
/// and goes out again once the player is on a new line or back from the battle, unless what the server tells of him
/// shows that it has counted.
class FightReport : public Singleton<FightReport> {
public:
    /// `action` is one of those that `FightReport.cpp` lists. `done` also gets the answer to a repeated result while
    /// the battle is still there, and nothing when only the answer was lost. `failed`: it is refused, late or cut off.
    void Send(int action, const ActionParam& result, ActionCallback done = {}, Callback<> failed = {});
    /// Keeps the result of a fight whose verdict the server still owes, or what it has come to so far, in case the
    /// player leaves or the game ends. `Send` replaces it.
    static void Expect(int action, const ActionParam& result);
    /// Forgets it: the fight has ended otherwise.
    static void Drop(int action, const ActionParam& result = {});
    void SendLost();
    /// A result of this player has no answer yet.
    static bool HasLost();

private:
    void Repeat(int number);
    /// To who still looks at the battle's end, or else in a word.
    void ShowOutcome(int number, const Ptr<ActionResult>& reply);

    RequestGuard _request;
    ActionCallback _done;
    int _doneNumber = 0; // of the result that `_done` waits for
};
