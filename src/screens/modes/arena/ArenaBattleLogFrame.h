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

    void OnCreate() override { HideOnClick({ "BT_Close" }); }
    void OnFrame() override;

private:
    Routine Replay(ArenaLogInfo::Side left, ArenaLogInfo::Side right);

    RoutineHandle _replay;
    float _arenaAfterX = 0; // where the marker is going
};
