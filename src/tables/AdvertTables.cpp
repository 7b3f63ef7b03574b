/*
 * Provides one shared reader for each advert table, so all callers of an `Instance()` get the same
 * object.
 */
#include "tables/AdvertTables.h"
#include "core/Manager.h"

TableAdsGift& TableAdsGift::Instance() { return Singleton<TableAdsGift>::Instance(); }

TableAds& TableAds::Instance() { return Singleton<TableAds>::Instance(); }

TableVideoGift& TableVideoGift::Instance() { return Singleton<TableVideoGift>::Instance(); }
