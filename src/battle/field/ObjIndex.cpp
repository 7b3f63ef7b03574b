#include "battle/field/ObjIndex.h"

#include "battle/flow/GameManager.h"

void ObjIndex::OnCreate()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->allObjIndexList_.push_back(this);
    }
}

void ObjIndex::OnDestroy()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        std::erase(battle->allObjIndexList_, Ref<ObjIndex>(this));
    }
}
