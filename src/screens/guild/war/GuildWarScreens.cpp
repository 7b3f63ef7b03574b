/*
 * Makes the two guild war screens available to the component table under the names of their
 * classes.
 */
#include "families/GuildWarScreens.h"
#include "engine/object/Component.h"
#include "screens/guild/war/UI_GuildBattle.h"
#include "screens/guild/war/UI_GuildBattleAccount.h"

void AddGuildWarScreens(ComponentTable& all)
{
    all.Add<UI_GuildBattle>("UI_GuildBattle");
    all.Add<UI_GuildBattleAccount>("UI_GuildBattleAccount");
}
