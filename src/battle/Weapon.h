#pragma once

#include "battle/DamageInfo.h"
#include "battle/Forward.h"
#include "battle/PropType.h"
#include "engine/object/Node.h"

/// Something thrown. It flies by physics, hits field objects and takes field props on its way.
class Weapon : public Component {
public:
    /// Sets it up for a shot by `shotAnimal`; a rebound sends it back to `animalReboundFrom`.
    virtual void InitWeaponData(int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom,
        bool initParticle, bool playInitWeaponAudio);
    virtual void OnFly1();
    virtual void OnFlyParticle();
    virtual void CopyWeapon(Weapon& target);
    void SetBase伤害倍数(float factor);
    void OnGetProp(PropType type, bool bShowPropIcon, int level);
    void CheckRescueBuff(PropType type, bool bShowPropIcon, int level);

    int WeaponID = 0; // its row
    DamageType _damageType = DamageType::Null;
    Ref<Node> _attacker; // nobody: no animal shot it
    Ref<Node> _animal_reboundFrom; // at whom a rebound aims
    int MianYangEffId = 0;
    float reboundTimer = 0; // no contact counts until it is 0
};
