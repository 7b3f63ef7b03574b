/*
 * Selects the animals and boards that a chest may give and turns the text columns of shapes and
 * faces into vectors. Both chest queries share ChestPool, which differs between them only in the
 * row type and in the PlayerUnits method that counts pieces. It reads the player's spending and
 * pieces at the time of the call, so its result can change between calls.
 */
#include "tables/room/UnitTables.h"
#include "core/Manager.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerUnits.h"
#include "settings/UnitSettings.h"

TableAnimals& TableAnimals::Instance() { return Singleton<TableAnimals>::Instance(); }

TableBoardShape& TableBoardShape::Instance() { return Singleton<TableBoardShape>::Instance(); }

TableBoards& TableBoards::Instance() { return Singleton<TableBoards>::Instance(); }

TableAnimalFace& TableAnimalFace::Instance() { return Singleton<TableAnimalFace>::Instance(); }

namespace {

/// The rows that a chest may give. `pieces` counts the player's pieces of a unit.
template <class Row>
std::vector<const Row*> ChestPool(std::span<const Row> rows, int quality, int group, Ints& ignoreList,
    bool bIgnoreGroup, int (PlayerUnits::*pieces)(int) const)
{
    constexpr uint32_t kFirstHero = 20000;
    const int spent = PlayerShops::Instance().ChestSumUseDiamond;
    std::vector<const Row*> pool;
    for (const Row& row : rows) {
        // Rows dropped here are not added to ignoreList, since they may fit a call with another
        // quality or group. A row with unlock_group 3 is dropped for group 2 unless bIgnoreGroup
        // is set.
        if (spent < row.needCost || row.quality != quality || (!bIgnoreGroup && row.unlock_group > group)
            || row.id >= kFirstHero) {
            continue;
        }
        const int id = static_cast<int>(row.id);
        // Types 2 and 4 qualify once the player holds at least one piece of the unit.
        const bool onlyWithPieces = row.unlock_type == 2 || row.unlock_type == 4;
        const bool never = row.unlock_type == 3 || row.unlock_type == 5 || row.unlock_type == 6;
        const bool ignored = std::find(ignoreList.begin(), ignoreList.end(), id) != ignoreList.end();
        if (!ignored && !never && !(onlyWithPieces && (PlayerUnits::Instance().*pieces)(id) == 0)) {
            pool.push_back(&row);
        } else if (!ignored) {
            // The list outlives the call: a unit noted for lack of pieces stays out of later calls
            // with the same list, even if pieces have been gained since. The check for ignored
            // also keeps an id from being added twice.
            ignoreList.push_back(id);
        }
    }
    return pool;
}

}

std::vector<const DataAnimals*> TableAnimals::GetHeros() const
{
    return Where([](const DataAnimals& row) { return row.id >= GameDefines::_hero_id_min; });
}

std::vector<const DataAnimals*> TableAnimals::GetQualityAnimals(
    int quality, int group, Ints& ignoreList, bool bIgnoreGroup) const
{
    return ChestPool(Values(), quality, group, ignoreList, bIgnoreGroup, &PlayerUnits::GetAnimalPieceCount);
}

std::vector<const DataBoards*> TableBoards::GetQualityBoards(
    int quality, int group, Ints& ignoreList, bool bIgnoreGroup) const
{
    return ChestPool(Values(), quality, group, ignoreList, bIgnoreGroup, &PlayerUnits::GetBoardPieceCount);
}

void DataBoardShape::OnReaded()
{
    // The text fields stay as they were read; only the parsed fields beside them are filled.
    points = ToVector2Array(_points);
    anchor_point = ToVector2(_anchor_point);
}

void DataAnimalFace::OnReaded()
{
    center_offset = ToVector2(_center_offset);
    eye_originPos = ToVector2Array(_eye_originPos);
    eye_scale = ToVector2(_eye_scale);
    hand_originPos = ToVector2Array(_hand_originPos);
}
