#pragma once

#include "core/EventParam.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"

/// `EID_GuildApplyBack`.
struct EventGuildApply : EventParam {
    bool bSucced = false;
    int guildid = 0;
};

/// Short ways to the player's guild. He may lose it at any moment, so all of them do without one.
namespace MyGuild {

inline constexpr int kOfficer = 4, kOwner = 5; // positions
inline constexpr int kChestOpened = -1; // in place of a task's progress

bool Exists();
/// Never null: without a guild it is an empty record that nobody keeps.
Ptr<PlayerGuild::GuildData> Get();
/// For the server's news, some of which comes before it tells that the player has joined a guild.
Ptr<PlayerGuild::GuildData> GetOrMake();
inline int Id() { return Get()->id; }
/// At least 1.
int Level();
/// In the ranking; 0 when it isn't listed.
int Rank();
/// How many members it may have.
int Capacity();
Ptr<PlayerGuild::GuildMemberData> Member(int userId);
/// What the guild calls a position; empty when the server has named none.
std::string Title(int position);
/// A column of the rights of the player's position.
int Right(int32_t DataGuildPosionPower::* column);
/// Of any guild.
std::string MedalIcon(int medalId);

/// A user's record in a list of wishes or gifts.
Ptr<PlayerGuild::GuildGiveData> RecordOf(const std::vector<Ptr<PlayerGuild::GuildGiveData>>& list, int userId);

/// All settings travel together: `changed` is a copy of the guild's record with new values.
void SendSettings(const PlayerGuild::GuildData& changed);

}
