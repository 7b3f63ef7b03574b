/*
 * Shows the player's data and a set of switches, and passes each change on. Music, sound and frame
 * rate change on the spot, while the switches for strangers, notices, place and friend requests
 * ask the server and wait for its reply. Either way RefreshClickUI then redraws the switches from
 * kStates, which reads the live values, so no button keeps a state of its own. A new language, a
 * logout or a change of server leads to a new login.
 */
#include "screens/account/UI_Setting.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "engine/host/Host.h"
#include "engine/storage/Preferences.h"
#include "net/ActionParam.h"
#include "net/NetManager.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoNotificationManager.h"
#include "platform/QuilletSDKManager.h"
#include "screens/account/BlackListPage.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Messages.h"
#include "util/Shortcuts.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr const char* kFrameMode = "FRAME_MODE";
enum FrameMode : int { kSaving = 1, kFluent = 2 };
constexpr int kSavingRate = 30, kSmoothRate = 60; // frames a second

struct Switch {
    const char* button;
    bool (*isOn)();
};
// The functions are called anew at each refresh, so they must read the value itself and not a
// copy. Two are easily misread: BT_SaveMode is on at the full 60 frames, and BT_StrangeAt is on
// while the ban is off.
constexpr Switch kStates[] = {
    { "BT_Music", [] { return GameConfige::MUSIC_ENABLE; } },
    { "BT_Sound", [] { return GameConfige::SOUND_ENABLE; } },
    { "BT_SaveMode", [] { return Host::Instance().FrameRate() == kSmoothRate; } },
    { "BT_StrangeAt", [] { return !PlayerSocial::Instance().IsBanStrangerChat; } },
    { "BT_HideAddFriend", [] { return GameConfige::ADD_FRIEND_MESSAGE_ENABLE; } },
    { "BT_Postition", [] { return GameConfige::PROVINCE_ENABLE; } },
    { "BT_ChestMessage", [] { return GameConfige::Notice_Chest; } },
    { "BT_ShopMessage", [] { return GameConfige::Notice_Shop; } },
    { "BT_MissionMessage", [] { return GameConfige::Notice_Mission; } },
    { "BT_TicketMessage", [] { return GameConfige::Notice_OtherModeBattleCounts; } },
};

}

// --- life

void UI_Setting::Initialize()
{
    BindSwitches();
    BindButtons();
    BindLanguages();
    ShowButtons();
}

void UI_Setting::BindSwitches()
{
    Ui("BT_Fullscreen").Hide();
    Ui("BT_Music").Click([this] {
        Util::SetMuice(!GameConfige::MUSIC_ENABLE);
        RefreshClickUI();
    });
    Ui("BT_Sound").Click([this] {
        Util::SetSound(!GameConfige::SOUND_ENABLE);
        RefreshClickUI();
    });
    Ui("BT_SaveMode").Click([this] { SwitchFrameRate(); });
    Ui("BT_StrangeAt").Click([this] { SwitchStrangers(); });
    // The flag goes in by reference because the reply writes it later. The number is sent along
    // and tells which notice is meant.
    Ui("BT_ShopMessage").Click([this] { SwitchNotice(GameConfige::Notice_Shop, 2); });
    Ui("BT_ChestMessage").Click([this] { SwitchNotice(GameConfige::Notice_Chest, 3); });
    Ui("BT_MissionMessage").Click([this] { SwitchNotice(GameConfige::Notice_Mission, 4); });
    Ui("BT_TicketMessage").Click([this] { SwitchNotice(GameConfige::Notice_OtherModeBattleCounts, 5); });
    Ui("BT_Postition").Click([this] { SwitchPlace(); });
    Ui("BT_HideAddFriend").Click([this] { SwitchFriendRequests(); });
    Ui("BT_BlackList").Click([this] { Kit::PageOf<BlackListPage>(Ui(), "FR_BlackList").Show(); });
}

void UI_Setting::BindButtons()
{
    // The pointer to member names the one flag to set, so both buttons share this code. This
    // screen closes before the other one opens.
    const auto invite = [this](bool OpenParamEventCandy::* page) {
        Close();
        auto param = MakePtr<OpenParamEventCandy>();
        (*param).*page = true;
        OpenScreen(UIID_EventCandy, param);
    };
    Ui("an_tl/SP_Close").Click([this] { Close(); });
    Ui("an_center/Fr_Note/BT_Okay").Click([this] { Ui("an_center/Fr_Note").Hide(); });
    Ui("BT_ShareGame").Click([invite] { invite(&OpenParamEventCandy::openShare); });
    Ui("BT_TieUID").Click([invite] { invite(&OpenParamEventCandy::openTie); });
    Ui("BT_Notice").Click([] { ResourceUpdateCabinet::ShowNotices(); });
    Ui("BT_CDkey").Click([this] { ShowGiftCode(); });
    Ui("BT_Logout").Click([this] { ClickLogout(); });
    Ui("BT_ChangeServer").Click([] { NetManager::RequestReloginAndResetServer(); });
    Ui("BT_ServiceCenter").Click([] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWCOSTOMERCENTER(); });
    Ui("BT_UserCenter").Click([] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWUSERCENTER(); });
    Ui("an_center/BT_FeedBack").Click([] {
        auto param = MakePtr<OpenPanelParam_Evaluate>();
        param->judgeType = 2;
        OpenScreen(UIID_Evaluate, param);
    });
}

void UI_Setting::ShowButtons()
{
    constexpr Vec2 kFirst { -534, -172 };
    constexpr float kStep = 119;
    Ui("BT_ServiceCenter").Show(GameDefines::QUILLET_SHOW_COSTOMERCENTER);
    Ui("BT_UserCenter").Show(GameDefines::QUILLET_SHOW_USERCENTER);
    Ui("BT_CDkey").Show(!GameDefines::APPLE_AUDIT);
    Ui("BT_TieUID").Show(GameDefines::OffersPlatforms() && !GameDefines::APPLE_AUDIT);
    Ui("BT_ShareGame").Show(!GameDefines::APPLE_AUDIT); // its page has words for who can't share
    // Comes after the Show calls above, so that the visibility of the buttons is settled. The
    // count gives the place after the last one: for 4 it is -534 + 4 * 119 = -58, at the same
    // height of -172.
    const int count = UIHelp::LineUp(Ui("an_center/frame").GetNode(),
        { "BT_ShareGame", "BT_Notice", "BT_TieUID", "BT_CDkey", "BT_ServiceCenter", "BT_UserCenter" }, kFirst, kStep);
    const Vec2 next = kFirst + Vec2 { kStep * static_cast<float>(count), 0 };
    // next is measured in the frame, but the button's position within SettingButtons, so the
    // position of that parent is taken off. With the parent at (100, 20), (-58, -172) becomes
    // (-158, -192).
    Ui("BT_BlackList").GetNode().SetPosition(next - Ui("SettingButtons").GetNode().Position());
}

void UI_Setting::OnShow() { Ui("BT_Notice/red_notice_obj").Hide(); }

void UI_Setting::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    // These two keep name and score current while the screen is open; the direct calls below fill
    // them for the first view.
    Listen<&UI_Setting::UpdateName>(EID_Rename);
    Listen<&UI_Setting::UpdateWinLosePercent>(EID_RefreshAllData);
    RefreshClickUI();
    UpdateName();
    UpdateWinLosePercent();
    const PlayerProfile& player = PlayerProfile::Instance();
    Ui("an_center/Fr_Note/ScrollView/Label").Text(Util::FixedText(Text::Trim(player.bulletinContent)));
    const View info = Ui("FR_Bg/LB_PlayerInfo");
    info["LB_PlayerID"].Number(player.ID);
    info["LB_PlayerServerName"].Text(Util::FixedText(player.curServerName));
    info["LB_PlayerAreaName"].Text(Util::FixedText(player.curSectionName));
    Ui("an_center/BT_FeedBack").Show(GameDefines::COMMENT_BUTTON_SHOW > 0);
}

// --- switches

void UI_Setting::RefreshClickUI()
{
    // Exactly one of the two children shows. The whole table is redrawn whichever button was
    // clicked, so callers needn't say what changed.
    for (const Switch& state : kStates) {
        const View button = Ui(state.button);
        button["FR_Open"].Show(state.isOn());
        button["FR_Close"].Show(!state.isOn());
    }
}

void UI_Setting::SwitchFrameRate()
{
    // Anything but a stored 1 counts as fluent: 1 turns into 2 and 60 frames, 2 into 1 and 30. The
    // rate is set before the refresh, because the button reads it from the host and not from the
    // preference.
    const int mode = Preferences::GetInt(kFrameMode) == kSaving ? kFluent : kSaving;
    Host::Instance().SetFrameRate(mode == kFluent ? kSmoothRate : kSavingRate);
    Preferences::SetInt(kFrameMode, mode);
    RefreshClickUI();
}

void UI_Setting::SwitchStrangers()
{
    constexpr int kStrangers = 1;
    // The request carries the wanted state, which equals the present ban: banned now means ask to
    // allow. In this reply is_ban does stand for the ban, and the button doesn't change before it
    // comes.
    const bool allow = PlayerSocial::Instance().IsBanStrangerChat;
    NetManager::ChangeIsAllowedStrangerTalkState(
        allow, kStrangers, ActionCallback(this, [this](Ptr<ActionResult> reply) {
            PlayerSocial::Instance().IsBanStrangerChat = reply->Get<int>("is_ban") > 0;
            RefreshClickUI();
        }));
}

/// For notices the reply's "is_ban" says that they are allowed.
void UI_Setting::SwitchNotice(bool& flag, int type)
{
    // The handler writes flag after this call has returned. That works for the GameConfige
    // variables passed here; a local variable would be gone by then.
    NetManager::ChangeNoticeAllowed(!flag, type, ActionCallback(this, [this, &flag](Ptr<ActionResult> reply) {
        flag = reply->Get<int>("is_ban") > 0;
        QoNotificationManager::KeepChoice();
        RefreshClickUI();
    }));
}

void UI_Setting::SwitchPlace()
{
    // One request carries both settings, so the one that wasn't clicked is sent along with its
    // present value. The handler just redraws; neither flag is written in this screen.
    NetManager::RequestEnableProvince(!GameConfige::PROVINCE_ENABLE, GameConfige::ADD_FRIEND_MESSAGE_ENABLE,
        ActionCallback::Of<&UI_Setting::RefreshClickUI>(this));
}

void UI_Setting::SwitchFriendRequests()
{
    NetManager::RequestEnableProvince(GameConfige::PROVINCE_ENABLE, !GameConfige::ADD_FRIEND_MESSAGE_ENABLE,
        ActionCallback::Of<&UI_Setting::RefreshClickUI>(this));
}

// --- the language

void UI_Setting::BindLanguages()
{
    constexpr std::pair<const char*, LanguageType> kLanguages[] = { { "BT_Chinese", LanguageType::中文简体 },
        { "BT_English", LanguageType::ENGLISH }, { "BT_Traditional", LanguageType::中文正體 } };
    for (const auto& [button, language] : kLanguages) {
        Ui(button)["SP_Selected"].Show(language == GameConfige::languageType);
        // The language is copied into the handler, since the array it comes from is local and gone
        // by the time of a click.
        Ui(button).Click([this, language = language] { ChooseLanguage(static_cast<int>(language)); });
    }
}

/// The server speaks the player's language too, so all that it has told is fetched anew.
void UI_Setting::ChooseLanguage(int language)
{
    if (language == static_cast<int>(GameConfige::languageType)) {
        return;
    }
    // Comes first, so that the overlay and the new login already meet the new language.
    Util::SetLanguage(language);
    LanguageLabels::RefreshOverlay(*UIFactory::Instance().NetMask); // it says what the login waits for
    NetManager::RequestRelogin();
}

// --- the way out

void UI_Setting::ShowGiftCode()
{
    constexpr int kEnterCode = 10206;
    // Of the callbacks just the last is given. It gets the typed code and uses nothing of this
    // screen.
    Util::ShowMessageYesNo(TipType::Input, Kit::Words(kEnterCode), {}, {}, {}, {},
        [](const std::string& code) { NetManager::RequestCDkey(code); });
}

void UI_Setting::ClickLogout()
{
    constexpr int kSure = 10205;
    Kit::Ask(Kit::Words(kSure), [] {
        NetManager::TimerChecker(false);
        // Two ways out. Other channels use the relogin of NetManager. On this one the SDK logs
        // out, and the mark is written before that, so that the login screen waits for a choice
        // instead of starting the game by itself.
        if (VersionInfo::CurChannel() != static_cast<int>(GameDefines::Channels::_sdk_quillet)) {
            NetManager::RequestReloginAndResetServer();
            return;
        }
        Preferences::SetInt("relogin_changeserver", 1);
        QuilletSDKManager::getInstance().QUILLET_SDK_LOGOUT(); // its answer leads to the login
    });
}

// --- what changes while it is open

void UI_Setting::UpdateName()
{
    const PlayerProfile& player = PlayerProfile::Instance();
    Ui("frame/LB_Name").Literal(player.Name);
    Util::SetPlayerIcon(Ui("frame/Head").GetNode(), player.Icon, player.Headframe_ID(), 0);
}

void UI_Setting::UpdateWinLosePercent()
{
    const int wins = PlayerScores::Instance().SumWin, losses = PlayerScores::Instance().SumLose;
    // The divisor is at least 1, so a player without a game gets 0 instead of 0 / 0. 3 wins and 1
    // loss give 0.75, shown as 75.0%; 1 win in 20 games is shown as 05.0%.
    const float rate = static_cast<float>(wins) / static_cast<float>(std::max(wins + losses, 1));
    // The codes in brackets are colours: wins in green, the colon in black, losses in red.
    Ui("LB_WinLose").Text(Format("[00A507]{0}[000000] : [CD0000]{1}", wins, losses));
    Ui("LB_WinLosePercent").Text(Format("[000000] {0:00.0}%[-]", rate * 100));
}
