/*
 * Keeps a realm as one JSON file, with the save before it under a second name. Load founds a new
 * realm or reads the newest file that can be read. Save turns the shared states and the touched
 * players into text, compares that with the texts it holds in memory, and writes the whole file
 * when one differs or the last write failed.
 */
#include "standin/SaveFile.h"

#include "engine/storage/Files.h"
#include "standin/Realm.h"
#include "util/text/FixedText.h"

#include <filesystem>
#include <nlohmann/json.hpp>

namespace {

/// True when that changes the text.
bool Renew(std::string& text, const nlohmann::json& json)
{
    // Invalid UTF-8 is replaced, because dump throws on it by default and one bad name would stop
    // the save.
    const std::string former = std::exchange(text, json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace));
    return former != text;
}

}

SaveFile::SaveFile(std::string folder)
    : _folder(std::move(folder))
{
    if (!_folder.empty()) {
        _lock.emplace(_folder);
    }
}

void SaveFile::Load(Realm& realm)
{
    // A new realm needs both files to be absent. If just the newest is missing, that counts as
    // damage and the former one is read.
    if (_folder.empty() || (!Files::Exists(Path()) && !Files::Exists(FormerPath()))) {
        realm.Found();
    } else if (!Files::Exists(Path()) || !TryRead(Path(), realm)) {
        // Stays set after a good reading of the former file, so that the next Save doesn't put the
        // damaged one in its place.
        _damaged = true;
        if (!TryRead(FormerPath(), realm)) {
            throw std::runtime_error(Format(Util::FixedText("{0} 已损坏"), Path()));
        }
        Log::Warning("{0} is missing or damaged; the one before it is used", Path());
    }
}

bool SaveFile::TryRead(const std::string& path, Realm& realm)
{
    // A try that failed halfway may have left players and states behind.
    realm._players.clear();
    realm._states = {};
    // An unreadable file becomes empty text, which the parser refuses like a damaged one.
    return Guarded("The saved players", [&] { Read(Files::Read(path).value_or(""), realm); });
}

void SaveFile::Read(const std::string& text, Realm& realm)
{
    auto saved = nlohmann::json::parse(text);
    if (saved.is_array()) { // from before there was more than accounts
        realm.Found();
    } else {
        realm._states.Read(saved.at("realm"));
    }
    for (auto& entry : saved.is_array() ? saved : saved.at("players")) {
        Player& player = realm.Make(entry.at("id"));
        player.passport = entry.at("passport");
        player.salt = entry.at("salt");
        player.hash = entry.at("hash");
        player.SetAll(Keeper::FromJson(entry.at("values")));
        player._states.Read(entry["states"]);
    }
}

bool SaveFile::Save(Realm& realm)
{
    if (_folder.empty()) {
        return true;
    }
    _behind |= Renew(_shared, realm._states.Write());
    for (auto& [id, player] : realm._players) {
        if (std::exchange(player._touched, false)) {
            // The operator |= doesn't short-circuit: the text is renewed even when `_behind` is
            // already true.
            _behind |= Renew(_players[id],
                { { "id", id }, { "passport", player.passport }, { "salt", player.salt }, { "hash", player.hash },
                    { "values", Keeper::ToJson(player.Values()) }, { "states", player._states.Write() } });
        }
    }
    if (_behind) {
        std::string text = "{\"realm\":" + _shared + ",\"players\":[";
        for (const auto& [id, player] : _players) {
            text += id == _players.begin()->first ? "\n" : ",\n";
            text += player;
        }
        // Must come before the write, while the path still names the last save.
        KeepFormer();
        _behind = !Files::Write(Path(), text + "\n]}\n");
        _damaged &= _behind;
    }
    return !_behind;
}

/// A second name for the file whose place the next one takes: nothing is copied, and there is a former one all the
/// time.
void SaveFile::KeepFormer() const
{
    if (!_damaged) {
        // create_hard_link refuses a name that exists, hence a third name, which rename then puts
        // over the former one in a single step.
        const std::string next = FormerPath() + ".next";
        std::error_code ignored;
        std::filesystem::remove(next, ignored);
        std::filesystem::create_hard_link(Path(), next, ignored);
        std::filesystem::rename(next, FormerPath(), ignored);
    }
}
