#include "app/selfplay/Walker.h"

#include "engine/host/Engine.h"
#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"

#include <chrono>
#include <stdexcept>
#include <thread>

namespace {

constexpr float kPatience = 60; // seconds that something may take to come
constexpr float kMoment = 0.1f; // between two looks, and the length of a touch

constexpr Walker::Stop kLogin[] = {
    { "UI_Login/AN_BOTTOM/BT_Toggle/Toggle", "login" },
    { "UI_Login/main/BT_Start" },
    { "UI_Register/an_center/Fr_Main/BT_Guestlogin", "account" },
};

/// Boxes that may come up anywhere.
constexpr Walker::Stop kBoxes[] = {
    { "UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay", "question" },
    { "UI_Tips/AN_CENTER/Fr_Okay/BT_Okay", "notice" },
};

/// The button's middle in display pixels; nothing while it isn't there or something else lies over it.
std::optional<Vec2> TouchPoint(std::string_view button)
{
    const Maybe<Node> node = Interface::Root().Find(button);
    const Maybe<TouchArea> area = node && node->ActiveInTree() ? node->GetBelow<TouchArea>(false) : nullptr;
    if (!area) {
        return std::nullopt;
    }
    const Vec2 point = Interface::Root().ToLocal(area->GetNode().ToWorld(area->Box().Center()));
    const Maybe<Node> hit = Input::HitAt(point);
    return hit && hit->IsBelow(*node) ? std::optional(Interface::ToScreen(point)) : std::nullopt;
}

void Sleep(float seconds) { std::this_thread::sleep_for(std::chrono::duration<float>(seconds)); }

}

Walker::Walker(std::string folder)
    : _folder(std::move(folder))
{
}

void Walker::LogIn() { Follow(kLogin); }

void Walker::Follow(std::span<const Stop> road)
{
    for (const Stop& stop : road) {
        const auto isFree = [&] { return TouchPoint(stop.button).has_value(); };
        Await(stop.button, isFree);
        LookAround(stop.picture);
        Await(stop.button, isFree); // a box may have come up meanwhile
        Touch(stop);
    }
}

void Walker::Await(std::string_view what, const std::function<bool()>& hasCome)
{
    // Servers and loading take real time, which the game's own patience must not run away from.
    constexpr float kRealShare = 0.25f;
    const double end = Clock::UnscaledNow() + kPatience;
    while (!hasCome()) {
        if (Clock::UnscaledNow() > end) {
            GiveUp(what);
        }
        for (const Stop& box : kBoxes) {
            if (TouchPoint(box.button)) {
                LookAround(box.picture);
                Touch(box);
            }
        }
        Pass(kMoment);
        Sleep(Host::Instance().HasWindow() ? 0 : kMoment * kRealShare);
    }
}

void Walker::Pass(float seconds)
{
    Host& host = Host::Instance();
    host.HasWindow() ? host.Run(seconds) : host.RunAhead(seconds);
    if (host.Quitting()) {
        throw std::runtime_error("The walk through the game was ended early");
    }
}

void Walker::Touch(const Stop& stop)
{
    constexpr float kUntilNextTouch = 0.5f;
    if (const std::optional<Vec2> point = TouchPoint(stop.button)) {
        Input::FingerDown(0, *point);
        Pass(kMoment);
        Input::FingerUp(0, *point);
        Pass(kUntilNextTouch);
    }
}

void Walker::LookAround(std::string_view picture)
{
    constexpr float kAnimations = 1.5f;
    Pass(picture.empty() ? kMoment : kAnimations);
    Picture(picture);
}

void Walker::Picture(std::string_view name)
{
    if (!name.empty() && !_folder.empty()) {
        DrawFrame();
        Background::Finish(); // what is being drawn beside the frames
        DrawFrame();
        Host::Instance().SaveScreen(Format("{0}/{1:00}-{2}.png", _folder, ++_pictures, name));
    }
}

void Walker::GiveUp(std::string_view what)
{
    Picture("stuck");
    throw std::runtime_error(Format("The walk through the game is stuck: {0} didn't come", what));
}
