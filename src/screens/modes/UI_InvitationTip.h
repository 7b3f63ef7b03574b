#pragma once

/// An invitation into a co-op room.
class UI_InvitationTip {
public:
    static void Hide();
};
