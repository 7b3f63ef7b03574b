#pragma once

#include "features/shops/stores/Decorations.h"
#include "ui/kit/Page.h"

/// A <StoreCard>.
void ShowStoreOffer(View card, const StoreOffer& offer);
/// One of <StoreChips>: small tabs within a page.
void ShowStoreChip(View chip, std::string_view text, bool chosen, Callback<> choose);
/// Asks how many; `buy` gets the count.
void AskStoreCount(const StoreOffer& offer, Callback<int> buy);

/// One shop of `UI_AllShops`: the one that its node is named after.
class StorePage final : public Page {
public:
    void OnFrame() override;

private:
    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void Refresh() override;

    /// Its own tab's.
    void RefreshButtonNotice();
    void InitTabContainer(const StoreOffers& offers);
    void OnSelectItem(int category);
    void RefreshShopItemGrid(StoreOffers offers);
    void OnShopItemClick(const StoreOffer& offer);
    void DisplayShopItemDetail(const StoreOffer& offer);
    void Buy(int id, int count);

    const Store* _store = nullptr;
    std::optional<int> _category;
    Decorations::NewOnes _decorations;
};
