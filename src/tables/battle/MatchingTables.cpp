/*
 * Answers the lookups around matching: inhibit rows by type and item, a percentage interpolated
 * from power, a random tip for the player's level and the effect row for a power. The two lookups
 * by power walk their rows in order and rely on ascending powers.
 */
#include "tables/battle/MatchingTables.h"
#include "core/Manager.h"
#include "core/player/PlayerLevel.h"
#include "util/Random.h"
#include "util/text/Language.h"

TableInhibit& TableInhibit::Instance() { return Singleton<TableInhibit>::Instance(); }

TableInhibitTable_Percent& TableInhibitTable_Percent::Instance()
{
    return Singleton<TableInhibitTable_Percent>::Instance();
}

TableMatchingTip& TableMatchingTip::Instance() { return Singleton<TableMatchingTip>::Instance(); }

TablePowerEffect& TablePowerEffect::Instance() { return Singleton<TablePowerEffect>::Instance(); }

Maybe<const DataInhibit> TableInhibit::GetDataByTypeItemId(int type, int itemId) const
{
    // Searches just the rows filed under this type; the first with the item wins.
    for (const DataInhibit* row : _typeDic.Get(type)) {
        if (row->Item == itemId) {
            return row;
        }
    }
    return nullptr;
}

float TableInhibitTable_Percent::ValueIn(std::span<const DataInhibitTable_Percent> rows, float power)
{
    float lastPower = 0;
    float lastPercent = 1;
    // The first row is skipped because the curve starts at power 0 with a factor of 1 instead.
    for (const DataInhibitTable_Percent& row : rows.subspan(std::min<size_t>(1, rows.size()))) {
        const auto rowPower = static_cast<float>(row.Power);
        if (power <= rowPower) {
            // Linear between neighbouring points: if the second row has power 100 and percent 1.5,
            // a power of 50 gives 1.25. Powers beyond the last row keep its percent.
            return lastPercent + (power - lastPower) * (row.Percent - lastPercent) / (rowPower - lastPower);
        }
        lastPower = rowPower;
        lastPercent = row.Percent;
    }
    return lastPercent;
}

std::string TableMatchingTip::GetRandomTip() const
{
    const int level = PlayerLevel::Instance().Level;
    const auto tips = Where([=](const DataMatchingTip& tip) { return tip.unlock_level <= level; });
    // The level filter runs on each call, so newly unlocked tips join at once. An empty choice
    // returns before any index is drawn.
    return tips.empty() ? "" : Util::GetLanguageStr(tips[Util::RandomRange(static_cast<int>(tips.size()))]->talk_id);
}

Maybe<const DataPowerEffect> TablePowerEffect::GetDataByPower(int power) const
{
    Maybe<const DataPowerEffect> found;
    for (const DataPowerEffect& row : Values()) {
        // A power equal to a row's own reaches that row; one below the first row gives null.
        if (row.power > power) {
            break;
        }
        found = row;
    }
    return found;
}
