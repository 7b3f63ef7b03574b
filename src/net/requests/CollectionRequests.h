/*
 * Declares the calls by which the rest of the game asks the server about elves, badges, pets,
 * beasts, treasures and markets. They all return void: a call says nothing about whether the
 * server has agreed. Where a callback is offered it may be left out, and calls without one give
 * the caller no handle on the answer.
 */
#pragma once

#include "base/Dict.h"
#include "net/Forward.h"

#include <cstdint>
#include <string_view>
#include <vector>

/// Elves, badges, the pets' yard, beasts, treasures and the two trading markets.
namespace NetManager {

// Elves
void RequestGetElf(int type);
// `mainElfSelfIncreaseId` names one elf by number, while `useSpiritStr` is a ready-made text that
// isn't checked here.
void RequestLevelUpElf(int mainElfSelfIncreaseId, std::string_view useSpiritStr);
void RebackElf(int elfSelfIncreaseId);
void RequestChangeElf(int id1, int id2, int changeindex, ActionCallback callback = {});
void ChangeElpFormation(std::string_view str);

// Badges
void RequestBadgesInfo(ActionCallback callback = {});
void RequestRandomBadge(int count, ActionCallback callback = {});
// `data` must hold at least one id, or there is no request and no callback.
void RequestWearBadge(bool extend, const std::vector<int>& data, ActionCallback callback = {});
void RequestBadgeBuy(int tableid, ActionCallback callback = {});
// The key in `usage` is an id and the value its count; the number of entries is sent along.
void RequestUpLevelBadge(int badgeid, const Dict<int, int>& usage, ActionCallback callback = {});
void RequestUpStarsBadge(int badgeid, const Dict<int, int>& usage, ActionCallback callback = {});
void RequestRevertBadge(int badgeid, ActionCallback callback = {});
void RequestBreakBadge(int badgeid, ActionCallback callback = {});
void RequestUpLevelSettings(int upLevelSetting, ActionCallback callback = {});

// Pets yard
void RequestWaterOrFoodDeal(int type, int itemId, int count, int interaType);
void RequestPetDecrease(int decreaseType, std::string_view typeIdStr);
void RequestPetUseItem();
void RequestWishAward(int actorID, int itemId);
void RequestUpdatePassivity(int type, int isNeedGuidePet, int removePassivityId);
void RequestPetNickName(int typeId, std::string_view nickName);
void RequestWaterContainerLevel(ActionCallback callback = {});
void RequestWaterContainerAward();
void RequestFoodContainerLevel(ActionCallback callback = {});
void RequestChangeCollection();

// Beasts
void RequestBeastLevel(int typeId, int levelUp);
void RequestBeastStar(int typeId);
void RequestBeastMake(int typeId);
void RequestBeastPieceChange(std::string_view itemIdStr, std::string_view itemCountStr);
void RequestBeastScoreAward();
void RequestBeastLottery(int type, int count);

// Treasures and their skills
void RequestTreasureShenDuan(int weaponID);
// `count` belongs to this call alone among the treasure requests; the others send 0 in its place.
void RequestTreasureUpStarPro(int weaponID, int count);
void RequestTreasureUpStar(int weaponID);
void RequestTreasureActive(int weaponID, ActionCallback callback = {});
void RequestSkillActive(int skillID);
void RequestSkillLevelUp(int skillID);

// Trading markets
void RequestUpdateBourse();
// `uid` and `itemBuyTime` are 64-bit; keep them so in callers, as an int in between would cut them
// before they are turned into text.
void RequestDealWithSwopItem(int type, int64_t uid, int itemId, int count, int onePrice, int64_t itemBuyTime);
void RequestBuySwopItem(int64_t uid, int itemId, int count, int isGuiding);
void RequestDealBoneMarket(int userId, int count);
void RequestBoneLevelUp(int type, ActionCallback callback = {});
void RequestBoneAddMoney(ActionCallback callback = {});

}
