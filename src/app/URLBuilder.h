#pragma once

#include <string>
#include <string_view>

/// Addresses on the content server. All lie below one root, which depends on the build and its version.
namespace URLBuilder {

std::string URLFormat_Request(std::string_view page);
std::string URLFormat_GetFile(std::string_view file);
inline std::string URL_Bulletin(std::string_view name) { return URLFormat_Request(name); }
std::string URL_VerifyGameVersion();
std::string URL_AssetIDX();
inline std::string URL_RequestDownload(std::string_view file) { return URLFormat_GetFile(file); }

/// The address with a random query, so that no cache on the way answers for the server.
std::string URLAntiCacheRandomizer(std::string_view url);

}
