/*
 * Chooses between exact digits and PetMoneyConvert; negative amounts of whatever size stay exact.
 */
#include "util/goods/WholeAmount.h"

#include "base/Text.h"
#include "util/goods/Costs.h"

std::string Util::WholeAmount(int64_t amount)
{
    constexpr int64_t kMostWithFiveDigits = 99'999;
    return amount <= kMostWithFiveDigits ? ToText(amount) : PetMoneyConvert(amount);
}
