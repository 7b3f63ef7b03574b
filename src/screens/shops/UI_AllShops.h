#pragma once

/// The shops of the modes.
class UI_AllShops {
public:
    static bool Notice();
};
