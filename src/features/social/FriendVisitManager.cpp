#include "features/social/FriendVisitManager.h"

#include "core/player/UnitData.h"

Maybe<const ActorTempData> FriendVisitManager::GetActorTypeData(int typeId)
{
    if (!friendInteractionInfo) {
        return nullptr;
    }
    const std::vector<ActorTempData>& animals = friendInteractionInfo->actorList;
    const auto found = std::ranges::find(animals, typeId, &ActorTempData::typeId);
    return found == animals.end() ? nullptr : &*found;
}

bool FriendVisitManager::IshaveHeroType(int typeId) { return GetActorTypeData(typeId + kHeroOffset) != nullptr; }
