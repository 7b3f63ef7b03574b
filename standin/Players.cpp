/*
 * Keeps the accounts in a map by id, loads them from players.json at the start and writes them
 * back after changes. Lookups by passport, session, id or client run through all players by way of
 * `Find`. Passwords are kept only as a salt and a derived hash. `Save` holds back writes that
 * follow too soon, and the destructor forces the last one. With an empty folder everything stays
 * in memory.
 */
#include "standin/Players.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "protocol/FieldCodec.h"
#include "standin/account/NewPlayer.h"

#include <chrono>
#include <nlohmann/json.hpp>
#include <openssl/evp.h>

namespace {

constexpr int kFirstId = 1001;

// A steady clock, so setting the system time neither delays nor hastens a save. Its values mean
// nothing in another run.
double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

std::string HashOf(std::string_view password, std::string_view salt)
{
    // The rounds, the digest size and SHA-256 are part of what is stored: after a change to one of
    // them, existing hashes no longer match.
    constexpr int kRounds = 20'000;
    std::array<uint8_t, 32> digest {};
    const ByteView seed = AsBytes(salt);
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), seed.data(), static_cast<int>(seed.size()),
        kRounds, EVP_sha256(), static_cast<int>(digest.size()), digest.data());
    return Text::ToHex(digest);
}

nlohmann::json ToJson(const ActionParam& values)
{
    nlohmann::json json = nlohmann::json::object();
    for (const ActionParam::Row& row : values.ToArray()) {
        const std::string name(row.name.Text());
        if (const auto* text = std::get_if<std::string>(&row.value)) {
            json[name] = *text;
        } else if (const auto* list = std::get_if<ActionParam::List>(&row.value)) {
            json[name] = nlohmann::json::array();
            for (const ActionParam& entry : *list) {
                json[name].push_back(ToJson(entry));
            }
        } else {
            // Kept for float and double alone; the other kinds are replaced by an exact int64_t
            // below.
            json[name] = FieldCodec::ToNumber<double>(&row.value);
            if (!std::holds_alternative<float>(row.value) && !std::holds_alternative<double>(row.value)) {
                json[name] = FieldCodec::ToNumber<int64_t>(&row.value);
            }
        }
    }
    return json;
}

// The reverse of `ToJson`, calling itself for the records of a list. Narrower numbers return as
// int64_t or double, so readers should convert, as `NumberOf` does.
ActionParam FromJson(const nlohmann::json& json)
{
    ActionParam values;
    for (const auto& [name, value] : json.items()) {
        if (value.is_string()) {
            values.Set(name, value.get<std::string>());
        } else if (value.is_array()) {
            ActionParam::List list;
            for (const auto& entry : value) {
                list.push_back(FromJson(entry));
            }
            values.Set(name, std::move(list));
        } else if (value.is_number_integer()) {
            values.Set(name, value.get<int64_t>());
        } else if (value.is_number()) {
            values.Set(name, value.get<double>());
        }
    }
    return values;
}

}

std::string RandomText(size_t length)
{
    constexpr std::string_view kLetters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ-_";
    std::string text;
    for (const uint8_t byte : Cipher::Random(length)) {
        // There are 64 letters and 256 is 4 * 64, so each letter stands for four byte values and
        // all are equally likely. Another number of letters could favour the first ones.
        text += kLetters[byte % kLetters.size()];
    }
    return text;
}

int NumberOf(const ActionParam& record, std::string_view name) { return FieldCodec::ToNumber<int>(record.Find(name)); }

int64_t Player::Number(std::string_view name) const { return FieldCodec::ToNumber<int64_t>(values.Find(name)); }

int64_t Player::Add(std::string_view name, int64_t change)
{
    const int64_t total = std::max<int64_t>(Number(name) + change, 0);
    Set(name, total);
    return total;
}

Players::Players(std::string folder)
    : _folder(std::move(folder))
{
    if (!_folder.empty() && !Guarded("The saved players", [this] { Load(); })) {
        // Throwing here also protects the file: the destructor does not run for an object whose
        // constructor failed, so no partly loaded set is written over it.
        throw std::runtime_error(Format("{0}/players.json is damaged", _folder));
    }
}

Players::~Players()
{
    // `true` skips the waiting time, or the changes of the last second could be lost.
    Guarded("The saved players", [this] { Save(true); });
}

template <class F> Player* Players::Find(F&& isHe)
{
    const auto found
        = std::find_if(_players.begin(), _players.end(), [&](const auto& entry) { return isHe(entry.second); });
    // Points into the map, whose entries stay in place when others are added.
    return found == _players.end() ? nullptr : &found->second;
}

Player* Players::ByPassport(std::string_view passport)
{
    return Find([&](const Player& player) { return player.passport == passport; });
}

Player* Players::BySession(std::string_view session)
{
    // Loaded players have no session yet, so an empty one would find the first of them.
    return session.empty() ? nullptr : Find([&](const Player& player) { return player.session == session; });
}

Player* Players::ById(int id)
{
    return Find([&](const Player& player) { return player.id == id; });
}

Player* Players::ByClient(int client)
{
    return Find([&](const Player& player) { return player.client == client; });
}

Player& Players::Make(std::string_view passport)
{
    // The map is sorted, so its last key is the highest: after 1001 and 1005 comes 1006, and gaps
    // are not filled.
    const int id = _players.empty() ? kFirstId : _players.rbegin()->first + 1;
    Player& player = _players[id];
    player.id = id;
    player.passport = passport;
    player.values = NewPlayer(id);
    Changed();
    return player;
}

void Players::SetPassword(Player& player, std::string_view password)
{
    constexpr size_t kSalt = 16;
    // A new salt each time gives equal passwords different hashes. It must be set before the hash
    // is derived from it.
    player.salt = RandomText(kSalt);
    player.hash = HashOf(password, player.salt);
}

bool Players::CheckPassword(const Player& player, std::string_view password)
{
    // An account without a password has an empty hash and refuses every login, even one with an
    // empty password.
    return !player.hash.empty() && HashOf(password, player.salt) == player.hash;
}

void Players::Load()
{
    // When there is no file to read, the empty array gives a start without players.
    const auto saved = nlohmann::json::parse(Files::Read(_folder + "/players.json").value_or("[]"));
    for (const auto& entry : saved) {
        // Filled completely before it enters the map; `at` throws on a missing key, which ends the
        // load.
        Player player;
        player.id = entry.at("id");
        player.passport = entry.at("passport");
        player.salt = entry.at("salt");
        player.hash = entry.at("hash");
        player.values = FromJson(entry.at("values"));
        _players[player.id] = std::move(player);
    }
}

void Players::Save(bool now)
{
    // Cheap to call often: it returns at once if nothing has changed or the last write was less
    // than a second ago. `now` lifts only the waiting time.
    if (_folder.empty() || !_changed || (!now && Now() < _nextSave)) {
        return;
    }
    auto saved = nlohmann::json::array();
    for (const auto& [id, player] : _players) {
        saved.push_back({ { "id", id }, { "passport", player.passport }, { "salt", player.salt },
            { "hash", player.hash }, { "values", ToJson(player.values) } });
    }
    // The `replace` handler keeps one text with broken UTF-8 from making `dump` throw and stopping
    // the save for everybody.
    if (!Files::Write(_folder + "/players.json", saved.dump(1, ' ', false, nlohmann::json::error_handler_t::replace))) {
        Log::Warning("The players can't be saved in {0}", _folder);
    }
    _changed = false;
    // After a save at 10.0, unforced calls do nothing until 11.0; a change in between stays marked
    // and goes out with a later call.
    _nextSave = Now() + 1;
}
