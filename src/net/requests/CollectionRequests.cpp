#include "net/requests/CollectionRequests.h"

#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"

namespace {

/// What a badge is to be raised with: how many kinds, then each with its count.
FunctionalSetter BadgeUsage(int function, int badge, const Dict<int, int>& usage)
{
    FunctionalSetter param(function, badge, static_cast<int>(usage.Size()));
    for (const auto& [id, count] : usage) {
        param.WriteInt32(id);
        param.WriteInt32(count);
    }
    return param;
}

/// The service also sends what others have drawn, and the player's badges whenever they change.
void AskForBadges(const ActionParam& param, ActionCallback callback)
{
    Request(3413, param, ForReply(std::move(callback)));
}

}

// Elves

void CollectionRequests::RequestGetElf(int type) { Request(2122, { { "typeID", type } }); }

void CollectionRequests::RequestLevelUpElf(int mainElfSelfIncreaseId, std::string_view useSpiritStr)
{
    Request(2124, { { "main_elf_selfincrease_id", mainElfSelfIncreaseId }, { "use_spirit_str", useSpiritStr } });
}

void CollectionRequests::RebackElf(int elfSelfIncreaseId)
{
    Request(2126, { { "elf_selfincrease_id", elfSelfIncreaseId } });
}

void CollectionRequests::RequestChangeElf(int id1, int id2, int changeindex, ActionCallback callback)
{
    Request(
        2125, { { "spirit_id_1", id1 }, { "spirit_id_2", id2 }, { "change_index", changeindex } }, std::move(callback));
}

void CollectionRequests::ChangeElpFormation(std::string_view str) { Request(2120, { { "elp_str", str } }); }

// Badges

void CollectionRequests::RequestBadgesInfo(ActionCallback callback)
{
    AskForBadges(FunctionalSetter(0), std::move(callback));
}

void CollectionRequests::RequestRandomBadge(int count, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(1, count), std::move(callback));
}

void CollectionRequests::RequestWearBadge(bool extend, const std::vector<int>& data, ActionCallback callback)
{
    if (data.empty()) {
        return;
    }
    FunctionalSetter param(2, extend, static_cast<int>(data.size()));
    for (const int id : data) {
        param.WriteInt32(id);
    }
    AskForBadges(param, std::move(callback));
}

void CollectionRequests::RequestBadgeBuy(int tableid, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(3, tableid), std::move(callback));
}

void CollectionRequests::RequestUpLevelBadge(int badgeid, const Dict<int, int>& usage, ActionCallback callback)
{
    AskForBadges(BadgeUsage(6, badgeid, usage), std::move(callback));
}

void CollectionRequests::RequestUpStarsBadge(int badgeid, const Dict<int, int>& usage, ActionCallback callback)
{
    AskForBadges(BadgeUsage(7, badgeid, usage), std::move(callback));
}

void CollectionRequests::RequestRevertBadge(int badgeid, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(8, badgeid), std::move(callback));
}

void CollectionRequests::RequestBreakBadge(int badgeid, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(9, badgeid), std::move(callback));
}

void CollectionRequests::RequestUpLevelSettings(int upLevelSetting, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(11, upLevelSetting), std::move(callback));
}

// Pets yard

void CollectionRequests::RequestWaterOrFoodDeal(int type, int itemId, int count, int interaType)
{
    Request(2410, { { "itemId", itemId }, { "count", count }, { "type", type }, { "interactType", interaType } });
}

void CollectionRequests::RequestPetDecrease(int decreaseType, std::string_view typeIdStr)
{
    Request(2411, { { "decreaseType", decreaseType }, { "typeIdStr", typeIdStr } });
}

void CollectionRequests::RequestPetUseItem() { Request(2412); }

void CollectionRequests::RequestWishAward(int actorID, int itemId)
{
    Request(2413, { { "actorID", actorID }, { "itemId", itemId } });
}

void CollectionRequests::RequestUpdatePassivity(int type, int isNeedGuidePet, int removePassivityId)
{
    Request(2414, { { "type", type }, { "passivityId", removePassivityId }, { "isNeedGuidePet", isNeedGuidePet } });
}

void CollectionRequests::RequestPetNickName(int typeId, std::string_view nickName)
{
    Request(2420, { { "typeId", typeId }, { "nickName", nickName } });
}

void CollectionRequests::RequestWaterContainerLevel(ActionCallback callback) { Request(2453, {}, std::move(callback)); }

void CollectionRequests::RequestWaterContainerAward() { Request(2454); }

void CollectionRequests::RequestFoodContainerLevel(ActionCallback callback) { Request(2456, {}, std::move(callback)); }

void CollectionRequests::RequestChangeCollection() { Request(2460); }

// Beasts

void CollectionRequests::RequestBeastLevel(int typeId, int levelUp)
{
    Request(2677, { { "typeId", typeId }, { "levelUp", levelUp } });
}

void CollectionRequests::RequestBeastStar(int typeId) { Request(2678, { { "typeId", typeId } }); }

void CollectionRequests::RequestBeastMake(int typeId) { Request(2679, { { "typeId", typeId } }); }

void CollectionRequests::RequestBeastPieceChange(std::string_view itemIdStr, std::string_view itemCountStr)
{
    Request(2680, { { "itemIdStr", itemIdStr }, { "itemCountStr", itemCountStr } });
}

void CollectionRequests::RequestBeastScoreAward() { Request(2681); }

void CollectionRequests::RequestBeastLottery(int type, int count)
{
    Request(2682, { { "type", type }, { "count", count } });
}

// Treasures and their skills

void CollectionRequests::RequestTreasureShenDuan(int weaponID)
{
    Request(2774, { { "type", 1 }, { "weaponID", weaponID }, { "count", 0 } });
}

void CollectionRequests::RequestTreasureUpStarPro(int weaponID, int count)
{
    Request(2774, { { "type", 2 }, { "weaponID", weaponID }, { "count", count } });
}

void CollectionRequests::RequestTreasureUpStar(int weaponID)
{
    Request(2774, { { "type", 3 }, { "weaponID", weaponID }, { "count", 0 } });
}

void CollectionRequests::RequestTreasureActive(int weaponID, ActionCallback callback)
{
    Request(2774, { { "type", 4 }, { "weaponID", weaponID }, { "count", 0 } }, std::move(callback));
}

void CollectionRequests::RequestSkillActive(int skillID) { Request(2775, { { "type", 1 }, { "skillID", skillID } }); }

void CollectionRequests::RequestSkillLevelUp(int skillID) { Request(2775, { { "type", 2 }, { "skillID", skillID } }); }

// Trading markets

void CollectionRequests::RequestUpdateBourse() { Request(2409); }

void CollectionRequests::RequestDealWithSwopItem(
    int type, int64_t uid, int itemId, int count, int onePrice, int64_t itemBuyTime)
{
    if (type != 2) {
        QoDataAnalyticsManager::Instance().OnEventNew(2, "5");
    }
    Request(2415,
        { { "type", type }, { "itemUId", std::to_string(uid) }, { "itemId", itemId }, { "count", count },
            { "onePrice", onePrice }, { "itemBuyTime", std::to_string(itemBuyTime) } });
}

void CollectionRequests::RequestBuySwopItem(int64_t uid, int itemId, int count, int isGuiding)
{
    QoDataAnalyticsManager::Instance().OnEventNew(2, "6");
    Request(2416,
        { { "itemUId", std::to_string(uid) }, { "itemId", itemId }, { "count", count }, { "isGuiding", isGuiding } });
}

void CollectionRequests::RequestDealBoneMarket(int userId, int count)
{
    Request(2477, { { "userId", userId }, { "count", count } });
}

void CollectionRequests::RequestBoneLevelUp(int type, ActionCallback callback)
{
    Request(2482, { { "type", type } }, std::move(callback));
}

void CollectionRequests::RequestBoneAddMoney(ActionCallback callback) { Request(2483, {}, std::move(callback)); }
