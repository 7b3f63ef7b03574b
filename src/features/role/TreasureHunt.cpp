/*
 * Tells from the player's items, tickets and last free turn whether the hunt has something for
 * him, reading the current state at each call.
 */
#include "features/role/TreasureHunt.h"

#include "core/player/PlayerEvents.h"
#include "features/home/MainFastShowManager.h"
#include "settings/ShopSettings.h"
#include "util/Time.h"

Kit::Price TreasureHunt::ChestPoints()
{
    const Ints& setting = GameDefines::XunbaoBoxArr;
    return setting.size() > 1 ? Kit::Price { setting[0], setting[1] } : Kit::Price();
}

bool TreasureHunt::IsChestReady()
{
    // A price without a count would be met by whatever he holds, so it is ruled out first.
    return ChestPoints().count > 0 && Kit::Owned(ChestPoints().item) >= ChestPoints().count;
}

int TreasureHunt::TicketsHeld() { return PlayerEvents::Instance().WeaponXunBao.Tickets; }

bool TreasureHunt::HasFreeCount()
{
    // It compares game days, so the free turn is back at the change of the game day, not 24 hours
    // later.
    return Util::GetLogicRefreshTime(PlayerEvents::Instance().WeaponXunBao.LastTakeFreeTime) != Util::GameDay();
}

bool TreasureHunt::HasNewTickets()
{
    return TicketsHeld() >= 1 && !MainFastShowManager::Instance().IsTreasureShopFlagEnter();
}
