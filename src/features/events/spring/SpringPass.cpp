/*
 * Joins the rows of the pass table with the day of the festival and the player's two lists of
 * taken rewards.
 */
#include "features/events/spring/SpringPass.h"

#include "features/events/SpringFestivalManager.h"
#include "tables/events/FestivalTables.h"

bool TokenDay::CanClaim() const
{
    return open && (!freeTaken || (!advancedTaken && SpringFestivalManager::Instance().bUnlockToken));
}

std::vector<TokenDay> TokenDays()
{
    const SpringFestivalManager& festival = SpringFestivalManager::Instance();
    const int today = festival.tokenDays();
    std::vector<TokenDay> days;
    for (const DataEventNew_ShengZhuang& row : TableEventNew_ShengZhuang::Instance().Values()) {
        const auto id = static_cast<int>(row.ID);
        // The number of days already in the list is this row's place, counted from 0: when `today`
        // is 3, the first three rows are open, and when it is 0, none.
        days.push_back({ &row, std::ssize(days) < today, std::ranges::count(festival.freeGainAwardList, id) > 0,
            std::ranges::count(festival.advancedGainAwardList, id) > 0 });
    }
    return days;
}
