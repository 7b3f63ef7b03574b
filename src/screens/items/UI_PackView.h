#pragma once

/// The bag.
class UI_PackView {
public:
    static bool CanShowBagBreakRedPoint();
};
