/*
 * Sends the requests of festivals, wishes and board games, each with named fields under an action
 * number. Some functions share an action and differ by one field: `bSync` in 2688, `bGet` in 2902
 * and `chooseIndex` in 5042. Nothing is remembered here, so choices such as gift slots go to the
 * server at once, and answers come back through the callbacks where one is taken.
 */
#include "net/requests/FestivalRequests.h"

#include "net/requests/Request.h"

// Festivals

void NetManager::GetFestivalOnlineAward() { Request(2149); }

// The field is called `counts` here, unlike the `count` of the other purchases in these requests.
void NetManager::RequestFestiveBuy(int id, int count, ActionCallback callback)
{
    Request(2148, { { "id", id }, { "counts", count } }, ForReply(std::move(callback)));
}

void NetManager::RequestSpringFestItemUse(int count) { Request(2687, { { "count", count } }); }

// `bSync` is 1 to fetch the data; the same action with 0 is the claim in
// `RequestSpringFestivalTokenReward`.
void NetManager::RequestSpringFestivalTokenData() { Request(2688, { { "bSync", 1 } }); }

void NetManager::RequestSpringFestivalTokenReward() { Request(2688, { { "bSync", 0 } }); }

// Wishes

void NetManager::RequestPray(int handleType, int dreamId, int count, ActionCallback callback)
{
    Request(
        4006, { { "handle", handleType }, { "dreamId", dreamId }, { "count", count } }, ForReply(std::move(callback)));
}

void NetManager::RequestWish(int count, std::string_view itemList)
{
    Request(4007, { { "count", count }, { "itemList", itemList } });
}

void NetManager::RequestWishOptions(std::string_view itemList, ActionCallback callback)
{
    Request(4032, { { "itemList", itemList } }, std::move(callback));
}

void NetManager::RequestReward(int slot, ActionCallback callback)
{
    Request(4008, { { "slot", slot } }, std::move(callback));
}

void NetManager::RequestSuperGiftBuy(int id, std::string_view itemList, ActionCallback callback)
{
    Request(4010, { { "id", id }, { "itemList", itemList } }, std::move(callback));
}

void NetManager::RequestWishTaskReward(int slot, ActionCallback callback)
{
    Request(4013, { { "slot", slot } }, std::move(callback));
}

void NetManager::RequestWishReward(int slot, ActionCallback callback)
{
    Request(4015, { { "slot", slot } }, std::move(callback));
}

// Three ints that are easily swapped in a call: `selectGiftIndex` becomes `slot`, while `index`
// keeps its name.
void NetManager::SaveSelectGift(int id, int selectGiftIndex, int index)
{
    Request(4034, { { "GiftId", id }, { "slot", selectGiftIndex }, { "index", index } });
}

// Claims with `bGet` 1 and names no choice; that is told beforehand by
// `RequestWishShopDailyAwardChooseChanged`.
void NetManager::RequestWishShopDailyAward() { Request(2902, { { "bGet", 1 }, { "idIndex", "" } }); }

// Tells the choice without claiming, as `bGet` is 0. The list 3, 5 goes out as "3,5".
void NetManager::RequestWishShopDailyAwardChooseChanged(const std::vector<int>& list)
{
    Request(2902, { { "bGet", 0 }, { "idIndex", Joined(list, ",") } });
}

void NetManager::RequestWishShopBuy(int id, int count) { Request(2903, { { "shopItemId", id }, { "count", count } }); }

void NetManager::RequestWishShopMissionAward(int id) { Request(2904, { { "taskId", id } }); }

void NetManager::RequestFreeWishAward(int id) { Request(2905, { { "purchaseid", id } }); }

// Board-game events

void NetManager::RequestWuZiLianZhuUpdate(int id, int step, int param)
{
    // Sent without covering the screen, so a step doesn't interrupt the player.
    RequestQuietly(2407, { { "missionId", id }, { "step", step }, { "extraParam", param } });
}

void NetManager::RequestWuZiLianZhuGetList(int id, ActionCallback callback)
{
    Request(2408, { { "wuziId", id } }, ForReply(std::move(callback)));
}

void NetManager::RandomMoveGrids(bool isTen, ActionCallback callback)
{
    Request(5046, { { "isTen", isTen } }, std::move(callback));
}

// `chooseIndex` is fixed at 99 because the caller has no choice to give. `ChooseZillionaireShop`
// sends the same action with the caller's index, so 99 passed there would make the same request as
// this.
void NetManager::CostZillionaireShop(int type, int id, int count, ActionCallback callback)
{
    Request(5042, { { "type", type }, { "Id", id }, { "count", count }, { "chooseIndex", 99 } },
        ForReply(std::move(callback)));
}

void NetManager::ChooseZillionaireShop(int type, int id, int count, int chooseIndex, ActionCallback callback)
{
    Request(5042, { { "type", type }, { "Id", id }, { "count", count }, { "chooseIndex", chooseIndex } },
        ForReply(std::move(callback)));
}

void NetManager::RockPaperScissors(int type, ActionCallback callback)
{
    Request(5043, { { "type", type } }, std::move(callback));
}

void NetManager::RandomQuesttion(ActionCallback callback) { Request(5045, {}, std::move(callback)); }

// The parameters come as `id`, `type` but are written as `type`, `id`; the names keep them apart,
// as both are ints.
void NetManager::GetQuesttionAward(int id, int type, ActionCallback callback)
{
    Request(5044, { { "type", type }, { "id", id } }, std::move(callback));
}
