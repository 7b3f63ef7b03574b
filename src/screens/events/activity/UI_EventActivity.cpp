/*
 * Runs the screen that holds the limited-time activities, one page per tab. A fixed table pairs a
 * calendar type with a tab node, a page node and a factory, and its order gives the indices used
 * by the container, the pages and callers that ask for a tab. Initialize has to build the pages
 * before the screen opens, since selecting and refreshing index into them. A selection reaches two
 * handlers, one choosing the currencies in the wealth bar and one swapping the current page. A
 * ticking event then refreshes that page's countdown and closes the screen when the page says so.
 */
#include "screens/events/UI_EventActivity.h"

#include "core/events/Events.h"
#include "engine/widget/Grid.h"
#include "screens/events/activity/gifts/DiamondGiftViews.h"
#include "screens/events/activity/gifts/PaidGiftViews.h"
#include "screens/events/activity/gifts/SpecialGiftsView.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/events/slots/SecretTreasurehuntView.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/TableContainer.h"
#include "util/Objects.h"

namespace {

// One row of the table below. Its position is the tab's index, so moving a row shifts what indices
// such as UI_EventActivity::kDrops refer to, and both have to change together.
struct LimitedActivity {
    int type;
    std::string_view tab, page;
    // A plain function pointer, which lets the table be constexpr while its rows build pages of
    // different classes.
    std::unique_ptr<SubView> (*create)(Maybe<TableContainer>, View page, View tab);
};

template <class V> constexpr LimitedActivity ActivityOf(int type, std::string_view tab, std::string_view page)
{
    // The lambda captures nothing, and that is what allows it to turn into the function pointer.
    return { type, tab, page, [](Maybe<TableContainer> container, View view, View button) -> std::unique_ptr<SubView> {
                return std::make_unique<V>(container, view, button);
            } };
}

// clang-format off
constexpr LimitedActivity kLimitedActivities[] = {
    ActivityOf<SecretTreasurehuntView>(EEventType::SecretTreasurehunt, "FR_Event_30_LaoHuJi", "FR_Detail_30_LaoHuJi"),
    ActivityOf<SpecialGiftsView>(EEventType::SpecialGifts, "FR_Event_31_ChaoZhiLiBao", "FR_Detail_31_ChaoZhiLiBao"),
    ActivityOf<everyDayTaskView>(EEventType::ActivityTask, "FR_Event_32_HuoYueRenWu", "FR_Detail_32_HuoYueRenWu"),
    ActivityOf<WelfareExchange>(EEventType::WelfareExchange, "FR_Event_33_FuLiDuiHuan", "FR_Detail_33_FuLi"),
    ActivityOf<WelfareDropView>(EEventType::WelfareDrop, "FR_Event_34_FuLiDiaoLuo", "FR_Detail_34_FuLiDiaoLuo"),
    ActivityOf<LimitTimeDiscountView>(EEventType::LimitTimeDiscount, "FR_Event_35_XianShiZheKou", "FR_Detail_35_XianShiZheKou"),
    ActivityOf<GratitudeMajorCreditView>(EEventType::GratitudeMajorCredit, "FR_Event_36_GanEnJuHui", "FR_Detail_36_GanEnJuHui"),
};
// clang-format on
constexpr int kLimitedTabs = std::size(kLimitedActivities);

/// In the order in which they stand. A tab shows all but one of them.
constexpr std::string_view kActivityCoins[]
    = { "6SP_Diamond", "17SP_HoodLecoin", "18SP_MoFaYuanShi", "19SP_ZiJingShi", "20SP_LanJingShi" };

// An activity counts as running while the calendar has more than 0 seconds left for its type.
bool RunsNow(const LimitedActivity& activity)
{
    return TableMainActivity::Instance().GetRestTime_Sec(activity.type) > 0;
}

// Orders nodes by where their names stand in kActivityCoins. A name that is not there is found at
// the end, so it sorts behind the five known ones.
bool SortPlayerWeath(const Node& x, const Node& y)
{
    return std::ranges::find(kActivityCoins, x.Name()) < std::ranges::find(kActivityCoins, y.Name());
}

}

// Asks by event, so a page can switch tabs without a pointer to the screen. onSelectContainer
// drops the request while the screen is not active in the tree.
void UI_EventActivity::SelectActivityTab(int tab)
{
    const auto param = MakePtr<SelectParam>();
    param->target_frame = tab;
    EventManager::Instance().SendEvent(EID_SelectEventActivity, param);
}

void UI_EventActivity::Initialize()
{
    const View TogglesGrid = Ui("FR_Events/grid");
    _container = Util::GetComponentByHandle<TableContainer, TableContainerHandle>(Ui("FR_Events").GetNode()).Get();
    // Pages are appended in table order, so _subViews[i] belongs to kLimitedActivities[i].
    // OnPanelOpen and RefreshContainer depend on this.
    for (const LimitedActivity& each : kLimitedActivities) {
        const View page = Kit::PageNode(Ui("FR_Detail"), each.page);
        _subViews.emplace_back(each.create(_container.Get(), page, TogglesGrid[each.tab]))->Init();
    }
    // Answers by the calendar at the moment of the click, since an activity may have ended after
    // the tabs were last drawn.
    _container->OnSelectIndexChanging = [this](int index) { return IsRunning(index); };
    _container->OnSelectIndexChanged.Add(Callback<int>::Of<&UI_EventActivity::onChangeSelect>(this));
    _container->OnSelectNameChanged.Add(Callback<const std::string&>::Of<&UI_EventActivity::onClickSelect>(this));
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Intro").Click(onClickDetail);
}

void UI_EventActivity::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_EventActivity::updateTime>(EID_SecondTicking);
    Listen<&UI_EventActivity::RefreshContainer>(EID_refreshEventActivity);
    Listen<&UI_EventActivity::onSelectContainer>(EID_SelectEventActivity);

    const auto wish = param.As<OpenParamEventPanel>();
    // Without a wish, index 0 is tried. A wish that is out of range, such as 9 with seven tabs, or
    // whose activity is over gives way to the first running activity.
    int index = wish ? wish->target_frame : 0;
    if (!IsRunning(index)) {
        // With nothing running, find_if gives the end and index becomes 7. IsRunning(7) is false,
        // so no page opens, and updateTime closes the screen on its next call.
        index = static_cast<int>(std::ranges::find_if(kLimitedActivities, RunsNow) - kLimitedActivities);
    }
    RefreshContainer();
    if (IsRunning(index)) {
        // The two handlers are called by hand, as this way of setting the index is not meant to
        // raise the container's events.
        _container->SetIndexNoToEvent(index);
        onChangeSelect(index);
        onClickSelect(_subViews[index]->ButtonName());
    }
}

void UI_EventActivity::OnPanelClose()
{
    Screen::OnPanelClose();
    // Closes the page in view and leaves _currentView empty, so OnFrame has nothing to update.
    onClickSelect({});
}

void UI_EventActivity::OnFrame()
{
    Screen::OnFrame();
    if (_currentView) {
        _currentView->Update();
    }
}

bool UI_EventActivity::IsRunning(int index) const
{
    // The bounds are tested first, so an index from an open parameter cannot read past the table.
    return index >= 0 && index < kLimitedTabs && RunsNow(kLimitedActivities[index]);
}

void UI_EventActivity::onClickSelect(const std::string& name)
{
    if (_currentView) {
        // _currentView is emptied before Close runs, so code reached from Close finds no current
        // page rather than the one being closed.
        std::exchange(_currentView, {})->Close();
    }
    for (const auto& page : _subViews) {
        if (page->ButtonName() == name) {
            _currentView = *page;
            page->Open();
            // Brings the countdown up to date at once instead of waiting for the next tick. The
            // result is not used here; updateTime acts on it.
            page->UpdateInvertalTime();
        }
    }
}

void UI_EventActivity::onChangeSelect(int index)
{
    const auto bar = Ui("WealthParent").Get<PlayerWealthBarWidget>()->Bar();
    if (!bar) {
        return;
    }
    std::vector<std::string> cells(std::begin(kActivityCoins), std::end(kActivityCoins));
    // Drops one of the five coins, which leaves four: an index below kDrops loses the last coin,
    // the others lose 17SP_HoodLecoin.
    std::erase(cells, index < kDrops ? "20SP_LanJingShi" : "17SP_HoodLecoin");
    View(bar->GetNode())["grid"].Get<Grid>()->SetCompare(SortPlayerWeath);
    bar->SetShowState(cells);
}

void UI_EventActivity::onSelectContainer(Maybe<EventParam> param)
{
    if (const auto select = param.As<SelectParam>(); select && GetNode().ActiveInTree()) {
        _container->SetSelectIndex(select->target_frame);
    }
}

void UI_EventActivity::RefreshContainer()
{
    for (int index = 0; index < kLimitedTabs; ++index) {
        SubView& page = *_subViews[index];
        page.Button().Show(IsRunning(index)).Get<ToggleButton>()->SetRedPointState(page.HasRedPoint());
    }
    // Comes after the loop, because it has to be settled which tabs are shown before the grid
    // places them.
    Ui("FR_Events/grid").Get<Grid>()->Reposition();
}

void UI_EventActivity::updateTime()
{
    // A page that returns true from UpdateInvertalTime ends the screen, and so does having no page
    // at all.
    if (!_currentView || _currentView->UpdateInvertalTime()) {
        Close();
    }
}

void UI_EventActivity::onClickDetail() { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::EventActivity); }
