/*
 * Builds the tabs of the running purchase rebates and shows the page of the selected one.
 * RunningRebateTabs joins the running offers with the table of pages, and its result becomes _tabs
 * when the screen opens and whenever CheckSelectActive runs. OnClickSelect swaps pages and
 * remembers the tab in lastSelect, which later refreshes compare with the new list. Events and the
 * one-second tick lead back to Refresh, while OnFrame keeps the arrows in step with the scroll
 * position. The functions at the end are helpers for the pages themselves and a way into another
 * event screen.
 */
#include "screens/shops/rebates/UI_EventPurchaseRebate.h"

#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "engine/controls/ScrollView.h"
#include "features/events/EventData.h"
#include "net/ActionParam.h"
#include "net/requests/GiftRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/activity/views/ExchangeViews.h"
#include "screens/events/activity/views/HostedView.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/shops/rebates/RebatePages.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/ShowTheway.h"
#include "util/Time.h"

namespace {

// How many tabs fit in the list at once. Arrows works out from it which tabs are out of view, so
// it has to agree with the layout.
constexpr int kRebateTabsInView = 6;

// One instance per page type gives plain functions with the same signature, which lets
// kRebatePages hold them as pointers although the page types differ.
template <class P> RebatePage& MakeRebatePage(View holder, std::string_view page)
{
    return Kit::PageOf<P>(holder, page);
}

using WeekendPage = HostedView<EventEveryDayLoginView, RebatePage>;
using FestivalPage = HostedView<FestivalTaskView, RebatePage>;
using ExchangePage = HostedView<FestivalExchangeView, RebatePage>;

struct PageOfOffer {
    Rebates::Target target;
    std::string_view node;
    RebatePage& (*make)(View holder, std::string_view page);
    // A function rather than a text, so the words are looked up when the tabs are built and not
    // when the table is initialized. The activity's id lets a page that serves several activities
    // name each one.
    std::string (*caption)(int activityId);
};
// Rows are found by target, so their order here has no effect: the tabs stand in the order of
// RunningOffers.
constexpr PageOfOffer kRebatePages[] = {
    { Rebates::kToOpenServer, "FR_KaiFuTeHui", MakeRebatePage<OpenServerPage>,
        [](int) { return OpenServerPage::Caption(); } },
    { Rebates::kToLimitShop, "FR_MiBaoShangDian", MakeRebatePage<LimitShopPage>, LimitShopPage::Caption },
    { Rebates::kToFateFund, "FR_YueJiJin", MakeRebatePage<FateFundPage>, [](int) { return Kit::Words("命运基金"); } },
    { Rebates::kToDiamonds, "FR_ZuanShiFanLi", MakeRebatePage<DiamondRebatePage>,
        [](int) { return Kit::Words("钻石返利"); } },
    { Rebates::kToDailyFirst, "FR_MeiRiShouChong", MakeRebatePage<DailyFirstPage>,
        [](int) { return Kit::Words("每日首充"); } },
    { Rebates::kToEveryDay, "FR_TianTianFanLi", MakeRebatePage<EveryDayRebatePage>,
        [](int) { return Kit::Words("天天返利"); } },
    { Rebates::kToDailyRecharge, "FR_MeiRiChongZhi", MakeRebatePage<DailyRechargePage>,
        [](int) { return Kit::Words("每日充值"); } },
    { Rebates::kToWeekend, "FR_ZhouMoHuoDong", MakeRebatePage<WeekendPage>,
        [](int) { return EventEveryDayLoginView::Caption(); } },
    { Rebates::kToAnimal, "FR_Detail_26_DongWuTeDian", MakeRebatePage<AnimalSpecialPage>,
        [](int) { return Kit::Words("动物特典"); } },
    { Rebates::kToOncePurchase, "FR_Detail_37_DanBiChongZhi", MakeRebatePage<OncePurchasePage>,
        [](int) { return Kit::Words("单笔充值"); } },
    { Rebates::kToFestival, "FR_Detail_Festival", MakeRebatePage<FestivalPage>,
        [](int) { return Kit::Words("节日任务"); } },
    { Rebates::kToExchange, "FR_Detail_FestivalExchange", MakeRebatePage<ExchangePage>,
        [](int) { return Kit::Words("节日兑换"); } },
};

std::vector<UI_EventPurchaseRebate::Tab> RunningRebateTabs()
{
    std::vector<UI_EventPurchaseRebate::Tab> tabs;
    for (const Rebates::Offer& offer : Rebates::RunningOffers()) {
        // The result is dereferenced without a check for the end, so a target that RunningOffers
        // can return must have a row in kRebatePages. Add the row together with the target.
        const PageOfOffer& page = *std::ranges::find(kRebatePages, offer.id, &PageOfOffer::target);
        tabs.push_back({ std::string(page.node), page.make, offer.id, page.caption(offer.activityId), offer.HasNews(),
            offer.activityId });
    }
    return tabs;
}

}

void UI_EventPurchaseRebate::Initialize()
{
    _list = Ui("FR_Events");
    // The target is read at the click, not now, so the arrow goes where Arrows last pointed it.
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
    // Recorded at opening, so that the first tick doesn't take the current animal for a change.
    lastGroup = Rebates::GetEvent09ActiveID();
    // With a wish, the tab with its target is sought; limit shops share one target, so there
    // subParam must match the activity as well. Without a wish, the first tab with news is taken.
    // If neither search finds a tab, the first one opens.
    const auto first = std::ranges::find_if(_tabs, [&](const Tab& tab) {
        return wish ? tab.target == wish->target_frame
                && (tab.target != Rebates::kToLimitShop || tab.activityId == wish->subParam)
                    : tab.news;
    });
    const int place = first == _tabs.end() ? 0 : static_cast<int>(first - _tabs.begin());
    if (!_tabs.empty()) {
        OnClickSelect(_tabs[static_cast<size_t>(place)]);
    }
    Screen::OnPanelOpen(param);
    // Comes after OnClickSelect, which fills the list: before that there would be no row to scroll
    // to.
    Kit::ScrollTo(_list, place);
}

// When CheckSelectActive returns false, it has already selected another tab or closed the screen,
// so nothing is left to redraw here.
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
    // IsSameAs ignores news, so it is compared here as well. A tab that starts, ends, moves or
    // changes its dot triggers a refresh; a changed caption alone does not.
    const auto unchanged = [](const Tab& a, const Tab& b) { return a.IsSameAs(b) && a.news == b.news; };
    if (!std::ranges::equal(_tabs, RunningRebateTabs(), unchanged)) {
        Refresh();
    }
    CheckEvet09Ticking();
}

/// Another animal may take over while the special's tab stays.
void UI_EventPurchaseRebate::CheckEvet09Ticking()
{
    const std::string group = Rebates::GetEvent09ActiveID();
    // std::exchange stores the new group and returns the old one, so a change is seen on one tick
    // only and the page isn't refreshed again each second.
    if (std::exchange(lastGroup, group) != group) {
        Refresh();
    }
}

// The tab may be a reference into _tabs, so that list must not be rebuilt in here.
void UI_EventPurchaseRebate::OnClickSelect(const Tab& tab)
{
    const View pages = Ui("FR_Pages");
    // make is null until a first tab has been selected, and then there is no page to hide.
    if (lastSelect.make) {
        pages[lastSelect.page].Hide();
    }
    // Called on leaving the open server tab, not on entering it. The check needs the former tab,
    // so it must come before lastSelect is overwritten.
    if (lastSelect.target == Rebates::kToOpenServer && tab.target != Rebates::kToOpenServer) {
        EventData::Instance().SetOpenServerNew();
    }
    lastSelect = tab;
    RebatePage& page = tab.make(pages, tab.page);
    // Several tabs can share one page, so the id is set before Show: otherwise the page would
    // appear with the former tab's activity.
    page.activityId = tab.activityId;
    page.Show();
    const bool festive = tab.target == Rebates::kToFestival || tab.target == Rebates::kToExchange;
    Ui("WealthParent")
        .Get<PlayerWealthBarWidget>()
        ->SetShowState(static_cast<int>(festive ? ShowTheway::Festival : ShowTheway::Show_default));
    if (tab.target == Rebates::kToLimitShop) {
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
        button["FR_New"].Show(tab.target == Rebates::kToOpenServer && EventData::Instance().CanShowOpenServerNew());
        // The tab is copied once more for the call, because OnClickSelect fills this list again
        // and sets a new handler on the button, which may destroy the running one along with its
        // captured tab.
        button.Click([this, tab] { OnClickSelect(Tab(tab)); });
    });
}

/// Each arrow leads to the nearest tab with news that is out of view on its side, else to the end.
void UI_EventPurchaseRebate::Arrows()
{
    const int count = static_cast<int>(_tabs.size()), beyondView = count - kRebateTabsInView;
    const float amount = beyondView > 0 ? _list.GetNode().GetBelow<ScrollView>()->DragAmount().y : 0;
    // Turns the drag amount, from 0 to 1, into the first row in view. With 10 tabs, 4 are beyond
    // the view; at 0.5 that gives 0.5 * 4 + 0.5 = 2.5, cut to 2, so rows 2 to 7 are in view.
    const int top = ToInt(amount * static_cast<float>(beyondView) + 0.5f);
    int above = -1, below = -1;
    for (int place = 0; place < count; ++place) {
        // Going down the list, the last hit above the view is the nearest one, so it is
        // overwritten. Below the view the first hit is the nearest, so it is kept.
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

// Fills the same type of parameter that OnPanelOpen reads above, but opens UIID_Event with it; the
// section travels as subParam.
void Rebates::GoShopping(int section)
{
    constexpr int kGiftBags = 19;
    auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = kGiftBags;
    param->subParam = section;
    OpenScreen(UIID_Event, param);
}

void RebatePage::ShowRestOf(int eventType, Kit::TimeFormat format)
{
    Kit::Countdown(Ui("FR_Time"), TableMainActivity::Instance().GetCurEventEndTime(eventType), {}, std::move(format));
}

void RebatePage::ShowFreeBox(int eventType)
{
    ShowBox(Rebates::IsFreeBoxReady(eventType), [eventType] { NetManager::RequestGetFreeBox(eventType); });
}

// The two pictures exclude each other, and only the one for a ready box has a click, so a box that
// isn't ready sends no request.
void RebatePage::ShowBox(bool ready, Callback<> request)
{
    Ui("FR_FreeBox/SP_BoxOpen").Show(!ready);
    Ui("FR_FreeBox/FR_Box").Show(ready).Click([this, request] { Send(request); });
}
