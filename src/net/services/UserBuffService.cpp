/*
 * Sends the buff requests under 2550, with the first value choosing the action: 3 lists, 6
 * collects seeds and 7 gains a buff, the last only for two known items.
 */
#include "net/services/UserBuffService.h"

#include "features/shops/UserBuffAdapter.h"
#include "net/requests/Request.h"

void UserBuffService::GetBuffs() { RequestQuietly(2550, FunctionalSetter(3)); }
void UserBuffService::GetDailySeeds() { Request(2550, FunctionalSetter(6)); }

bool UserBuffService::GainBuff(int itemID, int count)
{
    const bool grantsOne = itemID == UserBuffSeedTicketAdapter::kItem || itemID == UserBuffRankProtectionAdapter::kItem;
    if (grantsOne) {
        Request(2550, FunctionalSetter(7, itemID, count));
    }
    return grantsOne;
}
