/*
 * Finds nodes by path or index and reads or changes one property of what it finds. Path lookups
 * run through the string form of GetChild, directly or by way of GetComponent, and the logging of
 * failed lookups is done there; the index form logs nothing. The grid functions build on GridItem,
 * which may create the item it returns, so even a text update can add a node to the grid. No state
 * is kept here between calls: the number or text for a click handler lives in the node's
 * ClickListener.
 */
#include "ui/framework/UIHelp.h"

#include "base/Numbers.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "util/LogManager.h"

namespace UIHelp {

Maybe<Node> GetChild(Maybe<Node> node, std::string_view childPath)
{
    if (!node) {
        LogManager::LogError("trans is nulll");
        return nullptr;
    }
    const Maybe<Node> child = node->Find(childPath);
    if (!child) {
        // Logging doesn't end the call: the null child is still returned, so whoever calls this
        // must test the result.
        LogManager::LogError("{0}is not exist!", childPath);
    }
    return child;
}

// Going by the empty path gives this form the same null check and log entry as the one with a
// path.
void SetActive(Maybe<Node> node, bool active) { SetActive(node, {}, active); }

void SetActive(Maybe<Node> node, std::string_view path, bool active)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        child->SetActive(active);
    }
}

void SetAllChildActive(Maybe<Node> node, bool active)
{
    // The lookup by the empty path is there for its null check. The loop then reaches direct
    // children only and leaves the node's own state alone.
    if (const Maybe<Node> parent = GetChild(node, "")) {
        for (size_t i = 0; i < parent->ChildCount(); ++i) {
            parent->Child(i)->SetActive(active);
        }
    }
}

// --- labels and sprites

std::string GetLabelText(Maybe<Node> node, std::string_view path)
{
    const Maybe<Label> label = GetComponent<Label>(node, path);
    // A missing label and a label without text both give an empty string, so the caller can't tell
    // them apart.
    return label ? label->Text() : std::string();
}

void UpdateLabelText(Maybe<Node> node, std::string_view path, std::string_view text)
{
    if (const Maybe<Label> label = GetComponent<Label>(node, path)) {
        label->SetText(text);
    }
}

std::string GetSpriteName(Maybe<Node> node, std::string_view path)
{
    const Maybe<Sprite> sprite = GetComponent<Sprite>(node, path);
    return sprite ? sprite->SpriteName() : std::string();
}

void UpdateSprite(Maybe<Node> node, std::string_view path, std::string_view icon)
{
    if (const Maybe<Sprite> sprite = GetComponent<Sprite>(node, path)) {
        sprite->SetSpriteName(icon);
    }
}

void UpdateSpriteColor(Maybe<Node> node, std::string_view path, Color color)
{
    if (const Maybe<Sprite> sprite = GetComponent<Sprite>(node, path)) {
        sprite->SetColor(color);
    }
}

void UpdateSpriteColor(Maybe<Node> node, int index, std::string_view path, Color color)
{
    // A negative index yields no node; the path lookup that follows then logs a null start and no
    // color is set.
    UpdateSpriteColor(GetChild(node, index), path, color);
}

void UpdateColor(Maybe<Node> node, Color color)
{
    // A null node is passed over here without a log entry, unlike in the functions that take a
    // path.
    if (node) {
        for (const Ref<Sprite>& sprite : node->AllBelow<Sprite>(false)) {
            sprite->SetColor(color);
        }
    }
}

void UpdateFillAmount(Maybe<Node> node, std::string_view path, float amount)
{
    if (const Maybe<Sprite> sprite = GetComponent<Sprite>(node, path)) {
        sprite->SetFillAmount(amount);
    }
}

void UpdateSpriteWidth(Maybe<Node> node, std::string_view path, int width)
{
    if (const Maybe<Sprite> sprite = GetComponent<Sprite>(node, path)) {
        sprite->SetWidth(static_cast<float>(width));
    }
}

void UpdateSpriteProgress(Maybe<Node> node, std::string_view path, float value, float maxValue, int maxWidth)
{
    // A maximum of zero gives an empty bar instead of a division by zero, and a value above the
    // maximum counts as full. With value 30, maxValue 40 and maxWidth 200 the ratio is 0.75 and
    // the width 150.
    const float ratio = maxValue == 0 ? 0 : value > maxValue ? 1 : value / maxValue;
    // Halves go to the even neighbour: 0.5 becomes 0 and 1.5 becomes 2. A small share can
    // therefore round to nothing, and the bar is hidden although its value isn't zero.
    const int width = ToInt(RoundHalfToEven(ratio * static_cast<float>(maxWidth)));
    if (const Maybe<Node> child = GetChild(node, path)) {
        child->SetActive(width > 0);
        // The child is resolved already, so the empty path addresses it without searching again.
        UpdateSpriteWidth(child, {}, width);
    }
}

// --- transform

Vec2 GetLocalPostion(Maybe<Node> node, std::string_view path)
{
    const Maybe<Node> child = GetChild(node, path);
    return child ? child->Position() : Vec2();
}

void UpdateLocalPostion(Maybe<Node> node, std::string_view path, Vec2 position)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        child->SetPosition(position);
    }
}

void UpdatePostion(Maybe<Node> node, Vec2 position)
{
    if (node) {
        node->SetWorldPosition(position);
    }
}

Vec2 GetLocalScale(Maybe<Node> node, std::string_view path)
{
    const Maybe<Node> child = GetChild(node, path);
    // A missing node reads as unscaled, so a caller that multiplies by the result changes nothing.
    return child ? child->Scale() : Vec2 { 1, 1 };
}

void UpdateLocalScale(Maybe<Node> node, std::string_view path, Vec2 scale)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        child->SetScale(scale);
    }
}

void UpdateScaleX(Maybe<Node> node, std::string_view path, float value)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        // The node takes both axes at once, so the present y is read back and written again
        // unchanged.
        child->SetScale({ value, child->Scale().y });
    }
}

void UpdateLocalEularAngle(Maybe<Node> node, std::string_view path, float degrees)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        child->SetAngle(degrees);
    }
}

void Rotate(Maybe<Node> node, float degrees)
{
    if (node) {
        // Adds to the present angle, so repeated calls build up, whereas UpdateLocalEularAngle
        // sets the angle outright.
        node->SetAngle(node->Angle() + degrees);
    }
}

void UpdateLayer(Maybe<Node> node, std::string_view path, std::string_view layerName)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        child->SetLayer(Layers::Number(layerName));
    }
}

// The child is checked first, so only its message is logged when both are null. A null parent
// leaves the child where it is; this function can't be used to detach it.
void SetParent(Maybe<Node> child, Maybe<Node> parent)
{
    if (!child) {
        LogManager::LogError("SetChild Error, child == null");
    } else if (!parent) {
        LogManager::LogError("SetChild Error:parent == null");
    } else {
        child->SetParent(parent.Get());
    }
}

// Hidden or missing children take up no place, so the row has no gaps. With three names, the
// second hidden, first at x 0 and a step of 50, the visible ones stand at 0 and 50 and the result
// is 2.
int LineUp(Node& parent, std::initializer_list<std::string_view> children, Vec2 first, float step)
{
    int count = 0;
    for (const std::string_view name : children) {
        if (const Maybe<Node> child = GetChild(parent, name); child && child->Active()) {
            // The count is used before it is raised, so the first child placed gets no offset.
            child->SetPosition(first + Vec2 { step * static_cast<float>(count++), 0 });
        }
    }
    return count;
}

// --- bodies

void AddForce(Maybe<Node> node, Vec2 force)
{
    if (const Maybe<Body> body = GetComponent<Body>(node, {})) {
        body->AddForce(force);
    }
}

void UpdateVelocity(Maybe<Node> node, std::string_view path, Vec2 velocity)
{
    if (const Maybe<Body> body = GetComponent<Body>(node, path)) {
        body->SetVelocity(velocity);
    }
}

void ModRotation(Maybe<Body> body, float detaVlue)
{
    if (body) {
        // A value of 1.5 turns the node by 15 degrees from where it stands.
        Rotate(body->GetNode(), detaVlue * 10);
    }
}

void CoHere(Maybe<Hinge> joint, Maybe<Body> body, bool bActive)
{
    if (joint && body) {
        // Connected before the switch, so a joint that was off comes on with its new body in
        // place. The connection is made even when bActive is false.
        joint->Connect(body.Get());
        joint->SetEnabled(bActive);
    }
}

// --- clicks

void RegEvent(Maybe<Node> node, std::string_view path, Callback<Node&> click)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        ClickListener::On(*child).onClick.Set(std::move(click));
    }
}

void RegEvent(Maybe<Node> node, std::string_view path, int parameter, Callback<Node&> click)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        // The parameter is stored before the handler is registered through the plain form, which
        // gets the resolved child and an empty path.
        ClickListener::On(*child).SetParameter(parameter);
        RegEvent(child, {}, std::move(click));
    }
}

void RegEvent(Maybe<Node> node, std::string_view path, std::string_view parameter, Callback<Node&> click)
{
    if (const Maybe<Node> child = GetChild(node, path)) {
        // The listener is given a string of its own, because the view may point to text that is
        // gone by the time of the click.
        ClickListener::On(*child).SetParameter(std::string(parameter));
        RegEvent(child, {}, std::move(click));
    }
}

// --- grids

Maybe<Node> GetChild(Maybe<Node> grid, int index)
{
    // Negative numbers are turned away before the cast, since -1 as a size_t would be the largest
    // index there is. The upper end is left to Node::Child.
    return grid && index >= 0 ? grid->Child(static_cast<size_t>(index)) : nullptr;
}

// One call makes at most one copy, however far the index lies past the end, so new items have to
// be asked for in rising order, as FillGrid does: in a grid of three, index 3 comes next. Without
// `item` the grid needs at least one child to copy from.
Node& GridItem(Node& grid, int index, Maybe<Node> item)
{
    const Maybe<Node> found = GetChild(grid, index);
    return found ? *found : (item ? item : grid.Child(0))->Copy(&grid);
}

void UpdateGridItemText(Node& grid, int gridIndex, std::string_view path, std::string_view text)
{
    UpdateLabelText(GridItem(grid, gridIndex), path, text);
}

void UpdateGridItemIcon(Node& grid, int gridIndex, std::string_view path, std::string_view icon)
{
    UpdateSprite(GridItem(grid, gridIndex), path, icon);
}

void SetGridItemActive(Node& grid, int gridIndex, std::string_view path, bool bActive)
{
    SetActive(GridItem(grid, gridIndex), path, bActive);
}

void SetGridElementActive(Node& grid, int beginIndex, bool active)
{
    // A negative start is raised to zero before the cast and so means the whole grid. With five
    // children and a start of 2, children 2 to 4 are set.
    for (size_t i = static_cast<size_t>(std::max(beginIndex, 0)); i < grid.ChildCount(); ++i) {
        grid.Child(i)->SetActive(active);
    }
}

}
