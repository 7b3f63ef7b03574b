#pragma once

#include "base/Lists.h"

#include <array>

/// Events, missions, cards and gifts.
namespace GameDefines {

inline int32_t FestivalHeadFrameId = 1025; // head frame id of the festival shop
inline int32_t FestivalAwardUseNeed = 500; // festival points needed per award
struct FestivalOnlineAwardInfo {
    int32_t onlineMin = 0;
    int32_t awardCounts = 0;
};
inline std::vector<FestivalOnlineAwardInfo> festivalOnlienAwardList; // awards for time spent online
inline constexpr std::array SpringParamList = { 2, 1, 1, 1 }; // spring festival play parameters
inline int32_t FirstPurchaseAwardAniLevel = 1; // animation level of the first-purchase award
inline std::vector<IntLists> EventFirstPurchaseAwardList; // first-purchase event awards
inline std::vector<IntLists> EventTotalPurchaseAwardList; // total-purchase event awards
/// Bosses of the new-total event.
inline Strings EventNewTotalBossArr
    = { "Boss20005", "Boss20019", "Boss20012", "Boss20016", "Boss20018", "Boss20013", "Boss20003", "Boss20007" };
inline bool bOpenFirst7DayDiamondReback = false; // first-seven-days diamond rebate on

inline IntLists MeiRiShouChongAward; // daily first-recharge awards, one group per day
inline Ints MeiRiShouChongBigAwardKey { 2, 4, 6 }; // days of the daily first-recharge event with a big award
inline constexpr int32_t MeiRiShouChongMaxLength = 6; // days of the daily first-recharge event
inline IntLists smallMonthDayAward; // small monthly card daily awards
inline IntLists bigMonthDayAward; // big monthly card daily awards
inline IntLists DoubleMonthCardAward; // double monthly card awards
inline Ints tokenOpenArr = { 3, 0 }; // token pass opening parameters
inline Ints RepairSignInFee = { 10, 10, 10 }; // fees of repairing missed sign-ins
inline int32_t FateBuyDays = 3; // days after a fate fund starts during which it can be bought
inline IntLists EverydayBattleList; // daily battle awards
inline Ints Piggy1; // piggy-bank awards
inline Ints Piggy2; // piggy-bank parameters
inline constexpr float Piggy3 = 1; // piggy-bank award factor

inline IntLists vitGiftEventOpenTimeArr; // daily stamina gift: the times of each gift, one group per gift
inline Ints vitGiftEventAwardCountArr; // daily stamina gift: stamina per gift
inline int32_t vitGiftFee = 10; // fee to claim a missed stamina gift
inline Ints frist3DaysMissionExp = { 300, 2000, 3000 }; // experience thresholds of the first-three-days missions
inline Ints frist3DaysMissionIdList; // mission ids of the first three days
inline Ints NewbeeDayExtraLimit; // newcomer days: extra award thresholds
inline IntLists NewbeeDayExtraAward; // newcomer days: extra awards, one [item id, count] per threshold

}
