/*
 * Sends the requests for scratch cards, for getting back missed resources and for the power
 * rankings. Most functions only pack their arguments under fixed string keys and pass them to
 * Request with an action number, which sends them under the loading mask. The keys and numbers are
 * the contract with the server, so changing one here alone breaks that request. The ranking calls
 * fall into three groups, for posting a power, fetching a list and claiming an award, and each
 * ranking has its own action number in each group. The resource return is the exception, as it
 * flattens a list into numbered keys.
 */
#include "net/requests/PowerRankRequests.h"

#include "features/RequestRecords.h"
#include "net/requests/Request.h"

// Scratch cards

void NetManager::RequestScrathCardList() { Request(2401); }

void NetManager::RequestScrathCardExchange(int cardNum) { Request(2402, { { "scratchCard_Num", cardNum } }); }

void NetManager::RequestScrathCardGet(int type, std::string_view subIdStr, ActionCallback callback)
{
    // The callback is taken by value and moved on, so it is empty in this function afterwards and
    // must not be used again here.
    Request(2403, { { "scratchCard_type", type }, { "scratchCard_subId", subIdStr } }, std::move(callback));
}

void NetManager::RequestGetTodayWinStreakScratchCard() { Request(2601); }

// Resource return

void NetManager::SendResourceBack(
    int handle, int costType, const ResourceBackData& resourceBackData, ActionCallback callback)
{
    // Wraps the single entry in a vector of one, which selects the list overload below rather than
    // this one. Both forms thus send the same layout, here with count 1 and keys ending in _1.
    SendResourceBack(handle, costType, std::vector { resourceBackData }, std::move(callback));
}

void NetManager::SendResourceBack(
    int handle, int costType, const std::vector<ResourceBackData>& resourceBackData, ActionCallback callback)
{
    // The count goes out beside the entries because they are flat numbered keys and not a nested
    // list. An empty list still sends the request, with count 0 and no numbered keys.
    ActionParam param { { "count", static_cast<int>(resourceBackData.size()) }, { "handleType", handle },
        { "costType", costType } };
    // Keys are numbered from 1 while the vector counts from 0. With two entries, i = 0 writes
    // id_1, activityType_1 and time_1, and i = 1 writes id_2, activityType_2 and time_2.
    for (size_t i = 0; i < resourceBackData.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        param.Set("id_" + number, resourceBackData[i].Id);
        param.Set("activityType_" + number, resourceBackData[i].ActivityType);
        // The date goes out as its tick count, a plain number that needs no text format or
        // parsing.
        param.Set("time_" + number, resourceBackData[i].dateTime.Ticks());
    }
    // ForReply keeps the callback from running again when the server later pushes news under
    // action 2703.
    Request(2703, param, ForReply(std::move(callback)));
}

void NetManager::BuyResourceBack(int activityType, int cost, int costType, bool isAll, ActionCallback callback)
{
    // Uses the callback as it is, without ForReply, so it can also run when the server pushes news
    // under action 2704.
    Request(2704, { { "ActivityType", activityType }, { "costType", costType }, { "cost", cost }, { "isAll", isAll } },
        std::move(callback));
}

// Power ranks

void NetManager::RequestPostBookPower(int power, ActionCallback callback)
{
    // The power is sent exactly as the caller computed it; no range is checked here.
    Request(5018, { { "BookPower", power } }, std::move(callback));
}

void NetManager::RequestPostStarPower(int power, ActionCallback callback)
{
    Request(5055, { { "StarPower", power } }, std::move(callback));
}

void NetManager::RequestPostPropPower(int power, ActionCallback callback)
{
    Request(5056, { { "PropPower", power } }, std::move(callback));
}

void NetManager::RequestPostWeaponPower(int power, ActionCallback callback)
{
    Request(5057, { { "WeaponPower", power } }, std::move(callback));
}

// The list calls send no parameters, so the action number alone says which ranking is wanted.
void NetManager::SyncBookPowerList(ActionCallback callback) { Request(5019, {}, std::move(callback)); }

void NetManager::SyncStarPowerList(ActionCallback callback) { Request(5058, {}, std::move(callback)); }

void NetManager::SyncPropPowerList(ActionCallback callback) { Request(5059, {}, std::move(callback)); }

void NetManager::SyncWeaponPowerList(ActionCallback callback) { Request(5060, {}, std::move(callback)); }

// The beast ranking has a list and an award call here, but no call that posts a power.
void NetManager::SyncBeastPowerList(ActionCallback callback) { Request(5073, {}, std::move(callback)); }

void NetManager::RequestPostBookAward(int awardId, ActionCallback callback)
{
    // The award id doesn't say which ranking it belongs to; the action does. The same id sent with
    // 5020 and with 5061 makes two different claims, so a new ranking needs its own action.
    Request(5020, { { "AwardId", awardId } }, std::move(callback));
}

void NetManager::RequestPostBeastAward(int awardId, ActionCallback callback)
{
    Request(5074, { { "AwardId", awardId } }, std::move(callback));
}

void NetManager::RequestPostStarPowerAward(int awardId, ActionCallback callback)
{
    Request(5061, { { "AwardId", awardId } }, std::move(callback));
}

void NetManager::RequestPostPropPowerAward(int awardId, ActionCallback callback)
{
    Request(5062, { { "AwardId", awardId } }, std::move(callback));
}

void NetManager::RequestPostWeaponPowerAward(int awardId, ActionCallback callback)
{
    Request(5063, { { "AwardId", awardId } }, std::move(callback));
}
