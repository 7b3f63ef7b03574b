#pragma once

#include "engine/object/Node.h"

#include <optional>

class DataNewbee2;

/// How a step names what it points at: "UI_Main/BT_Room", with any steps between left out, or a word that stands for a
/// node which depends on the player's things.
namespace GuidePaths {

/// A step's target as paths; `backup` does as well.
struct Resolved {
    std::string path, backup;
};

/// Nothing when the word stands for a node that no screen has found.
std::optional<Resolved> Resolve(const DataNewbee2& step);
/// Of several that fit, the nearest.
Maybe<Node> Find(const Node& root, std::string_view path, bool withHidden = false);
/// What takes the touches for a path that shows: the node itself or the first below it.
Maybe<Node> FindTouchable(std::string_view path);

}
