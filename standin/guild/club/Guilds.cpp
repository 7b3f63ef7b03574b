/*
 * Holds the guilds of a realm in one saved register and carries out founding, joining, leaving and
 * contributing. Membership is noted twice, in the guild's "members" and in the player's "guildId";
 * Join and Leave change both, and Of accepts a guild when they agree. The level is worked out from
 * experience whenever it is asked for. After a change TellMembers has Tell copy the guild's name,
 * medal and level into each member's values and push them to those online.
 */
#include "standin/guild/club/Guilds.h"

#include "standin/Rules.h"
#include "standin/guild/club/GuildStudies.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildTables.h"
#include "util/GuildSkill.h"

namespace {

struct GuildRegister {
    static constexpr auto kSavedAs = "guilds";
    void Keep(Keeper& keep) { keep(all, lastId); }

    std::map<int, Guild> all;
    // The highest id used so far; it doesn't fall when a guild ends, so a new guild doesn't
    // inherit an old id.
    int lastId = 0;
};

/// People first: an invented leader changes nothing and hands over to nobody.
void HandToNextInRank(Realm& realm, Guild& guild)
{
    // Compared from left to right: a real plain member beats an invented officer, then position
    // counts, then contribution. There must be at least one member.
    const auto standing = [&](const auto& entry) {
        return std::tuple(!realm.Find(entry.first)->IsInvented(), entry.second.position, entry.second.contribution);
    };
    std::ranges::max_element(guild.members, {}, standing)->second.position = Guild::kOwner;
}

}

// The last row whose experience is reached wins, which needs rows in rising order. With thresholds
// of 0, 100 and 300, an experience of 150 gives level 2.
int Guild::Level() const
{
    int level = 1;
    for (const DataGuildLevel& row : Rules::Rows<TableGuildLevel>()) {
        level = exp >= row.upgrade_exp ? row.level : level;
    }
    return level;
}

// 0 when nobody holds the position, which is how Leave notices that the owner has gone.
int Guild::OwnerId() const
{
    const auto owner = std::ranges::find(members, kOwner, [](const auto& entry) { return entry.second.position; });
    return owner == members.end() ? 0 : owner->first;
}

int Guild::Holders(int position) const
{
    return static_cast<int>(
        std::ranges::count(members, position, [](const auto& entry) { return entry.second.position; }));
}

const DataGuildPosionPower& Guild::RightsOf(const Player& member) const
{
    return Need(Rules::Find<TableGuildPosionPower>(members.at(member.id).position));
}

std::map<int, Guild>& Guilds::All(Realm& realm) { return realm.State<GuildRegister>().all; }

// Points into the map, so it holds while other guilds come and go but not beyond the guild's own
// end.
Maybe<Guild> Guilds::Find(Realm& realm, int id)
{
    const auto found = All(realm).find(id);
    return found == All(realm).end() ? nullptr : &found->second;
}

Maybe<Guild> Guilds::Of(const Player& player)
{
    const Maybe<Guild> guild = Find(player.realm, player.GuildId());
    return guild && guild->members.contains(player.id) ? guild : nullptr;
}

Guild& Guilds::Own(Call& call) { return Need(Of(call.Who())); }

std::vector<std::reference_wrapper<Player>> Guilds::Members(Realm& realm, const Guild& guild)
{
    std::vector<std::reference_wrapper<Player>> members;
    for (const auto& [id, member] : guild.members) {
        members.emplace_back(*realm.Find(id));
    }
    return members;
}

int Guilds::Power(Realm& realm, const Guild& guild)
{
    // Summed in 64 bits and capped afterwards, as many strong members could overflow an int.
    int64_t sum = 0;
    for (const Player& member : Members(realm, guild)) {
        sum += member.Power();
    }
    return static_cast<int>(std::min<int64_t>(sum, INT32_MAX));
}

int Guilds::ExtraPlaces(Realm& realm, const Guild& guild)
{
    int most = 0;
    for (const Player& member : Members(realm, guild)) {
        most = std::max(most, ToInt(member.State<GuildStudies>().ValueOf(Util::GuildMemberAdd)));
    }
    return most;
}

bool Guilds::HasRoom(Realm& realm, const Guild& guild)
{
    return std::ssize(guild.members)
        < Need(Rules::Find<TableGuildLevel>(guild.Level())).maxMember + ExtraPlaces(realm, guild);
}

Guild& Guilds::Found(Player& owner, Guild guild)
{
    GuildRegister& guilds = owner.realm.State<GuildRegister>();
    guild.id = guild.id > 0 ? guild.id : guilds.lastId + 1;
    guild.bossLife = Need(Rules::Find<TableGuildBoss>(guild.bossStage)).BaseHp;
    // Keeps the counter ahead of ids that were brought along: after a guild with id 7, the next
    // new one gets 8.
    guilds.lastId = std::max(guilds.lastId, guild.id);
    // The guild is copied into the register, and the owner has to join that copy, not the
    // argument.
    Guild& founded = guilds.all[guild.id] = guild;
    Join(owner, founded, Guild::kOwner);
    return founded;
}

// Doesn't check for room or rights; that is up to the caller. His contribution starts from 0.
void Guilds::Join(Player& player, Guild& guild, int position)
{
    // He can be in one guild, so his applications to the others lapse.
    for (auto& [id, other] : All(player.realm)) {
        other.applicants.erase(player.id);
    }
    guild.members[player.id] = { .position = position };
    player.Set("guildId", guild.id);
    TellMembers(player.realm, guild);
    // Told last, so that handlers already find him among the members.
    player.Did(kJoined, 1, guild.id);
}

void Guilds::Leave(Player& player)
{
    Guild& guild = Need(Of(player));
    // Told before anything is removed, since handlers still look up his guild.
    player.Did(kLeaves, 1, guild.id);
    guild.members.erase(player.id);
    player.Set("guildId", 0);
    // TellMembers below no longer reaches him.
    Tell(player);
    if (guild.members.empty()) {
        // The id is copied because the erasure destroys the guild that holds it; the reference is
        // dead afterwards, hence the return.
        All(player.realm).erase(int { guild.id });
        return;
    }
    if (guild.OwnerId() == 0) {
        HandToNextInRank(player.realm, guild);
    }
    TellMembers(player.realm, guild);
}

void Guilds::Contribute(Player& player, int amount)
{
    if (const Maybe<Guild> guild = Of(player)) {
        guild->members[player.id].contribution += amount;
        guild->members[player.id].today += amount;
        guild->exp += amount;
        // More experience may have raised the level that members carry in their values.
        TellMembers(player.realm, *guild);
        Push(player.realm, *guild, 2166, { { "need_refresh_detail", 1 } });
    }
}

void Guilds::Push(Realm& realm, const Guild& guild, int actionId, const ActionParam& values)
{
    for (const Player& member : Members(realm, guild)) {
        member.Push(actionId, values);
    }
}

ActionParam Guilds::Settings(const Guild& guild)
{
    return { { "guild_id", guild.id }, { "guild_name", guild.name }, { "madel_id", guild.medal },
        { "guild_notice", guild.notice }, { "min_apply_grade", guild.minGrade },
        { "auto_approve_apply", int { guild.autoApprove } }, { "position_name_str", guild.titles } };
}

void Guilds::Tell(Player& player)
{
    const Maybe<Guild> guild = Of(player);
    // Values are set for absent players too; just the messages below need him online.
    player.SetAll({ { "guildName", guild ? guild->name : "" }, { "guildMedalId", guild ? guild->medal : 0 },
        { "guildLevel", guild ? guild->Level() : 0 } });
    if (!player.IsOnline()) {
        return;
    }
    player.Push(2158, guild ? Settings(*guild) : ActionParam());
    if (guild) {
        player.Push(
            2159, { { "exp", guild->exp }, { "level", guild->Level() }, { "power", Power(player.realm, *guild) } });
        player.Push(2172, { { "silver", guild->silver } });
    }
}

void Guilds::TellMembers(Realm& realm, const Guild& guild)
{
    for (Player& member : Members(realm, guild)) {
        Tell(member);
    }
}
