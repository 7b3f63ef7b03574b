/*
 * Sends the requests that change units, items, equipment, gems and souls. Single values travel as
 * named fields, while lists are either spread over numbered keys or joined into parallel strings.
 * Key spelling differs from one request to the next, so it has to be copied per number and not
 * carried over from a neighbour. Callbacks are moved into the request, some of them through
 * ForReply.
 */
#include "net/requests/UnitRequests.h"

#include "net/requests/Request.h"

// Units

void NetManager::RequestLevelUpObj(int isActor, int typeID, ActionCallback callback)
{
    // The keys here are "is_actor" and "type_id", as in 2157 and 2141; other unit requests write
    // "isActor" and "typeId", "typeID" or "typeid".
    Request(2131, { { "is_actor", isActor }, { "type_id", typeID } }, std::move(callback));
}

void NetManager::RequestQuickLevelUpObj(int isActor, int typeID)
{
    Request(2157, { { "is_actor", isActor }, { "type_id", typeID } });
}

void NetManager::RequestUpStar(int typeID, bool isActor)
{
    Request(2186, { { "typeID", typeID }, { "isActor", isActor } });
}

void NetManager::RequestGetStarUpAward() { Request(2187); }

void NetManager::RequestDevideObj(
    std::string_view keyID, int typeID, int isActor, int costType, ActionCallback callback)
{
    Request(2141, { { "key_id", keyID }, { "is_actor", isActor }, { "type_id", typeID }, { "cost_type", costType } },
        std::move(callback));
}

void NetManager::RequestObjChange(int typeId, int isActor, ActionCallback callback)
{
    // The key is "typeid" in lower case, unlike the parameter's own name.
    Request(2189, { { "typeid", typeId }, { "isActor", isActor } }, std::move(callback));
}

void NetManager::RequestHeroDevide(int typeId, int isActor, ActionCallback callback)
{
    Request(2190, { { "typeid", typeId }, { "isActor", isActor } }, std::move(callback));
}

void NetManager::RequestChangeSoul(int typeId, int isActor, int count, ActionCallback callback)
{
    Request(2487, { { "typeId", typeId }, { "isActor", isActor }, { "count", count } }, std::move(callback));
}

void NetManager::RequestChangePowerTeam(int type, ActionCallback callback)
{
    Request(2488, { { "type", type } }, std::move(callback));
}

void NetManager::RequestAbilityLevel(int isActor, int typeId, int pos)
{
    Request(6010, { { "isActor", isActor }, { "typeId", typeId }, { "pos", pos } });
}

void NetManager::RequestAbilityFlag(int isActor, int typeId)
{
    Request(6011, { { "isActor", isActor }, { "typeId", typeId } });
}

void NetManager::RequestGetAnimalHangUpAward(const std::vector<int>& actorID, ActionCallback callback)
{
    // The list is spread over numbered keys: 101 and 205 give Count 2, TypeId_0 101 and TypeId_1
    // 205. Numbering starts at 0, so the last key is Count minus one. An empty list still sends a
    // request, with Count 0, and duplicates are kept and counted.
    ActionParam param { { "Count", static_cast<int>(actorID.size()) } };
    for (size_t i = 0; i < actorID.size(); ++i) {
        param.Set("TypeId_" + std::to_string(i), actorID[i]);
    }
    Request(2801, param, ForReply(std::move(callback)));
}

// Items and bag

void NetManager::RequestDevideItems(const std::vector<DevideItemInfo>& infoList)
{
    using Info = DevideItemInfo;
    // Three lists run side by side and must keep the same order, as an entry is known only by its
    // place. A piece of equipment 501, once, and an item 30, five times, give "501,30", "1,5" and
    // "1,0". Filtering one list without the others would pair ids with the wrong counts.
    RequestQuietly(2307,
        { { "UIDOrItemIDList", Joined(infoList, ",", [](const Info& i) { return i.UIDOrItemID; }) },
            { "countList", Joined(infoList, ",", [](const Info& i) { return i.count; }) },
            { "typeList", Joined(infoList, ",", [](const Info& i) { return i.isEquip ? 1 : 0; }) } });
}

void NetManager::RequestUseCostItem(int itemId, int count, ActionCallback callback)
{
    // Has the same fields as RequestUseCostTypeItem; only the number tells the two apart.
    Request(12410, { { "itemId", itemId }, { "count", count } }, std::move(callback));
}

void NetManager::RequestUseCostTypeItem(int itemId, int count, ActionCallback callback)
{
    Request(2486, { { "itemId", itemId }, { "count", count } }, std::move(callback));
}

void NetManager::RequestOpenPackGrid(int targetGridNum, int type)
{
    Request(2308, { { "targetGridNum", targetGridNum }, { "targetType", type } });
}

// Equipment

void NetManager::RequestUpdataEquipList(int itemId, std::string_view equipStr, bool isActor, ActionCallback callback)
{
    constexpr int kBoards = 50000; // boards have a range of their own
    // The shift is added here, so callers pass the plain id: 12 goes out as 12 for an actor and as
    // 50012 for a board. A caller that added it too would shift twice.
    Request(2304, { { "typeID", isActor ? itemId : itemId + kBoards }, { "equipStr", equipStr } }, std::move(callback));
}

void NetManager::RequestUpDateEquipAttr(
    int keyId, int type, int washCostType, std::string_view washStr, int isGuiding, ActionCallback callback)
{
    Request(2305,
        { { "keyID", keyId }, { "actionType", type }, { "washCostType", washCostType }, { "washStr", washStr },
            { "isGuiding", isGuiding } },
        ForReply(std::move(callback)));
}

void NetManager::RequestUpDateEquipLock(std::string_view lockStr) { Request(2406, { { "lockStr", lockStr } }); }

void NetManager::RequestEquipBreak(int part, int equipUid)
{
    Request(2621, { { "part", part }, { "equipUid", equipUid } });
}

void NetManager::RequestEquipBreakNew(int typeId, std::string_view breakUidList, std::string_view uidList)
{
    // The last list travels as "costUidList", apart from the pieces in "breakUidList". Both go out
    // as the caller built them.
    Request(2685, { { "typeId", typeId }, { "breakUidList", breakUidList }, { "costUidList", uidList } });
}

void NetManager::RequestEquipPowerAdd(int newPower, int changePower)
{
    // Sent quietly, and both figures are the caller's own; neither is worked out or compared here.
    RequestQuietly(2632, { { "newPower", newPower }, { "changePower", changePower } });
}

// Gems

void NetManager::RequestUpdateGemWear(int equipUid, int wearType, int firstGemId, int secondGemId, int index)
{
    Request(2437,
        { { "equipUid", equipUid }, { "wearType", wearType }, { "firstGemId", firstGemId },
            { "secondGemId", secondGemId }, { "index", index } });
}

void NetManager::RequestEquipGemChange(int equipUId, int replaceEquipUId)
{
    Request(2479, { { "equipUid", equipUId }, { "replaceEquipUid", replaceEquipUId } });
}

void NetManager::RequestMakeGem(int itemId, int makeType, int uId)
{
    // This key is "equipUId" with a capital I, while 2437 and 2479 use "equipUid".
    Request(2438, { { "itemId", itemId }, { "makeType", makeType }, { "equipUId", uId } });
}

void NetManager::RequestGemWishChange(int wishType, int subType)
{
    Request(2440, { { "wishType", wishType }, { "subType", subType } });
}

// Magic stones and hero souls

void NetManager::SendPropMap(int mapid, std::string_view map1, std::string_view map2, std::string_view map3)
{
    Request(2180, { { "map_id", mapid }, { "map1", map1 }, { "map2", map2 }, { "map3", map3 } });
}

void NetManager::SendPropLevel(int propId, int type, ActionCallback callback)
{
    Request(2181, { { "propId", propId }, { "type", type } }, ForReply(std::move(callback)));
}

void NetManager::RequestMajor(int handleType, int id, int cost, int awardId, int awardcount, ActionCallback callback)
{
    // Cost stands before id here, the other way round than in the parameters. Each value goes with
    // its name, so take care to move them in pairs.
    Request(2706,
        { { "handleType", handleType }, { "cost", cost }, { "id", id }, { "awardId", awardId },
            { "awardCount", awardcount } },
        std::move(callback));
}
