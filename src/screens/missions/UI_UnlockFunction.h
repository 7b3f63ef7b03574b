#pragma once

/// The list of what opens at which level.
class UI_UnlockFunction {
public:
    static bool HasRedPoint();
    static bool HasNewUnlock();
};
