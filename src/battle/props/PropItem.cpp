/*
 * Gives a touched prop to the weapon and makes every listed prop vanish. A vanished one is hidden
 * and loses its particles and its type at once, while its node lives on for some seconds.
 */
#include "battle/props/PropItem.h"

#include "battle/flow/GameManager.h"
#include "battle/props/FieldProps.h"
#include "battle/weapons/Weapon.h"
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "services/ParticleManager.h"

void PropItem::OnTriggerEnter(const Contact& contact)
{
    const Maybe<Weapon> weapon = contact.other ? contact.other->GetNode().Get<Weapon>() : nullptr;
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!weapon || !battle) {
        return;
    }
    // Before the loop, since Vanish sets `type` to Null.
    weapon->OnGetProp(type, true, level);
    for (const Ref<Node>& prop : std::exchange(battle->Props().CurrentPropList, {})) {
        if (const Maybe<PropItem> item = prop ? prop->Get<PropItem>() : nullptr) {
            item->Vanish();
        }
    }
}

void PropItem::Vanish()
{
    constexpr float kRest = 8;
    GetNode().SetLayer(Layers::Number("CannotSee"), true);
    EndEffect();
    type = PropType::Null;
    World::Instance().DestroyAfter(GetNode(), kRest);
}

void PropItem::EndEffect()
{
    // Set to 0 at once, so OnDestroy after Vanish doesn't end the effect twice.
    if (const int effect = std::exchange(cur_eff_id, 0); effect != 0) {
        ParticleManager::Instance().EndParticleEffect(effect);
    }
}
