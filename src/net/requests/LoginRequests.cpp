/*
 * Logs the player in and maintains the account, connection and debug messages around it. The login
 * messages go through RequestLoginStep, the rest through Request or RequestQuietly.
 * InitChooseServer first points NetWriter at the address for choosing a server. Registering and
 * the platform login build the account's name from GameDefines::BlockId, so the block has to be
 * chosen before them; the full name is kept in GameDefines::_UID. RequestEnterGame is a separate
 * step with no fields of its own.
 */
#include "net/requests/LoginRequests.h"

#include "core/player/PlayerProfile.h"
#include "engine/host/Machine.h"
#include "engine/storage/Preferences.h"
#include "net/NetWriter.h"
#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "ui/framework/Overlays.h"

#include <stdexcept>

namespace {

/// Accounts carry the server block that they belong to, as two digits at least.
std::string WithBlock(std::string_view account, int block) { return Format("{0}{1:00}", account, block); }

// The common end of both platform logins. The account must already carry its block, because
// nothing is appended here; the block is also sent as a number of its own.
void RequestPlatformLogin(std::string_view account, int platformId, std::string_view name, int block)
{
    constexpr size_t kLongestName = 10;
    RequestLoginStep(10013,
        { { "platform_userid_str", account }, { "platform_id", platformId },
            { "name", Text::Utf16Substring(name, 0, kLongestName) }, { "lan_type", GameConfige::languageType },
            { "block_id", block }, { "distinct_id", QoDataAnalyticsManager::Instance().GetTADistinctID() } });
}

}

// Login and account

void NetManager::InitChooseServer()
{
    // Set before the message is built, so that this step goes to the address for choosing a server
    // and not to one set earlier.
    NetWriter::Instance().SetUrl(GameDefines::_chooseserver_url);
    RequestLoginStep(9999,
        { { "platform", "android" }, { "channal", VersionInfo::GetPlatformName() }, { "extra", VersionInfo::GameID } });
}

void NetManager::RequestQuilletLoginCheck(std::string_view gameid, std::string_view channelID,
    std::string_view clientID, std::string_view userID, std::string_view tokenData, ActionCallback callback)
{
    RequestLoginStep(10017,
        { { "gameID", gameid }, { "channelID", channelID }, { "clientID", clientID }, { "userID", userID },
            { "tokenData", tokenData } },
        std::move(callback));
}

void NetManager::RequestRegistPlayer(std::string_view pid, std::string_view pwd, int userId, ActionCallback callback)
{
    GameDefines::_LeavePoint = 15;
    // With pid "abc" and block 7 this gives "abc07", and with block 12 "abc12". The message below
    // sends this full name, not the bare pid.
    GameDefines::_UID = WithBlock(pid, GameDefines::BlockId);
    RequestLoginStep(10011,
        { { "passport_id", GameDefines::_UID }, { "password", pwd }, { "user_id", userId },
            { "lan_type", GameConfige::languageType }, { "block_id", GameDefines::BlockId },
            { "distinct_id", QoDataAnalyticsManager::Instance().GetTADistinctID() } },
        std::move(callback));
}

// Sends pid as it stands and leaves _UID alone, unlike RequestRegistPlayer. The caller therefore
// passes a name that already ends in its block.
void NetManager::RequestLogin(std::string_view pid, std::string_view pwd, ActionCallback callback)
{
    QuilletSDKManager::Instance().QUILLET_SDK_MARKPOINT(12);
    GameDefines::_LeavePoint = 16;
    RequestLoginStep(10012,
        { { "passport_id", pid }, { "password", pwd }, { "block_id", GameDefines::BlockId },
            { "lan_type", GameConfige::languageType },
            { "distinct_id", QoDataAnalyticsManager::Instance().GetTADistinctID() } },
        std::move(callback));
}

// The block comes from the argument here, not from GameDefines::BlockId, and is used for both the
// device's name and the block_id field. The way of logging in is also stored in the preferences
// under "login_mode".
void NetManager::RequestGuestLogin(std::string_view guid, int blockid)
{
    constexpr int kGuest = 100; // both as a way to log in and as a platform
    GameDefines::_LeavePoint = 13;
    Preferences::SetInt("login_mode", kGuest);
    GameDefines::_UID = WithBlock(guid, blockid);
    PlayerProfile::Instance().PlatformID = kGuest;
    RequestLoginStep(10001,
        { { "device_id", GameDefines::_UID }, { "lan_type", GameConfige::languageType }, { "block_id", blockid },
            { "distinct_id", QoDataAnalyticsManager::Instance().GetTADistinctID() } });
}

void NetManager::ReqeustThirdPlatformLoginOrRegist(std::string_view userIdTmp, int platformId, std::string_view name)
{
    GameDefines::_LeavePoint = 14;
    GameDefines::_UID = WithBlock(userIdTmp, GameDefines::BlockId);
    RequestPlatformLogin(GameDefines::_UID, platformId, name, GameDefines::BlockId);
}

// For an account whose name already contains its block, so the block is read back from the end
// instead of appended: "abc07" gives 7. Neither _UID nor GameDefines::BlockId is touched. Nothing
// is sent if the block can't be read, as the exception comes first.
void NetManager::ReqeustThirdPlatformLoginOrRegistCDKey(std::string_view uid, int platformId, std::string_view name)
{
    // The minimum keeps the subtraction from wrapping around for names shorter than two
    // characters. Such a name yields a shorter block, which fails the size test and ends in the
    // exception.
    const std::string_view block = uid.substr(uid.size() - std::min<size_t>(uid.size(), 2));
    const std::optional<int> blockId = block.size() == 2 ? ParseNumber<int>(block) : std::nullopt;
    if (!blockId) {
        throw std::invalid_argument("the account's name doesn't end in its server block");
    }
    RequestPlatformLogin(uid, platformId, name, *blockId);
}

void NetManager::RequestOldPlayerInfo(std::string_view pid) { Request(10015, { { "passport", pid } }); }

void NetManager::RequestEnterGame()
{
    RequestLoginStep(10014);
    // The cover may not exist, in which case the login goes on without the animation.
    if (const auto tips = StatusCovers::Instance()) {
        tips->PlayLoginAni();
    }
}

void NetManager::RequestUpdateClientInfo()
{
    Request(10016,
        { { "packageName", VersionInfo::PackageName() }, { "versionCode", VersionInfo::GetGameVersion() },
            { "channelName", VersionInfo::GetPlatformName() }, { "channelNameStr", VersionInfo::GetChannelName() },
            { "curGameID", VersionInfo::GameID }, { "curSectionName", PlayerProfile::Instance().curSectionName },
            { "systemType", "Android" }, { "deviceModel", Machine::Model() },
            { "operatingSystem", Machine::OperatingSystem() } });
}

void NetManager::RequestCentificate(std::string_view name, std::string_view cid, ActionCallback callback)
{
    Request(2205, { { "name", name }, { "cid", cid } }, std::move(callback));
}

void NetManager::RequestThirdPlatformBind(int doingType, ActionCallback callback)
{
    const PlayerProfile& player = PlayerProfile::Instance();
    Request(2090,
        { { "doing_type", doingType }, { "platform_id", player.PlatformID },
            { "user_id", WithBlock(player.UID, GameDefines::BlockId) }, { "phone_number", player.PhoneNum } },
        std::move(callback));
}

void NetManager::RequestBindOstrelPhone() { Request(2217); }

void NetManager::RequestSendDeviceToken(std::string_view token, int type)
{
    Request(2101, { { "device_token", token }, { "type", type } });
}

// Connection, clock and debug

void NetManager::RequestServerTime() { RequestQuietly(2119); }

void NetManager::RequestOnlineCount(ActionCallback callback) { RequestQuietly(2015, {}, std::move(callback)); }

void NetManager::TimerChecker(bool paused) { Request(3450, FunctionalSetter(0, paused)); }

void NetManager::RequestCancelReconnect() { Request(2459); }

// Splits the command at semicolons to put the player's own id in place of a leading 0. For a
// player with ID 17, "0;5;3" becomes "17;5;3". A command of two parts or fewer, such as "0;5",
// keeps its 0.
void NetManager::RequstGM(std::string_view strGm)
{
    std::vector<std::string> parts = Text::Split(strGm, ";");
    if (parts.size() > 2 && parts[0] == "0") {
        parts[0] = std::to_string(PlayerProfile::Instance().ID); // 0 stands for the player
    }
    Request(2000, { { "str_gm_command", Text::Join(parts, ";") } });
}

void NetManager::TestPackageIndex(int idx, int userId)
{
    Request(3003, { { "pak_index", idx }, { "user_id", userId } });
}
