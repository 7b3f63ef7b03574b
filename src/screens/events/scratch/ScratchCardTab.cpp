/*
 * Draws the scratch card from the state in EventData and turns clicks into requests. A click
 * changes no cell, ticket count or gift here; the new state appears when a refresh reads EventData
 * again. Scratching and resetting share one request guard, which hiding the tab releases. Each
 * showing starts with _isDrawn false, so the first drawing uncovers the open cells at once, while
 * later ones open newly scratched cells with the coin. Initialize has to come first, because the
 * drawing walks the cells it collects.
 */
#include "screens/events/scratch/ScratchCardTab.h"

#include "engine/widget/Widget.h"
#include "features/events/EventData.h"
#include "features/events/toys/ScratchCard.h"
#include "net/requests/PowerRankRequests.h"
#include "screens/events/scratch/ScratchCell.h"
#include "screens/events/scratch/ScratchExchange.h"
#include "screens/events/scratch/ScratchPrizeBoard.h"
#include "tables/events/Calendar.h"
#include "tables/events/DrawTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/text/ServerText.h"
#include "util/text/TimeText.h"

namespace {

void AskScratchCard(ScratchCard::Wish wish, std::string_view which, ActionCallback then = {})
{
    NetManager::RequestScrathCardGet(wish, which, std::move(then));
}

}

void ScratchCardTab::Initialize()
{
    Kit::FillRows(Ui("ItemList"), ScratchCard::kCells, [this](View cell, int index) {
        cell.GetNode().SetName(ToText(index + 1));
        _cells.push_back(cell.GetNode().Add<ScratchCell>());
        _cells.back()->Initialize();
        cell.Click([this, index] { OnScratchCardItemClick(index + 1); });
    });
    for (int gift = 1; gift <= ScratchCard::kGifts; ++gift) {
        Ui("GiftList")[ToText(gift - 1)].Click([this, gift] { OnScratchCardGiftClick(gift); });
    }
    Ui("BT_Reset").Click([this] { ResetCard(); });
    Ui("BT_OneKeyGua").Click([this] { OnScratchCardOneKeyClick(); });
    Ui("DownShow")["BT_Add"].Click([this] { OnScratchCardAddClick(); });
    Ui("FR_Bg/SP_Close").Click([this] { Ui("FR_GiftDetail").Hide(); });
}

void ScratchCardTab::OnHide()
{
    _scratching.Release();
    Ui("FR_GiftDetail").Hide();
    Ui("Exchange").Hide();
}

void ScratchCardTab::Tick()
{
    constexpr int kOver = 20450;
    const int seconds = Calendar::SecondsLeft(EEventType::ScratchCard);
    Ui("LB_TimeTitle/LB_Time").Text(seconds > 0 ? Util::GetTime03Simple03(seconds) : Kit::Words(kOver));
}

void ScratchCardTab::RefreshScratchCard()
{
    Tick();
    // With no running row the picture, the title and the prize board keep what they last showed;
    // tickets, cells and gifts are still drawn.
    if (const auto row = ScratchCard::RunningRow()) {
        Ui("ShowSprite").Picture(row->spriteId);
        Ui("FR_Head/LB_Title").Text(Kit::Words(row->bigAwardId));
        Kit::PageOf<ScratchPrizeBoard>(Ui(), "PlayerRecord").Refresh();
    }
    const int tickets = EventData::Instance().ScratchCardItemCount;
    // Going from 2 tickets to 5 closes the shop, while going from 5 to 4 after a scratch leaves it
    // alone. The new count is stored in both cases, so the next refresh compares with it.
    if (std::exchange(_tickets, tickets) < tickets) { // bought; a new card comes by itself
        Ui("Exchange").Hide();
    }
    Ui("HaveNumLabel").Number(tickets);
    Ui("BT_OneKeyGua").Picture(tickets > 0 ? "ui-btn" : "ui-btn-grey");
    Ui("BT_Reset").Picture(EventData::Instance().ScratchCardEventList.empty() ? "ui-btn-grey" : "ui-btn-teal");
    ShowCells();
    ShowGifts();
}

void ScratchCardTab::ShowCells()
{
    constexpr float kOneAfterAnother = 0.13f;
    float delay = 0;
    for (int id = 1; const Ref<ScratchCell>& cell : _cells) {
        // The id moves on for covered cells too, which keeps it in step with the position in
        // _cells.
        if (const auto prize = ScratchCard::PrizeOf(id++)) {
            const View item = View(cell->GetNode())["SP_Reward/FR_Item"];
            Kit::ShowItem(item, prize->itemId);
            item["LB_Num"].Text(Util::PetMoneyConvert(prize->count));
            if (!_isDrawn) {
                cell->Uncover();
            } else if (cell->Reveal(delay, EventData::Instance().IsSuperAward(*prize))) {
                // Only a cell that begins to open adds to the delay, so three new ones start at 0,
                // 0.13 and 0.26 seconds, however many open ones lie between them.
                delay += kOneAfterAnother;
            }
        } else {
            cell->Cover();
        }
    }
    _isDrawn = true;
}

void ScratchCardTab::ShowGifts()
{
    constexpr int kStep = 29, kShortest = 40, kOverfull = 480; // widths of the bar
    const int shown = ScratchCard::ShownProgress();
    Ui("Cumulative/NumLabel").Text(Format("{0}/{1}", shown, ScratchCard::kCycle));
    // Five shown scratches give 5 * 29 + 40 = 185. Progress beyond a full cycle takes the fixed
    // width instead.
    const int width = ScratchCard::CycleProgress() > ScratchCard::kCycle ? kOverfull : shown * kStep + kShortest;
    Ui("ProgressBar/Sprite1").Show(shown > 0).Get<Widget>()->SetWidth(static_cast<float>(width));
    for (int gift = 1; gift <= ScratchCard::kGifts; ++gift) {
        const View chest = Ui("GiftList")[ToText(gift - 1)];
        const bool waits = ScratchCard::CanGetScratchCardGift(gift);
        chest["red_notice_obj"].Show(waits);
        chest["SP_Rays"].Show(waits);
        chest["SP_Finish"].Show(ScratchCard::IsGiftTaken(gift));
    }
}

void ScratchCardTab::OnScratchCardItemClick(int cell)
{
    if (ScratchCard::CheckScratchCardItem(cell)) {
        return;
    }
    if (EventData::Instance().ScratchCardItemCount < 1) {
        Kit::Say(Kit::Words("刮卡道具不足"));
        return;
    }
    _scratching.Send([cell] { AskScratchCard(ScratchCard::kScratch, ToText(cell)); });
}

void ScratchCardTab::OnScratchCardOneKeyClick()
{
    const int tickets = EventData::Instance().ScratchCardItemCount;
    std::vector<std::string> cells;
    // Takes closed cells in order until the tickets run out: with 3 tickets and cells 1 and 2
    // open, one request asks for "3,4,5". Without tickets the list stays empty and nothing is
    // sent.
    for (int cell = 1; cell <= ScratchCard::kCells && std::ssize(cells) < tickets; ++cell) {
        if (!ScratchCard::CheckScratchCardItem(cell)) {
            cells.push_back(ToText(cell));
        }
    }
    if (!cells.empty()) {
        _scratching.Send([&] { AskScratchCard(ScratchCard::kScratch, Text::Join(cells, ",")); });
    }
}

void ScratchCardTab::ResetCard()
{
    // A reset is for a card that is partly scratched. An untouched one gets a message, and a
    // complete one gets neither message nor request.
    const auto scratched = std::ssize(EventData::Instance().ScratchCardEventList);
    if (scratched == 0) {
        Kit::Say(Kit::Words("只有刮过卡之后才能重置"));
    } else if (scratched < ScratchCard::kCells) {
        _scratching.Send([] { AskScratchCard(ScratchCard::kReset, ""); });
    }
}

void ScratchCardTab::OnScratchCardGiftClick(int gift)
{
    const auto row = ScratchCard::RunningRow();
    if (!row) {
        return;
    }
    const View detail = Ui("FR_GiftDetail");
    const int needed = gift * ScratchCard::kScratchesPerGift;
    // Capped at what this gift needs: at five scratches per gift, 7 shown scratches read 7/10 for
    // gift 2, and 12 read 10/10.
    detail["NumLabel"].Text(Format("{0}/{1}", std::min(ScratchCard::ShownProgress(), needed), needed));
    const auto prize = ServerText::Entries(TableScratchCard::Instance().GetTotalData(row->id, gift), 2);
    // Without a prize entry for this gift, item 0 with count 0 is shown instead of reading an
    // empty list.
    Kit::ShowItem(detail["AwardPrefab"], prize.empty() ? 0 : prize[0][0], prize.empty() ? 0 : prize[0][1]);
    const auto state = Kit::ClaimOf(ScratchCard::CanGetScratchCardGift(gift), ScratchCard::IsGiftTaken(gift));
    Kit::ShowClaim(detail["Claim"], state, [this, detail, gift] {
        Send([&] {
            AskScratchCard(ScratchCard::kTakeGift, ToText(gift), [detail](Ptr<ActionResult>) { detail.Hide(); });
        });
    });
    Kit::Pop(detail);
}

void ScratchCardTab::OnScratchCardAddClick() { Kit::PageOf<ScratchExchange>(Ui(), "Exchange").Show(); }
