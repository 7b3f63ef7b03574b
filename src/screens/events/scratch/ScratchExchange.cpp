/*
 * Lets the player choose a number of tickets and asks the server to exchange diamonds for them.
 * The buttons go through Choose, which limits the number and redraws it with its cost. Confirming
 * checks the diamonds once more before it sends the request.
 */
#include "screens/events/scratch/ScratchExchange.h"

#include "core/player/PlayerWallet.h"
#include "engine/widget/Tween.h"
#include "net/requests/PowerRankRequests.h"
#include "tables/ClientConfigTables.h"
#include "ui/kit/Kit.h"

namespace {

int64_t ScratchTicketPrice()
{
    constexpr uint32_t kPriceRow = 10166;
    const auto row = TableClientConfig::Instance().GetData(kPriceRow);
    return row ? NumberOr<int>(row->value) : 0;
}

}

void ScratchExchange::Initialize()
{
    for (const char* closer : { "FR_Bg", "CloseSprite" }) {
        Ui(closer).Click([this] { Hide(); });
    }
    // Widened before the addition, so that the sum cannot overflow an int.
    Ui("BT_Add").Click([this] { Choose(scratchCardNum + int64_t { 1 }); });
    Ui("BT_Reduce").Click([this] { Choose(scratchCardNum - 1); });
    Ui("BT_Max").Click([this] { Choose(INT32_MAX); });
    Ui("BT_Min").Click([this] { Choose(1); });
    Ui("BT_Confirm").Click([this] { OncratchExChangeOkClick(); });
}

void ScratchExchange::OnOpen()
{
    scratchCardNum = 1;
    Pop(GetNode());
}

/// At least one, and no more than his diamonds pay for.
void ScratchExchange::Choose(int64_t count)
{
    const int64_t price = ScratchTicketPrice();
    const int64_t affordable = price > 0 ? PlayerWallet::Instance().RmbDiamond / price : 0;
    // The lower limit is applied last, so a player who can afford none still sees 1, and
    // confirming then refuses it. At a price of 20, 130 diamonds allow 6, which is what the
    // largest button gets.
    scratchCardNum = static_cast<int>(std::max<int64_t>(std::min(count, affordable), 1));
    RefreshScratchExChangeUI();
}

void ScratchExchange::RefreshScratchExChangeUI()
{
    Ui("ShowNum/Label").Number(scratchCardNum);
    Ui("Consume/Num").Number(scratchCardNum * ScratchTicketPrice());
    Ui("BT_Confirm/Label").Number(scratchCardNum * ScratchTicketPrice());
}

void ScratchExchange::OncratchExChangeOkClick()
{
    if (Kit::Owned(Kit::kDiamonds) < scratchCardNum * ScratchTicketPrice()) {
        Kit::Say(Kit::Words("钻石数量不足"));
        return;
    }
    Send([this] { NetManager::RequestScrathCardExchange(scratchCardNum); });
}
