/*
 * Reads the medal and name from the guild record, falling back to 0 and an empty string while
 * `myGuildData` is null.
 */
#include "core/player/PlayerGuild.h"
#include "core/player/GuildRecords.h"

int PlayerGuild::GuildMedalId() const { return myGuildData ? myGuildData->medalID : 0; }
std::string PlayerGuild::GuildName() const { return myGuildData ? myGuildData->name : std::string(); }
