#pragma once

#include "net/services/UserPetsShopProxy.h"
#include "ui/kit/Page.h"

/// One entry of the pets' shop. Its panel for the count is the nearest "FR_LeftPut" above it.
class UI_PetsShopItemView final : public Component, public IOnPetsShopItemChange {
public:
    void Set(const UserPetsShopItem& item);
    void OnShopItemChange(const UserPetsShopItem& item) override;

    void OnCreate() override { UserPetsShopProxy::AddListener(*this); }
    void OnDestroy() override { UserPetsShopProxy::RemoveListener(*this); }

private:
    void BugPanel();
    void GoodPrices(int count);
    void Purchase();

    UserPetsShopItem mItem;
    View tfrLeftPut;
    int goodsNum = 1;
};

/// The market's own shelf: goods for the yard's pets, against hair.
class UI_PetsShop final : public Page, public IPetsShopListener {
public:
    void OnShopItemChange(const UserPetsShopItem&) override { } // the entries follow by themselves
    void OnShopListChange(const std::vector<UserPetsShopItem>&) override { Refresh(); }
    void OnRefreshCountChange(int) override { Refresh(); }
    void OnRefreshTimeChange(DateTime) override;

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override { UserPetsShopProxy::RemoveListener(*this); }
    void Refresh() override;
    static void RenewWhenDue();
};
