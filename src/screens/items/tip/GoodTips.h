#pragma once

#include "net/RequestGuard.h"
#include "screens/items/GoodTipParam.h"
#include "screens/items/tip/GoodsFrame.h"

struct NewUnitData;

/// The tip of an owned good, with what can be done with it: an item's view, a piece of equipment's, or the choice of
/// who is to wear that.
class GoodTips final : public GoodsFrame {
public:
    static constexpr std::string_view kName = "FR_GoodTip";

    /// Uses items in the way of their kind. `callback` runs only when the server has been asked and has answered.
    static void OnClickUse(int itemId, int saleCount, Callback<> callback = {});

    void Show(const GoodTipParam& param);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    View Switch(std::string_view view);
    void showGoodTip(const DataItem& item);
    void ShowActions(View detail, const DataItem& item);
    int ChosenCount() const;
    void onClickSale();
    void Sell(int itemId, int count);
    void OnClickMake();

    void ShowEquipItem();
    void showChooseTip();
    void ShowWearer(View row, const Ptr<NewUnitData>& unit);
    void OnWearOrChangeBtnClick(const Ptr<NewUnitData>& unit);
    void PutOn(const Ptr<NewUnitData>& unit);
    void ClearTipParamEquip(Callback<> then);
    bool ForAnimals() const;
    Ptr<NewUnitData> Wearer() const;
    void UpdateFormation() { Hide(); }

    GoodTipParam tipParam;
    RequestGuard _request;
};
