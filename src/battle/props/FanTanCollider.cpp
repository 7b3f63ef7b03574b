/*
 * Passes a weapon's touch on as a hit on _animalCollision, then switches its own node off, so it
 * works once per activation.
 */
#include "battle/props/FanTanCollider.h"

#include "battle/weapons/Weapon.h"

void FanTanCollider::OnTriggerEnter(const Contact& contact)
{
    const Maybe<Weapon> weapon = contact.other ? contact.other->GetNode().Get<Weapon>() : nullptr;
    if (!weapon || !GetNode().Active()) {
        return;
    }
    Contact touch;
    // The roles are turned round, because the weapon's handler expects itself as self.
    touch.self = contact.other;
    touch.other = _animalCollision;
    weapon->OnTriggerEnter(touch);
    GetNode().SetActive(false);
}
