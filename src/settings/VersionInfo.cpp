/*
 * Builds the version text, the content-server address and the channel and platform ids from the
 * shared variables of the header. Nothing is cached, so a change to those variables shows in the
 * next call. The address joins `startUrl()`, the version and `GameID`, while the ids depend on the
 * build flags in `GameDefines`.
 */
#include "settings/VersionInfo.h"

#include "core/player/PlayerProfile.h"
#include "engine/storage/Variables.h"
#include "settings/GameDefines.h"

namespace VersionInfo {

void ReadVersion(std::string_view text, int& major, int& minor, int& mod, std::string& build)
{
    const std::vector<std::string> parts = Text::Split(text, ".");
    if (parts.size() != 3 && parts.size() != 4) {
        return;
    }
    for (size_t i = 0; int* const number : { &major, &minor, &mod }) {
        const auto part = ParseNumber<int>(parts[i++]);
        if (!part) {
            return;
        }
        *number = *part;
    }
    // "1.4.2" leaves the caller's build as it was; "1.4.2.rq3" replaces it with "rq3".
    build = parts.size() == 4 ? parts[3] : build;
}

std::string startUrl()
{
#ifdef __APPLE__
    return cdn_start_url + "/tiv_vel_path_mobile_ios_majia";
#else
    return cdn_start_url + "/tiv_vel_path_mobile_android_majia";
#endif
}

std::string GetGameVersion()
{
    return Format("{0}.{1}.{2}{3}", kMajorVersion, kMinorVersion, kModVersion, kBuildVersion);
}

// With the header's defaults the root is followed directly by "1.4.2rq2_1000001".
std::string kResourcesServerAddr() { return Format("{0}{1}_{2}", startUrl(), GetGameVersion(), GameID); }

std::string kBulletinChannelName() { return ChannelNameStr + "bulletin.txt"; }

std::string GetChannelID() { return GameDefines::USING_QUILLET_ONE_SDK ? QuilletCurChannelID : ToText(CurChannel()); }

int CurChannel()
{
    using GameDefines::Channels;
    // A channel reported by the host wins; the build flags decide only while it is `NONE`. With
    // neither flag set the result is 5.
    Channels channel = java_to_accord_cannel;
    if (channel == Channels::NONE) {
        channel = GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY ? Channels::GooglePlay
            : GameDefines::USING_QUILLET_ONE_SDK          ? Channels::_sdk_quillet
                                                          : Channels::_pondlet;
    }
    return static_cast<int>(channel);
}

std::string PackageName() { return Variables::GetText("package_name", "game.hangingduel"); }

std::string GetPlatformName()
{
    // The store flag is tested first, so it wins when the SDK flag is set too.
    if (GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY) {
        return GameID + PlayerProfile::Instance().Country;
    }
    return GameDefines::USING_QUILLET_ONE_SDK ? GameID + QuilletCurChannelID : GameID;
}

}
