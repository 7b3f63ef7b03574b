#pragma once

/// The wheel of the stars.
class UI_EventZhanXing {
public:
    static bool CanGetTickets();
    static bool IsOpened();
};
