/*
 * While no gift pack shows, a tick lowers the count of waiting packs and offers that index: 3
 * waiting gives 2.
 */
#include "screens/shops/GiftPackFrame.h"

#include "core/player/PlayerShops.h"
#include "screens/tips/UI_Tips.h"

void GiftPackFrame::Tick()
{
    const Maybe<GiftPackFrame> pack = Find<GiftPackFrame>();
    PlayerShops& player = PlayerShops::Instance();
    if (!(pack && pack->Shown()) && player.ToShowNewGiftPackage >= 1) {
        UI_Tips::Instance()->ShowGiftPack(--player.ToShowNewGiftPackage);
    }
}
