/*
 * Holds two vetoes on what the AI may choose; true means allowed, and a case that matches no rule
 * passes. The first looks at a tactic before it has a target, so FindCandidates can leave it out
 * early. The second looks at an attacker together with the target that FindAnimal settled on. Both
 * ask who stands where through `Stands`, and neither changes any state.
 */
#include "battle/ai/AITacticManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "settings/Animals.h"

namespace {

/// Whether a living animal stands in one of these slots and `test` holds for it.
template <class Test> bool Stands(const AITacticManager::Nodes& enemies, std::initializer_list<int> slots, Test test)
{
    return std::any_of(enemies.begin(), enemies.end(), [&](const Ref<Node>& node) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        // The slot is the last two digits of posID: 8 and 108 both give 8. A node without an
        // animal gives 0 and is refused by the next line.
        const int slot = animal ? animal->GetObjIndex().posID % 100 : 0;
        return animal && animal->Hp > 0 && std::find(slots.begin(), slots.end(), slot) != slots.end() && test(*animal);
    });
}

bool SwallowsWeapons(AnimalATKAndDamage& animal)
{
    return Animals::Of(animal.GetObjTypeID(true)) == Species::Piglet
        || GameManager::IsObjGetBuff(animal.GetNode(), BuffType::反弹)
        || GameManager::IsObjGetBuff(animal.GetNode(), BuffType::乌龟反弹);
}
bool IsRabbit(AnimalATKAndDamage& animal) { return Animals::Of(animal.GetObjTypeID(true)) == Species::Rabbit; }
bool IsAnybody(AnimalATKAndDamage&) { return true; }

}

/// The elephant's shots at certain slots.
bool AITacticManager::CheckMaskedTacticType1(
    int attackerTypeId, int tacticID, const Nodes& enemyList, int enemyformationID)
{
    // Covers four ids in a row, against one formation: in(991, 1) holds for 991 to 994.
    const auto in = [&](int first, int formation) {
        return tacticID >= first && tacticID <= first + 3 && enemyformationID == formation;
    };
    if (Animals::Of(attackerTypeId) != Species::Elephant) {
        return true;
    }
    if (in(991, 1)) {
        return !Stands(enemyList, { 5 }, SwallowsWeapons);
    }
    if (in(1001, 1)) {
        return !Stands(enemyList, { 8 }, SwallowsWeapons);
    }
    if (in(971, 2)) {
        return !Stands(enemyList, { 5, 9, 12 }, SwallowsWeapons) && !Stands(enemyList, { 8 }, IsRabbit);
    }
    if (in(981, 3)) {
        return !Stands(enemyList, { 8, 9 }, IsRabbit) && !Stands(enemyList, { 1 }, SwallowsWeapons);
    }
    return true;
}

/// Animals behind others, for those who throw flat.
bool AITacticManager::CheckMaskedTacticTypes2To4(
    const Node& attacker, const Node& target, const Nodes& enemyList, int enemyformationID)
{
    const Species species = Animals::Of(attacker.Get<ATKAndDamage>()->GetObjTypeID(true));
    const Maybe<AnimalATKAndDamage> animal = target.Get<AnimalATKAndDamage>();
    const int slot = animal ? animal->GetObjIndex().posID % 100 : 0;
    constexpr Species kFlat[]
        = { Species::Hamster, Species::Penguin, Species::Mouse, Species::Koala, Species::Snake, Species::Piglet };
    const bool flat = std::ranges::count(kFlat, species) > 0;
    // Slot 2 is open to a flat thrower once slot 12 has no living animal; a dead one there no
    // longer counts.
    if (enemyformationID == 1 && flat && slot == 2) {
        return !Stands(enemyList, { 12 }, IsAnybody);
    }
    // The lion joins the flat throwers here, but not in the rule for formation 1.
    if (enemyformationID == 2 && (flat || species == Species::Lion) && slot == 9) {
        return !Stands(enemyList, { 8 }, IsAnybody);
    }
    return true;
}
