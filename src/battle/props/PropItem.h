#pragma once

#include "battle/props/PropType.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"

/// A field prop. The weapon that touches one takes it, and the others vanish.
class PropItem : public Component, public ContactListener {
public:
    void OnTriggerEnter(const Contact& contact) override;
    void OnDestroy() override { EndEffect(); }

    PropType type = PropType::治疗;
    int level = 1;
    int cur_eff_id = 0; // of its particles

private:
    void Vanish();
    void EndEffect();
};
