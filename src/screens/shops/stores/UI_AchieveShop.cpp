/*
 * Sells decorations for achievement coins and shows the player's coins, level and progress above
 * them. A click on a card runs through ownership, level and coins before it asks for confirmation
 * and sends the request. The purchase shows up later through EID_DecorationUpdate, which collects
 * what is new and redraws the screen. Leave uses the same collected list to decide whether the
 * screen beneath closes too.
 */
#include "screens/shops/stores/UI_AchieveShop.h"

#include "core/events/Shops.h"
#include "features/HowType.h"
#include "features/missions/AchievementManager.h"
#include "net/requests/ShopRequests.h"
#include "screens/shops/stores/StorePage.h"
#include "settings/GameConfige.h"
#include "settings/ItemSettings.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"

void UI_AchieveShop::Initialize()
{
    Ui("BT_Close").Click([this] { Leave(); });
    Ui("SP_Mask").Click([this] { Leave(); });
}

void UI_AchieveShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Starts the record before the listener can call Collect on it.
    _decorations.Begin();
    Listen(EID_DecorationUpdate, [this](Maybe<EventParam>) {
        constexpr int kBought = 20214;
        // The size is taken before Collect, so the message appears only when the update really
        // added a decoration, not at other updates.
        const size_t before = GameConfige::decorationList.size();
        _decorations.Collect();
        if (GameConfige::decorationList.size() > before) {
            Kit::Say(Kit::Words(kBought));
        }
        Refresh();
    });
    Screen::OnPanelOpen(param);
}

void UI_AchieveShop::Refresh()
{
    RefreshBottom();
    RefreshItemList();
}

void UI_AchieveShop::RefreshBottom()
{
    const AchievementManager::Standing standing = AchievementManager::Instance().GetStanding();
    Ui("FR_Coin/LB_Num").Number(Kit::Owned(GameDefines::AchieveCoinItemId));
    Ui("AchieveLevel").Text(Kit::Words("成就等级{0}", standing.level));
    Kit::ShowProgress(Ui("AchieveExp"), standing.points, standing.threshold);
}

void UI_AchieveShop::RefreshItemList()
{
    Kit::Fill(Ui("FR_Center"), Decorations::Offers(), [this](View card, const StoreOffer& offer) {
        ShowStoreOffer(card, offer);
        card.Click([this, offer] { OnItemClick(offer); });
    });
}

// The order of the checks decides which message wins: an owned item says so even if its level or
// price would also stand in the way. Coins equal to the price are enough.
void UI_AchieveShop::OnItemClick(const StoreOffer& offer)
{
    constexpr int kTooFewCoins = 530173, kYes = 84, kNo = 1516;
    const auto buy = [this, id = offer.id] { Send([id] { NetManager::RequestAchieveShopBuy(id); }); };
    const auto showHow = [] { OpenHow(HowType::AchieveCoin); };
    if (offer.owned) {
        Kit::Say(Kit::Words("您已拥有！"));
    } else if (!offer.lockText.empty()) {
        Kit::Say(Kit::Words("成就等级{0}级解锁", TableAchieveShop::Instance().GetData(offer.id)->unlockLevel));
    } else if (Kit::Owned(offer.price.item) >= offer.price.count) {
        Kit::Ask(Kit::Words("是否花费{0}成就币购买此商品", offer.price.count), { this, buy });
    } else {
        Kit::Ask(Kit::Words(kTooFewCoins), showHow, Kit::Words(kYes), Kit::Words(kNo));
    }
}

/// With something new, the way leads on to the yard where it appears.
void UI_AchieveShop::Leave()
{
    // Read before Close, because closing this screen may change which one was pushed last.
    const bool overMissions = UIFactory::Instance().GetLastPushEUIResID() == UIID_MissionAndAchieve;
    Close();
    if (overMissions && !GameConfige::decorationList.empty()) {
        UIFactory::Instance().PopGamePanel(UIID_MissionAndAchieve);
    }
}
