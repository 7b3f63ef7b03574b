/*
 * Runs a daily boss battle: a fight is begun, its damage is reported while it lasts, and its end
 * adds that damage to the player's BossDay and brings an award. Rankings of players and guilds
 * aren't stored but worked out anew from the realm's fighters whenever they are sent or needed,
 * with the invented players' damage computed from id, power and time. BossGoals is shared by the
 * realm and remembers who led at each goal. When a day ends, CloseBossDay must write the ranks
 * before EndBossDay reads them, mails the awards and empties the record.
 */
#include "families/WorldBossAnswers.h"

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/account/Presence.h"
#include "standin/account/Servers.h"
#include "standin/events/Activities.h"
#include "standin/ranks/Standings.h"
#include "standin/social/chat/Mail.h"
#include "tables/events/EEventType.h"
#include "tables/modes/WorldBossTables.h"
#include "util/Time.h"

namespace {

constexpr int kBossHours = 20162, kBossPrices = 20163, kBossFreeFights = 20164; // settings
constexpr int kMostDamage = 10'000'000; // of one fight

/// A player's day with the boss.
struct BossDay {
    static constexpr auto kSavedAs = "worldBoss";
    void Keep(Keeper& keep)
    {
        keep(score, best, fights, bought, fighting, rank, guildRank, shared, taken, extra, soFar);
    }
    int score = 0, best = 0;
    int fights = 0, bought = 0; // the first without those bought
    // Either 0 or 1. BeginBossFight sets it and CountBossFight clears it, so a second report of
    // the same fight finds nothing to count.
    int fighting = 0; // a fight whose result is still to come
    int rank = 0, guildRank = 0; // when the day had ended
    bool shared = false;
    std::set<int> taken;
    int extra = 0; // bought and not yet fought, also on earlier days
    int soFar = 0; // the damage of the fight that is under way
};

/// Who led when the day's damage came to each of the leader's goals.
struct BossGoals {
    struct Reached {
        void Keep(Keeper& keep) { keep(leader, time); }
        int leader = 0;
        int64_t time = 0; // as the client counts seconds
    };

    static constexpr auto kSavedAs = "worldBossGoals";
    void Keep(Keeper& keep) { keep(day, reached); }
    // The day to which the reached goals belong. PushBossLeader empties them when it finds another
    // day here.
    int day = 0;
    std::map<int, Reached> reached;
};

// The setting holds hours and minutes in turn: place 0 is the opening hour and 1 its minute, 2 and
// 3 are the same for the closing. With 12, 30, 14, 0 the boss comes at 12:30 and goes at 14:00.
DateTime BossHour(size_t place)
{
    const DateTime midnight = ServerTime::StartOf(ServerTime::Today()).Date();
    return midnight.AddHours(Rules::Setting(kBossHours, place)).AddMinutes(Rules::Setting(kBossHours, place + 1));
}

bool BossIsHere(Player& player)
{
    const DateTime now = ServerTime::Now();
    // Both ends are excluded, so at the exact moment of opening the boss isn't here yet.
    return now > BossHour(0) && now < BossHour(2) && Activities::Running(player, EEventType::DevilBattle);
}

bool BossIsShared(Player& player)
{
    // These are remainders of the day number by seven, counted so that Monday is 0.
    constexpr int kWednesday = 2, kSaturday = 5;
    const int weekday = ServerTime::Today() % 7;
    return (weekday == kWednesday || weekday == kSaturday) && Activities::Running(player, EEventType::CrossWorldBoss);
}

int ClothesOfFighter(const Player& player) { return std::max(player.Int("leadClothesId"), 1); }

/// How often an invented player has fought today: one to three times. Who is always about spreads them over the hours,
/// the others fight when they look in.
int FightsOf(const Player& invented)
{
    // The id alone decides, so the number stays the same on each call: id 16 gives 16 / 3 % 3 + 1
    // = 3, id 10 gives 1.
    const int most = invented.id / 3 % 3 + 1;
    if (ServerTime::Now() <= BossHour(0)) {
        return 0;
    }
    if (!Presence::IsAbout(invented)) {
        // Who has left counts as having done all his fights if he was still seen after the
        // opening, and none otherwise.
        return Presence::WasHereToday(invented) && Presence::LastSeen(invented) > BossHour(0) ? most : 0;
    }
    const double share = (ServerTime::Now() - BossHour(0)).TotalSeconds() / (BossHour(2) - BossHour(0)).TotalSeconds();
    const double own = (invented.id % 10 + 1) * 0.1; // one of ten at once, the others spread over the hours
    // The sum is cut to a whole number, so own shifts the moment of each fight. With most = 2 and
    // own = 0.5 the first fight counts when a quarter of the hours has passed, the second at three
    // quarters.
    return static_cast<int>(std::clamp(share, 0.0, 1.0) * most + own);
}

/// The invented fight as well as a player of their power can.
int DamageOf(const Player& player)
{
    constexpr int kPowerForOne = 70; // a good fight at a power of 110,000 brings 1,600
    if (!player.IsInvented()) {
        return player.State<BossDay>().score;
    }
    // Between 80 and 120 in steps of ten, changing with the day but not within it. Id 3 on day
    // 19000 gives 19021 % 5 = 1, so 90 percent; at a power of 110,000 one fight is then 1571 * 90
    // / 100 = 1413.
    const int form = (player.id * 7 + ServerTime::Today()) % 5 * 10 + 80; // percent
    return FightsOf(player) * (player.Power() / kPowerForOne) * form / 100;
}

// The other methods take the first entry as the leader, so the order has to be by falling damage.
std::vector<Standing> BossFighters(Realm& realm) { return StandingsBy(realm, DamageOf); }

/// Each guild by the best of its fighters, with the damage of all.
std::vector<Standing> BossGuilds(const std::vector<Standing>& fighters)
{
    std::vector<Standing> guilds;
    for (const Standing& each : fighters) {
        // The fighters come strongest first, so the entry that founds a guild's row is its best
        // member; later ones add their damage to it. Fighters of 500 in guild 7 and of 400 and 300
        // in guild 8 put guild 8 first with 700. Who has no guild is passed over.
        const auto guild = std::ranges::find(
            guilds, each.player->GuildId(), [](const Standing& known) { return known.player->GuildId(); });
        if (guild != guilds.end()) {
            guild->value += each.value;
        } else if (each.player->GuildId() > 0) {
            guilds.push_back(each);
        }
    }
    // Stable, so that among guilds of equal damage the one with the stronger best fighter stays
    // ahead.
    std::ranges::stable_sort(guilds, std::greater(), &Standing::value);
    return guilds;
}

ActionParam FighterRecord(const Player& player)
{
    const BossDay& day = player.State<BossDay>();
    return { { "UserID", player.id }, { "Score", DamageOf(player) }, { "Name", player.Name() },
        { "GuildID", player.GuildId() }, { "GuildName", player.Text("guildName") }, { "BestScore", day.best },
        { "Times", day.fights + day.bought - day.extra }, { "BuyTimes", day.bought },
        { "ServerId", ServerOf(player) } };
}

void PushBossRankings(const Player& player, const std::vector<Standing>& fighters)
{
    ActionParam::List persons, guilds;
    for (const Standing& each : fighters) {
        persons.push_back(FighterRecord(*each.player));
    }
    // A guild's name, medal and server are read from its best fighter, whose player the standing
    // holds.
    for (const auto& [best, damage] : BossGuilds(fighters)) {
        guilds.push_back({ { "GuildID", best->GuildId() }, { "Score", damage }, { "Name", best->Text("guildName") },
            { "GuildMedalID", best->Int("guildMedalId") }, { "ServerId", ServerOf(*best) } });
    }
    player.Push(4018, { { "list", persons } });
    player.Push(4019, { { "list", guilds } });
}

void PushBossLeader(Player& player, const Player* leader)
{
    ActionParam first;
    ActionParam::List reached;
    if (leader) {
        const int score = DamageOf(*leader);
        first = { { "score", score }, { "leader", leader->id }, { "leaderName", leader->Name() },
            { "guildID", leader->GuildId() }, { "guildName", leader->Text("guildName") },
            { "currentClothesId", ClothesOfFighter(*leader) } };
        BossGoals& goals = player.realm.State<BossGoals>();
        // Reads the stored day and replaces it in one step, so the goals are emptied once, at the
        // first push of a new day.
        if (std::exchange(goals.day, ServerTime::Today()) != ServerTime::Today()) {
            goals.reached.clear();
        }
        const double begin = (BossHour(0) - Util::Date(0)).TotalSeconds();
        // Counted no further than the closing, so a push late in the evening doesn't give a goal a
        // time after the battle.
        const double passed = (std::min(ServerTime::Now(), BossHour(2)) - BossHour(0)).TotalSeconds();
        for (const auto& goal : Rules::Rows<TablePVBossTable_LeaderEffect>()) {
            // A goal that is already recorded keeps its leader and time, even when somebody else
            // leads later. Damage equal to the need isn't enough yet.
            if (goal.Need < score && !goals.reached.contains(goal.Id)) { // the invented have come there over the hours
                // An invented leader's time is placed in proportion to his damage: a need of 3,000
                // at a score of 12,000, two hours after the opening, is dated half an hour after
                // it. A real leader gets the present moment.
                const double share = leader->IsInvented() ? static_cast<double>(goal.Need) / score : 1;
                goals.reached[goal.Id] = { leader->id, static_cast<int64_t>(begin + passed * share) };
            }
        }
        for (const auto& [goal, at] : goals.reached) {
            // The realm may not find the leader any more; his id is still sent, with an empty
            // name.
            const Maybe<Player> then = player.realm.Find(at.leader);
            reached.push_back({ { "ID", goal }, { "DevilBattleID", goal }, { "LeaderID", at.leader },
                { "LeaderName", then ? then->Name() : std::string() }, { "FinishiedTime", at.time } });
        }
    }
    player.Push(4021, first);
    player.Push(4023, { { "list", reached } });
}

void PushBossDay(Player& player)
{
    std::string taken;
    for (const int id : player.State<BossDay>().taken) {
        // Each id is followed by a comma, the last one too: 1 and 3 become "1,3,".
        taken += Format("{0},", id);
    }
    player.Push(4026, { { "list", taken } });
    player.Push(4028, FighterRecord(player));
}

void PushBossRivals(Player& player)
{
    // Worked out once and used for both pushes, so that the leader sent is the first of the list
    // sent.
    const std::vector<Standing> fighters = BossFighters(player.realm);
    PushBossRankings(player, fighters);
    PushBossLeader(player, fighters.empty() ? nullptr : fighters.front().player);
}

void PushBossNews(Player& player)
{
    PushBossDay(player);
    PushBossRivals(player);
}

Rewards::Items AwardOfDamage(int damage)
{
    IntLists award;
    for (const auto& row : Rules::Rows<TablePVBossTable_BattleReward>()) {
        // The last row that the damage reaches wins, so the table has to rise. With rows at 100,
        // 1,000 and 5,000 a damage of 3,000 takes the second, and one of 50 leaves the award
        // empty.
        award = row.Damage <= damage ? row.Award : award;
    }
    return Rewards::FromTable(award);
}

/// Returns what it brings.
Rewards::Items CountBossFight(Player& player, int damage)
{
    BossDay& day = player.State<BossDay>();
    // Clearing soFar here doesn't harm a cut-off fight: its damage came in by value before this
    // line.
    day.fighting = day.soFar = 0;
    day.best = std::max(day.best, damage);
    day.score += damage;
    // AwaitBossResult compares this total to learn whether a result has come, so each counted
    // fight has to raise it.
    player.Did(Deeds::kWorldBossFought);
    return AwardOfDamage(damage);
}

/// The game has ended in the middle of a fight: it counts as far as it came.
Rewards::Items CountCutOffFight(Player& player)
{
    const BossDay& day = player.State<BossDay>();
    return day.fighting > 0 ? CountBossFight(player, day.soFar) : Rewards::Items();
}

void MailCutOffFight(Player& player) { Mail::SendUntaken(player, "世界首领", CountCutOffFight(player)); }

/// A result that his client has kept comes first.
void AwaitBossResult(Player& player)
{
    constexpr double kPatience = 60; // seconds
    if (player.State<BossDay>().fighting == 0) {
        return;
    }
    // The total at login is remembered. If it was 4 and the client's own result makes it 5 within
    // the minute, nothing more happens; if it is still 4, the fight is closed with the last damage
    // reported. The player is held by reference and must outlive the wait.
    player.realm.After(kPatience, [&player, fights = player.Total(Deeds::kWorldBossFought)] {
        if (player.Total(Deeds::kWorldBossFought) == fights) { // else it has counted, and another may be under way
            MailCutOffFight(player);
            PushBossNews(player);
        }
    });
}

ActionParam BeginBossFight(Call& call)
{
    Player& player = call.Who();
    BossDay& day = player.State<BossDay>();
    const bool isFree = day.fights < Rules::Setting(kBossFreeFights);
    Require(BossIsHere(player) && (isFree || day.extra > 0));
    // Has to come before the new fight is marked: counting the old one clears fighting and soFar,
    // and would otherwise close the fight that is just beginning.
    MailCutOffFight(player);
    // The free fights are used up first, so bought ones are kept for as long as possible.
    isFree ? ++day.fights : --day.extra;
    day.fighting = 1;
    // Kept with the day, because the closing and the mailing of awards choose by this and don't
    // ask for the weekday again.
    day.shared = BossIsShared(player);
    PushBossDay(player);
    return {};
}

ActionParam KeepBossDamage(Call& call)
{
    BossDay& day = call.Who().State<BossDay>();
    // Each report replaces the one before, so it must carry the whole damage of the fight so far.
    // Without a fight under way it leaves 0.
    day.soFar = day.fighting > 0 ? std::clamp(call.Int("score"), 0, kMostDamage) : 0;
    return {};
}

ActionParam EndBossFight(Call& call)
{
    Player& player = call.Who();
    const BossDay& day = player.State<BossDay>();
    if (day.fighting == 0) {
        return {}; // it is told again
    }
    const bool swept = call.Int("sweep") > 0;
    // A sweep counts the day's best damage again instead of a reported one, but it too needs a
    // fight that was begun.
    const int damage = swept ? day.best : std::clamp(call.Int("score"), 0, kMostDamage);
    // Compared before the fight is counted, since counting raises best and no damage would exceed
    // it afterwards.
    const bool record = damage > day.best;
    const Rewards::Items award = CountBossFight(player, damage);
    PushBossNews(player);
    if (swept) {
        Rewards::Present(call, award);
        return {};
    }
    Rewards::Give(player, award);
    std::string text;
    for (const auto& [item, count] : award) {
        text += Format("{0},{1};", item, count);
    }
    const int rank = PlaceAmong(BossFighters(player.realm), player);
    player.Push(4020, { { "sumDamage", damage }, { "rank", rank }, { "award", text }, { "bNewRecord", record } });
    return {};
}

ActionParam BuyBossFight(Call& call)
{
    Player& player = call.Who();
    BossDay& day = player.State<BossDay>();
    // The price depends on how many were bought today, the first one being at place 0. A price of
    // 0 refuses the purchase.
    const int price = Rules::Setting(kBossPrices, static_cast<size_t>(day.bought));
    Require(price > 0 && BossIsHere(player));
    // Paid before the counters rise, so that a refused payment adds no fight.
    Rewards::Take(player, { { Rewards::kPaidDiamonds, price } });
    ++day.bought;
    ++day.extra;
    PushBossDay(player);
    return {};
}

int LeadersDamage(Realm& realm)
{
    const std::vector<Standing> fighters = BossFighters(realm);
    return fighters.empty() ? 0 : fighters.front().value;
}

ActionParam TakeLeaderAward(Call& call)
{
    Player& player = call.Who();
    const auto& goal = Need(Rules::Find<TablePVBossTable_LeaderEffect>(call.Int("id")));
    // The order matters: the goal is marked as taken once it is known to be reached. The other way
    // round, a request that came too early would use it up. A second request fails because the
    // insertion finds the id there.
    Require(goal.Need < LeadersDamage(call.realm) && player.State<BossDay>().taken.insert(goal.Id).second);
    Rewards::Present(call, Rewards::FromTable(goal.Award));
    PushBossDay(player);
    return {};
}

/// The leader's awards are for those who fought too. There are none while servers share the boss.
void CloseBossDay(Player& player, Rewards::Items& untaken)
{
    // An absent player's open fight is settled first, as it may be the only one that gives him a
    // score today. The fight of a player who is online stays open and passes into the new day.
    if (!player.IsOnline()) {
        Rewards::Add(untaken, CountCutOffFight(player));
    }
    BossDay& day = player.State<BossDay>();
    if (day.score == 0) {
        return;
    }
    const std::vector<Standing> fighters = BossFighters(player.realm), guilds = BossGuilds(fighters);
    day.rank = PlaceAmong(fighters, player);
    const auto own
        = std::ranges::find(guilds, player.GuildId(), [](const Standing& guild) { return guild.player->GuildId(); });
    // Ranks count from 1; 0 means that he has no guild in the list, and brings no guild award.
    day.guildRank = own == guilds.end() ? 0 : static_cast<int>(own - guilds.begin()) + 1;
    for (const auto& goal : Rules::Rows<TablePVBossTable_LeaderEffect>()) {
        // Goals whose award he has already fetched are skipped, because the insertion fails for
        // them.
        if (!day.shared && goal.Need < fighters.front().value && day.taken.insert(goal.Id).second) {
            Rewards::Add(untaken, Rewards::FromTable(goal.Award));
        }
    }
}

/// He himself first.
ActionParam BossOnlookers(Call& call)
{
    constexpr size_t kMost = 12;
    std::vector<Player*> around;
    std::ranges::transform(BossFighters(call.realm), std::back_inserter(around), &Standing::player);
    // He is taken out wherever he ranks and put in front afterwards, so he appears once and at
    // most eleven others follow, strongest first.
    std::erase_if(around, [&](const Player* each) { return each == &call.Who() || !Presence::IsAbout(*each); });
    around.insert(around.begin(), &call.Who());
    around.resize(std::min(around.size(), kMost));
    ActionParam::List list;
    for (const Player* each : around) {
        list.push_back({ { "UserId", each->id }, { "PlayerName", each->Name() },
            { "ClubName", each->Text("guildName") }, { "clothesId", ClothesOfFighter(*each) },
            { "titleId", each->Int("leadTitleId") }, { "serverId", ServerOf(*each) } });
    }
    return { { "arr", list } };
}

/// The first three ranks have a row each; the others begin at the first number of their text.
template <class Table, class Row>
void MailRankAward(Player& player, std::string_view words, int rank, std::string Row::* text, IntLists Row::* award)
{
    const Row* won = nullptr;
    int place = 0;
    for (const Row& row : Rules::Rows<Table>()) {
        ++place;
        // The last row that begins at or before the rank wins. With texts "1", "2", "3", "4-10"
        // and "11-50" rank 7 ends at the fourth row. A text without a leading number counts as 0,
        // and then the row's place decides. Rank 0 matches no row, so no mail is sent.
        won = rank >= std::max(place, std::atoi((row.*text).c_str())) ? &row : won;
    }
    if (won) {
        Mail::Send(player,
            { .title = "世界首领排名奖励",
                .text = Format("{0}\n{1}", words, rank),
                .items = Rewards::FromTable(won->*award) });
    }
}

void EndBossDay(Player& player)
{
    constexpr std::string_view kOwn = "你的伤害名次：", kGuilds = "你的俱乐部的伤害名次：";
    // The old day is moved out and an empty one put in its place, so the mails below read the copy
    // while new fights already count for the new day.
    const BossDay day = std::exchange(player.State<BossDay>(), {});
    player.State<BossDay>().fighting = day.fighting; // its award is still to come
    player.State<BossDay>().soFar = day.soFar;
    player.State<BossDay>().extra = day.extra;
    // Who hasn't scored gets no mail. Otherwise the day's shared mark picks the pair of tables for
    // the ranks.
    if (day.score > 0 && day.shared) {
        using Person = DataPVBossTable_RewardForPersonMultiServer;
        using Guild = DataPVBossTable_RewardForGuildMultiServer;
        MailRankAward<TablePVBossTable_RewardForPersonMultiServer>(
            player, kOwn, day.rank, &Person::RankShow, &Person::RewardString);
        MailRankAward<TablePVBossTable_RewardForGuildMultiServer>(
            player, kGuilds, day.guildRank, &Guild::RankShow, &Guild::RewardString);
    } else if (day.score > 0) {
        using Person = DataPVBossTable_RewardForPerson;
        using Guild = DataPVBossTable_RewardForGuild;
        MailRankAward<TablePVBossTable_RewardForPerson>(player, kOwn, day.rank, &Person::BuffEffect, &Person::Award);
        MailRankAward<TablePVBossTable_RewardForGuild>(
            player, kGuilds, day.guildRank, &Guild::BuffEffect, &Guild::Award);
    }
    if (player.IsOnline()) {
        PushBossNews(player);
    }
}

}

void AddWorldBossAnswers(Answers& answers)
{
    answers.Add(4017, EndBossFight);
    answers.Add(4024, [](Call& call) -> ActionParam {
        PushBossRivals(call.Who());
        return {};
    });
    answers.Add(4025, TakeLeaderAward);
    answers.Add(4027, BuyBossFight);
    answers.Add(4029, BeginBossFight);
    answers.Add(4031, KeepBossDamage);
    answers.Add(5040, BossOnlookers);
    answers.Add(5079, [](Call&) -> ActionParam {
        ActionParam::List servers;
        // Ids count from 1, so the list runs from S1 to the number of known server names.
        for (size_t id = 1; id <= std::size(kServerNames); ++id) {
            servers.push_back({ { "ServerName", Format("S{0}", id) } });
        }
        return { { "arr", servers } };
    });
    answers.onTell += PushBossNews;
    answers.onLogin += AwaitBossResult;
    answers.onDayEnds += CloseBossDay;
    answers.onNewDay += EndBossDay;
}
