/*
 * The table row is chosen by `VIPLevelNew`; `_vipLevel` plays no part.
 */
#include "core/player/PlayerVip.h"
#include "tables/shops/VipTables.h"

Maybe<const DataVIP> PlayerVip::VipData() const { return TableVIP::Instance().GetVIPData(VIPLevelNew); }
