#include "net/requests/BattleRequests.h"

#include "net/requests/Request.h"

// Battle session and outcome

void BattleRequests::ReadyToBattle(std::string_view battlekey, int canfight)
{
    Request(1008, { { "can_fight", canfight }, { "battle_key", battlekey } });
}

void BattleRequests::BattleWithAIDefeat() { RequestQuietly(1016); }

void BattleRequests::PlayerRunAway(int ispay) { Request(1013, { { "is_pay", ispay } }); }

void BattleRequests::PlayerUseMoneyRunAway(int cost) { Request(2063, { { "cost", cost } }); }

// Shot synchronisation and talk

// What the server's messages hand to the battle
