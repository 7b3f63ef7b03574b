/*
 * Connects messages from the phone with the game's settings, logins, receipts and shares, and
 * sends requests the other way. The constructor registers a handler for each message; a handler
 * either stores the text in a global setting or passes it to the manager concerned. Logins of
 * three platforms run through one parser that fills the profile and sends the login event. Sharing
 * the screen and loading a new package take many frames, so they run as routines.
 */
#include "platform/ThirdPlatformSDKManager.h"

#include "app/update/ResourceUpdateHelper.h"
#include "core/EventManager.h"
#include "core/events/Account.h"
#include "core/events/Update.h"
#include "core/player/PlayerProfile.h"
#include "engine/host/Host.h"
#include "engine/host/Phone.h"
#include "engine/object/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/web/WebRequest.h"
#include "net/LoginKind.h"
#include "net/Net.h"
#include "net/requests/LoginRequests.h"
#include "platform/AdManager.h"
#include "platform/LoginEvents.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ShareManager.h"
#include "services/ResourceManager.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "util/LogManager.h"
#include "util/text/FixedText.h"

namespace {

// The setting is a template argument, so each use is a plain function bound to one flag. Only the
// exact text "1" switches it on; anything else, even empty text, switches it off.
template <bool& Flag> void Switch(const std::string& text) { Flag = text == "1"; }
template <std::string& Value> void Store(const std::string& text) { Value = text; }

void TakeVersion(const std::string& text)
{
    using namespace VersionInfo;
    ReadVersion(text, kMajorVersion, kMinorVersion, kModVersion, kBuildVersion);
}

void TakeDeviceToken(const std::string& token)
{
    PlayerProfile& player = PlayerProfile::Instance();
    player.device_token = token;
    // The name is empty until a player's data is there. Before that the token is only kept in the
    // profile, and nothing is sent.
    if (!player.Name.empty()) {
        NetManager::RequestSendDeviceToken(token, 1);
    }
}

void ReportProgress(float progress)
{
    auto report = MakePtr<ResourceUpdateInfoDisplay>();
    // `progress` runs from 0 to 1: 0.256 is shown as 25.6%, while the event carries the fraction
    // itself.
    report->_msg = Format(Util::FixedText("更新中 ({0:0.0}%)"), progress * 100);
    report->_progress = progress;
    EventManager::Instance().SendEvent(EID_ResourceUpdate_ProgressMSG, report);
}

}

ThirdPlatformSDKManager::ThirdPlatformSDKManager()
{
    const auto listen = [this](std::string_view message, auto take) {
        Phone::Instance().Listen(message, Callback<const std::string&>(this, std::move(take)));
    };
    // Makes a handler that remembers its platform by value, since the three logins send the same
    // form of text and differ only in this number.
    const auto login = [](Platform platform) {
        return [platform](const std::string& text) { Login_ThirdPlatform(text, static_cast<int>(platform)); };
    };
    listen("IsWXInstalled", Switch<GameDefines::WXInstalled>);
    listen("IsQQInstalled", Switch<GameDefines::QQInstalled>);
    listen("UPDATE_OPEN_SHARE", Switch<GameDefines::OPEN_SHARE>);
    listen("UPDATE_OPEN_CUSTOMERCENTER", Switch<GameDefines::QUILLET_SHOW_COSTOMERCENTER>);
    listen("UPDATE_OPEN_USERCENTER", Switch<GameDefines::QUILLET_SHOW_USERCENTER>);
    listen("UPDATE_OPEN_GREEN_BATTLE_BACKGROUND", Switch<GameDefines::GreenScreenBuild>);
    listen("UPDATE_IS_AUDIT", Switch<GameDefines::APPLE_AUDIT>);
    listen("UPDATE_OPEN_GM", Switch<GameDefines::USE_GM>);
    listen("UPDATE_IS_RELEASEBUILD", Switch<GameDefines::IS_RELEASE_BUILD>);
    listen("UPDATE_OPEN_ADS", Switch<AdManager::OPAN_ADS>);
    listen("UPDATE_ADS_SLOTID", Store<AdManager::AdID>);
    listen("UPDATE_GAME_ID", Store<VersionInfo::GameID>);
    listen("UPDATE_CHANNEL_ID", Store<VersionInfo::QuilletCurChannelID>);
    listen("UPDATE_CHANNEL_NAME", Store<VersionInfo::ChannelNameStr>);
    // The text isn't looked at; that the message arrives is the sign.
    listen("QUILLET_SDK_INIT_RESULT", [](const std::string&) { GameDefines::USING_QUILLET_ONE_SDK = true; });
    listen("UPDATE_VERSION_INFO", TakeVersion);
    listen("ReceiveDeviceToken", TakeDeviceToken);
    listen("WeiXinLoginCallBack", login(Platform::WEIXIN));
    listen("QQLoginCallBack", login(Platform::QQ));
    listen("FaceBookLoginCallBack", login(Platform::FACEBOOK));
    listen("GooglePlayPayCallback", [](const std::string& text) { PurchaseManager::Instance().KeepReceipt(text); });
    listen("OnNativeShareSuccess", [](const std::string&) { ShareManager::Instance().OnShareBack(); });
    // A cancelled share drops its follow-up, or the next successful share could run it.
    listen("OnNativeShareCancel", [](const std::string&) { ShareManager::Instance().SetShareAfterAction(nullptr); });
    listen("JavaDebug", [](const std::string& text) { LogManager::Log("google play callback :{0}", text); });
    listen("GooglePayOver", [](const std::string&) { LogManager::Log("google play pay over"); });
}

void ThirdPlatformSDKManager::CopyToClipboard(std::string_view text)
{
    Phone::Instance().Call("copyTextToClipboard", text);
}

/// "uid|…,name|…,iconurl|…" in any order; an entry without a value counts as empty.
void ThirdPlatformSDKManager::Login_ThirdPlatform(const std::string& text, int platformid)
{
    std::string uid, name, icon;
    // Keys are matched by their beginning and only the second part is taken: "uid|42,name|Ann"
    // gives uid 42, name Ann and no icon. If a key comes twice, the later value wins.
    for (const std::string& entry : Text::Split(text, ",")) {
        const std::vector<std::string> parts = Text::Split(entry, "|");
        for (const auto& [key, value] : { std::pair("uid", &uid), { "name", &name }, { "iconurl", &icon } }) {
            if (parts[0].starts_with(key) && parts.size() > 1) {
                *value = parts[1];
            }
        }
    }
    // The profile is filled before the event goes out, so that listeners already find the new
    // account in it. Values that weren't sent overwrite the old ones with empty text.
    PlayerProfile& player = PlayerProfile::Instance();
    player.UID = uid;
    player.PlatformID = platformid;
    player.iconUrl = icon;
    player.nameThirdPlatform = name;
    auto login = MakePtr<EventParamThirdPlatformLogin>();
    login->_uid = uid;
    login->_name = name;
    login->_platform_id = platformid;
    EventManager::Instance().SendEvent(EID_ThirdPlatformLogin, login);
    Preferences::SetInt(LoginKind::kKey, platformid);
}

// --- sharing

void ThirdPlatformSDKManager::ShardScreenPng(
    Callback<> ScreenShotBefor, Callback<> ScreenshotAfter, Callback<> ShareAfter)
{
    Net::ShowNetDelay(false);
    StartOnApp(this, ShareScreen(std::move(ScreenShotBefor), std::move(ScreenshotAfter), std::move(ShareAfter)));
}

Routine ThirdPlatformSDKManager::ShareScreen(Callback<> before, Callback<> after, Callback<> shared)
{
    constexpr int kFramesToSettle = 8;
    before();
    // What `before` hides is still in the frame being drawn. Waiting for the end of eight frames
    // gives the screen time to show the change before the picture is taken.
    for (int frame = 0; frame < kFramesToSettle; ++frame) {
        co_await EndOfFrame();
    }
    const std::string path = Files::DataRoot() + "/shared_pic.png";
    const bool saved = Host::Instance().SaveScreen(path);
    co_await Seconds(1);
    after();
    // Without a saved picture the path is empty, and the text and the link are still shared.
    ShareManager::Instance().OpenSharePanelPic(saved ? path : "", shared);
}

// --- payments

void ThirdPlatformSDKManager::Alipay(std::string_view orderString)
{
    Phone::Instance().Call("AlipayPurchase", orderString);
}

void ThirdPlatformSDKManager::WXPay_Android(std::string_view appid, std::string_view partnerid,
    std::string_view prepayid, std::string_view package, std::string_view nonceStr, std::string_view stamp,
    std::string_view sign)
{
    // The phone is told the application's id once, with the first payment. Later payments skip
    // this and go straight to `sendReq`.
    if (_wxApi.empty()) {
        _wxApi = appid;
        Phone::Instance().Call("createWXAPI", appid, false);
    }
    Phone::Instance().Call("sendReq", appid, partnerid, prepayid, package, nonceStr, stamp, sign);
}

// --- a new installation package

void ThirdPlatformSDKManager::UpdateApk()
{
    // An earlier download is stopped first, since both would write to the same file.
    _download.Stop();
    _download = StartOnApp(this,
        Download(VersionInfo::kForceUpdatePath(), ResourceManager::Instance().FormatAssetsAPK() + "newestapk.apk"));
}

Routine ThirdPlatformSDKManager::Download(std::string address, std::string file)
{
    constexpr double kFirst = 10, kNext = 5, kInstaller = 10; // seconds until it counts as failed
    const Ref<WebRequest> request = WebRequest::Get(address);
    float progress = 0;
    double deadline = Clock::UnscaledNow() + kFirst;
    // The deadline moves with the progress: 10 seconds for the first advance, then 5 from each
    // further one. An advance at second 8 allows waiting until second 13. A slow download may thus
    // take as long as it likes, but a stalled one ends. The clock is unscaled, so the game's time
    // scale doesn't matter.
    while (request && !request->Done() && Clock::UnscaledNow() < deadline) {
        co_await NextFrame();
        // Only a higher value than before counts as an advance; the same number again doesn't
        // extend the deadline.
        if (request && request->Progress() > progress) {
            progress = request->Progress();
            deadline = Clock::UnscaledNow() + kNext;
            ReportProgress(progress);
        }
    }
    constexpr int kOkay = 200;
    // The loop also ends on a timeout, so `Done` is asked again here. The installer is called only
    // after the whole file has been written.
    if (request && request->Done() && request->Status() == kOkay && Files::Write(file, request->Text())) {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Update_Finish");
        QoDataAnalyticsManager::Instance().OnEvent("UI_Update_Click_Url");
        Phone::Instance().Call("InstallPackage", file);
        // Leaves time for the installer to take over. If the game still runs afterwards, the line
        // at the end reports a failure, just as it does after a failed download.
        co_await UnscaledSeconds(kInstaller);
    } else if (request) {
        request->Cancel();
    }
    EventManager::Instance().SendEvent(EID_ResourceUpdate_AndroidForceUpdateFailed);
}
