/*
 * Shows one cell of the shop in a window and sells what it holds. Each Show method looks up its
 * rows, calls RefreshDisplay to reset the parts that all kinds share, and then adds its own
 * picture and price. The order matters, because RefreshDisplay hides the picture and the chest
 * counter of the previous choice. What is shown is kept in curType, selecteID and _goodsId, and
 * Refresh closes the window by them when a gift or goods are gone.
 */
#include "screens/shops/main/ShopDetails.h"

#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerShops.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/ShopRequests.h"
#include "screens/shops/main/ChestCounter.h"
#include "screens/shops/main/ComeInDisplay.h"
#include "screens/shops/main/ShopViews.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Awards.h"
#include "util/goods/Costs.h"
#include "util/text/ChatText.h"

namespace {

// The hero chest lists its units alone; the others put the gold they hold in front.
std::string ChestIntro(const DataUnitChest& chest)
{
    constexpr int kAboutSoMuchGold = 20407;
    const DataChampionConfig& group = *MainShop::Group();
    const auto id = static_cast<int>(chest.id);
    const std::string units = Util::GetChestIntorText(chest, group, id);
    if (id == ShopPrices::kHeroChest) {
        return units;
    }
    return Kit::Words(kAboutSoMuchGold, Util::PetMoneyConvert(Util::CoinsInChest(chest, group))) + units;
}

}

void ShopDetails::Initialize()
{
    Ui("SP_BgMaskHalf").Click([this] { Hide(); });
    Ui("BT_Receive").Click([this] { Send([] { NetManager::GetGiftAward(); }); });
}

void ShopDetails::OnShow() { RefreshOn({ EID_ShopBuySucc, EID_RefreshGiftUI }); }

void ShopDetails::Refresh()
{
    const auto& places = PlayerShops::Instance().ShopGoodsList;
    // A place can hold other goods by now, so its id must still match and it must not have been
    // bought today. The bounds are tested first because the list may have become shorter.
    const auto stillSold = [&](size_t place) {
        return place < places.size() && places[place]->id == _goodsId && places[place]->BuyTimesToday == 0;
    };
    // selecteID is a place for goods only, so it is tested under that type alone. Chests and gold
    // stay open through these events.
    if ((curType == curSelectType::Gift && !MainShop::WaitingGift())
        || (curType == curSelectType::Goods && !stillSold(static_cast<size_t>(selecteID)))) {
        curType = curSelectType::Null;
        Hide();
    }
}

void ShopDetails::ShowGift()
{
    const auto gift = MainShop::WaitingGift();
    // Without a waiting gift, or without a row for its item, the window stays as it was.
    if (const auto item = gift ? TableItem::Instance().GetData(gift->item_id) : nullptr) {
        RefreshDisplay(curSelectType::Gift, Kit::ItemName(gift->item_id), Kit::Words(item->des_id), gift->counts);
        ShowPicture(item->icon);
    }
}

void ShopDetails::ShowGoods(int place)
{
    selecteID = place;
    // Both are kept: the purchase sends the place, and Refresh uses the id to notice that
    // something else lies there.
    _goodsId = PlayerShops::Instance().ShopGoodsList.at(static_cast<size_t>(place))->id;
    const DataShopRandom& row = *TableShopRandom::Instance().GetData(_goodsId);
    const int item = EShopItemType::IsPieces(row.type)
        ? EShopItemType::PieceItem(EShopItemType::IsAnimal(row.type), row.include.at(0))
        : 0;
    RefreshDisplay(curSelectType::Goods, Kit::Words(row.name_id),
        Util::ConvertToTimeItemDes(Kit::Words(row.intor), item, 1), MainShop::GoodsCount(row));
    // Whole heroes or animals come in on the stage; other goods get a flat picture, which clears
    // the stage.
    if (EShopItemType::IsWhole(row.type)) {
        Stage().SetComeIn(row.include.at(0), row.type);
    } else {
        ShowPicture(row.item_pic_L);
    }
    // The click keeps this very price, so the sum that OnClickBuy checks is the one on the button.
    const Kit::Price price { ShopViews::CurrencyOf(row.priceType), MainShop::GetGoodsPrice(row) };
    Kit::ShowPrice(Ui("BT_Buy"), price);
    Ui("BT_Buy").Click([this, price] { OnClickBuy(price); });
}

void ShopDetails::OnClickBuy(Kit::Price price)
{
    // Tested from left to right: the currency, the means to pay, then the sending. The sound comes
    // only if Send reports success.
    if ((price.item == Kit::kGold || price.item == Kit::kDiamonds) && Kit::CanPay(price)
        && Send([this] { NetManager::NewBuyShopItem(selecteID); })) {
        ShopViews::RingUp("Shop_Buy_Wupin");
    }
}

void ShopDetails::ShowChest(int chestId)
{
    if (const auto chest = TableUnitChest::Instance().GetData(chestId)) {
        AudioManager::Instance().play(AudioFile::Game_Win);
        selecteID = chestId;
        // A count of 0 hides the number, as a chest has no single amount.
        RefreshDisplay(curSelectType::Chest, Kit::Words(chest->name_id), ChestIntro(*chest), 0);
        ShowPicture(chest->icon);
        Kit::PageOf<ChestCounter>(Ui(), "FR_ChestBuy").ShowChestDetail(chestId);
    }
}

void ShopDetails::ShowChestAgain()
{
    // The type stays Chest after the player closes the window, so it must also be visible, or it
    // would open again by itself.
    if (curType == curSelectType::Chest && GetNode().ActiveInTree()) {
        ShowChest(selecteID);
    }
}

void ShopDetails::ShowBanana(int product)
{
    // The product id must have a row in both the recharge table, for the amount, and the shop item
    // table, for the price. LayOutBananas offers only such ids.
    const DataItem& gold = *TableItem::Instance().GetData(Kit::kGold);
    const auto sold = TableShopItem::Instance().GetData(product);
    RefreshDisplay(curSelectType::Banana, Kit::ItemName(Kit::kGold), Kit::Words(gold.des_id),
        TableRecharge::Instance().GetData(product)->gain);
    ShowPicture(gold.icon);
    Kit::ShowPrice(Ui("BT_Buy"), { ShopViews::CurrencyOf(sold->pricetype), sold->price },
        [this, product] { Send([product] { Util::BuyGO(TableShopItem::Instance().GetData(product)); }); });
}

void ShopDetails::RefreshDisplay(curSelectType type, std::string_view name, std::string_view intro, int64_t count)
{
    constexpr float kAboveContents = 150, kAlone = 40;
    // The type is set before Show, so that a Refresh from then on judges the new choice and not
    // the last one.
    curType = type;
    Show();
    ShopViews::PopUp(Ui("FR_Bg"));
    Ui("LB_Name").Text(name);
    Node& text = Ui("LB_Intro").Text(intro).GetNode();
    // Only the height changes: a chest's text moves up to 150 to leave room for its contents.
    text.SetPosition({ text.Position().x, type == curSelectType::Chest ? kAboveContents : kAlone });
    Ui("LB_ItemNum").Show(count > 0).Text("x" + Util::PetMoneyConvert(count));
    Ui("FR_Display/FR_Item").Hide();
    Ui("FR_ChestBuy").Hide();
    Ui("BT_Receive").Show(type == curSelectType::Gift);
    Ui("BT_Buy").Show(type == curSelectType::Goods || type == curSelectType::Banana);
}

void ShopDetails::ShowPicture(std::string_view icon)
{
    Stage().Remove();
    ShopViews::PopUp(Ui("FR_Display/FR_Item").Picture(icon));
}

ComeInDisplay& ShopDetails::Stage() const { return Ui("FR_Display").GetNode().GetOrAdd<ComeInDisplay>(); }
