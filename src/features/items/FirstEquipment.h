#pragma once

#include <string>

/// Why equipment can't be used yet; empty once the player has had some.
std::string WhyNoEquipment();
/// Who has had none is told where the first comes from, and led there; false for all others.
bool LeadToFirstEquipment();
