/*
 * Runs the one shield of a battle, whose node GameManager keeps in _chaiQuanHuDun. PutUp makes or
 * moves it, and SetDecreaseCoe then sets its strength and size and starts its growth. OnFixedStep
 * turns a signed timer into the node's scale, and ShowOff uses the same timer to shrink the node
 * until it is destroyed. OnTriggerEnter weakens each passing weapon once.
 */
#include "battle/props/HuDun.h"

#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "core/player/UnitData.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/widget/Tween.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"

namespace {

constexpr float kAnimationTime = 0.7f;
constexpr float kFullSize = GameDefines::WorldSizeCoe * 1.3f;

}

Maybe<Node> HuDun::Against(const Node& animal)
{
    const Ref<Node>& shield = GameManager::Instance()->_chaiQuanHuDun;
    // An animal on any layer but "Left" counts as one of the right side. A shield on the animal's
    // own stone layer doesn't stand in its way.
    const int own = Layers::Number(animal.Layer() == Layers::Number("Left") ? "LeftStone" : "RightStone");
    return shield && shield->Layer() != own ? shield.Get() : nullptr;
}

HuDun& HuDun::PutUp(Vec2 place, float angle, int layer, Maybe<AnimalATKAndDamage> attacker)
{
    Ref<Node>& node = GameManager::Instance()->_chaiQuanHuDun;
    if (!node) {
        node = *ResourceManager::Instance().GetResource<Node>("Prefabs/DunPai", true);
        // Starts at nothing, so it isn't seen at the prefab's size before it grows.
        node->SetScale(0);
    }
    node->SetWorldPose(place, angle);
    node->SetLayer(layer);
    HuDun& shield = node->GetOrAdd<HuDun>();
    shield.attacker = attacker ? &attacker->GetNode() : nullptr;

    // Outside PvP the local player counts as the left side. One child is the look for the owner,
    // the other for the opponent.
    const bool localLeft = !GameConfige::_isPVP() || GameManager::IsLocalLeft();
    const bool own = layer == Layers::Number(localLeft ? "LeftStone" : "RightStone");
    node->Child(0)->SetActive(own);
    node->Child(1)->SetActive(!own);
    return shield;
}

void HuDun::SetDecreaseCoe(float rate)
{
    decreaseCoe = rate;
    const Ref<Node> thrower = GameManager::Instance()->_lastAttacker;
    const Maybe<ATKAndDamage> animal = thrower ? thrower->Get<ATKAndDamage>() : nullptr;
    if (rate < 1) {
        // The component outlives a move of the shield, so a larger size from before has to be
        // undone.
        sizeRate = 1;
    } else if (animal && animal->Stars > 0 && animal->GetObjRealID() > GameDefines::_infiniteID
        && Animals::Of(animal->GetObjTypeID(false)) == Species::Shiba) {
        // An ability value of 0.2 makes the shield 1.2 times its usual size.
        sizeRate = 1
            + UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(Species::Shiba), animal->Stars, 0);
    }
    ShowOn();
}

// Both directions share one timer, so either call replaces the other's run.
void HuDun::ShowOn() { animationTimer = kAnimationTime; }
void HuDun::ShowOff() { animationTimer = -kAnimationTime; }

void HuDun::OnFirstFrame()
{
    if (const Maybe<TweenScale> tween = GetNode().Get<TweenScale>()) {
        tween->PlayForward();
    }
    for (const Ref<ParticleSystem>& particles : GetNode().AllBelow<ParticleSystem>(false)) {
        particles->Play(false);
    }
}

void HuDun::OnFixedStep()
{
    if (animationTimer > 0) {
        // Clamped to 0, so the last step gives exactly the full size; at 0.35 of 0.7 seconds it is
        // half of it.
        animationTimer = std::max(animationTimer - Clock::FixedStep(), 0.f);
        GetNode().SetScale((1 - animationTimer / kAnimationTime) * kFullSize * sizeRate);
    } else if (animationTimer < 0) {
        // The clamp also makes the comparison with 0 below exact, and that is what ends the node.
        animationTimer = std::min(animationTimer + Clock::FixedStep(), 0.f);
        GetNode().SetScale(-animationTimer / kAnimationTime * kFullSize);
        if (animationTimer == 0) {
            GetNode().Destroy();
        }
    }
}

void HuDun::OnTriggerEnter(const Contact& contact)
{
    constexpr float kSmaller = 0.6f;
    constexpr int kSparks = 195, kClang = 87; // effect, sound
    const Maybe<Weapon> weapon = contact.other ? contact.other->GetNode().Get<Weapon>() : nullptr;
    if (!weapon) {
        return;
    }
    if (decreaseCoe >= 1) {
        weapon->HuDunAttacker = attacker; // another weapon that came of one doesn't know it yet
    }
    // Stores this shield and looks at the former value: a weapon that enters the same shield again
    // is not made smaller or weaker a second time.
    if (std::exchange(weapon->passedHuDun, GetNode()) == &GetNode()) {
        return;
    }
    if (decreaseCoe < 1) {
        // A coefficient of 0.2 leaves 0.8 of the damage. From 1 on this would leave nothing or
        // less, so `attacker` is handed over instead.
        weapon->SetBase伤害倍数(1 - decreaseCoe);
    }
    weapon->GetNode().SetScale(weapon->GetNode().Scale() * kSmaller);
    ParticleManager::Instance().CreateParticleEffect(GetNode(), kSparks, false, false, true);
    AudioManager::Instance().play(kClang);
}
