/*
 * Runs the rankings screen: it ties a page to each tab, opens on the first one and takes a picture
 * for sharing. Where the screen was opened from is kept in `_openType` until it closes, and
 * decides whether the tabs show and whether the room's panel has to come back.
 */
#include "screens/ranks/UI_Rank.h"

#include "platform/QoDataAnalyticsManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/ranks/lists/RankPages.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"

void UI_Rank::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<TopPlayersPage>(Ui("BT_RankTotal"), "fr_TopPlayersNew");
    tabs.Add<ChampionshipPage>(Ui("BT_RankbyWeek"), "fr_championShip");
    tabs.Add<OtherRanksPage>(Ui("BT_Others"), "fr_otherRanks", OtherRanksPage::OnClickedOtherRank);
    tabs.Add<GuildRanksPage>(Ui("BT_Guild"), "fr_GuildRanks");
    // Its tab is hidden: nobody can buy there, and only a new choice of goods costs diamonds.
    tabs.Add<RankShopPage>(Ui("BT_PointShop"), "fr_shop");
    tabs.BeginAnewOnTap();
    Ui("BT_ScreenShot").Show(GameDefines::OPEN_SHARE && !GameDefines::APPLE_AUDIT).Click([this] { ClickedShare(); });
}

void UI_Rank::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    QoDataAnalyticsManager::Instance().OnEvent("UI_Rank_Open");
    const auto from = param.As<UIOpenRankParamter>();
    // A missing parameter, or one of another type, counts as a plain start. ShowsTower reads this,
    // so it must be set before the pages are begun.
    _openType = from ? from->openType : OpenRankType::start;
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Select(0);
    // This relies on the selection just above: the first tab must be the current one for its page
    // to be a TopPlayersPage.
    tabs.Current<TopPlayersPage>()->Begin(ShowsTower());
    Ui("FR_Tabs").Show(!ShowsTower());
    Ui("BT_Others/SP_Locked").Show(!OtherRanksPage::IsOpen());
    if (_openType == OpenRankType::passMyRoom) {
        // The counterpart is in OnPanelClose, which opens the room again.
        UIFactory::Instance().PopGamePanel(UIID_MyRoomNew);
    }
    Screen::OnPanelOpen(param);
}

void UI_Rank::OnPanelClose()
{
    Screen::OnPanelClose();
    // The type outlives the screen, so it is put back for the next visit to start by power.
    curGuildRankType = 1;
    if (_openType == OpenRankType::passMyRoom) {
        OpenScreen(UIID_MyRoomNew);
    }
}

void UI_Rank::ClickedShare()
{
    static constexpr int kShutter = 78;
    const auto pose = [this](bool posing) {
        UI_Tips::Instance()->SetSign(posing);
        Ui("BT_ScreenShot").Show(!posing);
        if (posing) {
            AudioManager::Instance().play(kShutter);
        }
    };
    // The first callback poses the screen for the picture, with the sign on and the button hidden;
    // the second undoes both.
    ThirdPlatformSDKManager::Instance().ShardScreenPng(
        { this, [=] { pose(true); } }, { this, [=] { pose(false); } }, {});
}
