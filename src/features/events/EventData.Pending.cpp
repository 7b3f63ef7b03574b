/*
 * Each of these members consists of one PENDING() call, whose result is the whole answer;
 * arguments and fields of the object are not read.
 */
#include "features/events/EventData.h"

#include "core/Pending.h"

bool EventData::IsSuperAward(const ScratchCardEvent&) const { return PENDING(); }
int EventData::GetGGLWinTarget() const { return PENDING(); }
bool EventData::GetIsAward() const { return PENDING(); }
std::string EventData::GetAwardCount() const { return PENDING(); }
bool EventData::CheckWuZiLianZhuGet(int) const { return PENDING(); }
void EventData::UpdateWuZiLianZhuProgress(int, int, int) { PENDING(); }
bool EventData::CheckWuziGetState() const { return PENDING(); }
