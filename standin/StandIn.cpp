#include "standin/StandIn.h"

#include "engine/host/Machine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Variables.h"
#include "standin/ContentServer.h"
#include "standin/GameServer.h"

StandIn::StandIn()
{
    constexpr size_t kKeyLength = 32;
    std::string key = Variables::GetText("wire_key");
    if (key.empty()) {
        key = RandomText(kKeyLength);
        Variables::Set("wire_key", key);
    }
    Machine::AssumeNetwork(Machine::Reach::Local); // this machine reaches itself without any
    _game = std::make_unique<GameServer>(GameServer::Settings {
        .cipherKey = key, .signKey = Variables::GetText("sign_key"), .saveFolder = Variables::GetText("save") });
    Variables::Set("server_list", _game->Address());
    Variables::Set("game_server", _game->Address());

    _content = std::make_unique<ContentServer>(ContentServer::Settings { .tables = Files::ContentRoot() + "/tables",
        .bulletins = Files::ContentRoot() + "/bulletins",
        .work = Files::DataRoot() + "/standin",
        .gameServer = _game->Address() });
    Variables::Set("content_server", _content->Address());
}

StandIn::~StandIn() = default;
