/*
 * Reads the price of a search on the current map from the client settings and compares it with the
 * player's magic coins.
 */
#include "features/collections/stones/TreasureMaps.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "tables/ClientConfigTables.h"
#include "util/text/ServerText.h"

int TreasureMaps::SettingOf(Setting id, size_t place)
{
    const auto row = TableClientConfig::Instance().GetData(id);
    const Ints numbers = row ? ServerText::Numbers(row->value) : Ints();
    // With 5, 10 and 20, place 1 gives 10 and place 4 gives 20; no row or no numbers gives 0.
    return numbers.empty() ? 0 : numbers[std::min(place, numbers.size() - 1)];
}

int TreasureMaps::Current() { return std::clamp(PlayerEvents::Instance().MagicStoneMapIndex, 0, kCount - 1); }

int TreasureMaps::SearchPrice() { return SettingOf(kSearchPrices, static_cast<size_t>(Current())); }

bool TreasureMaps::MagicFindingNotice() { return PlayerWallet::Instance().MagicCoin >= SearchPrice(); }
