#pragma once

/// The frame in which a gift that is on offer for a short time pops up.
class UI_EventPurchasePopup {
public:
    void Close();
};
