/*
 * Keeps the pet market's listings in swopDic, by item type and number, and answers queries with
 * copies. TakeListings is where server changes enter: it replaces listings by uid and keeps every
 * list sorted by price. Most queries filter through Where, while those for one item or kind read
 * its lists directly and drop what is no longer on sale through GetCopyStayInfo.
 */
#include "features/shops/BourseManager.h"

#include "core/player/PlayerProfile.h"
#include "settings/PetSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/room/ItemTables.h"
#include "util/Time.h"
#include "util/text/Language.h"

Maybe<const DataItem> SwopItemInfo::ItemData() const { return TableItem::Instance().GetData(itemId); }

// Two different numbers are called itemId: the listing's is the key in TableItem, and that row's
// own itemId is the key in TablePetItem.
Maybe<const DataPetItem> SwopItemInfo::petItemData() const
{
    const auto item = ItemData();
    return item ? TablePetItem::Instance().GetData(item->itemId) : nullptr;
}

bool SwopItemInfo::IsOnSale() const
{
    // The end is exclusive: a listing exactly SwopItemMaxStayTime seconds old is no longer on
    // sale.
    return (Util::GetCurrentDateTime() - putTime).TotalSeconds() < GameDefines::SwopItemMaxStayTime;
}

void BourseManager::CreateModeDic()
{
    using namespace GameDefines;
    constexpr int kTraded[]
        = { PetItemFoodType, PetItemWaterType, PetItemToyType, PetItemCleanType, PetItemMedicalType };
    for (const DataItem& item : TableItem::Instance().Values()) {
        if (std::ranges::count(kTraded, item.itemtype) > 0) {
            // The bare access creates the empty list and leaves one that already has listings
            // untouched.
            swopDic[item.itemtype][item.itemId];
        }
    }
}

void BourseManager::TakeListings(const Listings& changed)
{
    // The types must exist first, as the loop skips listings whose type swopDic doesn't contain.
    if (swopDic.Empty()) {
        CreateModeDic();
    }
    for (const SwopItemInfo& listing : changed) {
        const auto item = listing.ItemData();
        if (!item || !swopDic.Contains(item->itemtype)) {
            continue;
        }
        Listings& listings = swopDic[item->itemtype][item->itemId];
        // Removing the old state first makes an update a replacement instead of a duplicate. A
        // count of 0 then needs nothing more.
        std::erase_if(listings, [&](const SwopItemInfo& known) { return known.uid == listing.uid; });
        // One's own stay when their time is over: only from the stall can their goods be taken back.
        if (listing.count > 0 && (listing.IsOnSale() || listing.userId == PlayerProfile::Instance().ID)) {
            // Inserting behind equal prices keeps the list sorted without sorting it again: into
            // 3, 5, 8 a new 5 goes just before the 8.
            listings.insert(std::ranges::upper_bound(listings, listing.onePrice, {}, &SwopItemInfo::onePrice), listing);
        }
    }
}

// Walks type by type and item by item, so the result is sorted by price within one item but not
// across items.
BourseManager::Listings BourseManager::Where(const std::function<bool(const SwopItemInfo&)>& test) const
{
    Listings found;
    for (const auto& type : swopDic) {
        for (const auto& item : type.value) {
            std::ranges::copy_if(item.value, std::back_inserter(found), test);
        }
    }
    return found;
}

BourseManager::Listings BourseManager::GetSwopInfoListByUserId(int userId) const
{
    return Where([=](const SwopItemInfo& each) { return each.userId == userId; });
}

BourseManager::Listings BourseManager::GetOtherSwopInfoList(int itemId, int userId) const
{
    // One item id leads to a single list, so the order by price survives.
    return Where(
        [=](const SwopItemInfo& each) { return each.itemId == itemId && each.userId != userId && each.IsOnSale(); });
}

std::optional<SwopItemInfo> BourseManager::GetSwopInfo(int64_t uid) const
{
    const Listings found = Where([=](const SwopItemInfo& each) { return each.uid == uid; });
    return found.empty() ? std::nullopt : std::optional(found.front());
}

BourseManager::Listings BourseManager::GetSwopListByName(std::string_view name) const
{
    return Where([=](const SwopItemInfo& each) {
        // The row can be dereferenced because TakeListings admits only listings whose item is in
        // the table. An empty name matches every listing.
        return Util::GetLanguageStr(each.ItemData()->itemName_id).find(name) != std::string::npos;
    });
}

BourseManager::Listings BourseManager::GetCopyStayInfo(Listings listings)
{
    std::erase_if(listings, [](const SwopItemInfo& each) { return !each.IsOnSale(); });
    return listings;
}

BourseManager::Listings BourseManager::GetKindListByKind(PetFeedKind kind) const
{
    std::vector<const Listings*> items;
    size_t longest = 0;
    for (const auto& type : swopDic) {
        // All has to be tested first, since GetItemTypeByEnum gives it 0. It also brings in food
        // and water, which have no kind of their own.
        if (kind != PetFeedKind::All && type.key != GetItemTypeByEnum(kind)) {
            continue;
        }
        for (const auto& item : type.value) {
            items.push_back(&item.value);
            longest = std::max(longest, item.value.size());
        }
    }
    Listings merged;
    // Takes one listing from each item per round: prices 2, 4, 9 and 3, 6 become 2, 3, 4, 6, 9.
    // Listings whose time is over still hold their rank here and are dropped after the merge.
    for (size_t rank = 0; rank < longest; ++rank) {
        for (const Listings* listings : items) {
            if (rank < listings->size()) {
                merged.push_back((*listings)[rank]);
            }
        }
    }
    return GetCopyStayInfo(std::move(merged));
}

BourseManager::Listings BourseManager::OnSale(int kindId, int itemTypeId) const
{
    const auto type = swopDic.Find(kindId);
    return type ? GetCopyStayInfo(type->Get(itemTypeId)) : Listings();
}

// Counts listings, whereas GetItemSellCount adds up their pieces: offers of 10 and 5 give 2 here
// and 15 there.
int BourseManager::GetItemKindPutCount(int kindId, int itemTypeId) const
{
    return static_cast<int>(OnSale(kindId, itemTypeId).size());
}

int BourseManager::GetItemSellCount(int kindId, int itemTypeId) const
{
    int count = 0;
    for (const SwopItemInfo& listing : OnSale(kindId, itemTypeId)) {
        count += listing.count;
    }
    return count;
}

int BourseManager::BasePrice(int itemId) const
{
    // A temporary listing with nothing but the id reuses the lookup from item to pet row. With
    // neither a server price nor a row the answer is 0.
    const auto row = SwopItemInfo { .itemId = itemId }.petItemData();
    return checkPriceDic.Get(itemId, row ? row->price : 0);
}

int BourseManager::GetItemTypeByEnum(PetFeedKind kind)
{
    switch (kind) {
    case PetFeedKind::Toy:
        return GameDefines::PetItemToyType;
    case PetFeedKind::Clean:
        return GameDefines::PetItemCleanType;
    case PetFeedKind::Medical:
        return GameDefines::PetItemMedicalType;
    default:
        return 0;
    }
}

// Inverts GetItemTypeByEnum by trying the three kinds that have a type; other types, such as food,
// give None.
PetFeedKind BourseManager::GetEunmByItemType(int itemType)
{
    for (const PetFeedKind kind : { PetFeedKind::Toy, PetFeedKind::Clean, PetFeedKind::Medical }) {
        if (GetItemTypeByEnum(kind) == itemType) {
            return kind;
        }
    }
    return PetFeedKind::None;
}
