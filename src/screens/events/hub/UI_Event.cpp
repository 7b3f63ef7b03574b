/*
 * Runs the event hub, a scrolling list of tab buttons and the one detail page of the chosen tab.
 * Opening subscribes to events and calls RefreshPanel, which picks a tab and hands it to
 * OnClickSelect; SelectChange then swaps pages if the tab is a new one. CheckSelectActive keeps
 * the buttons, and the two parallel lists of shown buttons and dots, in step with what is offered,
 * so it has to run before a choice is made. The second tick and the data events repeat that check
 * and leave a tab that has gone.
 */
#include "screens/events/UI_Event.h"

#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerPurchases.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Grid.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTable.h"
#include "net/ActionParam.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/hub/EventTab.h"
#include "screens/events/hub/HubTabs.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Time.h"

namespace {

constexpr int kNoTarget = -1, kGiftBagsCode = 19;
constexpr int kTabsInView = 6;

// The name must belong to a listed tab, since the search result is dereferenced as it is.
const HubTab& TabNamed(std::string_view button) { return *std::ranges::find(HubTabs::All(), button, &HubTab::button); }

bool IsTabOffered(const HubTab& tab)
{
    // A tab needs something to show, either its own screen or a component found under its page
    // name. Its condition, if it has one, must hold as well.
    return (tab.open || ComponentTable::Instance().Find(tab.page)) && (!tab.shown || tab.shown());
}

}

void UI_Event::Initialize()
{
    _tEventParent = Ui("FR_Events/grid");
    _tDetailParent = Ui("FR_Detail");
    for (const HubTab& tab : HubTabs::All()) {
        // The handler keeps a reference to the list's own entry, so the entries must stay in place
        // as long as the buttons can be clicked.
        ButtonOf(tab).Click([this, &tab] { tab.open ? tab.open() : OnClickSelect(tab, true); });
    }
    Ui("BT_Back").Click([this] { Close(); });
    const auto scrollTo = [this](float amount) { Ui("FR_Events").Get<ScrollView>()->SetDragAmount(0, amount); };
    // The targets are read at the click, so an arrow leads to where Arrows last pointed it.
    _arrowUp = Ui("SP_ArrowUp").Click([this, scrollTo] { scrollTo(_upTarget); });
    _arrowDown = Ui("SP_ArrowDown").Click([this, scrollTo] { scrollTo(_downTarget); });
}

View UI_Event::ButtonOf(const HubTab& tab) const { return _tEventParent[tab.button]; }

void UI_Event::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    _day = Util::GameDay();
    for (const EventID id : { EID_RefreshEvent, EID_UpdateTasks, EID_CoinFirstBuyNumberChanged }) {
        Listen<&UI_Event::EventDataChanged>(id);
    }
    Listen<&UI_Event::BenefitsChanged>(EID_PlayerBenefits);
    Listen<&UI_Event::Ticking>(EID_SecondTicking);
    Listen<&UI_Event::SwitchToDiamond>(EID_RechargeSwitchToDiamond);
    Listen<&UI_Event::UpdateOnSelect>(EID_SelectEventActivity);
    Listen<&UI_Event::CheckSelectActive>(EID_RandBoxGiftChanged);
    Listen(EID_UpdateVipSign, { this, [this] { Select(HubTabs::kSignIn); } });
    EventManager::Instance().SendEvent(EID_PlayerBenefits);
    for (const HubTab& tab : HubTabs::All()) {
        // Tabs left at the default notice type get their dot from CheckSelectActive instead.
        if (tab.notice != NoticeType::start) {
            NoticeManager::Instance().RegisterTransform(&ButtonOf(tab).GetNode(), tab.notice);
        }
    }
    const Maybe<OpenParamEventPanel> wish = param.As<OpenParamEventPanel>();
    RefreshPanel(wish ? wish->target_frame : kNoTarget, wish ? wish->subParam : -1);
}

void UI_Event::OnPanelClose()
{
    Screen::OnPanelClose();
    selectSaleType = 0;
    // The page is let go but lastSelect stays, so a later opening can return to that tab.
    ColseAllDetail();
    for (const Ref<EventTab>& page : _tDetailParent.GetNode().AllBelow<EventTab>()) {
        page->OnHubClose();
    }
}

void UI_Event::RefreshPanel(int target_frame, int subParam)
{
    NoticeManager::Instance().RefreshNotice();
    QoDataAnalyticsManager::Instance().OnEvent("Event_Open");
    // Must come first: FirstChoice walks the shown buttons, and OnClickSelect tests whether the
    // wanted one is shown.
    CheckSelectActive();
    if (target_frame == kGiftBagsCode && subParam >= 1) {
        selectSaleType = subParam;
    }
    const auto asked = std::ranges::find(HubTabs::All(), target_frame, &HubTab::code);
    // -1 lets FirstChoice decide, and a positive code from the list opens its tab. Anything else,
    // such as 0 or an unlisted code, returns to the last tab, or to the gift bags if there is none
    // yet.
    if (target_frame == kNoTarget) {
        OnClickSelect(FirstChoice(), true);
    } else if (target_frame > 0 && asked != HubTabs::All().end()) {
        OnClickSelect(*asked, true);
    } else {
        const bool isRetired = target_frame == 2 || target_frame == 4; // tabs that are offered no more
        OnClickSelect(lastSelect && !isRetired ? *lastSelect : TabNamed(HubTabs::kGiftBags), true);
    }
    // OnClickSelect may have fallen back to another tab, so the list scrolls to lastSelect and not
    // to the one asked for.
    ShowInList(*lastSelect);
}

// The first shown tab with a lit dot wins, unless it opens a screen. Without one, a running small
// card comes next, then a running big card, then the gift bags. A card runs while its start plus
// its days lies after now: 30 days from noon on 1 January last until noon on 31 January.
const HubTab& UI_Event::FirstChoice() const
{
    for (size_t i = 0; i < _shownButtons.size(); ++i) {
        if (const HubTab& tab = TabNamed(_shownButtons[i].GetNode().Name()); !tab.open && _shownDots[i].Shown()) {
            return tab;
        }
    }
    const PlayerPurchases& player = PlayerPurchases::Instance();
    const DateTime now = Util::GetCurrentDateTime();
    if (player.SmallCardStartTime.AddDays(player.SmallCardContineDays) > now) {
        return TabNamed(HubTabs::kSmallCard);
    }
    const bool hasBigCard = player.BigCardStartTime.AddDays(player.BigCardContineDays) > now;
    return TabNamed(hasBigCard ? HubTabs::kBigCard : HubTabs::kGiftBags);
}

void UI_Event::CheckSelectActive()
{
    bool changed = _shownButtons.empty();
    for (const HubTab& tab : HubTabs::All()) {
        const View button = ButtonOf(tab);
        const bool offered = IsTabOffered(tab);
        // Compared before Show, which would wipe out the difference.
        changed |= offered != button.Shown();
        button.Show(offered);
        if (offered && tab.notice == NoticeType::start) {
            button["red_notice_obj"].Show(NoticeTable::Waits(tab.button));
        }
    }
    // Ticking comes here too, so the layout is redone only when a button has come or gone; the
    // dots above are set regardless.
    if (!changed) {
        return;
    }
    // Rebuilt from the list's children, so an index is the place in the layout and means the same
    // tab in both vectors. Each active child must be a listed tab's button, because FirstChoice
    // looks its name up.
    _shownButtons.clear();
    _shownDots.clear();
    const Node& list = _tEventParent.GetNode();
    for (size_t i = 0; i < list.ChildCount(); ++i) {
        if (Node& button = *list.Child(i); button.Active()) {
            _shownButtons.emplace_back(button);
            _shownDots.push_back(View(button)["red_notice_obj"]);
        }
    }
    _tEventParent.Get<Grid>()->Reposition();
    Ui("FR_Events").Get<ScrollView>()->RestrictWithinBounds(true);
}

void UI_Event::OnClickSelect(const HubTab& wanted, bool isOpening)
{
    const HubTab& tab = ButtonOf(wanted).Shown() ? wanted : TabNamed(HubTabs::kGiftBags);
    SetPlayerWeathBar(tab.wealth);
    Util::SetExpUI(Ui("FR_Level"));
    Ui("FR_Level").Click({});
    // Choosing the present tab again only refreshes its page. After a close _page is empty, so the
    // same tab goes through SelectChange.
    if (_page && lastSelect.Get() == &tab) {
        if (_page->Running()) {
            _page->Refresh();
        }
    } else {
        SelectChange(tab);
    }
    // Select and EventDataChanged pass false, so their switches count as no visit. What is counted
    // is the tab really shown, after the fallback.
    if (isOpening && !tab.visit.empty()) {
        const bool sharesItsName = tab.wealth == ShowTheway::ExchangeBox;
        QoDataAnalyticsManager::Instance().OnTAEvent(
            tab.visit, sharesItsName ? ActionParam { { "tab_name", tab.button } } : ActionParam {});
    }
}

void UI_Event::SelectChange(const HubTab& tab)
{
    ColseAllDetail();
    // The old mark is found through lastSelect, so it must be cleared before the assignment below.
    if (lastSelect) {
        ButtonOf(*lastSelect)["SP_Selected"].Hide();
    }
    lastSelect = &tab;
    ButtonOf(tab)["SP_Selected"].Show();
    Node& page = Kit::PageNode(_tDetailParent, tab.page).GetNode();
    // The component is added by name on the first visit and reused afterwards.
    if (!page.Get<EventTab>()) {
        page.Add(tab.page);
    }
    _page = *page.Get<EventTab>();
    _page->Show();
    NoticeManager::Instance().RefreshNotice(); // some news are gone once they are seen
}

void UI_Event::ColseAllDetail()
{
    if (_page) {
        // _page is emptied before Hide runs, so code called from there already finds no current
        // page.
        std::exchange(_page, {})->Hide();
    }
}

void UI_Event::SetPlayerWeathBar(ShowTheway currencies)
{
    Ui("WealthParent").Get<PlayerWealthBarWidget>()->SetShowState(static_cast<int>(currencies));
}

void UI_Event::Select(std::string_view button)
{
    OnClickSelect(TabNamed(button), false);
    ShowInList(*lastSelect);
}

void UI_Event::ShowInList(const HubTab& tab)
{
    const Maybe<ScrollView> list = Ui("FR_Events").Get<ScrollView>();
    list->ResetPosition();
    if (std::ssize(_shownButtons) > kTabsInView) {
        list->CenterOn(ButtonOf(tab).GetNode(), true);
    }
}

/// Each arrow leads to the nearest tab with news that is out of view on its side, else to the end.
void UI_Event::Arrows()
{
    // Ten tabs leave four beyond the view; at a drag amount of 0.5 the view starts at place 2. A
    // dot at place 1 then lies at -1 and sends the up arrow to 1/4. A dot at place 8 lies at 6 and
    // sends the down arrow to 8/4, capped at 1.
    const int beyondView = static_cast<int>(_shownButtons.size()) - kTabsInView;
    const float amount = beyondView > 0 ? _tEventParent.GetNode().GetAbove<ScrollView>()->DragAmount().y : 0;
    const auto steps = static_cast<float>(beyondView);
    bool newsAbove = false, newsBelow = false;
    _upTarget = 0;
    _downTarget = 1;
    for (float place = 0; const View& dot : _shownDots) {
        const float belowTop = place - amount * steps;
        if (beyondView > 0 && dot.Shown() && belowTop < -0.5f) {
            // Later tabs overwrite the target, so the last one above the view, the nearest,
            // remains.
            newsAbove = true;
            _upTarget = place / steps;
        } else if (beyondView > 0 && dot.Shown() && belowTop > kTabsInView - 0.5f && !std::exchange(newsBelow, true)) {
            // The exchange in the condition lets only the first such tab through, the nearest
            // below.
            _downTarget = std::min(place / steps, 1.f);
        }
        ++place;
    }
    _arrowUp.Show(beyondView > 0 && amount > 0.05f).Dot(newsAbove);
    _arrowDown.Show(beyondView > 0 && amount < 0.95f).Dot(newsBelow);
}

/// The tabs are checked first, so that one that has gone takes its page along.
void UI_Event::EventDataChanged()
{
    CheckSelectActive();
    // Each further event restarts the wait, so a burst of them ends in one refresh, half a second
    // after the last.
    _noticing.Stop();
    _noticing = StartRoutine(RefreshNotice());
    ButtonOf(*lastSelect).Shown() ? OnClickSelect(*lastSelect, false) : LeaveEndedTab();
}

void UI_Event::BenefitsChanged()
{
    NoticeManager::Instance().RefreshNotice();
    if (_page && _page->Running()) {
        _page->ShowBenefits();
    }
}

void UI_Event::LeaveEndedTab() { lastSelect->button == HubTabs::kDiscount ? Close() : Select(HubTabs::kGiftBags); }

Routine UI_Event::RefreshNotice()
{
    co_await Seconds(0.5f);
    NoticeManager::Instance().RefreshNotice();
}

void UI_Event::SwitchToDiamond(Maybe<EventParam> param)
{
    if (const Maybe<SelectParam> wish = param.As<SelectParam>(); wish && wish->subParam >= 1) {
        // Set before the tab is selected, so the page is shown or refreshed with the new value in
        // place.
        selectSaleType = wish->subParam;
    }
    Select(HubTabs::kGiftBags);
}

/// The limited activities, which may cover the hub, choose their own tabs by the same event.
void UI_Event::UpdateOnSelect(Maybe<EventParam> param)
{
    if (const Maybe<SelectParam> wish = param.As<SelectParam>(); wish && GetNode().ActiveInTree()) {
        RefreshPanel(wish->target_frame, wish->subParam);
    }
}

/// A new day redraws the page: the server's news of it may have come a moment before our own clock got there.
void UI_Event::Ticking()
{
    const DateTime today = Util::GameDay();
    // The new day is stored at once, so a change of day is seen by one tick only.
    const bool isNewDay = std::exchange(_day, today) != today;
    CheckSelectActive();
    NoticeManager::Instance().RefreshNotice(); // meals and new days come by the clock
    if (!ButtonOf(*lastSelect).Shown()) {
        LeaveEndedTab();
    } else if (_page && _page->Running()) {
        isNewDay ? _page->Refresh() : _page->Tick();
    }
}
