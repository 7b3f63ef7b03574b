#pragma once

#include "base/Dict.h"
#include "base/Lists.h"

/// Shops, chests and adverts.
namespace GameDefines {

inline bool SHIELD_VIP = true; // hide VIP features (shop, head frames, recharge)
inline constexpr int32_t SUPER_CHEST_COST = 200; // super chest price
inline Floats _chestCDPriceRateArr = { 0.9f, 0.75f }; // chest cool-down price rates
inline std::string LuckChestHeroAwardStr; // hero award text of the lucky chest
inline Ints RefreshShopFeeArr = { 0, 10, 50, 50, 100 }; // shop refresh fee by refresh count
inline Floats ShopBuyTimesPrice; // factors by which a repeated shop purchase gets dearer
inline IntLists ShopMoneyBoxPrice; // gold chests of the shop: [price, grade from which it is offered]
inline Ints ShopMoneyBoxCD; // gold chest cool-downs of the shop
inline int32_t SaleShopActiveDay = 4; // days the sale shop stays active
inline Ints BuyMedalArr = { 250, 100, 10 }; // medal purchase parameters
inline Ints XunbaoBoxArr; // treasure hunt box thresholds
inline constexpr int32_t OneWishCost = 1; // cost of one wish
inline constexpr int32_t TenWishTimeCost = 10; // cost of ten wishes

inline bool OpenAds = false; // adverts on
inline int32_t ADTEST_CD = 3600; // advert test cool-down in seconds
inline std::string ADTEST_URL; // advert test address
inline int32_t GiftCD = 82800; // gift cool-down in seconds
inline bool IsVideoGiftOpen = false; // video gift on
inline bool IsVideoRefreshOpen = false; // video refresh on
inline int32_t MinVideoGiftRefreshTime = -1; // lower bound (s) of the video-gift countdown
inline int32_t MaxVideoGiftRefreshTime = -1; // upper bound (s, exclusive) of the video-gift countdown

inline int32_t AccountAdsMaxCount = 5; // result-screen adverts per day
/// A player's age in minutes from which result adverts adjust for payers.
inline int32_t AccountAdjustPurchaseRoleTimeMini = 4320;
inline Floats AccountAdsArr_Pay = { 0.5f, 0.1f, 0.1f, 1001 }; // result-screen advert parameters for payers
inline Floats AccountAdsArr_NoPay = { 0.5f, 0.1f, 0.1f, 1001 }; // result-screen advert parameters for non-payers
inline int32_t ChestAdsPurchaseRoleTimeMini = 4320; // a player's age in minutes from which chest adverts show
inline int32_t ChestAdsMaxCount_Pay = 4; // chest adverts per day for payers
inline int32_t ChestAdsMaxCount_NoPay = 10; // chest adverts per day for non-payers
inline int32_t MainUIAdsNopayAdjustDay = 0; // days after which main-screen adverts adjust for non-payers
inline Ints MainUIAdsArr_Pay = { 10, 5, 360, 2 }; // main-screen advert timing for payers
inline Ints MainUIAdsArr_Nopay = { 10, 5, 360, 2 }; // main-screen advert timing for non-payers
inline int32_t MainUIAdsPurchaseRoleTimeMini = 1440; // a player's age in minutes from which main-screen adverts show
inline int32_t MainUIAdsPool_Pay = 2002; // advert gift pool for payers
inline int32_t MainUIAdsPool_NoPay = 2001; // advert gift pool for non-payers
inline Dict<int32_t, int32_t> MainUIBaoDiAwardDic_NoPay; // guaranteed advert award per advert count for non-payers
inline int32_t MainUIFirstAward_NoPay = 200101; // first advert award for non-payers

}
