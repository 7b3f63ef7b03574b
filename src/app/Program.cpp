#include "app/Program.h"

#include "app/APP.h"
#include "app/AppComponents.h"
#include "app/GameDefines.h"
#include "app/GameRoot.h"
#include "app/LogHook.h"
#include "app/Options.h"
#include "app/ServerPace.h"
#include "app/Walkthrough.h"
#include "demo/DemoScene.h"
#include "engine/audio/AudioDevice.h"
#include "engine/host/Engine.h"
#include "engine/host/Host.h"
#include "engine/object/World.h"
#include "engine/storage/Variables.h"
#include "standin/DesktopPhone.h"
#include "standin/StandIn.h"

namespace {

constexpr float kDemoLasts = 5; // seconds without a window, unless the command line says otherwise

/// One picture of the screen a second.
Routine TakeShots(std::string folder)
{
    for (int number = 1;; ++number) {
        co_await EndOfFrame();
        Host::Instance().SaveScreen(Format("{0}/shot-{1:000}.png", folder, number));
        co_await UnscaledSeconds(1);
    }
}

Routine QuitAfter(float seconds)
{
    co_await UnscaledSeconds(seconds);
    Host::Instance().Quit();
}

}

void RunProgram(const Options& options)
{
    for (const auto& [name, value] : options.variables) {
        Variables::Set(name, value);
    }
    if (options.serve) {
        StandIn::ServeAlone(*options.serve);
        return;
    }
    const StandIn standIn;
    GameDefines::ReadVariables();
    const bool shots = !options.shots.empty();
    const bool walks = options.headless && !options.demo && options.seconds == 0;
    const float seconds = options.seconds > 0 ? options.seconds : options.headless && options.demo ? kDemoLasts : 0;

    if (walks) {
        Walkthrough::BeNewcomer();
    }
    Host& host = Host::Instance();
    host.Open({ .title = "Hanging Duel", .window = !options.headless, .pictures = shots });
    InstallEngine();
    AddAppComponents();
    if (host.HasWindow()) {
        AudioDevice::Use(MakeSpeakers());
        host.WhenPaused([](bool paused) { AudioDevice::Instance().SetPaused(paused); });
    }
    GameDefines::IS_RELEASE_BUILD = Variables::GetBool("release_build", GameDefines::IS_RELEASE_BUILD);
    StandInForThePhone(GameRoot::IsDeveloperBuild());
    InstallLogHook();
    if (options.demo) {
        Demo::DemoScene::Open();
    } else {
        APP::Instance();
    }
    bool arrived = true;
    ServerPace pace(standIn.PlaysGame());
    if (walks) {
        StartOnApp(&pace, pace.Keep());
        arrived = Walkthrough::Run(options.shots);
    } else if (shots) {
        StartOnApp(&World::Instance(), TakeShots(options.shots));
    }
    if (options.headless && seconds > 0) {
        host.RunAhead(seconds);
    } else if (!walks) {
        if (seconds > 0) {
            StartOnApp(&World::Instance(), QuitAfter(seconds));
        }
        host.Run();
    }
    host.Close();
    AudioDevice::Use(std::make_unique<AudioDevice>());
    Log::SetSink({});
    if (!arrived) {
        throw std::runtime_error("The walk through the game ended early. " + pace.Failure());
    }
}
