#include "net/NetManager.h"
#include "core/Pending.h"

void BattleRequests::ReceiveBattleStart() { PENDING(); }
void BattleRequests::ReceiveChangeTurn(int, bool) { PENDING(); }
void BattleRequests::ReceieveEnemyAttack(std::string_view, std::string_view) { PENDING(); }
void BattleRequests::ReceiveBattleSyncInfo(std::string_view, std::string_view, std::string_view) { PENDING(); }
void BattleRequests::ReceiveEnemySyncedInfo(std::string_view) { PENDING(); }
void BattleRequests::ReceiveBattleWinOrLose(bool) { PENDING(); }
void BattleRequests::ReceiveEnemyRunAway(std::string_view) { PENDING(); }
void BattleRequests::ReceiveEnterGame() { PENDING(); }

void GuildRequests::RequestBossBattleAccount(int) { PENDING(); }

void NetManager::matched_call_back(Ptr<ActionResult>) { PENDING(); }
void NetManager::RecordPlayerInfo(
    std::string_view, int, std::string_view, std::string_view, int, int, int, int, const std::string&, int, int)
{
    PENDING();
}
