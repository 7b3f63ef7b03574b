#pragma once

#include "features/modes/arena/ArenaRecords.h"
#include "screens/tips/TipFrame.h"

/// Replays a fight of the tournament as a tug of war between the two players' five kinds of power.
class ArenaBattleLogFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_PlayerBattleTween";

    /// With `justOrder` the winner stands on the left.
    void ShowArenaBattleLog(const ArenaLogInfo& log, bool justOrder);
    /// A tie goes to the side with no more power in all.
    static bool LeftWins(const ArenaLogInfo::Side& left, const ArenaLogInfo::Side& right, size_t kind);

    void OnCreate() override { HideOnClick({ "FR_Window/BT_Close", "FR_Win/LB_Continue" }); }
    void OnFrame() override;

private:
    /// Shows who has won each kind in turn and pushes the marker towards its loser; then the result.
    Routine StopArenaAnimator(std::vector<bool> leftWins);

    RoutineHandle _replay;
    float _arenaAfterX = 0; // where the marker is going
};
