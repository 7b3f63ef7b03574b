/*
 * Declares the requests for units, items, equipment, gems, magic stones and hero souls, along with
 * the entry type that RequestDevideItems takes. Every function returns nothing, and callbacks are
 * optional. Many parameters are neighbouring ints, so swapped arguments would compile without
 * complaint.
 */
#pragma once

#include <string_view>
#include <vector>

#include "net/Forward.h"

/// Units, items, equipment, gems, magic stones and hero souls.
namespace NetManager {

/// One entry of a sale or of decomposing.
struct DevideItemInfo {
    // isEquip decides which of the two it is; a default entry counts as an item.
    int UIDOrItemID = 0; // of a piece of equipment the first, else the second
    // Sent as it stands, so an entry left at its default goes out with 0.
    int count = 0;
    bool isEquip = false;
};

// Units
void RequestLevelUpObj(int isActor, int typeID, ActionCallback callback = {});
void RequestQuickLevelUpObj(int isActor, int typeID);
// The type comes first here, but isActor comes first in RequestLevelUpObj and
// RequestQuickLevelUpObj. As bool and int convert to each other, a mix-up compiles.
void RequestUpStar(int typeID, bool isActor);
void RequestGetStarUpAward();
// The order is type, actor, cost type, all ints after the key.
void RequestDevideObj(std::string_view keyID, int typeID, int isActor, int costType, ActionCallback callback = {});
void RequestObjChange(int typeId, int isActor, ActionCallback callback = {});
void RequestHeroDevide(int typeId, int isActor, ActionCallback callback = {});
void RequestChangeSoul(int typeId, int isActor, int count, ActionCallback callback = {});
void RequestChangePowerTeam(int type, ActionCallback callback = {});
void RequestAbilityLevel(int isActor, int typeId, int pos);
void RequestAbilityFlag(int isActor, int typeId);
// The order of the ids sets the numbers of their keys.
void RequestGetAnimalHangUpAward(const std::vector<int>& actorID, ActionCallback callback = {});

// Items and bag
void RequestDevideItems(const std::vector<DevideItemInfo>& infoList);
void RequestUseCostItem(int itemId, int count, ActionCallback callback = {});
void RequestUseCostTypeItem(int itemId, int count, ActionCallback callback = {});
void RequestOpenPackGrid(int targetGridNum, int type);

// Equipment
void RequestUpdataEquipList(int itemId, std::string_view equipStr, bool isActor, ActionCallback callback = {});
void RequestUpDateEquipAttr(
    int keyId, int type, int washCostType, std::string_view washStr, int isGuiding, ActionCallback callback = {});
void RequestUpDateEquipLock(std::string_view lockStr);
void RequestEquipBreak(int part, int equipUid);
void RequestEquipBreakNew(int typeId, std::string_view breakUidList, std::string_view uidList);
void RequestEquipPowerAdd(int newPower, int changePower);

// Gems
void RequestUpdateGemWear(int equipUid, int wearType, int firstGemId, int secondGemId, int index);
void RequestEquipGemChange(int equipUId, int replaceEquipUId);
void RequestMakeGem(int itemId, int makeType, int uId);
void RequestGemWishChange(int wishType, int subType);

// Magic stones and hero souls
void SendPropMap(int mapid, std::string_view map1, std::string_view map2, std::string_view map3);
void SendPropLevel(int propId, int type, ActionCallback callback = {});
// The id comes before the cost, and the award's id before its count.
void RequestMajor(int handleType, int id, int cost, int awardId, int awardcount, ActionCallback callback = {});

}
