/*
 * Handles the daily work for a guild: paying for buildings, buying hammers and opening a chest for
 * each task that the guild has fulfilled. Progress is shared and lies in the guild's "tasks",
 * raised through Guilds::CountTask; what one player has built and opened lies in his GuildWork, so
 * a change of guild gives him no second round. BeginGuildsDay sets the shared part anew and the
 * handler of the new day clears the personal one. Chests that were earned but left closed are
 * added to the day's untaken goods.
 */
#include "families/GuildWorkAnswers.h"
#include "standin/Rules.h"
#include "standin/guild/club/Guilds.h"
#include "tables/guild/GuildTables.h"

namespace {

constexpr int kHammer = 80009;

/// What a player has done today, in whatever guild.
struct GuildWork {
    static constexpr auto kSavedAs = "guildWork";
    void Keep(Keeper& keep) { keep(builds, chests); }

    std::map<int, int> builds; // by building
    std::set<int> chests; // by task
};

// Entries have to be finished JSON, since they are joined without escaping; none at all give an
// empty list.
std::string JsonListText(const std::vector<std::string>& entries)
{
    return R"({"list":[)" + Text::Join(entries, ",") + "]}";
}

ActionParam BuildingsToday(Player& player)
{
    std::vector<std::string> entries;
    for (const auto& [id, times] : player.State<GuildWork>().builds) {
        entries.push_back(R"({"id":)" + ToText(id) + R"(,"time":)" + ToText(times) + "}");
    }
    return { { "json", JsonListText(entries) }, { "hammers", player.Int("guildHammers") } };
}

ActionParam GuildTasksToday(const Player& player)
{
    Guild& guild = Need(Guilds::Of(player));
    std::vector<std::string> entries;
    for (const DataGuildTask& row : Rules::Rows<TableGuildTask>()) {
        const int opened = player.State<GuildWork>().chests.contains(static_cast<int>(row.id));
        entries.push_back(R"({"id":)" + ToText(row.id) + R"(,"progress":)" + ToText(guild.tasks[row.type])
            + R"(,"is_open_today":)" + ToText(opened) + "}");
    }
    return { { "json", JsonListText(entries) } };
}

ActionParam BuildForGuild(Call& call)
{
    Player& player = call.Who();
    const auto rows = Rules::Rows<TableGuildBuild>();
    const int place = call.Int("index");
    // The index counts from 1, so index 1 means rows[0]; the bounds are checked before the row is
    // read.
    Require(Guilds::Of(player) && place >= 1 && place <= std::ssize(rows));
    const DataGuildBuild& row = rows[static_cast<size_t>(place - 1)];
    // A reference into his state: the increment below is what the daily limit sees next time.
    int& times = player.State<GuildWork>().builds[static_cast<int>(row.id)];
    Require(times < row.limit_daily);
    // Payment precedes the count and the reward, so that a refusal here leaves both as they were.
    Rewards::Take(player, Rewards::FromTable({ row.cost_str }));
    ++times;
    Rewards::Present(call, Rewards::FromTable({ row.gain_pack1, row.gain_pack2 }));
    Guilds::CountTask(player, Guilds::kBuildings);
    player.Did(Deeds::kGuildDonated);
    return { { "id", row.id }, { "times", times }, { "hammers", player.Int("guildHammers") } };
}

ActionParam BuyHammers(Call& call)
{
    constexpr int kPrices = 10110;
    Player& player = call.Who();
    const bool ten = call.Int("index") == 2;
    // The flag doubles as the position in the setting: 0 holds the price of one hammer, 1 that of
    // ten.
    Rewards::Take(player, { { Rewards::kPaidDiamonds, Rules::Setting(kPrices, ten) } });
    Rewards::Give(player, { { kHammer, ten ? 10 : 1 } });
    return { { "hammers", player.Int("guildHammers") } };
}

// The same for each task, whatever the guild's level.
const Rewards::Items& ContentsOfTaskChest()
{
    static const Rewards::Items contents { { Guilds::kCoins, 30 }, { Guilds::kContribution, 10 } };
    return contents;
}

/// False when the guild hasn't done the task, or he has opened it before.
bool TryOpenTaskChest(Player& player, Guild& guild, const DataGuildTask& row)
{
    // The order matters: the chest is marked as opened by the insertion, which mustn't happen
    // before the target is reached. The insertion reports false for a chest that was opened
    // earlier.
    return guild.tasks[row.type] >= row.GetTarget(guild.Level())
        && player.State<GuildWork>().chests.insert(static_cast<int>(row.id)).second;
}

ActionParam OpenTaskChest(Call& call)
{
    Guild& guild = Guilds::Own(call);
    Require(TryOpenTaskChest(call.Who(), guild, Need(Rules::Find<TableGuildTask>(call.Int("taskID")))));
    Rewards::Present(call, ContentsOfTaskChest());
    return { { "taskID", call.Int("taskID") } };
}

// Goes through the same check as OpenTaskChest, so a chest opened by hand isn't paid twice.
void OpenAllTaskChests(Player& player, Rewards::Items& untaken)
{
    const Maybe<Guild> guild = Guilds::Of(player);
    for (const DataGuildTask& row : Rules::Rows<TableGuildTask>()) {
        if (guild && TryOpenTaskChest(player, *guild, row)) {
            Rewards::Add(untaken, ContentsOfTaskChest());
        }
    }
}

/// Invented members do their day's work at once, the more of it the higher their guild. It leaves a little of each task
/// to the real ones.
void BeginGuildsDay(Realm& realm)
{
    constexpr int kMostContribution = 30;
    for (auto& [id, guild] : Guilds::All(realm)) {
        const int level = guild.Level();
        int invented = 0;
        for (auto& [playerId, member] : guild.members) {
            const bool works = realm.Find(playerId)->IsInvented();
            // Spreads the work over 0 to 29 by player and day: player 10 on day 101 gives 70 +
            // 1111 = 1181, and the remainder by 30 is 11. Real members start from 0.
            member.today = works ? (playerId * 7 + ServerTime::Today() * 11) % kMostContribution : 0;
            member.contribution += member.today;
            invented += works;
        }
        for (const DataGuildTask& row : Rules::Rows<TableGuildTask>()) {
            const int left = row.type == Guilds::kBuildings ? 1 : 3;
            // Assigning drops yesterday's progress. With a target of 20 at level 3, four invented
            // members could do 4 * 5 = 20 but stop at 17; two of them reach 10. A target below
            // what is left for people gives 0.
            guild.tasks[row.type] = std::clamp(row.GetTarget(level) - left, 0, invented * (2 + level));
        }
    }
}

}

// Does nothing for a player without a guild. The others are told too because the progress is
// common to them.
void Guilds::CountTask(Player& player, Task task, int times)
{
    if (const Maybe<Guild> guild = Of(player)) {
        guild->tasks[task] += times;
        for (const Player& member : Members(player.realm, *guild)) {
            member.Push(2212, GuildTasksToday(member));
        }
    }
}

void AddGuildWorkAnswers(Answers& answers)
{
    answers.Add(2207, [](Call& call) { return BuildingsToday(call.Who()); });
    answers.Add(2208, BuildForGuild);
    answers.Add(2209, BuyHammers);
    answers.Add(2212, [](Call& call) { return GuildTasksToday(call.Who()); });
    answers.Add(2213, OpenTaskChest);
    // Hammers are kept as a plain value of the player, so giving or counting the item is led
    // there; BuyHammers relies on it when it reads the new number.
    answers.goodsOfItem[kHammer] = {
        .change = [](Player& player, const DataItem&, int amount) { player.Add("guildHammers", amount); },
        .count = [](Player& player, const DataItem&) { return player.Number("guildHammers"); },
    };
    for (const Deed deed : { Deeds::kDuelFought, Deeds::kStageWon }) {
        answers.OnDeed(deed) +=
            [](Player& player, int times, int) { Guilds::CountTask(player, Guilds::kBattles, times); };
    }
    answers.onNewRealm += BeginGuildsDay;
    answers.onRealmDay += BeginGuildsDay;
    answers.onDayEnds += OpenAllTaskChests;
    answers.onNewDay += [](Player& player) { player.State<GuildWork>() = {}; };
    answers.onTell += [](Player& player) {
        // GuildTasksToday needs a guild, so those without one are passed over.
        if (Guilds::Of(player)) {
            player.Push(2207, BuildingsToday(player));
            player.Push(2212, GuildTasksToday(player));
        }
    };
}
