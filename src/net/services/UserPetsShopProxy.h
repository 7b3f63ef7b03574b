/*
 * Gives read access to the pets' shop data and keeps four sets of listeners, one per kind of
 * change. The data itself lives in UserPetsShop; the setters here write it and tell the matching
 * set. Adding and removing both run through ForSets, which picks the sets by the listener's type
 * at compile time.
 */
#pragma once

#include "net/services/Listeners.h"
#include "net/services/UserPetsShop.h"

#include <concepts>

struct IOnPetsShopItemChange {
    virtual ~IOnPetsShopItemChange() = default;
    virtual void OnShopItemChange(const UserPetsShopItem& item) = 0;
};
struct IOnPetsShopListChange {
    virtual ~IOnPetsShopListChange() = default;
    virtual void OnShopListChange(const std::vector<UserPetsShopItem>& items) = 0;
};
struct IOnPetsShopRefreshCountChange {
    virtual ~IOnPetsShopRefreshCountChange() = default;
    virtual void OnRefreshCountChange(int refreshCount) = 0;
};
struct IOnPetsShopRefreshTimeChange {
    virtual ~IOnPetsShopRefreshTimeChange() = default;
    virtual void OnRefreshTimeChange(DateTime refreshTime) = 0;
};
// A class that implements this one joins all four sets with a single AddListener.
struct IPetsShopListener : IOnPetsShopItemChange,
                           IOnPetsShopListChange,
                           IOnPetsShopRefreshCountChange,
                           IOnPetsShopRefreshTimeChange { };

/// The client's copy of the pets' shop, which tells its listeners what the server changes.
class UserPetsShopProxy : public Singleton<UserPetsShopProxy> {
public:
    static DateTime RefreshTime() { return UserPetsShop::Instance().RefreshTime; }
    static int RefreshCount() { return UserPetsShop::Instance().RefreshCount; }
    // Refers to the live list, so SetItems invalidates iterators and references to its entries.
    static const std::vector<UserPetsShopItem>& Items() { return UserPetsShop::Instance().Items; }
    static void SetRefreshTime(DateTime time);
    static void SetRefreshCount(int count);
    static void SetItems(std::vector<UserPetsShopItem> items);
    /// False for an item that isn't on the list.
    static bool UpdateItem(const UserPetsShopItem& item);

    /// For each of the four interfaces that the listener implements. True when something changed.
    template <class T> static bool AddListener(T& listener)
    {
        // T is the type the caller's expression has. A listener passed as a base class joins only
        // the sets whose interfaces that base has.
        return ForSets<T>([&](auto& set) { return set.Add(listener); });
    }
    template <class T> static bool RemoveListener(const T& listener)
    {
        return ForSets<T>([&](auto& set) { return set.Remove(listener); });
    }

private:
    template <class T, class F> static bool ForSets(F change)
    {
        bool changed = false;
        const auto apply = [&]<class I>(Listeners<I>& set) {
            // Decided at compile time, because adding a listener to a set whose interface it lacks
            // wouldn't compile.
            if constexpr (std::derived_from<T, I>) {
                // The change stands before the "or" on purpose: the other way round, the first
                // success would keep the remaining sets from being changed.
                changed = change(set) || changed;
            }
        };
        apply(Instance().mShopItemListeners);
        apply(Instance().mShopListListeners);
        apply(Instance().mRefreshCountListeners);
        apply(Instance().mRefreshTimeListeners);
        return changed;
    }

    Listeners<IOnPetsShopItemChange> mShopItemListeners;
    Listeners<IOnPetsShopListChange> mShopListListeners;
    Listeners<IOnPetsShopRefreshCountChange> mRefreshCountListeners;
    Listeners<IOnPetsShopRefreshTimeChange> mRefreshTimeListeners;
};
