/*
 * Looks up the VIP row of the current level and keeps the list of battle talks, which VIP players
 * don't need.
 */
#include "core/player/PlayerData.h"
#include "tables/shops/VipTables.h"

Maybe<const DataVIP> PlayerData::VipData() const { return TableVIP::Instance().GetVIPData(VIPLevelNew); }

void PlayerData::UpdateTalks(std::string_view text)
{
    // Replaced whole, so empty text clears it.
    Battle_talks.clear();
    for (const std::string_view piece : Text::SplitViews(text, ',')) {
        if (const auto id = ParseNumber<int>(piece)) {
            Battle_talks.push_back(*id);
        }
    }
}

bool PlayerData::HasTalk(int id) const
{
    return IsVip() || std::find(Battle_talks.begin(), Battle_talks.end(), id) != Battle_talks.end();
}
