/*
 * Declares the reward and gift requests as free functions in `NetManager`, each sending at most
 * one request per call. Only `ChooseGift`, `RequestVipExp` and `RequestDoubleMonthCardAward` take
 * a callback, which may be left out.
 */
#pragma once

#include <vector>

#include "net/Forward.h"

// Naming the type is enough for the reference in `RequestVipExp`; whoever fills the list needs its
// full definition.
struct DropItem;

/// Gifts, funds and rewards for recharging.
namespace NetManager {

// Gifts and VIP
void GetGiftAward();
void RefreshGiftByDiamond();
void ChooseGift(int id, ActionCallback callback = {});
void GetGroupGiftAward(int id, int index);
void RequestVipExclusivegift(int id);
void RequestVipExp(const std::vector<DropItem>& list, ActionCallback callback = {});

// Recharge rewards and purchase events
void RequestGetFirstRechargeAward(int type);
void RequestGetFirstRechargeAwardNew(int day);
void RequestGetDimondSpendAward(int id, int boardId, int boardCount, int uiGetId);
void RequestGetTotalPurchaseAwrad(int id);
void RequestGetTotalChestAwrad(int id);
void RequestGetPurchaseVipAward(int level);
void RequestGetLeiChongAward(int id);
// All three are ints, so their order is all that tells them apart in a call.
void RequestGetPurchaseEventAward(int type, int index, int lianchongHaoLiDangwei);
void RequestGetSpringRMBReback(int id);
void RequestOncePurchase648Reward();
void RequestFirstPurchaseAddUp();
void RequestEventPurchaseAward(int type, int day);
void RequestDailyRechargeAward(int type, int dailyId);
void RequestDailyRechargeAwardNew(int type, int dailyId);
void RequestDailyRechagePurchaseAward();

// Funds, cards, boxes and other rewards
void RequestGetGrowFundAward(int id, int type);
void RequestGetTowerFundAward(int id, int type);
void RequestGetBeastFundAward(int id);
void RequestGetLevelFundAward(int id, int type);
void RequestFateFundGet(int activityId, int id);
void RequestActiveMonthCard(int type);
// `bFree` picks between two kinds of the same request.
void RequestDoubleMonthCardAward(bool bFree, ActionCallback callback = {});
void RequestGetFreeBox(int type);
void RequestGetGradeAward(int id);
void RequestGetLevelAward(int id);
void RequsetGetVitGift(int index);
void RequestGetSeasonAccountAward();
void RequestEventTokenAward(int tokenType, int tokenId, int isSuper);

}
