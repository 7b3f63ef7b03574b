/*
 * Chains the tiger's claws in a linked list and wakes sleepers by kills. OnFly1 makes the copies
 * and Append hangs each at the end, hidden but for the first. takeDamage strikes the parts within
 * a radius and, after a kill, passes the claw's layer down the chain through SetCanAttack.
 */
#include "battle/weapons/animals/LaoHuWeapon.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"

void LaoHuWeapon::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    auto& claw = static_cast<LaoHuWeapon&>(target);
    claw.NextWeapon = NextWeapon;
    claw._isActive = _isActive;
}

void LaoHuWeapon::OnFly1()
{
    constexpr int kFollowers = 8;
    Weapon::OnFly1();
    _isActive = true;
    MultipleShot(0.05f, kFollowers, [this](Weapon& copy, int i) {
        if (i == 0) {
            CheckShiZiUpStarAbility();
        }
        Append(static_cast<LaoHuWeapon&>(copy), i == 0);
    });
}

void LaoHuWeapon::Append(LaoHuWeapon& claw, bool awake)
{
    // CopyWeapon hands on this claw's link; kept in a copy, it could bend the chain into a ring,
    // and the loop below would not end.
    claw.NextWeapon = nullptr;
    claw._isActive = awake;
    if (!awake) {
        claw.Hide();
    }
    LaoHuWeapon* last = this;
    while (last->NextWeapon) {
        last = last->NextWeapon.Get();
    }
    last->NextWeapon = claw;
}

void LaoHuWeapon::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (!IsRetired()) {
        FaceAhead();
    }
}

void LaoHuWeapon::takeDamage(ATKAndDamage& enemy)
{
    // Returns before Hide, so the dead do not use up the claw.
    if (enemy.Hp <= 0) {
        return;
    }
    const bool pounces = enemy.Hp < enemy.InitialHp && IsStarredHero(Species::Tiger);
    if (pounces) {
        Flash(kStarHitEffect);
    }
    bool killed = false;
    ForEachWithin(Enlarged(BombRadius), [&](ATKAndDamage& part) {
        std::vector<DamageInfo> infos = GetDamageInfoList(part);
        Amplify(infos, enemy, pounces ? StarValue(Species::Tiger, 0) : 0);
        TellEnemyDecreaseHP(std::move(infos), part);
        // However many parts die in one blast, the single flag wakes one more claw.
        killed |= part.Hp <= 0;
    });
    if (killed && NextWeapon) {
        NextWeapon->SetCanAttack(GetNode().Layer());
    }
    Hide();
}

void LaoHuWeapon::SetCanAttack(int layer)
{
    if (_isActive) {
        if (NextWeapon) {
            NextWeapon->SetCanAttack(layer);
        }
        return;
    }
    _isActive = true;
    GetNode().SetLayer(layer, true);
    Battle().SetCurrentWeapon(GetNode());
    _damageList.clear();
    CheckShiZiUpStarAbility();
}
