#pragma once

#include "base/Lists.h"
#include "core/player/PlayerSocial.h"

#include <vector>

/// The tabs of the bag, each with slots of its own.
enum class PackType : int { Equipment = 1, Stone = 2, Consumption = 3, Material = 4 };

namespace Util {

Ints GetItemTypesByPackType(int packType);
int GetPackCurNum(int type); // slots in use
int GetPackGridNum(int type); // slots there are
bool GetPackFullState(int packType);
/// Whether so many more pieces of equipment fit.
bool GetPackEquipFullState(int needGridCount);

/// The ids of those mails whose rewards fit into the bag together. `isTipsBone`: bones were refused, of which the
/// player may own no more.
std::vector<int> IsCanGetMailRewards(const std::vector<Ptr<PlayerSocial::MailData>>& mailList, bool& isTipsBone);

}
