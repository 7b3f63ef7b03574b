/*
 * Links the game with the publisher's services on the phone. Outgoing functions hand a method name
 * and its values to `Phone`; incoming messages are matched by name through one table, whose
 * handlers store the text in globals of `ILRSDKHandler` or pass it on. `InitSDKs` has to run
 * first: until then whatever goes through `Call` is dropped, not queued, and the table's messages
 * have no listeners.
 */
#include "app/ILRSDKHandler.h"

#include "base/Bytes.h"
#include "base/Numbers.h"
#include "core/player/PlayerData.h"
#include "engine/host/Phone.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/storage/Variables.h"
#include "engine/widget/PictureWidget.h"
#include "net/requests/LoginRequests.h"
#include "platform/SDKManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "settings/VersionInfo.h"
#include "util/LogManager.h"

#include <nlohmann/json.hpp>

namespace {

using Handler = void (*)(const std::string& text);

bool connected = false;
// Holds a single action: a further `CHECK_PERMISSIONS` replaces it, and it stays stored after it
// has run.
Callback<> afterPermissionCheck;

/// A method of the publisher's services.
template <class... Args> void Call(std::string_view method, const Args&... args)
{
    if (connected) {
        Phone::Instance().Call(method, args...);
    }
}

// The flag is a template argument, so each instance is a plain function that fits `Handler`
// without a capture. Only the exact text "1" turns the flag on; "true" or an empty text turns it
// off.
template <bool& Flag> void Switch(const std::string& text) { Flag = text == "1"; }
template <std::string& Value> void Store(const std::string& text) { Value = text; }

void TakePermission(const std::string& code)
{
    // Any other code runs nothing, so the action can't be used to learn of a refusal.
    if (code == "100") {
        afterPermissionCheck();
    }
}

void TakeChannel(const std::string& text)
{
    // A text that isn't a number leaves both the channel and its text copy as they were.
    if (const auto channel = ParseNumber<int>(text)) {
        VersionInfo::java_to_accord_cannel = static_cast<GameDefines::Channels>(*channel);
        ILRSDKHandler::CurrentChannel = text;
    }
}

void TakeChannelName(const std::string& name)
{
    ILRSDKHandler::ChannelNameStr = name;
    // Analytics takes the channel name, so it is started by this message and not in `InitSDKs`.
    Phone::Instance().Call("StartAnalytics", Variables::GetText("analytics_key"), name);
}

void TakeVersionCode(const std::string& code)
{
    LogManager::Log("VersionCode:{0}", code);
    VersionInfo::VersionCode = ILRSDKHandler::VersionCode = code;
}

void TakePicture(const std::string& path)
{
    LogManager::Log("TIVVEL OnImagePickerImageLoad{0}", path);
    // The prefixed path is the key under which the picture is stored and shown; the file itself is
    // read by the bare path.
    ILRSDKHandler::s_imgPath = "file://" + path;
    if (const Ref<PictureWidget>& shown = ILRSDKHandler::s_myTexure) {
        if (const auto image = Image::Decode(AsBytes(Files::Read(path).value_or("")))) {
            // Stored before the widget is given the key, so that the picture is there when it is
            // looked up.
            Pictures::Instance().Put(ILRSDKHandler::s_imgPath, *image);
            shown->SetPicture(ILRSDKHandler::s_imgPath);
        }
    }
    // Runs even when no widget is set or the picture couldn't be decoded, so the callback must not
    // count on a new picture.
    ILRSDKHandler::s_actionCb();
}

void TakeSystemInfo(const std::string& text)
{
    PlayerData& player = PlayerData::Instance();
    // Without a player name nothing is sent to the server, but the text is still stored below.
    if (!player.Name.empty()) {
        NetManager::RequestSendDeviceToken(text, 2);
    }
    player.device_type = ILRSDKHandler::SystemDevice = text;
}

void TakeVersion(const std::string& text)
{
    using namespace ILRSDKHandler;
    VersionInfo::ReadVersion(text, kMajorVersion, kMinorVersion, kModVersion, kBuildVersion);
}

struct Message {
    const char* name;
    Handler take;
};
// The names must equal those the phone side sends. `QUILLET_SDK_INIT_RESULT` and
// `UPDATE_USE_PLATFORMSDK` ignore their text and set their flags on mere arrival, so even "0"
// turns them on.
constexpr Message kMessages[] = {
    { "QUILLET_SDK_INIT_RESULT", [](const std::string&) { ILRSDKHandler::USING_QUILLET_ONE_SDK = true; } },
    { "UPDATE_CHANNEL_ID", Store<ILRSDKHandler::QuilletCurChannelID> },
    { "UPDATE_IS_AUDIT", Switch<ILRSDKHandler::APPLE_AUDIT> },
    { "UPDATE_OPEN_GM", Switch<ILRSDKHandler::USE_GM> },
    { "onPermissionResult", TakePermission },
    { "UPDATE_OPEN_CUSTOMERCENTER", Switch<ILRSDKHandler::QUILLET_SHOW_COSTOMERCENTER> },
    { "UPDATE_OPEN_USERCENTER", Switch<ILRSDKHandler::QUILLET_SHOW_USERCENTER> },
    { "UPDATE_CHANNEL_NAME", TakeChannelName },
    { "QUILLET_SDK_LOGOUT", [](const std::string&) { SDKManager::QUILLET_SDK_LOGOUT(); } },
    { "QUILLET_SDK_LOGIN_RESULT", &SDKManager::QUILLET_SDK_LOGIN_RESULT },
    { "QUILLET_SDK_BINDPHONE_RESULT", &SDKManager::QUILLET_SDK_BINDPHONE_RESULT },
    { "ReceiveGameChannelAndroid", TakeChannel },
    { "UpdateMyAndroidVersioinCode", TakeVersionCode },
    { "UpdateMyAndroidSystemInfo", TakeSystemInfo },
    { "ReceiveDeviceToken", Store<ILRSDKHandler::iOS_IDFA> },
    { "UPDATE_ADS_SLOTID", Store<ILRSDKHandler::AdID> },
    { "UPDATE_OPEN_GREEN_BATTLE_BACKGROUND", Switch<ILRSDKHandler::GreenScreenBuild> },
    { "UPDATE_OPEN_ADS", Switch<ILRSDKHandler::OPAN_ADS> },
    { "UPDATE_VERSION_INFO", TakeVersion },
    { "UPDATE_IS_RELEASEBUILD", [](const std::string& text) { ILRSDKHandler::IS_RELEASE_BUILD = text == "1"; } },
    { "UPDATE_USE_PLATFORMSDK", [](const std::string&) { ILRSDKHandler::USE_PLATFORM_SDK = true; } },
    { "UPDATE_GAME_ID", Store<ILRSDKHandler::GameID> },
    { "showLog", [](const std::string& text) { LogManager::Log("TIVVEL SDK {0}", text); } },
    { "OnImagePickerImageLoad", TakePicture },
    { "OnImagePickerError", [](const std::string& text) { LogManager::Log("TIVVEL Image Select Error : {0}", text); } },
    { "OnImagePickerCancel", [](const std::string&) { LogManager::Log("TIVVEL Image Select Cancel by user"); } },
};

void Listen()
{
    // Built once and kept, so that `StopListening` gets the same callback objects as `Listen`,
    // entry i for message i. A new message needs only a new line in the table.
    static const auto listeners = [] {
        std::vector<Callback<const std::string&>> made;
        for (const Message& message : kMessages) {
            made.emplace_back(message.take);
        }
        return made;
    }();
    for (size_t i = 0; i < std::size(kMessages); ++i) { // the login screen starts the services again
        // Removed first, so that a second start doesn't leave two listeners for one message.
        Phone::Instance().StopListening(kMessages[i].name, listeners[i]);
        Phone::Instance().Listen(kMessages[i].name, listeners[i]);
    }
}

}

namespace ILRSDKHandler {

void InitSDKs()
{
    connected = true;
    // The listeners are in place before the phone is told to start, so that an early answer isn't
    // missed.
    Listen();
    ThirdPlatformSDKManager::Instance(); // it listens too
    Phone::Instance().Call("InitSDKs");
    InitBugly();
}

// Goes straight to `Phone`, like the permission request and the image picker, so `connected`
// doesn't hold it back.
void InitBugly() { Phone::Instance().Call("StartCrashReporter", Variables::GetText("crash_reporter_id")); }

void QUILLET_SDK_SHOWPRIVACY(int type) { Call("QUILLET_SDK_SHOWPRIVACY", type); }
void QUILLET_SDK_SHOWCOSTOMERCENTER() { Call("QUILLET_SDK_SHOWCOSTOMERCENTER"); }
void QUILLET_SDK_SHOWUSERCENTER() { Call("QUILLET_SDK_SHOWUSERCENTER"); }

void QUILLET_SDK_WENJUANDIAOCHA(std::string_view key, std::string_view payload, std::string_view notifyUrl)
{
    Call("QUILLET_SDK_WENJUANDIAOCHA", key, payload, notifyUrl);
}

// Calls nothing on the phone; it only leaves an error in the log.
void QUILLET_SDK_CHECKLEBIANUPDATE() { LogManager::LogError("QUILLET_SDK_CHECKLEBIANUPDATE"); }
void QUILLET_SDK_MARKPOINT(int point) { Call("QUILLET_SDK_MARKPOINT", point); }
void QUILLET_SDK_EVENT(int type, std::string_view param) { Call("QUILLET_SDK_EVENT", type, param); }
void QUILLET_SDK_CUSTOMEVENT(std::string_view eventData) { Call("QUILLET_SDK_CUSTOMEVENT", eventData); }
// The phone's method has the last two words the other way round, so the name can't be derived from
// the function's.
void QUILLET_SDK_BIND_PHONE() { Call("QUILLET_SDK_PHONE_BIND"); }
void QUILLET_SDK_LOGIN() { Call("QUILLET_SDK_LOGIN"); }
void QUILLET_SDK_EXIT() { Call("QUILLET_SDK_EXIT"); }
void QUILLET_SDK_LOGOUT_CALL() { Call("QUILLET_SDK_LOGOUT"); }

// The first argument has no name and is dropped. Nine values go out by position, so their order
// must match the receiving method.
void QUILLET_SDK_PAY(std::string_view, std::string_view payID, std::string_view typeStr, std::string_view cost,
    std::string_view rmbdiamond, std::string_view gain, std::string_view attach_data)
{
    // the type is its title too; then what is bought, and how many of it for one unit of money
    Call("QUILLET_SDK_PAY", payID, typeStr, typeStr, cost, rmbdiamond, gain, "钻石", "10", attach_data);
}

void QUILLET_SDK_UPDATE_ROLE(int updateType, std::string_view ts, std::string_view UserID, std::string_view Name,
    std::string_view Level, std::string_view VIPLevel, std::string_view BlockID, std::string_view serverName)
{
    // Wraps the time in an object and keeps it a string: "170" becomes {"ctime":"170"}.
    const nlohmann::json extension = { { "ctime", ts } };
    Call("QUILLET_SDK_UPDATE_ROLE", updateType, UserID, Name, Level, VIPLevel, BlockID, "null", serverName,
        extension.dump());
}

void CHECK_PERMISSIONS(Callback<> action)
{
    // Stored before the request, so that an immediate answer runs this action and not a former
    // one.
    afterPermissionCheck = std::move(action);
    Phone::Instance().Call("GetPermissionWriteRead");
}

void OpenImagePicker() { Phone::Instance().Call("OpenImagePicker"); }

}
