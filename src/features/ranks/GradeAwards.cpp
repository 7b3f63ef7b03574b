#include "features/ranks/GradeAwards.h"

#include "core/player/PlayerData.h"
#include "tables/ranks/GradeRightTables.h"
#include "util/Time.h"

bool GradeAwards::IsDailyAwardTaken() { return PlayerData::Instance().LastDailyGradeTime >= Util::GameDay(); }

bool GradeAwards::CanRaiseRight()
{
    const PlayerData& me = PlayerData::Instance();
    const TableGradeLevel& levels = TableGradeLevel::Instance();
    const auto level = levels.GetData(std::min(me.GradeLevel, levels.MaxLevel()));
    if (!level) {
        return false;
    }
    for (const DataGradeRight* right : level->MiniRights()) {
        const auto reached = me.GradeRightLevels.Find(static_cast<int>(right->ID));
        if (!reached || *reached < right->MaxLevel()) {
            return me.GradeCoins >= (right->Cost.size() > 1 ? right->Cost[1] : 0);
        }
    }
    return false;
}
