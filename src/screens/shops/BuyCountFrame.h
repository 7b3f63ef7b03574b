#pragma once

#include "screens/tips/TipFrame.h"

/// What the frames share in which the player chooses how many of some goods to buy.
class BuyCountFrame : public TipFrame {
public:
    void OnCreate() override;

protected:
    /// Shows the frame with a count of 1.
    void Begin(int maxCount);
    void ShowGoods(int itemId, bool littleIcon);
    int Count() const { return _selectCount; }

    virtual void RefreshGoodsPrice() = 0;
    virtual void Buy() = 0;

private:
    /// Whoever wants more than the most, or less than 1, is told.
    void Step(int step);
    void SetCount(int64_t count);
    void OnItemDetailInfoValueChange(const std::string& typed);

    int _maxCount = 1, _selectCount = 1;
};
