#include "screens/shops/GiftPackFrame.h"

#include "core/player/PlayerData.h"
#include "screens/tips/UI_Tips.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

void GiftPackFrame::Tick()
{
    const Maybe<GiftPackFrame> pack = Find<GiftPackFrame>();
    PlayerData& player = PlayerData::Instance();
    if (pack && pack->Shown()) {
        const TimeSpan left = pack->giftPackRestTime - Util::GetCurrentDateTime();
        pack->SetText("FR_Time/LB_Time", Util::GetTime(static_cast<int>(left.TotalSeconds())));
    } else if (player.ToShowNewGiftPackage >= 1) {
        UI_Tips::Instance()->ShowGiftPack(player.ToShowNewGiftPackage - 1);
        --player.ToShowNewGiftPackage;
    }
}
