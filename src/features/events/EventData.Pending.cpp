#include "features/events/EventData.h"

#include "core/Pending.h"

bool EventData::IsSuperAward(const ScratchCardEvent&) const { return PENDING(); }
int EventData::GetGGLWinTarget() const { return PENDING(); }
bool EventData::GetIsAward() const { return PENDING(); }
std::string EventData::GetAwardCount() const { return PENDING(); }
bool EventData::CheckWuZiLianZhuGet(int) const { return PENDING(); }
void EventData::UpdateWuZiLianZhuProgress(int, int, int) { PENDING(); }
bool EventData::CheckWuziGetState() const { return PENDING(); }

Maybe<const DataRankStar> RankStarInfo::DataRankStar() const { return PENDING(); }
Maybe<const DataChampionConfig> RankStarInfo::DataChampionConfig() const { return PENDING(); }
Maybe<const RankStarInfo> EventData::GetRankStarInfo(int) const { return PENDING(); }
bool EventData::isCanGetRankStarReward() const { return PENDING(); }
int EventData::GetRankStarRewardIndex() const { return PENDING(); }
int EventData::GetPlayerGradeId() const { return PENDING(); }
int EventData::GetPlayerGradeId(int) const { return PENDING(); }
int EventData::GetPlayerScore(int) const { return PENDING(); }
int EventData::GetStarCountByGrade(int) const { return PENDING(); }
std::string EventData::GetIconByGrade(int) const { return PENDING(); }
float EventData::GetCurrentRankSlider() const { return PENDING(); }
bool EventData::isCanGetRankOneKey() const { return PENDING(); }
