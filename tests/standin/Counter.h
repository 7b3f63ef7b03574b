#pragma once

#include "standin/Responder.h"

/// The stand-in's answers without a client and without sockets: requests go in as fields.
class Counter {
public:
    explicit Counter(Responder::Settings settings = { .cipherKey = "" })
        : server(std::move(settings))
    {
    }
    ~Counter() { ServerTime::SetLead({}); }

    /// False when it was refused or left unanswered.
    bool Ask(int client, int action, Call::Fields fields = {})
    {
        fields.Set("actionId", ToText(action));
        fields.Set("MsgId", "1");
        if (!fields.Contains("Uid")) {
            NameSession(client, fields);
        }
        sent = server.Answer(client, fields, "here");
        return std::ranges::any_of(
            sent, [](const auto& message) { return message.head.MsgId == 1 && message.head.StatusCode == 0; });
    }
    /// A guest who is online on that connection.
    Player& Guest(int client)
    {
        const std::string device = Format("GUE{0}", client);
        Ask(client, 10001, { { "device_id", device } });
        return *server.GetRealm().FindByPassport(device);
    }
    /// The actions that the last request sent to a connection, in order.
    std::vector<int> SentTo(int client) const
    {
        std::vector<int> actions;
        for (const Responder::Outgoing& message : sent) {
            if (message.client == client) {
                actions.push_back(message.head.ActionId);
            }
        }
        return actions;
    }

    Responder server;
    Responder::Messages sent;

private:
    /// As his client would: of the session that the fields name, or else of who plays on that connection.
    void NameSession(int client, Call::Fields& fields)
    {
        const std::string session = fields.Get("Sid");
        for (const Player& each : server.GetRealm().Players()) {
            if (session.empty() ? each.gameClient == client || each.battleClient == client : each.session == session) {
                fields.Set("Uid", ToText(each.id));
                fields.Set("Sid", each.session);
            }
        }
    }
};
