/*
 * Draws a tower of floors and lets the player fight the next one, collect what gathers over time
 * and claim gifts for floors reached. Progress and timing come from TrialTowerManager; the screen
 * itself keeps just the chosen floor and the length of the list. Clicks on the sweep, the ticket
 * and a gift's claim send requests, while events bring the screen up to date through Refresh,
 * ChooseNextFloor or the tick of each second. ChooseNextFloor moves the selection and scrolls,
 * whereas a plain Refresh leaves both the chosen floor and the scroll position to the player.
 */
#include "screens/modes/tower/UI_TrialTower.h"

#include "core/events/App.h"
#include "core/events/Modes.h"
#include "core/events/Player.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "features/modes/TrialTowerManager.h"
#include "features/shops/PopGiftManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/TrialRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/modes/ModeScreen.h"
#include "screens/ranks/RankOpenParam.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "tables/modes/TrialTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"
#include "util/goods/Vip.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kIdleFor = 530475, kRate = 530476, kNoTicket = 530477, kNothingYet = 530478, kNoFloorYet = 530488,
              kGiftOfFloor = 530529; // language texts

TrialTowerManager& Tower() { return TrialTowerManager::Instance(); }
int FloorCount() { return static_cast<int>(TableTrial::Instance().Count()); }
Maybe<const DataTrial> FloorRow(int floor) { return TableTrial::Instance()[static_cast<uint32_t>(floor)]; }

// Counts the thresholds that the time has reached, which gives a box from 0 to 4. So 599 seconds
// give 0, 2000 seconds give 2 (600 and 1800 are reached), and 14400 or more give 4.
int GetBoxIndex(int sweepTime)
{
    constexpr int kFuller[] = { 600, 1800, 3600, 14400 }; // seconds
    return static_cast<int>(std::ranges::count_if(kFuller, [=](int from) { return sweepTime >= from; }));
}

// Two conditions must hold: the shortest sweep time has passed, and at least one award has an
// amount above zero. An award is a pair of item and amount, hence award[1]. RefreshSweepUI's
// button and its click handler both ask here, so they agree.
bool HasGathered()
{
    const int seconds = Tower().SweepTime();
    return seconds >= TrialTowerManager::kShortestSweep
        && std::ranges::any_of(Tower().GetSweepAwardByTime(seconds), [](const Ints& award) { return award[1] > 0; });
}

// The shared panel may be null, so it is tested before its state is read.
bool RewardsAreShowing()
{
    const Ref<Node>& panel = UIFactory::Instance().RewardPanel;
    return panel && panel->Active();
}

void FightFloor(int floor)
{
    // The floor is set before loading starts, so that the battle is loaded with this floor as the
    // current one.
    Tower().CurrentBatttleID = floor;
    Util::LoadTrialTowerBattle();
}

}

void UI_TrialTower::Initialize()
{
    ModeScreen::Bind(*this, Ui("BT_Back"), Ui("BT_Intro"), EIntroDes::trial_des);
    Ui("BT_Rank").Click([] {
        auto ranking = MakePtr<UIOpenRankParamter>();
        ranking->openType = OpenRankType::skipByTrialTower;
        OpenScreen(UIID_Rank, ranking);
    });
    Ui("BT_Shop").Click([] {
        constexpr int kTrialShop = 1;
        auto shop = MakePtr<AllShopsParam>();
        shop->ViewID = kTrialShop;
        OpenScreen(UIID_AllShops, shop);
    });
    Ui("BT_Formation").Click([] { OpenScreen(UIID_MyRoomNew); });
    Ui("BT_Gift").Click([this] { OnGiftClick(); });
    Ui("BT_Challenge").Click([this] { OnChallengeClick(); });
    Ui("SP_Mop/BT_Get").Click([this] { OnSweepGetClick(); });
    Ui("FR_ChestGet").Click([this] { ShowGathered(); });
    Ui("SP_Mask_Bg").Click([this] { Ui("FR_GetDetail").Hide(); });
    Ui("BT_Ticket").Click([this] { OnSweepSpeed(); });
    QoDataAnalyticsManager::Instance().OnEventNew(1, Format("{0},{1}", 2, Tower().historyMaxPass));
}

void UI_TrialTower::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kLesson = 4300;
    ModeScreen::Visit(kLesson, MainFastType::Trial);
    RefreshOn({ EID_TrialTowerSweep, EID_TrialGiftUpdate, EID_UpdateGoodData, EID_TrialTowerRefresh });
    Listen<&UI_TrialTower::EventSecondTicking>(EID_SecondTicking);
    // A skip changes which floor comes next, so it goes to ChooseNextFloor; a plain Refresh would
    // leave the old floor selected.
    Listen<&UI_TrialTower::ChooseNextFloor>(EID_TrialTowerSkip);
    Listen<&UI_TrialTower::RefreshFinger>(EID_UIEventListener_Click);
    Screen::OnPanelOpen(param);
    ChooseNextFloor();
    // Switched on just while this panel is open; OnPanelClose switches it off again.
    PopGiftManager::Instance().SetEnabled(true);
    PlayerUnits::Instance().SendFormationToServer(true);
}

void UI_TrialTower::OnPanelClose()
{
    Screen::OnPanelClose();
    PopGiftManager::Instance().SetEnabled(false);
}

void UI_TrialTower::OnShow()
{
    Screen::OnShow();
    // Coming back to the screen redraws it with the floor chosen before, without scrolling.
    Refresh();
    StartRoutine(ShowBattleFinger(0.1f));
}

/// The tap that has led here is over by then, and doesn't take it away.
Routine UI_TrialTower::ShowBattleFinger(float seconds)
{
    co_await Seconds(seconds);
    // Asked after the wait, so a guide that has begun in the meantime still keeps the finger
    // hidden.
    Ui("finger").Show(!Util::IsGuiding());
}

void UI_TrialTower::Refresh()
{
    RefreshChapter();
    RefreshChapterDetail();
    RefreshSweepUI();
    RefreshGiftDetail();
    Ui("BT_Shop").Dot(Tower().CanShowShopRedPoint());
    Ui("BT_Gift").Dot(Tower().CanShowGiftRedPoint());
}

// --- the floors

void UI_TrialTower::ChooseNextFloor()
{
    constexpr int kAbove = 2; // floors that show above it
    // With 0 floors passed this is floor 1. Once all are passed the minimum keeps the last floor
    // selected, which has a row to show but can't be challenged any more.
    _selectChapter = std::min(Tower().currentPass + 1, FloorCount());
    Refresh();
    // Must follow Refresh, which sets showCount. The list runs from the highest floor down, so
    // floor f is at row showCount - f. With 20 passed and 30 shown, floor 21 is at row 9 and the
    // list scrolls to row 7, which leaves floors 23 and 22 above it. Near the top of the list the
    // result is held at 0.
    Kit::ScrollTo(Ui("FR_Bout"), std::max(0, showCount - _selectChapter - kAbove));
}

void UI_TrialTower::RefreshChapter()
{
    constexpr int kInSight = 10;
    // Shows ten floors beyond the last one passed, or fewer when the tower ends sooner: 20 passed
    // gives 30 rows, in a tower of 25 floors it gives 25.
    showCount = std::min(Tower().currentPass + kInSight, FloorCount());
    // Row 0 gets floor showCount and the last row gets floor 1.
    Kit::FillLongRows(
        Ui("FR_Bout"), showCount, [this](View item, int index) { TrialUpdateCallBack(item, showCount - index); });
}

void UI_TrialTower::TrialUpdateCallBack(View item, int floor)
{
    const int passed = Tower().currentPass;
    // Dereferenced without a test: the list offers floors 1 to showCount, which never exceeds the
    // row count, so this relies on table ids running from 1 without gaps.
    const DataTrial& row = *FloorRow(floor);
    item["EquipSP"].Picture(row.icon);
    item["BountCount"].Text(Kit::Words(row.chapter));
    // Exactly one of these three marks shows on a floor. With 20 passed, floor 20 has the tag,
    // floor 21 has BT_Hide and floor 22 has the lock.
    item["FR_EquipedTag"].Show(floor <= passed);
    item["BT_Hide"].Show(floor == passed + 1);
    item["SP_Lock"].Show(floor > passed + 1);
    item["SP_Select"].Show(floor == _selectChapter);
    // A locked floor can be chosen too, to look at its details. The whole list is filled again
    // because the mark has to leave the old row as well as appear on the new one.
    item.Click([this, floor] {
        _selectChapter = floor;
        RefreshChapter();
        RefreshChapterDetail();
    });
}

void UI_TrialTower::RefreshChapterDetail()
{
    const auto row = FloorRow(_selectChapter);
    if (!row) {
        return;
    }
    Ui("Sp_Owner/SP_Animal").Picture(row->illustration);
    Ui("LB_OwnerName").Text(Kit::Words(row->name));
    Ui("FR_Special/Label").Text(Kit::Words(row->specialName));
    // The second special rule fills the placeholder in the text; a row with fewer than two gives
    // 0.
    Ui("LB_Property").Text(Kit::Words(row->rules_des, row->special_rules.size() > 1 ? row->special_rules[1] : 0));
    Kit::ShowItems(Ui("Sp_Award"), row->award);
    // Just the floor after the last one passed can be fought, so looking at other floors disables
    // the button.
    Ui("BT_Challenge").Enable(_selectChapter == Tower().currentPass + 1);
}

void UI_TrialTower::OnChallengeClick()
{
    const int floor = _selectChapter, passed = Tower().currentPass;
    if (!FloorRow(floor)) {
        return Kit::Say(Kit::Words("当前回目信息为空，请您重新选择"));
    }
    // Repeats the condition of the button and also refuses while rewards are on display or when
    // the recorded best is behind the current progress.
    if (RewardsAreShowing() || Tower().historyMaxPass < passed || floor != passed + 1) {
        return;
    }
    MainFastShowManager::Instance().SetCurrentLoginChange(MainFastType::Trial);
    MainFastShowManager::Instance().SetCurrentDayChange(MainFastType::Trial);
    const int matched = TableTrial::Instance().GetMatchNumberByPower(PlayerPower::Instance().GetPlayerPower());
    // The jump is offered when more than BattleSkipTrialParam floors are passed and the floor
    // matched to the player's power is at least TrialTowerSkipLimit ahead. With 40 passed and 60
    // matched the lead is 20, and that is what the limit is compared with. Otherwise the fight
    // starts at once.
    if (passed <= GameDefines::BattleSkipTrialParam || matched - passed < GameDefines::TrialTowerSkipLimit) {
        return FightFloor(floor);
    }
    const auto jump = [this] { Send([] { NetManager::RequestTrialTowerSkip(); }); };
    // The floor offered lies TrialTowerSkipNum below the matched one. Agreeing just sends the
    // request; the selection moves when EID_TrialTowerSkip arrives. Declining fights the floor
    // that was checked above, which is captured by value.
    Util::ShowMessageYesNo(TipType::OkayAndCancel,
        Kit::Words("当前总强度远高于敌人，是否立即跳至第{0}层？", matched - GameDefines::TrialTowerSkipNum), {},
        { this, jump }, {}, [floor] { FightFloor(floor); });
}

// --- what gathers while he is away

void UI_TrialTower::RefreshSweepUI()
{
    const bool begun = Tower().currentPass >= 1;
    constexpr int kRateSeconds = 300;
    // The rate is what 300 seconds would yield, so it doesn't depend on how long the player has
    // waited.
    Kit::Fill(Ui("FR_Res"), Tower().GetSweepAwardByTime(kRateSeconds), [](View line, const Ints& rate) {
        Kit::ShowItem(line["Item"], rate[0]);
        line["LB_Rate"].Text(Kit::Words(kRate, Util::PetMoneyConvert(rate[1])));
    });
    const int64_t tickets = Kit::Owned(GameDefines::TrialSweepItemId);
    // The base allowance plus the VIP bonus: a base of 2 and a bonus of 3 with 4 tickets in hand
    // reads "4/5".
    const int perDay = GameDefines::TrialSweepParam.at(0)
        + Util::GetVipPowerValueInt(static_cast<int>(Util::VipPowerType::Power8_TrialReset));
    const std::string count = Format("{0}/{1}", tickets, perDay);
    Ui("LB_Ticket").Text(tickets < 1 ? Util::GetRedSpecailStr(count) : Util::GetWhiteStr(count));
    Ui("BT_Ticket").Dot(begun && tickets > 0);
    // Fills the clock, the chest and the button right away instead of leaving them stale until the
    // next second.
    EventSecondTicking();
}

void UI_TrialTower::EventSecondTicking()
{
    const DayOfWeek day = Util::GetCurrentDateTime().DayOfWeek();
    // Checked on each tick, so the marks change at midnight even if the screen stays open.
    for (const char* mark : { "FR_Center/FR_Double", "BT_Ticket/FR_Double" }) {
        Ui(mark).Show(day == DayOfWeek::Saturday || day == DayOfWeek::Sunday);
    }
    const bool begun = Tower().currentPass >= 1;
    // Before the first floor is passed nothing counts, and a negative time is shown as zero.
    const int seconds = begun ? std::max(0, Tower().SweepTime()) : 0;
    const std::string time = Kit::Words(kIdleFor, Util::GetTime(seconds));
    Ui("SP_Mop/LB_Time").Show(begun).Text(time);
    if (const View detail = Ui("FR_GetDetail"); detail.Shown()) {
        detail["LB_Time"].Text(time);
        Kit::ShowItems(detail["Gathered"], Tower().GetSweepAwardByTime(seconds));
    }
    // Goes through the boxes up to the one for OneDaySecond and shows the one that matches. At
    // 2000 seconds box 2 shows and the others in the range are hidden.
    for (int box = 0; box <= GetBoxIndex(Tower().OneDaySecond()); ++box) {
        Ui("FR_ChestGet")[ToText(box)].Show(box == GetBoxIndex(seconds));
    }
    Ui("SP_Mop/BT_Get").Dot(HasGathered()).Picture(HasGathered() ? "ui-btn-teal" : "ui-btn-grey");
}

void UI_TrialTower::ShowGathered()
{
    // The frame has to be up first, because the tick fills its time and items only while it is
    // shown.
    Kit::Pop(Ui("FR_GetDetail"));
    EventSecondTicking();
}

void UI_TrialTower::OnSweepGetClick()
{
    if (HasGathered()) {
        Send([] { NetManager::RequestTrialTowerSweep(); });
    } else {
        Kit::Say(Kit::Words(Tower().currentPass < 1 ? kNoFloorYet : kNothingYet));
    }
}

void UI_TrialTower::OnSweepSpeed()
{
    constexpr int kWaysToTickets = 28;
    // The floor is checked before the tickets, so a player without a floor passed can't spend one.
    if (Tower().currentPass < 1) {
        Kit::Say(Kit::Words(kNoFloorYet));
    } else if (Kit::Owned(GameDefines::TrialSweepItemId) > 0) {
        Send([] { NetManager::RequestTrialSweepUse(); });
    } else {
        Kit::Say(Kit::Words(kNoTicket));
        OpenHow(kWaysToTickets);
    }
}

// --- the gifts

void UI_TrialTower::OnGiftClick()
{
    Kit::Pop(Ui("FR_GiftList"));
    RefreshGiftDetail();
    // Scrolls after the rows have been filled, to the row index that the manager gives.
    Kit::ScrollTo(Ui("Gifts"), Tower().GetGiftIndex());
}

void UI_TrialTower::RefreshGiftDetail()
{
    const auto gifts = TableTrialGift::Instance().Values();
    Kit::FillRows(Ui("Gifts"), static_cast<int>(gifts.size()),
        [this, gifts](View row, int index) { TrialGiftCallBack(row, gifts[static_cast<size_t>(index)]); });
}

void UI_TrialTower::TrialGiftCallBack(View row, const DataTrialGift& gift)
{
    const auto id = static_cast<int>(gift.id);
    row["LB_Title"].Text(Kit::Words(kGiftOfFloor, gift.passLevel));
    // For a gift at floor 30 with 25 passed this reads (25/30) and the claim counts as not
    // reached; from floor 30 on it counts as reached, and HasTakenGift tells whether it was taken.
    Kit::ShowProgress(row["Progress"], Tower().currentPass, gift.passLevel, "({0}/{1})");
    Kit::ShowItems(row["FR_ItemList"], gift.awardList);
    Kit::ShowClaim(
        row["Claim"], Kit::ClaimOf(Tower().currentPass >= gift.passLevel, Tower().HasTakenGift(id)),
        [this, id] { Send([id] { NetManager::RequestTrialGiftGet(id); }); }, [this] { Ui("FR_GiftList").Hide(); });
}
