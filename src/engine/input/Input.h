#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Turns the device's raw events into clicks, drags and keys for the interface.
///
/// The host reports events as they come and calls `Step` before each of the world's frames; everything is delivered
/// there. Pixels count from the display's top left. A mouse is finger 0.
namespace Input {

enum class Key { Back, Enter, Tab, Backspace, Delete, Left, Right, Home, End, SelectAll, Copy, Cut, Paste, Other };

void FingerDown(int finger, Vec2 pixel);
void FingerMove(int finger, Vec2 pixel);
void FingerUp(int finger, Vec2 pixel);
/// The system took all fingers away (a call, the background): nothing counts as clicked or dropped.
void CancelFingers();
void Wheel(Vec2 pixel, float steps); // positive: away from the user
void TextTyped(std::string_view text);
void TextComposed(std::string_view text);
void KeyDown(Key key);
void Step();

// --- state, for those who don't wait to be told

/// The finger that came down first, as of this frame. `position` stays after its release.
struct Primary {
    bool held = false;
    bool pressed = false; // in this frame
    bool released = false; // in this frame
    Vec2 position; // design pixels
    Vec2 pixel;
    Vec2 start; // the pixel where it went down
};
const Primary& GetPrimary();
/// The fingers on the display now.
std::vector<int> Fingers();
/// Where the last event happened, in design pixels and in the interface's world.
Vec2 LastPosition();
Vec2 LastWorldPosition();

/// The topmost touchable node at a point in design pixels.
Maybe<Node> HitAt(Vec2 position);
/// Everything touchable along the ray through the point, topmost first.
std::vector<Ref<Node>> HitsAt(Vec2 position);

// --- gestures and keys for all

/// Two fingers moved apart (positive) or together, by so many design pixels.
Handlers<float>& OnPinch();
/// Keys that nobody with the focus took; the device's back key is one.
Handlers<Key>& OnKey();

/// A component that can have the focus: a touch on anything else takes it away.
class FocusTarget {
public:
    virtual void OnFocus(bool focused) = 0;
    virtual void OnText(std::string_view) { }
    /// What the input method is still composing; it replaces the last one.
    virtual void OnComposition(std::string_view) { }
    /// False leaves the key to the others.
    virtual bool OnKey(Key) { return false; }

protected:
    ~FocusTarget() = default;
};
/// A component that is a `FocusTarget`. Null takes the focus away.
void SetFocus(Component* target);
Maybe<Component> Focus();

// --- what the game decides

/// Off: a finger that comes down while another one is on the display counts for nothing. On at the start.
void AllowMultiTouch(bool allow);

/// Functions of the game that the interface calls. An empty one changes nothing.
struct Hooks {
    /// First thing at every click that a click listener receives.
    std::function<void()> clickReceived;
    /// While true, clicks are dropped (a scene is loading).
    std::function<bool()> clicksBlocked;
    /// After the handlers of an accepted click.
    std::function<void()> clickAccepted;
    /// Asked before a node is told "OnClick" or "OnDrag"; false keeps it from the node.
    std::function<bool(Node& node, std::string_view notification)> filter;
    /// Plays a sound of the interface by name, and whether sounds are on.
    std::function<void(std::string_view name)> playSound;
    std::function<bool()> soundsOn;
    /// The node that anchors without a container follow.
    std::function<Maybe<Node>()> anchorContainer;
    /// Opens the device's keyboard near the text (in display pixels), or closes it.
    std::function<void(bool open, const Rect& text)> keyboard;
    std::function<std::string()> readClipboard;
    std::function<void(std::string_view text)> writeClipboard;
};
Hooks& GetHooks();

/// One shared rule for all listeners: false within 0.3 s of the last accepted click and while clicks are blocked.
bool AcceptClick();
void PlaySound(std::string_view name);

/// Forgets fingers, focus, hooks and handlers (tests).
void Reset();

}
