/*
 * Sends the player's claims for gifts, recharge rewards, funds and cards to the server as numbered
 * requests. Nearly all functions just put their arguments into the fields of one request and keep
 * no state. `GetGiftAward` instead takes its id from the list in `PlayerShops`, and
 * `RequestVipExp` spreads a list of items over numbered fields. Nothing is granted here.
 */
#include "net/requests/GiftRequests.h"

#include "core/player/GoodData.h"
#include "core/player/PlayerShops.h"
#include "features/RequestRecords.h"
#include "net/requests/Request.h"

// Gifts and VIP

void NetManager::GetGiftAward()
{
    const std::vector<int>& gifts = PlayerShops::Instance().GiftIDList;
    // Only the first gift of the list is asked for. The check must stay ahead of `front()`, which
    // is undefined on an empty vector.
    if (!gifts.empty()) {
        Request(2100, { { "id", gifts.front() } });
    }
}

// The same request as in `GetGiftAward`, told apart only by the id 0, so 0 can't serve as the id
// of a gift there.
void NetManager::RefreshGiftByDiamond() { Request(2100, { { "id", 0 } }); }

void NetManager::ChooseGift(int id, ActionCallback callback) { Request(2099, { { "id", id } }, std::move(callback)); }

void NetManager::GetGroupGiftAward(int id, int index)
{
    Request(2150, { { "select_id", id }, { "select_index", index } });
}

void NetManager::RequestVipExclusivegift(int id) { RequestQuietly(5017, { { "vipID", id } }); }

// `count` is the number of entries, not the sum of the amounts: two items with amounts 5 and 3
// give `count` 2, `count_0` 5 and `count_1` 3. An empty list is still sent, with `count` 0.
void NetManager::RequestVipExp(const std::vector<DropItem>& list, ActionCallback callback)
{
    ActionParam param { { "count", static_cast<int>(list.size()) } };
    for (size_t i = 0; i < list.size(); ++i) {
        // `GoodData` is read without a check, so it must be set in every entry.
        param.Set("item_" + std::to_string(i), list[i].GoodData->itemId);
        param.Set("count_" + std::to_string(i), list[i].selectCount);
    }
    Request(2701, param, ForReply(std::move(callback)));
}

// Recharge rewards and purchase events

void NetManager::RequestGetFirstRechargeAward(int type) { Request(2064, { { "type", type } }); }

void NetManager::RequestGetFirstRechargeAwardNew(int day) { Request(2710, { { "day", day } }); }

void NetManager::RequestGetDimondSpendAward(int id, int boardId, int boardCount, int uiGetId)
{
    Request(2067, { { "id", id }, { "board_id", boardId }, { "board_count", boardCount }, { "ui_get_id", uiGetId } });
}

void NetManager::RequestGetTotalPurchaseAwrad(int id) { Request(2136, { { "id", id } }); }

// The argument goes out as `index`, while the similar `RequestGetTotalPurchaseAwrad` sends its own
// as `id`.
void NetManager::RequestGetTotalChestAwrad(int id) { Request(2135, { { "index", id } }); }

void NetManager::RequestGetPurchaseVipAward(int level) { Request(2140, { { "index", level } }); }

void NetManager::RequestGetLeiChongAward(int id) { Request(2798, { { "id", id } }); }

void NetManager::RequestGetPurchaseEventAward(int type, int index, int lianchongHaoLiDangwei)
{
    Request(2709, { { "type", type }, { "index", index }, { "lianChongDangWeiIndex", lianchongHaoLiDangwei } });
}

// The field is `_id`, with an underscore, unlike the `id` of the requests around it.
void NetManager::RequestGetSpringRMBReback(int id) { Request(2713, { { "_id", id } }); }

void NetManager::RequestOncePurchase648Reward() { Request(2781); }

void NetManager::RequestFirstPurchaseAddUp() { Request(2906); }

void NetManager::RequestEventPurchaseAward(int type, int day) { Request(2481, { { "type", type }, { "day", day } }); }

void NetManager::RequestDailyRechargeAward(int type, int dailyId)
{
    Request(2608, { { "type", type }, { "dailyId", dailyId } });
}

// Has the same fields as `RequestDailyRechargeAward`; only the request number tells the server
// which of the two is meant.
void NetManager::RequestDailyRechargeAwardNew(int type, int dailyId)
{
    Request(6021, { { "type", type }, { "dailyId", dailyId } });
}

void NetManager::RequestDailyRechagePurchaseAward() { Request(6022); }

// Funds, cards, boxes and other rewards

void NetManager::RequestGetGrowFundAward(int id, int type) { Request(2137, { { "id", id }, { "type", type } }); }

void NetManager::RequestGetTowerFundAward(int id, int type) { Request(2797, { { "id", id }, { "type", type } }); }

void NetManager::RequestGetBeastFundAward(int id) { Request(2683, { { "id", id } }); }

void NetManager::RequestGetLevelFundAward(int id, int type) { Request(2794, { { "id", id }, { "type", type } }); }

void NetManager::RequestFateFundGet(int activityId, int id)
{
    Request(6016, { { "activityId", activityId }, { "id", id } });
}

void NetManager::RequestActiveMonthCard(int type) { Request(2138, { { "type", type } }); }

void NetManager::RequestDoubleMonthCardAward(bool bFree, ActionCallback callback)
{
    // The field is a number, not a flag: free goes out as 2, otherwise 1.
    Request(2799, { { "type", bFree ? 2 : 1 } }, std::move(callback));
}

void NetManager::RequestGetFreeBox(int type) { Request(2792, { { "type", type } }); }

void NetManager::RequestGetGradeAward(int id) { Request(2200, { { "id", id } }); }

void NetManager::RequestGetLevelAward(int id) { Request(2201, { { "id", id } }); }

void NetManager::RequsetGetVitGift(int index) { Request(2773, { { "index", index } }); }

void NetManager::RequestGetSeasonAccountAward() { Request(2770); }

// `isSuper` is an int and is passed on unchanged.
void NetManager::RequestEventTokenAward(int tokenType, int tokenId, int isSuper)
{
    Request(2495, { { "tokenType", tokenType }, { "tokenId", tokenId }, { "isSuper", isSuper } });
}
