#pragma once

#include "ui/kit/Screen.h"

class DataShopItem;

struct OpenParamShop : UIPanelOpenParamter {
    enum Type { Null, Board, Animal, AnimalPieces, BoardPieces };
    Type type = Null;
    int item_id = 0; // is selected
};

/// The older shop: a showroom of the table's goods. It is shown where a registry binds it in place of `UI_ShopNew`.
class UI_Shop final : public Screen<UIID_ShopNew> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void UpdatePlayerHas();

    void InitShopItems(int type);
    void RefreshItem(const DataShopItem& item, bool isSetNewComeIn);
    void RefreshDetails(const DataShopItem& item);
    void ClickedIntroduceButton();
    void ClickedBuy();

    int curType = 0;
    Maybe<const DataShopItem> _selected;
};
