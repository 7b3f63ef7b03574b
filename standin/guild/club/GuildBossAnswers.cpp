#include "families/GuildBossAnswers.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/guild/club/Guilds.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildTables.h"

#include <cmath>

namespace {

// A player's values; the first two go out with the snapshot.
constexpr auto kBossFights = "TodayBossStageBattleTimes", kBossRetries = "TodayBossStageBattleReplayTimes",
               kBossFightOpen = "guildBossFightOpen", kBestBossDamage = "guildBossBestDamage";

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
    constexpr int kRetryFees = 10122, kDearest = 5;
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
Rewards::Items GuildBossAward(const Guild& guild, const Player& player, int damage)
{
    const DataGuildBoss& boss = Need(Rules::Find<TableGuildBoss>(guild.bossStage));
    const double effort = 1 + std::min(20.0 * damage / static_cast<double>(boss.BaseHp), 1.0);
    const auto paid = [&](double amount) { return ToInt(std::ceil((1 + guild.RightsOf(player).awardRate) * amount)); };
    const auto capped = [&](const Floats& rate) {
        return paid(std::floor(std::min<double>(effort * rate.at(0) * boss.AwardMoney, rate.at(1))));
    };
    return Rewards::FromTable({ { Rewards::kPaidDiamonds, capped(boss.RewardRmbDiamondRate) },
        { Guilds::kCoins, capped(boss.RewardGuildCoinRate) }, { Rewards::kGold, paid(effort * boss.AwardMoney) },
        { Guilds::kContribution, paid(effort * boss.AwardExp) } });
}

ActionParam SettleGuildBoss(Call& call)
{
    Player& player = call.Who();
    Guild& guild = Guilds::Own(call);
    const bool sweep = call.Int("bOneKey") > 0;
    const int damage = sweep ? player.Int(kBestBossDamage) : std::max(call.Int("sum_damage"), 0);
    Require(sweep ? player.Int(kBossFights) == 0 && damage > 0 : player.Int(kBossFightOpen) > 0);
    player.Set(kBossFights, 1);
    player.Set(kBossFightOpen, 0);
    player.Set(kBestBossDamage, std::max(player.Int(kBestBossDamage), damage));
    const Rewards::Items award = GuildBossAward(guild, player, damage);
    HurtGuildBoss(guild, player, damage);
    sweep ? Rewards::Present(call, award) : Rewards::Give(player, award);
    player.Did(Deeds::kGuildBossFought);
    return { { "rmbdiamondAward", award.Get(Rewards::kPaidDiamonds) }, { "guildcoinAward", award.Get(Guilds::kCoins) },
        { "moneyAward", award.Get(Rewards::kGold) }, { "contributionAward", award.Get(Guilds::kContribution) },
        { "sumdamage", damage }, { "oneKey", int { sweep } } };
}

/// A boss that was beaten is followed by the next; then half of the invented members attack, none of those who look in
/// later, and leave the end of it to people.
void BeginBossDay(Realm& realm)
{
    constexpr int kDamageForLevel = 16, kLeftForPeople = 5; // a part of its life
    for (auto& [id, guild] : Guilds::All(realm)) {
        if (guild.bossLife == 0) {
            guild.bossStage += Rules::Find<TableGuildBoss>(guild.bossStage + 1) ? 1 : 0;
            guild.bossLife = Need(Rules::Find<TableGuildBoss>(guild.bossStage)).BaseHp;
        }
        const DataGuildBoss& boss = Need(Rules::Find<TableGuildBoss>(guild.bossStage));
        Enrich(guild, boss.DailySliver);
        guild.bossDamage.clear();
        for (const Player& member : Guilds::Members(realm, guild)) {
            if (member.IsInvented() && Presence::IsAbout(member) && member.id % 4 > 0) {
                const int damage = member.Level() * kDamageForLevel;
                guild.bossDamage[member.id] = damage;
                guild.bossLife
                    = std::max(guild.bossLife - damage, std::min(guild.bossLife, boss.BaseHp / kLeftForPeople));
            }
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
    answers.onNewRealm += BeginBossDay;
    answers.onRealmDay += BeginBossDay;
}
