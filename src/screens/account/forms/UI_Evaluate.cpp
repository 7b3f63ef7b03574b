/*
 * Runs a rating and a feedback form as two halves of one panel, of which ShowForm shows one. A
 * tapped star sets the level, and LeadsToStore then decides between the store page and the
 * feedback half. Sending feedback thanks the player and closes the panel.
 */
#include "screens/account/forms/UI_Evaluate.h"

#include "engine/controls/InputField.h"
#include "engine/host/Machine.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/StageRequests.h"
#include "settings/ServiceSettings.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"

void UI_Evaluate::Initialize()
{
    for (int star = 1; star <= kMostStars; ++star) {
        Ui(Format("Star_{0}", star)).Click([this, star] { ClickedStar(star); });
    }
    Ui("BT_ok").Click([this] { ClickedOk(); });
    Ui("BT_Submit").Click([this] { ClickedSumFeedBack(); });
}

void UI_Evaluate::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    enum JudgeType { Rating = 1, Feedback = 2 };
    Screen::OnPanelOpen(param);
    // Without such a parameter the type of the last opening still applies.
    if (const auto asked = param.As<OpenPanelParam_Evaluate>()) {
        judge_type = asked->judgeType;
    }
    if (judge_type == Rating || judge_type == Feedback) {
        ShowForm(judge_type == Feedback);
    }
}

bool UI_Evaluate::LeadsToStore() const { return level == kMostStars && !GameDefines::COMMENT_BUTTON_URL.empty(); }

void UI_Evaluate::ShowForm(bool feedback)
{
    Ui("Evaluate").Show(!feedback);
    Ui("Feedback").Show(feedback);
}

void UI_Evaluate::ClickedStar(int star)
{
    level = star;
    for (int each = 1; each <= kMostStars; ++each) {
        Ui(Format("Star_{0}", each))["star"].Show(each <= level);
    }
    // The top rating needs no OK. If no store address is set, it waits for OK like any other and
    // leads to the feedback form.
    if (LeadsToStore()) {
        ClickedOk();
        Close();
    }
}

void UI_Evaluate::ClickedOk()
{
    constexpr int kNoStarsText = 10129, kRewarded = 2;
    if (LeadsToStore()) {
        Machine::OpenAddress(GameDefines::COMMENT_BUTTON_URL);
        // The judge request goes out right after the address is opened, and only when the setting
        // is 2.
        if (GameDefines::COMMENT_BUTTON_SHOW == kRewarded) {
            NetManager::RequestJudge();
        }
    } else if (level == 0) {
        Kit::Say(Kit::Words(kNoStarsText));
    } else {
        ShowForm(true);
    }
}

void UI_Evaluate::ClickedSumFeedBack()
{
    const Maybe<InputField> field = Ui("FR_Input").Get<InputField>();
    ClickedSub(field->Text());
    field->SetText("");
}

void UI_Evaluate::ClickedSub(const std::string& text)
{
    constexpr int kThanksText = 10130;
    // Empty text sends nothing, yet the player is thanked and the panel closes.
    if (!text.empty()) {
        NetManager::SendFeedBack(text);
    }
    Kit::Say(Kit::Words(kThanksText));
    Close();
}
