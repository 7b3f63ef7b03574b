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

#include <filesystem>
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
    Pictures::Instance().SetPixelScale(Interface::PixelScale());
    Pictures::Instance().ShowWhole(); // the display waits for nothing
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
    void OnTestStart(const testing::TestInfo&) override
    {
        StopClock();
        _device.emplace();
        Preferences::Reload();
        Variables::Reload();
        Variables::Set("CipherKey", std::string(32, 'k'));
        World::Instance().SetDrawing([] { }); // who wants a picture draws it
    }

    void OnTestEnd(const testing::TestInfo&) override
    {
        EndClient();
        _device.reset();
    }

    std::optional<TempFolder> _device;
};

/// The tests' numbers, those that play the game first: the quick ones fill the cores evenly at the end.
std::vector<int> LongOnesFirst()
{
    std::vector<int> order, quick;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int suite = 0, number = 0; suite < all.total_test_suite_count(); ++suite) {
        const std::string_view name = all.GetTestSuite(suite)->name();
        const bool plays = name.ends_with("Journey") || name.find('/') != name.npos; // a slash: tours, seeded duels
        for (int test = 0; test < all.GetTestSuite(suite)->total_test_count(); ++test) {
            (plays ? order : quick).push_back(number++);
        }
    }
    order.insert(order.end(), quick.begin(), quick.end());
    return order;
}

/// Several of these programs share the tests: each takes the next one that has no folder yet, and ends after some,
/// since they cost memory under the sanitizers. The folder "all" says that none is left.
int RunSomeTests(const std::string& taken)
{
    constexpr int kMost = 80;
    const std::vector<int> order = LongOnesFirst();
    setenv("GTEST_TOTAL_SHARDS", ToText(order.size()).c_str(), true);
    int result = 0, own = 0;
    for (const int test : order) {
        if (own >= kMost) {
            return result;
        }
        if (std::filesystem::create_directory(Format("{0}/{1}", taken, test))) {
            setenv("GTEST_SHARD_INDEX", ToText(test).c_str(), true);
            result |= RUN_ALL_TESTS();
            own += testing::UnitTest::GetInstance()->test_to_run_count();
        }
    }
    std::filesystem::create_directory(taken + "/all");
    return result;
}

}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    for (const char* driver : { "SDL_VIDEODRIVER", "SDL_AUDIODRIVER" }) {
        setenv(driver, "dummy", false); // no window, no sound
    }
    InstallEngine();
    AddAppComponents();
    RememberGlobals();
    firstGravity = Physics::Gravity();
    testing::UnitTest::GetInstance()->listeners().Append(std::make_unique<FreshStart>().release()); // it takes over
    const char* taken = std::getenv("TAKEN_TESTS");
    return taken ? RunSomeTests(taken) : RUN_ALL_TESTS();
}

void StopClock()
{
    SetUtcClock([] { return DateTime(2027, 1, 4, 10); });
    SetLocalOffsetMinutes(0);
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
