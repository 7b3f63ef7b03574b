/*
 * Turns a weapon back when it meets an animal with a rebound buff. IsRebound finds that animal,
 * DoRebound swaps the weapon's side, gives it a new direction and clears its hits, and
 * CancelRebound uses up the buff. _animal_reboundFrom remembers who sent it back last, so the next
 * rebound can aim at that animal. InstantiateHuDun is separate and puts up a HuDun in the weapon's
 * path.
 */
#include "app/GameRoot.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/props/HuDun.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/UnitSettings.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/battle/Aim.h"

namespace {

bool IsShield(BuffType buff) { return buff == BuffType::反弹 || buff == BuffType::乌龟反弹; }

float Sign(float value) { return value > 0 ? 1.f : value < 0 ? -1.f : 0.f; }

/// The weapon is the other side's from now on; a flash on the animal shows it.
void ChangeSides(Node& weapon, AnimalATKAndDamage& animal, bool turtle)
{
    constexpr int kFlash = 136, kTurtleFlash = 155, kHeroTurtleFlash = 166; // the next effect is the other side's
    const bool hero = animal.GetObjRealID() > GameDefines::_infiniteID;
    const bool fromLeft = weapon.Layer() == Layers::Number("LeftStone");
    if (fromLeft || weapon.Layer() == Layers::Number("RightStone")) {
        // The odd step marks a weapon from the left: a hero turtle gives 166 + 1 = 167, a plain
        // shield against one from the right gives 136.
        const int effect = (turtle ? (hero ? kHeroTurtleFlash : kTurtleFlash) : kFlash) + (fromLeft ? 1 : 0);
        ParticleManager::Instance().CreateParticleEffect(animal.GetBodyTrans(), effect, true, false, true);
    }
    weapon.SetLayer(Layers::Number(fromLeft ? "RightStone" : "LeftStone"), true);
}

}

/// The animal that sends back what touches this.
Maybe<AnimalATKAndDamage> Weapon::IsRebound(const Node& obj)
{
    const Maybe<AnimalATKAndDamage> own = obj.Get<AnimalATKAndDamage>();
    const Maybe<Node> parent = obj.Parent();
    // The touched node may be the animal itself or its body, whose parent is the animal.
    const Maybe<AnimalATKAndDamage> animal = own ? own : parent ? parent->Get<AnimalATKAndDamage>() : nullptr;
    const bool rebounds = animal
        && (GameManager::IsObjGetBuff(animal->GetNode(), BuffType::反弹)
            || GameManager::IsObjGetBuff(animal->GetNode(), BuffType::乌龟反弹));
    return rebounds ? animal : nullptr;
}

void Weapon::DoRebound(AnimalATKAndDamage& animal)
{
    const bool turtle = GameManager::IsObjGetBuff(animal.GetNode(), BuffType::乌龟反弹);
    ChangeSides(GetNode(), animal, turtle);
    const Maybe<ATKAndDamage> aim = _animal_reboundFrom ? _animal_reboundFrom->Get<ATKAndDamage>() : nullptr;
    const Maybe<Body> body = _Rigidbody2D();
    if (body) {
        // The first rebound sends it straight back; later ones aim at the animal that rebounded it
        // before.
        Vec2 direction = -body->Velocity().Normalized();
        if (aim) {
            direction = Util::RoundedDir(Util::GetReboundDir(*this, animal.GetNode(), *_animal_reboundFrom));
            // If that animal has fallen, only the side is kept and the weapon goes up at a slant:
            // (-0.8, 0.6) becomes (-1, 1).
            direction = aim->Hp > 0 ? direction : Vec2 { Sign(direction.x), 1 };
        }
        GameRoot::AddVelocity(*body, direction * velocityCOE());
    }
    CameraManager::Instance()._lockWeaponFlyCam = false;
    desTimer = TimeAfterRebound();
    // Emptied so the new flight starts without hits; Home also needs an empty list to report a
    // near touch.
    _damageList.clear();
    // Must follow the aiming above, which still needs the previous animal.
    _animal_reboundFrom = animal.GetNode();
    // Only the first rebound sets the damage multiplier or the turtle; later ones leave them as
    // they are. Of several matching buffs the last sets the multiplier.
    if (!_hasSetReboundATN) {
        _hasSetReboundATN = true;
        if (turtle) {
            WuGuiFanTanFrom = animal.GetNode();
        } else {
            for (const ContinueDamageInfo& info : animal.GetContinueDamageInfoList()) {
                if (info._buffType == BuffType::反弹 && info._damageCounts > 0) {
                    SetBase伤害倍数(static_cast<float>(info._damage));
                }
            }
        }
    }
    AudioManager::Instance().play(AudioFile::Potato_Cry);
    // Runs down in OnFixedStep.
    reboundTimer = 0.1f;
    ResetStateWhenRebound();
    if (chaofengTarget) {
        chaofengTarget = animal.GetNode();
    }
}

/// Uses it up, or one of several.
void Weapon::CancelRebound(AnimalATKAndDamage& animal)
{
    std::vector<ContinueDamageInfo>& infos = animal.GetContinueDamageInfoList();
    for (ContinueDamageInfo& info : infos) {
        // While a count is left, one is taken and the shields stay: a count of 2 covers two calls,
        // and the third clears the shields.
        if (info._buffType == BuffType::多次反弹 && info._damageCounts > 0) {
            --info._damageCounts;
            return;
        }
    }
    for (ContinueDamageInfo& info : infos) {
        // The counts go to 0 before CheckCancelBuff is called for both shields.
        info._damageCounts = IsShield(info._buffType) ? 0 : info._damageCounts;
    }
    animal.CheckCancelBuff(BuffType::乌龟反弹);
    animal.CheckCancelBuff(BuffType::反弹);
}

void Weapon::ResetStateWhenRebound()
{
    // Homing has to wait for the center again on the way back.
    bStartTrack = false;
    const Maybe<AnimalATKAndDamage> shooter = Attacker();
    if (!TrackTarget || !shooter) {
        return;
    }
    // A homing weapon swaps targets at each rebound: first the shooter's body, then the initial
    // target, then the shooter again. One that does not home loses its target and flies free.
    if (TrackTarget != initTrackTarget) {
        TrackTarget = initTrackTarget;
    } else {
        TrackTarget = Homes() ? &shooter->GetBodyTrans() : nullptr;
    }
}

void Weapon::InstantiateHuDun(float DecreaseCoe)
{
    const Maybe<Body> body = _Rigidbody2D();
    // Without a body it faces right, at angle 0; a velocity of (3, 3) turns it to 45 degrees.
    const Vec2 way = body ? body->Velocity() : Vec2 { 1, 0 };
    HuDun::PutUp({ GetWeaponCenterX(_attacker.Get(), *this), GetNode().WorldPosition().y },
        std::atan2(way.y, way.x) * kDegrees, GetNode().Layer(), Attacker())
        .SetDecreaseCoe(DecreaseCoe);
}
