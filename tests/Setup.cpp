#include "tests/Setup.h"

#include "app/AppComponents.h"
#include "app/GameRoot.h"
#include "base/DateTime.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "engine/host/Engine.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/host/Phone.h"
#include "engine/input/Input.h"
#include "engine/object/Background.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Device.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/text/Letters.h"
#include "engine/widget/Interface.h"
#include "settings/GameDefines.h"
#include "tests/Globals.h"
#include "tests/TempFolder.h"

#include <climits>
#include <gtest/gtest.h>

namespace {

constexpr Vec2 kDisplay { 1280, 720 };
constexpr int kFrameRate = 60;
constexpr int kLayers = 32;

Vec2 firstGravity;

void ForgetAccount()
{
    GameDefines::SetGuestUserID(0);
    GameDefines::SetPid("");
    if (!GameDefines::Password().empty()) {
        GameDefines::SetPassword("");
    }
}

void ResetHost()
{
    Log::SetSink({});
    Input::Reset();
    Phone::Instance().Reset();
    Machine::AssumeNetwork(std::nullopt);
    Host::Instance().SetFrameRate(kFrameRate);
    Device::Use(nullptr);
    Interface::SetDesign(kDisplay);
    Interface::SetScreen(kDisplay);
    Pictures::Instance().SetHurried(false);
    Letters::Instance().Version(); // they learn of the new device and display now, not amid the next test
}

void ResetPhysics()
{
    Physics::SetGravity(firstGravity);
    Physics::SetIterations({});
    for (int a = 0; a < kLayers; ++a) {
        for (int b = a; b < kLayers; ++b) {
            Physics::SetLayersMeet(a, b, true);
        }
    }
}

/// Every test finds the program as it is right after its start, on a device of its own, whatever ran before. Only what
/// was read from the content (layouts, pictures, letters) stays at hand.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest&) override
    {
        InstallEngine();
        AddAppComponents();
        RememberGlobals();
        firstGravity = Physics::Gravity();
    }

    void OnTestStart(const testing::TestInfo&) override
    {
        _device.emplace();
        Preferences::Reload();
        Variables::Reload();
        Variables::Set("CipherKey", std::string(32, 'k'));
        World::Instance().SetDrawing([] {}); // who wants a picture draws it
    }

    void OnTestEnd(const testing::TestInfo&) override
    {
        EndClient();
        SetUtcClock({});
        SetLocalOffsetMinutes(INT_MIN);
        _device.reset();
    }

    std::optional<TempFolder> _device;
};

const bool kInstalled = [] {
    testing::UnitTest::GetInstance()->listeners().Append(std::make_unique<FreshStart>().release()); // it takes over
    return true;
}();

}

void EndClient()
{
    World::Instance().Reset();
    ResetAllManagers();
    Background::Finish(); // nothing of this test arrives in the next
    PlayerData::Release();
    ResetAllManagers(); // those that were made anew for it
    ForgetAccount();
    RestoreGlobals();
    GameRoot::LoadingPanelBegins();
    ResetHost();
    ResetPhysics();
    TemplateLibrary::Instance().Clear();
}
