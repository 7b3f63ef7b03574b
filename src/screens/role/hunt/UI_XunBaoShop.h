#pragma once

#include "ui/kit/Screen.h"

class DataWeaponShop;

/// The goods for the points of the treasure hunt, on a screen of their own.
class UI_XunBaoShop final : public Screen<UIID_XunBaoShop> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    void OnShopItemClick(const DataWeaponShop& row);
};
