#pragma once

#include "engine/object/Node.h"

#include <optional>
#include <set>
#include <string>
#include <vector>

/// What lies before the player in the topmost screen and the overlays, as the tour sees it.
namespace View {

struct Target {
    Ref<Node> node;
    std::string id; // its path; the same when the screen is made anew
    std::string kind; // shared by like rows
    bool inOverlay = false;
};

enum class Access { Free, Scrolled, Covered, Away };

/// All that would answer a tap, whether a finger gets there or not.
std::vector<Target> Targets();
/// `Away`: behind a window or beyond the display, as is proper. `Covered`: by something small.
Access AccessTo(Node& node);
/// Tabs look like rows, but each has a page of its own.
bool IsTab(const Node& node);

bool HasFloatingWords();
/// The kinds of all labels and touch areas: a view with a new one is a new place.
std::set<std::string> Features();
/// What is wrong with the texts and pictures, one line each.
std::vector<std::string> Flaws();

}
