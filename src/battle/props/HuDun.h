#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"

/// A shield over the middle of the field. The other side's weapons that pass it get smaller and weaker.
class HuDun : public Component, public ContactListener {
public:
    /// The one that stands in this animal's way.
    static Maybe<Node> Against(const Node& animal);
    /// The battle has only one: it is made, or moves here. `attacker`'s weapon, of this layer, has placed it.
    static HuDun& PutUp(Vec2 place, float angle, int layer, Maybe<AnimalATKAndDamage> attacker);

    /// Below 1: the share of its damage that a passing weapon loses. From 1 on `attacker`'s strength decides.
    float DecreaseCoe() const { return decreaseCoe; }
    /// It grows anew.
    void SetDecreaseCoe(float rate);
    void ShowOn();
    /// It shrinks and is gone.
    void ShowOff();

    void OnFirstFrame() override;
    void OnFixedStep() override;
    void OnTriggerEnter(const Contact& contact) override;

    Ref<Node> attacker; // whose weapon placed it

private:
    float decreaseCoe = 0.2f;
    float sizeRate = 1;
    float animationTimer = 0; // seconds left to grow; below 0: to shrink
};
