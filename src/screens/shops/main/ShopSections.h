#pragma once

#include "ui/kit/Page.h"

class DataGift;
struct ShopGoodsSortInfo;
namespace ShopPrices {
struct Chest;
}

// The parts of the main shop's strip, from left to right.

/// Summons of one hero or ten.
class HeroCallSection final : public Page {
public:
    /// False with too few tickets; then the frame that sells them opens.
    static bool Summon(int count);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
};

/// Sells the summons' tickets for diamonds, so many a day.
class HeroTicketFrame final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ButHeroCall(int count);
};

/// The free gift and the day's goods, in two rows; what was bought comes last.
class GoodsShelf final : public Page {
public:
    float Width();

private:
    void OnShow() override;
    void Refresh() override;
    void ShowGift(View cell, const DataGift& gift);
    void ShowGoods(View cell, const ShopGoodsSortInfo& goods);
};

/// Changes the goods for a fee, and tells when they change by themselves.
class GoodsRefresher final : public Page {
    void OnShow() override;
    void Refresh() override;
};

class ChestShelf final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowMoneyChest(View cell);
    void ShowChest(View cell, const ShopPrices::Chest& chest);
    void ShowPrayerChest(View cell);
    void OnClickChest(int chestId);
};

/// Diamonds for money and gold for diamonds; these never change. Lays the cells out in `Others` from `x` on and
/// returns where they end.
namespace RechargeShelf {
float LayOutDiamonds(View others, float x);
float LayOutBananas(View others, float x, Callback<int> onClickBanana);
/// Only while the game is under review.
float LayOutStoreList(View others, float x);
}

/// Cells stand in two rows that fill column by column.
namespace ShopCells {
inline constexpr float kStep = 205, kRim = 10;
void Place(View cell, int index, float left = 0);
constexpr float Width(size_t count) { return static_cast<float>((count + 1) / 2) * kStep + 2 * kRim; }
}
