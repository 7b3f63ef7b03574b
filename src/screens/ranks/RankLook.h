#pragma once

#include "core/player/GuildRecords.h"
#include "ui/kit/View.h"

class RequestGuard;

/// What the rankings show alike.
namespace RankLook {

using Guild = PlayerGuild::GuildListData;

/// A place from 1; for less, that there is none.
std::string Place(int rank);
/// The medal "SP_Rank" of the first three places; true when it shows.
bool ShowMedal(View row, int rank);
/// The profile; of a robot only a word.
void OpenPlayer(int id);

enum GuildListType { kGuildsByPower = 1, kGuildsByBoss };
/// Asks unless the list at hand is fresh and of that type; both types share one list.
void AskForGuilds(int type, RequestGuard& request);
/// The guilds that the server has listed last, in its order.
std::vector<Guild> ListedGuilds();
bool sortByGuildPower(const Guild& a, const Guild& b);
bool sortByGuildBossHp(const Guild& a, const Guild& b);
/// The share of its life that the guild's boss has left.
float BossLifeLeft(const Guild& guild);
/// The player's own guild with its place in `guilds`, which is 0 when it isn't listed. Nothing without a guild.
std::optional<std::pair<Guild, int>> OwnGuildAmong(const std::vector<Guild>& guilds);
std::string MedalOf(const Guild& guild);
void OpenGuildCard(const Guild& guild);

}
