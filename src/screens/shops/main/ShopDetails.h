#pragma once

#include "ui/kit/Page.h"
#include "ui/kit/Price.h"

class ComeInDisplay;

/// The window over the main shop's strip that shows one of its cells and sells it.
class ShopDetails final : public Page {
public:
    void ShowGift();
    void ShowGoods(int place);
    void ShowChest(int chestId);
    /// When the shop comes back, such as from a chest's contents.
    void ShowChestAgain();
    void ShowBanana(int product);

private:
    enum class curSelectType { Null, Gift, Goods, Chest, Banana };

    void Initialize() override;
    void OnShow() override;
    /// It closes over what was taken, bought or exchanged meanwhile.
    void Refresh() override;

    void RefreshDisplay(curSelectType type, std::string_view name, std::string_view intro, int64_t count);
    void ShowPicture(std::string_view icon);
    void OnClickBuy(Kit::Price price);
    ComeInDisplay& Stage() const;

    curSelectType curType = curSelectType::Null;
    int selecteID = 0; // the place of goods, or a chest's id
    int _goodsId = 0; // what lay there when it was shown
};
