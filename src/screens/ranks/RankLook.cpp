/*
 * Helpers shared by ranking screens: places and medals, player profiles, and the guild list with
 * its two orders. AskForGuilds decides whether the list kept in PlayerGuild must be requested
 * again, ListedGuilds copies it out, and OwnGuildAmong finds the player's guild in such a copy.
 */
#include "screens/ranks/RankLook.h"

#include "core/player/PlayerEnums.h"
#include "core/player/PlayerGuild.h"
#include "net/RequestGuard.h"
#include "net/requests/GuildRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/ChatText.h"

std::string RankLook::Place(int rank)
{
    constexpr int kUnranked = 20086; // language text
    return rank >= 1 ? ToText(rank) : Kit::Words(kUnranked);
}

bool RankLook::ShowMedal(View row, int rank)
{
    constexpr int kMedals = 3;
    // Ranks below 1 and above 3 hide the medal, and the picture is then left alone.
    const View medal = row["SP_Rank"].Show(rank >= 1 && rank <= kMedals);
    return medal.Shown() && medal.Picture(Format("kit-medal-{0}", rank));
}

void RankLook::OpenPlayer(int id)
{
    constexpr int kKeepsToHimself = 3091007; // language text
    if (!GameDefines::IsRealPlayer(id)) {
        return Kit::Say(Kit::Words(kKeepsToHimself));
    }
    Kit::OpenProfile(id, AddFriendType::排位);
}

void RankLook::AskForGuilds(int type, RequestGuard& request)
{
    constexpr int kFreshFor = 10; // minutes
    PlayerGuild& player = PlayerGuild::Instance();
    // Each type has its own time of asking, reached through a pointer to member so that the code
    // below serves both.
    const auto askedAt = type == kGuildsByPower ? &PlayerGuild::lastRefreshWorldGuildListDateTime
                                                : &PlayerGuild::lastRefreshWorldGuildBossListDateTime;
    const DateTime before = player.*askedAt, now = Util::GetCurrentDateTime();
    // The list belongs to the type asked for last. Asked by power at 12:00 and by boss at 12:05, a
    // return to power at 12:06 asks again, although its own ten minutes aren't over.
    const bool held = !player.guildRankDic.Empty()
        && before >= std::max(player.lastRefreshWorldGuildListDateTime, player.lastRefreshWorldGuildBossListDateTime);
    if (held && now <= before.AddMinutes(kFreshFor)) {
        return;
    }
    const auto ask = [&] {
        player.*askedAt = now;
        NetManager::RequestGuildRank(type);
    };
    // Sending stamps the new time; this callback puts the old one back, so that the attempt
    // doesn't pass for a fresh list.
    request.Send(ask, [=] { PlayerGuild::Instance().*askedAt = before; });
}

std::vector<RankLook::Guild> RankLook::ListedGuilds()
{
    std::vector<Guild> guilds;
    for (const auto& entry : PlayerGuild::Instance().guildRankDic) {
        guilds.push_back(*entry.value);
    }
    return guilds;
}

bool RankLook::sortByGuildPower(const Guild& a, const Guild& b) { return a.power > b.power; }

bool RankLook::sortByGuildBossHp(const Guild& a, const Guild& b)
{
    // Stages count whole and the damage done adds a fraction. Stage 5 with a quarter of its life
    // left gives 5.75, ahead of stage 5 with 0.6 left (5.4) and behind an untouched stage 6 (6.0).
    const auto progress = [](const Guild& guild) { return guild.bossStageID + 1.0 - BossLifeLeft(guild); };
    return progress(a) > progress(b);
}

float RankLook::BossLifeLeft(const Guild& guild)
{
    const auto boss = TableGuildBoss::Instance()[static_cast<uint32_t>(guild.bossStageID)];
    // Without a table row or base life the boss counts as untouched, which also avoids dividing by
    // zero. The cast keeps the fraction: 3000 of 12000 gives 0.25.
    return boss && boss->BaseHp > 0 ? guild.bossHPRest / static_cast<float>(boss->BaseHp) : 1;
}

std::optional<std::pair<RankLook::Guild, int>> RankLook::OwnGuildAmong(const std::vector<Guild>& guilds)
{
    const auto& mine = PlayerGuild::Instance().myGuildData;
    if (!mine || mine->id < 1) {
        return std::nullopt;
    }
    if (const auto own = std::ranges::find(guilds, mine->id, &Guild::id); own != guilds.end()) {
        // The place is the position in the list passed in, so the caller must sort it first.
        return std::pair(*own, static_cast<int>(own - guilds.begin()) + 1);
    }
    // Built from the player's own guild data. Fields not named here, such as notice and the member
    // count, keep their defaults.
    const Guild unlisted { .id = mine->id,
        .name = mine->name,
        .level = mine->level,
        .MedalID = mine->medalID,
        .power = mine->power,
        .bossStageID = mine->CurBossStageID,
        .bossHPRest = mine->CurBossHp,
        .ownerName = mine->GetOwnerName() };
    return std::pair(unlisted, 0);
}

std::string RankLook::MedalOf(const Guild& guild)
{
    const auto medal = TableGuildMedal::Instance()[static_cast<uint32_t>(guild.MedalID)];
    return medal ? medal->icon : "icon-guild";
}

void RankLook::OpenGuildCard(const Guild& guild)
{
    UI_Tips::Instance()->OpenGuildCard({ .content = guild.notice,
        .trueStr = guild.notice,
        .rank = guild.index,
        .member = guild.memeberCount,
        .extraParam = guild.extraMemeberCount,
        .guildID = guild.id,
        .guildName = guild.name,
        .icon = guild.MedalID,
        .level = guild.level });
}
