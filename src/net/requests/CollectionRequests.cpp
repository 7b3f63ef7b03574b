/*
 * Turns calls about elves, badges, pets, beasts, treasures and markets into numbered requests to
 * the server. A function packs its arguments into values and hands them to `Request` under an
 * action number; nothing is returned, so an outcome can reach the caller through a callback where
 * one is taken. Badge calls share action 3413 and pass through `AskForBadges`, with a function
 * number as the first value to tell them apart. Treasures share 2774 and skills 2775 in the same
 * way, told apart by `type`. No state is kept here between calls.
 */
#include "net/requests/CollectionRequests.h"

#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"

namespace {

/// What a badge is to be raised with: how many kinds, then each with its count.
FunctionalSetter BadgeUsage(int function, int badge, const Dict<int, int>& usage)
{
    // These values have no names, so their order is the format. The number of kinds stands before
    // the pairs to tell how many follow: for function 6, badge 40 and a usage of two of id 5, the
    // values are 6, 40, 1, 5, 2. An empty usage gives a count of 0 and no pairs.
    FunctionalSetter param(function, badge, static_cast<int>(usage.Size()));
    for (const auto& [id, count] : usage) {
        // The id goes before its count in each pair; swapping the two writes would still compile
        // and would use up the wrong things.
        param.WriteInt32(id);
        param.WriteInt32(count);
    }
    return param;
}

/// The service also sends what others have drawn, and the player's badges whenever they change.
void AskForBadges(const ActionParam& param, ActionCallback callback)
{
    // The action number is the same for all badge calls, so `param` must begin with the function
    // number.
    Request(3413, param, ForReply(std::move(callback)));
}

}

// Elves

void NetManager::RequestGetElf(int type) { Request(2122, { { "typeID", type } }); }

// `useSpiritStr` goes out as it comes; the caller has to put it into the form that the server
// reads.
void NetManager::RequestLevelUpElf(int mainElfSelfIncreaseId, std::string_view useSpiritStr)
{
    Request(2124, { { "main_elf_selfincrease_id", mainElfSelfIncreaseId }, { "use_spirit_str", useSpiritStr } });
}

void NetManager::RebackElf(int elfSelfIncreaseId) { Request(2126, { { "elf_selfincrease_id", elfSelfIncreaseId } }); }

// The ids and the index are three plain ints, so a mix-up in a call compiles; here each is tied to
// its field by name.
void NetManager::RequestChangeElf(int id1, int id2, int changeindex, ActionCallback callback)
{
    Request(
        2125, { { "spirit_id_1", id1 }, { "spirit_id_2", id2 }, { "change_index", changeindex } }, std::move(callback));
}

void NetManager::ChangeElpFormation(std::string_view str) { Request(2120, { { "elp_str", str } }); }

// Badges

void NetManager::RequestBadgesInfo(ActionCallback callback) { AskForBadges(FunctionalSetter(0), std::move(callback)); }

void NetManager::RequestRandomBadge(int count, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(1, count), std::move(callback));
}

// Sends 2, `extend`, the number of ids and then the ids in the order of `data`. With 7 and 9 that
// is 2, `extend`, 2, 7, 9.
void NetManager::RequestWearBadge(bool extend, const std::vector<int>& data, ActionCallback callback)
{
    // Nothing is sent for an empty list and `callback` is dropped without being run, so a caller
    // mustn't wait for it.
    if (data.empty()) {
        return;
    }
    FunctionalSetter param(2, extend, static_cast<int>(data.size()));
    for (const int id : data) {
        param.WriteInt32(id);
    }
    AskForBadges(param, std::move(callback));
}

void NetManager::RequestBadgeBuy(int tableid, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(3, tableid), std::move(callback));
}

// `usage` maps an id to how many of it are used; `BadgeUsage` lays it out after the function
// number and the badge.
void NetManager::RequestUpLevelBadge(int badgeid, const Dict<int, int>& usage, ActionCallback callback)
{
    AskForBadges(BadgeUsage(6, badgeid, usage), std::move(callback));
}

// The same layout as for `RequestUpLevelBadge`; just the leading 7 instead of 6 makes it another
// operation.
void NetManager::RequestUpStarsBadge(int badgeid, const Dict<int, int>& usage, ActionCallback callback)
{
    AskForBadges(BadgeUsage(7, badgeid, usage), std::move(callback));
}

void NetManager::RequestRevertBadge(int badgeid, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(8, badgeid), std::move(callback));
}

void NetManager::RequestBreakBadge(int badgeid, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(9, badgeid), std::move(callback));
}

// The function numbers used here are 0 to 3, 6 to 9 and 11, so the next one can't be had by
// counting the functions.
void NetManager::RequestUpLevelSettings(int upLevelSetting, ActionCallback callback)
{
    AskForBadges(FunctionalSetter(11, upLevelSetting), std::move(callback));
}

// Pets yard

void NetManager::RequestWaterOrFoodDeal(int type, int itemId, int count, int interaType)
{
    Request(2410, { { "itemId", itemId }, { "count", count }, { "type", type }, { "interactType", interaType } });
}

void NetManager::RequestPetDecrease(int decreaseType, std::string_view typeIdStr)
{
    Request(2411, { { "decreaseType", decreaseType }, { "typeIdStr", typeIdStr } });
}

void NetManager::RequestPetUseItem() { Request(2412); }

void NetManager::RequestWishAward(int actorID, int itemId)
{
    Request(2413, { { "actorID", actorID }, { "itemId", itemId } });
}

// The last parameter, `removePassivityId`, goes out as `passivityId`, ahead of `isNeedGuidePet`.
void NetManager::RequestUpdatePassivity(int type, int isNeedGuidePet, int removePassivityId)
{
    Request(2414, { { "type", type }, { "passivityId", removePassivityId }, { "isNeedGuidePet", isNeedGuidePet } });
}

void NetManager::RequestPetNickName(int typeId, std::string_view nickName)
{
    Request(2420, { { "typeId", typeId }, { "nickName", nickName } });
}

void NetManager::RequestWaterContainerLevel(ActionCallback callback) { Request(2453, {}, std::move(callback)); }

void NetManager::RequestWaterContainerAward() { Request(2454); }

void NetManager::RequestFoodContainerLevel(ActionCallback callback) { Request(2456, {}, std::move(callback)); }

void NetManager::RequestChangeCollection() { Request(2460); }

// Beasts

void NetManager::RequestBeastLevel(int typeId, int levelUp)
{
    Request(2677, { { "typeId", typeId }, { "levelUp", levelUp } });
}

void NetManager::RequestBeastStar(int typeId) { Request(2678, { { "typeId", typeId } }); }

void NetManager::RequestBeastMake(int typeId) { Request(2679, { { "typeId", typeId } }); }

// Two separate texts carry the ids and the counts; both are formatted by the caller and pass
// through unchanged.
void NetManager::RequestBeastPieceChange(std::string_view itemIdStr, std::string_view itemCountStr)
{
    Request(2680, { { "itemIdStr", itemIdStr }, { "itemCountStr", itemCountStr } });
}

void NetManager::RequestBeastScoreAward() { Request(2681); }

void NetManager::RequestBeastLottery(int type, int count) { Request(2682, { { "type", type }, { "count", count } }); }

// Treasures and their skills

void NetManager::RequestTreasureShenDuan(int weaponID)
{
    // Action 2774 gets the same three fields from all four treasure calls, so `count` is filled
    // with 0 where the caller has none to give.
    Request(2774, { { "type", 1 }, { "weaponID", weaponID }, { "count", 0 } });
}

// Of the four treasure calls, this is the one whose `count` comes from the caller.
void NetManager::RequestTreasureUpStarPro(int weaponID, int count)
{
    Request(2774, { { "type", 2 }, { "weaponID", weaponID }, { "count", count } });
}

void NetManager::RequestTreasureUpStar(int weaponID)
{
    Request(2774, { { "type", 3 }, { "weaponID", weaponID }, { "count", 0 } });
}

void NetManager::RequestTreasureActive(int weaponID, ActionCallback callback)
{
    Request(2774, { { "type", 4 }, { "weaponID", weaponID }, { "count", 0 } }, std::move(callback));
}

void NetManager::RequestSkillActive(int skillID) { Request(2775, { { "type", 1 }, { "skillID", skillID } }); }

// Differs from `RequestSkillActive` just in `type`, 2 instead of 1, under the shared action 2775.
void NetManager::RequestSkillLevelUp(int skillID) { Request(2775, { { "type", 2 }, { "skillID", skillID } }); }

// Trading markets

void NetManager::RequestUpdateBourse() { Request(2409); }

void NetManager::RequestDealWithSwopItem(
    int type, int64_t uid, int itemId, int count, int onePrice, int64_t itemBuyTime)
{
    // Type 2 is left out of the statistics. The event is noted before the request goes out, so it
    // counts attempts, whatever the server answers.
    if (type != 2) {
        QoDataAnalyticsManager::Instance().OnEventNew(2, "5");
    }
    // The two 64-bit values travel as decimal text: a `uid` of 5000000000 wouldn't fit a 32-bit
    // int, but goes whole as "5000000000".
    Request(2415,
        { { "type", type }, { "itemUId", std::to_string(uid) }, { "itemId", itemId }, { "count", count },
            { "onePrice", onePrice }, { "itemBuyTime", std::to_string(itemBuyTime) } });
}

void NetManager::RequestBuySwopItem(int64_t uid, int itemId, int count, int isGuiding)
{
    // Noted for each call, with no exception by type as in `RequestDealWithSwopItem`, and again
    // before the server has agreed.
    QoDataAnalyticsManager::Instance().OnEventNew(2, "6");
    Request(2416,
        { { "itemUId", std::to_string(uid) }, { "itemId", itemId }, { "count", count }, { "isGuiding", isGuiding } });
}

void NetManager::RequestDealBoneMarket(int userId, int count)
{
    Request(2477, { { "userId", userId }, { "count", count } });
}

void NetManager::RequestBoneLevelUp(int type, ActionCallback callback)
{
    Request(2482, { { "type", type } }, std::move(callback));
}

void NetManager::RequestBoneAddMoney(ActionCallback callback) { Request(2483, {}, std::move(callback)); }
