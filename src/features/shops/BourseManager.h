#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "core/PlayerManager.h"

class DataItem;
class DataPetItem;

enum class PetFeedKind { All, Toy, Clean, Medical, None };

/// So many of one item that a player offers at one price.
struct SwopItemInfo {
    int64_t uid = 0;
    int userId = 0, itemId = 0, count = 0, onePrice = 0;
    int64_t itemBuyTime = 0;
    DateTime putTime;

    Maybe<const DataItem> ItemData() const;
    Maybe<const DataPetItem> petItemData() const;
    /// Its time in the market isn't over.
    bool IsOnSale() const;
};

/// The market in which players sell things for pets. Queries answer with copies.
class BourseManager : public PlayerManager<BourseManager> {
public:
    using Listings = std::vector<SwopItemInfo>;

    /// An empty list for every item that can be traded.
    void CreateModeDic();
    /// What the server says of some listings; those with a count below 1 have gone.
    void TakeListings(const Listings& changed);

    Listings GetSwopInfoListByUserId(int userId) const;
    /// What others have on sale of an item, cheapest first.
    Listings GetOtherSwopInfoList(int itemId, int userId) const;
    std::optional<SwopItemInfo> GetSwopInfo(int64_t uid) const;
    /// By a part of the item's name; on sale or not.
    Listings GetSwopListByName(std::string_view name) const;
    static Listings GetCopyStayInfo(Listings listings);
    /// What is on sale: the cheapest of every item, then the second cheapest, and so on.
    Listings GetKindListByKind(PetFeedKind kind) const;
    /// What is on sale of one item, by its type and its number within that.
    Listings OnSale(int kindId, int itemTypeId) const;
    int GetItemKindPutCount(int kindId, int itemTypeId) const;
    int GetItemSellCount(int kindId, int itemTypeId) const;
    /// The server's price of an item, else the table's.
    int BasePrice(int itemId) const;

    static int GetItemTypeByEnum(PetFeedKind kind);
    static PetFeedKind GetEunmByItemType(int itemType);

    Dict<int, Dict<int, Listings>> swopDic; // by item type, then by number within it; cheapest first
    Dict<int, int> checkPriceDic; // by item

private:
    Listings Where(const std::function<bool(const SwopItemInfo&)>& test) const;
};
