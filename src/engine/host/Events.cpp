/*
 * Translates SDL's events into calls to the interface's input, with positions in the device's
 * pixels and each event dated back to when it happened. `TakeInputEvent` sets the time first and
 * then sends the event on by its kind. Static state lasts between calls: the numbers of the
 * fingers, the lag of the last button and the smallest clock difference so far. `ConnectInput`
 * sets up the other direction, from the interface to keyboard and clipboard.
 */
#include "engine/host/Events.h"

#include "engine/host/Machine.h"
#include "engine/host/x11/ButtonTime.h"
#include "engine/input/EventTime.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/render/Device.h"

#include <SDL.h>

namespace {

constexpr int kMouse = 0; // the fingers count from 1
constexpr double kMillisecond = 0.001;

/// How long an event lay in wait that happened at `time` by a foreign clock: longer than the quickest so far.
double LagOf(double time, double taken)
{
    constexpr double kLongest = 60; // else that clock began anew
    // The clocks start at different moments, so only changes of their difference count. After time
    // 100 taken at 5, the quickest is -95; time 101 taken at 6.03 then gives a lag of 0.03.
    static double quickest = taken - time;
    const double lag = taken - time - quickest;
    if (lag >= 0 && lag < kLongest) {
        return lag;
    }
    // Quicker than ever, or so late that the clock must have changed: measuring starts from here.
    quickest = taken - time;
    return 0;
}

/// Small numbers for the system's long ones: the lowest that is free.
int FingerNumber(SDL_FingerID id, bool lifted)
{
    // A finger's number is its place here plus 1. If 7000 and 7001 have 1 and 2 and the first is
    // lifted, a new finger gets 1 again.
    static std::vector<std::optional<SDL_FingerID>> fingers;
    auto place = std::find(fingers.begin(), fingers.end(), std::optional(id));
    if (place == fingers.end()) {
        place = std::find(fingers.begin(), fingers.end(), std::nullopt);
    }
    if (place == fingers.end()) {
        // No place is free: the list grows by one and never shrinks, so the others keep their
        // numbers.
        place = fingers.insert(place, std::nullopt);
    }
    *place = lifted ? std::nullopt : std::optional(id);
    // A lifted finger still gets its old number, though its place is free already.
    return static_cast<int>(place - fingers.begin()) + 1;
}

/// The window counts in points, which on dense displays are several pixels.
Vec2 ToPixel(SDL_Window* window, float x, float y)
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(window, &width, &height);
    const Vec2 size = Device::Instance().Size();
    // In a window 1280 points wide on a device of 2560 pixels, x = 100 becomes 200. Without a size
    // there is nothing to divide by, and the point stays as it is.
    return width > 0 && height > 0
        ? Vec2 { x * size.x / static_cast<float>(width), y * size.y / static_cast<float>(height) }
        : Vec2 { x, y };
}

Input::Key KeyOf(const SDL_Keysym& key)
{
    // Ctrl, or the Command key of a Mac. Without it the letters below are no commands; what they
    // type comes as a text event.
    const bool command = key.mod & (KMOD_CTRL | KMOD_GUI);
    switch (key.sym) {
    case SDLK_AC_BACK:
    case SDLK_ESCAPE:
        return Input::Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Input::Key::Enter;
    case SDLK_TAB:
        return Input::Key::Tab;
    case SDLK_BACKSPACE:
        return Input::Key::Backspace;
    case SDLK_DELETE:
        return Input::Key::Delete;
    case SDLK_LEFT:
        return Input::Key::Left;
    case SDLK_RIGHT:
        return Input::Key::Right;
    case SDLK_HOME:
        return Input::Key::Home;
    case SDLK_END:
        return Input::Key::End;
    case SDLK_a:
        return command ? Input::Key::SelectAll : Input::Key::Other;
    case SDLK_c:
        return command ? Input::Key::Copy : Input::Key::Other;
    case SDLK_x:
        return command ? Input::Key::Cut : Input::Key::Other;
    case SDLK_v:
        return command ? Input::Key::Paste : Input::Key::Other;
    default:
        return Input::Key::Other;
    }
}

void TakeMouse(const SDL_Event& event, SDL_Window* window)
{
    switch (event.type) {
    case SDL_MOUSEMOTION:
        Input::FingerMove(
            kMouse, ToPixel(window, static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
        break;
    case SDL_MOUSEWHEEL: {
        int x = 0;
        int y = 0;
        // The pointer's place is asked for here, and the wheel event gives only the steps.
        SDL_GetMouseState(&x, &y);
        // Flipped means that the system has turned the direction round; this turns it back.
        const float steps
            = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -event.wheel.preciseY : event.wheel.preciseY;
        Input::Wheel(ToPixel(window, static_cast<float>(x), static_cast<float>(y)), steps);
        break;
    }
    // Button down or up, the only other types that `TakeInputEvent` sends here. Buttons other than
    // the left one do nothing.
    default: {
        const Vec2 pixel = ToPixel(window, static_cast<float>(event.button.x), static_cast<float>(event.button.y));
        if (event.button.button == SDL_BUTTON_LEFT) {
            (event.type == SDL_MOUSEBUTTONDOWN ? Input::FingerDown : Input::FingerUp)(kMouse, pixel);
        }
    }
    }
}

void TakeFinger(const SDL_TouchFingerEvent& event)
{
    const int finger = FingerNumber(event.fingerId, event.type == SDL_FINGERUP);
    // SDL gives fingers as shares of the window from 0 to 1, so the device's size alone makes
    // pixels of them.
    const Vec2 pixel = Vec2 { event.x, event.y } * Device::Instance().Size();
    if (event.type == SDL_FINGERDOWN) {
        Input::FingerDown(finger, pixel);
    } else if (event.type == SDL_FINGERUP) {
        Input::FingerUp(finger, pixel);
    } else {
        Input::FingerMove(finger, pixel);
    }
}

}

void TakeInputEvent(const SDL_Event& event, SDL_Window* window, double sinceFrame)
{
    // Static, because it is measured in one call and used in a later one.
    static double buttonLag = 0; // comes before the event itself
    const double taken = event.common.timestamp * kMillisecond;
    const bool isButton = event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP;
    // The time since SDL took the event, and for a button also the time it lay waiting before
    // that.
    const double ago = SDL_GetTicks() * kMillisecond - taken + (isButton ? buttonLag : 0);
    // With 0.016 seconds since the frame began and an event 0.004 old, it happened 0.012 into the
    // frame. One from before the frame counts as its beginning.
    Input::HappenedAt(Clock::UnscaledNow() + std::max(sinceFrame - ago, 0.0));
    switch (event.type) {
    case SDL_SYSWMEVENT:
        if (const std::optional<double> time = ButtonTime(event)) {
            buttonLag = LagOf(*time, taken);
        }
        break;
    // SDL also tells fingers as a mouse, and a mouse as a finger: each counts once.
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEWHEEL:
        // `which` lies at the same place in motion, button and wheel events, so one check serves
        // all four types.
        if (event.motion.which != SDL_TOUCH_MOUSEID) {
            TakeMouse(event, window);
        }
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        if (event.tfinger.touchId != SDL_MOUSE_TOUCHID) {
            TakeFinger(event.tfinger);
        }
        break;
    case SDL_KEYDOWN:
        Input::KeyDown(KeyOf(event.key.keysym));
        break;
    case SDL_TEXTINPUT:
        Input::TextTyped(event.text.text);
        break;
    case SDL_TEXTEDITING:
        Input::TextComposed(event.edit.text);
        break;
    case SDL_TEXTEDITING_EXT: // a long one
        Input::TextComposed(event.editExt.text);
        // Unlike the short form, whose text lies within the event, this one comes in memory that
        // the receiver must free.
        SDL_free(event.editExt.text);
        break;
    default:
        break;
    }
}

void ConnectInput()
{
    Input::Hooks& hooks = Input::GetHooks();
    hooks.keyboard = [](bool open, const Rect& text) {
        if (!open) {
            SDL_StopTextInput();
            return;
        }
        const SDL_Rect area { ToInt(text.min.x), ToInt(text.min.y), ToInt(text.Size().x), ToInt(text.Size().y) };
        // Set before the input starts, so that the system's own input window can open beside the
        // text.
        SDL_SetTextInputRect(&area);
        SDL_StartTextInput();
    };
    hooks.readClipboard = &Machine::Clipboard;
    hooks.writeClipboard = &Machine::SetClipboard;
    SDL_StopTextInput(); // on a desktop it is on from the start
    // SDL leaves these events off unless they are asked for.
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE); // for `ButtonTime`
}
