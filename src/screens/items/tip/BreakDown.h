#pragma once

#include "core/player/GoodData.h"
#include "net/RequestGuard.h"
#include "screens/items/tip/GoodsFrame.h"

/// Asks before goods are decomposed, and shows what comes back and which of them are valuable.
class BreakDown final : public GoodsFrame {
public:
    static constexpr std::string_view kName = "Tips_BreakDown";

    /// `index` is the bag's sort entry.
    void Show(GoodList chosen, int index);

    void OnCreate() override;

private:
    Ptr<GoodData> getBackGoodData() const;
    GoodList getValueableGood() const;
    void refreshShowValueable(GoodList valueableGoods, int sortIndex);
    void onClickConfirm();

    GoodList goods;
    RequestGuard _request;
};
