/*
 * Joins server roots and page names into addresses. Content addresses all pass through
 * `URLFormat_Request`, with files placed below the asset path first; the code package has its own
 * root, read from a variable.
 */
#include "services/URLBuilder.h"

#include "app/ILRSDKHandler.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "settings/VersionInfo.h"

namespace URLBuilder {

std::string URLFormat_Request(std::string_view page)
{
    const std::string root = VersionInfo::kResourcesServerAddr();
    // A root that already names its scheme is kept as it is; otherwise http is put before it.
    return Format(Text::Contains(root, "://") ? "{0}/{1}" : "http://{0}/{1}", root, page);
}

std::string URLFormat_GetFile(std::string_view file)
{
    return URLFormat_Request(Format("{0}/{1}", VersionInfo::kResourcesServerAssetPath, file));
}

std::string URL_VerifyGameVersion() { return URLFormat_Request(VersionInfo::kMajorVersionConfirm); }
std::string URL_AssetIDX() { return URLFormat_Request(VersionInfo::kResourceServerAssetIdx); }

}

namespace {

/// Developers may name another root on their device.
std::string BelowCodeRoot(std::string_view file)
{
    const std::string urlroot = Variables::GetText("CodeAddress");
    // The stored preference counts only with `USE_GM`, and falls back to the variable's root.
    return Format(
        "http://{0}/{1}", ILRSDKHandler::USE_GM ? Preferences::GetString("qogmcmd_dllurl", urlroot) : urlroot, file);
}

}

std::string UrlBuilder::URLFormat_RequestDll() { return BelowCodeRoot("dll/HotFix_Project.dll"); }
std::string UrlBuilder::URLFormat_RequestDllIdx() { return BelowCodeRoot("dll/dllmd5.idx"); }
