#pragma once

#include "screens/tips/TipFrame.h"

/// The grade before and after a season's end. Going on takes the season's reward.
class SeasonResetFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_GroupReset";

    /// "item,count;…|old score|new score"
    void Open(std::string_view report);
};

/// How the player has done in the last big season.
class AnnualReportFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_AnnualReport";

    struct Figures {
        int bestScore, wins, winRate, winStreak, favouriteAnimal; // the rate in percent
    };
    void Open(const Figures& figures);
};
