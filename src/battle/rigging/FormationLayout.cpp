/*
 * Answers questions about the places of a formation from constant tables, without any state of its
 * own. `Find` gives the row for one board of one layout. The factor functions go by layout and by
 * the number of boards above, and give 0 for what their tables don't hold.
 */
#include "battle/rigging/FormationLayout.h"

#include "settings/BattleSettings.h"
#include "settings/GameDefines.h"

namespace FormationLayout {

namespace {

    // Boards and their ropes are the same in all layouts; just the ends differ. An end that is
    // itself a board leads to its own row: in layout 3, 16 holds 7, 7 holds 3, 3 holds 14, and 14
    // holds the animals 2 and 12, which so have four boards above them.
    constexpr Slot kSlots[] = {
        { .layout = 1, .board = 16, .rope = 15, .left = 7, .right = 14 },
        { .layout = 1, .board = 7, .rope = 6, .left = 5, .right = 3 },
        { .layout = 1, .board = 3, .rope = 4, .left = 1, .right = 2 },
        { .layout = 1, .board = 14, .rope = 13, .left = 12, .right = 11 },
        { .layout = 1, .board = 11, .rope = 10, .left = 9, .right = 8 },
        { .layout = 2, .board = 16, .rope = 15, .left = 7, .right = 14 },
        { .layout = 2, .board = 7, .rope = 6, .left = 5, .right = 3 },
        { .layout = 2, .board = 3, .rope = 4, .left = 12, .right = 11 },
        { .layout = 2, .board = 14, .rope = 13, .left = 1, .right = 2 },
        { .layout = 2, .board = 11, .rope = 10, .left = 9, .right = 8 },
        { .layout = 3, .board = 16, .rope = 15, .left = 7, .right = 5 },
        { .layout = 3, .board = 7, .rope = 6, .left = 1, .right = 3 },
        { .layout = 3, .board = 3, .rope = 4, .left = 14, .right = 11 },
        { .layout = 3, .board = 14, .rope = 13, .left = 2, .right = 12 },
        { .layout = 3, .board = 11, .rope = 10, .left = 9, .right = 8 },
    };

}

Maybe<const Slot> Find(int layout, int board)
{
    const auto found = std::find_if(std::begin(kSlots), std::end(kSlots),
        [=](const Slot& slot) { return slot.layout == layout && slot.board == board; });
    // The result points into the constant table, so it stays valid.
    return found == std::end(kSlots) ? nullptr : found;
}

float HealthFactor(int boardsAbove)
{
    using namespace GameDefines;
    constexpr float kFactors[] = { 0, _animalHPCOE_1, _animalHPCOE_2, _animalHPCOE_3, _animalHPCOE_4 };
    return boardsAbove >= 0 && boardsAbove < std::ssize(kFactors) ? kFactors[boardsAbove] : 0;
}

float DamageFactor(int layout, int boardsAbove)
{
    // Rows are layouts, columns one to four boards above. Layout 3 with four boards reads
    // `kFactors[2][3]`, 1.2.
    constexpr float kFactors[3][4] = { { 0, 0.8f, 1, 0 }, { 0, 0.8f, 1, 1.2f }, { 0.6f, 0.8f, 0, 1.2f } };
    return Exists(layout) && boardsAbove >= 1 && boardsAbove <= 4 ? kFactors[layout - 1][boardsAbove - 1] : 0;
}

bool IsAnimal(int position)
{
    const auto& places = GameDefines::AnimalFormationPosArr;
    return std::find(places.begin(), places.end(), position) != places.end();
}

}
