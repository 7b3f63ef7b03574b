/*
 * Passes touches on to handlers that others have added, with the node in front. Clicks alone go
 * through a gate, `Input::AcceptClick`, which keeps two from following too closely.
 */
#include "engine/input/ClickListener.h"

#include "engine/input/TouchArea.h"
#include "engine/widget/Interface.h"

ClickListener& ClickListener::On(Node& node)
{
    node.GetOrAdd<TouchArea>();
    return node.GetOrAdd<ClickListener>();
}

int64_t ClickListener::Number() const
{
    const auto* number = std::get_if<int64_t>(&_parameter);
    return number ? *number : 0;
}

std::string ClickListener::Text() const
{
    const auto* text = std::get_if<std::string>(&_parameter);
    return text ? *text : std::string();
}

void ClickListener::OnCreate() { GetNode().GetOrAdd<TouchArea>(); }
void ClickListener::OnPress(Touch&, bool down) { onPress(GetNode(), down); }
void ClickListener::OnDragEnd(Touch&) { onDragEnd(GetNode()); }
void ClickListener::OnDrop(Touch&, Node& dragged) { onDrop(GetNode(), dragged); }

void ClickListener::OnClick(Touch&)
{
    const Input::Hooks& hooks = Input::GetHooks();
    // Told of refused clicks as well.
    if (hooks.clickReceived) {
        hooks.clickReceived();
    }
    // Asked before `onClick`, so a click without handlers starts the pause too.
    if (Input::AcceptClick() && onClick) {
        onClick(GetNode());
        if (hooks.clickAccepted) {
            hooks.clickAccepted();
        }
    }
}

void ClickListener::OnDrag(Touch& touch)
{
    // Without a handler a drag leaves the click possible.
    if (onDrag) {
        touch.CancelClick();
        onDrag(GetNode(), touch.movement * Interface::PixelScale());
    }
}

void ClickListener::OnDragOver(Touch&, Node& dragged, bool over)
{
    // Leaving isn't reported, nor is the node's own return under the finger.
    if (over && &dragged != &GetNode()) {
        onDragOver(GetNode(), dragged);
    }
}
