#include "families/GuildBossAnswers.h"
#include "features/guild/club/GuildBossAward.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/guild/club/Guilds.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildTables.h"

namespace {

// A player's values; the first two go out with the snapshot.
constexpr auto kBossFights = "TodayBossStageBattleTimes", kBossRetries = "TodayBossStageBattleReplayTimes",
               kBossFightOpen = "guildBossFightOpen", kBestBossDamage = "guildBossBestDamage";

/// How far the bosses' days have been lived through.
struct BossCalendar {
    static constexpr auto kSavedAs = "guildBossDays";
    void Keep(Keeper& keep) { keep(day); }
    int day = 0;
};

/// Never more than the table gives now.
int64_t BossLife(const Guild& guild)
{
    return std::min<int64_t>(guild.bossLife, Need(Rules::Find<TableGuildBoss>(guild.bossStage)).BaseHp);
}

ActionParam GuildBossState(const Player& player)
{
    const Guild& guild = Need(Guilds::Of(player));
    std::vector<std::string> entries;
    for (const auto& [id, damage] : guild.bossDamage) {
        entries.push_back(Format("{0},{1},0", id, damage));
    }
    return { { "boss_id", guild.bossStage }, { "boss_hp", BossLife(guild) }, { "damage_Str", Text::Join(entries, ";") },
        { "todayBossStageBattleTimes", player.Int(kBossFights) },
        { "todayBossBattleReplayTimes", player.Int(kBossRetries) }, { "maxBossDamage", player.Int(kBestBossDamage) } };
}

/// A fight that is begun anew gives the day's attack back, for a fee that rises.
ActionParam StartGuildBoss(Call& call)
{
    constexpr int kRetryFees = 10122, kDearest = 5, kNews = 2024;
    Player& player = call.Who();
    Require(Guilds::Of(player));
    const bool retry = call.Int("is_replay") > 0;
    const bool allowed = retry ? player.Int(kBossFightOpen) > 0 : player.Int(kBossFights) == 0;
    if (allowed && retry) {
        const auto step = static_cast<size_t>(std::min(player.Int(kBossRetries), kDearest));
        Rewards::Take(player, { { Rewards::kPaidDiamonds, Rules::Setting(kRetryFees, step) } });
        player.Add(kBossRetries, 1);
    }
    if (allowed) {
        player.Set(kBossFights, int { !retry });
        player.Set(kBossFightOpen, int { !retry });
    } else if (!retry) {
        player.Push(kNews, { { "msg", "今天的次数用完了" }, { "show_type", 1 } });
    }
    return { { "isAllowed", int { allowed } }, { "todayReplayTimes", player.Int(kBossRetries) },
        { "isReplay", int { retry } } };
}

void Enrich(Guild& guild, int amount)
{
    guild.silver += amount;
    guild.exp += amount;
}

void HurtGuildBoss(Guild& guild, const Player& player, int damage)
{
    const int64_t life = BossLife(guild);
    guild.bossDamage[player.id] = damage;
    if (life > 0 && damage >= life) {
        Enrich(guild, Need(Rules::Find<TableGuildBoss>(guild.bossStage)).OnceSliver);
    }
    guild.bossLife = std::max<int64_t>(life - damage, 0);
}

/// From the table's award for no damage to twice that for a twentieth of the boss's life.
Rewards::Items BossPay(const Guild& guild, const Player& player, int damage)
{
    const DataGuildBoss& boss = Need(Rules::Find<TableGuildBoss>(guild.bossStage));
    const float effort = 1 + std::min(20 * static_cast<float>(damage) / static_cast<float>(boss.BaseHp), 1.f);
    const GuildBossAward award(boss, effort, guild.RightsOf(player).awardRate);
    return Rewards::FromTable({ { Rewards::kPaidDiamonds, award.diamonds }, { Guilds::kCoins, award.medals },
        { Rewards::kGold, award.gold }, { Guilds::kContribution, award.contribution } });
}

ActionParam SettleGuildBoss(Call& call)
{
    Player& player = call.Who();
    Guild& guild = Guilds::Own(call);
    const bool sweep = call.Int("bOneKey") > 0;
    const int damage = sweep ? player.Int(kBestBossDamage) : std::max(call.Int("sum_damage"), 0);
    Require(sweep ? player.Int(kBossFights) == 0 && damage > 0 : player.Int(kBossFightOpen) > 0);
    if (sweep) { // a fight has counted when it began, perhaps the day before
        player.Set(kBossFights, 1);
    }
    player.Set(kBossFightOpen, 0);
    player.Set(kBestBossDamage, std::max(player.Int(kBestBossDamage), damage));
    const Rewards::Items award = BossPay(guild, player, damage);
    HurtGuildBoss(guild, player, damage);
    if (player.Int(kBossFights) == 0) {
        guild.bossDamage.erase(player.id); // the list is of today's attacks, and his is still to come
    }
    for (const Player& member : Guilds::Members(call.realm, guild)) {
        member.Push(2169, GuildBossState(member));
    }
    sweep ? Rewards::Present(call, award) : Rewards::Give(player, award);
    player.Did(Deeds::kGuildBossFought);
    return { { "rmbdiamondAward", award.Get(Rewards::kPaidDiamonds) }, { "guildcoinAward", award.Get(Guilds::kCoins) },
        { "moneyAward", award.Get(Rewards::kGold) }, { "contributionAward", award.Get(Guilds::kContribution) },
        { "sumdamage", damage }, { "oneKey", int { sweep } } };
}

void CallNextBoss(Guild& guild)
{
    guild.bossStage += Rules::Find<TableGuildBoss>(guild.bossStage + 1) ? 1 : 0;
    guild.bossLife = Need(Rules::Find<TableGuildBoss>(guild.bossStage)).BaseHp;
    guild.bossDamage.clear();
}

/// Half of the invented members attack, none of those who look in later. A boss that they beat is followed by the next
/// at once, so that people always find one; one that people beat, on the next day.
void BeginBossDay(Realm& realm, Guild& guild)
{
    constexpr int kDamageForLevel = 16;
    guild.bossDamage.clear();
    if (guild.bossLife == 0) {
        CallNextBoss(guild);
    }
    Enrich(guild, Need(Rules::Find<TableGuildBoss>(guild.bossStage)).DailySliver);
    for (const Player& member : Guilds::Members(realm, guild)) {
        if (member.IsInvented() && Presence::IsAbout(member) && member.id % 4 > 0) {
            HurtGuildBoss(guild, member, member.Level() * kDamageForLevel);
            if (guild.bossLife == 0) {
                CallNextBoss(guild);
            }
        }
    }
}

/// Those that passed while nobody was there, too.
void BeginBossDays(Realm& realm)
{
    constexpr int kMostDays = 60;
    const int today = ServerTime::Today(), last = std::exchange(realm.State<BossCalendar>().day, today);
    const int days = last == 0 ? 1 : std::clamp(today - last, 1, kMostDays);
    for (int day = 0; day < days; ++day) {
        for (auto& [id, guild] : Guilds::All(realm)) {
            BeginBossDay(realm, guild);
        }
    }
}

}

void AddGuildBossAnswers(Answers& answers)
{
    answers.Add(2169, [](Call& call) { return GuildBossState(call.Who()); });
    answers.Add(2170, SettleGuildBoss);
    answers.Add(2171, StartGuildBoss);
    answers.ResetDaily({ kBossFights, kBossRetries });
    answers.onNewRealm += BeginBossDays;
    answers.onRealmDay += BeginBossDays;
    answers.onTell += [](Player& player) {
        if (Guilds::Of(player)) {
            player.Push(2169, GuildBossState(player));
        }
    };
}
