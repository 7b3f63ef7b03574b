/*
 * Turns what the phone reports into settings and into the game's own login. `InitSdkInfos` copies
 * the values gathered by `ILRSDKHandler` into the settings and the profile, then ends the splash
 * at once or loads the platform's version file first. A login result later fills the profile and
 * has the server check the token; only an accepted reply sends `EID_ThirdPlatformLogin`. A logout,
 * or a login result with too few fields, goes to `NetManager::RequestRelogin` instead.
 */
#include "platform/SDKManager.h"

#include "app/ILRSDKHandler.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "core/EventManager.h"
#include "core/events/Account.h"
#include "core/events/App.h"
#include "core/player/PlayerProfile.h"
#include "engine/web/WebRequest.h"
#include "net/ActionParam.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "platform/AdManager.h"
#include "platform/LoginEvents.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "tables/social/WordTables.h"

namespace {

constexpr int kPublisher = 16; // the login kind

void SplashEnds() { EventManager::Instance().SendEvent(EID_SplashDisplayEnd); }

/// What the phone never told leaves the build's own value.
void Take(std::string& setting, const std::string& told)
{
    if (!told.empty()) {
        setting = told;
    }
}

bool IsThere(const std::string& field) { return !field.empty() && field != "null"; }

// Runs after the server has accepted the token. A player whose platform gave no name gets a random
// one in the event, while the profile's `nameThirdPlatform` stays empty.
void LogIn(const std::string& uid)
{
    PlayerProfile& player = PlayerProfile::Instance();
    player.PlatformID = kPublisher;
    auto login = MakePtr<EventParamThirdPlatformLogin>();
    login->_uid = uid;
    login->_name
        = player.nameThirdPlatform.empty() ? TableRandomName::Instance().GetRandomName(true) : player.nameThirdPlatform;
    login->_platform_id = kPublisher;
    EventManager::Instance().SendEvent(EID_ThirdPlatformLogin, login);
}

/// The lines of the content server's version file that concern a platform.
void ReadPlatformInfo(const std::vector<std::string>& lines)
{
    if (lines.size() < 4) {
        Log::Error("The platform's version file is incomplete");
        return;
    }
    const std::vector<std::string> version = Text::Split(lines[1], ";");
    if (version.size() > 1) {
        GameDefines::USE_PLATFORM_SDK = version[1] == "1";
    }
    if (version.size() > 2) {
        // Written to both places, so that the handler and the game hold the same answer.
        GameDefines::APPLE_AUDIT = ILRSDKHandler::APPLE_AUDIT = version[2] == "1";
    }
    VersionInfo::NextVersionString = PlayerProfile::Instance().NewVersion = version[0];
    GameDefines::COMMENT_BUTTON_URL = VersionInfo::DownloadUrlNormal = lines[2];
    // Needs the audit switch from above, so it has to come after it. An address of nine characters
    // or fewer counts as none.
    GameDefines::COMMENT_BUTTON_SHOW = lines[2].size() > 9 && !GameDefines::APPLE_AUDIT;
    GameDefines::_chooseserver_url = lines[3];
}

}

void SDKManager::InitSdkInfos()
{
    // The flag is set before any work starts. A second call therefore copies nothing and loads
    // nothing; it only sends the event again for whoever waits for it.
    if (std::exchange(_inited, true)) {
        SplashEnds();
        return;
    }
    PlayerProfile& player = PlayerProfile::Instance();
    GameDefines::USING_QUILLET_ONE_SDK = ILRSDKHandler::USING_QUILLET_ONE_SDK;
    Take(VersionInfo::QuilletCurChannelID, ILRSDKHandler::QuilletCurChannelID);
    GameDefines::APPLE_AUDIT = ILRSDKHandler::APPLE_AUDIT;
    GameDefines::USE_GM = ILRSDKHandler::USE_GM;
    GameDefines::QUILLET_SHOW_COSTOMERCENTER = ILRSDKHandler::QUILLET_SHOW_COSTOMERCENTER;
    GameDefines::QUILLET_SHOW_USERCENTER = ILRSDKHandler::QUILLET_SHOW_USERCENTER;
    Take(VersionInfo::ChannelNameStr, ILRSDKHandler::ChannelNameStr);
    Take(player.device_type, ILRSDKHandler::SystemDevice);
    AdManager::AdID = ILRSDKHandler::AdID;
    AdManager::OPAN_ADS = ILRSDKHandler::OPAN_ADS;
    GameDefines::GreenScreenBuild = ILRSDKHandler::GreenScreenBuild;
    // The phone's answer is optional here; without one the build's own value stays.
    GameDefines::IS_RELEASE_BUILD = ILRSDKHandler::IS_RELEASE_BUILD.value_or(GameDefines::IS_RELEASE_BUILD);
    Take(VersionInfo::GameID, ILRSDKHandler::GameID);
    GameDefines::USE_PLATFORM_SDK = ILRSDKHandler::USE_PLATFORM_SDK;
    Take(player.device_token, ILRSDKHandler::iOS_IDFA);
    // Just one of the two branches ends the splash: the routine does it after its request, the
    // other at once. Login screens that wait for the event depend on that.
    if (GameDefines::USE_PLATFORM_SDK) {
        StartOnApp(this, DoRequestPlatformInfo());
    } else {
        SplashEnds();
    }
}

Routine SDKManager::DoRequestPlatformInfo()
{
    constexpr float kTimeout = 15;
    const Ref<WebRequest> request = WebRequest::Get(Format("{0}/tiv_vel_path_mobile_ios9.1.0_1100006/{1}/version.txt",
                                                        VersionInfo::cdn_start_url, VersionInfo::PackageName()),
        kTimeout);
    co_await Finished(request);
    PlayerProfile::Instance().ShowUpdateClientButton = false;
    // Carriage returns go first. Otherwise a file with Windows line ends would leave "1\r" as the
    // last flag, which isn't equal to "1".
    if (request->Status() == 200) {
        ReadPlatformInfo(Text::Split(Text::Replace(request->Text(), "\r", ""), "\n"));
    }
    SplashEnds(); // without the file the login goes on with what there is
}

void SDKManager::QUILLET_SDK_LOGIN_RESULT(const std::string& msg)
{
    const std::vector<std::string> fields = Text::Split(msg, ";");
    // The seven fields are user, channel, token, game, icon, name and the channel's user id.
    // "LOGIN_FAIL" has only one field and lands here too, but as an expected answer it isn't
    // logged.
    if (fields.size() < 7) {
        if (msg != "LOGIN_FAIL") {
            Log::Error("The publisher's login result has {0} fields", fields.size());
        }
        NetManager::RequestRelogin();
        return;
    }
    PlayerProfile& player = PlayerProfile::Instance();
    const std::string &user = fields[0], &channel = fields[1], &token = fields[2], &game = fields[3];
    player.bkUserID = user;
    VersionInfo::QuilletCurChannelID = channel;
    // An empty field or the text "null" keeps the icon or name that is already known.
    player.iconUrl = IsThere(fields[4]) ? fields[4] : player.iconUrl;
    player.nameThirdPlatform = IsThere(fields[5]) ? fields[5] : player.nameThirdPlatform;
    player.channelUserID = fields[6];
    // The reply comes when `fields` is long gone, so the lambda owns its copy of the id. Channel
    // "12" and user "77" make "12_77".
    NetManager::RequestQuilletLoginCheck(game, channel, ToText(GameDefines::BlockId_logic), user, token,
        [uid = channel + "_" + user](const Ptr<ActionResult>& reply) {
            constexpr int kAccepted = 100;
            if (reply->Get<int>("result") == kAccepted) {
                ILRSDKHandler::QUILLET_SDK_MARKPOINT(11);
                LogIn(uid);
            } else {
                Log::Error("The publisher's login was refused");
            }
        });
}

void SDKManager::QUILLET_SDK_BINDPHONE_RESULT(const std::string& msg)
{
    if (msg == "SUCCESS") {
        NetManager::RequestBindOstrelPhone();
    }
}

void SDKManager::QUILLET_SDK_LOGOUT() { NetManager::RequestRelogin(); }
