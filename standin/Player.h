#pragma once

#include "standin/Deeds.h"
#include "standin/Keeper.h"

class Realm;

/// A number in one of the records of a player's lists; 0 when it is missing.
int NumberOf(const ActionParam& record, std::string_view name);

/// A client has one connection for the game and, during a duel, a second one.
enum class Line { Game, Battle };

/// One player of the stand-in, real or invented. He stays at his address for as long as the realm lasts.
class Player {
public:
    static constexpr int kNoClient = -1;

    Player(Realm& realm, int id)
        : realm(realm)
        , id(id)
    {
    }
    /// The same player in another realm.
    Player(Realm& realm, const Player& other)
        : realm(realm)
        , id(other.id)
        , passport(other.passport)
        , salt(other.salt)
        , hash(other.hash)
        , _values(other._values)
        , _states(other._states)
    {
    }
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    // Values by name. Those that have the name of a field of the login snapshot go out with it.
    int64_t Number(std::string_view name) const;
    int Int(std::string_view name) const { return static_cast<int>(Number(name)); }
    std::string Text(std::string_view name) const;
    const ActionParam::List& List(std::string_view name) const;
    template <class T> void Set(std::string_view name, T value)
    {
        Edit(name) = ActionParam::Row("", std::move(value)).value;
    }
    void SetAll(const ActionParam& values);
    /// Never below 0. Returns the new total.
    int64_t Add(std::string_view name, int64_t change);
    /// A list, to be changed in place.
    ActionParam::List& Records(std::string_view name);
    /// The record of a list whose `key` is `value`.
    Maybe<ActionParam> Record(std::string_view list, std::string_view key, int value);
    ActionParam Values() const;

    /// A family's own saved struct; see `Keeper`.
    template <class T> T& State()
    {
        _touched = true;
        return _states.Get<T>();
    }
    template <class T> const T& State() const { return _states.Get<T>(); }

    std::string Name() const { return Text("player_name"); }
    std::string Icon() const { return Text("palyer_icon"); }
    int Frame() const { return Int("head_frame_id"); }
    int Level() const { return Int("level"); }
    /// As his client last told it; "maxPower" is the most that he ever had.
    int Power() const { return Int("power") > 0 ? Int("power") : Int("maxPower"); }
    int GuildId() const { return Int("guildId"); }
    /// The one in use, as the client writes it.
    std::string Formation() const;
    /// 1 on the day of his registration.
    int DayOfLife() const;
    bool IsInvented() const { return passport.empty(); }
    bool IsOnline() const { return gameClient != kNoClient; }

    /// Goes out at once, and so before the reply to the request at hand. Nothing happens while that line is closed.
    void Push(int actionId, const ActionParam& values, Line line = Line::Game) const;

    /// Counts a deed and tells all who listen.
    void Did(Deed deed, int times = 1, int subject = 0);
    int64_t Total(Deed deed) const;
    int64_t TotalToday(Deed deed) const;

    Realm& realm;
    const int id;
    std::string passport; // the account's name
    std::string salt, hash; // of the password
    std::string session; // of the last login; empty until then
    int gameClient = kNoClient, battleClient = kNoClient;

private:
    friend class Realm;
    friend class SaveFile;

    const ActionParam::Value* Find(std::string_view name) const;
    ActionParam::Value& Edit(std::string_view name);

    std::map<std::string, ActionParam::Value, std::less<>> _values;
    States _states;
    bool _touched = true; // since he was last saved
};
