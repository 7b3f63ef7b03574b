/*
 * Picks the advice on how to grow. `CanToBeStrong` tells whether a way is open to the player at
 * all, and `GetStrongTypeBest` whether the way at one place of a fixed priority list would gain
 * him something now. The two are independent: neither asks the other.
 */
#include "features/room/StrongWays.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerStages.h"
#include "core/player/PropRecords.h"
#include "core/player/StageRecords.h"
#include "features/UnLockType.h"
#include "features/collections/stones/StoneNotices.h"
#include "features/home/NoticeTerms.h"
#include "features/room/EquipNotices.h"
#include "features/room/UnitNotices.h"
#include "util/goods/Items.h"

namespace Util {

/// What opens later is no advice yet, unless the player can already do it.
bool CanToBeStrong(TobeStrongType type)
{
    // Being past the first stage is enough, even before the function is unlocked.
    const bool adventures
        = PlayerStages::Instance().stageInfo->curHangUpStageID > 1 || IsUnlockFunction(UnLockType::PVEBattle);
    switch (type) {
    case TobeStrongType::Level:
        return true;
    case TobeStrongType::Star:
        return IsUnitLevel5();
    case TobeStrongType::EquipGet:
    case TobeStrongType::EquipStrong:
        return adventures;
    case TobeStrongType::MagicStone:
        // Stones that he already owns open this way before its unlock.
        return !PlayerBag::Instance().myPropData->ownPropList.empty() || IsUnlockFunction(UnLockType::MagicStone);
    default:
        return false;
    }
}

TobeStrongType GetStrongTypeBest(int position)
{
    struct Way {
        bool (*test)();
        TobeStrongType type;
    };
    // The order is the priority and differs from the enum's values: `Star` is 2 there but stands
    // first here.
    static constexpr Way kWays[]
        = { { IsUnitStarOrChange, TobeStrongType::Star }, { IsUnitLevelUp, TobeStrongType::Level },
              { IsUnitEquipGet, TobeStrongType::EquipGet }, { IsUnitEquipStrong, TobeStrongType::EquipStrong },
              { IsUnitEquipWash, TobeStrongType::EquipWash }, { CheckBetterMagicStone, TobeStrongType::MagicStone } };
    // Position 0 becomes a huge number as `size_t`, so the one comparison below turns away both
    // ends before the table is read. `None` stands for a wrong position as well as for nothing to
    // gain.
    const auto place = static_cast<size_t>(position - 1);
    return place < std::size(kWays) && kWays[place].test() ? kWays[place].type : TobeStrongType::None;
}

}
