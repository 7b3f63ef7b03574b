/*
 * Drives the guide's speech box and the panel with help texts. The methods that show something
 * fetch their frame with Get, while those that close or look up the speech box use Find and do
 * nothing if there is none. A message's callbacks stay in its parameter until End takes them out.
 */
#include "screens/tips/UI_Tips.h"

#include "engine/controls/ScrollView.h"
#include "screens/tips/TipFrame.h"
#include "tables/HelpTables.h"
#include "ui/kit/Kit.h"

namespace {

/// The guide's speech box. It shows one message at a time, whose callbacks run at most once.
class NewbeeRabbit final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_NewbeeRabbit";

    void Ask(Ptr<TipNewBeeParam> tip, bool withCancel, std::string_view okay, std::string_view cancel)
    {
        constexpr Vec2 kBeside { 235, -70 }, kAlone { 157, -70 };
        // `tip` must not be null, since its text is read at once. The object stays shared with the
        // caller and is emptied by End.
        newBeeTp = std::move(tip);
        Ui("LB_Des").Text(newBeeTp->okayLabel);
        Ui("BT_Okay").Show().Text(okay.empty() ? Kit::Words("去看看") : okay);
        Ui("BT_Okay").GetNode().SetPosition(withCancel ? kBeside : kAlone);
        Ui("BT_Cancel").Show(withCancel).Text(cancel.empty() ? Kit::Words("忽略") : cancel);
        Ui("BT_Close").Hide();
        Show();
    }

    void Explain(std::string_view text)
    {
        Ui("LB_Des").Text(text);
        Ui("BT_Okay").Hide();
        Ui("BT_Cancel").Hide();
        Ui("BT_Close").Show();
        Show();
    }

    /// Hides the message and hands out its callbacks, which may so open the next one.
    TipNewBeeParam End()
    {
        Hide();
        // The callbacks are moved out before one of them runs. A second End therefore gets an
        // empty parameter, and a callback that calls Ask doesn't have its new message cleared
        // afterwards.
        return newBeeTp ? std::exchange(*newBeeTp, {}) : TipNewBeeParam();
    }

private:
    void OnCreate() override
    {
        Ui("BT_Okay").Click([this] { End().cOkayCallBack(); });
        Ui("SP_BgMask").Click([this] { End().cCloseTipCallBack(); });
        Ui("BT_Close").Click([this] { Hide(); });
        Ui("BT_Cancel").Click([this] {
            // Kept in a local because two callbacks are needed, and another End would no longer
            // have the second. Cancelling also counts as closing; BT_Okay runs its own callback
            // alone.
            const TipNewBeeParam ended = End();
            ended.cCancelCallBack();
            ended.cCloseTipCallBack();
        });
    }

    Ptr<TipNewBeeParam> newBeeTp;
};

struct HelpFrame final : TipFrame {
    static constexpr std::string_view kName = "Fr_Intro";
};

}

void UI_Tips::InitNewBeeTip(
    Ptr<TipNewBeeParam> tip, bool isShowCancel, std::string_view okBtnLabel, std::string_view noBtnLabel)
{
    TipFrame::Get<NewbeeRabbit>().Ask(std::move(tip), isShowCancel, okBtnLabel, noBtnLabel);
}

void UI_Tips::InitNewBeeIntro(std::string_view des) { TipFrame::Get<NewbeeRabbit>().Explain(des); }

Maybe<Node> UI_Tips::GetNewbeeRabbit()
{
    const auto rabbit = TipFrame::Find<NewbeeRabbit>();
    return rabbit ? &rabbit->GetNode() : nullptr;
}

void UI_Tips::ResetNewBeeTip()
{
    if (const auto rabbit = TipFrame::Find<NewbeeRabbit>()) {
        // Hides only: the callbacks stay in place, unlike after the two methods below.
        rabbit->Hide();
    }
}

void UI_Tips::CloseNewBeeMsgPanel()
{
    if (const auto rabbit = TipFrame::Find<NewbeeRabbit>()) {
        // The result is dropped, and with it the callbacks, so none of them runs.
        rabbit->End();
    }
}

void UI_Tips::NewBeeClose()
{
    if (const auto rabbit = TipFrame::Find<NewbeeRabbit>()) {
        rabbit->End().cCloseTipCallBack();
    }
}

void UI_Tips::ShowIntroPanel(EIntroDes ui, Callback<> actionClose)
{
    const View frame = TipFrame::Get<HelpFrame>().GetNode();
    Kit::Pop(frame, actionClose);
    frame["FR_Cover"].Click([frame, actionClose] {
        // Hidden before the callback, so that a panel opened by the callback isn't hidden again.
        frame.Hide();
        actionClose();
    });
    frame["LB_IntroDes"].Text(TableIntro::Instance().GetUIIntro(static_cast<int>(ui)));
    const Maybe<ScrollView> scroll = frame["scrollview"].Get<ScrollView>();
    // The text has just changed, so the content has to be measured again before it is compared
    // with the window.
    scroll->InvalidateBounds();
    const bool fits = scroll->ContentBounds().Size().y <= scroll->Window().Size().y;
    // Text 300 high in a window of 500 is centred; text 700 high starts at its top. The position
    // is reset last, to follow the new pivot.
    scroll->SetContentPivot(fits ? Pivot::Center : Pivot::Top);
    scroll->ResetPosition();
}
