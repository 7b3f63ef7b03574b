#pragma once

#include <string>

/// Why equipment can't be used yet; empty once the player has had some.
std::string WhyNoEquipment();
