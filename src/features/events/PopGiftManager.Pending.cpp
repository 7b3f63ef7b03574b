/*
 * Hands every call to PENDING(); the one query returns an empty optional, so callers need a branch
 * for having no end time.
 */
#include "features/events/PopGiftManager.h"

#include "core/Pending.h"

std::optional<DateTime> PopGiftManager::FirstPopGiftEnd()
{
    PENDING();
    return std::nullopt;
}
void PopGiftManager::PopFirstGift() { PENDING(); }
void PopGiftManager::ClosePopGifts() { PENDING(); }
void PopGiftManager::SetEnabled(bool) { PENDING(); }
