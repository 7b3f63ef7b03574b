/*
 * Builds service addresses from settings, sends requests and picks single values out of JSON
 * replies. An empty string stands for failure throughout, so callers test for it before going on.
 */
#include "services/OutsideService.h"

#include "base/Json.h"
#include "base/Log.h"
#include "engine/storage/Variables.h"
#include "engine/web/WebRequest.h"

#include <nlohmann/json.hpp>

namespace OutsideService {

std::string Address(std::string_view setting, std::string_view page)
{
    const std::string root = Variables::GetText(setting);
    if (root.empty()) {
        return {};
    }
    // What precedes an '@' in an address is login data and the real host follows it, so a local
    // beginning proves nothing then.
    const bool onThisMachine = root.starts_with("http://127.0.0.1:") && root.find('@') == std::string::npos;
    if (!root.starts_with("https://") && !onThisMachine) {
        Log::Warning("The setting {0} has to begin with https://", setting);
        return {};
    }
    return root + (page.empty() || root.ends_with('/') ? "" : "/") + std::string(page);
}

Ref<WebRequest> Get(std::string_view url, size_t maxSize)
{
    return WebRequest::Send({ .url = std::string(url), .timeout = kTimeout, .maxSize = maxSize });
}

bool Succeeded(const WebRequest& request) { return request.Status() / 100 == 2; }

std::string TextAt(const WebRequest& request, const char* pointer)
{
    const auto reply = ReadJson<nlohmann::json>(request.Text());
    // A pointer that is neither empty nor begins with "/" makes this constructor throw.
    const nlohmann::json::json_pointer place(pointer);
    if (!Succeeded(request) || !reply.contains(place)) {
        return {};
    }
    const nlohmann::json& value = reply[place];
    // Strings come without quotes and the number 3 as "3"; objects, lists, booleans and null give
    // an empty text.
    return value.is_string() ? value.get<std::string>() : value.is_number() ? value.dump() : "";
}

}
