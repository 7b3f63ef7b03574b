#include "screens/shops/GiftPackFrame.h"

#include "core/player/PlayerShops.h"
#include "screens/tips/UI_Tips.h"

void GiftPackFrame::Tick()
{
    const Maybe<GiftPackFrame> pack = Find<GiftPackFrame>();
    PlayerShops& player = PlayerShops::Instance();
    if (!(pack && pack->Shown()) && player.ToShowNewGiftPackage >= 1) {
        UI_Tips::Instance()->ShowGiftPack(player.ToShowNewGiftPackage - 1);
        const Maybe<GiftPackFrame> shown = Find<GiftPackFrame>();
        const bool opened = shown && shown->Shown(); // the others wait for another time
        player.ToShowNewGiftPackage = opened ? 0 : player.ToShowNewGiftPackage - 1;
    }
}
