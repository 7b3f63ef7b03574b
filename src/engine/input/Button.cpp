/*
 * Keeps the look of a button in step with whether a finger holds it. Press, drag and disable
 * events all end in `Show`, which acts only on a change of `_pressed`, so the labels aren't
 * lowered twice in a row. Being interactive is separate: it sets the touch area's listening and
 * the grey of the sprites below.
 */
#include "engine/input/Button.h"

#include "engine/input/Squash.h"
#include "engine/input/TouchArea.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Sprite.h"

void Button::Describe(Settings& settings)
{
    settings("interactive", _interactive);
    settings("squash", _squash);
    settings("sink", _sink);
}

void Button::OnCreate()
{
    GetNode().GetOrAdd<TouchArea>();
    // A picture set before this is kept; else the sprite's own becomes the one at rest.
    if (const Maybe<Sprite> sprite = GetNode().Get<Sprite>(); sprite && _picture.empty()) {
        _picture = sprite->SpriteName();
    }
    if (!_interactive) {
        ShowInteractive();
    }
}

void Button::OnDisable() { Show(false); }

void Button::SetInteractive(bool interactive)
{
    if (interactive != _interactive) {
        _interactive = interactive;
        Show(false);
        ShowInteractive();
    }
}

void Button::SetPicture(std::string_view name)
{
    const bool pressed = _pressed;
    // Raised under the old name first, because whether the labels moved depends on that name
    // having a pressed picture.
    Show(false);
    _picture = name;
    if (const Maybe<Sprite> sprite = GetNode().Get<Sprite>()) {
        sprite->SetSpriteName(name);
    }
    Show(pressed);
}

void Button::OnPress(Touch&, bool down) { Show(down); }

void Button::OnDragOver(Touch& touch, Node& dragged, bool over)
{
    // The button is itself what is dragged: it rises when the finger leaves and sinks when it
    // returns, if a click is still possible.
    if (&dragged == &GetNode()) {
        Show(over && touch.clickable);
    }
}

void Button::Show(bool pressed)
{
    if (pressed == _pressed) {
        return;
    }
    _pressed = pressed;
    if (_squash) {
        Squash& squash = GetNode().GetOrAdd<Squash>();
        pressed ? squash.Press() : squash.Release();
    }
    const std::string pressedPicture = _picture + "-pressed";
    const Maybe<Sprite> sprite = GetNode().Get<Sprite>();
    if (!sprite || _picture.empty() || !Pictures::Instance().Exists(pressedPicture)) {
        return;
    }
    sprite->SetSpriteName(pressed ? pressedPicture : _picture);
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        Node& child = *GetNode().Child(i);
        // A `_sink` of 8 takes a label from 20 to 12 and back to 20.
        child.SetPosition(child.Position() - Vec2 { 0, pressed ? _sink : -_sink });
    }
}

void Button::ShowInteractive()
{
    GetNode().GetOrAdd<TouchArea>().SetListening(_interactive);
    for (const Ref<Sprite>& sprite : GetNode().AllBelow<Sprite>()) {
        sprite->SetGrey(!_interactive);
    }
}
