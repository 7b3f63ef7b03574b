/*
 * Keeps guild state in public fields, with two getters that spare callers the null check on
 * `myGuildData`.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"

#include <string>
#include <vector>

/// The player's guild and those that can be joined.
class PlayerGuild {
public:
    /// Of the current `PlayerData`.
    static PlayerGuild& Instance();

    // Only declared here, so code that reaches into one of these records needs its definition as
    // well as this header.
    struct ApplyerData;
    struct GuildData;
    struct GuildGiveData;
    struct GuildListData;
    struct GuildMemberData;

    int GuildMedalId() const;
    std::string GuildName() const;

    // Null when no guild record is held; test it before reading anything that the two getters
    // don't cover.
    Ptr<GuildData> myGuildData;
    std::vector<Ptr<GuildGiveData>> GuildGiveList, PlayerGiveList, PlayerGiftList, PlayerBeThankedList;
    Dict<int, Ptr<GuildListData>> GuildList, guildRankDic;
    std::vector<std::string> RoleApplyGuildList;
    bool NeedRefreshGuildInfo = true, NeedRefreshApplyList = true;
    DateTime lastRefreshMyGuildInfoDateTime, lastRefreshWorldGuildListDateTime, lastRefreshWorldGuildBossListDateTime;

protected:
    ~PlayerGuild() = default;
};
