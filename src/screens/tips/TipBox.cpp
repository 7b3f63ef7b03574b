/*
 * Fills one of the message frames from the current TipOpenParamter and turns clicks into its
 * callbacks. InitTip stores the parameters and the opening time, then shows the frame that belongs
 * to the type. An answer runs its own callback first and then goes through Close, which hides the
 * frames and reports the closing. The handlers are bound once in OnCreate and read tp when
 * clicked, so they serve whichever box is open at that moment.
 */
#include "screens/tips/TipBox.h"

#include "engine/controls/InputField.h"
#include "engine/object/Clock.h"
#include "engine/text/TextLook.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "ui/kit/Boxes.h"
#include "util/Shortcuts.h"
#include "util/goods/ItemLook.h"

namespace {

constexpr int kOkay = 3303;
constexpr int kCancel = 3304;
constexpr double kAnswerGuard = 0.1; // seconds in which an answer can't close the next box

}

void TipBox::OnCreate()
{
    for (const std::string_view button : { "Fr_OkayCancel/BT_Okay", "Fr_Okay/BT_Okay" }) {
        Click(button, [this] { ClickOk(); });
    }
    for (const std::string box : { "Fr_OkayCancel", "Fr_Input" }) {
        Click(box + "/BT_Cancel", [this] { ClickCancel(); });
        Click(box + "/BT_Close", [this] { ClickClose(); });
    }
    Click("Fr_Input/BT_Okay", [this] { ClickSummit(); });
}

void TipBox::InitTip(Ptr<TipOpenParamter> tip)
{
    OpenTime = Clock::UnscaledNow();
    tp = std::move(tip);
    switch (tp->Type) {
    case TipType::SpriteDelayDisapper:
        ShowPictureBox();
        break;
    case TipType::Okay:
        FillBox("Fr_Okay", "bg/SP_BgMask", tp->strContent);
        break;
    case TipType::OkayAndCancel:
        FillBox("Fr_OkayCancel", "bg/SP_BgMask", "[4B2D00FF]" + tp->strContent);
        FillCancelButton();
        break;
    case TipType::Input:
        FillBox("Fr_Input", "bg/Sprite (2)", tp->strContent);
        break;
    // The bounds of the enumeration have no frame: nothing is shown for them.
    case TipType::_start:
    case TipType::_end:
        break;
    }
}

void TipBox::ShowPictureBox()
{
    Ui("Fr_Sprite").Show();
    if (const Maybe<Sprite> sprite = Ui("Fr_Sprite/SP_ShowSprite").Get<Sprite>()) {
        sprite->SetSpriteName(tp->strShowSpriteName);
        sprite->MakePixelPerfect();
    }
}

void TipBox::FillBox(std::string_view frame, std::string_view mask, std::string_view content)
{
    const View box = Ui(frame).Show();
    Pop(box.GetNode());
    // A click beside the box closes it as BT_Close does: no answer is reported, just the closing.
    Click(Format("{0}/{1}", frame, mask), [this] { Close(); });
    box["LB_Content"].Text(content);
    if (const Maybe<Label> label = box["LB_Content"].Get<Label>()) {
        label->SetFontSize(tp->fontSize * TextSize::Heading / TextSize::Body); // a question fills its box
    }
    box["BT_Okay/Label"].Text(tp->okayLabel.empty() ? Kit::Words(kOkay) : tp->okayLabel);
}

void TipBox::FillCancelButton()
{
    const View button = Ui("Fr_OkayCancel/BT_Cancel");
    button["Label"].Text(tp->noLabel.empty() ? Kit::Words(kCancel) : tp->noLabel);
    Node& sprite = button["Sprite"].GetNode();
    tp->removeCancelColor ? Util::RemoveColor(sprite) : Util::RecoverColor(sprite);
}

void TipBox::Close()
{
    // An answer's callback may call InitTip, which sets OpenTime anew. The Close that ends the
    // same click then finds less than 0.1 s gone and leaves the new box open. Unscaled time lets
    // the guard run out even while the game is paused.
    if (Clock::UnscaledNow() - OpenTime < kAnswerGuard) {
        return;
    }
    ResetTip();
    // The local pointer holds on to the closed box's parameters: the callback may put others into
    // tp, and ClearCallBack must still reach the old ones.
    if (const Ptr<TipOpenParamter> closed = tp) {
        closed->cCloseTipCallBack(); // may open the next box
        closed->ClearCallBack();
    }
}

void TipBox::CloseMsgPanel()
{
    ResetTip();
    if (tp) {
        // The callbacks are dropped without being called, so neither an answer nor the closing is
        // reported.
        tp->ClearCallBack();
    }
}

void TipBox::ResetTip()
{
    if (tp) {
        tp->fDuration = 0;
    }
    for (const std::string_view frame : { "Fr_Sprite", "Fr_OkayCancel", "Fr_Okay", "Fr_Input" }) {
        Ui(frame).Hide();
    }
}

void TipBox::ClickOk()
{
    if (tp) {
        tp->cOkayCallBack();
    }
    Close();
}

void TipBox::ClickCancel()
{
    if (tp) {
        tp->cCancelCallBack();
    }
    Close();
}

void TipBox::ClickClose() { Close(); }

void TipBox::ClickSummit()
{
    const Maybe<InputField> input = Ui("Fr_Input/Input").Get<InputField>();
    // Without an input field nothing is submitted, but the box closes all the same.
    if (tp && input) {
        tp->cSubmitCallBack(input->Text());
    }
    Close();
}
