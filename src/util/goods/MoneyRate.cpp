/*
 * Multiplies the count of money entries by the money rate and leaves other items alone; applying
 * it twice multiplies twice.
 */
#include "util/goods/MoneyRate.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "settings/GameDefines.h"

namespace Util {

Ints CheckAwradStringMoneyRate(Ints award)
{
    // Only the first pair is looked at, and an entry without a count stays as it is.
    if (award.size() >= 2 && award[0] == kMoneyItem) {
        award[1] *= GameDefines::MONEY_RATE;
    }
    return award;
}

IntLists CheckAwradStringMoneyRate(IntLists awards)
{
    for (Ints& award : awards) {
        award = CheckAwradStringMoneyRate(std::move(award));
    }
    return awards;
}

std::string CheckAwradStringMoneyRate(std::string_view awards)
{
    Strings entries = Text::Split(awards, ";");
    for (std::string& entry : entries) {
        const std::vector<std::string_view> values = Text::SplitViews(entry, ',');
        if (values.size() >= 2 && NumberOr(values[0]) == kMoneyItem) {
            // At a rate of 100, "80001,5;7,2" becomes "80001,500;7,2".
            entry = Format("{0},{1}", kMoneyItem, NumberOr(values[1]) * GameDefines::MONEY_RATE);
        }
    }
    return Text::Join(entries, ";");
}

}
