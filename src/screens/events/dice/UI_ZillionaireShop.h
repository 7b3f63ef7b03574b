#pragma once

#include "tables/events/EEventType.h"
#include "ui/bases/UI_TabView.h"

class DataEvent17_ForestStore;

struct ShopEventTypeParam : UIPanelOpenParamter {
    int EEventType = 0;
};

/// Sells for the cat coins of the dice board. A row with several rewards is a pack, from which the player chooses once.
class UI_ZillionaireShop final : public UI_TabView {
public:
    EUIResID ResID() const override { return UUID_ZillionaireShop; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    struct ShopData {
        const DataEvent17_ForestStore* config = nullptr;
        int LimitCount = 0; // bought so far
        std::vector<int> reward {}; // item and count; empty for a pack that he hasn't chosen from
    };

    std::vector<Ptr<TabButtonInfo>> GetTabBtnsByConfig() override;
    void SetTabTitleName(ToggleButton& button, const TabButtonInfo& info) override;
    void onSelectIndex(int index) override;

    void UpdateShop();
    std::vector<ShopData> ReadData(int top) const;
    void ShowInfo(View cell, const ShopData& goods);
    void onClickBuy(const ShopData& goods);
    void OpenSelectPack(const DataEvent17_ForestStore& row);
    void ConfirmChoice(const DataEvent17_ForestStore& row);

    int _eventType = EEventType::ZillionaireShop;
    int curSelect = -1; // in the pack that is open
};
