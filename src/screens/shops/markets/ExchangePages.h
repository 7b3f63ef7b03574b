#pragma once

#include "features/shops/BourseManager.h"
#include "ui/kit/Page.h"

/// What others offer: by kind, by item, or by a search.
class ExchangeBuyPage final : public Page {
public:
    /// At each opening of the market.
    void Begin(int wishItemId, bool isVisitFriend);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void OnMarketChanged();
    void ChooseKind(PetFeedKind kind);
    void Choose(PetFeedKind kind, int itemNumber);
    void Search(const std::string& name, bool submitted);
    BourseManager::Listings Chosen() const;
    void UpdateItemDetail(View card, const SwopItemInfo& listing);
    void ShowItemButtons();
    void OnItemdDetailClick(const SwopItemInfo& shown);
    bool IsWished(int itemId) const;

    PetFeedKind _kind = PetFeedKind::All;
    int _selectItemId = -1; // its number within the kind
    bool _folded = false; // the kind's items don't show
    std::string _search;
    int _openShowItemId = 0;
    bool _isVisitFriend = false;
};

class ExchangeBuyBox final : public Page {
public:
    void Open(const SwopItemInfo& listing);

private:
    void Buy();

    SwopItemInfo _selectInfo;
};

/// The player's stall, and what he could put on it.
class ExchangeSalePage final : public Page {
public:
    /// The market buys such a bargain at once; it lies on the stall for a moment all the same.
    void ShowBriefly(const SwopItemInfo& listing);

private:
    void OnShow() override;
    void OnHide() override { _fakeSwopInfo.reset(); }
    void Refresh() override;
    void ShowMySellUI();
    void ShowMyGoodUI();
    Routine ClearPlaceholder();

    std::optional<SwopItemInfo> _fakeSwopInfo;
};

/// Puts goods up, takes a listing back, or offers one again whose time is over.
class ExchangeSaleBox final : public Page {
public:
    /// Goods from the bag come as a listing without a uid.
    void Open(const SwopItemInfo& listing);

private:
    enum Deal { PutUp = 1, TakeBack, PutUpAgain }; // as the server counts them

    void Initialize() override;
    void ShowAmounts();
    void StepPrice(int direction);
    void Offer(Deal deal);
    void Request(Deal deal, const SwopItemInfo& listing);

    SwopItemInfo _opened, _offer; // as it was, and as the player sets it
};

namespace ExchangeViews {

inline constexpr int kStallSize = 8;

/// An <ExchangeListing>.
void ShowListing(View card, const SwopItemInfo& listing);
/// An <ExchangeGoods>.
void ShowGoods(View view, int itemId);

}
