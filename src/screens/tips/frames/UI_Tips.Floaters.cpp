/*
 * Shows brief tips that go away by themselves: a count of the player's power and a note on
 * experience. The power frame runs its own routine for about 3.5 seconds, while its frame check
 * can end it early. The experience tip is hidden by a routine started on the app, which has to be
 * stopped before the tip is shown anew. The frame for flying icons is only made and kept hidden.
 */
#include "screens/tips/UI_Tips.h"

#include "core/player/PlayerLevel.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "screens/tips/TipFrame.h"
#include "screens/tips/frames/PropertyMoveTips.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PassingNotice.h"
#include "util/Progress.h"
#include "util/Shortcuts.h"

namespace {

/// Counts the player's power from the old figure to the new one, and fades away. It leaves with the screen below it.
class FightPowerChange : public TipFrame {
public:
    void Init(int oldPower, int newPower, bool isInRoom)
    {
        constexpr int kTitle = 3060011, kTitleInRoom = 3060013;
        const View frame = GetNode();
        frame.Hide().Show(); // ends a count that still runs
        // Remembered so that OnFrame can tell when another screen has come to the top.
        _screen = UIFactory::Instance().GetFinalPushEUIResID();
        frame["LB_Title"].Text(Kit::Words(isInRoom ? kTitleInRoom : kTitle));
        // Widened before the subtraction, as the difference of two ints may not fit an int. A fall
        // brings its own minus sign: 1500 to 1200 gives "-300", the reverse "+300".
        frame["LB_ChangeNum"].Text((newPower > oldPower ? "+" : "") + ToText(int64_t { newPower } - oldPower));
        RestartTweensBelow(GetNode());
        Start(Count(oldPower, newPower));
    }
    void OnFrame() override
    {
        if (Util::IsSceneLoading() || UIFactory::Instance().GetFinalPushEUIResID() != _screen) {
            Hide();
        }
    }

private:
    static constexpr float kFade = 0.25f; // seconds
    static constexpr float powerFirstStayTime = 0.5f, powerChangeTime = 1, powerSecondStayTime = 1.5f;

    Routine Count(int64_t oldPower, int64_t newPower)
    {
        const View banner = View(GetNode())["FR_Banner"];
        const View power = banner["LB_Power"].Number(oldPower);
        // The old figure stands for 0.25 + 0.5 = 0.75 seconds before it starts to move.
        co_await Seconds(kFade + powerFirstStayTime);
        for (double time = 0; time < powerChangeTime; time += Clock::Delta()) {
            // The share of the time gone is the share of the difference added: from 1000 to 1600,
            // half a second in, it reads 1300. A fall works the same way with a negative
            // difference.
            power.Number(oldPower + ToInt<int64_t>(time / powerChangeTime * static_cast<double>(newPower - oldPower)));
            co_await NextFrame();
        }
        // The loop ends without drawing the full time, so the exact figure is set here.
        power.Number(newPower);
        co_await Seconds(powerSecondStayTime);
        banner.Get<TweenScale>()->PlayBackward();
        banner.Get<TweenAlpha>()->PlayBackward();
        // Hiding at once would cut off the tweens that have just begun to play backward.
        co_await Seconds(kFade);
        Hide();
    }

    EUIResID _screen = UIID_End;
};

struct PowerUpFrame final : FightPowerChange {
    static constexpr std::string_view kName = "FR_PowerUp";
};
struct PowerDownFrame final : FightPowerChange {
    static constexpr std::string_view kName = "FR_PowerDown";
};
struct ExpInfoFrame final : TipFrame {
    static constexpr std::string_view kRegion = "AN_TOP", kName = "EXP_Tip";
};

/// At the bar that it explains, which lies elsewhere on each screen.
Vec2 AtTheFinger()
{
    constexpr float kHalfWidth = 130;
    const Vec2 finger = Input::GetPrimary().position;
    // Positions count from the middle of the interface. At a width of 1280 the tip's centre may go
    // 640 - 130 = 510 to either side, so a finger at 600 gives 510. The height is taken as it is.
    const float farthest = Interface::Size().x / 2 - kHalfWidth;
    return { std::clamp(finger.x, -farthest, farthest), finger.y };
}

Routine HideAfterReading(View tip)
{
    constexpr float kReadingTime = 2.5f;
    co_await Seconds(kReadingTime);
    tip.Hide();
}

}

void UI_Tips::ShowFightPowerChange(int oldPower, int newPower, bool isInRoom)
{
    if (oldPower == newPower) {
        return;
    }
    // Rise and fall have a frame each. The opposite one is hidden first, so that a count still
    // running there doesn't stay beside the new one.
    FightPowerChange& up = TipFrame::Get<PowerUpFrame>();
    FightPowerChange& down = TipFrame::Get<PowerDownFrame>();
    (oldPower < newPower ? down : up).Hide();
    (oldPower < newPower ? up : down).Init(oldPower, newPower, isInRoom);
}

void UI_Tips::ShowExpInfo()
{
    const View tip = View(TipFrame::Get<ExpInfoFrame>().GetNode()).Show();
    const PlayerLevel& player = PlayerLevel::Instance();
    // The second figure grows by 10 with each level: at level 20 it is 10 * 20 + 90 = 290.
    tip["LB_Des_3"].Text(Format("{0}/{1}", player.TodayGainExpFromFight, 10 * player.Level + 90));
    tip.Get<PassingNotice>()->SetHome(AtTheFinger());
    tip["FR_Info"].Get<TweenScale>()->Restart();
    // An earlier wait would otherwise hide the tip too soon: shown again after 2 seconds, it would
    // be gone 0.5 seconds later.
    StopOnApp(&tip.GetNode());
    StartOnApp(&tip.GetNode(), HideAfterReading(tip));
}

Maybe<PropertyMoveTips> UI_Tips::GetPropertyMoveTips()
{
    // Looked up by name first, so that repeated calls share one node under this screen.
    const Maybe<Node> made = GetNode().Find("PropertyMoveTips");
    Node& frame = made ? *made : Node::Make("PropertyMoveTips", &GetNode());
    frame.SetActive(false);
    return frame.GetOrAdd<PropertyMoveTips>();
}

void UI_Tips::StartMoveTips(const std::vector<Vec2>&, const std::vector<Vec2>&, const std::vector<int>&,
    const std::vector<int>&, const std::vector<int>&, const std::vector<int>&, bool, bool)
{
    GetPropertyMoveTips();
}
