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
constexpr const char *kPlayers = "/players.json", *kPictures = "/standin-photos";

/// What the client keeps of a player. The preferences come last: they tell that all is there.
constexpr const char* kOfClient[] = { "/device.key", "/device.key.copy", "/PrivateTalks", "/Replays", kPictures,
    "/preferences.txt.old", "/preferences.txt" };
constexpr const char* kOfServer[] = { kPlayers, "/players.json.old" };
constexpr const char* kOfGuest[] = { "/device.key", "/device.key.copy" };

/// What leads a guest back to his player, among the preferences.
bool IsOfGuest(std::string_view key) { return key.starts_with("guest_") || key == "TADistinctID"; }

/// How the player has set up the game, whatever world he is in.
using Choices = std::vector<std::pair<const char*, int>>;
Choices StoredChoices()
{
    Choices choices;
    for (const char* key : { "language", "MUSIC_ENABLE", "SOUND_ENABLE", "BGM Enable", "SFX Enable", "FRAME_MODE",
             "user_privacy_agreed" }) {
        if (Preferences::HasKey(key)) {
            choices.emplace_back(key, Preferences::GetInt(key));
        }
    }
    return choices;
}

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

void ReadPreferences(const std::string& device)
{
    Files::SetDataRoot(device);
    Preferences::Reload();
}

[[noreturn]] void RefuseToKeep(const std::string& folder)
{
    throw std::runtime_error(Format(Util::FixedText("{0} 无法保存玩家数据"), folder));
}

/// In place of what `to` has. An empty `from` has nothing.
void Copy(const std::string& from, const std::string& to, std::span<const char* const> names)
{
    for (const char* name : names) {
        std::error_code error;
        std::filesystem::remove_all(to + name, error);
        if (error || (!from.empty() && !CopyOne(from + name, to + name))) {
            RefuseToKeep(to);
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
    , _serves(options.serve.has_value())
{
    const std::string server = _serves ? "" : OtherServer();
    _isElsewhere = !server.empty();
    _world = _playsItself ? _home + "/walkthrough" // where it begins anew each time
        : _isElsewhere    ? ChooseElsewhere(options, server)
                          : ChooseOwn();
    ReadPreferences(_world + kDevice);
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

std::string WorldFolder::ChooseOwn()
{
    const bool veteran = Variables::GetText("account") == "veteran";
    const std::string own = _home + (_serves ? "/server" : "") + (veteran ? "/veterans" : "/players");
    std::string world = Variables::GetText("save", own);
    // What happens at another time would lie in the future of his own, and stop it until then.
    const bool travels = !Variables::GetText("clock").empty() && Variables::GetText("data").empty();
    _isPassing = world.empty() || (world == own && travels && !_serves);
    if (_isPassing) {
        _origin = std::exchange(world, _home + "/trip");
    }
    Variables::Set("save", _isPassing && _origin.empty() ? "" : world);
    return world;
}

void WorldFolder::Enter()
{
    const std::string device = Files::DataRoot();
    _lock.emplace(device);
    if (_isPassing) {
        Copy(_origin, _home + "/trip", kOfServer);
        Copy(_origin.empty() ? "" : _origin + kDevice, device, kOfClient);
    }
    if (_serves) { // earlier versions kept its pictures beside its worlds
        std::error_code ignored;
        std::filesystem::rename(_home + "/server" + kPictures, device + kPictures, ignored);
    } else if (!_playsItself && !IsUsed(device)) {
        Begin(device);
    }
    ReadPreferences(device);
}

/// Where he has played before, he finds all that is his; anywhere else the game as he has set it up.
void WorldFolder::Begin(const std::string& device) const
{
    const std::string own = _home + "/players" + kDevice, former = _isElsewhere ? _origin + kDevice : _home;
    const bool hasPlayed = IsUsed(former) && (_isElsewhere || Files::Exists(_world + kPlayers));
    ReadPreferences(IsUsed(own) ? own : _home);
    const Choices choices = StoredChoices();
    if (hasPlayed) {
        Copy(former, device, kOfClient);
        ReadPreferences(device);
    } else {
        ReadPreferences(_home);
        Preferences::DeleteBut([&](std::string_view key) { return _isElsewhere && IsOfGuest(key); });
        Copy(_isElsewhere ? _home : "", device, kOfGuest);
    }
    for (const auto& [key, value] : choices) {
        Preferences::SetInt(key, value);
    }
    Files::SetDataRoot(device); // they are written there
    if (!Preferences::Save()) {
        RefuseToKeep(device);
    }
}
