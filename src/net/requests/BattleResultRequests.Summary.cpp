/*
 * Turns the local side's objects of the running battle into the texts of a `BattleTexts`. One walk
 * fills two tallies, animals and boards, while shots and taken props come from the battle's own
 * tally. Each text lists type and count pairs. Without a battle all six stay empty.
 */
#include "net/requests/BattleResultRequests.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardMassManage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "net/requests/Request.h"

namespace {

/// Units by type: all that were fielded, and those with hit points left.
struct Census {
    // Hit points of 0 or less count as fielded only: three units of type 101 with 5, 0 and 2 give
    // 3 fielded and 2 left. A type without survivors has no entry in `left`.
    void Count(int type, float hp)
    {
        ++fielded[type];
        if (hp > 0) {
            ++left[type];
        }
    }

    Dict<int, int> fielded, left;
};

std::string Pairs(const Dict<int, int>& counts)
{
    return Joined(counts, ";", [](const auto& count) { return Format("{0},{1}", count.key, count.value); });
}

Maybe<ATKAndDamage> PartOf(const Node& board, std::string_view name)
{
    const Maybe<Node> part = board.Find(name);
    return part ? part->Get<ATKAndDamage>() : nullptr;
}

}

NetManager::BattleTexts NetManager::GetBattleResultStr()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle) {
        return {};
    }
    Census animals, boards;
    for (const Ref<Node>& object : battle->Objects(GameManager::IsLocalLeft())) {
        if (!object) {
            continue;
        }
        // A board is a parent whose parts carry the data: the right part gives the type, the
        // middle one the hit points. Without a middle part it is fielded but not left; without a
        // right part it has no type and is not counted.
        if (object->Get<BoardMassManage>()) {
            const Maybe<ATKAndDamage> right = PartOf(*object, "woodR");
            const Maybe<ATKAndDamage> middle = PartOf(*object, "woodM");
            if (right) {
                boards.Count(right->GetObjRealID(), middle ? middle->Hp : 0);
            }
        } else if (const Maybe<AnimalATKAndDamage> animal = object->Get<AnimalATKAndDamage>()) {
            animals.Count(animal->GetObjRealID(), animal->Hp);
        }
    }
    return { .animals = Pairs(animals.fielded),
        .boards = Pairs(boards.fielded),
        .animalused = Pairs(battle->Tally().Shots()),
        .propGot = Pairs(battle->Tally().TakenProps()),
        .animalrest = Pairs(animals.left),
        .boardrest = Pairs(boards.left) };
}
