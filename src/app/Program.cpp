#include "app/Program.h"

#include "app/APP.h"
#include "app/AppComponents.h"
#include "app/GameRoot.h"
#include "app/Options.h"
#include "app/WorldFolder.h"
#include "app/selfplay/AutoPlay.h"
#include "app/selfplay/ServerPace.h"
#include "app/selfplay/StartReport.h"
#include "app/selfplay/Walkthrough.h"
#include "engine/audio/AudioDevice.h"
#include "engine/host/Alert.h"
#include "engine/host/Engine.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/object/World.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "net/Net.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "standin/DesktopPhone.h"
#include "standin/StandIn.h"
#include "util/text/GameName.h"

#include <cstdio>
#include <stdexcept>
#include <unistd.h>

namespace {

/// One picture of the screen a second.
Routine TakeShots(std::string folder)
{
    // Has no end of its own: it goes on until the routine is stopped. The wait is in unscaled
    // time, so a changed game speed doesn't change the pace of the pictures.
    for (int number = 1;; ++number) {
        co_await EndOfFrame();
        Host::Instance().SaveScreen(Format("{0}/shot-{1:000}.png", folder, number));
        co_await UnscaledSeconds(1);
    }
}

/// The file that explains the settings names them all.
void CheckSetting(std::string_view name)
{
    // A word is a run of these characters, so a name counts only as a whole: "data" isn't found in
    // "data_root". If the file can't be read the text is empty and every name is refused.
    constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_";
    const std::string text = Files::ReadContent("settings.txt").value_or("");
    // No further word gives npos, which is never below the size and so ends the loop. For a word
    // at the very end of the text, `min` turns npos into the length.
    for (size_t begin = text.find_first_of(kLetters); begin < text.size();) {
        const size_t end = std::min(text.find_first_not_of(kLetters, begin), text.size());
        if (std::string_view(text).substr(begin, end - begin) == name) {
            return;
        }
        begin = text.find_first_of(kLetters, end);
    }
    throw std::invalid_argument(Format("There is no setting \"{0}\": content/settings.txt has them all", name));
}

void ApplySettings(const Options& options)
{
    // All names are checked before the first value is set, so a misspelt one leaves the settings
    // as they were.
    for (const auto& [name, value] : options.variables) {
        CheckSetting(name);
    }
    // The data folder goes before the other values wherever it stands in the list. They are set
    // after the reload and so win over what the folder's own file says.
    for (const auto& [name, value] : options.variables) {
        if (name == "data" && !value.empty()) {
            Files::SetDataRoot(value);
            Variables::Reload(); // the folder has a settings file of its own
        }
    }
    for (const auto& [name, value] : options.variables) {
        Variables::Set(name, value);
    }
    if (options.PlaysItself()) {
        Variables::Set("entry_popups", "0");
    } else {
        // Writes back what is there already; the default gets in only where neither the options
        // nor a settings file name an account.
        Variables::Set("account", Variables::GetText("account", options.serve ? "newcomer" : "beginner"));
    }
}

/// The player's choice; until there is one, the desktop's.
LanguageType ChosenLanguage()
{
    const std::string locale = Machine::Language();
    const bool traditional = locale == "zh_TW" || locale == "zh_HK" || locale == "zh_MO";
    // The three regions are compared as a whole, any other locale that begins with "zh" means
    // simplified: zh_TW gives 中文正體, zh_CN 中文简体, de_DE English.
    const LanguageType language = traditional ? LanguageType::中文正體
        : locale.starts_with("zh")            ? LanguageType::中文简体
                                              : LanguageType::ENGLISH;
    return static_cast<LanguageType>(Preferences::GetInt("language", static_cast<int>(language)));
}

/// What can't begin tells why. Who has started the game by a click sees no terminal.
void Begin(bool tells, const std::function<void()>& start)
{
    try {
        start();
    } catch (const std::exception& error) {
        if (tells) {
            ShowAlert(Util::GameName(), error.what());
        }
        // Throws the same exception on, so the alert comes in addition and the caller still learns
        // of the failure.
        throw;
    }
}

Host& OpenHost(const Options& options)
{
    // Tested before the window opens. `MakeFolder` alone isn't enough, as a folder that exists
    // already may not be writable.
    if (!options.shots.empty() && (!Files::MakeFolder(options.shots) || access(options.shots.c_str(), W_OK) != 0)) {
        throw std::runtime_error(Format("No picture can be written into {0}", options.shots));
    }
    Host& host = Host::Instance();
    host.Open({ .title = Util::GameName(), .window = !options.headless, .pictures = !options.shots.empty() });
    // With no window, no play of its own and no limit in seconds, nothing would ever end the run.
    if (!host.HasWindow() && !options.PlaysItself() && options.seconds == 0) {
        throw std::runtime_error(
            "Nobody could play like this. Start it on a desktop, or add --headless --auto --shots FOLDER");
    }
    return host;
}

/// What fills a screen stands by in small: one that opens for the first time shows that instead of an empty ground.
void PrepareGrounds()
{
    constexpr float kSmall = 240;
    Pictures& pictures = Pictures::Instance();
    pictures.SetHurried(true); // the start doesn't wait for them
    // What `Get` returns isn't needed here; the calls only ask for the pictures ahead of their
    // first use.
    for (const char* ground : { "scene-sky", "scene-islands", "scene-clouds", "scene-yard", "scene-yard-left" }) {
        pictures.Get(ground, kSmall);
    }
    pictures.SetHurried(false);
}

// The first mode that fits wins, and the others are passed over. `AutoPlay` and `Walkthrough` get
// the folder for pictures themselves, so `TakeShots` is started only for an ordinary run.
void Play(const Options& options)
{
    if (options.autoPlay) {
        std::puts((options.duel ? AutoPlay::Duel(options.shots) : AutoPlay::Run(options.shots).Text()).c_str());
        return;
    }
    if (options.timeStart) {
        ReportStart();
        return;
    }
    if (options.Walks()) {
        Walkthrough::Run(options.shots);
        return;
    }
    if (!options.shots.empty()) {
        StartOnApp(&World::Instance(), TakeShots(options.shots));
    }
    // Zero seconds stands for no limit.
    if (options.seconds == 0) {
        Host::Instance().Run();
    } else if (options.headless) {
        Host::Instance().RunAhead(options.seconds);
    } else {
        Host::Instance().Run(options.seconds);
    }
}

}

void RunProgram(const Options& options)
{
    RunProgram(options, [&] { Play(options); });
}

void RunProgram(const Options& options, const std::function<void()>& play)
{
    Machine::ReturnLargeBlocks();
    ApplySettings(options);
    WorldFolder world(options);
    GameConfige::languageType = ChosenLanguage(); // for what ends the program at its start
    const bool tells = !options.headless && !options.serve;
    Begin(tells, [&] { world.Enter(); });
    if (options.serve) {
        StandIn::ServeAlone(*options.serve);
        return;
    }
    // Declared out here because it has to outlast the frames. `pace` is declared later and
    // therefore destroyed first.
    std::unique_ptr<StandIn> standIn;
    Begin(tells, [&] { standIn = std::make_unique<StandIn>(); });
    GameDefines::ReadVariables();
    if (options.autoPlay || options.Walks()) {
        Preferences::DeleteAll(); // a newcomer each time
    }
    GameDefines::IS_RELEASE_BUILD = !GameRoot::IsDeveloperBuild();
    GameRoot::SetupExceptionHandler();
    // Chosen a second time because `DeleteAll` may have removed the stored language since the
    // first.
    GameConfige::languageType
        = options.headless ? LanguageType::中文简体 : ChosenLanguage(); // without a window it is the same everywhere
    Host& host = OpenHost(options);
    InstallEngine();
    // At 60 frames a second a frame lasts about 16.7 ms, so this would leave a little over half of
    // it to everything else.
    constexpr double kDrawingAllowance = 0.008; // seconds of a frame; what else a new screen needs follows it
    Pictures::Instance().SetAllowance(kDrawingAllowance);
    Net::KeepsFramesShort = true;
    AddAppComponents();
    if (host.HasWindow()) {
        PrepareGrounds();
        AudioDevice::Use(MakeSpeakers());
        // Asks for the device at each pause instead of keeping a reference, since the device is
        // replaced at the end.
        host.WhenPaused([](bool paused) { AudioDevice::Instance().SetPaused(paused); });
    }
    StandInForThePhone(GameRoot::IsDeveloperBuild());
    APP::Instance();
    ServerPace pace(standIn->PlaysGame());
    if (options.headless && !options.timeStart) {
        StartOnApp(&pace, pace.Keep());
    }
    // `Guarded` turns a throw into false, so the steps below run after a failure too.
    const bool done = Guarded("Program", play);
    Pictures::Instance().SetAllowance({});
    host.Close();
    AudioDevice::Use(std::make_unique<AudioDevice>());
    Log::SetSink({});
    if (!done || !pace.Failure().empty()) {
        throw std::runtime_error("The program ended early. " + pace.Failure());
    }
}
