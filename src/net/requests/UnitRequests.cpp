#include "net/requests/UnitRequests.h"

#include "net/requests/Request.h"

// Units

void UnitRequests::RequestLevelUpObj(int isActor, int typeID, ActionCallback callback)
{
    Request(2131, { { "is_actor", isActor }, { "type_id", typeID } }, std::move(callback));
}

void UnitRequests::RequestQuickLevelUpObj(int isActor, int typeID)
{
    Request(2157, { { "is_actor", isActor }, { "type_id", typeID } });
}

void UnitRequests::RequestUpStar(int typeID, bool isActor)
{
    Request(2186, { { "typeID", typeID }, { "isActor", isActor } });
}

void UnitRequests::RequestGetStarUpAward() { Request(2187); }

void UnitRequests::RequestDevideObj(
    std::string_view keyID, int typeID, int isActor, int costType, ActionCallback callback)
{
    Request(2141, { { "key_id", keyID }, { "is_actor", isActor }, { "type_id", typeID }, { "cost_type", costType } },
        std::move(callback));
}

void UnitRequests::RequestObjChange(int typeId, int isActor, ActionCallback callback)
{
    Request(2189, { { "typeid", typeId }, { "isActor", isActor } }, std::move(callback));
}

void UnitRequests::RequestHeroDevide(int typeId, int isActor, ActionCallback callback)
{
    Request(2190, { { "typeid", typeId }, { "isActor", isActor } }, std::move(callback));
}

void UnitRequests::RequestChangeSoul(int typeId, int isActor, int count, ActionCallback callback)
{
    Request(2487, { { "typeId", typeId }, { "isActor", isActor }, { "count", count } }, std::move(callback));
}

void UnitRequests::RequestChangePowerTeam(int type, ActionCallback callback)
{
    Request(2488, { { "type", type } }, std::move(callback));
}

void UnitRequests::RequestAbilityLevel(int isActor, int typeId, int pos)
{
    Request(6010, { { "isActor", isActor }, { "typeId", typeId }, { "pos", pos } });
}

void UnitRequests::RequestAbilityFlag(int isActor, int typeId)
{
    Request(6011, { { "isActor", isActor }, { "typeId", typeId } });
}

void UnitRequests::RequestGetAnimalHangUpAward(const std::vector<int>& actorID, ActionCallback callback)
{
    ActionParam param { { "Count", static_cast<int>(actorID.size()) } };
    for (size_t i = 0; i < actorID.size(); ++i) {
        param.Set("TypeId_" + std::to_string(i), actorID[i]);
    }
    Request(2801, param, std::move(callback));
}

// Items and bag

void UnitRequests::RequestDevideItems(const std::vector<DevideItemInfo>& infoList)
{
    using Info = DevideItemInfo;
    RequestQuietly(2307,
        { { "UIDOrItemIDList", Joined(infoList, ",", [](const Info& i) { return i.UIDOrItemID; }) },
            { "countList", Joined(infoList, ",", [](const Info& i) { return i.count; }) },
            { "typeList", Joined(infoList, ",", [](const Info& i) { return i.isEquip ? 1 : 0; }) } });
}

void UnitRequests::RequestUseCostItem(int itemId, int count, ActionCallback callback)
{
    Request(12410, { { "itemId", itemId }, { "count", count } }, std::move(callback));
}

void UnitRequests::RequestUseCostTypeItem(int itemId, int count, ActionCallback callback)
{
    Request(2486, { { "itemId", itemId }, { "count", count } }, std::move(callback));
}

void UnitRequests::RequestOpenPackGrid(int targetGridNum, int type)
{
    Request(2308, { { "targetGridNum", targetGridNum }, { "targetType", type } });
}

// Equipment

void UnitRequests::RequestUpdataEquipList(int itemId, std::string_view equipStr, bool isActor, ActionCallback callback)
{
    constexpr int kBoards = 50000; // boards have a range of their own
    Request(2304, { { "typeID", isActor ? itemId : itemId + kBoards }, { "equipStr", equipStr } }, std::move(callback));
}

void UnitRequests::RequestUpDateEquipAttr(
    int keyId, int type, int washCostType, std::string_view washStr, int isGuiding, ActionCallback callback)
{
    Request(2305,
        { { "keyID", keyId }, { "actionType", type }, { "washCostType", washCostType }, { "washStr", washStr },
            { "isGuiding", isGuiding } },
        ForReply(std::move(callback)));
}

void UnitRequests::RequestUpDateEquipLock(std::string_view lockStr) { Request(2406, { { "lockStr", lockStr } }); }

void UnitRequests::RequestEquipBreak(int part, int equipUid)
{
    Request(2621, { { "part", part }, { "equipUid", equipUid } });
}

void UnitRequests::RequestEquipBreakNew(int typeId, std::string_view breakUidList, std::string_view uidList)
{
    Request(2685, { { "typeId", typeId }, { "breakUidList", breakUidList }, { "costUidList", uidList } });
}

void UnitRequests::RequestEquipPowerAdd(int newPower, int changePower)
{
    Request(2632, { { "newPower", newPower }, { "changePower", changePower } });
}

// Gems

void UnitRequests::RequestUpdateGemWear(int equipUid, int wearType, int firstGemId, int secondGemId, int index)
{
    Request(2437,
        { { "equipUid", equipUid }, { "wearType", wearType }, { "firstGemId", firstGemId },
            { "secondGemId", secondGemId }, { "index", index } });
}

void UnitRequests::RequestEquipGemChange(int equipUId, int replaceEquipUId)
{
    Request(2479, { { "equipUid", equipUId }, { "replaceEquipUid", replaceEquipUId } });
}

void UnitRequests::RequestMakeGem(int itemId, int makeType, int uId)
{
    Request(2438, { { "itemId", itemId }, { "makeType", makeType }, { "equipUId", uId } });
}

void UnitRequests::RequestGemWishChange(int wishType, int subType)
{
    Request(2440, { { "wishType", wishType }, { "subType", subType } });
}

// Magic stones and hero souls

void UnitRequests::SendPropMap(int mapid, std::string_view map1, std::string_view map2, std::string_view map3)
{
    Request(2180, { { "map_id", mapid }, { "map1", map1 }, { "map2", map2 }, { "map3", map3 } });
}

void UnitRequests::SendPropLevel(int propId, int type, ActionCallback callback)
{
    Request(2181, { { "propId", propId }, { "type", type } }, std::move(callback));
}

void UnitRequests::RequestMajor(int handleType, int id, int cost, int awardId, int awardcount, ActionCallback callback)
{
    Request(2706,
        { { "handleType", handleType }, { "cost", cost }, { "id", id }, { "awardId", awardId },
            { "awardCount", awardcount } },
        std::move(callback));
}
