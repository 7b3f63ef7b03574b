/*
 * Registers the two guild war battles, which share their flags and differ in how the end is
 * reported. A guild battle sends only whether it was won.
 */
#include "families/WarModes.h"
#include "battle/modes/GameModes.h"
#include "features/guild/GVGManager.h"
#include "net/requests/GuildWarRequests.h"
#include "ui/framework/UIFactory.h"

namespace {

void ReportGuildBattle(bool won) { NetManager::GuildBattleFinish(won); }

void ReportCityBattle(bool won)
{
    UIFactory::Instance().PushGamePanel(UIID_Account);
    // The city battle's request is filled from gvgBattleInfo, so that must still describe this
    // battle when it ends.
    const GVGBattleInfo& city = GVGManager::Instance().gvgBattleInfo;
    NetManager::RequestEndGVGBattle(
        city.cityId, city.posId, city.teamId, city.enemyUserId, won, city.myPower, city.enemyPower);
}

}

void AddWarModes(GameModes& all)
{
    all.Add({ .type = GameType::GuildBattle,
        .versus = true,
        .war = true,
        .strongerStarts = true,
        .reportEnd = ReportGuildBattle });
    all.Add(
        { .type = GameType::GVG, .versus = true, .war = true, .strongerStarts = true, .reportEnd = ReportCityBattle });
}
