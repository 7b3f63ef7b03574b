#pragma once

#include <vector>

/// Shows what a draw has brought, as { item, count }. It waits its turn while other rewards are being shown.
void ShowDrawPrizes(const std::vector<std::vector<int>>& prizes);
