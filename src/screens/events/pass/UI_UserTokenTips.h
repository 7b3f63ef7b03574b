#pragma once

#include "base/DateTime.h"
#include "screens/tips/TipFrame.h"

/// Tells of a new season of the pass, once.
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

    std::string Key;
    DateTime _season; // the day of its end
    DateTime _lastUserTokenRefreshTime;
};
