/*
 * Shows the pass's level bar and the two dialogs that sell levels and the paid pass. The bar
 * reaches the missions and the level dialog through the UI_UserTokenView that owns it. In the
 * level dialog, steps and typed numbers go through ChangeAppendLevelInput, which clamps them,
 * writes the result into the field and redraws rewards and price. Both dialogs hide themselves
 * when a redraw finds nothing left to sell.
 */
#include "screens/events/pass/PassPages.h"

#include "engine/controls/InputField.h"
#include "platform/PurchaseManager.h"
#include "tables/events/TokenTables.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kRewardsUpTo = 450509, kLevelsBought = 450510, kLevelsGiven = 450511, kSuperiorWorth = 450512; // texts
constexpr uint32_t kSuperiorLevels = 10161; // a setting

}

void UI_UserTokenLevelbar::Initialize()
{
    Ui("BT_GetExp").Click([this] { Owner<UI_UserTokenView>().Display(UI_UserTokenView::BaseUITypes::Mission); });
    Ui("BT_Buylevel").Click([this] { Owner<UI_UserTokenView>().DisplayLevelPurchase(); });
}

/// The way to the missions is left out while they show.
void UI_UserTokenLevelbar::OnFrame()
{
    const bool there = Owner<UI_UserTokenView>().Shows(UI_UserTokenView::BaseUITypes::Mission);
    // BT_Buylevel shows only below the highest level, so at the top the way to the missions goes
    // as well.
    Ui("BT_GetExp").Show(!there && Ui("BT_Buylevel").Shown());
}

void UI_UserTokenLevelbar::Refresh()
{
    OnTokenLevelChange();
    OnTokenExpChange();
}

void UI_UserTokenLevelbar::OnTokenLevelChange()
{
    const int highest = Pass().GetMaxLevel();
    const bool rises = Token().TokenLevel < highest;
    Ui("LB_Level").Number(std::min(Token().TokenLevel, highest));
    for (const char* part : { "FR_Value", "LB_ExpTip", "BT_Buylevel" }) {
        Ui(part).Show(rises);
    }
}

void UI_UserTokenLevelbar::OnTokenExpChange()
{
    Kit::ShowProgress(Ui("FR_Value"), Token().TokenExp, std::max(Token().TokenUpgradeExp(), 1));
}

void UI_UserTokenLevelPurchasePanel::Initialize()
{
    constexpr int kMany = 200;
    for (const char* way : { "BT_Close", "SP_BgMask" }) {
        Ui(way).Click([this] { Hide(); });
    }
    // The big steps rely on the clamp: they end at 1 and at the number of levels left, provided
    // that is no more than 200.
    for (const auto& [button, change] :
        { std::pair { "BT_Mix", -kMany }, { "BT_Minus", -1 }, { "BT_Add", 1 }, { "BT_Max", kMany } }) {
        Ui(button).Click([this, change] { ChangeAppendLevelInput(AppendLevel + change); });
    }
    InputField& field = *Ui("SP_InputBg").Get<InputField>();
    field.onChange.Add({ this, [this](const std::string& text) { OnAppendLevelChange(text); } });
    // Submitting writes the number back, so a field left empty shows the 1 it stood for.
    field.onSubmit.Add({ this, [this](const std::string&) { ChangeAppendLevelInput(AppendLevel); } });
}

void UI_UserTokenLevelPurchasePanel::OnAppendLevelChange(const std::string& text)
{
    if (text.empty()) { // he is about to write another number
        AppendLevel = 1;
        // Only a redraw, since ChangeAppendLevelInput would put the 1 into the field while the
        // player is still typing.
        Refresh();
    } else if (text != ToText(AppendLevel)) {
        // Once the field holds the clamped number, text and AppendLevel agree, so a change raised
        // by SetText goes no further.
        ChangeAppendLevelInput(NumberOr(text, 1));
    }
}

/// It offers the way to the next multiple of ten.
void UI_UserTokenLevelPurchasePanel::OnOpen() { AppendLevel = 10 - Token().TokenLevel % 10; }

void UI_UserTokenLevelPurchasePanel::OnShow()
{
    PassPage::OnShow();
    // OnOpen's proposal is clamped here: at level 47 it is 3 and at level 50 it is 10, but with a
    // highest level of 52 that 10 becomes 2.
    ChangeAppendLevelInput(AppendLevel);
}

void UI_UserTokenLevelPurchasePanel::ChangeAppendLevelInput(int level)
{
    // The lower bound comes last, so the number is 1 even when no level is left; Refresh then
    // hides the dialog.
    AppendLevel = std::max(std::min(level, Pass().GetMaxLevel() - Token().TokenLevel), 1);
    Ui("SP_InputBg").Get<InputField>()->SetText(ToText(AppendLevel));
    Refresh();
}

void UI_UserTokenLevelPurchasePanel::Refresh()
{
    const int level = Token().TokenLevel;
    if (level >= Pass().GetMaxLevel()) {
        Hide();
        return;
    }
    Ui("LB_Topic").Text(Kit::Words(kRewardsUpTo, level + AppendLevel));
    Ui("LB_Detail").Text(Kit::Words(kLevelsBought, AppendLevel, level + AppendLevel));
    std::vector<std::pair<int, int>> items;
    for (const auto& [item, count] : Pass().GetItemsByLevel(AppendLevel)) {
        items.emplace_back(item, count);
    }
    Kit::Fill(Ui("FR_Award"), items,
        [](View cell, const auto& gain) { UI_UserTokenView::SetDataItem(cell, gain.first, gain.second); });
    const Kit::Price price { Kit::kDiamonds, Pass().NeedDiamondCountByLevel(AppendLevel) };
    Kit::ShowPrice(Ui("BT_Buy"), price);
    // The handler holds the price worked out here but reads AppendLevel when it sends. A change of
    // AppendLevel must therefore be followed by Refresh, or the two would disagree.
    Ui("BT_Buy").Click([this, price] {
        if (Kit::CanPay(price)) {
            Send([this] { UserTokenService::BuyTokenLevel(AppendLevel); });
        }
    });
}

void UI_UserTokenTypePurchaseView::Initialize()
{
    for (const char* way : { "BT_Close", "SP_BgMask" }) {
        Ui(way).Click([this] { Hide(); });
    }
}

void UI_UserTokenTypePurchaseView::Refresh()
{
    if (Token().IsPaid()) {
        Hide();
        return;
    }
    for (const auto& [side, type] :
        { std::pair { "FR_Left", UserToken::Types::Advanced }, { "FR_Right", UserToken::Types::Superior } }) {
        // The coupon decides which of a side's two buttons shows, and only that one gets the price
        // and the handler.
        const bool discount = UserTokenService::HasCoupon();
        const View plain = Ui(side)["BT_Button"].Show(!discount), cheap = Ui(side)["BT_Button_Discount"].Show(discount);
        (discount ? cheap : plain).Text(PurchaseManager::PriceText(UserTokenService::ProductOf(type))).Click([type] {
            UserTokenService::BuyTokenType(type);
        });
    }
    Ui("FR_Right")["LB_FunctionLevel"].Number(Setting(kSuperiorLevels));
    Ui("FR_Right")["LB_Include_3"].Text(Kit::Words(kLevelsGiven, Setting(kSuperiorLevels)));
    Ui("FR_Right")["LB_Include_4"].Text(Kit::Words(kSuperiorWorth));
}
