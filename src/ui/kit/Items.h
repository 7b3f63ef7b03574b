#pragma once

#include "ui/kit/View.h"

namespace Kit {

/// An <Item>: icon, quality, amount (none for 0), the name where there is an "LB_ItemName", and the tip under a finger.
/// An unknown item hides the cell.
void ShowItem(View cell, int itemId, int64_t count = 0);
/// An <Items>: one cell for each { item, count }, as tables write rewards. Unknown items are left out.
void ShowItems(View cells, const std::vector<std::vector<int>>& rewards);
/// The look of an <Item> for what isn't in the table of items.
void ShowIcon(View cell, std::string_view icon, int quality);

/// Rewards with one entry for each item.
std::vector<std::vector<int>> Together(const std::vector<std::vector<int>>& rewards);

/// In the player's language; empty for an unknown item.
std::string ItemName(int itemId);

}
