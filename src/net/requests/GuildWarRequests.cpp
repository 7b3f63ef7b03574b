/*
 * Sends the messages of two modes, the weekly guild war and the city war, and keeps a little local
 * state in step with them. Most calls pass straight to Request, or to RequestQuietly where the
 * player shouldn't be held up. Results of fights go through FightReport instead. A weekly fight
 * ends in GuildBattleFinish, which takes the battle's id from GuildWarManager and passes it on to
 * RequestGuildWarOver. A city battle is described by the same four ids at its start, at its end
 * and when its result is asked for.
 */
#include "net/requests/GuildWarRequests.h"

#include "base/DateTime.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "net/requests/FightReport.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "util/LogManager.h"

// Weekly guild war, state and sign-up

void NetManager::RequestGuildWarInfo(int guildId, uint8_t isLastWeek)
{
    Request(2501, { { "guildId", guildId }, { "isLastWeek", isLastWeek } });
}

void NetManager::RequestGuildGetType(ActionCallback callback) { Request(2510, {}, std::move(callback)); }

void NetManager::RequestGuildWarApply(std::string_view formation, int power, ActionCallback callback)
{
    Request(2503, { { "formation", formation }, { "power", power } }, std::move(callback));
}

// Unlike RequestGuildWarApply, which sends a formation and its power when signing up, this goes
// out quietly. The fightPower argument travels as "power", next to the separate updatePower.
void NetManager::RequestGuildWarFormation(std::string_view formation, int fightPower, int updatePower)
{
    RequestQuietly(2507, { { "formation", formation }, { "power", fightPower }, { "updatePower", updatePower } });
}

void NetManager::RequestGuildWarGroup(ActionCallback callback) { Request(2505, {}, ForReply(std::move(callback))); }

void NetManager::RequestGuildBattleFormationDetail(int userId) { Request(2655, { { "userId", userId } }); }

void NetManager::RequestGuildFightCount() { Request(2511); }

void NetManager::RequestGuildBlood() { Request(2512); }

// Weekly guild war, fights and results

void NetManager::RequestGuildWarFight(int userID, uint8_t isSupportTeam, ActionCallback callback)
{
    Request(2520, { { "userID", userID }, { "isSupportTeam", isSupportTeam } }, std::move(callback));
}

void NetManager::RequestGuildWarEnemyInfo(int userId, ActionCallback callback)
{
    Request(12409, { { "userId", userId } }, std::move(callback));
}

// The way to end a weekly fight when the caller knows just the outcome. GuildWarManager's battleId
// must still be that of the finished fight, as it is read here and not passed in.
void NetManager::GuildBattleFinish(bool bWin)
{
    GuildWarManager::Instance().isWinOrLose = bWin;
    RequestGuildWarOver(bWin ? 1 : 0, GuildWarManager::Instance().battleId);
}

// Records the outcome locally and then reports it. Only a win of exactly 1 sets isWin; 0 or 2
// would clear it, while the message carries the number unchanged.
void NetManager::RequestGuildWarOver(uint8_t win, int battleID)
{
    GameConfige::isWin = win == 1;
    LogManager::Log("{0}: {1}", DateTime::LocalNow(), battleID);
    // Goes through FightReport, as the end of a city battle does, and not through Request like the
    // other messages of the weekly war.
    FightReport::Instance().Send(2525, { { "win", win }, { "battleID", battleID } });
}

void NetManager::RequestGuildWarCloseAccount() { Request(2526); }

// Weekly guild war, logs, likes and awards

void NetManager::RequestGuildWarLog(ActionCallback callback) { Request(2504, {}, std::move(callback)); }

void NetManager::RequestGuildWarLike(int likerId, ActionCallback callback)
{
    Request(2508, { { "likerID", likerId } }, std::move(callback));
}

void NetManager::RequestGuildWarIsGetAward(ActionCallback callback) { Request(2506, {}, std::move(callback)); }

void NetManager::RequestGuildWarGetAward(ActionCallback callback) { Request(2509, {}, std::move(callback)); }

// City war, map, territories and teams

void NetManager::RequestGVGCityUpdate() { Request(2658); }

void NetManager::RequestGVGMineUpdate(int cityId) { Request(2659, { { "cityId", cityId } }); }

void NetManager::RequestGVGFormation(int cityId, int posId, int userId, ActionCallback callback)
{
    Request(2660, { { "cityId", cityId }, { "posId", posId }, { "userId", userId } }, std::move(callback));
}

// Both senders have the same signature, so the flag merely picks which one gets the message. The
// empty callback has to be written out because default arguments don't apply to a call through a
// function pointer. In the message param1 becomes "power" and param2 becomes "param".
void NetManager::RequestGVGTeamChange(
    int type, std::string_view team, std::string_view param1, std::string_view param2, bool quietly)
{
    (quietly ? RequestQuietly : Request)(
        2662, { { "type", type }, { "team", team }, { "power", param1 }, { "param", param2 } }, {});
}

void NetManager::RequestGVGOnekeySweep(int cityId, int posId)
{
    Request(6013, { { "cityId", cityId }, { "posId", posId } });
}

void NetManager::RequestGVGBuyBattle(int count) { Request(2657, { { "count", count } }); }

void NetManager::RequestGVGMyMaxPass() { Request(2663); }

// The flag joins the local list before the message is sent, so code that reads timerFlagList sees
// it without waiting for the server's answer.
void NetManager::RequestGVGTimerFlagDone(int flag)
{
    GVGManager::Instance().timerFlagList.push_back(flag);
    Request(2664, { { "flag", flag } });
}

// City war battles

void NetManager::RequestStartGVGBattle(int cityId, int posId, int teamId, int enemyUserId, ActionCallback callback)
{
    // The teamId goes out as "formationID", here and in the two functions below.
    Request(2671,
        { { "cityId", cityId }, { "posId", posId }, { "formationID", teamId }, { "enemyUserId", enemyUserId } },
        std::move(callback));
}

// Must get the same cityId, posId, teamId and enemyUserId as RequestStartGVGBattle, since no
// battle id links the two messages. The outcome and both powers are added to them, and FightReport
// does the sending.
void NetManager::RequestEndGVGBattle(
    int cityId, int posId, int teamId, int enemyUserId, int bWin, int myPower, int enemyPower, ActionCallback callback)
{
    FightReport::Instance().Send(2672,
        { { "cityId", cityId }, { "posId", posId }, { "formationID", teamId }, { "enemyUserId", enemyUserId },
            { "bWin", bWin }, { "myPower", myPower }, { "enemyPower", enemyPower } },
        std::move(callback));
}

// Asks about a battle by the four ids that started it; it reports nothing itself.
void NetManager::RequestGVGBattleResult(int cityId, int posId, int teamId, int enemyUserId)
{
    Request(
        2661, { { "cityId", cityId }, { "posId", posId }, { "formationID", teamId }, { "enemyUserId", enemyUserId } });
}

// City war rankings, enemies, logs, missions and shop

void NetManager::RequestGVGRankUpdate(int type) { Request(2666, { { "type", type } }); }

void NetManager::RequestGVGRankLike(int id, int type) { Request(2667, { { "id", id }, { "type", type } }); }

void NetManager::RequestEnemyUpdate(int enemyId, int type)
{
    Request(2668, { { "enemyId", enemyId }, { "type", type } });
}

void NetManager::RequestGVGLogUpdate(int type) { Request(2669, { { "type", type } }); }

void NetManager::RequestGVGMissionUpdate(int missionId) { Request(2670, { { "missionId", missionId } }); }

void NetManager::RequestGVGShopUpdate(int shopId, int count)
{
    Request(2665, { { "shopId", shopId }, { "count", count } });
}
