/*
 * Runs the pass's main view: three tabs for rewards, shop and missions, with popup boxes over
 * them. OnDisplay prepares the reward items, closes leftover boxes and starts on the rewards. The
 * pages come back here to open the purchase and gift boxes, and they share the item drawing and
 * the settings lookup.
 */
#include "screens/events/pass/PassPages.h"

#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"

// Reads one number from a comma-separated setting: for "5,12" place 1 gives 12. A missing row or a
// place past the end gives 0.
int PassPage::Setting(uint32_t id, size_t place)
{
    const auto row = TableClientConfig::Instance()[id];
    const std::vector<std::string> numbers = Text::Split(row ? row->value : "", ",");
    return place < numbers.size() ? NumberOr(numbers[place]) : 0;
}

std::string PassPage::SeasonEnd()
{
    constexpr int kEndsOn = 450504;
    return Kit::Words(kEndsOn, Token().EndTime.ToString("yyyy/MM/dd"));
}

void UI_UserTokenView::SetDataItem(View cell, int itemId, int count, int originalItem)
{
    constexpr int kAlwaysRare[] = { 81129, 81131 }, kPlainQuality = 3, kAnimal = 2, kBoard = 3;
    Kit::ShowItem(cell, itemId, count);
    if (const auto item = TableItem::Instance().GetData(itemId)) {
        // Units count as rare from the _infiniteID bound upwards, and only for the two item types
        // named above.
        const bool rareUnit
            = (item->itemtype == kAnimal || item->itemtype == kBoard) && item->itemId >= GameDefines::_infiniteID;
        const bool fromPack = UI_UserTokenRewardView::CheckIsSelectableGift(originalItem) != nullptr;
        // The glow needs a listed item, or a colour above 3 together with a rare unit or a choice
        // from a pack. A pack item of colour 3 therefore doesn't glow, and one of colour 4 does.
        cell["SP_Effect"].Show(
            std::ranges::count(kAlwaysRare, itemId) > 0 || (item->itemColor > kPlainQuality && (rareUnit || fromPack)));
    }
}

void UI_UserTokenView::ShowItems(View list, std::vector<int> items)
{
    Kit::Fill(list, std::move(items), [](View cell, int item) { SetDataItem(cell, item); });
}

void UI_UserTokenView::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("Views"));
    // The order of these tabs must match BaseUITypes, because Display and Shows cast the enum
    // straight to the tab's index.
    tabs.Add<UI_UserTokenRewardView>(Ui("BT_Award"), "RewardPanel");
    tabs.Add<UI_UserTokenPurchaseView>(Ui("BT_Shop"), "PurchasePanel");
    tabs.Add<UI_UserTokenMissionView>(Ui("BT_Mission"), "FR_Mission");
}

void UI_UserTokenView::OnDisplay()
{
    // Comes before the pages are drawn, since they read the rewards that it prepares.
    Pass().CreateDefaultRewardItems();
    // Boxes left open by the last visit would otherwise still cover the page.
    CloseOthers();
    Week = kLastWeek;
    Kit::PageOf<UI_UserTokenLevelbar>(Ui(), "FR_LevelBar").Show();
    Display(BaseUITypes::Reward);
    Refresh();
}

void UI_UserTokenView::CloseOthers()
{
    for (const char* box :
        { "FR_BuyLevel", "FR_BuyToken", "FR_ShowGift", "FR_ShowTokenReward", "FR_ShowTokenExpPack" }) {
        Ui(box).Hide();
    }
}

void UI_UserTokenView::Refresh()
{
    Ui("BT_Award").Dot(!Pass().HasAllGet());
    SetSpanBtn();
}

void UI_UserTokenView::SetSpanBtn()
{
    // The dot shows while the weekly pack is untaken or at least one ultimate mission waits.
    Ui("BT_Mission")
        .Dot(!Token().WeeklyPackTaken()
            || std::ranges::any_of(Token().UltimateMissions, &UserTokenUltimateMission::Waits));
}

void UI_UserTokenView::Display(BaseUITypes page) { Tabs::On(Ui("Views")).Select(static_cast<int>(page)); }

bool UI_UserTokenView::Shows(BaseUITypes page) const
{
    return Tabs::On(Ui("Views")).Selected() == static_cast<int>(page);
}

void UI_UserTokenView::DisplayPurchaseView() { Kit::PageOf<UI_UserTokenTypePurchaseView>(Ui(), "FR_BuyToken").Show(); }

void UI_UserTokenView::DisplayLevelPurchase()
{
    Kit::PageOf<UI_UserTokenLevelPurchasePanel>(Ui(), "FR_BuyLevel").Show();
}

// Wires and opens the box, then returns it so that the caller can fill in its items. The handlers
// hold their own copy of the view, so they stay usable after this returns.
View UI_UserTokenView::Advertise(std::string_view name)
{
    const View box = Ui(name);
    box["BT_OK"].Click([box] { box.Hide(); });
    box["BT_BuyToken"].Click([this, box] {
        box.Hide();
        DisplayPurchaseView();
    });
    Kit::Pop(box);
    return box;
}

void UI_UserTokenView::DisplayGifts()
{
    // Asks for both tracks up to the highest level, so the box lists the whole season whatever the
    // player has reached.
    const int last = Pass().GetMaxLevel();
    Kit::Pop(Ui("FR_ShowGift"));
    Kit::PageOf<UI_UserTokenGiftPanel>(Ui(), "FR_ShowGift")
        .SetViewData(Pass().ItemsOfTrack(false, last), Pass().ItemsOfTrack(true, last));
}

void UI_UserTokenGiftPanel::SetViewData(std::vector<int> normalItems, std::vector<int> upgradeItems)
{
    UI_UserTokenView::ShowItems(Ui("SP_Type_Bg_1"), std::move(normalItems));
    UI_UserTokenView::ShowItems(Ui("SP_Type_Bg_2"), std::move(upgradeItems));
}
