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

}

/// Addresses of a code package and its digests, below a root of their own. The game itself loads no code.
namespace UrlBuilder {

std::string URLFormat_RequestDll();
std::string URLFormat_RequestDllIdx();

}
