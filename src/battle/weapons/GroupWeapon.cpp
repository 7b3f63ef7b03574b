#include "battle/weapons/GroupWeapon.h"

#include "battle/flow/GameManager.h"
#include "core/player/PlayerData.h"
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
    return true;
}

int GroupWeapon::RandomRange(int min, int max)
{
    if (!GameConfige::_isPVP()) {
        return Util::RandomRange(min, max);
    }
    const int turn = GameManager::Instance()->Turns();
    if (!_rand || lastTurn != turn) {
        const PlayerData& player = PlayerData::Instance();
        lastTurn = turn;
        _rand.emplace(player._rightUserID + player._leftUserID + turn);
    }
    return _rand->Next(min, max);
}
