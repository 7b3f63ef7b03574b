#include "families/ChestGetScreens.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerData.h"
#include "net/requests/MissionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionParam.h"
#include "screens/events/UI_EventPurchasePopup.h"
#include "screens/items/UI_ChestGet.h"
#include "screens/items/chest/ChestPages.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"

namespace {

constexpr int kSummaryStep = 1100, kOpeningStep = 1200, kLeavingStep = 1300; // of the tutorial

Dict<int, int> AmountsIn(const ActionResult& reward, std::string_view list, std::string_view id, std::string_view count)
{
    Dict<int, int> amounts;
    for (const ActionResult& record : reward.GetList(list)) {
        amounts[record.Get<int>(id)] = record.Get<int>(count);
    }
    return amounts;
}

ChestSummary& SummaryOf(View holder, int kind)
{
    if (kind >= OpenUIChestGetParam::kOneRecruit && kind <= OpenUIChestGetParam::kPagedRecruits) {
        return Kit::PageOf<ChestRecruits>(holder, "FR_HeroSum");
    }
    return Kit::PageOf<ChestItemGrid>(holder, kind == OpenUIChestGetParam::kSixChests ? "FR_6xSum" : "FR_1xSum");
}

}

void AddChestGetScreens(ComponentTable& all) { all.Add<UI_ChestGet>("UI_ChestGet"); }

void UI_ChestGet::ShowChestReward(const ActionResult& reward)
{
    auto result = MakePtr<OpenUIChestGetParam>();
    result->animalDic = AmountsIn(reward, "Children_1", "animal_type_id", "animal_count");
    result->boardDic = AmountsIn(reward, "Children_2", "board_type_id", "board_count");
    result->animalPeiceDic = AmountsIn(reward, "Children_3", "id", "count");
    result->boardPieceDic = AmountsIn(reward, "Children_4", "id", "count");
    result->money = reward.Get<int>("money");
    result->awardRate = reward.Get<int>("awardRate");
    result->chestID = reward.Get<int>("chestID");
    const int multiple = reward.Get<int>("multiple");
    result->is6Times = multiple >= 1       ? multiple
        : reward.Get<int>("isDouble") >= 1 ? OpenUIChestGetParam::kSixChests
                                           : OpenUIChestGetParam::kOneChest;

    const Maybe<UI_ChestGet> open = UIFactory::Instance().GetTopPanel().As<UI_ChestGet>();
    if (open && !open->_results.empty()) {
        open->Add(*result);
    } else {
        UIFactory::Instance().PushGamePanel(UIID_ChestGet, result);
    }
}

void UI_ChestGet::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    const Maybe<UI_Tips> tips = UI_Tips::Instance();
    if (const Maybe<UI_EventPurchasePopup> offer = tips ? tips->PopGift() : nullptr) {
        offer->Close();
    }
    const Maybe<OpenUIChestGetParam> result = param.As<OpenUIChestGetParam>();
    Add(result ? *result : OpenUIChestGetParam());
}

void UI_ChestGet::Add(const OpenUIChestGetParam& result)
{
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
    int copies = 0;
    for (size_t i = 1; i < _results.size(); ++i) {
        copies += (isActor ? _results[i].animalDic : _results[i].boardDic).Get(key);
    }
    return copies;
}

void UI_ChestGet::OnClickSkip()
{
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
    Reset();
    _results.clear();
    PlayerData::Instance().TryShowRewardsMsg();
    NetManager::RequestSeenRewardMsg();
}
