#pragma once

#include "protocol/ActionParam.h"

#include <map>
#include <string>
#include <string_view>

/// A number in one of the records of a player's lists; 0 when it is missing.
int NumberOf(const ActionParam& record, std::string_view name);

/// One player of the stand-in. What the login snapshot tells of him stands here under the snapshot's names; answers
/// keep further values of their own beside them.
class Player {
public:
    int id = 0;
    std::string passport; // the account's name
    std::string salt, hash; // of the password
    std::string session; // of the last login; empty until then
    int client = -1; // the connection that he plays on now

    int64_t Number(std::string_view name) const;
    std::string Text(std::string_view name) const { return values.Get<std::string>(name); }
    const ActionParam::List& List(std::string_view name) const { return values.GetList(name); }
    template <class T> void Set(std::string_view name, T value) { values.Set(std::string(name), std::move(value)); }
    /// Never below 0. Returns the new total.
    int64_t Add(std::string_view name, int64_t change);

    ActionParam values;
};

/// All players, for as long as the server runs, or in a file.
class Players {
public:
    /// Reads and keeps them in a folder; none when it is empty. Throws for a damaged file, which would else be
    /// written over.
    explicit Players(std::string folder);
    ~Players();

    Player* ByPassport(std::string_view passport);
    Player* BySession(std::string_view session);
    Player* ById(int id);
    Player* ByClient(int client);
    Player& Make(std::string_view passport);

    static void SetPassword(Player& player, std::string_view password);
    static bool CheckPassword(const Player& player, std::string_view password);

    /// Writes them when something may have changed, at most once a second.
    void Save(bool now = false);
    void Changed() { _changed = true; }

private:
    template <class F> Player* Find(F&& isHe);
    void Load();

    std::string _folder;
    std::map<int, Player> _players;
    bool _changed = false;
    double _nextSave = 0;
};

/// Letters and digits that nobody can foresee.
std::string RandomText(size_t length);
