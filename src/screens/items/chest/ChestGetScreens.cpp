/*
 * Shows chest and recruit results one after another from the queue _results, whose front is the
 * one on show. Each result starts with the reveal of its cards, goes on to a summary page, and
 * leaves the queue when the player quits or the panel closes. Further results wait behind it, and
 * the tutorial's steps decide when the player may move on.
 */
#include "families/ChestGetScreens.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerStages.h"
#include "net/requests/MissionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/items/UI_ChestGet.h"
#include "screens/items/chest/ChestPages.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"

namespace {

constexpr int kSummaryStep = 1100, kOpeningStep = 1200, kLeavingStep = 1300; // of the tutorial

ChestSummary& SummaryOf(View holder, int kind)
{
    // Relies on the recruit kinds being consecutive numbers from kOneRecruit to kPagedRecruits.
    if (kind >= OpenUIChestGetParam::kOneRecruit && kind <= OpenUIChestGetParam::kPagedRecruits) {
        return Kit::PageOf<ChestRecruits>(holder, "FR_HeroSum");
    }
    return Kit::PageOf<ChestItemGrid>(holder, kind == OpenUIChestGetParam::kSixChests ? "FR_6xSum" : "FR_1xSum");
}

}

void AddChestGetScreens(ComponentTable& all) { all.Add<UI_ChestGet>("UI_ChestGet"); }

void UI_ChestGet::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    if (const Maybe<UI_Tips> tips = UI_Tips::Instance()) {
        tips->ClosePopGift();
    }
    const Maybe<OpenUIChestGetParam> result = param.As<OpenUIChestGetParam>();
    if (result || _results.empty()) { // others may wait: it had to close before they were seen
        _results.push_back(result ? *result : OpenUIChestGetParam());
    }
    RefreshUI();
}

void UI_ChestGet::Add(const OpenUIChestGetParam& result)
{
    // A result that finds others in the queue just waits, so the one on show is not interrupted.
    _results.push_back(result);
    if (_results.size() == 1) {
        RefreshUI();
    }
}

void UI_ChestGet::Reset()
{
    for (const char* page : { "FR_Reveal", "FR_1xSum", "FR_6xSum", "FR_HeroSum" }) {
        Ui(page).Hide();
    }
}

void UI_ChestGet::RefreshUI()
{
    AudioManager::Instance().play(AudioFile::Wizzle);
    Reset();
    Kit::PageOf<ChestReveal>(Ui("an_center"), "FR_Reveal").Begin();
}

int UI_ChestGet::GetResidueActorOrBoardById(int key, bool isActor) const
{
    // Index 0 is on show, so counting starts behind it. If three results hold 2, 1 and 4 of a key,
    // the answer is 5.
    int copies = 0;
    for (size_t i = 1; i < _results.size(); ++i) {
        copies += (isActor ? _results[i].animalDic : _results[i].boardDic).Get(key);
    }
    return copies;
}

void UI_ChestGet::OnClickSkip()
{
    // The reveal also comes here after its last card, and is held back in the same way. The check
    // asks for a visible reveal, so one that hid itself for lack of cards gets through.
    if (!IsPastGuideStep(kSummaryStep) && Ui("FR_Reveal").Shown()) {
        return;
    }
    Reset();
    SummaryOf(Ui("an_center"), Result().is6Times).Begin();
    if (!IsPastGuideStep(kLeavingStep)) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_GetEnd);
    }
    if (NewbeeGuide::Instance().IsGuiding(kOpeningStep)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickSkip");
    }
}

void UI_ChestGet::OnClickQuit()
{
    // With more results waiting the panel stays open and starts over. The last one is not popped
    // here, because OnPanelClose does that.
    if (_results.size() > 1) {
        _results.pop_front();
        NetManager::RequestSeenRewardMsg();
        RefreshUI();
        return;
    }
    Close();
    if (!IsPastGuideStep(kLeavingStep)) {
        UIFactory::Instance().PopGamePanel(UIID_ShopNew);
    }
}

void UI_ChestGet::OnPanelClose()
{
    Screen::OnPanelClose();
    // Needs a result in the queue, which OnPanelOpen provides even when it gets none. If others
    // remain, the panel opens again without a parameter and goes on with the next.
    _results.pop_front();
    if (_results.empty()) {
        PlayerStages::Instance().TryShowRewardsMsg();
    } else {
        OpenScreen(UIID_ChestGet);
    }
    NetManager::RequestSeenRewardMsg();
}

/// A card left in sight would ask for its result as soon as the screen shows again.
void UI_ChestGet::OnHide()
{
    if (_results.empty()) {
        Reset();
    }
}
