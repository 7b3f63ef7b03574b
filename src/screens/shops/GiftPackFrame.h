#pragma once

#include "base/DateTime.h"
#include "screens/tips/TipFrame.h"

/// The offer of a gift pack, with the time that is left for it.
class GiftPackFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_GiftPerfab";

    /// Every second: counts down while one shows, else shows the next that waits.
    static void Tick();

private:
    DateTime giftPackRestTime;
};
