/*
 * Declares the calls for festivals, wishes and mini-games that the rest of the game makes. They
 * return nothing, so a caller that has to act on the answer passes a callback where there is one;
 * it may be left out.
 */
#pragma once

#include <string_view>
#include <vector>

#include "net/Forward.h"

/// Festivals, wishes and mini-games.
namespace NetManager {

// Festivals
void GetFestivalOnlineAward();
void RequestFestiveBuy(int id, int count, ActionCallback callback = {});
void RequestSpringFestItemUse(int count);
void RequestSpringFestivalTokenData();
void RequestSpringFestivalTokenReward();

// Wishes
void RequestPray(int handleType, int dreamId, int count, ActionCallback callback = {});
void RequestWish(int count, std::string_view itemList);
void RequestWishOptions(std::string_view itemList, ActionCallback callback = {});
void RequestReward(int slot, ActionCallback callback = {});
void RequestSuperGiftBuy(int id, std::string_view itemList, ActionCallback callback = {});
void RequestWishTaskReward(int slot, ActionCallback callback = {});
void RequestWishReward(int slot, ActionCallback callback = {});
// Has no callback: the caller isn't told whether the choice was stored.
void SaveSelectGift(int id, int selectGiftIndex, int index);
void RequestWishShopDailyAward();
// Takes the whole list of choices, which is joined into one text, not just the entry that changed.
void RequestWishShopDailyAwardChooseChanged(const std::vector<int>& list);
void RequestWishShopBuy(int id, int count);
void RequestWishShopMissionAward(int id);
void RequestFreeWishAward(int id);

// Board-game events
void RequestWuZiLianZhuUpdate(int id, int step, int param);
void RequestWuZiLianZhuGetList(int id, ActionCallback callback = {});
void RandomMoveGrids(bool isTen, ActionCallback callback = {});
void CostZillionaireShop(int type, int id, int count, ActionCallback callback = {});
// Use this one when the player has picked an entry; `CostZillionaireShop` is for purchases without
// a pick.
void ChooseZillionaireShop(int type, int id, int count, int chooseIndex, ActionCallback callback = {});
void RockPaperScissors(int type, ActionCallback callback = {});
void RandomQuesttion(ActionCallback callback = {});
void GetQuesttionAward(int id, int type, ActionCallback callback = {});

}
