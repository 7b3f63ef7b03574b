#include "standin/StandIn.h"

#include "engine/host/Machine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Variables.h"
#include "standin/ContentServer.h"
#include "standin/GameServer.h"

#include <csignal>
#include <cstdio>
#include <stdexcept>

namespace {

constexpr size_t kKeyLength = 32;

bool IsNamed(std::string_view setting) { return !Variables::GetText(setting).empty(); }

void CheckKey()
{
    if (Variables::GetText("CipherKey").size() != kKeyLength) {
        throw std::invalid_argument("Client and server need the same key of 32 characters: --set CipherKey=…");
    }
}

bool IsOnThisMachine(std::string_view address)
{
    return address.starts_with("127.") || address.starts_with("localhost:");
}

}

StandIn::StandIn(uint16_t gamePort)
{
    const bool playsGame = !IsNamed("ServerAddress") && !IsNamed("ContentAddress");
    if (playsGame && !IsNamed("CipherKey")) {
        Variables::Set("CipherKey", RandomText(kKeyLength));
    }
    CheckKey();
    if (playsGame) {
        _game = std::make_unique<GameServer>(Responder::Settings { .cipherKey = Variables::GetText("CipherKey"),
                                                 .signKey = Variables::GetText("SignKey"),
                                                 .saveFolder = Variables::GetText("save") },
            gamePort);
        Variables::Set("ServerAddress", _game->Address());
        if (!IsNamed("BattleAddress")) {
            Variables::Set("BattleAddress", _game->Address());
        }
    }
    if (!IsNamed("ContentAddress")) {
        _content = std::make_unique<ContentServer>(
            ContentServer::Settings { .bulletins = Files::ContentRoot() + "/bulletins",
                .work = Files::DataRoot() + "/standin",
                .gameServer = Variables::GetText("ServerAddress") });
        Variables::Set("ContentAddress", _content->Address());
    }
    if (IsOnThisMachine(Variables::GetText("ServerAddress"))) {
        Machine::AssumeNetwork(Machine::Reach::Local); // it reaches itself without any
    }
}

StandIn::~StandIn() = default;

void StandIn::ServeAlone(uint16_t gamePort)
{
    CheckKey();
    Variables::Set("ServerAddress", "");
    Variables::Set("ContentAddress", "");
    Files::SetDataRoot(Files::DataRoot() + "/server"); // a client on this machine packs tables of its own

    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr); // before the servers' threads, which inherit it

    const StandIn servers(gamePort);
    std::printf("ServerAddress = %s\nContentAddress = %s\n", servers._game->Address().c_str(),
        servers._content->Address().c_str());
    std::fflush(stdout);
    int ending = 0;
    sigwait(&endings, &ending);
}
