/*
 * Keeps the recent logins as one JSON text in the preferences, under a single key. Nothing is
 * cached: Add reads the text, changes the list and writes it back at once. Read returns the list
 * ordered by loginTime; a text that isn't in the JSON form is taken for the older one, carried
 * over through Add and parsed again.
 */
#include "protocol/account/RecentLogin.h"

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/Numbers.h"
#include "engine/storage/Preferences.h"
#include "protocol/account/ServerList.h"
#include "util/LogManager.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>

namespace {

constexpr const char* kKey = "lastServerIp";
constexpr size_t kMost = 4;

/// Nothing for a text in another form.
std::optional<std::vector<RecentLoginBase>> Parse(const std::string& text)
{
    const nlohmann::json json = ReadJson<nlohmann::json>(text);
    if (!json.is_object() || !json.contains("list") || !json["list"].is_array()) {
        return std::nullopt;
    }
    std::vector<RecentLoginBase> list;
    for (const nlohmann::json& entry : json["list"]) {
        const auto number = [&](const char* name) {
            // An entry that isn't an object, a missing name and a value that isn't a whole number
            // all give 0, so one odd entry doesn't cost the whole list.
            const auto found = entry.is_object() ? entry.find(name) : entry.end();
            return found != entry.end() && found->is_number_integer() ? found->get<int64_t>() : 0;
        };
        list.push_back(
            { static_cast<int>(number("key")), static_cast<int>(number("login_platform_id")), number("loginTime") });
    }
    // Stable, so entries with equal ticks stay as stored, where Add has put the later one in
    // front.
    std::ranges::stable_sort(list, std::ranges::greater(), &RecentLoginBase::loginTime);
    return list;
}

void Write(const std::vector<RecentLoginBase>& list)
{
    nlohmann::ordered_json entries = nlohmann::ordered_json::array();
    for (const RecentLoginBase& entry : list) {
        entries.push_back({ { "key", entry.key }, { "login_platform_id", entry.login_platform_id },
            { "loginTime", entry.loginTime } });
    }
    Preferences::SetString(kKey, nlohmann::ordered_json { { "list", entries } }.dump());
}

/// "host:port,block;host:port,block"
void Convert(std::string_view text, const std::vector<ServerData>& servers)
{
    for (const std::string& entry : Text::Split(Text::Replace(text, " ", ""), ";", true)) {
        const std::vector<std::string> parts = Text::Split(entry, ",");
        const std::optional<int> number = parts.size() == 2 ? ParseNumber<int>(parts[1]) : std::nullopt;
        const auto server
            = std::ranges::find_if(servers, [&](const ServerData& each) { return number && each.ip == parts[0]; });
        if (server == servers.end()) {
            continue;
        }
        // A match above implies that the number was read, so it can be dereferenced. The older
        // text names the block_id, while the list is kept by the block's id.
        const auto block = std::ranges::find(server->blocks, *number, &BlockData::block_id);
        if (block != server->blocks.end()) {
            RecentLogin::Add(block->id, -1);
        }
    }
}

}

void RecentLogin::Add(int block, int platform)
{
    std::vector<RecentLoginBase> list = Parse(Preferences::GetString(kKey)).value_or(std::vector<RecentLoginBase>());
    std::erase_if(list, [=](const RecentLoginBase& entry) { return entry.key == block; });
    list.insert(list.begin(), { block, platform, DateTime::LocalNow().Ticks() });
    // A plain resize to kMost would pad a short list with empty entries; this way 2 entries stay 2
    // and 5 become 4.
    list.resize(std::min(list.size(), kMost));
    Write(list);
}

std::vector<RecentLoginBase> RecentLogin::Read(const std::vector<ServerData>& servers)
{
    const std::string text = Preferences::GetString(kKey);
    if (text.empty()) {
        return {};
    }
    if (const auto list = Parse(text)) {
        return *list;
    }
    LogManager::LogError("get recent login error");
    // Matters when no pair finds its block: Add then doesn't overwrite the old text, and the next
    // Read would end up here again.
    Forget();
    Convert(text, servers);
    return Parse(Preferences::GetString(kKey)).value_or(std::vector<RecentLoginBase>());
}

void RecentLogin::Forget() { Preferences::DeleteKey(kKey); }
