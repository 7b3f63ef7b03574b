#include "app/Walkthrough.h"

#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "ui/framework/UIFactory.h"

#include <algorithm>

namespace {

constexpr float kPatience = 60; // seconds that a screen may take to come
constexpr float kLookAround = 1.5f; // for animations, before the picture

/// One stop: a screen, the picture's name, and what is touched there to go on, one after the other.
struct Stop {
    EUIResID screen;
    std::string_view picture;
    std::vector<std::string_view> touches;
};

const std::vector<Stop>& Road()
{
    static const std::vector<Stop> road {
        { UIID_Login, "login", { "AN_BOTTOM/BT_Toggle/Toggle", "main/BT_Start" } },
        { UIID_Register, "account", { "an_center/Fr_Main/BT_Guestlogin" } },
        { UIID_Main, "home", {} },
    };
    return road;
}

Maybe<Node> ShownScreen(EUIResID id)
{
    const Maybe<UIBasicPanel> screen = UIFactory::Instance().GetUiPanel(id);
    return screen && screen->GetNode().ActiveInTree() ? Maybe<Node>(screen->GetNode()) : nullptr;
}

/// The middle of what can be touched there, in display pixels; nothing while something else lies over it.
std::optional<Vec2> TouchPoint(EUIResID id, std::string_view path)
{
    const Maybe<Node> screen = ShownScreen(id);
    const Maybe<Node> node = screen ? screen->Find(path) : nullptr;
    const Maybe<TouchArea> area = node && node->ActiveInTree() ? node->GetBelow<TouchArea>(false) : nullptr;
    if (!area) {
        return std::nullopt;
    }
    const Vec2 point = Interface::Root().ToLocal(area->GetNode().ToWorld(area->Box().Center()));
    const Maybe<Node> hit = Input::HitAt(point);
    return hit && hit->IsBelow(*node) ? std::optional(Interface::ToScreen(point)) : std::nullopt;
}

class Walker : public Tracked {
public:
    explicit Walker(std::string folder)
        : _folder(std::move(folder))
    {
    }
    bool Arrived() const { return _arrived; }

    Routine Walk()
    {
        for (const Stop& stop : Road()) {
            BePatient();
            while (!ShownScreen(stop.screen) && MayWait(UIConfig::ScreenName(stop.screen))) {
                co_await UnscaledSeconds(0.1f);
            }
            co_await UnscaledSeconds(kLookAround);
            Picture(stop.picture);
            for (const std::string_view path : stop.touches) {
                BePatient();
                while (!TouchPoint(stop.screen, path) && MayWait(path)) {
                    co_await UnscaledSeconds(0.1f);
                }
                const Vec2 point = TouchPoint(stop.screen, path).value_or(Vec2());
                Input::FingerDown(0, point);
                co_await UnscaledSeconds(0.1f);
                Input::FingerUp(0, point);
                co_await UnscaledSeconds(0.5f);
            }
        }
        _arrived = true;
        Host::Instance().Quit();
    }

private:
    void Picture(std::string_view name)
    {
        Host::Instance().SaveScreen(Format("{0}/{1:00}-{2}.png", _folder, ++_pictures, name));
    }
    void BePatient() { _patience = Clock::UnscaledNow() + kPatience; }
    /// False, and the end of the walk, when it has waited long enough.
    bool MayWait(std::string_view what) const
    {
        if (Clock::UnscaledNow() < _patience) {
            return true;
        }
        Log::Error("{0} didn't come", what);
        Host::Instance().Quit();
        return false;
    }

    std::string _folder;
    int _pictures = 0;
    double _patience = 0;
    bool _arrived = false;
};

}

bool Walkthrough::Run(const std::string& shots)
{
    Walker walker(shots);
    StartOnApp(&walker, walker.Walk());
    Host::Instance().RunAhead(kPatience * static_cast<float>(Road().size() + 1));
    return walker.Arrived();
}
