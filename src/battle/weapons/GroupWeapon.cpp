/*
 * Keeps the target lists that let a group of weapons hurt each target once, and draws the battle's
 * shared random numbers.
 */
#include "battle/weapons/GroupWeapon.h"

#include "battle/flow/BattleSeed.h"
#include "battle/flow/GameManager.h"
#include "settings/GameConfige.h"
#include "util/Random.h"

bool GroupWeapon::CanAttack(const Node& weapon, ATKAndDamage& target)
{
    for (auto& [id, group] : groupDic) {
        if (std::find(group.list.begin(), group.list.end(), &weapon) == group.list.end()) {
            continue;
        }
        if (std::find(group.attacked.begin(), group.attacked.end(), &target) != group.attacked.end()) {
            return false;
        }
        group.attacked.push_back(target);
    }
    // A weapon without a group ends up here too and is never held back.
    return true;
}

int GroupWeapon::RandomRange(int min, int max)
{
    if (!GameConfige::_isPVP()) {
        return Util::RandomRange(min, max);
    }
    const int turn = GameManager::Instance()->Turns();
    // Reseeded on a turn's first draw, so both clients must draw equally often and in the same
    // order.
    if (!_rand || lastTurn != turn) {
        lastTurn = turn;
        _rand.emplace(BattleSeed::OfPlayers(turn));
    }
    return _rand->Next(min, max);
}
