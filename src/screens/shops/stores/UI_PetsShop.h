#pragma once

#include "net/services/UserPetsShopProxy.h"
#include "ui/kit/Screen.h"

/// A <PetsShopCell>: one entry of the pets' shop. Its panel for the count is the nearest "FR_LeftPut" above it.
class UI_PetsShopItemView final : public Component, public IOnPetsShopItemChange {
public:
    void Set(const UserPetsShopItem& item);
    void OnShopItemChange(const UserPetsShopItem& item) override;

    void OnCreate() override { UserPetsShopProxy::AddListener(*this); }
    void OnDestroy() override { UserPetsShopProxy::RemoveListener(*this); }

private:
    void BugPanel();
    void onBuyGoodValueChange(const std::string& typed);
    void GoodPrices(int count);
    void Purchase();

    UserPetsShopItem mItem;
    View tfrLeftPut;
    int goodsNum = 1;
};

/// Sells things for the yard's pets against hair. It has no id of its own: a registry may bind it to the shop's.
class UI_PetsShop final : public Screen<UIID_ShopNew>, public IPetsShopListener {
public:
    void OnShopItemChange(const UserPetsShopItem&) override { Refresh(); }
    void OnShopListChange(const std::vector<UserPetsShopItem>&) override { Refresh(); }
    void OnRefreshCountChange(int) override { Refresh(); }
    void OnRefreshTimeChange(DateTime) override { Refresh(); }
    void OnDestroy() override { UserPetsShopProxy::RemoveListener(*this); }

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
};
