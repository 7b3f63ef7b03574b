/*
 * Carries out the props that strike from above: rain, one bolt, a storm of bolts and a punishment
 * that falls later. For the last three, the prop's level is put on the weapon just while damage is
 * worked out, then set back to -1 so that later hits don't include it. Random picks start from
 * `TurnSeed`, which keeps them equal wherever the turn is played.
 */
#include "battle/props/WhenTaken.h"

#include "battle/Shorthand.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/props/PropStrength.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "battle/weapons/Weapon.h"
#include "battle/weapons/animals/LightningWeapons.h"
#include "engine/object/Layers.h"
#include "engine/object/StepSeconds.h"
#include "engine/object/World.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "ui/widgets/AnimalFaces.h"

namespace {

constexpr int kBoltEffect = 128, kStruckEffect = 201;

Routine Rumble()
{
    co_await Seconds(1);
    AudioManager::Instance().play(AudioFile::Ternip_Attack);
}

void Rain(Weapon& weapon, PropType prop, int level, int drops)
{
    // The victims are the side that is not to move, and the rain's node is chosen to match.
    const bool onLeft = !Battle().IsLeftToMove();
    const Maybe<Node> sky = World::Instance().Find(onLeft ? "BattleRoot/LiuXingHuoYu_L" : "BattleRoot/LiuXingHuoYu_R");
    if (!sky) {
        return;
    }
    const float weakest = PropStrength(prop, 0).value;
    LiuXingHuoYuParent& rain = sky->GetOrAdd<LiuXingHuoYuParent>();
    // Strength is passed relative to level 0: with values 20 and 30 the factor is 1.5. A base of 0
    // gives 1 instead of a division by zero.
    rain.OnShot(weakest > 0 ? PropStrength(prop, level).value / weakest : 1, weapon._attacker.Get(),
        prop == PropType::流星火雨, onLeft, false, drops);
    rain.Start(Rumble());
    AudioManager::Instance().play(AudioFile::Chilli_BeAttacked);
}

// Goes by the weapon's layer, not by whose turn it is. Callers use the result as the left flag
// when they gather victims, so each layer other than LeftStone means the left side.
bool FliesLeft(const Weapon& weapon) { return weapon.GetNode().Layer() != Layers::Number("LeftStone"); }

void KeepLiving(std::vector<Ref<AnimalATKAndDamage>>& animals, Maybe<AnimalATKAndDamage> animal)
{
    if (animal && animal->Hp > 0) {
        animals.push_back(*animal);
    }
}

// One bolt of the storm. The damage list is taken by value because the routine outlives the loop
// that starts it, and the target is tested again after each wait, as it may be gone or dead by
// then.
Routine delayWanLei(Ref<AnimalATKAndDamage> target, float delay, std::vector<DamageInfo> infos, float buffDamage)
{
    constexpr int kForGood = 10000;
    co_await StepSeconds(delay);
    if (target) {
        PartLists::Flash(*target, kBoltEffect);
    }
    co_await StepSeconds(0.2f);
    if (target && target->_face) {
        target->_face->SetUnderLightning();
    }
    co_await StepSeconds(0.3f);
    if (target && target->Hp > 0) {
        target->TakeDamage(infos, DamageType::雷电, true, false);
        PartLists::Flash(*target, kStruckEffect);
        Electrify(*target, buffDamage, kForGood);
    }
}

}

void WhenTaken::Meteors(Weapon& weapon, int level) { Rain(weapon, PropType::流星火雨, level, 6); }

void WhenTaken::Blizzard(Weapon& weapon, int level)
{
    const bool showpiece = GameConfige::stageID == GameDefines::PeakFightStageId;
    level = showpiece ? 10 : level;
    Rain(weapon, PropType::暴雪, level, ToInt(PropStrength(PropType::暴雪, level).extra));
    // Must follow `Rain`, which still reads the weapon's attacker.
    if (showpiece) {
        weapon.GetNode().Destroy();
    }
}

/// On whoever threw last.
void WhenTaken::Lightning(Weapon& weapon, int level)
{
    std::vector<Ref<AnimalATKAndDamage>> living;
    for (const Ref<Node>& node : Battle().Animals(FliesLeft(weapon))) {
        KeepLiving(living, node ? node->Get<AnimalATKAndDamage>() : nullptr);
    }
    if (living.empty()) {
        return;
    }
    // The attacker of the turn before is looked for among the living only. If it has died or isn't
    // on this side, the seed picks instead: seed 7 with three living animals gives index 1.
    const auto last = std::ranges::find_if(
        living, [](const Ref<AnimalATKAndDamage>& animal) { return Battle()._lastLastAttacker == &animal->GetNode(); });
    AnimalATKAndDamage& target
        = last != living.end() ? **last : *living[static_cast<size_t>(TurnSeed()) % living.size()];
    CameraManager::Instance().SetLookAtPos(target.GetBodyTrans());
    // `GetDamageInfoList` has to run between these two assignments.
    weapon.eat_leidian = level;
    target.TakeLeiDianDamage(weapon.GetDamageInfoList(target));
    weapon.eat_leidian = -1;
    PartLists::Flash(target, kStruckEffect);
}

void WhenTaken::Thunderstorm(Weapon& weapon, int level)
{
    constexpr int kStrikes = 6;
    constexpr float kSpacing = 0.1f; // seconds
    std::vector<Ref<AnimalATKAndDamage>> living;
    for (const Ref<ATKAndDamage>& part : Battle().Parts(FliesLeft(weapon))) {
        KeepLiving(living, dynamic_cast<AnimalATKAndDamage*>(part.Get()));
    }
    SeededRandom random(TurnSeed());
    weapon.eat_wanLei = level;
    // An animal can be drawn more than once, since nobody leaves the list. Damage is fixed here,
    // while the level is set; the routines only deliver it.
    for (int i = 0; i < kStrikes && !living.empty(); ++i) {
        AnimalATKAndDamage& target = *living[static_cast<size_t>(random.Next(0, static_cast<int>(living.size())))];
        const std::vector<DamageInfo> infos = weapon.GetDamageInfoList(target);
        // `extra` is a percentage of the strike: 200 damage with an `extra` of 15 leaves 30 as
        // lasting damage.
        const float lasting = target.GetDamageCount(infos) * PropStrength(PropType::万雷, level).extra * 0.01f;
        // Bolts start 0.1 seconds apart and hurt half a second after their start, so the sixth
        // does its damage at about 1 second.
        weapon.Start(delayWanLei(target, kSpacing * static_cast<float>(i), infos, lasting));
    }
    weapon.eat_wanLei = -1;
}

/// Every part learns what the strike would cost it; where it falls is decided a turn later.
void WhenTaken::Punishment(Weapon& weapon, int level)
{
    constexpr int kCloud = 224;
    Maybe<ATKAndDamage> strongest;
    weapon.eat_tianqian = level;
    for (const Ref<ATKAndDamage>& part : Battle().Parts(!Battle().IsLeftToMove())) {
        if (!part || part->Hp <= 0) {
            continue;
        }
        // The count grows with the level: 1 at level 0, 3 at level 2.
        part->AddContinueDamage({ ._buffType = BuffType::天谴,
                                    ._damage = weapon.DamageOn(*part),
                                    ._damageCounts = level + 1,
                                    ._waitTurns = 1 },
            false);
        // Only the living animal with the most Hp shows the cloud; on a tie the first one found
        // keeps it.
        if (part->Kind() == ObjType::Animal && (!strongest || part->Hp > strongest->Hp)) {
            strongest = part.Get();
        }
    }
    weapon.eat_tianqian = -1;
    if (strongest) {
        strongest->ShowParticelEffect(AnimalParticelType::天谴, kCloud, false);
    }
}
