/*
 * Runs the screen that shows one player's profile, either the user's own or somebody else's.
 * OnPanelOpen settles whose it is and keeps the info and the formation, which Info() and
 * Formation() hand out by reference, so it has to run before either is used. The tabs lead to
 * SetSwitchUI, which hides the current page, then opens and refreshes the chosen one. Ownership
 * and build settings decide which buttons appear. Identity events copy the user's new data into
 * the held info and redraw the values page.
 */
#include "screens/role/UI_PlayerInformation.h"

#include "core/events/Role.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "features/role/LeadManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/requests/ChatRequests.h"
#include "platform/QuilletSDKManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/home/MainRecords.h"
#include "screens/role/profile/ProfileHistory.h"
#include "screens/role/profile/ProfileMainPage.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "tables/role/RoleTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "util/room/FormationRules.h"

void UI_PlayerInformation::Initialize()
{
    // The order counts: OnPanelOpen selects tab 0, which is the values page because it is added
    // first.
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add(Ui("BT_Value"), [this] { SetSwitchUI(kValues); });
    tabs.Add(Ui("BT_History"), [this] { SetSwitchUI(kHistory); });
    Ui("BT_Evaluate").Click([] {
        auto param = MakePtr<OpenPanelParam_Evaluate>();
        param->judgeType = 1;
        OpenScreen(UIID_Evaluate, param);
    });
    Ui("BT_CHID").Click([] { OpenScreen(UIID_Certificate); });
    Ui("BT_ScreenShot").Click([this] { ClickedShare(); });
    Ui("BT_Tipoff").Click([this] { ClickedTipOff(); });
    Ui("BT_BingKuai").Click([this] {
        QuilletSDKManager::Instance().QUILLET_SDK_BIND_PHONE();
        Close();
    });
}

void UI_PlayerInformation::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const auto asked = param.As<OpenPlayerInfoParam>();
    // A missing parameter, one of another type, or one without info falls back to the user's own
    // profile. The lines below dereference currentInfo without a check, so it has to be settled
    // here first.
    currentInfo = asked && asked->info ? asked->info : Util::GetSelfDisplayInfo();
    if (currentInfo->isSelf) {
        PlayerPower::Instance().GetPlayerPower(); // brings the formation's bonuses up to date
    }
    // An info that comes without a formation gets an empty one, so that Formation() has an object
    // to refer to.
    _formation = currentInfo->formationData ? currentInfo->formationData : MakePtr<FormationData>();
    // All four events share one handler, which copies the whole identity again instead of just the
    // part that changed.
    for (const EventID event : { EID_ChangeIcon, EID_Rename, EID_UpdateSex, EID_RoleClothesUpdate }) {
        Listen(event, EventCallBack::Of<&UI_PlayerInformation::OnIdentityChanged>(this));
    }
    UIHelp::SetAllChildActive(Ui("FR_Popups").GetNode(), false);
    Tabs::On(Ui("FR_Pages")).Select(0);
    RefreshPlayerButton();
    Screen::OnPanelOpen(param);
}

void UI_PlayerInformation::SetSwitchUI(PageType type)
{
    // Both pages live under the same node, so they are hidden first; otherwise the page opened
    // next would share the space with the previous one.
    UIHelp::SetAllChildActive(Ui("FR_Pages").GetNode(), false);
    if (type == kValues) {
        auto& page = Kit::PageOf<ProfileMainPage>(Ui("FR_Pages"), "ProfileMainPage");
        page.Open();
        page.RefreshMainUI();
    } else {
        auto& page = Kit::PageOf<ProfileHistory>(Ui("FR_Pages"), "ProfileHistory");
        page.Open();
        page.RefreshHistoryUI();
    }
}

const PlayerDisplayInfo& UI_PlayerInformation::Info() const { return *currentInfo; }

const FormationData& UI_PlayerInformation::Formation() const { return *_formation; }

void UI_PlayerInformation::OnShow()
{
    // RefreshPlayerButton dereferences currentInfo through Info(), so nothing is refreshed until
    // OnPanelOpen has set it.
    if (currentInfo) {
        RefreshPlayerButton();
    }
}

void UI_PlayerInformation::RefreshPlayerButton()
{
    constexpr std::string_view kBindsPhones = "1100003";
    constexpr int kRatingIsPaid = 2;
    // Sharing needs all three conditions: the user's own profile with OPEN_SHARE on still hides
    // both the certificate and the screenshot button while APPLE_AUDIT is set.
    const bool own = Info().isSelf, shares = own && GameDefines::OPEN_SHARE && !GameDefines::APPLE_AUDIT;
    // The setting has three outcomes on the user's own profile: 0 hides the button, 2 shows it
    // together with its inner addition, and another value such as 1 shows the button alone.
    Ui("BT_Evaluate")
        .Show(own && GameDefines::COMMENT_BUTTON_SHOW != 0)["CandyAddition_Mode_2"]
        .Show(GameDefines::COMMENT_BUTTON_SHOW == kRatingIsPaid);
    Ui("BT_CHID").Show(shares && PlayerProfile::Instance().CentificateState == 0);
    Ui("BT_ScreenShot").Show(shares);
    Ui("BT_Tipoff").Show(!own);
    Ui("BT_BingKuai").Show(VersionInfo::GameID == kBindsPhones && !PlayerDaily::Instance().MarrowbyBindSuccess);
}

void UI_PlayerInformation::ClickedShare()
{
    constexpr int kShutter = 78;
    // Runs ahead of the picture: it sets the tips' sign and takes the service buttons off the
    // screen. The second callback below undoes both, so a change to one needs its counterpart in
    // the other.
    const auto before = [this] {
        UI_Tips::Instance()->SetSign(true);
        AudioManager::Instance().play(kShutter);
        Ui("FR_Services").Hide();
    };
    // The closing callback holds the view by value and does not touch this screen object.
    ThirdPlatformSDKManager::Instance().ShardScreenPng({ this, before },
        [services = Ui("FR_Services")] {
            UI_Tips::Instance()->SetSign(false);
            services.Show();
        },
        {});
}

void UI_PlayerInformation::ClickedTipOff()
{
    constexpr int kBlocked = 20395, kBlockedAlready = 20396;
    // The dictionary is keyed by the role id as text, hence the conversion. A player who is
    // already in it gets a different message and no second request.
    if (PlayerSocial::Instance().blackDic.Contains(ToText(Info().role_id))) {
        Kit::Say(Kit::Words(kBlockedAlready));
        return;
    }
    NetManager::RequestAddBlackList(Info().role_id, Info().role_name);
    Kit::Say(Kit::Words(kBlocked));
}

void UI_PlayerInformation::OnIdentityChanged()
{
    PlayerDisplayInfo& info = *currentInfo;
    const PlayerProfile& player = PlayerProfile::Instance();
    // The events concern the user's own identity, so the profile of another player must not be
    // overwritten with it.
    if (!info.isSelf) {
        return;
    }
    info.role_icon = player.Icon;
    info.head_frame_id = player.Headframe_ID();
    info.role_name = player.Name;
    info.role_sex = player.Sex;
    info.clothesList = LeadManager::Instance().clothesList;
    // Clothes come in groups with a variant per sex. After a change of sex the worn id moves to
    // the row of the same group whose sexType matches: with rows 10 (sex 1) and 11 (sex 2) in a
    // group, wearing 10 and switching to sex 2 gives 11. Without a matching row the id stays as it
    // was.
    if (const auto worn = TableRoleClothes::Instance()[info.wearClothesId]) {
        const auto variants = TableRoleClothes::Instance().GetDataListByGroup(worn->group);
        if (const auto fitting = std::ranges::find(variants, player.Sex, &DataRoleClothes::sexType);
            fitting != variants.end()) {
            info.wearClothesId = static_cast<int>((*fitting)->id);
        }
    }
    Kit::PageOf<ProfileMainPage>(Ui("FR_Pages"), "ProfileMainPage").RefreshMainUI();
}
