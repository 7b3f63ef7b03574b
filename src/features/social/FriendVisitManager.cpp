/*
 * Looks up and changes the state of the visited yard, which is static and shared by all callers.
 * Without a yard, lookups find nothing and removals do nothing.
 */
#include "features/social/FriendVisitManager.h"

#include "core/player/PetRecords.h"
#include "core/player/UnitData.h"
#include "net/ActionParam.h"

Maybe<const ActorTempData> FriendVisitManager::GetActorTypeData(int typeId)
{
    if (!friendInteractionInfo) {
        return nullptr;
    }
    const std::vector<ActorTempData>& animals = friendInteractionInfo->actorList;
    const auto found = std::ranges::find(animals, typeId, &ActorTempData::typeId);
    // Points into the yard's own list, so the result mustn't be kept once that list changes or the
    // yard is replaced.
    return found == animals.end() ? nullptr : &*found;
}

// Heroes stand in the same list as the other animals, with their type id raised by `kHeroOffset`.
bool FriendVisitManager::IshaveHeroType(int typeId) { return GetActorTypeData(typeId + kHeroOffset) != nullptr; }

void FriendVisitManager::AddPetHealthLog(const std::vector<ActionResult>& entries)
{
    for (const ActionResult& entry : entries) {
        // Entries are appended in the order given; earlier ones stay, and repeats aren't filtered
        // out.
        petHealthLogList.push_back(MakePtr<PetHealthLogInfo>(PetHealthLogInfo { entry.Get<int>("actorId"),
            entry.Get<int>("healthState"), entry.Get<int>("subType"), entry.Get<DateTime>("changeTime") }));
    }
}

void FriendVisitManager::RemovePassivity(int actorId)
{
    if (!friendInteractionInfo) {
        return;
    }
    auto& wishes = friendInteractionInfo->passivityList;
    // The id is compared with the wish's `typeId`, and only the first match goes.
    const auto wish = std::ranges::find_if(wishes, [=](const auto& each) { return each->typeId == actorId; });
    if (wish != wishes.end()) {
        wishes.erase(wish);
    }
}
