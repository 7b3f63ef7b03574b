#include "features/events/EventData.h"

#include "core/Pending.h"

std::optional<EventData::SignInData> EventData::GetSignInData()
{
    PENDING();
    return std::nullopt;
}
int EventData::GetPlayerGradeId() { return PENDING(); }
bool EventData::IsFirstAllGet() { return PENDING(); }
bool EventData::BDailyFirstGeted() { return PENDING(); }
bool EventData::CanShowOpenServerNew() { return PENDING(); }
void EventData::UpdateWuZiLianZhuProgress(int, int, int) { PENDING(); }
Maybe<const std::vector<int>> EventData::differentAniList() { return PENDING(); }
bool EventData::isCanGetRankStarReward() { return PENDING(); }
bool EventData::isCanGetRankOneKey() { return PENDING(); }
bool EventData::IsOpenLimitShop() { return PENDING(); }
bool EventData::IsOpenFate() { return PENDING(); }
void EventData::SkipToLimitShop(int) { PENDING(); }
void EventData::UpdatePurchase(std::string_view, std::string_view) { PENDING(); }
bool EventData::IsFirstCanGet() { return PENDING(); }
bool EventData::BDailyFirstCan() { return PENDING(); }
bool EventData::CheckWuziGetState() { return PENDING(); }
bool EventData::CanGetSaleDayFreeGift() { return PENDING(); }
bool EventData::CanGetSaleWeekFreeGift() { return PENDING(); }
bool EventData::CanGetSaleMonthFreeGift() { return PENDING(); }
bool EventData::IsCanGetDailyAward() { return PENDING(); }
bool EventData::IsCanGetDailyAwardNew() { return PENDING(); }
