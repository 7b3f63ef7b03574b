/*
 * Declares a tip frame that takes InvitationInfo records through OnInvitated and has a queue for
 * them as its state, beside a flag that starts true and a count of seconds that starts at zero.
 */
#pragma once

#include "screens/tips/TipFrame.h"
#include "ui/framework/TipRecords.h"

#include <deque>

/// Invitations into co-op rooms, one at a time: `TipFrame::Get<UI_InvitationTip>().OnInvitated(info)`.
class UI_InvitationTip final : public TipFrame {
public:
    static constexpr std::string_view kRegion = "AN_BUTTOM_RIGHT", kName = "FR_Invitaion";

    void OnInvitated(const InvitationInfo& info);
    /// With all that wait.
    static void Dismiss();

    void OnFrame() override;

private:
    bool Passes(const InvitationInfo& info) const;
    void StartShow();
    void Present(const InvitationInfo& info);
    void ChangeShowStranger();
    void RefreshShowStranger();

    std::deque<InvitationInfo> Queue;
    bool ShowStranger = true;
    float _secondsLeft = 0;
};
