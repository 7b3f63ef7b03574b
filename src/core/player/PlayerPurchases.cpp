/*
 * Turns the server's three texts about fate funds into the lists of PlayerPurchases, then drops
 * the funds that are neither bought nor still on sale.
 */
#include "core/player/PlayerPurchases.h"
#include "core/player/ServerLists.h"
#include "settings/EventSettings.h"
#include "tables/events/CalendarTables.h"
#include "util/Time.h"

namespace {

/// "fund;value,value|…"
Dict<int, std::vector<int>> ToFundValues(std::string_view text)
{
    Dict<int, std::vector<int>> funds;
    for (const std::string_view piece : Text::SplitViews(text, '|')) {
        // "7;1,0|9;0,0" gives fund 7 the values 1 and 0, and fund 9 two zeros. A piece without ';'
        // or with an id that isn't a number is skipped.
        if (const auto parts = Text::SplitViews(piece, ';'); parts.size() >= 2 && ParseNumber<int>(parts[0])) {
            funds.Set(NumberOr<int>(parts[0]), ServerLists::ToNumbers(parts[1]));
        }
    }
    return funds;
}

/// Whether a fund can still be bought. One that the calendar doesn't know can't.
bool IsFundOnSale(int id)
{
    const TableMainActivity& calendar = TableMainActivity::Instance();
    const auto activity = calendar.GetData(id);
    return activity
        && Util::GetCurrentDateTime() < calendar.GetEventStartTime(*activity).AddDays(GameDefines::FateBuyDays);
}

}

void PlayerPurchases::UpdateFateFund(std::string_view idStr, std::string_view buyStr, std::string_view awardStr)
{
    FateIdList = ServerLists::ToNumbers(idStr);
    std::erase(FateIdList, 0);
    // Must be filled before the filter below, which reads it to see what was bought.
    FateBuys = ToFundValues(buyStr);
    FateAwards = ToFundValues(awardStr);
    std::erase_if(FateIdList, [this](int id) {
        const std::vector<int> buys = FateBuys.Get(id);
        // The smaller number also keeps the range inside a short list. Values of 0,0,1 don't count
        // as bought, since the third is not looked at.
        const auto states = std::min<size_t>(buys.size(), 2); // a fund is bought in two parts
        const bool isBought = std::any_of(buys.begin(), buys.begin() + states, [](int state) { return state > 0; });
        return !isBought && !IsFundOnSale(id);
    });
}
