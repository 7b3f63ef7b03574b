/*
 * Runs the wish screen: three tabs with a panel each, a chooser shared by the pool and the packs,
 * and the notices. InitPanel adds the panels and wires their requests to UpdateWishOptions or
 * UpdateGiftOptions, which load the chooser for a slot and say where the choice goes. Opening sets
 * the event's end, picks a tab and redraws the tab notices; the tick closes the screen when the
 * event is over.
 */
#include "screens/events/wish/UI_Wish.h"

#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "engine/object/Clock.h"
#include "net/ActionParam.h"
#include "net/requests/FestivalRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/wish/GiftPanel.h"
#include "screens/events/wish/NoticePanel.h"
#include "screens/events/wish/TaskPanel.h"
#include "screens/events/wish/WishPanel.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/Calendar.h"
#include "tables/events/EEventType.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Boxes.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

std::string WishTimeLeft()
{
    const TimeSpan left = DateTime(PlayerEvents::Instance().WishEndTime) - Util::GetCurrentDateTime();
    // Held at zero, so the label does not go negative between the end and the closing.
    return Util::GetTime03Simple03(ToInt(std::max(left.TotalSeconds(), 0.0)));
}

void UI_Wish::Initialize()
{
    constexpr int kLuckyChestJump = 690;
    InitTabUI();
    InitPanel();
    Ui("an_tl/BT_Back/SP_BackIcon").Click([this] { Close(); });
    Ui("an_tl/BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::Wish); });
    Ui("BT_LuckyChest").Click([] { Util::SkipCommonFunction(kLuckyChestJump); });
}

void UI_Wish::InitTabUI()
{
    TabButtleList = { Ui("FR_Buttons/BT_Wish"), Ui("FR_Buttons/BT_Mission"), Ui("FR_Buttons/BT_Value") };
    for (int tab = 0; const View& button : TabButtleList) {
        // The capture takes a copy of tab and steps it on, so the buttons get 0, 1 and 2.
        button.Click([this, tab = tab++] { ShowTab(tab); });
    }
}

void UI_Wish::InitPanel()
{
    // In the order of Tab, whose values index this list and TabButtleList.
    PanelList = { Ui("an_center/FR_Wish"), Ui("an_center/FR_Mission"), Ui("an_center/FR_Value") };
    _wishPanel = PanelList[kPool].GetNode().Add<WishPanel>();
    _taskPanel = PanelList[kTasks].GetNode().Add<TaskPanel>();
    _giftPanel = PanelList[kPacks].GetNode().Add<GiftPanel>();
    _selectPanel = Ui("an_center/FR_Select").GetNode().Add<SelectPanel>();
    _noticePanel = Ui("an_bl/FR_TV").GetNode().Add<NoticePanel>();
    _wishPanel->OnRequestCallback = [this](int slot) { UpdateWishOptions(slot); };
    _giftPanel->OnRequestCallback = [this](int slot) { UpdateGiftOptions(slot); };
    _selectPanel->OnOKBtnClickCallback = [this](int) { _selectPanel->Hide(); };
}

void UI_Wish::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_Wish::OnNotify>(EID_UpdateWish);
    Listen<&UI_Wish::Ticking>(EID_SecondTicking);
    // Must be set before ShowTab, as the panels read it through WishTimeLeft when they are shown.
    PlayerEvents::Instance().WishEndTime
        = Util::GetCurrentDateTime().AddSeconds(Calendar::SecondsLeft(EEventType::WishTask)).Ticks();
    const auto wanted = param.As<OpenParamEventPanel>();
    ShowTab(wanted ? wanted->target_frame : TabToOpen());
    UpdateTabNotice();
}

void UI_Wish::OnPanelClose()
{
    Screen::OnPanelClose();
    // Ends a running draw first, so its prizes are still shown.
    _wishPanel->OnClickCloseAnimation();
    for (const View& panel : PanelList) {
        panel.Hide();
    }
    _selectPanel->Hide();
    _noticePanel->Hide();
}

// Runs whichever tab is chosen, so a draw goes on to its end after a change of tab.
void UI_Wish::OnFrame() { _wishPanel->Update(Clock::Delta()); }

void UI_Wish::Ticking()
{
    if (Calendar::SecondsLeft(EEventType::WishTask) < 1) {
        Close();
    }
}

void UI_Wish::OnNotify(Maybe<EventParam> param)
{
    // Events with another parameter are passed over.
    if (const auto prize = param.As<Event_GetWishReward>()) {
        _noticePanel->Append(prize->Name, prize->ItemName);
    }
}

// --- tabs

bool UI_Wish::EnablePickUpRewards(int tab) const
{
    return tab == kPool ? _wishPanel->EnablePickUpRewards()
        : tab == kTasks ? _taskPanel->EnablePickUpRewards()
                        : _giftPanel->EnablePickUpRewards();
}

int UI_Wish::TabToOpen() const
{
    // The first tab with something to fetch wins; if there is none, the last one shown stays.
    for (int tab = 0; tab < kTabCount; ++tab) {
        if (EnablePickUpRewards(tab)) {
            return tab;
        }
    }
    return _selectTabIndex;
}

void UI_Wish::ShowTab(int tabIndex)
{
    // A tab number from outside the range, such as an unknown target_frame, falls back to the
    // pool.
    _selectTabIndex = tabIndex >= 0 && tabIndex < kTabCount ? tabIndex : kPool;
    for (size_t tab = 0; tab < kTabCount; ++tab) {
        const bool chosen = static_cast<int>(tab) == _selectTabIndex;
        TabButtleList[tab]["FR_UnSelected"].Show(!chosen);
        TabButtleList[tab]["FR_Selected"].Show(chosen);
        PanelList[tab].Show(chosen);
    }
    _noticePanel->GetNode().SetActive(_selectTabIndex != kTasks);
    if (_selectTabIndex == kPacks) {
        QoDataAnalyticsManager::Instance().OnTAEvent("godarmy_gift_enter", {});
    }
}

void UI_Wish::UpdateTabNotice()
{
    for (int tab = 0; const View& button : TabButtleList) {
        button["red_notice_obj"].Show(EnablePickUpRewards(tab++));
    }
}

// --- the chooser

void UI_Wish::UpdateWishOptions(int slot)
{
    _selectPanel->OnNextBtnClickCallback = Callback<int>::Of<&UI_Wish::UpdateWishOptions>(this);
    _selectPanel->OnSelectdCallback = [this, slot](int index) {
        // The index counts from 0, but the pool stores choices from 1 and keeps 0 for none.
        _wishPanel->UpdateData(slot, index + 1);
        _wishPanel->SaveOptions();
    };
    // Show comes before Update, since Update hides the chooser again when a slot has no options.
    _selectPanel->Show();
    _selectPanel->Update(Kit::Words("请选择神兵锻造池的{0}号奖励", slot + 1), slot, _wishPanel->GetPoolItem(slot),
        WishManager::WishPoolSize);
}

void UI_Wish::UpdateGiftOptions(int slot)
{
    _selectPanel->OnNextBtnClickCallback = Callback<int>::Of<&UI_Wish::UpdateGiftOptions>(this);
    // UpdateData runs first, as its result is part of the request.
    _selectPanel->OnSelectdCallback
        = [this, slot](int index) { NetManager::SaveSelectGift(_giftPanel->UpdateData(slot, index), slot, index); };
    _selectPanel->Show();
    _selectPanel->Update(
        Kit::Words("请选择礼包的{0}号奖励", slot), slot, _giftPanel->GetPoolItem(slot), _giftPanel->GetMaxSize());
}
