/*
 * Picks a random arcade mode name and turns the rewards of rescue events into whole item counts.
 * Money is scaled once in the stored row; shares that depend on the player are worked out at each
 * call of GetAward().
 */
#include "tables/modes/RescueTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"
#include "util/Random.h"
#include "util/goods/Awards.h"
#include "util/goods/MoneyRate.h"
#include "util/text/Language.h"

TableBananaMode& TableBananaMode::Instance() { return Singleton<TableBananaMode>::Instance(); }

TableRescueBuff& TableRescueBuff::Instance() { return Singleton<TableRescueBuff>::Instance(); }

TableRescueMode& TableRescueMode::Instance() { return Singleton<TableRescueMode>::Instance(); }

std::string TableBananaMode::GetRandomType() const
{
    const int count = static_cast<int>(Count());
    // An empty table is caught first, as no index would be valid in it.
    return count == 0 ? "" : Util::GetLanguageStr(Values()[Util::RandomRange(count)].name_id);
}

void DataRescueMode::OnReaded()
{
    if (award.empty() || award[0].size() < 2) {
        return;
    }
    for (Floats& reward : award) {
        if (reward.size() >= 2 && reward[0] == kMoneyItem) {
            // Changes the row itself, so a second run would multiply the money again, and
            // GetAward() mustn't apply the rate.
            reward[1] *= static_cast<float>(GameDefines::MONEY_RATE);
        }
    }
}

IntLists TableRescueMode::GetAward(const DataRescueMode& data)
{
    constexpr int kBreakStoneShare = 280124;
    constexpr int kBreakStone = 81118;
    IntLists rewards;
    for (const Floats& reward : data.award) {
        if (reward.size() < 2) {
            continue;
        }
        const int item = ToInt(reward[0]);
        // Below 1 the value is a share of the player's break stone award: 0.5 with an award of 300
        // gives 150 of kBreakStone. From 1 up it is an ordinary count and the item id is kept.
        if (item == kBreakStoneShare && reward[1] < 1) {
            const auto most = static_cast<float>(Util::GetRoleBreakStoneAward());
            rewards.push_back({ kBreakStone, ToInt(reward[1] * most) });
        } else {
            rewards.push_back({ item, ToInt(reward[1]) });
        }
    }
    return rewards;
}
