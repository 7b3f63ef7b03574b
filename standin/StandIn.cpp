/*
 * Starts the game server and the content server where the settings name none, and writes their
 * addresses into the settings. The constructor checks the settings first, then starts the game
 * server, then the content server, which is told the game's address. Orders given later are passed
 * to the game server, those about the realm, clock and answers as work for its Run. ServeAlone
 * does the same for other processes until a signal ends it.
 */
#include "standin/StandIn.h"

#include "engine/host/Machine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Variables.h"
#include "net/Endpoint.h"
#include "standin/ContentServer.h"
#include "standin/GameServer.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <stdexcept>

namespace {

constexpr size_t kKeyLength = 32;

// The one made last; only its own destructor clears it.
StandIn* currentStandIn = nullptr;

bool IsNamed(std::string_view setting) { return !Variables::GetText(setting).empty(); }

void CheckKey()
{
    if (Variables::GetText("CipherKey").size() != kKeyLength) {
        throw std::invalid_argument("Client and server need the same key of 32 characters: CipherKey in settings.txt");
    }
}

void CheckAddress(std::string_view setting)
{
    const std::string address = Variables::GetText(setting);
    // An empty setting passes, as the constructor may fill it in itself.
    if (!address.empty() && !IsWebAddress(address) && !Endpoint::Parse(address)) {
        throw std::invalid_argument(Format("{0} takes HOST:PORT, not \"{1}\"", setting, address));
    }
}

void StartClock()
{
    // Drops a lead left from before, even when no clock is set.
    ServerTime::SetLead({});
    if (!IsNamed("clock")) {
        return;
    }
    DateTime start;
    if (!DateTime::TryParse(Variables::GetText("clock"), start)) {
        throw std::invalid_argument("The clock is set like this: --set clock=2027-01-04T10:00");
    }
    // The device's, too: a duel shows it.
    SetUtcClock([start = start.ToUtc(), begun = std::chrono::steady_clock::now()] {
        using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
        // Measured by the steady clock, so that a correction of the machine's time doesn't make
        // the set one jump.
        return start + TimeSpan(std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now() - begun).count());
    });
    // The zone's offset depends on the date: the new time may lie in summer when the machine's
    // lies in winter.
    ServerTime::SetLead({});
}

// Checks both settings whatever the account, so a wrong number of days fails at the start even for
// a newcomer. A veteran without `veteran_days` gets 40, one with "0" is refused, and other
// accounts give 0.
int VeteranDays()
{
    constexpr int kUsual = 40;
    const std::string account = Variables::GetText("account");
    if (!account.empty() && account != "beginner" && account != "newcomer" && account != "veteran") {
        throw std::invalid_argument("An account begins as \"beginner\", as \"newcomer\" or as \"veteran\"");
    }
    const std::string text = Variables::GetText("veteran_days");
    const std::optional<int> days = text.empty() ? kUsual : ParseNumber<int>(text);
    if (!days || *days < 1) {
        throw std::invalid_argument(Format("veteran_days takes a number above 0, not \"{0}\"", text));
    }
    return account == "veteran" ? *days : 0;
}

bool IsOnThisMachine(std::string_view address)
{
    // The colon keeps out longer host names that merely begin with the same word.
    return address.starts_with("127.") || address.starts_with("localhost:");
}

}

StandIn::StandIn(std::optional<uint16_t> sharedPort)
{
    // One named address is enough to keep the game server from starting. No key is made up then,
    // and CheckKey throws unless the settings hold one.
    const bool playsGame = !IsNamed("ServerAddress") && !IsNamed("ContentAddress");
    if (playsGame && !IsNamed("CipherKey")) {
        Variables::Set("CipherKey", RandomText(kKeyLength));
    }
    CheckAddress("ServerAddress");
    CheckAddress("BattleAddress");
    CheckKey();
    if (playsGame) {
        StartClock();
        _game = std::make_unique<GameServer>(Responder::Settings { .cipherKey = Variables::GetText("CipherKey"),
                                                 .signKey = Variables::GetText("SignKey"),
                                                 .saveFolder = Variables::GetText("save"),
                                                 .veteranDays = VeteranDays(),
                                                 .insideClient = !sharedPort,
                                                 .travels = IsNamed("clock") },
            sharedPort.value_or(0));
        // Written before the content server is made, which reads it below.
        Variables::Set("ServerAddress", _game->Address());
        if (!IsNamed("BattleAddress")) {
            Variables::Set("BattleAddress", _game->Address());
        }
    }
    if (!IsNamed("ContentAddress")) {
        // Clients of a shared server are told its address: it stays the same.
        const auto port = static_cast<uint16_t>(sharedPort.value_or(0) == 0 ? 0 : *sharedPort + 1);
        _content = std::make_unique<ContentServer>(
            ContentServer::Settings { .bulletins = Files::ContentRoot() + "/bulletins",
                .photos = Files::DataRoot() + "/standin-photos",
                .gameServer = Variables::GetText("ServerAddress"),
                .port = port });
        Variables::Set("ContentAddress", _content->Address());
    }
    // Asked only now, so that a server just started here counts as well as a named one.
    if (IsOnThisMachine(Variables::GetText("ServerAddress"))) {
        Machine::AssumeNetwork(Machine::Reach::Local); // it reaches itself without any
    }
    currentStandIn = this;
}

StandIn::~StandIn()
{
    if (currentStandIn == this) {
        currentStandIn = nullptr;
    }
    if (_game) {
        // The server ends first, so that its clock doesn't jump back while it still runs.
        _game.reset();
        ServerTime::SetLead({});
    }
}

Maybe<StandIn> StandIn::Current() { return currentStandIn; }

void StandIn::SetClock(DateTime now) const
{
    With([=](Realm&) { ServerTime::Set(now); });
}

void StandIn::MoveClock(TimeSpan span) const
{
    // The lead is read and set within one piece of work, so no other work comes between.
    With([=](Realm&) { ServerTime::SetLead(ServerTime::Lead() + span); });
}

void StandIn::Treat(int actionId, Treatment treatment) const
{
    _game->Run([=](Responder& responder) { responder.Treat(actionId, treatment); });
}

void StandIn::Deliver(Delivery delivery) const { _game->Deliver(delivery); }

void StandIn::Tamper(const Tampering& tampering) const
{
    // Capturing by reference relies on Run returning only after the work is done.
    _game->Run([&](Responder& responder) { responder.Tamper(tampering); });
}

std::vector<int> StandIn::Unanswered() const
{
    std::vector<int> actions;
    _game->Run(
        [&](Responder& responder) { actions.assign(responder.Unanswered().begin(), responder.Unanswered().end()); });
    return actions;
}

void StandIn::With(const std::function<void(Realm&)>& work) const
{
    _game->Run([&](Responder& responder) { work(responder.GetRealm()); });
}

void StandIn::Drop(int client) const { _game->Drop(client); }

void StandIn::ServeAlone(uint16_t gamePort)
{
    // Checked before the constructor runs, which would make up a random key that clients in other
    // processes don't know.
    CheckKey();
    // Emptied so that the constructor starts both servers; the addresses printed below need both.
    Variables::Set("ServerAddress", "");
    Variables::Set("ContentAddress", "");

    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr); // before the servers' threads, which inherit it

    const StandIn servers(gamePort);
    std::printf("ServerAddress = %s\nContentAddress = %s\n", servers._game->Address().c_str(),
        servers._content->Address().c_str());
    // Output to a pipe is buffered, and a reader would otherwise wait for the addresses until the
    // end.
    std::fflush(stdout);
    int ending = 0;
    // A blocked signal stays pending until it is taken here; returning then destroys `servers`.
    sigwait(&endings, &ending);
}
