#include "screens/account/UI_Setting.h"

#include "app/MainScene.h"
#include "base/Numbers.h"
#include "core/player/PlayerData.h"
#include "engine/host/Host.h"
#include "engine/storage/Preferences.h"
#include "net/NetManager.h"
#include "platform/QuilletSDKManager.h"
#include "protocol/ActionParam.h"
#include "screens/OpenScreen.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/View.h"
#include "util/Messages.h"
#include "util/Shortcuts.h"
#include "util/text/Language.h"

namespace {

constexpr const char* kSwitches = "an_center/frame/SettingButtons/";
constexpr const char* kFrameMode = "FRAME_MODE";
enum FrameMode : int { kSaving = 1, kFluent = 2 };
constexpr int kSavingRate = 30, kSmoothRate = 60; // frames a second

struct Switch {
    const char* button;
    bool (*isOn)();
};
constexpr Switch kStates[] = {
    { "BT_Music", [] { return GameConfige::MUSIC_ENABLE; } },
    { "BT_Sound", [] { return GameConfige::SOUND_ENABLE; } },
    { "BT_SaveMode", [] { return Host::Instance().FrameRate() == kSmoothRate; } },
    { "BT_StrangeAt", [] { return !PlayerData::Instance().IsBanStrangerChat; } },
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
    From("an_center/frame/SettingButtons");
    Child("BT_Fullscreen").SetActive(false);
    Click("BT_Music", [this] {
        Util::SetMuice(!GameConfige::MUSIC_ENABLE);
        RefreshClickUI();
    });
    Click("BT_Sound", [this] {
        Util::SetSound(!GameConfige::SOUND_ENABLE);
        RefreshClickUI();
    });
    Click("BT_SaveMode", [this] { SwitchFrameRate(); });
    Click("BT_StrangeAt", [this] { SwitchStrangers(); });
    Click("BT_ShopMessage", [this] { SwitchNotice(GameConfige::Notice_Shop, 2); });
    Click("BT_ChestMessage", [this] { SwitchNotice(GameConfige::Notice_Chest, 3); });
    Click("BT_MissionMessage", [this] { SwitchNotice(GameConfige::Notice_Mission, 4); });
    Click("BT_TicketMessage", [this] { SwitchNotice(GameConfige::Notice_OtherModeBattleCounts, 5); });
    Click("BT_Postition",
        [this] { SwitchProfile(!GameConfige::PROVINCE_ENABLE, GameConfige::ADD_FRIEND_MESSAGE_ENABLE); });
    Click("BT_HideAddFriend",
        [this] { SwitchProfile(GameConfige::PROVINCE_ENABLE, !GameConfige::ADD_FRIEND_MESSAGE_ENABLE); });
    Click("BT_BlackList", [this] { RefreshBlackList(); });
    From("");
}

void UI_Setting::BindButtons()
{
    const auto invite = [this](bool OpenParamEventCandy::*page) {
        Close();
        auto param = MakePtr<OpenParamEventCandy>();
        (*param).*page = true;
        OpenScreen(UIID_EventCandy, param);
    };
    Click("an_tl/SP_Close", [this] { Close(); });
    Click("an_center/FR_BlackList/SP_BlackMask", [this] { Child("an_center/FR_BlackList").SetActive(false); });
    Click("an_center/Fr_Note/BT_Okay", [this] { Child("an_center/Fr_Note").SetActive(false); });
    Click("an_center/frame/BT_ShareGame", [invite] { invite(&OpenParamEventCandy::openShare); });
    Click("an_center/frame/BT_TieUID", [invite] { invite(&OpenParamEventCandy::openTie); });
    Click("an_center/frame/BT_Notice", [] { ResourceUpdateCabinet::ShowNotices(); });
    Click("an_center/frame/BT_CDkey", [this] { ShowGiftCode(); });
    Click("an_center/frame/BT_Logout", [this] { ClickLogout(); });
    Click("an_center/frame/BT_ChangeServer", [] { NetManager::Instance().RequestReloginAndResetServer(); });
    Click(
        "an_center/frame/BT_ServiceCenter", [] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWCOSTOMERCENTER(); });
    Click("an_center/frame/BT_UserCenter", [] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWUSERCENTER(); });
    Click("an_center/BT_FeedBack", [] {
        auto param = MakePtr<OpenPanelParam_Evaluate>();
        param->judgeType = 2;
        OpenScreen(UIID_Evaluate, param);
    });
}

void UI_Setting::ShowButtons()
{
    constexpr Vec2 kFirst { -534, -172 };
    constexpr float kStep = 119;
    Child("an_center/frame/BT_ServiceCenter").SetActive(GameDefines::QUILLET_SHOW_COSTOMERCENTER);
    Child("an_center/frame/BT_UserCenter").SetActive(GameDefines::QUILLET_SHOW_USERCENTER);
    Child("an_center/frame/BT_CDkey").SetActive(!GameDefines::APPLE_AUDIT);
    Child("an_center/frame/BT_TieUID").SetActive(!GameDefines::APPLE_AUDIT);
    Child("an_center/frame/BT_ShareGame").SetActive(GameDefines::OPEN_SHARE && !GameDefines::APPLE_AUDIT);
    const int count = UIHelp::LineUp(Child("an_center/frame"),
        { "BT_ShareGame", "BT_Notice", "BT_TieUID", "BT_CDkey", "BT_ServiceCenter", "BT_UserCenter" }, kFirst, kStep);
    const Vec2 next = kFirst + Vec2 { kStep * static_cast<float>(count), 0 };
    Child("an_center/frame/SettingButtons/BT_BlackList")
        .SetPosition(next - Child("an_center/frame/SettingButtons").Position());
}

void UI_Setting::OnShow()
{
    if (const Maybe<Node> dot = GetNode().Find("an_center/frame/BT_Notice/red_notice_obj")) {
        dot->SetActive(false);
    }
}

void UI_Setting::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    Listen<&UI_Setting::UpdateName>(EID_Rename);
    Listen<&UI_Setting::UpdateWinLosePercent>(EID_RefreshAllData);
    RefreshClickUI();
    UpdateName();
    UpdateWinLosePercent();
    const PlayerData& player = PlayerData::Instance();
    UIHelp::UpdateLabelText(GetNode(), "an_center/Fr_Note/ScrollView/Label", player.bulletinContent);
    const Maybe<Node> info = UIHelp::GetChild(GetNode(), "an_center/frame/FR_Bg/LB_PlayerInfo");
    UIHelp::UpdateLabelText(info, "LB_PlayerID", ToText(player.ID));
    UIHelp::UpdateLabelText(info, "LB_PlayerServerName", player.curServerName);
    UIHelp::UpdateLabelText(info, "LB_PlayerAreaName", player.curSectionName);
    Child("an_center/BT_FeedBack").SetActive(GameDefines::COMMENT_BUTTON_SHOW > 0);
}

// --- switches

void UI_Setting::RefreshClickUI()
{
    for (const Switch& state : kStates) {
        const Maybe<Node> button = UIHelp::GetChild(GetNode(), std::string(kSwitches) + state.button);
        UIHelp::SetActive(button, "FR_Open", state.isOn());
        UIHelp::SetActive(button, "FR_Close", !state.isOn());
    }
}

void UI_Setting::SwitchFrameRate()
{
    const int mode = Preferences::GetInt(kFrameMode) == kSaving ? kFluent : kSaving;
    Host::Instance().SetFrameRate(mode == kFluent ? kSmoothRate : kSavingRate);
    Preferences::SetInt(kFrameMode, mode);
    RefreshClickUI();
}

void UI_Setting::SwitchStrangers()
{
    constexpr int kStrangers = 1;
    const bool allow = PlayerData::Instance().IsBanStrangerChat;
    NetManager::Instance().ChangeIsAllowedStrangerTalkState(
        allow, kStrangers, ActionCallback(this, [this](Ptr<ActionResult> reply) {
            PlayerData::Instance().IsBanStrangerChat = reply->Get<int>("is_ban") > 0;
            RefreshClickUI();
        }));
}

/// For notices the reply's "is_ban" says that they are allowed.
void UI_Setting::SwitchNotice(bool& flag, int type)
{
    NetManager::Instance().ChangeNoticeAllowed(
        !flag, type, ActionCallback(this, [this, &flag](Ptr<ActionResult> reply) {
            flag = reply->Get<int>("is_ban") > 0;
            RefreshClickUI();
        }));
}

void UI_Setting::SwitchProfile(bool province, bool addFriend)
{
    NetManager::Instance().RequestEnableProvince(
        province, addFriend, ActionCallback::Of<&UI_Setting::RefreshClickUI>(this));
}

// --- the language

void UI_Setting::BindLanguages()
{
    constexpr std::pair<const char*, LanguageType> kLanguages[] = { { "BT_Chinese", LanguageType::中文简体 },
        { "BT_English", LanguageType::ENGLISH }, { "BT_Traditional", LanguageType::中文正體 } };
    for (const auto& [button, language] : kLanguages) {
        const std::string path = std::string("an_center/frame/FR_Language/") + button;
        Child(path + "/SP_Selected").SetActive(language == GameConfige::languageType);
        Click(path, [this, language = language] { ChooseLanguage(static_cast<int>(language)); });
    }
}

/// All screens are made anew, this one first.
void UI_Setting::ChooseLanguage(int language)
{
    if (language == static_cast<int>(GameConfige::languageType)) {
        return;
    }
    Util::SetLanguage(language);
    NetManager::Instance().ChangeLanguage(language);
    MakePtr<MainScene>(UIID_Setting)->Load();
}

// --- the black list

void UI_Setting::RefreshBlackList()
{
    constexpr Vec2 kFirst { -180, 155 };
    constexpr Vec2 kStep { 360, -50 };
    Node& list = Child("an_center/FR_BlackList/Scrollview");
    int place = 0;
    for (const auto& [userId, name] : PlayerData::Instance().blackDic) {
        Node& cell = UIHelp::GridItem(list, place, Child("an_center/FR_BlackList/Prefab"));
        cell.SetPosition(kFirst + Vec2 { static_cast<float>(place % 2), static_cast<float>(place / 2) } * kStep);
        cell.SetName(userId);
        cell.SetActive(true);
        UIHelp::UpdateLabelText(cell, "LB_PlayerName", name);
        UIHelp::RegEvent(cell, "SP_Delete",
            Callback<Node&>(this, [this, id = NumberOr<int>(userId, 0)] { DeleteFromBlackList(id); }));
        ++place;
    }
    UIHelp::SetGridElementActive(list, place);
    Child("an_center/FR_BlackList").SetActive(true);
}

void UI_Setting::DeleteFromBlackList(int userId)
{
    NetManager::Instance().RequestDeleteBlackList(userId, "", ActionCallback::Of<&UI_Setting::RefreshBlackList>(this));
}

// --- the way out

void UI_Setting::ShowGiftCode()
{
    constexpr int kEnterCode = 10206;
    Util::ShowMessageYesNo(TipType::Input, Util::GetLanguageStr(kEnterCode), {}, {}, {}, {},
        [](const std::string& code) { NetManager::Instance().RequestCDkey(code); });
}

void UI_Setting::ClickLogout()
{
    constexpr int kSure = 10205;
    Util::ShowMessageYesNo(TipType::OkayAndCancel, Util::GetLanguageStr(kSure), {}, [] {
        NetManager& net = NetManager::Instance();
        net.TimerChecker(false);
        if (VersionInfo::CurChannel() != static_cast<int>(GameDefines::Channels::_sdk_quillet)) {
            net.RequestReloginAndResetServer();
            return;
        }
        Preferences::SetInt("relogin_changeserver", 1);
        QuilletSDKManager::getInstance().QUILLET_SDK_LOGOUT(); // its answer leads to the login
    });
}

// --- what changes while it is open

void UI_Setting::UpdateName() { View(GetNode())["an_center/frame/LB_Name"].Literal(PlayerData::Instance().Name); }

void UI_Setting::UpdateWinLosePercent()
{
    const PlayerData& player = PlayerData::Instance();
    const int battles = player.SumWin + player.SumLose;
    const float rate = battles == 0 ? 0 : static_cast<float>(player.SumWin) / static_cast<float>(battles);
    UIHelp::UpdateLabelText(GetNode(), "an_center/frame/LB_WinLose",
        Format("[00A507]{0}[000000] : [CD0000]{1}", player.SumWin, player.SumLose));
    UIHelp::UpdateLabelText(GetNode(), "an_center/frame/LB_WinLosePercent", Format("[000000] {0:0.0}%[-]", rate * 100));
}
