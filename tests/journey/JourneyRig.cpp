#include "tests/journey/JourneyRig.h"

#include "app/APP.h"
#include "engine/host/Machine.h"
#include "engine/input/Input.h"
#include "engine/object/Background.h"
#include "engine/object/Operations.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Interface.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "standin/DesktopPhone.h"
#include "tables/TableManagement.h"
#include "tests/Setup.h"
#include "ui/framework/UIFactory.h"

#include <chrono>
#include <thread>

namespace {

constexpr int kDisplayHeight = 720;
// Each start and each wait for other threads takes the next seed. Seed 1 begins at 1000 and seed 2
// at 2000, so two journeys share none until one has used up a thousand.
constexpr int kSeedsOfAJourney = 1000;

bool IsBusyElsewhere()
{
    const Ref<Node> loading = UIFactory::Instance().LoadDelay;
    return AnyOperationRuns() || (loading && loading->Active() && !TableManagement::Instance().Ready());
}

}

JourneyRig::JourneyRig(const Departure& departure, DateTime now, std::string_view account)
    : _departure(departure)
    , _now(now)
    , _seed(departure.seed * kSeedsOfAJourney)
    , _line([this](ByteView frame) { Count(frame); })
{
    SetLocalOffsetMinutes(0);
    // The closure reads this rig's own `_now`, so the clock must be stopped before the rig is
    // gone.
    SetUtcClock([this] { return _now; });
    Variables::Set("account", account);
    Variables::Set("entry_popups", departure.popUps ? "1" : "0");
    Variables::Set("veteran_days", ToText(departure.day));
    Variables::Set("local_tables", "1"); // and so no update before the login
    _standIn.emplace();
    Preferences::SetInt(
        "language", static_cast<int>(departure.english ? LanguageType::ENGLISH : LanguageType::中文简体));
    StartClient();
}

JourneyRig::~JourneyRig()
{
    EndClient();
    _standIn.reset();
    for (const char* address : { "ServerAddress", "BattleAddress", "ContentAddress" }) {
        Variables::Set(address, ""); // the next journey has servers of its own
    }
    Preferences::DeleteAll();
    StopClock();
}

void JourneyRig::StartClient()
{
    Log::SetSink([this](Log::Level level, std::string_view line) {
        const std::lock_guard lock(_logMutex);
        _log[level].emplace_back(line);
    });
    _chance.emplace(++_seed);
    GameDefines::ReadVariables();
    GameDefines::IS_RELEASE_BUILD = false; // else the game keeps its errors to itself
    Device::Use((std::getenv("SHOTS") ? MakeMemoryDevice : MakeCountingDevice)(_departure.width, kDisplayHeight));
    Interface::SetScreen(Device::Instance().Size());
    Machine::AssumeNetwork(Machine::Reach::Local);
    StandInForThePhone(false);
    APP::Instance();
}

void JourneyRig::RestartClient()
{
    // Only what has been saved comes back with `Reload`, as after a real restart on the same
    // device.
    Preferences::Save();
    EndClient();
    _line.Turn(); // the server learns that he has gone
    Preferences::Reload();
    StartClient();
}

void JourneyRig::AgreeToTerms() { Preferences::SetInt("user_privacy_agreed", 1); }

int JourneyRig::RunFrame()
{
    // Done before the clock moves, so that loading costs no time of the game.
    if (IsBusyElsewhere()) {
        AwaitOtherThreads();
    }
    constexpr float kLongest = 0.3f; // seconds
    // A hitch is one long frame in place of several. With frames of 0.05 seconds, three make a
    // single step of 0.15, and the 3 returned lets `Wait` count them all.
    const int frames = _hitches && _hitches->Next(0, 5) == 0 ? _hitches->Next(2, ToInt(kLongest / _frame)) : 1;
    _now = _now + TimeSpan::FromSeconds(_frame * static_cast<float>(frames));
    RunOneFrame(_frame * static_cast<float>(frames));
    return frames;
}

/// In frames without length. How many they are depends on the machine, so they go on until all that they have set off
/// has come to rest, and chance begins anew after them.
void JourneyRig::AwaitOtherThreads()
{
    constexpr int kFramesOfRest = 6;
    // Real time, since the game's clock stands still here.
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(5);
    for (int rest = 0; rest < kFramesOfRest;) {
        if (std::chrono::steady_clock::now() > end) {
            throw std::runtime_error("The tables or a download never come. " + TakeErrors());
        }
        RunOneFrame(0);
        if (IsBusyElsewhere()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // A single busy moment starts the count again, because an answer or a finished load may
        // set off more.
        rest = IsBusyElsewhere() || !IsLineQuiet() ? 0 : rest + 1;
    }
    // Whether ten frames ran or four hundred, the seed goes up by just one, so the chance that
    // follows is the same in every run.
    _chance.emplace(++_seed);
}

void JourneyRig::RunOneFrame(double seconds)
{
    // Finished first, so that a result arrives in the same frame however fast its thread was.
    Background::Finish();
    const double began = Machine::ThreadSeconds();
    Input::Step();
    World::Instance().RunFrame(seconds);
    _longestFrame = std::max(_longestFrame, Machine::ThreadSeconds() - began);
    const int sent = _silentLine ? 0 : _line.Turn();
    // Counts the frames still needed after messages were sent. Two sent with none owed make three,
    // and quiet frames take that down to two, one and zero. One more sent at three leaves three.
    _framesOwed = std::max(_framesOwed - 1, 0) + sent + (sent > 0 && _framesOwed == 0 ? 1 : 0);
}

void JourneyRig::SetLineSilent(bool silent)
{
    _silentLine = silent;
    if (!silent) {
        _line.DropAll(); // with what has been said on it
    }
}

void JourneyRig::Count(ByteView frame)
{
    constexpr std::string_view kField = "&actionId=";
    const std::string key = Variables::GetText("CipherKey");
    const std::string request = Text::UnescapeUrl(AsText(Cipher::DecryptAes(frame, AsBytes(key)).value()));
    // The number lies between the field and the next '&': "&actionId=12&a=b" gives 12. As the last
    // field it has no '&' after it, and `substr` then runs to the end.
    const size_t start = request.find(kField) + kField.size();
    ++_asked[NumberOr(request.substr(start, request.find('&', start) - start))];
}

std::vector<std::string> JourneyRig::TakeLog(Log::Level level)
{
    // Lines may be logged from other threads while these are taken.
    const std::lock_guard lock(_logMutex);
    return std::exchange(_log[level], {});
}

std::string JourneyRig::TakeErrors()
{
    std::string all;
    for (const std::string& line : TakeLog(Log::Level::Error)) {
        // A repeated line is listed once. Complaints about a slow net are left out only where a
        // bad line is expected.
        if (!Text::Contains(all, line + "\n") && !(_badLine && line.starts_with("ShowNetDelay"))) {
            all += line + "\n";
        }
    }
    return all;
}
