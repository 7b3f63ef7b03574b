#include "screens/events/pass/UI_UserTokenPanel.h"

#include "screens/events/pass/PassPages.h"
#include "screens/events/pass/UI_UserTokenTips.h"
#include "tables/ClientConfigTables.h"
#include "ui/kit/Kit.h"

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

void ShowPassItems(View list, std::vector<int> items)
{
    Kit::Fill(list, std::move(items), [](View cell, int item) { Kit::ShowItem(cell, item); });
}

void UI_UserTokenPanel::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Tabs& tabs = Tabs::On(Ui("Views"));
    tabs.Add<UI_UserTokenRewardView>(Ui("BT_Award"), "RewardPanel");
    tabs.Add<UI_UserTokenPurchaseView>(Ui("BT_Shop"), "PurchasePanel");
    tabs.Add<UI_UserTokenMissionView>(Ui("BT_Mission"), "FR_Mission");
    UserTokenManager::Instance().onChanged.Add(Callback<>::Of<&UI_UserTokenPanel::Refresh>(this));
}

void UI_UserTokenPanel::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    if (const auto tip = TipFrame::Find<UI_UserTokenTips>()) {
        tip->SetDisable();
    }
    UserTokenManager::Instance().CreateDefaultRewardItems();
    for (const char* box :
        { "FR_BuyLevel", "FR_BuyToken", "FR_ShowGift", "FR_ShowTokenReward", "FR_ShowTokenExpPack" }) {
        Ui(box).Hide();
    }
    Kit::PageOf<UI_UserTokenLevelbar>(Ui(), "FR_LevelBar").Show();
    Display(BaseUITypes::Reward);
    UserTokenManager::Instance().RefreshAll();
    Screen::OnPanelOpen(param);
}

void UI_UserTokenPanel::OnPanelClose()
{
    UserTokenService::UpdateMainIcon();
    Screen::OnPanelClose();
}

void UI_UserTokenPanel::Refresh()
{
    const UserTokenManager& pass = UserTokenManager::Instance();
    Ui("BT_Award").Dot(!pass.HasAllGet());
    Ui("BT_Mission")
        .Dot(!pass.Token.WeeklyPackTaken()
            || std::ranges::any_of(pass.Token.UltimateMissions, &UserTokenUltimateMission::Waits));
}

void UI_UserTokenPanel::Display(BaseUITypes page) { Tabs::On(Ui("Views")).Select(static_cast<int>(page)); }

void UI_UserTokenPanel::DisplayPurchaseView() { Kit::PageOf<UI_UserTokenTypePurchaseView>(Ui(), "FR_BuyToken").Show(); }

void UI_UserTokenPanel::DisplayLevelPurchase()
{
    Kit::PageOf<UI_UserTokenLevelPurchasePanel>(Ui(), "FR_BuyLevel").Show();
}

View UI_UserTokenPanel::Advertise(std::string_view name)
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

void UI_UserTokenPanel::DisplayGifts()
{
    const UserTokenManager& pass = UserTokenManager::Instance();
    Kit::Pop(Ui("FR_ShowGift"));
    ShowPassItems(Ui("SP_Type_Bg_1"), pass.ItemsOfTrack(false, pass.GetMaxLevel()));
    ShowPassItems(Ui("SP_Type_Bg_2"), pass.ItemsOfTrack(true, pass.GetMaxLevel()));
}
