/*
 * Answers questions about a territory by joining two tables: the city's row gives a level, the
 * level picks one of seven sets of columns, and the territory's row holds the value in that set.
 * OnInitialized has to run before the block and rank lookups, since both read the lists by level
 * that it builds. The ratio, sprite and limit lookups go to the rows directly and differ in how
 * they treat a city of level 0.
 */
#include "tables/guild/CityWarTables.h"
#include "core/Manager.h"

TableGVGMine& TableGVGMine::Instance() { return Singleton<TableGVGMine>::Instance(); }

TableGVGCity& TableGVGCity::Instance() { return Singleton<TableGVGCity>::Instance(); }

TableGVGMission& TableGVGMission::Instance() { return Singleton<TableGVGMission>::Instance(); }

TableGVGGroupAward& TableGVGGroupAward::Instance() { return Singleton<TableGVGGroupAward>::Instance(); }

namespace {

constexpr int kCityLevels = 7;

/// The columns of a territory for one city level.
struct MineColumns {
    // These are pointers to members, not values, so one entry serves every territory row.
    std::string DataGVGMine::* sprite;
    float DataGVGMine::* ratio;
    Ints DataGVGMine::* limit;
};
// Entry 0 belongs to level 1 and entry 6 to level 7. If kCityLevels grows without a new entry
// here, the added places hold null member pointers.
constexpr MineColumns kMineColumns[kCityLevels] = {
    { &DataGVGMine::mineSprite_1, &DataGVGMine::mineRatio_1, &DataGVGMine::mineLimit_1 },
    { &DataGVGMine::mineSprite_2, &DataGVGMine::mineRatio_2, &DataGVGMine::mineLimit_2 },
    { &DataGVGMine::mineSprite_3, &DataGVGMine::mineRatio_3, &DataGVGMine::mineLimit_3 },
    { &DataGVGMine::mineSprite_4, &DataGVGMine::mineRatio_4, &DataGVGMine::mineLimit_4 },
    { &DataGVGMine::mineSprite_5, &DataGVGMine::mineRatio_5, &DataGVGMine::mineLimit_5 },
    { &DataGVGMine::mineSprite_6, &DataGVGMine::mineRatio_6, &DataGVGMine::mineLimit_6 },
    { &DataGVGMine::mineSprite_7, &DataGVGMine::mineRatio_7, &DataGVGMine::mineLimit_7 },
};

// A level outside 1 to 7 gives null, which callers must test for; only the loop in OnInitialized
// can skip the test, as it stays in range.
const MineColumns* ColumnsOf(int cityLevel)
{
    return cityLevel >= 1 && cityLevel <= kCityLevels ? &kMineColumns[cityLevel - 1] : nullptr;
}

Maybe<const DataGVGCity> City(int id) { return TableGVGCity::Instance().GetData(static_cast<uint32_t>(id)); }

}

void TableGVGMine::OnInitialized()
{
    _mineDic.Clear();
    for (int level = 1; level <= kCityLevels; ++level) {
        _mineDic.Set(level, Where([columns = ColumnsOf(level)](const DataGVGMine& mine) {
            // Number 0 must stay out because the block formula subtracts 1 from the unsigned
            // mineId. The ratio decides whether cities of this level have the territory, so one
            // row can stand in several lists or in none.
            return mine.mineId != 0 && mine.*columns->ratio > 0;
        }));
    }
}

TableGVGMine::Groups TableGVGMine::GetDicByCityId(int cityId) const
{
    constexpr int kBlock = 8;
    Groups blocks;
    if (const auto city = City(cityId)) {
        for (const DataGVGMine* mine : _mineDic.Get(city->cityLevel)) {
            // Numbers 1 to 8 go to block 1 and 9 to 16 to block 2: for 9, (9 - 1) / 8 + 1 = 2.
            blocks[static_cast<int>(mine->mineId - 1) / kBlock + 1].push_back(mine);
        }
    }
    return blocks;
}

Ints TableGVGMine::GetAwardByTime(int cityId, int posId, float holdHour) const
{
    const auto city = City(cityId);
    if (!city) {
        return { 0, 0 };
    }
    // An unknown position has ratio 0 and so brings nothing, just like an unknown city.
    return AwardOf(*city, GetMineRatio(cityId, posId), GetMineScoreRate(posId), holdHour);
}

Ints TableGVGMine::AwardOf(const DataGVGCity& city, float ratio, float scoreRate, float holdHour)
{
    // Gold comes first, then score, and only the score takes scoreRate. With ratio 0.5, 100 gold
    // and 40 score an hour, 3 hours and a scoreRate of 2, the gold is 150 and the score 120.
    return {
        ToInt(ratio * static_cast<float>(city.baseGold) * holdHour),
        ToInt(ratio * static_cast<float>(city.baseScore) * holdHour * scoreRate),
    };
}

float TableGVGMine::GetMineRatio(int cityId, int posId) const
{
    const auto city = City(cityId);
    const auto mine = GetData(static_cast<uint32_t>(posId));
    // Levels below 1 read the column of level 1; levels above 7 have no columns and end in ratio
    // 0.
    const MineColumns* columns = city ? ColumnsOf(std::max(1, city->cityLevel)) : nullptr;
    return mine && columns ? (*mine).*columns->ratio : 0;
}

float TableGVGMine::GetMineScoreRate(int posId) const
{
    const auto mine = GetData(static_cast<uint32_t>(posId));
    // As a factor, 1 leaves the score unchanged when the position has no row.
    return mine ? mine->ScoreRate : 1;
}

std::string TableGVGMine::GetMineSpriteName(int cityId, int posId) const
{
    const auto city = City(cityId);
    const auto mine = GetData(static_cast<uint32_t>(posId));
    // Only level 0 borrows the sprite of level 1; a negative level gives an empty name.
    const MineColumns* columns = city ? ColumnsOf(city->cityLevel == 0 ? 1 : city->cityLevel) : nullptr;
    return mine && columns ? (*mine).*columns->sprite : "";
}

Maybe<const Ints> TableGVGMine::GetMineLimitArr(int cityId, int posId) const
{
    const auto city = City(cityId);
    const auto mine = GetData(static_cast<uint32_t>(posId));
    // Level 0 gets no substitute here, so the result is null for it.
    const MineColumns* columns = city ? ColumnsOf(city->cityLevel) : nullptr;
    return mine && columns ? &((*mine).*columns->limit) : nullptr;
}

int TableGVGMine::GetGVGRank(int cityId, int mineId) const
{
    const auto city = City(cityId);
    // The city matters only when there is a territory. This test also guarantees that the city
    // exists where its level is read below.
    if (mineId > 0 && (!city || city->cityLevel > kCityLevels)) {
        return 0;
    }
    const int lowest = mineId > 0 ? city->cityLevel + 1 : 1;
    int rank = mineId > 0 ? mineId : 1;
    for (const auto& [level, mines] : _mineDic) {
        // Territories of higher city levels all rank ahead. With 8 of them at level 7 and 16 at
        // level 6, number 3 in a level 5 city stands at 3 + 8 + 16 = 27. Without a territory every
        // level counts, and the start value of 1 puts the result just behind the last. Equal
        // numbers in cities of equal level share a rank.
        rank += level >= lowest ? static_cast<int>(mines.size()) : 0;
    }
    return rank;
}

std::vector<const DataGVGCity*> TableGVGCity::GetCityListByLevel(int cityLevel) const
{
    return Where([=](const DataGVGCity& city) { return city.cityLevel == cityLevel; });
}

std::vector<const DataGVGMission*> TableGVGMission::GetListByType(int type) const
{
    return Where([=](const DataGVGMission& mission) { return mission.missionType == type; });
}
