/*
 * Logs the player in to the chosen block, by itself where it can. InitRegister fills the form and
 * then tries, in this order, an account named by a code, the publisher's SDK and the stored login
 * kind; what is left are the choices or, in an audit build, the account form. Requests made
 * through LogIn report to onLoginCallBack, which acts on failures and brings a visible frame back.
 * A new account is checked in ClickedRegist, requested in Regist and logged in from
 * RegistNewSuccess.
 */
#include "screens/account/UI_Register.h"

#include "core/player/PlayerProfile.h"
#include "engine/controls/InputField.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "features/missions/AchievementManager.h"
#include "net/ActionParam.h"
#include "net/NetHelper.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/account/ClearCache.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "tables/social/WordTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "util/Messages.h"
#include "util/text/TextTools.h"

namespace {

constexpr const char* kUserName = "an_center/Fr_Login/LB_UserName";
constexpr const char* kPassword = "an_center/Fr_Login/LB_Password";
constexpr int kOwnAccount = static_cast<int>(Platform::Register); // a login kind

/// Accounts belong to a server block; its number ends their names.
std::string WithBlock(std::string_view account) { return Format("{0}{1:00}", account, GameDefines::BlockId); }

/// The account's whole name is also what a lost session is taken up with.
void LogIn(const std::string& account, const std::string& password, ActionCallback onReply)
{
    GameDefines::_UID = account;
    NetManager::RequestLogin(account, password, std::move(onReply));
}

/// Words joined by single separators: "a.b-c".
bool IsWords(std::string_view text, std::string_view separators)
{
    // In "a.b" the dot follows a letter and passes. In "a..b" the second dot finds inWord false
    // and fails. "a." runs through but ends with inWord false, as does empty text, so both are
    // refused.
    bool inWord = false;
    for (const char c : text) {
        // Bytes from 0x80 up count as letters, so names with other scripts in UTF-8 pass. The cast
        // is needed because isalnum is undefined for negative values.
        const bool letter
            = c == '_' || std::isalnum(static_cast<unsigned char>(c)) || static_cast<unsigned char>(c) >= 0x80;
        if (!letter && (!inWord || separators.find(c) == separators.npos)) {
            return false;
        }
        inWord = letter;
    }
    return inWord;
}

void Tell(int text) { Kit::Say(Kit::Words(text)); }

}

bool UI_Register::IsEmail(std::string_view text)
{
    const size_t at = text.find('@');
    return at != text.npos && IsWords(text.substr(0, at), "-+.") && IsWords(text.substr(at + 1), "-.")
        && text.find('.', at) != text.npos;
}

void UI_Register::WriteInLocal(std::string_view text)
{
    constexpr const char* kFile = "ai_formation.txt";
    Files::Write(kFile, Format("{0}{1}\n", Files::Read(kFile).value_or(""), text));
}

// --- life

void UI_Register::Initialize()
{
    fr_Login_Main = Ui("an_center/Fr_Main");
    fr_Login = Ui("an_center/Fr_Login");
    fr_Regist = Ui("an_center/Fr_Register");
    t_autologin = Ui("an_center/auto_login");
    Ui("an_tr/grid/BT_ServiceCenter").Show(GameDefines::QUILLET_SHOW_COSTOMERCENTER && !GameDefines::APPLE_AUDIT);
    Ui("an_tr/grid/BT_ServiceCenter").Click([] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWCOSTOMERCENTER(); });
    Ui("an_tr/grid/BT_ClearCache").Click(OfferClearCache);
    Ui("an_tl/BT_Return").Click([this] { ClickReturnChooseServer(); });

    fr_Login_Main["BT_Guestlogin"].Click([this] { ClickedGuest(); });
    fr_Login_Main["BT_Qologin"].Click([this] { ClickedOpenUserLogin(); });
    fr_Login["BT_RoleLogin"].Click([this] { ClickedUser(); });
    fr_Login["BT_Regist"].Click([this] { ClickedOpenRegist(); });
    fr_Login["BT_OtherLogin"].Click([this] { ClickedOpenOtherLogin(); });
    fr_Regist["BT_Regist"].Click([this] { ClickedRegist(); });
    fr_Regist["BT_CancelRegist"].Click([this] { ClickedCancelRegist(); });
    BindPlatforms();
    Ui("an_top/title_1").Show(!GameDefines::USE_PLATFORM_SDK);
}

void UI_Register::BindPlatforms()
{
    struct Entry {
        const char* button;
        bool offered;
        void (ThirdPlatformSDKManager::*login)();
    };
    const Entry entries[] = {
        { "BT_QQlogin", GameDefines::QQInstalled, &ThirdPlatformSDKManager::AndroidLoginQQ },
        { "BT_Wechatlogin", GameDefines::WXInstalled, &ThirdPlatformSDKManager::AndroidLoginWechat },
        { "BT_FaceBooklogin", GameDefines::OPEN_FACEBOOK_LOGIN, &ThirdPlatformSDKManager::AndroidLoginFacebook },
    };
    for (const Entry& entry : entries) {
        // The method pointer is copied into the handler, since entries is gone when a click comes.
        fr_Login_Main[entry.button].Show(entry.offered).Click([login = entry.login] {
            (ThirdPlatformSDKManager::Instance().*login)();
            UI_Tips::Instance()->ShowThirdplatformLoginWaiting(true);
        });
    }
    constexpr float kStep = 140, kHeight = -100;
    // Centres the row around 0 by the number of offered buttons: 3 start at -140, 2 at -70 and 1
    // at 0, with steps of 140.
    const auto offered = static_cast<float>(std::ranges::count(entries, true, &Entry::offered));
    UIHelp::LineUp(fr_Login_Main.GetNode(), { "BT_QQlogin", "BT_Wechatlogin", "BT_FaceBooklogin" },
        { (1 - offered) * kStep / 2, kHeight }, kStep);
    fr_Login_Main["FR_Onlookers"].Show(offered == 0);
}

void UI_Register::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    AchievementManager::Instance().Release();
    NetManager::RequestServerTime();
    InitRegister();
    GameDefines::_LeavePoint = 11;
}

// --- the way of the last time

void UI_Register::InitRegister()
{
    // Has to come first: LoginAgain decides by the password in the form, and the automatic account
    // logins read name and password from it.
    FillAccountForm();
    QoDataAnalyticsManager::Instance().OnEvent("LoginBegin");
    if (UsesAccountCode()) {
        return;
    }
    Ui("an_bottom").Show(!GameDefines::APPLE_AUDIT);
    if (UsesPublisher()) {
        return;
    }
    const bool known = Preferences::HasKey(LoginKind::kKey);
    // The choices hide while a known way is tried. LoginAgain shows them again if that way can't
    // be taken.
    ShowMain(!known);
    if (known) {
        LoginAgain(Preferences::GetInt(LoginKind::kKey));
    }
    // Runs after the steps above, so that the account form takes the place of the choices, without
    // the button that leads back to them.
    if (GameDefines::APPLE_AUDIT) {
        SwitchFrame(fr_Login_Main, fr_Login);
        fr_Login["BT_OtherLogin"].Hide();
    }
}

void UI_Register::FillAccountForm()
{
    if (Preferences::HasKey("passport_id")) {
        Ui(kUserName).Get<InputField>()->SetText(Preferences::GetString("passport_id"));
    }
    if (Preferences::HasKey("password")) {
        Ui(kPassword).Get<InputField>()->SetText(GameDefines::StoredPassword());
    }
}

/// A gift code has named an account to log in with.
bool UI_Register::UsesAccountCode()
{
    constexpr size_t kShortest = 11;
    // Shorter text, the empty one included, isn't taken as an account, and the other ways get
    // their turn.
    if (NetManager::cdkeyloginuid.size() < kShortest) {
        return false;
    }
    const int kind = PlayerProfile::Instance().PlatformID = static_cast<int>(Platform::QuilletSDK);
    // The account is taken out of cdkeyloginuid as it is sent, so opening the screen a second time
    // doesn't use it again.
    NetManager::ReqeustThirdPlatformLoginOrRegistCDKey(
        std::exchange(NetManager::cdkeyloginuid, {}), kind, TableRandomName::Instance().GetRandomName(true));
    return true;
}

bool UI_Register::UsesPublisher()
{
    // Either flag hands the whole login to the SDK: the three frames of the game's own login are
    // hidden, and InitRegister tries nothing after it.
    if (!GameDefines::USING_QUILLET_ONE_SDK && !GameDefines::USE_PLATFORM_SDK) {
        return false;
    }
    for (const View& frame : { fr_Login_Main, fr_Login, fr_Regist }) {
        frame.Hide();
    }
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(10);
    QuilletSDKManager::getInstance().QUILLET_SDK_LOGIN();
    return true;
}

void UI_Register::LoginAgain(int kind)
{
    // A stored kind isn't enough for an account or an external login: the form must hold a
    // password too. A guest needs none. Every other combination, such as a kind without its
    // password, ends at the choices.
    const bool remembered = !Typed(kPassword).empty();
    if (remembered && kind == static_cast<int>(Platform::Register)) {
        ClickedUser();
    } else if (remembered && LoginKind::IsExternal(kind)) {
        PlayerProfile::Instance().PlatformID = kind;
        ThirdPlatformAutoLogin();
    } else if (kind == static_cast<int>(Platform::GUEST)) {
        ClickedGuest();
    } else {
        ShowMain(true);
    }
}

/// The choices, or the sign that the login runs by itself.
void UI_Register::ShowMain(bool show)
{
    fr_Login_Main.Show(show);
    t_autologin.Show(!show);
}

// --- logging in

std::string UI_Register::Typed(std::string_view input) const { return Ui(input).Get<InputField>()->Text(); }

void UI_Register::ClickedGuest()
{
    // An empty id means that the guest account can't be read, and no request is sent. Agreeing to
    // the question calls SetGuestAside and starts over, so it may be asked again; declining leaves
    // the choices open.
    if (const std::string id = NetHelper::GenerateGUID(); !id.empty()) {
        ShowMain(false); // until he is in, however long it takes; a login that fails begins at the servers again
        NetManager::RequestGuestLogin(id, GameDefines::BlockId);
        return;
    }
    ShowMain(true);
    Kit::Ask(Kit::Words("你的游客账号暂时读不出来。重启游戏再试试；如果还是不行，可以用新的游客账号重新开始。"),
        { this,
            [this] {
                NetHelper::SetGuestAside();
                ClickedGuest();
            } },
        Kit::Words("重新开始"), Kit::Words("稍后再试"));
}

void UI_Register::ClickedUser()
{
    const std::string id = Typed(kUserName);
    const std::string password = Typed(kPassword);
    // Kept without the block number, which WithBlock adds for the request: with BlockId 7 the
    // typed "tom" stays "tom" here and logs in as "tom07". On another block the same entry names
    // another account.
    GameDefines::SetPid(id);
    GameDefines::SetPassword(password);
    LogIn(WithBlock(id), password, ActionCallback::Of<&UI_Register::onLoginCallBack>(this));
    PlayerProfile::Instance().PlatformID = kOwnAccount;
    Preferences::SetInt(LoginKind::kKey, kOwnAccount); // the next start logs in with it by itself
}

/// What the device keeps of such an account is complete.
void UI_Register::ThirdPlatformAutoLogin()
{
    LogIn(Typed(kUserName), Typed(kPassword), ActionCallback::Of<&UI_Register::onLoginCallBack>(this));
}

void UI_Register::onLoginCallBack(Ptr<ActionResult> reply)
{
    constexpr int kRefused = 20004;
    // A missing reply counts as refused. After a success there is nothing left to do here.
    if (reply && reply->Get<int>("Login_Result") > 0) {
        return;
    }
    Tell(kRefused);
    t_autologin.Hide();
    // After a click on the account form that form is still there and stays. After an automatic
    // login both frames are hidden, and without this step the player would have nothing to press
    // once the sign is gone.
    if (!fr_Login.GetNode().ActiveInTree() && !fr_Login_Main.GetNode().ActiveInTree()) {
        fr_Login_Main.Show();
    }
}

// --- a new account

void UI_Register::ClickedRegist()
{
    constexpr int kWrongName = 20031, kPasswordsDiffer = 20032, kShortPassword = 20029, kKeepGuest = 20051;
    constexpr size_t kShortest = 6;
    const std::string id = Typed("an_center/Fr_Register/LB_UserName");
    const std::string password = Typed("an_center/Fr_Register/LB_Password");
    if (!Util::IsHandset(id) && !IsEmail(id)) {
        Tell(kWrongName);
    } else if (password != Typed("an_center/Fr_Register/LB_PasswordConfirm")) {
        Tell(kPasswordsDiffer);
    } else if (Text::Utf16Length(password) < kShortest) {
        // Counted in UTF-16 units, not bytes: "密码12" has 4 and is too short, though it takes 8
        // bytes in UTF-8.
        Tell(kShortPassword);
    } else if (GameDefines::GuestUserID() > 0) {
        // With a guest id above 0 the player decides: one answer registers with that id, the other
        // with 0, just as when there is no guest.
        Util::ShowMessageYesNo(TipType::OkayAndCancel, Kit::Words(kKeepGuest), {},
            Callback<>(this, [this] { Regist(GameDefines::GuestUserID()); }), {},
            Callback<>(this, [this] { Regist(0); }));
    } else {
        Regist(0);
    }
}

void UI_Register::Regist(int guestUserId)
{
    NetManager::RequestRegistPlayer(Typed("an_center/Fr_Register/LB_UserName"),
        Typed("an_center/Fr_Register/LB_Password"), guestUserId,
        ActionCallback::Of<&UI_Register::RegistNewSuccess>(this));
}

void UI_Register::RegistNewSuccess(Ptr<ActionResult> reply)
{
    // Runs for failures too: without a reply, or with a negative userid, no login follows and the
    // frame stays as it is.
    if (!reply || reply->Get<int>("userid") < 0) {
        return;
    }
    PlayerProfile::Instance().PlatformID = kOwnAccount;
    NetManager::RequestLogin(WithBlock(GameDefines::Pid()), GameDefines::Password());
}

// --- frames

void UI_Register::SwitchFrame(View from, View to)
{
    from.Hide();
    to.Show();
}

void UI_Register::ClickedOpenUserLogin()
{
    SwitchFrame(fr_Login_Main, fr_Login);
    // The exchange uses the flag up: the prefilled name and password are emptied on one opening,
    // and what is typed later survives a trip to the choices and back.
    if (std::exchange(CLEAR_LOGIN_PASSPORT, false)) {
        for (const std::string_view path : { kUserName, kPassword }) {
            InputField& input = *Ui(path).Get<InputField>();
            input.SetText("");
            input.SetFocused(false);
        }
    }
}

void UI_Register::ClickReturnChooseServer()
{
    // Written before the relogin: the login screen finds this mark with its next server list and
    // waits for a choice instead of starting by itself.
    Preferences::SetInt("relogin_changeserver", 1);
    NetManager::RequestRelogin();
}
