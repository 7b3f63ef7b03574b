/*
 * Each index enters itself in the list of the battle's formation builder when created and leaves
 * it when destroyed; without a battle neither happens.
 */
#include "battle/field/ObjIndex.h"

#include "battle/flow/GameManager.h"
#include "battle/rigging/FormationBuilder.h"

void ObjIndex::OnCreate()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->Builder().allObjIndexList_.push_back(this);
    }
}

void ObjIndex::OnDestroy()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        std::erase(battle->Builder().allObjIndexList_, Ref<ObjIndex>(this));
    }
}
