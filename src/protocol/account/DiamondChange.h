#pragma once

#include <string_view>

/// Tells the statistics why the player's paid diamonds have changed. No change means that a payment is complete.
void ReportDiamondChange(int change, std::string_view reason);
