#pragma once

#include "engine/object/Node.h"

/// Marks what a tap may do at any time, because it only changes what is shown: a tab, a chat that opens.
class OnlyShows : public Component { };

/// Marks a button that is tapped many times in a row, such as for a level each. Taps that come while the answer to the
/// last one is under way follow it one by one. Never for what is bought: there a second tap is often impatience.
class CountsTaps : public Component {
public:
    void Add(Vec2 place);
    void OnFrame() override;
    void OnDisable() override { _waiting = 0; }

private:
    int _waiting = 0;
    Vec2 _place; // in design pixels
};

/// Keeps touches away while a request is under way, but lets through what is marked, and text fields. After a
/// touch that it keeps, the sign that the game waits comes sooner, but not for a double tap on a quick line.
class UI_NetMask : public Component {
public:
    void OnCreate() override;

private:
    void TakePress(Node& cover, bool down);
};
