/*
 * Gives the registration and refreshing of red dots bodies that only call PENDING().
 */
#include "features/home/NoticeManager.h"

#include "core/Pending.h"

void NoticeManager::RegisterTransform(Maybe<Node>, NoticeType) { PENDING(); }
void NoticeManager::RefreshNotice(NoticeType, bool) { PENDING(); }
void NoticeManager::RefreshNotice() { PENDING(); }
