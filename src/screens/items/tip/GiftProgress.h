#pragma once

#include <string>

class DataItem;

/// How far the player is with a reward that he may pick: "12/20", or that he needs no more. Empty for plain items.
std::string GiftProgressText(const DataItem& item);
