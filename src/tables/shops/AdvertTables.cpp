/*
 * Draws one gift from a pool of advert awards and supplies the shared instances of the advert
 * tables. CertainAward reads the player's counters in PlayerDaily, and the draw looks for that ID
 * in the pool before it falls back on the weights.
 */
#include "tables/shops/AdvertTables.h"
#include "core/Manager.h"
#include "core/player/PlayerDaily.h"
#include "settings/ShopSettings.h"
#include "util/Random.h"

TableAdsGift& TableAdsGift::Instance() { return Singleton<TableAdsGift>::Instance(); }

TableAds& TableAds::Instance() { return Singleton<TableAds>::Instance(); }

TableVideoGift& TableVideoGift::Instance() { return Singleton<TableVideoGift>::Instance(); }

namespace {

/// The award that this advert is certain to give, or 0.
int CertainAward()
{
    const PlayerDaily& player = PlayerDaily::Instance();
    return player.MainUIWatchAdsCounts == 0
        ? GameDefines::MainUIFirstAward_NoPay
        : GameDefines::MainUIBaoDiAwardDic_NoPay.Get(player.TodayMainUIWatchAdsCounts);
}

}

Maybe<const DataAdsGift> TableAdsGift::GetRandomGift(int pool, bool isMainUIAndNoPay, int& index) const
{
    const std::vector<const DataAdsGift*> awards = GetAwardList(pool);
    const auto take = [&](size_t place) {
        index = static_cast<int>(place);
        return awards[place];
    };
    const int certain = isMainUIAndNoPay ? CertainAward() : 0;
    int sum = 0;
    for (size_t i = 0; i < awards.size(); ++i) {
        // A certain award that isn't in this pool is passed over, and the weights decide.
        if (certain > 0 && static_cast<int>(awards[i]->ID) == certain) {
            return take(i);
        }
        sum += awards[i]->Weight;
    }
    // With weights 10, 30 and 60 and a draw of 35, left goes to 25, then to -5, and the second
    // award is taken.
    int left = Util::RandomRange(0, sum);
    for (size_t i = 0; i < awards.size(); ++i) {
        left -= awards[i]->Weight;
        if (left < 0) {
            return take(i);
        }
    }
    return nullptr;
}

Maybe<const DataAdsGift> TableAdsGift::GetRandomGift(int pool, bool isMainUIAndNoPay) const
{
    int index = 0;
    return GetRandomGift(pool, isMainUIAndNoPay, index);
}
