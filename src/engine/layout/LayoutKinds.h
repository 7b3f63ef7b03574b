#pragma once

#include "engine/layout/LayoutAttributes.h"
#include "engine/layout/LayoutFlow.h"

/// A size as an element writes it: "200x80", "60" for both, "*" for the parent's, "-40" for that less 40, "50%" of it,
/// or nothing for the natural length ("200x": the height).
struct LayoutSize {
    std::optional<Vec2> value;
    bool covers = false; // both follow the parent
    bool waits = false; // the parent's isn't known yet

    /// `keepsShape`: a single length changes the other one along with it.
    static LayoutSize Parse(
        std::string_view text, std::optional<Vec2> natural, std::optional<Vec2> room, bool keepsShape = false);
};

/// What elements take over from those above them.
struct LayoutStyle {
    bool paper = false; // they lie on paper: plum text without an outline
    int font = 24;
    std::optional<Vec2> room; // the parent's size
    bool samples = false; // texts of the language table show their sample
};

/// A node on its way from an element to a template.
struct LayoutNode {
    std::string_view kind;
    NodeTemplate node;
    ComponentTemplate main; // takes the attributes that nothing else asks for; without a class there is none
    std::optional<Vec2> natural; // without one it is as large as its children need
    bool sized = false; // by its element
    Pivot pivot = Pivot::Center;
    LayoutFlow flow;
};

/// The elements that aren't shared templates.
namespace LayoutKinds {

/// What may later stand in a text's place, or nothing.
using Wording = std::string_view (*)(std::string_view text);
/// A label without a size is made wide enough for that, too.
void LeaveRoomFor(Wording wording);

bool IsNode(std::string_view name);
bool IsGroup(std::string_view name);
/// Before the size and the children are known.
void Begin(LayoutNode& made, LayoutAttributes& attributes, const LayoutStyle& style);
/// Afterwards: `box` is what it takes up, `children` its children's pieces, whose nodes it has taken. Returns the final
/// box.
Rect End(LayoutNode& made, Rect box, const std::vector<LayoutPiece>& children);
LayoutFlow ReadFlow(LayoutAttributes& attributes, const LayoutFlow& fallback);

}
