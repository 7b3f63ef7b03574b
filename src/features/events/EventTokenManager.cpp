/*
 * Answers what the two passes still owe the player, by joining the pushed levels with their table
 * rows and the player's coins. The type selects the level list, table, coin and purchase flag
 * alike; in all four, anything but kJade means the soul pass, and they have to stay in step.
 */
#include "features/events/EventTokenManager.h"

#include "core/player/PlayerWallet.h"
#include "tables/events/TokenTables.h"

namespace {

void MergeTokenAward(std::vector<EventTokenAward>& lines, const std::vector<int32_t>& pair)
{
    // A pair is item id, then count; shorter ones are ignored. Awards of {7, 10} and {7, 5} end up
    // as one line with 15.
    if (pair.size() < 2) {
        return;
    }
    if (const auto line = std::ranges::find(lines, pair[0], &EventTokenAward::itemId); line != lines.end()) {
        line->itemCount += pair[1];
    } else {
        lines.push_back({ pair[0], pair[1] });
    }
}

}

Maybe<const IDataTokenFather> EventTokenInfo::DataTokenFather(int type) const
{
    if (type == EventTokenManager::kJade) {
        return TableJadeToken::Instance().GetData(tokenId).Get();
    }
    return TableSoulToken::Instance().GetData(tokenId).Get();
}

int EventTokenManager::Points(int type)
{
    return type == kJade ? PlayerWallet::Instance().JadeCoin : PlayerWallet::Instance().SoulCoin;
}

Maybe<const EventTokenInfo> EventTokenManager::GetTokenByTypeAndId(int type, int id) const
{
    const auto found = std::ranges::find(Levels(type), id, &EventTokenInfo::tokenId);
    // Levels returns a reference, so both calls mean the same list and the iterators can be
    // compared.
    return found == Levels(type).end() ? nullptr : &*found;
}

std::vector<EventTokenAward> EventTokenManager::GetAwardByType(int type, int showType) const
{
    const bool all = showType == kAllSuper;
    std::vector<EventTokenAward> lines;
    for (const EventTokenInfo& level : Levels(type)) {
        const auto row = level.DataTokenFather(type);
        // The full listing takes levels that are not reached or already claimed as well, and
        // leaves common awards out.
        if (!row || (!all && row->needCount > Points(type))) {
            continue;
        }
        if (!all && !level.getCommonAward) {
            MergeTokenAward(lines, row->commonAward);
        }
        if (all || !level.getSuperAward) {
            for (const auto& pair : row->superAward) {
                MergeTokenAward(lines, pair);
            }
        }
    }
    return lines;
}

bool EventTokenManager::IsCanGetAward(int type) const
{
    return std::ranges::any_of(Levels(type), [&](const EventTokenInfo& level) {
        const auto row = level.DataTokenFather(type);
        // Super awards count only once the pass is bought, so this can be false while
        // GetAwardByType still lists some for kDueNow.
        return row && row->needCount <= Points(type)
            && (!level.getCommonAward || (IsBought(type) && !level.getSuperAward));
    });
}
