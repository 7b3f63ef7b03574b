/*
 * Joins the responder, the courier and the frame server: a frame goes to the responder, and its
 * messages pass through the courier and are sealed as they leave. The tick goes through Send too,
 * even with nothing new, which is what brings held messages out in time.
 */
#include "standin/GameServer.h"

GameServer::GameServer(Responder::Settings settings, uint16_t port)
    : _responder(std::move(settings))
    , _server({ .onFrame = [this](int client, ByteView frame) { OnFrame(client, frame); },
                  .onClosed = [this](int client) { _responder.OnClosed(client); },
                  .onTick = [this] { Send(_responder.Step()); } },
          port)
{
}

void GameServer::Run(const std::function<void(Responder&)>& work)
{
    _server.Run([&] {
        work(_responder);
        Send(_responder.Step());
    });
}

void GameServer::Deliver(Delivery delivery)
{
    // In the server's turn, because its thread uses the courier too.
    _server.Run([&] { _courier.Deliver(delivery); });
}

void GameServer::Drop(int client)
{
    _server.Run([&] { _server.Drop(client); });
}

void GameServer::OnFrame(int client, ByteView frame)
{
    // No result isn't the same as an empty list: it ends the connection.
    if (auto messages = _responder.Answer(client, frame, Address())) {
        Send(std::move(*messages));
    } else {
        _server.Drop(client);
    }
}

void GameServer::Send(Responder::Messages messages)
{
    for (const Responder::Outgoing& message : _courier.Carry(std::move(messages))) {
        _server.Send(message.client, _responder.Seal(message));
    }
}
