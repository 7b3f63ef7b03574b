/*
 * Supplies the ids under which shop, offer and payment changes are announced. The constants carry
 * no data and ask for no order of calls; sender and listener only have to name the same one.
 * Values rise down the list, which makes a duplicate within the file easy to spot, but many of the
 * gaps are filled by the sibling headers.
 */
#pragma once

#include "core/Forward.h"

/// Shops, offers, VIP and payments.

inline constexpr EventID EID_ShopNewBoxFree { 33 };
inline constexpr EventID EID_HeroChestInfoChanged { 39 };
inline constexpr EventID EID_UpdateRankShop { 44 };
inline constexpr EventID EID_FirstPurchaseAddUpChanged { 56 };
inline constexpr EventID EID_CoinFirstBuyNumberChanged { 85 };
inline constexpr EventID EID_RefreshCardUI { 86 };
inline constexpr EventID EID_RefreshTimeLimitShopUI { 89 };
inline constexpr EventID EID_UpdateHeroPieces { 95 };
inline constexpr EventID EID_UpdateHeroEggsResult { 96 };
inline constexpr EventID EID_WishShopChanged { 115 };
inline constexpr EventID EID_RefreshGiftUI { 118 };
inline constexpr EventID EID_ShopBuySucc { 138 };
inline constexpr EventID EID_GetFirstPurchaseAwardStateChanged { 140 };
inline constexpr EventID EID_PurchaseVIPInfoChanged { 147 };
inline constexpr EventID EID_RefreshGroupGift { 152 };
inline constexpr EventID EID_GiftPackageChanged { 153 };
inline constexpr EventID EID_Event09Changed { 154 };
inline constexpr EventID EID_GuildShopDataUpdated { 160 };
inline constexpr EventID EID_VipShopBuyStateChanged { 169 };
inline constexpr EventID EID_RefreshShopTimesChanged { 171 };
inline constexpr EventID EID_FreeBoxDicRefreshed { 175 };
inline constexpr EventID EID_RefreshPopPurchase { 179 };
inline constexpr EventID EID_RechargeSwitchToDiamond { 216 };
inline constexpr EventID EID_RechargeSwitchToMoney { 217 };
inline constexpr EventID EID_SwopItemDealWith { 233 };
inline constexpr EventID EID_ChestLevelUP { 243 };
inline constexpr EventID EID_DecorationUpdate { 263 };
// Has its own value beside EID_GetFirstPurchaseAwardStateChanged: that one is 140 and this is 279,
// so code interested in both has to name both.
inline constexpr EventID EID_GetFirstPurchaseAwardStateChangedNew { 279 };
inline constexpr EventID EID_TrialTowerShopUpdate { 282 };
inline constexpr EventID EID_BoneInfoUpdate { 304 };
// 305, just before this run, is in Stages.h, and 311, just after 310, is in Room.h.
inline constexpr EventID EID_EventPurchaseUpdate { 306 };
inline constexpr EventID EID_BoneBuildUpdate { 307 };
inline constexpr EventID EID_BonePriceLogUpdate { 308 };
inline constexpr EventID EID_BoneLogUpdate { 309 };
inline constexpr EventID EID_BoneFriendGuildUpdate { 310 };
inline constexpr EventID EID_BuyVIPExclusiveGift { 321 };
inline constexpr EventID EID_RefreshPurchaseEvent { 322 };
inline constexpr EventID EID_LeiJiChongZhiChanged { 323 };
inline constexpr EventID EID_BoneAveragePrice { 329 };
inline constexpr EventID EID_freshPray { 341 };
inline constexpr EventID EID_TipGifts { 347 };
inline constexpr EventID EID_GVGShopUpdate { 359 };
inline constexpr EventID EID_ArenaShopUpdate { 373 };
inline constexpr EventID EID_LimitShopUpdate { 397 };
inline constexpr EventID EID_OpenServerUpdate { 398 };
inline constexpr EventID EID_HeroCallBuyCountUpdate { 401 };
inline constexpr EventID EID_FateFundUpdate { 428 };
inline constexpr EventID EID_SyncDailyDiscount { 429 };
// 430 ends this list but not the shared range: Ranks.h and Social.h use ids up to 443.
inline constexpr EventID EID_UpdateVipSign { 430 };
