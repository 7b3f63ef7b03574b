#include "screens/events/UI_EventPurchaseRebate.h"

#include "core/player/PlayerData.h"
#include "engine/controls/ScrollView.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionParam.h"
#include "screens/OpenScreen.h"
#include "screens/events/activity/views/ExchangeViews.h"
#include "screens/events/activity/views/HostedView.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/shops/rebates/RebatePages.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/ShowTheway.h"
#include "util/Time.h"

namespace {

using RebateTab = UI_EventPurchaseRebate::Tab;

enum RebateTarget {
    kToDiamonds = 1,
    kToDailyFirst,
    kToEveryDay,
    kToDailyRecharge,
    kToLimitShop,
    kToOpenServer = 7,
    kToWeekend,
    kToAnimal,
    kToFestival,
    kToExchange,
    kToFateFund
};
constexpr int kRebateTabsInView = 6;

template <class P> RebatePage& MakeRebatePage(View holder, std::string_view page)
{
    return Kit::PageOf<P>(holder, page);
}

/// Also those whose events don't run.
std::vector<RebateTab> AllRebateTabs()
{
    using Rebates::Runs;
    std::vector<RebateTab> tabs { { "FR_KaiFuTeHui", MakeRebatePage<OpenServerPage>, kToOpenServer,
        OpenServerPage::Caption(), Runs(EEventType::OpenServer), OpenServerPage::CanOpenServerGetAward() } };
    for (const int id : LimitShopPage::Offered()) {
        tabs.push_back({ "FR_MiBaoShangDian", MakeRebatePage<LimitShopPage>, kToLimitShop, LimitShopPage::Caption(id),
            true, LimitShopPage::CanLimitShopGetAwardSub(id), id });
    }
    for (const int id : PlayerData::Instance().FateIdList) {
        const auto activity = TableMainActivity::Instance().GetData(id);
        tabs.push_back({ "FR_YueJiJin", MakeRebatePage<FateFundPage>, kToFateFund, Kit::Words("命运基金"),
            activity && activity->unlockLevel <= PlayerData::Instance().Level, FateFundPage::CanFateGetAwardSub(id),
            id });
    }
    tabs.insert(tabs.end(),
        { { "FR_ZuanShiFanLi", MakeRebatePage<DiamondRebatePage>, kToDiamonds, Kit::Words("钻石返利"),
              Runs(EEventType::XiaoFeiFanLi), DiamondRebatePage::CanGetXiaoFeiFanLiAward() },
            { "FR_MeiRiShouChong", MakeRebatePage<DailyFirstPage>, kToDailyFirst, Kit::Words("每日首充"),
                Runs(EEventType::MeiRiShouChong), DailyFirstPage::CanMeiRiShouChongGetAward() },
            { "FR_TianTianFanLi", MakeRebatePage<EveryDayRebatePage>, kToEveryDay, Kit::Words("天天返利"),
                EveryDayRebatePage::IsOffered(), EveryDayRebatePage::CanTianTianFanLiGetAward() },
            { "FR_MeiRiChongZhi", MakeRebatePage<DailyRechargePage>, kToDailyRecharge, Kit::Words("每日充值"),
                Runs(EEventType::MeiRiChongZhi), DailyRechargePage::CanMeiRiChongZhiGetAward() },
            { "FR_ZhouMoHuoDong", MakeRebatePage<HostedView<EventEveryDayLoginView, RebatePage>>, kToWeekend,
                EventEveryDayLoginView::Caption(), Runs(EEventType::EveryDayLogin), EventEveryDayLoginView::HasRed() },
            { "FR_Detail_26_DongWuTeDian", MakeRebatePage<AnimalSpecialPage>, kToAnimal, Kit::Words("动物特典"),
                Runs(EEventType::MaoGouTeDian), AnimalSpecialPage::Event09Notice() },
            { "FR_Detail_37_DanBiChongZhi", MakeRebatePage<OncePurchasePage>, -1, Kit::Words("单笔充值"),
                UI_EventPurchaseRebate::delayFirstPurchase648(), OncePurchasePage::CanOncePurchaseGetAward() },
            { "FR_Detail_Festival", MakeRebatePage<HostedView<FestivalTaskView, RebatePage>>, kToFestival,
                Kit::Words("节日任务"), Runs(EEventType::FestivalEvent), FestivalTaskView::HasRed() },
            { "FR_Detail_FestivalExchange", MakeRebatePage<HostedView<FestivalExchangeView, RebatePage>>, kToExchange,
                Kit::Words("节日兑换"), Runs(EEventType::FestivalExchangeEvent), FestivalExchangeView::HasRed() } });
    return tabs;
}

std::vector<RebateTab> RunningRebateTabs()
{
    std::vector<RebateTab> tabs = AllRebateTabs();
    std::erase_if(tabs, [](const RebateTab& tab) { return !tab.runs; });
    return tabs;
}

}

bool UI_EventPurchaseRebate::Notice() { return std::ranges::any_of(RunningRebateTabs(), &Tab::news); }

bool UI_EventPurchaseRebate::IsOffered() { return !RunningRebateTabs().empty(); }

bool UI_EventPurchaseRebate::delayFirstPurchase648()
{
    constexpr int kTaken = 2;
    return Rebates::Runs(EEventType::OncePurchase)
        && (PlayerData::Instance().OncePurchaseRebateState != kTaken || MainFastShowManager::Instance().GetFirst648());
}

void UI_EventPurchaseRebate::Initialize()
{
    _list = Ui("FR_Events");
    _arrowUp = Ui("SP_ArrowUp").Click([this] { Kit::ScrollTo(_list, _upTarget); });
    _arrowDown = Ui("SP_ArrowDown").Click([this] { Kit::ScrollTo(_list, _downTarget); });
    Ui("BT_Close").Click([this] {
        EventData::Instance().SetOpenServerNew();
        Close();
    });
}

void UI_EventPurchaseRebate::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_RefreshPurchaseEvent, EID_FreeBoxDicRefreshed, EID_LimitShopUpdate, EID_OpenServerUpdate,
        EID_Event09Changed, EID_UpdateTasks, EID_FateFundUpdate });
    Listen<&UI_EventPurchaseRebate::ERefreshFestivalExchange>(EID_UpdateExchange);
    Listen<&UI_EventPurchaseRebate::Ticking>(EID_SecondTicking);
    const Maybe<OpenParamEventPanel> wish = param.As<OpenParamEventPanel>();
    _tabs = RunningRebateTabs();
    lastGroup = AnimalSpecialPage::GetEvent09ActiveID();
    const auto first = std::ranges::find_if(_tabs, [&](const Tab& tab) {
        return wish
            ? tab.target == wish->target_frame && (tab.target != kToLimitShop || tab.activityId == wish->subParam)
            : tab.news;
    });
    const int place = first == _tabs.end() ? 0 : static_cast<int>(first - _tabs.begin());
    if (!_tabs.empty()) {
        OnClickSelect(_tabs[static_cast<size_t>(place)]);
    }
    Screen::OnPanelOpen(param);
    Kit::ScrollTo(_list, place);
}

void UI_EventPurchaseRebate::Refresh()
{
    if (CheckSelectActive()) {
        CheckSelectRedpoint();
        lastSelect.make(Ui("FR_Pages"), lastSelect.page).Refresh();
    }
}

/// The exchange's page follows its trades by itself.
void UI_EventPurchaseRebate::ERefreshFestivalExchange()
{
    if (CheckSelectActive()) {
        CheckSelectRedpoint();
    }
}

/// Finds the tabs that run. False when the selected one has gone: then the first is selected, or the screen closes.
bool UI_EventPurchaseRebate::CheckSelectActive()
{
    _tabs = RunningRebateTabs();
    if (std::ranges::any_of(_tabs, [this](const Tab& tab) { return tab.IsSameAs(lastSelect); })) {
        return true;
    }
    _tabs.empty() ? Close() : OnClickSelect(_tabs.front());
    return false;
}

/// Events end, and boxes fill again, without a word from the server.
void UI_EventPurchaseRebate::Ticking()
{
    const auto unchanged = [](const Tab& a, const Tab& b) { return a.IsSameAs(b) && a.news == b.news; };
    if (!std::ranges::equal(_tabs, RunningRebateTabs(), unchanged)) {
        Refresh();
    }
    CheckEvet09Ticking();
}

/// Another animal may take over while the special's tab stays.
void UI_EventPurchaseRebate::CheckEvet09Ticking()
{
    const std::string group = AnimalSpecialPage::GetEvent09ActiveID();
    if (std::exchange(lastGroup, group) != group && !group.empty()) {
        NetManager::Instance().RequestEvent09Info();
    }
}

void UI_EventPurchaseRebate::OnClickSelect(const Tab& tab)
{
    const View pages = Ui("FR_Pages");
    if (lastSelect.make) {
        pages[lastSelect.page].Hide();
    }
    if (lastSelect.target == kToOpenServer && tab.target != kToOpenServer) {
        EventData::Instance().SetOpenServerNew();
    }
    lastSelect = tab;
    RebatePage& page = tab.make(pages, tab.page);
    page.activityId = tab.activityId;
    page.Show();
    const bool festive = tab.target == kToFestival || tab.target == kToExchange;
    Ui("WealthParent")
        .Get<PlayerWealthBarWidget>()
        ->SetShowState(static_cast<int>(festive ? ShowTheway::Festival : ShowTheway::Show_default));
    if (tab.target == kToLimitShop) {
        QoDataAnalyticsManager::Instance().OnTAEvent("timelimit_gift_enter", { { "gift_type", tab.activityId } });
    }
    CheckSelectRedpoint();
}

void UI_EventPurchaseRebate::CheckSelectRedpoint()
{
    Kit::Fill(_list, _tabs, [this](View button, const Tab& tab) {
        button["SP_Button"].Text(tab.caption);
        button["SP_Selected"].Show(tab.IsSameAs(lastSelect)).Text(tab.caption);
        button["FR_RedNotice"].Show(tab.news);
        button["FR_New"].Show(tab.target == kToOpenServer && EventData::Instance().CanShowOpenServerNew());
        button.Click([this, tab] { OnClickSelect(Tab(tab)); });
    });
}

/// Each arrow leads to the nearest tab with news that is out of view on its side, else to the end.
void UI_EventPurchaseRebate::Arrows()
{
    const int count = static_cast<int>(_tabs.size()), beyondView = count - kRebateTabsInView;
    const float amount = beyondView > 0 ? _list.GetNode().GetBelow<ScrollView>()->DragAmount().y : 0;
    const int top = ToInt(amount * static_cast<float>(beyondView) + 0.5f);
    int above = -1, below = -1;
    for (int place = 0; place < count; ++place) {
        if (_tabs[static_cast<size_t>(place)].news && place < top) {
            above = place;
        } else if (_tabs[static_cast<size_t>(place)].news && place >= top + kRebateTabsInView && below < 0) {
            below = place;
        }
    }
    _upTarget = std::max(above, 0);
    _downTarget = below < 0 ? count - 1 : below;
    _arrowUp.Show(beyondView > 0 && amount > 0.05f).Dot(above >= 0);
    _arrowDown.Show(beyondView > 0 && amount < 0.95f).Dot(below >= 0);
}

bool Rebates::Runs(int eventType) { return TableMainActivity::Instance().GetRestTime_Sec(eventType) > 0; }

bool Rebates::IsFreeBoxReady(int eventType)
{
    const auto opened = PlayerData::Instance().freeBoxDic.Find(eventType);
    return !opened || (Util::GetCurrentDateTime() - *opened).TotalDays() >= 1;
}

void Rebates::GoShopping(int section)
{
    constexpr int kGiftBags = 19;
    auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = kGiftBags;
    param->subParam = section;
    OpenScreen(UIID_Event, param);
}

void RebatePage::ShowRestOf(int eventType)
{
    Kit::Countdown(Ui("FR_Time"), TableMainActivity::Instance().GetCurEventEndTime(eventType));
}

void RebatePage::ShowFreeBox(int eventType)
{
    ShowBox(Rebates::IsFreeBoxReady(eventType), [eventType] { NetManager::Instance().RequestGetFreeBox(eventType); });
}

void RebatePage::ShowBox(bool ready, Callback<> request)
{
    Ui("FR_FreeBox/SP_BoxOpen").Show(!ready);
    Ui("FR_FreeBox/FR_Box").Show(ready).Click([this, request] { Send(request); });
}
