#include "app/WorldFolder.h"

#include "app/Options.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "util/text/FixedText.h"

#include <filesystem>
#include <span>
#include <stdexcept>

namespace {

const std::string kDevice = "/device";

/// What the client keeps of a player. The preferences come last: they tell that all is there.
constexpr const char* kOfClient[] = { "/device.key", "/device.key.copy", "/PrivateTalks", "/Replays", "/standin-photos",
    "/preferences.txt.old", "/preferences.txt" };
constexpr const char* kOfServer[] = { "/players.json", "/players.json.old" };

bool CopyOne(const std::string& from, const std::string& to)
{
    if (const std::optional<std::string> file = Files::Read(from)) {
        return Files::Write(to, *file);
    }
    std::error_code error;
    if (std::filesystem::exists(from, error)) {
        std::filesystem::copy(from, to, std::filesystem::copy_options::recursive, error);
    }
    return !error;
}

bool IsUsed(const std::string& device)
{
    return Files::Exists(device + "/preferences.txt") || Files::Exists(device + "/preferences.txt.old");
}

/// In place of what `to` has. An empty `from` has nothing.
void Copy(const std::string& from, const std::string& to, std::span<const char* const> names)
{
    for (const char* name : names) {
        std::error_code error;
        std::filesystem::remove_all(to + name, error);
        if (error || (!from.empty() && !CopyOne(from + name, to + name))) {
            throw std::runtime_error(Format(Util::FixedText("{0} 无法保存玩家数据"), to));
        }
    }
}

std::string OtherServer()
{
    const std::string server = Variables::GetText("ServerAddress");
    return server.empty() ? Variables::GetText("ContentAddress") : server;
}

}

WorldFolder::WorldFolder(const Options& options)
    : _home(Files::DataRoot())
    , _playsItself(options.PlaysItself())
{
    const std::string server = options.serve ? "" : OtherServer();
    _isElsewhere = !server.empty();
    const std::string world = _playsItself ? _home + "/walkthrough" // where it begins anew each time
        : _isElsewhere                     ? ChooseElsewhere(options, server)
                                           : ChooseOwn(options.serve.has_value());
    Files::SetDataRoot(world + kDevice);
    Preferences::Reload();
}

/// He belongs to the address, unless a folder is named beside it: then the server may move. For a server of the command
/// line the settings file's folder isn't meant.
std::string WorldFolder::ChooseElsewhere(const Options& options, const std::string& server)
{
    const auto isChosenNow = [&](std::string_view name) {
        return std::ranges::any_of(options.variables, [=](const auto& variable) { return variable.first == name; });
    };
    const bool isMeant = isChosenNow("save") || !(isChosenNow("ServerAddress") || isChosenNow("ContentAddress"));
    const std::string named = isMeant ? Variables::GetText("save") : "";
    _origin = _home + "/at-" + Text::Replace(server, "/", "_");
    return named.empty() ? _origin : named + "/elsewhere";
}

std::string WorldFolder::ChooseOwn(bool serves)
{
    const bool veteran = Variables::GetText("account") == "veteran";
    const std::string own = _home + (serves ? "/server" : "") + (veteran ? "/veterans" : "/players");
    std::string world = Variables::GetText("save", own);
    // What happens at another time would lie in the future of his own, and stop it until then.
    const bool travels = !Variables::GetText("clock").empty() && Variables::GetText("data").empty();
    _isPassing = world.empty() || (world == own && travels && !serves);
    if (_isPassing) {
        _origin = std::exchange(world, _home + "/trip");
    }
    Variables::Set("save", _isPassing && _origin.empty() ? "" : world);
    return world;
}

void WorldFolder::Enter()
{
    const std::string& device = Files::DataRoot();
    _lock.emplace(device);
    if (_isPassing) {
        Copy(_origin, _home + "/trip", kOfServer);
        Copy(_origin.empty() ? "" : _origin + kDevice, device, kOfClient);
    }
    const bool begins = !_playsItself && !IsUsed(device);
    const bool hasPlayedThere = begins && _isElsewhere && IsUsed(_origin + kDevice);
    if (begins) {
        Copy(hasPlayedThere ? _origin + kDevice : _home, device, kOfClient);
    }
    Preferences::Reload();
    if (begins && _isElsewhere && !hasPlayedThere) { // it may be another server's account
        Preferences::DeleteKey("passport_id");
        Preferences::DeleteKey("password");
        Preferences::Save();
    }
}
