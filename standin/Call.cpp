/*
 * Reads a request's fields, ties its connection to a player and queues messages for its client.
 */
#include "standin/Call.h"

std::string Call::Text(std::string_view name, size_t longest) const
{
    std::string text = _fields.Get(name);
    Require(text.size() <= longest);
    return text;
}

void Call::LogIn(Player& player)
{
    if (Player* former = connection.player) {
        // The former player must let go of this client before the new one takes it. When both are
        // the same player, the line below sets his game client again.
        for (int* client : { &former->gameClient, &former->battleClient }) {
            if (*client == connection.client) {
                *client = Player::kNoClient;
            }
        }
    }
    connection.player = &player;
    player.gameClient = connection.client;
}

// Anything but his battle client counts as the game line.
Line Call::OnLine() const { return Who().battleClient == connection.client ? Line::Battle : Line::Game; }

void Call::Push(int actionId, const ActionParam& values) const
{
    realm.outbox.push_back({ connection.client, actionId, values });
}

void Call::PushAfter(int actionId, ActionParam values)
{
    afterReply.push_back({ connection.client, actionId, std::move(values) });
}
