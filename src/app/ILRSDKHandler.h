#pragma once

#include "base/Callback.h"
#include "base/Ref.h"

#include <optional>
#include <string>
#include <string_view>

class PictureWidget;

/// Our end of the bridge to the phone's own side: the host activity and the publisher's services, which handle accounts
/// and payments there. Calls go out by name, named messages come back (see `Phone`).
///
/// Most messages only note a value, which `SDKManager::InitSdkInfos` takes over at the login. What the phone never told
/// is empty.
namespace ILRSDKHandler {

inline bool USING_QUILLET_ONE_SDK = false;
inline bool USE_PLATFORM_SDK = false;
inline bool APPLE_AUDIT = false;
inline bool USE_GM = false;
inline bool QUILLET_SHOW_COSTOMERCENTER = false;
inline bool QUILLET_SHOW_USERCENTER = false;
inline bool GreenScreenBuild = false;
inline bool OPAN_ADS = false;
inline std::optional<bool> IS_RELEASE_BUILD;
inline std::string QuilletCurChannelID, ChannelNameStr, CurrentChannel, VersionCode, SystemDevice, iOS_IDFA, AdID,
    GameID;
inline int kMajorVersion = 0, kMinorVersion = 0, kModVersion = 0;
inline std::string kBuildVersion;

// for the picture that the player picks
inline Ref<PictureWidget> s_myTexure; // shows it
inline Callback<> s_actionCb; // hears of it
inline std::string s_imgPath;

/// Starts listening to the phone and its services there. Before this, every call below reaches nothing.
void InitSDKs();
void InitBugly(); // the crash reporter

void QUILLET_SDK_SHOWPRIVACY(int type);
void QUILLET_SDK_SHOWCOSTOMERCENTER();
void QUILLET_SDK_SHOWUSERCENTER();
/// A questionnaire; the answers go to `notifyUrl`.
void QUILLET_SDK_WENJUANDIAOCHA(std::string_view key, std::string_view payload, std::string_view notifyUrl);
void QUILLET_SDK_CHECKLEBIANUPDATE();
void QUILLET_SDK_MARKPOINT(int point);
void QUILLET_SDK_EVENT(int type, std::string_view param);
void QUILLET_SDK_CUSTOMEVENT(std::string_view eventData);
void QUILLET_SDK_BIND_PHONE();
void QUILLET_SDK_LOGIN();
void QUILLET_SDK_EXIT();
void QUILLET_SDK_LOGOUT_CALL();
void QUILLET_SDK_PAY(std::string_view orderID, std::string_view payID, std::string_view typeStr, std::string_view cost,
    std::string_view rmbdiamond, std::string_view gain, std::string_view attach_data);
void QUILLET_SDK_UPDATE_ROLE(int updateType, std::string_view ts, std::string_view UserID, std::string_view Name,
    std::string_view Level, std::string_view VIPLevel, std::string_view BlockID, std::string_view serverName);
// another platform's services may stand here
inline void PLATFORM_SDK_LOGIN() { }
inline void PLATFORM_SDK_LOGOUT_CALL() { QUILLET_SDK_LOGOUT_CALL(); }
template <class... Args> void PLATFORM_SDK_PAY(const Args&...) { }

/// Runs `action` once the player lets the program read and write pictures.
void CHECK_PERMISSIONS(Callback<> action);
/// One picture, cut square.
void OpenImagePicker();

}
