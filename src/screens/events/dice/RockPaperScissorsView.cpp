/*
 * Plays one round of a hand game against the server. A round starts with both fists shaking and
 * ten seconds on the clock; a click or the end of that time fixes the player's hand and sends it.
 * The other hand is revealed when the server's event arrives, so the two sides are drawn
 * separately. One flag marks the hand as fixed and stops both the clock and further clicks, and a
 * second one decides whether the window may close.
 */
#include "screens/events/dice/DiceStops.h"

#include "core/events/Events.h"
#include "engine/object/Clock.h"
#include "features/events/dice/DiceParams.h"
#include "net/requests/FestivalRequests.h"
#include "services/AudioManager.h"
#include "tables/events/CalendarTables.h"
#include "tables/room/ItemTables.h"
#include "tables/stages/ForestTables.h"

namespace {

constexpr int kHands = 3;

/// Hands count from 1; any other number shows the fist that is still being shaken.
void ShowHand(View side, int hand)
{
    constexpr int kThrowSound = 431041;
    // A new round passes 0 for both sides, which shows the fist and plays no sound. A hand of 2
    // shows mora_2 with the sound.
    const bool thrown = hand >= 1 && hand <= kHands;
    side["SP_ResultReady"].Show(!thrown);
    side["SP_Result"].Show(thrown);
    if (thrown) {
        side["SP_Result"].Picture(Format("mora_{0}", hand));
        AudioManager::Instance().play(kThrowSound);
    }
}

void ShowStake(View frame, const IntLists& award)
{
    // An award without an id and a count leaves the frame as the layout has it.
    if (award.empty() || award[0].size() < 2) {
        return;
    }
    if (const auto item = TableItem::Instance()[static_cast<uint32_t>(award[0][0])]) {
        frame["SP_Coin"].Picture(item->icon);
    }
    frame["LB_Num"].Number(award[0][1]);
}

}

void RockPaperScissorsView::Initialize()
{
    for (int index = 0; index < kHands; ++index) {
        Ui(Format("FR_Chosen/BT_Hand_{0}", index + 1)).Click([this, index] { onClickSelect(index); });
    }
    for (const std::string_view closer : { "SP_Mask", "BT_Close/Sprite" }) {
        Ui(closer).Click([this] {
            if (_mayClose) {
                Hide();
            }
        });
    }
}

void RockPaperScissorsView::OnShow()
{
    Listen(EID_RockPaperScissors, [this](Maybe<EventParam> param) { UpdateOtherInfo(param); });
}

void RockPaperScissorsView::Open()
{
    Show();
    ShowAwardInfo();
    AllowClosing(false);
    StartRound();
}

void RockPaperScissorsView::ShowAwardInfo()
{
    const auto event = TableMainActivity::Instance().GetCurData(EEventType::Zillionaire);
    if (const auto row = event ? TableEvent17ForestMora::Instance().getConfig(event->TypeId, event->Group) : nullptr) {
        ShowStake(Ui("FR_Award/FR_Win"), row->WinAward);
        ShowStake(Ui("FR_Award/FR_Draw"), row->DrawAward);
        ShowStake(Ui("FR_Award/FR_Failure"), row->LoseAward);
    }
}

// Also the fallback handed to Send. It gives a full ten seconds again but leaves closing alone, so
// a player whose choice has failed can still leave.
void RockPaperScissorsView::StartRound()
{
    constexpr int kThinkingTime = 10;
    _isStop = false;
    _secondsLeft = kThinkingTime;
    // Index -1 matches no button and becomes hand 0, the shaken fist.
    RefreshSelectView(-1);
    RefreshOtherInfo(0);
}

void RockPaperScissorsView::onClickSelect(int index)
{
    // Clicks and the timeout both come through here, and the first one fixes the hand, so a round
    // sends one choice.
    if (std::exchange(_isStop, true)) {
        return;
    }
    Ui("FR_Tips/LB_Time").Number(0);
    RefreshSelectView(index);
    AllowClosing(true);
    // Buttons count from 0 and hands from 1: the third button has index 2, is sent as 3 and drawn
    // as mora_3.
    Send([index] { NetManager::RockPaperScissors(index + 1); }, [this] { StartRound(); });
}

void RockPaperScissorsView::RefreshSelectView(int index)
{
    for (int each = 0; each < kHands; ++each) {
        Ui(Format("FR_Chosen/BT_Hand_{0}/SP_Chosen", each + 1)).Show(each == index);
    }
    ShowHand(Ui("FR_PK/FR_MySide"), index + 1);
}

void RockPaperScissorsView::OnFrame()
{
    if (_isStop) {
        return;
    }
    _secondsLeft -= Clock::UnscaledDelta();
    // Rounding up shows 10 at 9.2 seconds left and reaches 0 just when the time is over.
    Ui("FR_Tips/LB_Time").Number(ToInt(std::ceil(_secondsLeft)));
    if (_secondsLeft <= 0) {
        // A player who lets the time run out plays the first hand. This also sets _isStop, so the
        // next frame returns early.
        onClickSelect(0);
    }
}

void RockPaperScissorsView::UpdateOtherInfo(Maybe<EventParam> param)
{
    // A parameter of another type, or none, leaves the fist shaking.
    if (const auto played = param.As<RockPaperScissorsParam>()) {
        RefreshOtherInfo(played->FinalType);
    }
}

void RockPaperScissorsView::RefreshOtherInfo(int hand) { ShowHand(Ui("FR_PK/FR_OtherSide"), hand); }

void RockPaperScissorsView::AllowClosing(bool allowed)
{
    _mayClose = allowed;
    Ui("BT_Close").Show(allowed);
}
