#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Node.h"

/// A click on its node counts as one on another: a close button for a window that closes by its mask.
class Relay : public Component, public Touchable {
public:
    /// Clicks the active node of that name that is nearest to `from` in the tree, unless it is switched off.
    static void Click(const Node& from, std::string_view name);

    void Describe(Settings& settings) override { settings("to", _to); }
    void OnClick(Touch&) override { Click(GetNode(), _to); }

private:
    std::string _to;
};
