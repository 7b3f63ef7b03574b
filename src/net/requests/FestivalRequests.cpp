#include "net/requests/FestivalRequests.h"

#include "net/requests/Request.h"

// Festivals

void FestivalRequests::GetFestivalOnlineAward() { Request(2149); }

void FestivalRequests::RequestFestiveBuy(int id, int count, ActionCallback callback)
{
    Request(2148, { { "id", id }, { "counts", count } }, ForReply(std::move(callback)));
}

void FestivalRequests::RequestSpringFestItemUse(int count) { Request(2687, { { "count", count } }); }

void FestivalRequests::RequestSpringFestivalTokenData() { Request(2688, { { "bSync", 1 } }); }

void FestivalRequests::RequestSpringFestivalTokenReward() { Request(2688, { { "bSync", 0 } }); }

// Wishes

void FestivalRequests::RequestPray(int handleType, int dreamId, int count, ActionCallback callback)
{
    Request(
        4006, { { "handle", handleType }, { "dreamId", dreamId }, { "count", count } }, ForReply(std::move(callback)));
}

void FestivalRequests::RequestWish(int count, std::string_view itemList, ActionCallback callback)
{
    Request(4007, { { "count", count }, { "itemList", itemList } }, std::move(callback));
}

void FestivalRequests::RequestWishOptions(std::string_view itemList, ActionCallback callback)
{
    Request(4032, { { "itemList", itemList } }, std::move(callback));
}

void FestivalRequests::RequestReward(int slot, ActionCallback callback)
{
    Request(4008, { { "slot", slot } }, std::move(callback));
}

void FestivalRequests::RequestSuperGiftBuy(int id, std::string_view itemList, ActionCallback callback)
{
    Request(4010, { { "id", id }, { "itemList", itemList } }, std::move(callback));
}

void FestivalRequests::RequestWishTaskReward(int slot, ActionCallback callback)
{
    Request(4013, { { "slot", slot } }, std::move(callback));
}

void FestivalRequests::RequestWishReward(int slot, ActionCallback callback)
{
    Request(4015, { { "slot", slot } }, std::move(callback));
}

void FestivalRequests::SaveSelectGift(int id, int selectGiftIndex, int index)
{
    Request(4034, { { "GiftId", id }, { "slot", selectGiftIndex }, { "index", index } });
}

void FestivalRequests::RequestWishShopDailyAward() { Request(2902, { { "bGet", 1 }, { "idIndex", "" } }); }

void FestivalRequests::RequestWishShopDailyAwardChooseChanged(const std::vector<int>& list)
{
    Request(2902, { { "bGet", 0 }, { "idIndex", Joined(list, ",") } });
}

void FestivalRequests::RequestWishShopBuy(int id, int count)
{
    Request(2903, { { "shopItemId", id }, { "count", count } });
}

void FestivalRequests::RequestWishShopMissionAward(int id) { Request(2904, { { "taskId", id } }); }

void FestivalRequests::RequestFreeWishAward(int id) { Request(2905, { { "purchaseid", id } }); }

// Board-game events

void FestivalRequests::RequestWuZiLianZhuUpdate(int id, int step, int param)
{
    Request(2407, { { "missionId", id }, { "step", step }, { "extraParam", param } });
}

void FestivalRequests::RequestWuZiLianZhuGetList(int id, ActionCallback callback)
{
    Request(2408, { { "wuziId", id } }, std::move(callback));
}

void FestivalRequests::RandomMoveGrids(bool isTen, ActionCallback callback)
{
    Request(5046, { { "isTen", isTen } }, std::move(callback));
}

void FestivalRequests::CostZillionaireShop(int type, int id, int count, ActionCallback callback)
{
    Request(5042, { { "type", type }, { "Id", id }, { "count", count }, { "chooseIndex", 99 } }, std::move(callback));
}

void FestivalRequests::ChooseZillionaireShop(int type, int id, int count, int chooseIndex, ActionCallback callback)
{
    Request(5042, { { "type", type }, { "Id", id }, { "count", count }, { "chooseIndex", chooseIndex } },
        std::move(callback));
}

void FestivalRequests::RockPaperScissors(int type, ActionCallback callback)
{
    Request(5043, { { "type", type } }, std::move(callback));
}

void FestivalRequests::RandomQuesttion(ActionCallback callback) { Request(5045, {}, std::move(callback)); }

void FestivalRequests::GetQuesttionAward(int id, int type, ActionCallback callback)
{
    Request(5044, { { "type", type }, { "id", id } }, std::move(callback));
}
