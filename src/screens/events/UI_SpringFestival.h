#pragma once

/// The spring festival.
class UI_SpringFestival {
public:
    static bool HasRedPoint();
};
