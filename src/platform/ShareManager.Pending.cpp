/*
 * Defines the return from a share as a bare `PENDING()`, without touching the stored action.
 */
#include "platform/ShareManager.h"

#include "core/Pending.h"

void ShareManager::OnShareBack() { PENDING(); }
