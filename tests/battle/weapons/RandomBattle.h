#pragma once

#include "battle/weapons/Weapon.h"
#include "tables/room/UnitTables.h"
#include "tests/battle/HeadlessBattle.h"
#include "util/Random.h"

/// A stage between any units, with any stars, in which every throw takes a prop. Equal seeds give equal battles.
class RandomBattle : public HeadlessBattle {
public:
    /// False when it doesn't end. `look` sees every frame.
    bool Play(int seed, const std::function<void()>& look)
    {
        constexpr int kProps = 35, kLevels = 11;
        const Util::RepeatableRandom chance(seed);
        SeededRandom random(seed);
        const FormationData own = AnyFormation(random);
        Begin(own, AnyFormation(random));
        int served = -1; // the last turn with a prop
        return PlayToEnd([&] {
            const Maybe<Node> node
                = Battle().GameState() == GameState::StoneFlying ? Battle().CurrentWeapon() : nullptr;
            if (node && served != Battle().Turns() && std::abs(node->WorldPosition().x - 28) < 0.3f) {
                served = Battle().Turns();
                const auto prop = static_cast<PropType>(1 + (seed * 7 + served) % kProps);
                node->Get<Weapon>()->OnGetProp(prop, true, random.Next(0, kLevels));
            }
            look();
        });
    }

    static FormationData AnyFormation(SeededRandom& random)
    {
        const auto draw = [&](auto& unit, const auto& table) {
            unit.typeId
                = static_cast<int>(table.Keys()[static_cast<size_t>(random.Next(0, static_cast<int>(table.Count())))]);
            unit.star = unit.typeId >= 20000 ? random.Next(0, 6) : 0;
        };
        FormationData formation = Formation();
        for (auto& [place, animal] : formation.actorsDic) {
            draw(*animal, TableAnimals::Instance());
        }
        for (auto& [place, board] : formation.boardsDic) {
            draw(*board, TableBoards::Instance());
        }
        return formation;
    }
};
