#pragma once

#include <vector>

/// The red points of the home screen's chests: which of them the player has looked at.
class ChestDots {
public:
    static void InitRedPoint(int count) { states.assign(static_cast<size_t>(count), false); }
    static void ClearRedPoint() { states.clear(); }
    static void SetRedPoint(int index, bool state)
    {
        if (Exists(index)) {
            states[static_cast<size_t>(index)] = state;
        }
    }
    static bool GetRedPoint(int index) { return Exists(index) && states[static_cast<size_t>(index)]; }

private:
    static bool Exists(int index) { return index >= 0 && static_cast<size_t>(index) < states.size(); }

    static inline std::vector<bool> states;
};
