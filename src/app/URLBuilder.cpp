/*
 * Joins page and file names to the content server's root; every address goes through
 * URLFormat_Request.
 */
#include "app/URLBuilder.h"

#include "app/VersionInfo.h"
#include "util/Random.h"

namespace URLBuilder {

std::string URLFormat_Request(std::string_view page)
{
    const std::string root = VersionInfo::kResourcesServerAddr();
    return Format(Text::Contains(root, "://") ? "{0}/{1}" : "http://{0}/{1}", root, page);
}

std::string URLFormat_GetFile(std::string_view file)
{
    return URLFormat_Request(Format("{0}/{1}", VersionInfo::kResourcesServerAssetPath, file));
}

std::string URL_VerifyGameVersion() { return URLFormat_Request(VersionInfo::kMajorVersionConfirm); }
std::string URL_AssetIDX() { return URLFormat_Request(VersionInfo::kResourceServerAssetIdx); }

std::string URLAntiCacheRandomizer(std::string_view url)
{
    // Each has seven digits, so the query's value has fourteen.
    const auto number = [] { return Util::RandomRange(1'000'000, 8'000'000); };
    return Format("{0}?p={1}{2}", url, number(), number());
}

}
