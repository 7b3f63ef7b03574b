/*
 * Draws the row of daily win gifts and answers taps on its boxes. Whether a gift is taken or due
 * is worked out afresh from PlayerDaily at each question, so nothing is stored here. Show sets the
 * bar, the win marks and the boxes, and binds the taps; a tap runs the caller's claim, opens the
 * look inside, or does both.
 */
#include "screens/versus/settlement/DailyWinsRow.h"

#include "core/player/PlayerDaily.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "ui/kit/Kit.h"

namespace {

/// One at a time; a second tap closes it.
void ShowItemDetail(View row, View box)
{
    // Whether it opens has to be read before ResetShowBool, which hides this box's look too; read
    // afterwards, a second tap would open it again.
    const View info = box["FR_Info"];
    const bool opens = !info.Shown();
    DailyWinsRow::ResetShowBool(row);
    if (info.Show(opens).Shown()) {
        Kit::ShowItem(info["FR_ItemPrefab"], kDailyGiftItem);
        Pop(info.GetNode());
    }
}

}

bool DailyWinsRow::IsTaken(const DailyGift& gift)
{
    const std::vector<int>& states = PlayerDaily::Instance().EverydayBattleMissionGetAwardState;
    // Award types count from 1 and the list from 0. A type beyond the list counts as not taken.
    const auto place = static_cast<size_t>(gift.awardType - 1);
    return place < states.size() && states[place] > 0;
}

bool DailyWinsRow::IsDue(const DailyGift& gift)
{
    return PlayerDaily::Instance().EverydayBattleMissionWinTimes >= gift.wins && !IsTaken(gift);
}

View DailyWinsRow::Box(View row, size_t index) { return row["grid"][ToText(index)]; }

void DailyWinsRow::Show(View row, bool inLobby, Callback<const DailyGift&> claim)
{
    const int wins = PlayerDaily::Instance().EverydayBattleMissionWinTimes;
    // The first win stands at the left end: 0 and 1 wins both give an empty bar, and
    // kDailyGiftWins a full one.
    row["SP_Value"].Get<Sprite>()->SetFillAmount(
        std::clamp(static_cast<float>(wins - 1) / (kDailyGiftWins - 1), 0.f, 1.f));
    for (int win = 1; win <= kDailyGiftWins; ++win) {
        row[Format("SP_Win_{0}", win)].Show(wins >= win);
    }
    for (size_t i = 0; i < std::size(kDailyGifts); ++i) {
        const DailyGift& gift = kDailyGifts[i];
        const View box = Box(row, i);
        const View closed = box["SP_Normal"].Show(!IsTaken(gift));
        closed.Get<TweenRotation>()->SetEnabled(IsDue(gift));
        // The rotation may have stopped halfway, so the box is set straight again.
        closed.GetNode().SetAngle(0);
        box["SP_Opened"].Show(IsTaken(gift));
        box["SP_Notice"].Show(inLobby && IsDue(gift));
        box.Click([=, &gift] {
            // Asked at the tap and kept, so that whatever the claim changes doesn't alter the
            // second test.
            const bool due = IsDue(gift);
            if (due) {
                claim(gift);
            }
            if (!due || inLobby) {
                ShowItemDetail(row, box);
            }
        });
    }
}

void DailyWinsRow::ResetShowBool(View row)
{
    for (size_t i = 0; i < std::size(kDailyGifts); ++i) {
        Box(row, i)["FR_Info"].Hide();
    }
}
