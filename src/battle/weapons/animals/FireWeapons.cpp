/*
 * Handles the weapons made of fire. They are turned after the base step, and only while not
 * retired. The dragon's fire goes its own way on a touch: OnTriggerEnter filters the contact,
 * Explode hits within a radius and hides the weapon, and takeDamage leaves a lasting burn on a
 * survivor.
 */
#include "battle/weapons/animals/FireWeapons.h"

#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "services/AudioManager.h"

void HuoQiu::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (!IsRetired() && GetNode().Angle() != 0) {
        GetNode().SetAngle(0);
    }
}

// --- fox

void HuoDan::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (!IsRetired()) {
        FaceAhead();
    }
}

float HuoDan::Get伤害增幅(ATKAndDamage& enemyATK)
{
    const Maybe<AnimalATKAndDamage> fox = Attacker();
    return Weapon::Get伤害增幅(enemyATK) + (fox ? UpStarAbilityManager::Instance().CheckHuLiDamage(enemyATK, *fox) : 0);
}

// --- dragon

void LongBaoBaoWeapon::OnFlyParticle()
{
    Weapon::OnFlyParticle();
    ShowChild("particle_trail_fire_big", true);
}

void LongBaoBaoWeapon::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (!IsRetired()) {
        FaceAhead();
    }
}

void LongBaoBaoWeapon::OnTriggerEnter(const Contact& contact)
{
    constexpr int kOnChild = 225, kOnPart = 226;
    Weapon::OnTriggerEnter(contact);
    const Maybe<ATKAndDamage> part = contact.other ? PartOf(*contact.other) : nullptr;
    if (part && !HasHurt(*part) && TakesContacts() && !IsHidden() && !BeRebounding() && !IsRebound(part->GetNode())) {
        // A collider on the part's own node picks kOnPart, one on another node kOnChild.
        Explode(&part->GetNode() == &contact.other->GetNode() ? kOnPart : kOnChild);
    }
}

void LongBaoBaoWeapon::Explode(int starEffect)
{
    constexpr float damageRange = 0.57f;
    constexpr int kFireball = 106;
    HitWithin(Enlarged(IsStarredHero(Species::Dragon) ? StarValue(Species::Dragon, 0) : damageRange));
    Flash(kFireball);
    AudioManager::Instance().play(kBangSound);
    if (IsStarred(Species::Dragon)) {
        // Every three stars move on to the next effect: 6 stars on kOnChild give 225 + 6 / 3 =
        // 227.
        Flash(starEffect + Attacker()->Stars / 3);
    }
    Hide();
}

void LongBaoBaoWeapon::takeDamage(ATKAndDamage& enemy)
{
    std::vector<DamageInfo> infos = GetDamageInfoList(enemy);
    TellEnemyDecreaseHP(infos, enemy);
    // The dead get no burn, and a target that burns already keeps its old one, so burns do not
    // pile up.
    if (enemy.Hp <= 0 || GameManager::IsObjGetBuff(enemy.GetNode(), BuffType::龙宝宝武器)) {
        return;
    }
    // Halved only after the hit was dealt from this list, so the burn works with half the damage
    // and the hit with all of it.
    for (DamageInfo& info : infos) {
        info.乘以各系数后的伤害 /= 2;
    }
    enemy.AddContinueDamage({ ._buffType = BuffType::龙宝宝武器,
                                ._damage = enemy.GetDamageCount(infos),
                                ._damageCounts = std::numeric_limits<int>::max(),
                                ._waitTurns = 1 },
        false);
    enemy.CheckEff(BuffType::龙宝宝武器);
}

void LongBaoBaoWeapon::OnHit()
{
    if (!IsStarred(Species::Dragon)) {
        Weapon::OnHit();
    }
}
