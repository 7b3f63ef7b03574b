/*
 * Builds the version text from the version, an optional code in brackets and up to two revisions.
 */
#include "screens/login/VersionLabel.h"

#include "app/GameDefines.h"
#include "app/VersionInfo.h"
#include "base/Format.h"
#include "util/Device.h"
#include "util/Language.h"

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
    // Stops at the first empty revision, so the tables' revision never appears without the other.
    // With APPLE_AUDIT set, only the revisions remain, as in ".12.34".
    for (const std::string& revision : { GameDefines::_svn_revision, VersionInfo::RemoteExcelTablesSVNVersion }) {
        if (revision.empty()) {
            break;
        }
        text += "." + revision;
    }
    return text;
}
