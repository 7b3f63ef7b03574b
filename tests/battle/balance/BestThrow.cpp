/*
 * Finds for each animal of a side the direction in which a throw brings down the most for the
 * fewest throws. OfEach() first maps the colliders of the enemy's living parts to those parts. For
 * each animal that may throw, BestOf() then makes a trial weapon, follows its flight along 64 arcs
 * in small steps, rates the first part that each arc would hurt, and picks the arc that is good
 * together with its neighbours. The throws come back sorted, so a caller can take the first.
 */
#include "tests/battle/balance/BestThrow.h"

#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/weapons/WeaponClasses.h"
#include "engine/physics/Physics.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"

namespace {

using Targets = std::map<const Collider*, Ref<ATKAndDamage>>;

// All colliders below a node lead to the one part. If a collider is already in the map, emplace()
// keeps the earlier part.
void Add(Targets& targets, const Node& node, ATKAndDamage& part)
{
    for (const Ref<Collider>& collider : node.AllBelow<Collider>()) {
        targets.emplace(collider.Get(), part);
    }
}

/// The balloon that flies away soonest, and who hangs from it.
Targets NextBalloon()
{
    Maybe<BalloonATKAndDamage> next;
    // Entries of its path that a balloon has yet to pass: with 10 entries and 7 counted, 3 are
    // left. The smallest number is the most urgent, and on a tie the balloon found first stays.
    const auto stepsLeft
        = [](const BalloonATKAndDamage& balloon) { return balloon.PosChangeList.size() - balloon.PosChangeCounts; };
    for (const Ref<Node>& node : Battle().Balloons().All()) {
        const Maybe<BalloonATKAndDamage> balloon = BalloonATKAndDamage::GetComponent(node);
        const bool threatens = balloon && balloon->CanBeAttack() && balloon->Hp > 0 && balloon->connectAnimal;
        if (threatens && (!next || stepsLeft(*balloon) < stepsLeft(*next))) {
            next = balloon;
        }
    }
    Targets targets;
    if (next) {
        ATKAndDamage& animal = *next->connectAnimal->Get<ATKAndDamage>();
        // The balloon's colliders lead to the animal's part as well, so a hit on either is rated
        // by the animal's life.
        Add(targets, next->GetNode(), animal);
        Add(targets, animal.GetNode(), animal);
    }
    return targets;
}

/// Of that side; partners have their boss.
Targets TargetsOf(bool left)
{
    // The side matters only in the last case: balloons come first, then the boss of the partners'
    // mode, and only without either the parts of the side asked for.
    if (GameModes::Current().balloons) {
        return NextBalloon();
    }
    const Maybe<Node> boss = GameConfige::_gameType == GameType::P2VE ? P2VEBattleManager::Instance().Boss() : nullptr;
    Targets targets;
    for (const Ref<ATKAndDamage>& part : boss ? boss->AllBelow<ATKAndDamage>() : Battle().Parts(left)) {
        if (part && part->Hp > 0) {
            Add(targets, part->GetNode(), *part);
        }
    }
    return targets;
}

/// The first that the weapon hurts on the other half of its way.
Maybe<ATKAndDamage> FirstHurt(Weapon& weapon, const Targets& targets, Vec2 from, Vec2 direction)
{
    constexpr float kStep = 0.04f, kLongest = 4; // seconds of flight
    constexpr float kRadius = 0.1f; // about a weapon's
    const Rect field { { GameDefines::LeftBoard(), GameDefines::DownBoard() },
        { GameDefines::RightBoard(), GameDefines::UpBoard() } };
    const float middle = Weapon::GetWeaponCenterX(weapon._attacker.Get(), weapon);
    Vec2 velocity = direction * weapon.velocityCOE();
    for (float time = 0; time < kLongest && field.Contains(from); time += kStep) {
        const Vec2 to = from + velocity * kStep;
        // Multiplying by the direction makes one test do for both sides: with the middle at 0, a
        // left throw at x = 2 with direction 0.8 gives 1.6, and a right throw at -2 with -0.8
        // gives 1.6 too. Before the middle nothing is cast, so the thrower's own half can't stop
        // the flight.
        const bool isOver = (to.x - middle) * direction.x > 0;
        for (const Physics::Hit& hit : isOver ? Physics::Cast(from, to, kRadius) : std::vector<Physics::Hit>()) {
            const auto met = targets.find(hit.collider.Get());
            // Whatever is no target, or takes no damage from this weapon, is passed through and
            // the search goes on behind it.
            if (met != targets.end() && weapon.Get表内伤害(*met->second) > 0) {
                return met->second.Get();
            }
        }
        from = to;
        velocity.y += weapon.gravityWeapon() * kStep;
    }
    return nullptr;
}

/// Animals that fall with it, for each throw that it takes. What is begun should be finished.
float Worth(ATKAndDamage& part, Weapon& weapon)
{
    constexpr float kBegun = 1.5f;
    const auto falling = std::ranges::count_if(part._ChildrenList, [](const Ref<Node>& child) {
        const Maybe<AnimalATKAndDamage> hanging = child ? child->Get<AnimalATKAndDamage>() : nullptr;
        return hanging && hanging->Hp > 0;
    });
    // The lower bound of 1 keeps a weapon without damage from dividing by zero. A rope with 250 Hp
    // and a damage of 100 takes 3 throws; with two living animals on it that is worth 2 / 3, and 1
    // if it is already damaged. A part that is no animal and holds none is worth 0.
    const float throws = std::ceil(part.Hp / std::max(weapon.DamageOn(part), 1.f));
    return (part.Kind() == ObjType::Animal ? 1 : static_cast<float>(falling)) / std::max(1.f, throws)
        * (part.Hp < part.InitialHp ? kBegun : 1);
}

BestThrow BestOf(Node& animal, bool left, const Targets& targets)
{
    constexpr float kLowest = -30, kStep = 1.5f; // degrees; the highest arc tried is at 64
    constexpr float kUsual = 32; // where nothing can be hit
    AnimalATKAndDamage& thrower = *animal.Get<AnimalATKAndDamage>();
    const Vec2 from = thrower.GetBodyTrans().WorldPosition();
    // A real weapon, since speed, gravity and damage are asked of it. It has to be destroyed once
    // the arcs are rated, or it would stay in the battle.
    Weapon& trial = MakeWeapon(thrower, from);
    trial.InitWeaponData(thrower.WeaponID(), animal, animal, false, false);
    const auto aimAt = [&](float angle) { return Rotate({ 1, 0 }, angle) * Vec2 { left ? 1.f : -1.f, 1 }; };
    std::array<float, 64> worth {};
    // Index 0 is -30 degrees and each step adds 1.5. The first and last arcs serve only as
    // neighbours, so the choice lies between -28.5 and 63 degrees.
    for (size_t i = 0; i < worth.size(); ++i) {
        const Maybe<ATKAndDamage> part
            = FirstHurt(trial, targets, from, aimAt(kLowest + kStep * static_cast<float>(i)));
        worth[i] = part ? Worth(*part, trial) : 0;
    }
    trial.GetNode().Destroy();
    BestThrow best { animal, aimAt(kUsual), 0 };
    for (size_t i = 1; i + 1 < worth.size(); ++i) {
        // A single arc worth 1 between two of 0 gives 2, while three in a row worth 0.6 give 2.4
        // and win. The worth in the result is this sum, up to four times that of one arc.
        const float withNeighbours = worth[i - 1] + 2 * worth[i] + worth[i + 1]; // no hand is steady
        if (withNeighbours > best.worth) {
            best = { animal, aimAt(kLowest + kStep * static_cast<float>(i)), withNeighbours };
        }
    }
    return best;
}

}

std::vector<BestThrow> BestThrow::OfEach(bool left)
{
    const Targets targets = TargetsOf(!left);
    std::vector<BestThrow> throws;
    // Loops over a copy, so that the trial weapons made and destroyed meanwhile can't disturb it.
    for (const Ref<Node>& node : NodeList(Battle().Animals(left))) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && Battle().CanAniamlAttack(*node)
            && AttackManage::Instance().CheckNewbeeCanAttack(animal->GetObjIndex().posID)) {
            throws.push_back(BestOf(*node, left, targets));
        }
    }
    // Stable, so animals of equal worth keep the battle's order and a seeded fight repeats.
    std::ranges::stable_sort(throws, std::greater<>(), &BestThrow::worth);
    return throws;
}
