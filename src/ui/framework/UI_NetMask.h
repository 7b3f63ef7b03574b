#pragma once

#include "engine/object/Node.h"

/// Marks what a tap may do at any time, because it only changes what is shown: a tab, a chat that opens.
class OnlyShows : public Component { };

/// Keeps touches away while a request is under way, but lets through what is marked, and text fields. A touch that it
/// keeps shows at once that the game waits.
class UI_NetMask : public Component {
public:
    void OnCreate() override;

private:
    void ShowWait(Node& cover, bool down);
};
