#pragma once

#include <string>

namespace GameDefines {

/// Where the installation came from.
enum class Channels : int { NONE = 0, AppStore = 1, GooglePlay = 2, _pondlet = 5, _sdk_quillet = 20 };

}

/// Version, channel and the paths on the content server.
namespace VersionInfo {

inline std::string GameID = "1000001";
inline std::string ChannelNameStr = "main";
inline std::string QuilletCurChannelID = "0";
inline int kMajorVersion = 1, kMinorVersion = 4, kModVersion = 2; // until the phone tells the package's
inline std::string kBuildVersion = "rq2";
inline std::string VersionCode;
inline std::string RemoteExcelTablesSVNVersion; // revision of the server's tables
inline std::string cdn_start_url; // root of the content server; from the setting "ContentAddress"
inline std::string APKCdnUrl;
inline constexpr std::string_view kResourcesServerAssetPath = "resources";
inline constexpr std::string_view kResourceServerAssetIdx = "asset.idx";
inline constexpr std::string_view kBulletinFileName = "bulletin.txt";
inline constexpr std::string_view kMajorVersionConfirm = "version.zip";
inline constexpr std::string_view kBulletinUpdate = "updatebulletin.txt";
inline constexpr std::string_view kServicebulletins = "servicebulletin.txt";
inline std::string GooglePlayDownloadUrl, AppleStoreDownloadUrl, ForceUpdateString, NextVersionString,
    DownloadUrlNormal; // from the version file
inline GameDefines::Channels java_to_accord_cannel = GameDefines::Channels::NONE; // what the host reported

/// "1.4.2rq2"
std::string GetGameVersion();
/// "major.minor.mod", or with a fourth part for the build. Any other text changes nothing.
void ReadVersion(std::string_view text, int& major, int& minor, int& mod, std::string& build);
std::string startUrl();
std::string kResourcesServerAddr();
inline const std::string& kForceUpdatePath() { return APKCdnUrl; }
std::string kBulletinChannelName();
std::string GetChannelID();
int CurChannel();
inline const std::string& GetChannelName() { return ChannelNameStr; }
std::string GetPlatformName();
/// What the phone and its store know the application by.
std::string PackageName();

}
