/*
 * Joins a stone's table row with its stars and level, and derives prices, due notices, texts and
 * power from them. Stones are made in Of: the overload for an id looks in the player's bag, falls
 * back to a blank record and corrects the owned flag that the other overload sets. Pieces and
 * crystals are counted anew at each question, while stars and level stay as they were at creation.
 * A stone keeps a reference to its row, so it must not outlive the table's data.
 */
#include "features/collections/stones/MagicStone.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PropRecords.h"
#include "features/role/RolePower.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "util/goods/Items.h"
#include "util/room/UnitPower.h"
#include "util/text/FixedText.h"

namespace {

/// The last entry holds for all beyond.
template <class T> T AtStoneStars(const std::vector<T>& values, int stars)
{
    // A negative count wraps to a huge index and also ends at the last entry. Of 5, 8 and 12, one
    // star gives 8 and seven give 12.
    return values.empty() ? T() : values[std::min(static_cast<size_t>(stars), values.size() - 1)];
}

/// From the formation's weakest animal to its strongest.
std::string RangeOverAnimals(float factor)
{
    std::vector<double> values;
    for (const auto& [place, animal] : PlayerUnits::Instance().GetCurrentPlayerFormation()->actorsDic) {
        // Rounding comes before the comparison, so animals that differ only beyond one decimal
        // give a single number rather than a range of equals.
        values.push_back(RoundHalfToEven(Util::GetObjLevelValue(animal->typeId, animal->level, true) * factor, 1));
    }
    if (values.empty()) {
        return "0";
    }
    const auto [least, most] = std::ranges::minmax(values);
    return least < most ? Format("{0}-{1}", least, most) : ToText(most);
}

}

std::optional<MagicStone> MagicStone::Of(int id)
{
    const Ptr<PropInfo> own = PlayerBag::Instance().myPropData->propInfo(id);
    std::optional<MagicStone> stone = Of(own ? *own : PropInfo { .propId = id });
    if (stone) {
        stone->owned = own != nullptr;
    }
    return stone;
}

std::optional<MagicStone> MagicStone::Of(const PropInfo& stone)
{
    const auto row = TableProps::Instance().GetData(stone.propId);
    // The piece item and its count are later read without a check, so a row with fewer than two
    // entries gives no stone.
    return row && row->compound_itemId.size() >= 2
        ? std::optional(MagicStone { *row, stone.propId, true, stone.stars, stone.level })
        : std::nullopt;
}

std::vector<MagicStone> MagicStone::All()
{
    Ints ids, missing;
    for (const auto& own : PlayerBag::Instance().myPropData->ownPropList) {
        ids.push_back(own->propId);
    }
    for (const uint32_t id : TableProps::Instance().Keys()) {
        if (const auto stone = Of(static_cast<int>(id)); stone && !stone->owned) {
            missing.push_back(stone->id);
        }
    }
    // Makeable stones count as having the most pieces there can be: one with 30 of 30 goes before
    // one with 80 of 100. Equal ones keep the order of the table's keys.
    std::ranges::stable_sort(missing, std::greater(), [](int id) {
        const MagicStone stone = *Of(id);
        return stone.PiecesDue() ? std::numeric_limits<int>::max() : stone.Pieces();
    });
    ids.insert(ids.end(), missing.begin(), missing.end());
    std::vector<MagicStone> all;
    for (const int id : ids) {
        if (const auto stone = Of(id); stone && id != kHidden) {
            all.push_back(*stone);
        }
    }
    return all;
}

int MagicStone::PieceItem() const { return row.compound_itemId[0]; }

int MagicStone::Pieces() const { return Util::GetGoodCountByItemId(PieceItem()); }

// `consume[stars]` is the price of the next star: with three entries, two stars and three stars
// both give the third.
int MagicStone::NeededPieces() const { return owned ? AtStoneStars(row.consume, stars) : row.compound_itemId[1]; }

bool MagicStone::HasAllStars() const { return owned && stars >= std::ssize(row.consume); }

bool MagicStone::HasTopLevel() const { return level >= std::ssize(TableMagicStoneLevel::Instance().Values()); }

int MagicStone::LevelCost() const { return TableMagicStoneLevel::Instance().GetCost(row.quality, level + 1); }

int MagicStone::StarsForLevel() const { return TableMagicStoneLevel::Instance().GetNeedStars(level + 1); }

bool MagicStone::LevelDue() const
{
    return owned && stars >= StarsForLevel()
        && Util::GetGoodCountByItemId(GameDefines::MagicCrystalItemId) >= LevelCost();
}

bool MagicStone::SuitsLesson() const
{
    return LevelDue() && stars < std::ssize(row.magicCrystal)
        && Util::GetGoodCountByItemId(GameDefines::MagicCrystalItemId) >= row.magicCrystal[stars];
}

float MagicStone::Factor(int atLevel) const
{
    float factor = TableMagicStoneLevel::Instance().GetStarFactor(row.quality, atLevel);
    // The largest float is taken as no factor for this level, and then the multiplier is 1.
    if (atLevel < 1 || factor == std::numeric_limits<float>::max()) {
        factor = 1;
    }
    // No stars gives -1, which wraps past the end and adds nothing. Two stars with a level factor
    // of 1.2 and a second entry of 0.3 give 1.5.
    const auto place = static_cast<size_t>(stars - 1);
    return factor + (place < GameDefines::PropStarFactor.size() ? GameDefines::PropStarFactor[place] : 0);
}

std::string MagicStone::Describe(const std::string& words, int atStars) const
{
    constexpr int kStrikesTwice = 29, kByAnimalLevel = 1;
    const float value = AtStoneStars(row.value, atStars);
    const bool byAnimal = !row.valueType.empty() && row.valueType[0] == kByAnimalLevel;
    return Format(Util::FixedText(words), byAnimal ? RangeOverAnimals(value) : ToText(value),
        AtStoneStars(row.extraValue, atStars) * (id == kStrikesTwice ? 2.f : 1.f));
}

int MagicStone::GetMagicStonePower() const
{
    return RolePower::Gain(*PlayerUnits::Instance().GetCurrentPlayerFormation(), &FormationData::propAttributeDic, {},
        PlayerPower::Instance().GetShowMagicAttributeDic({ id, stars, level }));
}
