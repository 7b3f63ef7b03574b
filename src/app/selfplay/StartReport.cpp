#include "app/selfplay/StartReport.h"

#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/widget/Interface.h"

#include <cstdio>

namespace {

void Say(const char* line)
{
    std::puts(line);
    std::fflush(stdout);
}

/// It shows and nothing lies over it: neither the loading bar nor the wait for the list of servers.
bool CanStart()
{
    const Maybe<Node> button = Interface::Root().Find("UI_Login/main/BT_Start");
    return button && Input::HitAt(Interface::Root().ToLocal(button->WorldPosition())) == button;
}

Routine Watch()
{
    co_await EndOfFrame();
    Say("first frame");
    while (!CanStart()) {
        co_await EndOfFrame();
    }
    Say("login");
    Host::Instance().Quit();
}

}

void ReportStart()
{
    constexpr float kPatience = 30; // seconds
    StartOnApp(&World::Instance(), Watch());
    Host::Instance().Run(kPatience);
}
