#include "battle/ai/AITacticManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"

namespace {

constexpr int kPiglet = 10025;
constexpr int kRabbit = 10017;

/// Whether a living animal stands in one of these slots and `test` holds for it.
template <class Test> bool Stands(const AITacticManager::Nodes& enemies, std::initializer_list<int> slots, Test test)
{
    return std::any_of(enemies.begin(), enemies.end(), [&](const Ref<Node>& node) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        const int slot = animal ? animal->GetObjIndex().posID % 100 : 0;
        return animal && animal->Hp > 0 && std::find(slots.begin(), slots.end(), slot) != slots.end() && test(*animal);
    });
}

bool SwallowsWeapons(AnimalATKAndDamage& animal)
{
    return animal.GetObjTypeID(true) == kPiglet || GameManager::IsObjGetBuff(animal.GetNode(), BuffType::反弹)
        || GameManager::IsObjGetBuff(animal.GetNode(), BuffType::乌龟反弹);
}
bool IsRabbit(AnimalATKAndDamage& animal) { return animal.GetObjTypeID(true) == kRabbit; }
bool IsAnybody(AnimalATKAndDamage&) { return true; }

}

/// The elephant's shots at certain slots.
bool AITacticManager::CheckMaskedTacticType1(
    int attackerTypeId, int tacticID, const Nodes& enemyList, int enemyformationID)
{
    constexpr int kElephant = 10005;
    const auto in = [&](int first, int formation) {
        return tacticID >= first && tacticID <= first + 3 && enemyformationID == formation;
    };
    if (attackerTypeId != kElephant) {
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
    const int type = attacker.Get<ATKAndDamage>()->GetObjTypeID(true);
    const Maybe<AnimalATKAndDamage> animal = target.Get<AnimalATKAndDamage>();
    const int slot = animal ? animal->GetObjIndex().posID % 100 : 0;
    const auto isOneOf
        = [&](std::initializer_list<int> types) { return std::find(types.begin(), types.end(), type) != types.end(); };
    const bool flat = isOneOf({ 10003, 10007, 10008, 10020, 10021, 10025 });
    if (enemyformationID == 1 && flat && slot == 2) {
        return !Stands(enemyList, { 12 }, IsAnybody);
    }
    if (enemyformationID == 2 && (flat || type == 10019) && slot == 9) {
        return !Stands(enemyList, { 8 }, IsAnybody);
    }
    return true;
}
