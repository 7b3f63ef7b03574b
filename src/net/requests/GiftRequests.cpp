#include "net/requests/GiftRequests.h"

#include "core/player/GoodData.h"
#include "core/player/PlayerData.h"
#include "features/RequestRecords.h"
#include "net/requests/Request.h"

// Gifts and VIP

void GiftRequests::GetGiftAward()
{
    const std::vector<int>& gifts = PlayerData::Instance().GiftIDList;
    if (!gifts.empty()) {
        Request(2100, { { "id", gifts.front() } });
    }
}

void GiftRequests::RefreshGiftByDiamond() { Request(2100, { { "id", 0 } }); }

void GiftRequests::ChooseGift(int id, ActionCallback callback) { Request(2099, { { "id", id } }, std::move(callback)); }

void GiftRequests::GetGroupGiftAward(int id, int index)
{
    Request(2150, { { "select_id", id }, { "select_index", index } });
}

void GiftRequests::RequestVipExclusivegift(int id) { RequestQuietly(5017, { { "vipID", id } }); }

void GiftRequests::RequestVipExp(const std::vector<DropItem>& list, ActionCallback callback)
{
    ActionParam param { { "count", static_cast<int>(list.size()) } };
    for (size_t i = 0; i < list.size(); ++i) {
        param.Set("item_" + std::to_string(i), list[i].GoodData->itemId);
        param.Set("count_" + std::to_string(i), list[i].selectCount);
    }
    Request(2701, param, ForReply(std::move(callback)));
}

// Recharge rewards and purchase events

void GiftRequests::RequestGetFirstRechargeAward(int type) { Request(2064, { { "type", type } }); }

void GiftRequests::RequestGetFirstRechargeAwardNew(int day) { Request(2710, { { "day", day } }); }

void GiftRequests::RequestGetDimondSpendAward(int id, int boardId, int boardCount, int uiGetId)
{
    Request(2067, { { "id", id }, { "board_id", boardId }, { "board_count", boardCount }, { "ui_get_id", uiGetId } });
}

void GiftRequests::RequestGetTotalPurchaseAwrad(int id) { Request(2136, { { "id", id } }); }

void GiftRequests::RequestGetTotalChestAwrad(int id) { Request(2135, { { "index", id } }); }

void GiftRequests::RequestGetPurchaseVipAward(int level) { Request(2140, { { "index", level } }); }

void GiftRequests::RequestGetLeiChongAward(int id) { Request(2798, { { "id", id } }); }

void GiftRequests::RequestGetPurchaseEventAward(int type, int index, int lianchongHaoLiDangwei)
{
    Request(2709, { { "type", type }, { "index", index }, { "lianChongDangWeiIndex", lianchongHaoLiDangwei } });
}

void GiftRequests::RequestGetSpringRMBReback(int id) { Request(2713, { { "_id", id } }); }

void GiftRequests::RequestOncePurchase648Reward() { Request(2781); }

void GiftRequests::RequestFirstPurchaseAddUp() { Request(2906); }

void GiftRequests::RequestEventPurchaseAward(int type, int day) { Request(2481, { { "type", type }, { "day", day } }); }

void GiftRequests::RequestDailyRechargeAward(int type, int dailyId)
{
    Request(2608, { { "type", type }, { "dailyId", dailyId } });
}

void GiftRequests::RequestDailyRechargeAwardNew(int type, int dailyId)
{
    Request(6021, { { "type", type }, { "dailyId", dailyId } });
}

void GiftRequests::RequestDailyRechagePurchaseAward() { Request(6022); }

// Funds, cards, boxes and other rewards

void GiftRequests::RequestGetGrowFundAward(int id, int type) { Request(2137, { { "id", id }, { "type", type } }); }

void GiftRequests::RequestGetTowerFundAward(int id, int type) { Request(2797, { { "id", id }, { "type", type } }); }

void GiftRequests::RequestGetBeastFundAward(int id) { Request(2683, { { "id", id } }); }

void GiftRequests::RequestGetLevelFundAward(int id, int type) { Request(2794, { { "id", id }, { "type", type } }); }

void GiftRequests::RequestFateFundGet(int activityId, int id)
{
    Request(6016, { { "activityId", activityId }, { "id", id } });
}

void GiftRequests::RequestActiveMonthCard(int type) { Request(2138, { { "type", type } }); }

void GiftRequests::RequestDoubleMonthCardAward(bool bFree, ActionCallback callback)
{
    Request(2799, { { "type", bFree ? 2 : 1 } }, std::move(callback));
}

void GiftRequests::RequestGetFreeBox(int type) { Request(2792, { { "type", type } }); }

void GiftRequests::RequestGetGradeAward(int id) { Request(2200, { { "id", id } }); }

void GiftRequests::RequestGetLevelAward(int id) { Request(2201, { { "id", id } }); }

void GiftRequests::RequsetGetVitGift(int index) { Request(2773, { { "index", index } }); }

void GiftRequests::RequestGetSeasonAccountAward() { Request(2770); }

void GiftRequests::RequestEventTokenAward(int tokenType, int tokenId, int isSuper)
{
    Request(2495, { { "tokenType", tokenType }, { "tokenId", tokenId }, { "isSuper", isSuper } });
}
