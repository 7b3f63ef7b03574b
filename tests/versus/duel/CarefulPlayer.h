/*
 * Chooses and makes one throw for the side whose move it is. Shoot gathers the colliders of the
 * other side's living parts, has BestOf try a fan of angles for each animal that can attack, and
 * then throws the best with a small random error. BestOf follows each arc by FirstMet and rates
 * what it meets by Worth. The trials use the one AttackManage that also makes the real throw, so
 * they change its attacker and weapon.
 */
#pragma once

#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "settings/GameConfige.h"

#include <random>

/// Plays as a person does who takes his time: tries each animal's arcs, and throws where the most will fall for the
/// fewest throws. His hand is a little unsteady.
class CarefulPlayer {
public:
    /// He misses by up to so many degrees to either side.
    explicit CarefulPlayer(int seed, float miss = 2)
        : _hand(static_cast<unsigned>(seed))
        , _miss(miss)
    {
    }

    // Throws nothing when no animal can attack. Otherwise he always throws, even if no arc meets a
    // target, because a worth of 0 still beats the -1 that a Throw starts with.
    void Shoot()
    {
        const bool left = Battle().IsLeftToMove();
        const Targets targets = TargetsOf(!left);
        Throw best;
        for (const Ref<Node>& animal : NodeList(Battle().Animals(left))) {
            if (animal && Battle().CanAniamlAttack(*animal)) {
                const Throw its = BestOf(*animal, left, targets);
                best = its.worth > best.worth ? its : best;
            }
        }
        if (best.animal) {
            // The trials ended with a cancelled attack and perhaps with another animal as the
            // attacker, so the chosen one has to take up its weapon again.
            TakeUp(*best.animal);
            // The draw from -1 to 1 is scaled by _miss: at 2, a draw of -0.5 turns the aim by -1
            // degree.
            AttackManage::Instance().ReleaseStone(
                Rotate(best.aim, _miss * std::uniform_real_distribution<float>(-1, 1)(_hand)));
        }
    }

private:
    using Targets = std::map<const Collider*, Ref<ATKAndDamage>>;
    struct Throw {
        Ref<Node> animal;
        Vec2 aim;
        float worth = -1;
    };

    static Targets TargetsOf(bool left)
    {
        Targets targets;
        for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
            if (part && part->Hp > 0) {
                for (const Ref<Collider>& collider : part->GetNode().AllBelow<Collider>()) {
                    // A collider found below two parts stays with the one that came first, since
                    // emplace doesn't replace an entry.
                    targets.emplace(collider.Get(), part);
                }
            }
        }
        return targets;
    }
    static Weapon& TakeUp(Node& animal)
    {
        AttackManage& arm = AttackManage::Instance();
        // The attacker is set before the weapon is made, and the weapon returned is the one that
        // AttackManage holds.
        arm.AnimalAttacker = animal;
        arm.InstantiteWeapon();
        return *arm.weapon->Get<Weapon>();
    }
    static Throw BestOf(Node& animal, bool left, const Targets& targets)
    {
        // With 64 steps the angles run from -30 to 64.5 degrees.
        constexpr float kLowest = -30, kStep = 1.5f; // degrees
        Weapon& weapon = TakeUp(animal);
        // The pull on this weapon's own body, with its sign turned in the 月亮 game.
        const float fall = Physics::Gravity().y * weapon.GetNode().Get<Body>()->GravityScale()
            * (GameConfige::HasSpecialType(SpecialGameType::月亮) ? -1.f : 1.f);
        std::array<float, 64> worth {};
        const auto aimAt = [&](size_t i) {
            // Mirrors the direction for the right side, so that an index means the same height on
            // both: 20 is level, (1, 0) from the left and (-1, 0) from the right.
            return Rotate({ 1, 0 }, kLowest + kStep * static_cast<float>(i)) * Vec2 { left ? 1.f : -1.f, 1 };
        };
        for (size_t i = 0; i < worth.size(); ++i) {
            const Vec2 from = animal.Get<ATKAndDamage>()->GetBodyTrans().WorldPosition();
            const auto part = FirstMet(targets, from, aimAt(i) * weapon.velocityCOE(), fall);
            worth[i] = part ? Worth(*part, weapon) : 0;
        }
        Throw best;
        for (size_t i = 1; i + 1 < worth.size(); ++i) {
            // Since his hand may miss by more than one step, an angle counts double and its
            // neighbours once. A lone 1.5 gives 3, while three 1s in a row give 4 and win. The two
            // outermost angles lack a neighbour and are never chosen.
            const float withNeighbours = worth[i - 1] + 2 * worth[i] + worth[i + 1];
            best = withNeighbours > best.worth ? Throw { animal, aimAt(i), withNeighbours } : best;
        }
        AttackManage::Instance().PlayerCancleAttack();
        return best;
    }
    // Follows the arc in short straight pieces for about 4 seconds and returns null if it meets no
    // target. Each piece uses the speed from before the pull: at (10, 0) and a fall of -10 the
    // first goes 0.4 sideways, and only then does the speed become (10, -0.4).
    static Maybe<ATKAndDamage> FirstMet(const Targets& targets, Vec2 from, Vec2 velocity, float fall)
    {
        constexpr float kStep = 0.04f, kLongest = 4, kRadius = 0.1f;
        for (float time = 0; time < kLongest; time += kStep) {
            const Vec2 to = from + velocity * kStep;
            for (const Physics::Hit& hit : Physics::Cast(from, to, kRadius)) {
                // Whatever isn't among the targets is passed through, his own side's parts
                // included.
                if (const auto met = targets.find(hit.collider.Get()); met != targets.end()) {
                    return met->second.Get();
                }
            }
            from = to;
            velocity.y += fall * kStep;
        }
        return nullptr;
    }
    /// Animals that fall with it, for each throw that it takes. He likes to finish what he has begun.
    static float Worth(ATKAndDamage& part, Weapon& weapon)
    {
        constexpr float kBegun = 1.5f;
        const auto falling = std::ranges::count_if(part._ChildrenList, [](const Ref<Node>& child) {
            const auto hanging = child ? child->Get<AnimalATKAndDamage>() : nullptr;
            return hanging && hanging->Hp > 0;
        });
        // Damage below 1 counts as 1, which also keeps the division from meeting zero. 30 hit
        // points against a damage of 12 take 3 throws.
        const float throws = std::ceil(part.Hp / std::max(weapon.DamageOn(part), 1.f));
        // An animal counts as 1, anything else as the living animals among its children, so an
        // empty board is worth nothing. A fresh board with 3 animals that takes 3 throws is worth
        // 1, and 1.5 once it is damaged.
        return (part.Kind() == ObjType::Animal ? 1 : static_cast<float>(falling)) / std::max(1.f, throws)
            * (part.Hp < part.InitialHp ? kBegun : 1);
    }

    // Moves on with each throw, so one player's misses differ while the same seed repeats the same
    // row of them.
    std::mt19937 _hand;
    float _miss;
};
