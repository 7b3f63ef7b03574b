#pragma once

#include "engine/object/Node.h"
#include "ui/widgets/WealthCells.h"

class PlayerWealthBar;

/// The purses of a screen wait for a prize until it has been seen; only the one that pays for it follows at once.
class HeldPurses {
public:
    void Hold(const Node& screen, WealthCell paying);
    void Release();

private:
    Ref<PlayerWealthBar> _bar;
};
