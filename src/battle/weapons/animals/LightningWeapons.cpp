/*
 * Deals the hits of lightning weapons and the shocks that follow. takeDamage records the victim in
 * first_target, and OnHit shows the hit on it, so without a recorded victim only the trail ends.
 * The mouse's spark goes further: it picks a second animal before the hit, strikes it more weakly
 * afterwards, and with stars leaves both with a shock through Electrify.
 */
#include "battle/weapons/animals/LightningWeapons.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "services/ParticleManager.h"
#include "ui/widgets/AnimalFaces.h"

void Electrify(ATKAndDamage& target, float damage, int turns)
{
    std::vector<ContinueDamageInfo>& infos = target.GetContinueDamageInfoList();
    auto shock = std::ranges::find(infos, BuffType::感电, &ContinueDamageInfo::_buffType);
    if (shock == infos.end()) {
        // An insertion may move the list's storage, so the iterator that it returns replaces the
        // old one.
        shock = infos.insert(shock, { ._buffType = BuffType::感电 });
    }
    // The stronger damage stays, but the turns are renewed either way: 30 against a new 20 keeps
    // 30.
    shock->_damage = std::max<double>(shock->_damage, damage);
    shock->_damageCounts = turns;
    shock->_waitTurns = 1;
    if (target.Hp > 0) {
        target.CheckEff(BuffType::感电);
    }
}

void LightningWeapon::OnHit()
{
    EndTrail();
    if (first_target) {
        Shock(*first_target);
    }
}

void LightningWeapon::Shock(ATKAndDamage& target)
{
    ShowHitOn(target);
    if (auto* animal = dynamic_cast<AnimalATKAndDamage*>(&target); animal && animal->_face) {
        animal->_face->SetUnderLightning();
    }
}

// --- lamb

void MianYangWeapon::OnCollisionEnter(const Contact& contact)
{
    Weapon::OnCollisionEnter(contact);
    PassThrough(contact, { ObjType::Rope, ObjType::Knot });
}

void MianYangWeapon::takeDamage(ATKAndDamage& enemy)
{
    Weapon::takeDamage(enemy);
    first_target = enemy;
    Hide();
}

// --- mouse

void LaoShuWeapon::OnFly1()
{
    Weapon::OnFly1();
    if (IsStarred(Species::Mouse) && Attacker()->AttackTimes == 0) {
        MultipleShot(0.1f, ToInt(std::ceil(StarValue(Species::Mouse, 2))), [this](Weapon& copy, int) {
            CheckShiZiUpStarAbility();
            copy.SetBase伤害倍数(StarValue(Species::Mouse, 3));
            copy.randomIndex = 1;
        });
    }
}

void LaoShuWeapon::takeDamage(ATKAndDamage& enemy)
{
    constexpr float kSecondShare = 0.6f;
    const bool isAnimal = enemy.Kind() == ObjType::Animal;
    const Maybe<ATKAndDamage> other = isAnimal ? GetAnotherTarget(enemy) : nullptr;
    Weapon::takeDamage(enemy);
    first_target = enemy;
    // Anything but an animal ends here, before Hide: no lasting shock and no jump.
    if (!isAnimal) {
        return;
    }
    const float damage = DamageOn(enemy);
    CheckDianGan(enemy, damage);
    Hide();
    if (other) {
        OnHitOtherAnimal(enemy, *other);
        // Set after the first hit, so that only the second is cut to 0.6; the lasting shock on it
        // still uses the first victim's damage.
        Set伤害系数(kSecondShare);
        other->TakeDamage(GetDamageInfoList(*other), _damageType, true, false);
        CheckDianGan(*other, damage);
    }
}

Maybe<ATKAndDamage> LaoShuWeapon::GetAnotherTarget(const ATKAndDamage& enemy) const
{
    ATKList others;
    for (const Ref<Node>& node : Battle().GetSameGroupAnimalList(enemy.GetNode())) {
        const Maybe<ATKAndDamage> animal = PartLists::PartOf(node);
        if (animal && animal.Get() != &enemy && animal->Hp > 0 && !IsWaitingInBalloon(*node)) {
            others.push_back(*animal);
        }
    }
    // With a draw of 4 and three others, randomIndex 0 takes 4 % 3 = 1 and a follower with
    // randomIndex 1 takes 5 % 3 = 2. The empty test also keeps the modulo from dividing by zero.
    return others.empty() ? nullptr : others[static_cast<size_t>(TurnDraw() + randomIndex) % others.size()].Get();
}

void LaoShuWeapon::CheckDianGan(ATKAndDamage& target, float damage)
{
    if (IsStarred(Species::Mouse)) {
        Electrify(target, StarValue(Species::Mouse, 0) * damage, ToInt(StarValue(Species::Mouse, 1)));
    }
}

void LaoShuWeapon::OnHitOtherAnimal(ATKAndDamage& first, ATKAndDamage& other)
{
    constexpr int kArc = 129;
    const Vec2 from = first.GetBodyTrans().WorldPosition();
    const Vec2 way = other.GetBodyTrans().WorldPosition() - from;
    // The arc sits halfway, turned and stretched to span both: from (0, 0) to (3, 4) its centre is
    // (1.5, 2) and its length 5.
    const Maybe<Node> arc = ParticleManager::Instance().CreateParticleEffect(
        from + way / 2, std::atan2(way.y, way.x) * kDegrees, kArc, false, true, false);
    if (const Maybe<Node> bolt = arc ? arc->Find("offset/p_0") : nullptr) {
        bolt->SetScale({ way.Length(), 1 });
    }
    Shock(other);
}
