#pragma once

#include "screens/tips/TipFrame.h"

/// Invites a newcomer to the next mode, from a corner. Type 1: stages, 2: ranked fights.
class ModeInvitation final : public TipFrame {
public:
    static constexpr std::string_view kRegion = "AN_BUTTOM_RIGHT";
    static constexpr std::string_view kName = "FR_NewbeeFightChange";

    void Open(int type);
};

/// The same once a day, in the middle and without a way around it.
class DailyModeInvitation final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_DailySkipTip";

    void Open(int type);
};
