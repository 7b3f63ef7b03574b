/*
 * Tells whether the daily grade award is taken and whether the player's coins pay for the next
 * right.
 */
#include "features/ranks/GradeAwards.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerWallet.h"
#include "tables/ranks/GradeRightTables.h"
#include "util/Time.h"

bool GradeAwards::IsDailyAwardTaken() { return PlayerLevel::Instance().LastDailyGradeTime >= Util::GameDay(); }

bool GradeAwards::CanRaiseRight()
{
    const TableGradeLevel& levels = TableGradeLevel::Instance();
    // A grade above the table's last level is read as that last level.
    const auto level = levels.GetData(std::min(PlayerLevel::Instance().GradeLevel, levels.MaxLevel()));
    if (!level) {
        return false;
    }
    for (const DataGradeRight* right : level->MiniRights()) {
        const auto reached = PlayerLevel::Instance().GradeRightLevels.Find(static_cast<int>(right->ID));
        if (!reached || *reached < right->MaxLevel()) {
            // The first unfinished right decides alone; a cheaper one behind it isn't looked at. A
            // right without a recorded level counts as unfinished.
            return PlayerWallet::Instance().GradeCoins >= (right->Cost.size() > 1 ? right->Cost[1] : 0);
        }
    }
    return false;
}
