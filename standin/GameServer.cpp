#include "standin/GameServer.h"

GameServer::GameServer(Responder::Settings settings, uint16_t port)
    : _responder(std::move(settings))
    , _server({ .onFrame = [this](int client, ByteView frame) { OnFrame(client, frame); },
                  .onClosed = [this](int client) { _responder.OnClosed(client); },
                  .onTick = [this] { _responder.OnTick(); } },
          port)
{
}

void GameServer::OnFrame(int client, ByteView frame)
{
    const std::vector<Responder::Outgoing> messages = _responder.Answer(client, frame, Address());
    if (messages.empty()) {
        _server.Drop(client);
    }
    for (const Responder::Outgoing& message : messages) {
        _server.Send(client, _responder.Seal(message));
    }
}
