/*
 * Turns the effort of an attack and the position's extra share into whole rewards, rounded up.
 */
#include "features/guild/club/GuildBossAward.h"

#include "tables/guild/GuildBossTables.h"

#include <algorithm>
#include <cmath>

GuildBossAward::GuildBossAward(const DataGuildBoss& boss, float effort, float extra)
{
    const auto raised = [=](float amount) { return ToInt(std::ceil((1 + extra) * amount)); };
    const auto capped = [&](Floats rate) { // the share of the gold, and the most
        rate.resize(2);
        // The cap applies before the extra: 1.5 * 0.5 * 1000 is 750, a cap of 600 cuts it, and an
        // extra of 0.25 makes it 750 again.
        return raised(std::floor(std::min(effort * rate[0] * static_cast<float>(boss.AwardMoney), rate[1])));
    };
    diamonds = capped(boss.RewardRmbDiamondRate);
    medals = capped(boss.RewardGuildCoinRate);
    gold = raised(effort * static_cast<float>(boss.AwardMoney));
    contribution = raised(effort * static_cast<float>(boss.AwardExp));
}
