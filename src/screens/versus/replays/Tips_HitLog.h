#pragma once

#include "core/player/PlayerBattle.h"
#include "net/RequestGuard.h"
#include "screens/tips/TipFrame.h"

/// What each animal of a recorded battle has dealt, healed and taken, as shares of its side's sums.
class Tips_HitLog final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Replay";

    void Open(const Ptr<PlayerBattle::RecordData>& recorder);

private:
    RequestGuard _share;
};
