#pragma once

#include "engine/physics/Collider.h"

/// A trigger round an animal: the first weapon that enters counts as having touched the animal's body.
class FanTanCollider : public Component, public ContactListener {
public:
    void Init(Collider& bodyCollision) { _animalCollision = bodyCollision; }

    void Describe(Settings& settings) override { settings("body", _animalCollision); }
    void OnTriggerEnter(const Contact& contact) override;

private:
    Ref<Collider> _animalCollision;
};
