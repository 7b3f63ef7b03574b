/*
 * Adds two tip frames and the UI_Tips methods that open them. The unlock frame holds a click block
 * while its icon is shown and flown to a button, then releases it and runs the caller's callback.
 * It ends by its own timer or earlier through CloseShowUnlockAni, and both ways lead through
 * Finish. The lock frame just fills in its texts and awards.
 */
#include "screens/tips/UI_Tips.h"

#include "engine/widget/Tween.h"
#include "screens/tips/TipFrame.h"
#include "tables/ClientConfigTables.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "util/text/FixedText.h"

namespace {

/// A function that has just opened shows itself in the middle and flies to its button.
class FunctionUnlockFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_FunctionUnlock";

    void Open(std::string_view name, std::string_view icon, Maybe<Node> button, Callback<> then)
    {
        const View frame = GetNode();
        _unlockAction = std::move(then);
        frame.Hide().Show(); // ends the one before
        frame["SP_FunctionIcon_Front"].Picture(icon);
        frame["LB_Name"].Text(name);
        frame["FR_Band"].Show();
        Node& flying = frame["TotalShow"].GetNode();
        flying.Get<TweenPosition>()->SetEnabled(false); // the last flight may have been cut short
        flying.Get<TweenScale>()->SetEnabled(false);
        // An earlier flight leaves the icon at its target and scaled, so both are reset before the
        // new show.
        flying.SetPosition({});
        flying.SetScale(1);
        _block.Hold(*this);
        // The button's world position is converted to this frame's space. Without a button there
        // is no target and the icon stays in the middle.
        Start(Fly(button ? std::optional(GetNode().ToLocal(button->WorldPosition())) : std::nullopt));
    }

    void Finish()
    {
        _block.Release();
        // The callback is moved out and runs last, so it may open the next unlock without having
        // that one hidden or its action cleared here.
        const Callback<> then = std::exchange(_unlockAction, {});
        Hide();
        then();
    }

private:
    Routine Fly(std::optional<Vec2> target)
    {
        constexpr float kShows = 1.4f, kFlies = 0.6f;
        const View frame = GetNode();
        frame["FR_Unlock"].Get<TweenScale>()->Restart();
        co_await UnscaledSeconds(kShows);
        if (target) {
            const View flying = frame["TotalShow"];
            frame["FR_Band"].Hide();
            flying.Get<TweenPosition>()->to = *target;
            flying.Get<TweenPosition>()->Restart();
            flying.Get<TweenScale>()->Restart();
        }
        // Waits with or without a flight, so Finish comes 1.4 + 0.6 = 2 seconds after the start.
        co_await UnscaledSeconds(kFlies);
        Finish();
    }

    Callback<> _unlockAction;
    ClickBlock _block;
};

/// Tells what a locked function is, what opens it, and what comes with it.
class FunctionLockFrame final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_Functionlock";

    void Open(const DataUnlockLevel& function)
    {
        const View frame = GetNode();
        Kit::Pop(frame);
        frame["SP_Function"].Picture(function.icon);
        frame["LB_Name"].Text(Util::WordsOf(function.funcName));
        frame["LB_Intro"].Text(Kit::Words(function.intorId));
        frame["LB_UnlockDesDetail"].Text(Util::WordsOf(function.unlock_des));
        // The whole award block disappears when the function brings no items.
        Kit::ShowItems(frame["Award"].Show(!function.resourceList.empty())["Grid"], function.resourceList);
    }
};

}

void UI_Tips::StartShowUnlockAni(
    std::string_view funcName, std::string_view spriteName, Maybe<Node> endTransform, Callback<> callBack)
{
    TipFrame::Get<FunctionUnlockFrame>().Open(Util::WordsOf(funcName), spriteName, endTransform, std::move(callBack));
}

void UI_Tips::OnFuncUnlockFinish() { CloseShowUnlockAni(); }

void UI_Tips::CloseShowUnlockAni() { TipFrame::Get<FunctionUnlockFrame>().Finish(); }

void UI_Tips::ShowFunctionlockUI(Maybe<const DataUnlockLevel> data)
{
    if (data) {
        TipFrame::Get<FunctionLockFrame>().Open(*data);
    }
}
