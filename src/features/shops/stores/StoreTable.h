#pragma once

#include "base/Lists.h"
#include "core/Forward.h"
#include "ui/kit/Price.h"
#include "ui/widgets/ShowTheway.h"

#include <optional>
#include <span>

enum class AllShopView { DailyShop, TrialShop, GuildShop, XunBaoShop, GVGShop, AchieveShop, ArenaShop };

/// A row of a shop as the player finds it at this moment.
struct StoreOffer {
    int id = 0;
    int item = 0, count = 1; // what one purchase gives
    Kit::Price price {};
    std::optional<int> left {}; // purchases; none: no limit
    std::string limitText {};
    std::string lockMark {}, lockText {}; // on the card and in the box; empty while it is open
    int category = 0;
    int discount = 0;
    bool dot = false, rare = false, risen = false, owned = false;

    bool SoldOut() const { return left && *left < 1; }
    bool IsGift() const { return price.count == 0 && !SoldOut(); }
};
using StoreOffers = std::vector<StoreOffer>;

/// All in which the pages of `UI_AllShops` differ.
struct Store {
    std::string WitnessName() const { return ButtonName; }

    AllShopView ViewID;
    const char* ButtonName;
    const char* PanelName;
    ShowTheway wealth;
    EventID changed;
    bool (*SelectionDisplay)();
    bool (*Notice)();
    StoreOffers (*Offers)();
    void (*Buy)(int id, int count);
    void (*Goto)(); // where its currency is earned and its locks are opened
    void (*OnShow)() = nullptr;
    std::string (*Talk)() = nullptr; // in place of the keeper's usual words, unless it is empty
    bool (*CategoryNotice)(int category) = nullptr; // only a shop with it has tabs of its own
};

/// In the order of `AllShopView`.
std::span<const Store> AllStores();
/// Any that is open has something to take.
bool AnyStoreNotice();

/// When it is false, the player has been told what he lacks and where to get it.
bool CanPayStore(Kit::Price total);
