/*
 * Shows how many ranked battles were won today and the gifts for them, and claims a gift by a tap
 * or, after a battle, by itself. _bInBattle comes from the opening parameter and decides both the
 * ways to close the screen and whether CheckOpenAnimator runs. Both kinds of claim end in
 * OnAwardClick.
 */
#include "screens/versus/settlement/UI_DailyWins.h"

#include "core/events/Tutorial.h"
#include "core/events/Versus.h"
#include "core/player/PlayerDaily.h"
#include "engine/widget/Tween.h"
#include "features/versus/SettlementRecords.h"
#include "net/requests/StageRequests.h"
#include "screens/versus/settlement/DailyWinsRow.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"

void UI_DailyWins::Initialize()
{
    Ui("SP_BlackMask").Click([this] { Close(); });
    Ui("FR_Window").Click([this] {
        if (_bInBattle) {
            Close();
        }
    });
}

void UI_DailyWins::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto opening = param.As<OpenDailyWinsUIParamter>();
    // Set before anything can call Refresh, which reads it. Opening without a parameter counts as
    // outside a battle.
    _bInBattle = opening && opening->bInBattle;
    RefreshOn({ EID_BattleMissionGetAwardStateChanged });
    Listen<&UI_DailyWins::Close>(EID_NewbeeGuidance_GetEnd);
    DailyWinsRow::ResetShowBool(Ui("FR_ProgressNew"));
    Screen::OnPanelOpen(param);
    if (_bInBattle) {
        StartRoutine(CheckOpenAnimator());
    }
}

void UI_DailyWins::Refresh()
{
    Ui("BT_Close").Show(!_bInBattle);
    Ui("LB_Continue").Show(_bInBattle);
    Ui("LB_Wins").Text(Kit::Words("今日排位胜场：{0}", PlayerDaily::Instance().EverydayBattleMissionWinTimes));
    DailyWinsRow::Show(Ui("FR_ProgressNew"), false, { this, [this](const DailyGift& gift) { OnAwardClick(gift); } });
}

void UI_DailyWins::OnAwardClick(const DailyGift& gift)
{
    Send([&gift] { NetManager::RequsetBattleMissionAward(gift.awardType); });
}

/// The box shakes here; it is the server's answer that opens it.
Routine UI_DailyWins::CheckOpenAnimator()
{
    constexpr float kPause = 0.75f;
    do { // the score's show lies above at first
        // One frame has to pass before the first check: UI_Account opens this screen just before
        // the score's show, so until then this one is still on top and the loop would end too
        // early.
        co_await NextFrame();
    } while (UIFactory::Instance().GetFinalPushEUIResID() != ResID());
    // The block is local to the routine and goes with it, also on the early return when no gift is
    // due.
    ClickBlock block;
    block.Hold(*this);
    co_await Seconds(kPause);
    const auto due = std::ranges::find_if(kDailyGifts, DailyWinsRow::IsDue);
    if (due == std::end(kDailyGifts)) {
        co_return;
    }
    // The boxes stand in the order of kDailyGifts, so the distance from its start is the box's
    // index: the third gift has box 2.
    const View box = DailyWinsRow::Box(Ui("FR_ProgressNew"), static_cast<size_t>(due - kDailyGifts));
    box["SP_Normal"].Get<TweenScale>()->Restart();
    co_await Seconds(box["SP_Normal"].Get<TweenScale>()->Duration());
    OnAwardClick(*due);
}
