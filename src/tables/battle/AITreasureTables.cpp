/*
 * Draws the beasts and treasure skills of computer opponents. A row is found by ranked score, or
 * at random for skills when asked, and its lists of values and weights then decide how many skills
 * come, which ones and at what level. Beasts and skills use separate draw helpers, which differ in
 * how they report that nothing was drawn.
 */
#include "tables/battle/AITreasureTables.h"
#include "core/Manager.h"
#include "tables/role/TreasureTables.h"
#include "util/Random.h"

TableBeastForAI& TableBeastForAI::Instance() { return Singleton<TableBeastForAI>::Instance(); }

TableTreasureSkillForAI& TableTreasureSkillForAI::Instance() { return Singleton<TableTreasureSkillForAI>::Instance(); }

namespace {

/// The last row of an ascending table whose score isn't above `score`.
template <class Row> Maybe<const Row> RowOfScore(std::span<const Row> rows, int score)
{
    Maybe<const Row> found;
    for (const Row& row : rows) {
        // An equal score does reach its row: with rows at 0 and 500, a score of 500 gives the
        // second. Below the first row the result stays null.
        if (row.score > score) {
            break;
        }
        found = row;
    }
    return found;
}

/// Draws the value of an entry by its weight.
std::optional<int> DrawValue(const IntLists& entries)
{
    // An entry without a weight counts as 0, so it never turns the draw negative and its value is
    // never read.
    const auto weight = [](const Ints& entry) { return entry.size() >= 2 ? entry[1] : 0; };
    int total = 0;
    for (const Ints& entry : entries) {
        total += weight(entry);
    }
    int drawn = Util::RandomRange(total);
    for (const Ints& entry : entries) {
        drawn -= weight(entry);
        if (drawn < 0) {
            return entry[0];
        }
    }
    return std::nullopt;
}

}

Maybe<const DataBeastForAI> TableBeastForAI::GetDataBySocre(int score) const { return RowOfScore(Values(), score); }

Ints TableBeastForAI::GetWeightNumber(const IntLists& weightList)
{
    constexpr float kSteps = 10000; // of a weight of 1
    float sum = 0;
    for (const Ints& entry : weightList) {
        // The checked at() fails on an entry without a weight here, which is why the loop below
        // can use plain indexing.
        sum += static_cast<float>(entry.at(1));
    }
    const float drawn = static_cast<float>(Util::RandomRange(ToInt(sum * kSteps))) / kSteps;
    float passed = 0;
    for (const Ints& entry : weightList) {
        const float next = passed + static_cast<float>(entry[1]);
        // Each entry owns the range above the previous sum up to and including its own: weights 3
        // and 1 split at 3. An entry of weight 0 has an empty range and can't be drawn.
        if (passed < drawn && drawn <= next) {
            return entry;
        }
        passed = next;
    }
    return { 0, 0 };
}

/// The higher a row's score, the rarer it is.
Maybe<const DataTreasureSkillForAI> TableTreasureSkillForAI::AnyRow() const
{
    constexpr float kSteps = 1e10f;
    // Scores below 1000 count as 1000, which also rules out a division by zero. A row at 4000 is
    // four times rarer than one at 1000.
    const auto weight
        = [](const DataTreasureSkillForAI& row) { return 1 / static_cast<float>(std::max(row.score, 1000)); };
    float sum = 0;
    for (const DataTreasureSkillForAI& row : Values()) {
        sum += weight(row);
    }
    // The weights are at most 0.001, so they are scaled up before the integer draw: a score of
    // 1000 covers about 10 million steps.
    float drawn = static_cast<float>(Util::RandomRange(ToInt(sum * kSteps))) / kSteps;
    return First([&](const DataTreasureSkillForAI& row) { return (drawn -= weight(row)) < 0; });
}

Ints TableTreasureSkillForAI::GetSkillIDList(int score, bool bActive, bool bRandom) const
{
    const auto row = bRandom ? AnyRow() : RowOfScore(Values(), score);
    if (!row) {
        return {};
    }
    const int count = DrawValue(bActive ? row->activeSkillCount : row->unactiveSkillCount).value_or(0);
    const IntLists& addLevel = bActive ? row->activeSkillAddLevel : row->unactiveSkillAddLevel;
    IntLists pool = bActive ? row->activeSkillPool : row->unactiveSkillPool;
    const TableTreasureSkill& skills = TableTreasureSkill::Instance();
    Ints ids;
    for (int i = 0; i < count; ++i) {
        const auto type = DrawValue(pool);
        if (!type) {
            break;
        }
        // Removes all entries of the drawn type from the copied pool, so no skill comes twice.
        std::erase_if(pool, [&](const Ints& entry) { return !entry.empty() && entry[0] == *type; });
        const auto added = DrawValue(addLevel);
        // The drawn value is added to the skill's lowest level and capped at its highest: 1 plus 4
        // with a maximum of 3 gives 3.
        const int level = std::min(added.value_or(0) + skills.GetMinSkillLevel(*type), skills.GetMaxSkillLevel(*type));
        // A type without a level draw or a matching row is dropped but still uses up one of the
        // tries, so the result may be shorter than count.
        if (const auto skill = added ? skills.GetDataByLevel(*type, level) : nullptr) {
            ids.push_back(static_cast<int>(skill->id));
        }
    }
    return ids;
}
