#pragma once

#include "screens/room/equipment/EvolvementFrame.h"
#include "ui/kit/Price.h"

/// Rolls the extra attributes anew. The new ones stand beside the old until the player takes them.
class WashPage final : public EvolvementPage {
public:
    void ShowEvolvementWash();

private:
    enum EquipWashCostType { MoneyCost = 1, RMBCost, StoneCost };

    void Initialize() override;
    void ShowSide(View side, const std::vector<PropertyData>& extras, bool isBase);
    void ShowPayment();
    size_t GetSelectEquipLockNum() const;
    Kit::Price PriceOf(EquipWashCostType type) const;
    /// Washing stones, or diamonds when they don't suffice.
    EquipWashCostType OtherPayment() const;
    EquipWashCostType Payment() const;
    void OnWashCostSelectClick(bool money);
    void OnWashItemLockClick(size_t place);
    void OnEvolvementWashClick();
    void OnEvolvementExchangeClick();
};
