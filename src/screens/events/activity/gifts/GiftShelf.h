#pragma once

/// The way of paying that claims a pack without a price.
inline constexpr int kFreeGiftClaim = 3;
