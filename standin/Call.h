#pragma once

#include "standin/Realm.h"

#include <exception>

/// What the server says no with. The client takes 10000 as a failure of the network and shows nothing of the reply.
struct Refusal : std::exception {
    explicit Refusal(int status = 10000, std::string description = {})
        : status(status)
        , description(std::move(description))
    {
    }
    const char* what() const noexcept override { return "refused"; }

    int status;
    std::string description;
};

/// Refuses unless the condition holds. What was changed before stays changed: check first.
template <class T> void Require(const T& condition)
{
    if (!condition) {
        throw Refusal();
    }
}

/// What a look-up found; refuses when there is nothing.
template <class T> T& Need(Maybe<T> found)
{
    Require(found);
    return *found;
}

/// What the server knows of one connection.
struct Connection {
    int client = 0;
    std::string address {}; // the server's own
    bool trusted = false; // its client is in this program
    Player* player = nullptr;
    int accountsMade = 0;
};

/// One request, and what answering it may take.
class Call {
public:
    using Fields = Dict<std::string, std::string>;

    static constexpr size_t kLongestText = 16 << 10;

    Call(int action, Fields fields, Realm& realm, Connection& connection)
        : action(action)
        , realm(realm)
        , connection(connection)
        , _fields(std::move(fields))
    {
    }

    /// A field of the request; 0 or empty when it is missing.
    int Int(std::string_view name) const { return NumberOr(_fields.Get(name)); }
    int64_t Long(std::string_view name) const { return NumberOr<int64_t>(_fields.Get(name)); }
    /// Refuses one of more than `longest` bytes.
    std::string Text(std::string_view name, size_t longest = kLongestText) const;
    /// A value of a service request, counted from 1; the first is the function code.
    int Value(int number) const { return Int("v_" + std::to_string(number)); }
    std::string TextValue(int number) const { return Text("v_" + std::to_string(number)); }

    /// Who asks. Refuses when nobody is logged in on the connection.
    Player& Who() const { return Need<Player>(connection.player); }
    /// Makes this connection the one that he plays on.
    void LogIn(Player& player);
    /// The one that the request came on.
    Line OnLine() const;

    /// To who asks, on the same line: before the reply, or after it.
    void Push(int actionId, const ActionParam& values) const;
    void PushAfter(int actionId, ActionParam values);

    const int action;
    Realm& realm;
    Connection& connection;
    std::vector<Realm::Push> afterReply;

private:
    Fields _fields;
};
