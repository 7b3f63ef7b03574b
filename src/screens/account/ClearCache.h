#pragma once

/// Offers to clear what the device can get again: downloads, pictures and hints.
void OfferClearCache();
