/*
 * Weighs each row of a benefit against the number of players known for its kind and the rows
 * already claimed, and gives notice when one is ready.
 */
#include "features/events/funds/SharedBenefits.h"

#include "core/player/PlayerPurchases.h"
#include "tables/shops/VipTables.h"
#include "util/Witness.h"

std::vector<const DataPlayerBenefits*> SharedBenefits::Rows(PlayerBenefits kind)
{
    const auto list = TablePlayerBenefits::Instance().GetData(kind);
    return list ? list->TableData : std::vector<const DataPlayerBenefits*>();
}

Kit::Claim SharedBenefits::StateOf(PlayerBenefits kind, const DataPlayerBenefits& row)
{
    const auto known = PlayerPurchases::Instance().PlayerBenefits.Find(kind);
    // A kind without a record counts as 0 players. The claimed list is read below only when there
    // is a record, and a locked row never passes as claimed.
    const bool unlocked = (known ? known->count : 0) >= row.PlayerCounts;
    return Kit::ClaimOf(unlocked, unlocked && known && std::ranges::count(known->claimed, static_cast<int>(row.ID)));
}

bool SharedBenefits::GetPlayerBenefitsNotice(PlayerBenefits kind)
{
    return Witness::Any(
        Rows(kind), [kind](const DataPlayerBenefits* row) { return StateOf(kind, *row) == Kit::Claim::Ready; });
}
