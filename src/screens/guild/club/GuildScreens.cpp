/*
 * Registers the guild's three screens in the component table, each under the name of its class.
 */
#include "families/GuildScreens.h"
#include "engine/object/Component.h"
#include "screens/guild/club/UI_Guild.h"
#include "screens/guild/club/UI_GuildList.h"
#include "screens/guild/club/UI_UnionMonster.h"

void AddGuildScreens(ComponentTable& all)
{
    all.Add<UI_Guild>("UI_Guild");
    all.Add<UI_GuildList>("UI_GuildList");
    all.Add<UI_UnionMonster>("UI_UnionMonster");
}
