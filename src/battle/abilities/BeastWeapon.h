#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"

#include <array>

class DataWeapons;

/// The shot of a beast. It flies by physics for its planned time, then homes, and touches nothing but its target.
class BeastWeapon : public Component, public ContactListener {
public:
    using Damages = std::array<float, 3>; // against animals and all else, boards and knots, ropes

    /// A shot of the side's main beast becomes the battle's current weapon.
    static void Launch(bool bLeft, Vec2 start, ATKAndDamage& target, bool normalAttack, int weaponIndex);

    float GetSpeed(const DataWeapons& weapondata) const;
    /// `typeId`: the beast, for a skill; otherwise 0.
    void Init(bool bLeft, const Damages& damage, int star, ATKAndDamage& target, const DataWeapons& weapondata,
        int weaponIndex, bool normalAttack, float flyTime, int typeId);
    void OnFlyParticle();
    static float GetS曲线系数(bool bleftAttack);
    /// Where it applies, the curve is part of the answer and becomes 1.
    float Get防被秒系数(float& curve) const;
    static float getDamageByType(const Damages& damage, const ATKAndDamage& atk);
    void DealSkill(
        ATKAndDamage& target, float damage, bool bHuDun, int skillType, int extraBuff, int turns, float addBuffRate);
    virtual void OnHit();

    void OnFixedStep() override;
    void OnFrame() override;
    void OnDestroy() override { EndFlyParticle(); }
    void OnTriggerEnter(const Contact& contact) override;

private:
    void UpdateTrack();
    void UpdateTrail();
    void EndFlyParticle();
    void Strike(ATKAndDamage& hit);
    void Hurt(ATKAndDamage& target, float damage) const;

    Damages _damage {};
    Ref<Node> _target;
    Maybe<const DataWeapons> weaponData;
    Ref<ATKAndDamage> trackTarget;
    int beastTypeId = 0;
    float _trackTimer = -1; // seconds flown; -1 before the launch and after the hit
    bool bNormalAttack = false;
    bool _bLeft = false;
    Ref<Node> tTween_z, tTween_s; // the one turns, the other shifts: the picture swings out
    float _flyTime = 0, _flyTimer = 0;
    int _weaponIndex = 0;
    float desTimer = -1; // seconds left to live
    int _star = 0;
    std::vector<int> Fly_effects_id;
};
