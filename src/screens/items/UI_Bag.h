#pragma once

/// The player's items.
class UI_Bag {
public:
    static bool HasRedPoint(); // it is full, or holds things to use
};
