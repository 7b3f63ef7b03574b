#pragma once

/// The magic stones.
class UI_Prop {
public:
    static bool MagicFindingNotice();
};
