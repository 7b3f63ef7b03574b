#pragma once

#include "engine/object/Node.h"
#include "engine/widget/Grid.h"

#include <string>
#include <string_view>

class Body;
class Hinge;

/// Reaches one property of a widget by its path in a single call. A missing node is logged and nothing happens, or the
/// neutral value comes back. The empty path is the node itself.
namespace UIHelp {

Maybe<Node> GetChild(Maybe<Node> node, std::string_view childPath);
/// The component at a path. Without `addIfNotExists` a missing one gives nothing.
template <class T> Maybe<T> GetComponent(Maybe<Node> node, std::string_view path, bool addIfNotExists = false);

void SetActive(Maybe<Node> node, bool active);
void SetActive(Maybe<Node> node, std::string_view path, bool active);
void SetAllChildActive(Maybe<Node> node, bool active);

std::string GetLabelText(Maybe<Node> node, std::string_view path);
void UpdateLabelText(Maybe<Node> node, std::string_view path, std::string_view text);
std::string GetSpriteName(Maybe<Node> node, std::string_view path);
void UpdateSprite(Maybe<Node> node, std::string_view path, std::string_view icon);
void UpdateSpriteColor(Maybe<Node> node, std::string_view path, Color color);
void UpdateSpriteColor(Maybe<Node> node, int index, std::string_view path, Color color); // below the child at `index`
void UpdateColor(Maybe<Node> node, Color color); // every active sprite
void UpdateFillAmount(Maybe<Node> node, std::string_view path, float amount);
void UpdateSpriteWidth(Maybe<Node> node, std::string_view path, int width);
/// A bar: as wide as `value` is of `maxValue`, hidden when nothing would show.
void UpdateSpriteProgress(Maybe<Node> node, std::string_view path, float value, float maxValue, int maxWidth);

Vec2 GetLocalPostion(Maybe<Node> node, std::string_view path = {});
void UpdateLocalPostion(Maybe<Node> node, std::string_view path, Vec2 position);
void UpdatePostion(Maybe<Node> node, Vec2 position); // in the world
Vec2 GetLocalScale(Maybe<Node> node, std::string_view path = {});
void UpdateLocalScale(Maybe<Node> node, std::string_view path, Vec2 scale);
void UpdateLocalEularAngle(Maybe<Node> node, std::string_view path, float degrees);
void Rotate(Maybe<Node> node, float degrees);
void UpdateLayer(Maybe<Node> node, std::string_view path, std::string_view layerName);
void UpdateScaleX(Maybe<Node> node, std::string_view path, float value);
void SetParent(Maybe<Node> child, Maybe<Node> parent);
/// Those of the named children that are active stand in a row, the first one at `first`; returns how many they are.
int LineUp(Node& parent, std::initializer_list<std::string_view> children, Vec2 first, float step);

// --- bodies

void AddForce(Maybe<Node> node, Vec2 force);
void UpdateVelocity(Maybe<Node> node, std::string_view path, Vec2 velocity);
void ModRotation(Maybe<Body> body, float detaVlue); // by ten degrees for each
void CoHere(Maybe<Hinge> joint, Maybe<Body> body, bool bActive = true);

/// What a click on the node does; the listener carries the number or text for the handler.
void RegEvent(Maybe<Node> node, std::string_view path, Callback<Node&> click);
void RegEvent(Maybe<Node> node, std::string_view path, int parameter, Callback<Node&> click);
void RegEvent(Maybe<Node> node, std::string_view path, std::string_view parameter, Callback<Node&> click);

// --- grids: the item at a place is the child there, else a new copy of the first child; items are never destroyed

Maybe<Node> GetChild(Maybe<Node> grid, int index);
/// A missing item is made from `item`, or from the first child.
Node& GridItem(Node& grid, int index, Maybe<Node> item = nullptr);
/// Hides all items from a place on: those left over from a longer list.
void SetGridElementActive(Node& grid, int beginIndex, bool active = false);
/// The calls above, below the item at a place.
template <class... Args> void RegGridItemEvent(Node& grid, int gridIndex, std::string_view path, Args... args)
{
    RegEvent(GridItem(grid, gridIndex), path, std::move(args)...);
}
void UpdateGridItemText(Node& grid, int gridIndex, std::string_view path, std::string_view text);
void UpdateGridItemIcon(Node& grid, int gridIndex, std::string_view path, std::string_view icon);
void SetGridItemActive(Node& grid, int gridIndex, std::string_view path, bool bActive);
/// Shows one item per element, lets `fill` write each, and hides the rest.
template <class List, class F> void FillGrid(Node& grid, const List& elements, F fill);

template <class T> Maybe<T> GetComponent(Maybe<Node> node, std::string_view path, bool addIfNotExists)
{
    const Maybe<Node> child = GetChild(node, path);
    if (!child) {
        return nullptr;
    }
    if constexpr (!std::is_abstract_v<T>) {
        if (addIfNotExists) {
            return child->GetOrAdd<T>();
        }
    }
    return child->Get<T>();
}

template <class List, class F> void FillGrid(Node& grid, const List& elements, F fill)
{
    int index = 0;
    for (auto&& element : elements) {
        Node& item = GridItem(grid, index++);
        item.SetActive(true);
        fill(item, element);
    }
    SetGridElementActive(grid, index);
    if (const Maybe<Layout> layout = grid.Get<Layout>()) {
        layout->Reposition();
    }
}

}
