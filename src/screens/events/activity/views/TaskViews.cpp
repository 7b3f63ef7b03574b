/*
 * Fills the task lists of several events and offers claiming, going to the task or buying, as the
 * mission's state allows. A refresh reads the missions of the view's event type again and draws
 * the rows anew, so rows hold no state of their own beyond the mission copied into their click
 * handlers. The daily view narrows its list by the tab kept in _condition; the ticket views share
 * one row and differ in goal, cap and go button; the draws' pop-ups add the purchase.
 */
#include "screens/events/activity/views/TaskViews.h"

#include "core/player/PlayerBag.h"
#include "engine/widget/Label.h"
#include "net/ActionParam.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/bases/UILabelExpand.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kLoginCondition = 18, kPayCondition = 81;

}

// --- the limited events' tasks

BaseTaskView::Missions everyDayTaskView::ReadData(int type, int conditionType)
{
    // The base class must be named here, because the overload with two parameters hides its
    // ReadData.
    Missions missions = BaseTaskView::ReadData(type);
    std::erase_if(missions, [=](const MissionConfig& mission) { return mission.Condition() != conditionType; });
    return Sort(std::move(missions));
}

BaseTaskView::Missions everyDayTaskView::filterSampleTask(const Missions& configs)
{
    Missions samples;
    for (const MissionConfig& mission : configs) {
        // Keeps the first mission of each condition in the order given: conditions 5, 7, 5 yield
        // two tabs, 5 and 7.
        if (std::ranges::count(samples, mission.Condition(), &MissionConfig::Condition) == 0) {
            samples.push_back(mission);
        }
    }
    return samples;
}

void everyDayTaskView::OnPanelOpen()
{
    const Missions missions = BaseTaskView::ReadData(SubViewType());
    // Chosen before the base class opens the panel, so that a fill from there already has a tab to
    // filter by. Each opening returns to the first mission's condition, or 0 when there are no
    // missions.
    _condition = missions.empty() ? 0 : missions.front().Condition();
    BaseTaskView::OnPanelOpen();
    ActivityPages::ReportShown(_button);
}

void everyDayTaskView::RefreshView()
{
    // The tabs are rebuilt along with the rows, since both their highlight and their red points
    // may have changed.
    CreateToggles(filterSampleTask(BaseTaskView::ReadData(SubViewType())));
    ShowItems(Ui("Scroll View"), ReadData(SubViewType(), _condition));
}

void everyDayTaskView::CreateToggles(Missions configs)
{
    Kit::Fill(Ui("FR_Buttons"), std::move(configs), [this](View tab, const MissionConfig& sample) {
        const int condition = sample.Condition();
        const std::string caption = Kit::Words(sample.config->missionTypeDes);
        tab["FR_Selected"].Show(condition == _condition).Text(caption);
        tab["FR_UnSelected"].Show(condition != _condition).Text(caption);
        tab.Click([this, condition] { onSelectNameChange(condition); });
        refreshRedPoints(tab, condition);
    });
}

void everyDayTaskView::onSelectNameChange(int conditionType)
{
    // The condition has to change first, because the refresh reads it for the highlight and the
    // list. Only a change of tab scrolls; an ordinary refresh does not ask for it.
    _condition = conditionType;
    RefreshView();
    Kit::ScrollTo(Ui("Scroll View"));
}

void everyDayTaskView::refreshRedPoints(View tab, int conditionType) const
{
    // A tab's point looks at its own condition only, so a finished task can light a tab that is
    // not selected.
    tab["RedPoint"].Show(AnyDone(ReadData(SubViewType(), conditionType)));
}

void everyDayTaskView::UpdateOtherInfo(View row, const MissionConfig& mission)
{
    row["LB_Name"].Text(Kit::Words(mission.config->Des));
    row["LB_Times"].Text(EarnedText(mission));
    Kit::ShowItems(row["Grid"], Kit::Together(mission.config->award));
    GetBtnState(row["FR_Buttons"], mission);
}

void WelfareDropView::OnPanelOpen()
{
    BaseTaskView::OnPanelOpen();
    ActivityPages::ReportShown(_button);
}

// --- days of login

std::string EventEveryDayLoginView::Caption()
{
    const Missions missions = ReadData(EEventType::EveryDayLogin);
    // The fixed caption serves while the event has no missions, where there is no front element to
    // read.
    return Kit::Words(missions.empty() ? "登录有礼" : missions.front().config->title_icon);
}

void EventEveryDayLoginView::RefreshView()
{
    const Missions missions = Sort(ReadData(SubViewType()));
    // With no missions the title keeps its former text and the list is filled empty.
    if (!missions.empty()) {
        Ui("LB_Title").Text(Kit::Words(missions.front().config->missionTypeDes));
    }
    ShowItems(Ui("Scroll View"), missions);
}

void EventEveryDayLoginView::UpdateOtherInfo(View row, const MissionConfig& mission)
{
    row["LB_Name"].Text(Kit::Words(mission.config->Des));
    // Progress stops at the target: 7 logins of 5 show as 5.
    Kit::ShowProgress(row["FR_Progress"], std::min(mission.taskData.Step, mission.Target()), mission.Target());
    Kit::ShowItems(row["FR_Award"], Kit::Together(mission.config->award));
    GetBtnState(row["FR_Buttons"], mission);
}

void EventEveryDayLoginView::GetBtnState(View parent, const MissionConfig& mission)
{
    const int state = mission.taskData.State;
    parent["BT_CantGet"].Show(state == MissionConfig::Open);
    // The handler holds a copy of the mission, as the one passed in need not outlive this fill.
    parent["BT_Get"].Show(state == MissionConfig::Done).Click([this, mission] { onClickGet(mission); });
    parent["SP_Getted"].Show(state == MissionConfig::Claimed);
}

// --- festival and harvest

void TicketTaskView::UpdateOtherInfo(View row, const MissionConfig& mission)
{
    const int step = mission.taskData.Step, goal = Goal(mission);
    row["LB_Mission"].Text(Kit::Words(mission.config->Des));
    // Where counting goes on, step 7 with goal 5 is passed as 7; otherwise it is capped to 5.
    Kit::ShowProgress(row["FR_Progress"], CountsOn(mission) ? step : std::min(step, goal), goal);
    Kit::ShowItems(row["FR_List"], mission.config->award);
    GetBtnState(row, mission);
}

void TicketTaskView::GetBtnState(View parent, const MissionConfig& mission)
{
    const int state = mission.taskData.State;
    // An open mission that does not lead on shows none of the three buttons. This is the case for
    // the festival's login missions.
    parent["BT_Unfinish"].Show(state == MissionConfig::Open && LeadsOn(mission)).Click([mission] {
        onClickGoto(mission);
    });
    parent["BT_Get"].Show(state == MissionConfig::Done).Click([this, mission] { onClickGet(mission); });
    parent["BT_Finish"].Show(state == MissionConfig::Claimed);
}

int FestivalTaskView::Goal(const MissionConfig& mission) const
{
    // Login missions are measured against their target and the festival's other missions against
    // the configured count. CountsOn uses the same split, so only login progress can run past its
    // goal.
    return mission.Condition() == kLoginCondition ? mission.Target() : mission.config->Count;
}

bool FestivalTaskView::CountsOn(const MissionConfig& mission) const { return mission.Condition() == kLoginCondition; }
bool FestivalTaskView::LeadsOn(const MissionConfig& mission) const { return mission.Condition() != kLoginCondition; }

// --- the draws' pop-ups

void LimitHeroTaskView::Init()
{
    Ui("BT_Close").Click([this] { onClickClose(); });
    // The mask is optional because the pop-up has more than one layout.
    _view.Optional("SP_MAsk").Click([this] { onClickClose(); });
}

void LimitHeroTaskView::onClickClose()
{
    Close();
    // Among the pop-ups the parent has to be switched off as well, or it would stay active after
    // the sheet closes. A parent with another name is left alone.
    if (Node& parent = *_view.GetNode().Parent(); parent.Name() == "FR_PopUps") {
        parent.SetActive(false);
    }
}

void LimitHeroTaskView::UpdateOtherInfo(View row, const MissionConfig& mission)
{
    const DataEvent15_Mission& config = *mission.config;
    row["LB_Title"].Text(Kit::Words(config.Des));
    UILabelExpand::UpdateIconAndText(row["LB_Description"].Get<Label>(), Kit::Words(config.Way));
    row["LB_Progress"].Text(Format("{0}/{1}", mission.Times(), config.Count));
    Kit::ShowItems(row["FR_Award"], config.award);
    GetBtnState(row, mission);

    // While a reward waits, the next one is sold beside it.
    constexpr float kBesideClaim = -180;
    // A pay task stays on sale while it is open and while its reward waits, and goes off sale once
    // claimed.
    const bool forSale = mission.Condition() == kPayCondition && mission.taskData.State != MissionConfig::Claimed;
    if (const View buy = row["BT_Buy"].Show(forSale); forSale) {
        // This comes after GetBtnState so that the go button stays hidden whatever that call
        // decided.
        row["BT_Go"].Hide();
        buy.Click([this, mission] { onClickBuy(mission); });
        // The position is set in both cases: a row moved to -180 for a waiting reward must return
        // to 0 when it is filled for an open task.
        buy.GetNode().SetPosition({ mission.taskData.State == MissionConfig::Done ? kBesideClaim : 0, 0 });
        Kit::ShowPrice(buy, { Kit::kDiamonds, mission.Target() });
    }
}

void LimitHeroTaskView::onClickBuy(const MissionConfig& mission)
{
    constexpr int kIsOver = 3307004, kGiftBagsTab = 19, kDiamondBags = 4;
    // For a task that is bought, the target is its price in diamonds.
    const int price = mission.Target();
    // Asked at the click, since the pop-up may still be open when the event ends. The end is
    // reported ahead of a lack of diamonds.
    if (!Config()) {
        Kit::Say(Kit::Words(kIsOver));
    } else if (!Util::EnoughCostByType(EMoneyType::RMBDiamond, price)) {
        ActivityPages::OfferMore(Kit::kDiamonds, [] { ActivityPages::OpenHub(kGiftBagsTab, kDiamondBags); });
    } else {
        Buy(mission);
    }
}

void LimitHeroTaskView::Buy(const MissionConfig& mission)
{
    const DataEvent15_Mission& config = *mission.config;
    const int price = mission.Target();
    // The purchase is reported only if Send accepts it; a draw without chests is reported as -1.
    if (Send([&] { NetManager::CostDiamondTask(config.TypeId, price); })) {
        const auto chests = TableEvent16Chest::Instance().GetChestTypeList(config.TypeId, config.Group);
        QoDataAnalyticsManager::Instance().OnTAEvent("timelimit_hero_get_diamond",
            { { "get_way", chests.empty() ? -1 : chests.front() }, { "cost_diamond_number", price },
                { "get_ticket_number", mission.FirstAwardCount() } });
    }
}

void DiceTaskView::RefreshView()
{
    LimitHeroTaskView::RefreshView();
    // The coin count is read again with each refresh, so it keeps step with the rows.
    Ui("LB_Times/LB_Num").Number(PlayerBag::Instance().DiceCoin());
}
