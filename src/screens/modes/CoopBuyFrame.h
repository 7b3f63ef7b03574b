#pragma once

#include "screens/tips/TipFrame.h"

/// Offers another battle against a boss for two.
class CoopBuyFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "Fr_Purchase";

    /// `done` follows a purchase and a refusal, but not a lack of money.
    void Open(int fee, int restTimes, Callback<> done);
};
