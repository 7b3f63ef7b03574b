#pragma once

#include "base/DateTime.h"
#include "screens/tips/TipFrame.h"

/// Tells who hasn't seen this season's pass of it, once.
class UI_UserTokenTips final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_TokenStart";

    /// A season that he hasn't been told of makes the tip ready; at home it shows at once.
    void CheckDate(DateTime seasonEndTime);
    /// Only when it is ready.
    void Show();
    void SetDisable() { Hide(); }
    void OnCreate() override;

    bool ReadyToShow = false;

private:
    void Go();

    DateTime _season; // its end
    DateTime _lastUserTokenRefreshTime;
};
