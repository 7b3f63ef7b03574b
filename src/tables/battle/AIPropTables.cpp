/*
 * Chooses the props that a computer opponent brings. GetAIPropList gets the number of slots from
 * the opponent's level, weighs the rows that his score admits by the animals on both sides and the
 * player's win streak, then draws without repeats. When the slots suffice for every candidate, it
 * takes them all and the weights play no part.
 */
#include "tables/battle/AIPropTables.h"
#include "core/Manager.h"
#include "core/player/PlayerScores.h"
#include "core/player/PropRecords.h"
#include "settings/BattleSettings.h"
#include "util/Random.h"

TablePropAI& TablePropAI::Instance() { return Singleton<TablePropAI>::Instance(); }

namespace {

struct WeightedProp {
    int id = 0;
    int weight = 0;
};

/// The factor of the animals in `types` that stand in `animals`.
float Factor(const Ints& types, const Ints& animals, int each)
{
    float factor = 1;
    for (const int32_t type : types) {
        if (const auto count = std::ranges::count(animals, type); count > 0) {
            // Several animals of one type add up before multiplying: two of them at 5 give 10,
            // while two different listed types at 5 give 25.
            factor *= static_cast<float>(count * each);
        }
    }
    return factor;
}

// The row speaks from the opponent's side: "my" lists are matched with his own animals and "enemy"
// lists with the player's.
int Weight(const DataPropAI& row, const Ints& own, const Ints& others)
{
    const float weight = static_cast<float>(row.base_rate) * Factor(row.enemyListContainsX5, others, 5)
        * Factor(row.enemyListContainsX2, others, 2) * Factor(row.myListContainsX5, own, 5)
        * Factor(row.myListContainsX2, own, 2) / Factor(row.myListContainsD10, own, 10);
    const auto streak = static_cast<float>(PlayerScores::Instance().CurWinStreak);
    // A streak of 1 leaves the weight as it is; with a winRate of 1.5 a streak of 3 multiplies it
    // by 2.25. Rounding up keeps a small positive weight from dropping to 0.
    return ToInt(std::ceil(weight * std::pow(row.winRate, streak - 1)));
}

/// Takes one of the props out of the list; 0 when none has any weight.
int Take(std::vector<WeightedProp>& props)
{
    int64_t total = 0;
    for (const WeightedProp& prop : props) {
        total += prop.weight;
    }
    int64_t drawn = Util::RandomRange(ToInt(static_cast<double>(total)));
    // Weights 3 and 5 make a total of 8: draws 0 to 2 take the first prop, 3 to 7 the second.
    const auto taken
        = std::ranges::find_if(props, [&](const WeightedProp& prop) { return (drawn -= prop.weight) < 0; });
    if (taken == props.end()) {
        return 0;
    }
    // The id is read before the erase, which invalidates the iterator.
    const int id = taken->id;
    props.erase(taken);
    return id;
}

/// One for each slot up to the highest that this level opens.
size_t SlotCount(int level)
{
    constexpr size_t kSlots = 5;
    const Ints& levels = GameDefines::PropMapUnlockArr;
    size_t count = std::min(kSlots, levels.size());
    // Counts down from the top, so a slot below an open one counts too: levels 2, 9 and 4 give 3
    // slots at level 5.
    while (count > 0 && levels[count - 1] > level) {
        --count;
    }
    return count;
}

}

std::vector<Ptr<PropInfo>> TablePropAI::GetAIPropList(
    const Ints& AIAniList, const Ints& PlayerAniList, int AIScore, int AILevel) const
{
    const size_t count = SlotCount(AILevel);
    std::vector<WeightedProp> pool;
    for (const DataPropAI& row : Values()) {
        if (row.minSocre <= AIScore) {
            pool.push_back({ static_cast<int>(row.id), Weight(row, AIAniList, PlayerAniList) });
        }
    }
    // Both values are fixed before the loop because Take shrinks the pool as it goes.
    const bool takesAll = count >= pool.size();
    const size_t given = std::min(count, pool.size());
    std::vector<Ptr<PropInfo>> props;
    for (size_t i = 0; i < given; ++i) {
        props.push_back(MakePtr<PropInfo>(PropInfo { .propId = takesAll ? pool[i].id : Take(pool), .stars = 1 }));
    }
    return props;
}
