#include "app/Walkthrough.h"

#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Interface.h"

#include <span>

namespace {

constexpr float kPatience = 60; // seconds that a button may take to come
constexpr float kLookAround = 1.5f; // for animations, before a picture

/// A button below the interface's root, and the name of the picture that is taken before it is touched.
struct Stop {
    std::string_view button;
    std::string_view picture;
};

constexpr Stop kRoad[] = {
    { "UI_Login/AN_BOTTOM/BT_Toggle/Toggle", "login" },
    { "UI_Login/main/BT_Start", {} },
    { "UI_Register/an_center/Fr_Main/BT_Guestlogin", "account" },
    { "UI_Main/an_top_left/FR_Buttons/BT_Setting", "home" },
    { "UI_Setting/an_tl/SP_Close", "settings" },
    { "UI_Main/an_center/FR_NoticeList/gird/BT_Advanture", {} },
    { "UI_StageNew/an_center", "stages" },
};

/// Boxes that may come up anywhere.
constexpr Stop kBoxes[] = {
    { "UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay", "question" },
    { "UI_Tips/AN_CENTER/Fr_Okay/BT_Okay", "notice" },
    { "UI_Tips/AN_CENTER/FR_SkipTutorial/BT_Skip", "tutorial" },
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

class Walker : public Tracked {
public:
    explicit Walker(std::string folder)
        : _folder(std::move(folder))
    {
    }
    bool Arrived() const { return _arrived; }

    Routine Walk()
    {
        for (const Stop& stop : kRoad) {
            const double patience = Clock::UnscaledNow() + kPatience;
            Maybe<const Stop> next;
            while (next != Maybe<const Stop>(stop)) {
                next = Touchable(stop);
                if (!next && Clock::UnscaledNow() > patience) {
                    Log::Error("{0} didn't come", stop.button);
                    Picture("stuck");
                    Host::Instance().Quit();
                    co_return;
                }
                co_await UnscaledSeconds(next && !next->picture.empty() ? kLookAround : 0.1f);
                next = Touchable(stop); // a box may have come up meanwhile
                if (next) {
                    Picture(next->picture);
                    const Vec2 point = *TouchPoint(next->button);
                    Input::FingerDown(0, point);
                    co_await UnscaledSeconds(0.1f);
                    Input::FingerUp(0, point);
                    co_await UnscaledSeconds(0.5f);
                }
            }
        }
        _arrived = true;
        Host::Instance().Quit();
    }

private:
    static Maybe<const Stop> Touchable(const Stop& stop)
    {
        for (const Stop& box : kBoxes) {
            if (TouchPoint(box.button)) {
                return box;
            }
        }
        return TouchPoint(stop.button) ? Maybe<const Stop>(stop) : nullptr;
    }
    void Picture(std::string_view name)
    {
        if (!name.empty() && !_folder.empty()) {
            Host::Instance().SaveScreen(Format("{0}/{1:00}-{2}.png", _folder, ++_pictures, name));
        }
    }

    std::string _folder;
    int _pictures = 0;
    bool _arrived = false;
};

}

void Walkthrough::BeNewcomer()
{
    Files::SetDataRoot(Files::DataRoot() + "/walkthrough");
    Preferences::DeleteAll();
}

bool Walkthrough::Run(const std::string& shots)
{
    Walker walker(shots);
    StartOnApp(&walker, walker.Walk());
    Host::Instance().RunAhead(kPatience * static_cast<float>(std::size(kRoad) + 1));
    return walker.Arrived();
}
