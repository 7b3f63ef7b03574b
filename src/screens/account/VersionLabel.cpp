/*
 * Builds one line from the game version, an optional version code in brackets and up to two
 * revisions, each after a dot. With APPLE_AUDIT set, only the revisions can appear.
 */
#include "screens/account/VersionLabel.h"

#include "base/Format.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "util/Device.h"
#include "util/text/Language.h"

std::string VersionLabel()
{
    constexpr int kVersion = 20410;
    std::string text;
    if (!GameDefines::APPLE_AUDIT) {
        text = Format(Util::GetLanguageStr(kVersion), Util::GetGameVersion());
        if (!VersionInfo::VersionCode.empty()) {
            text += "(" + VersionInfo::VersionCode + ")";
        }
    }
    for (const std::string& revision : { GameDefines::_svn_revision, VersionInfo::RemoteExcelTablesSVNVersion }) {
        // An empty first revision ends the list, so the second is not shown in its place.
        if (revision.empty()) {
            break;
        }
        text += "." + revision;
    }
    return text;
}
