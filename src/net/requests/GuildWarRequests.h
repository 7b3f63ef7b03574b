#pragma once

#include <cstdint>
#include <string_view>

#include "net/Forward.h"

/// The weekly guild war and the city war.
namespace NetManager {

// Weekly guild war, state and sign-up
void RequestGuildWarInfo(int guildId, uint8_t isLastWeek);
void RequestGuildGetType(ActionCallback callback = {});
void RequestGuildWarApply(std::string_view formation, int power, ActionCallback callback = {});
void RequestGuildWarFormation(std::string_view formation, int fightPower, int updatePower);
void RequestGuildWarGroup(ActionCallback callback = {});
void RequestGuildBattleFormationDetail(int userId);
void RequestGuildFightCount();
void RequestGuildBlood();

// Weekly guild war, fights and results
void RequestGuildWarFight(int userID, uint8_t isSupportTeam, ActionCallback callback = {});
void RequestGuildWarEnemyInfo(int userId, ActionCallback callback = {});
void GuildBattleFinish(bool bWin);
void RequestGuildWarOver(uint8_t win, int battleID);
void RequestGuildWarCloseAccount();

// Weekly guild war, logs, likes and awards
void RequestGuildWarLog(ActionCallback callback = {});
void RequestGuildWarLike(int likerId, ActionCallback callback = {});
void RequestGuildWarIsGetAward(ActionCallback callback = {});
void RequestGuildWarGetAward(ActionCallback callback = {});

// City war, map, territories and teams
void RequestGVGCityUpdate();
void RequestGVGMineUpdate(int cityId);
void RequestGVGFormation(int cityId, int posId, int userId, ActionCallback callback = {});
void RequestGVGTeamChange(
    int type, std::string_view team, std::string_view param1, std::string_view param2, bool quietly = false);
void RequestGVGOnekeySweep(int cityId, int posId);
void RequestGVGBuyBattle(int count);
void RequestGVGMyMaxPass();
void RequestGVGTimerFlagDone(int flag);

// City war battles
void RequestStartGVGBattle(int cityId, int posId, int teamId, int enemyUserId, ActionCallback callback = {});
void RequestEndGVGBattle(int cityId, int posId, int teamId, int enemyUserId, int bWin, int myPower, int enemyPower,
    ActionCallback callback = {});
void RequestGVGBattleResult(int cityId, int posId, int teamId, int enemyUserId);

// City war rankings, enemies, logs, missions and shop
void RequestGVGRankUpdate(int type);
void RequestGVGRankLike(int id, int type);
void RequestEnemyUpdate(int enemyId, int type);
void RequestGVGLogUpdate(int type);
void RequestGVGMissionUpdate(int missionId);
void RequestGVGShopUpdate(int shopId, int count);

}
