/*
 * Holds the limited hero screen together: it owns the summon page, which opens with the screen,
 * and the task page, which opens on request. Both are made in Initialize, which must run before
 * opening, closing or the frame callback uses them. Each second the screen updates the remaining
 * time and closes itself when UpdateInvertalTime2 returns true, while task updates refresh the dot
 * on the button.
 */
#include "screens/events/hero/UI_LimitHeroActivity.h"

#include "core/events/Events.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/events/hero/LimitHeroChestView.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"

bool UI_LimitHeroActivity::IsShow() { return Calendar::IsShown(EEventType::LimitHeroChest); }

void UI_LimitHeroActivity::Initialize()
{
    Ui("an_tl/BT_Back/SP_BackIcon").Click([this] { Close(); });
    Ui("an_tl/BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::LimitHeroChest); });
    _subView = std::make_unique<LimitHeroTaskView>(EEventType::LimitHeroTask, Ui("FR_PopUps/FR_TimesGet"));
    _subView->Init();
    _ChestView = std::make_unique<LimitHeroChestView>(Ui("an_center"));
    _ChestView->Init();
    Ui("FR_TimesGet/LB_Times").Hide(); // it has room for one kind of coin only
    Ui("FR_ Right/BT_GetTimes").Click([this] { onClickOpenTask(); });
}

void UI_LimitHeroActivity::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kRankedFrom = 30055; // a setting
    Screen::OnPanelOpen(param);
    _isOpen = true;
    Ui("FR_PopUps").Hide();
    _ChestView->Open();
    _ChestView->UpdateInvertalTime2();
    Listen<&UI_LimitHeroActivity::updateTime>(EID_SecondTicking);
    Listen<&UI_LimitHeroActivity::updateTask>(EID_UpdateTasks);
    const auto threshold = TableClientConfig::Instance().GetData(kRankedFrom);
    // A missing setting shows as a goal of 0.
    Ui("FR_Goal/LB_Goal").Text(Kit::Words("{0}分上榜", threshold ? NumberOr<int>(threshold->value) : 0));
    updateTask();
}

void UI_LimitHeroActivity::OnShow()
{
    // Coming back to a screen that is still open opens the page anew; the flag keeps the first
    // showing from doing so ahead of OnPanelOpen.
    if (_isOpen) {
        _ChestView->Open();
    }
}

void UI_LimitHeroActivity::OnPanelClose()
{
    Screen::OnPanelClose();
    _isOpen = false;
    _subView->Close();
    _ChestView->Close();
}

void UI_LimitHeroActivity::onClickOpenTask()
{
    // The task page is asked, not the summon page, since it stands for an activity of its own,
    // LimitHeroTask.
    if (LimitHeroChestView::RunsOrSay(*_subView)) {
        ActivityPages::ShowDetail(Ui("an_center"), "FR_TimesGet");
        _subView->Open();
    }
}

void UI_LimitHeroActivity::updateTask() { Ui("BT_GetTimes/SP_Point").Show(_subView->HasRedPoint()); }

void UI_LimitHeroActivity::updateTime()
{
    if (_ChestView->UpdateInvertalTime2()) {
        Close();
    }
}
