#pragma once

#include "engine/object/Routine.h"
#include "ui/kit/Page.h"

class DataEventFestivalShop;

/// Asks how many of a row are to be bought, and buys them.
class FestivalBuyBox final : public Page {
public:
    void OpenBuy(const DataEventFestivalShop& goods);

private:
    void Initialize() override;
    void RefreshFee(int wanted);
    void Confirm();
    void Buy();

    Maybe<const DataEventFestivalShop> curData;
    int _count = 1;
};

/// Five digits whirl, and stop at the festival coins that a purchase has won.
class FestivalReveal final : public Page {
public:
    void ShowFuGet(int count);

private:
    void Initialize() override;
    void OnShow() override;
    Routine ChangeFuLabel();
    Routine ShowFuResLabel(int count);

    int _won = 0;
    bool canCloseFuGet = false;
};
