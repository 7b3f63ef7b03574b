/*
 * Reckons the prices of chests, tickets and refreshes, and the group's multiplier, from its
 * arguments and constants alone, with no state kept between calls.
 */
#include "features/shops/stores/ShopPrices.h"

#include "tables/ranks/GradeTables.h"
#include "util/goods/Prices.h"
#include "util/text/ServerText.h"

#include <algorithm>

const ShopPrices::Chest* ShopPrices::FindChest(int id)
{
    const auto found = std::ranges::find(kChests, id, &Chest::id);
    return found == std::end(kChests) ? nullptr : found;
}

int ShopPrices::OfChests(const Ints& priceArr, const Chest& chest, int count, bool chestVip, float discount)
{
    constexpr size_t kToSeveral = 4, kToVip = 8;
    // Single prices come first, then those of several, then both again for VIPs: six chests of
    // place 2 for a VIP are at 2 + 4 + 8 = 14.
    const size_t place = chest.place + (count > 1 ? kToSeveral : 0) + (chestVip ? kToVip : 0);
    const int price = place < priceArr.size() ? priceArr[place] : count * priceArr.at(chest.place);
    if (chest.forSeeds) {
        return price;
    }
    const int each = price / count;
    // For six at 900 in all and a discount of 0.5 this is 75 + 5 * 150 = 825.
    return (discount > 0 ? ToInt(discount * static_cast<float>(each)) : each) + each * (count - 1);
}

int ShopPrices::OfTickets(std::string_view setting, int count, float discount)
{
    const int price = ServerText::Entries(setting, 2).at(count > 1 ? 1 : 0)[1];
    return count == 1 && discount > 0 ? ToInt(discount * static_cast<float>(price)) : price;
}

int ShopPrices::OfRefresh(const Ints& fees, int done, int free)
{
    // After 3 changes with 2 free, the fee is that of step 1.
    return done < free ? 0 : Prices::Rising(fees, done - free);
}

int ShopPrices::Multiplier(const DataChampionConfig& group, int quality)
{
    enum Quality { R = 3, SR, SSR };
    switch (quality) {
    case R:
        return group.R_award_multi;
    case SR:
        return group.SR_award_multi;
    case SSR:
        return group.SSR_award_multi;
    default:
        return 1;
    }
}
