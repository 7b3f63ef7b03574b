#pragma once

#include "base/Geometry.h"
#include "base/Maybe.h"
#include "base/Ref.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Label;
class Node;

/// What a player sees of the interface at this moment. Nothing here lets time pass.
namespace Sight {

/// All that shows and fits the address, that of the topmost screen first. `Where` tells how addresses are written.
std::vector<Ref<Node>> Find(std::string_view address);
/// A name in the address that no layout gives and no node has: it can never show. Empty: there is none.
std::string UnknownName(std::string_view address);

/// Where a finger reaches the node, in design pixels; nothing while it is covered or out of view.
std::optional<Vec2> TouchPoint(Node& node);
/// The middle of what can be touched or seen of it.
Vec2 Middle(Node& node);
/// Scrolls the lists around it until it is in their windows. False when there was nothing to scroll.
bool BringIntoView(Node& node);
/// The list or the map that the finger drags and that has the node on it.
Maybe<Node> MovedWith(const Node& node);

/// Its text without markup.
std::string Words(const Label& label);
/// The labels on and below the node that have words and aren't faded out.
std::vector<Ref<Label>> Labels(Node& node);
/// The path below the interface's root.
std::string PathOf(const Node& node);

/// For the message of a failure: the open screens, what can be touched and what can be read.
std::string Describe();

}
