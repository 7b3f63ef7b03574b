#pragma once

#include "tables/TableCells.h"

#include <limits>
#include <vector>

class DataLimitShopNew;
class DataOpenServerGift;

namespace Rebates {

/// A bag, free or paid.
struct Gift {
    static constexpr int kNoLimit = std::numeric_limits<int>::max();

    int id = 0;
    IntLists awards;
    int product = 0, limit = 0, level = 0;
    bool daily = false, featured = false;
    float originPrice = 0, disCount = 0;
    int nameId = 0, item = 0, heroNameId = 0;
    Ints titles; // of the page, while this gift comes first
};
using Gifts = std::vector<Gift>;

std::vector<const DataOpenServerGift*> OpenServerRows();
std::vector<const DataLimitShopNew*> LimitShopRows(int activityId);
Gifts GiftsOf(const std::vector<const DataOpenServerGift*>& rows);
Gifts GiftsOf(const std::vector<const DataLimitShopNew*>& rows);

/// The activities whose shops the player may see, in the order of their tabs.
std::vector<int> OfferedLimitShops();

bool CanOpenServerGetAward();
bool CanLimitShopGetAwardSub(int activity);

}
