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

// Items and bag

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

void UnitRequests::RequestEquipBreak(int part, int equipUid)
{
    Request(2621, { { "part", part }, { "equipUid", equipUid } });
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
