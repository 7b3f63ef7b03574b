/*
 * Declares the requests for scratch cards, resource return and the power rankings, all as free
 * functions in NetManager. Each returns nothing, so a caller that needs the outcome passes an
 * ActionCallback where one is offered. The callbacks default to empty, which suits callers that
 * only want the request sent.
 */
#pragma once

#include <string_view>
#include <vector>

#include "net/Forward.h"

// Used here only by reference and as a vector's element type, so the declaration suffices; callers
// that fill in entries need the full definition.
struct ResourceBackData;

/// Scratch cards, missed rewards and the power rankings.
namespace NetManager {

// Scratch cards
void RequestScrathCardList();
void RequestScrathCardExchange(int cardNum);
void RequestScrathCardGet(int type, std::string_view subIdStr, ActionCallback callback = {});
void RequestGetTodayWinStreakScratchCard();

// Resource return
void SendResourceBack(int handle, int costType, const ResourceBackData& resourceBackData, ActionCallback callback = {});
// Prefer this form for several entries, since it sends them in one request; the overload above
// does the same for one.
void SendResourceBack(
    int handle, int costType, const std::vector<ResourceBackData>& resourceBackData, ActionCallback callback = {});
// Unlike the calls above, its callback isn't limited to the reply and can run again on a server
// push.
void BuyResourceBack(int activityType, int cost, int costType, bool isAll, ActionCallback callback = {});

// Power ranks
void RequestPostBookPower(int power, ActionCallback callback = {});
void RequestPostStarPower(int power, ActionCallback callback = {});
void RequestPostPropPower(int power, ActionCallback callback = {});
void RequestPostWeaponPower(int power, ActionCallback callback = {});
void SyncBookPowerList(ActionCallback callback = {});
void SyncStarPowerList(ActionCallback callback = {});
void SyncPropPowerList(ActionCallback callback = {});
void SyncWeaponPowerList(ActionCallback callback = {});
void SyncBeastPowerList(ActionCallback callback = {});
void RequestPostBookAward(int awardId, ActionCallback callback = {});
void RequestPostBeastAward(int awardId, ActionCallback callback = {});
void RequestPostStarPowerAward(int awardId, ActionCallback callback = {});
void RequestPostPropPowerAward(int awardId, ActionCallback callback = {});
void RequestPostWeaponPowerAward(int awardId, ActionCallback callback = {});

}
