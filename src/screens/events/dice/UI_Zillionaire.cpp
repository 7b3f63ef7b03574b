/*
 * Runs the dice game's main screen: it owns the board, notice, task and ranking views, opens and
 * closes them with the panel, and passes them server events and clock ticks. Buttons wired through
 * a common helper react just while the board is at rest, so a roll cannot be interrupted by
 * leaving or opening something else. Holding a square brings up a tip, which is timed by the late
 * frame and not by the press itself. The views must be created before the panel opens, since the
 * open and close handlers use them directly.
 */
#include "screens/events/UI_Zillionaire.h"

#include "core/events/Events.h"
#include "core/events/Player.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/Widget.h"
#include "features/events/EventData.h"
#include "features/events/activity/LimitedEvents.h"
#include "features/events/dice/CatCoins.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "screens/events/activity/views/NoticeViews.h"
#include "screens/events/activity/views/RankTypeView.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/events/dice/ZillionaireView.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/Calendar.h"
#include "tables/events/CalendarTables.h"
#include "tables/stages/ForestTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/TableContainer.h"
#include "util/Objects.h"
#include "util/Time.h"

bool UI_Zillionaire::IsShow() { return Calendar::IsShown(EEventType::Zillionaire); }

void UI_Zillionaire::Initialize()
{
    ClickWhenIdle("an_tl/BT_Back/SP_BackIcon", [this] { Close(); });
    ClickWhenIdle("an_tl/BT_Help", [] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::Zillionaire); });
    ClickWhenIdle("FR_Right/BT_GetTimes", [this] { OpenTasks(); });
    ClickWhenIdle("FR_Right/BT_Buy", [this] {
        if (_zillionaireView->CheckRunning()) {
            EventData::Instance().SkipToLimitShop(EEventType::Zillionaire);
        }
    });
    ClickWhenIdle("FR_Right/BT_Shop", [] {
        if (IsShow()) {
            OpenScreen(UUID_ZillionaireShop);
        }
    });
    Ui("FR_PopUps/SP_MAsk").Click([this] { Ui("FR_PopUps").Hide(); });
    // Presses on squares skip the idle check, so tips can be read while a roll is under way.
    // Squares count from 1, as in the layout.
    for (int index = 1; index <= ZillionaireView::kGrids; ++index) {
        ClickListener::On(Ui(Format("FR_Maze/Grid_{0}/SP_Deep", index)).GetNode())
            .onPress.Set([this, index](Node&, bool down) { OnPressGrid(index, down); });
    }

    _noticeView = MakePtr<NoticeView>(EEventType::Zillionaire, Ui("FR_Left/FR_TV"));
    _taskView = MakePtr<DiceTaskView>(Ui("FR_PopUps/FR_TimesGet"));
    _zillionaireView = MakePtr<ZillionaireView>(*this, Ui("FR_Center"));
    _rankTypeView = MakePtr<RankTypeView>(
        Util::GetComponentByHandle<TableContainer, TableContainerHandle>(Ui("FR_Left/FR_List").GetNode()),
        Ui("FR_PopUps/FR_Rank&Award"), EEventType::Zillionaire);
    _noticeView->Init();
    _taskView->Init();
    _zillionaireView->Init();
    _rankTypeView->Init();
}

// The board is looked up at the click and not when the button is wired, which is why Initialize
// may call this before _zillionaireView exists.
void UI_Zillionaire::ClickWhenIdle(std::string_view path, Callback<> action)
{
    Ui(path).Click([this, action = std::move(action)] {
        if (_zillionaireView->IsStop()) {
            action();
        }
    });
}

void UI_Zillionaire::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen<&UI_Zillionaire::OnSecond>(EID_SecondTicking);
    Listen<&UI_Zillionaire::OnRolled>(EID_DiceGrid);
    RefreshOn({ EID_UpdateTasks, EID_UpdateGoodData });
    Ui("FR_PopUps").Hide();
    _zillionaireView->Open();
    _noticeView->Open();
    _rankTypeView->Open();
    // Draws the time at once; otherwise it would wait for the first tick.
    OnSecond();
    Screen::OnPanelOpen(param);
}

void UI_Zillionaire::OnPanelClose()
{
    Screen::OnPanelClose();
    _zillionaireView->Close();
    _noticeView->Close();
    _rankTypeView->Close();
    _taskView->Close();
    // Drops a press still held at closing and hides the tip, so OnLateFrame cannot bring one up
    // from it later.
    OnPressGrid(0, false);
}

void UI_Zillionaire::OnShow()
{
    Refresh();
    _zillionaireView->Open();
}

void UI_Zillionaire::Refresh()
{
    Ui("BT_GetTimes/SP_Notice").Show(_taskView->HasRedPoint());
    Ui("BT_Shop/SP_Notice").Show(LimitedEvents::DiceShopTempts());
}

void UI_Zillionaire::OnSecond() { _zillionaireView->UpdateInvertalTime2(); }

void UI_Zillionaire::OnRolled(Maybe<EventParam> param)
{
    _zillionaireView->UpdateDiceGrid(param);
    Refresh();
}

// Called for press and release alike. Either hides the tip, and a release before the hold time
// clears IsLongPress, so a short tap shows nothing.
void UI_Zillionaire::OnPressGrid(int index, bool down)
{
    longPressTime = Util::GetCurrentDateTime();
    IsLongPress = down;
    _index = index;
    Ui("FR_Center/FR_Info").Hide();
}

void UI_Zillionaire::OnLateFrame()
{
    constexpr double kHoldSeconds = 0.4;
    if (IsLongPress && Util::GetCurrentDateTime() >= longPressTime.AddSeconds(kHoldSeconds)) {
        // Cleared before showing, so one hold shows the tip once and not on every frame after 0.4
        // seconds.
        IsLongPress = false;
        ShowGridTip();
    }
}

void UI_Zillionaire::ShowGridTip()
{
    constexpr int kSide = 4; // each side of the board ends in a special square
    constexpr std::string_view kTips[] = { "FR_Normal", "FR_QA", "FR_Gold", "FR_Mora", "FR_Diamond" };
    const View tip = Ui("FR_Center/FR_Info");
    const Node& square = Ui(Format("FR_Maze/Grid_{0}/SP_Deep", _index)).GetNode();
    // The widget's size is in its own units, so the world scale is needed before half of it can
    // shift the tip from the square's world position.
    const float height = square.Get<Widget>()->Size().y * square.WorldScale().y;
    tip.Show().GetNode().SetWorldPosition(square.WorldPosition() + Vec2 { 0, height / 2 });
    // Multiples of four are special: square 4 gives FR_QA, 8 FR_Gold, 12 FR_Mora and 16
    // FR_Diamond, while 7 falls back to FR_Normal. The five entries cover indexes up to 19; a
    // larger board needs more of them.
    const std::string_view kind = kTips[_index % kSide == 0 ? _index / kSide : 0];
    for (const std::string_view name : kTips) {
        tip[name].Show(name == kind);
    }
}

void UI_Zillionaire::OpenTasks()
{
    // The idle check has passed by now; this one asks the board whether the game is running before
    // the task list opens.
    if (_zillionaireView->CheckRunning()) {
        ActivityPages::ShowDetail(Ui("an_center"), "FR_TimesGet");
        _taskView->Open();
    }
}
