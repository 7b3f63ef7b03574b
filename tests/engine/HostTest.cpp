/*
 * Runs the host's loop against SDL and checks when it pauses, how large its window is and how it
 * paces frames, then tests the phone bridge, QR codes and questions to the machine. Window events
 * go through SDL's own queue, as those of a real system would. Host, phone, log sink and
 * environment are shared by the whole process, so the tests close or put back what they have
 * opened or replaced.
 */
#include "engine/host/Host.h"
#include "engine/host/Alert.h"
#include "engine/host/Machine.h"
#include "engine/host/Phone.h"
#include "engine/host/QrCode.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/web/Address.h"
#include "engine/widget/Interface.h"
#include "tests/TempFolder.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <thread>

namespace {

void PushWindowEvent(SDL_WindowEventID kind)
{
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = static_cast<uint8_t>(kind);
    // SDL copies the event into its queue and lets other threads push, so a local variable will do
    // and PlayTheSystem may call this beside the running loop.
    SDL_PushEvent(&event);
}

// Pretends to be a display on which a picture takes a whole second while vertical sync is on, and
// no time while it is off. The flag belongs to the test, which can still read it after giving the
// device away; it must outlive the device.
class CoveredDisplay final : public Device {
public:
    explicit CoveredDisplay(bool* waits)
        : _waits(waits)
    {
    }
    void SetVSync(bool on) override { *_waits = on; }
    double Waited() const override { return *_waits ? 1 : 0; }

    Vec2 Size() const override { return { 320, 180 }; }
    TextureId MakeTexture(const Image&) override { return 0; }
    TextureId MakeTexture(int, int) override { return 0; }
    void UpdateTexture(TextureId, int, int, const Image&) override { }
    void FreeTexture(TextureId) override { }
    void BeginFrame(Color) override { }
    void Draw(const DrawList&) override { }
    void EndFrame() override { }
    Image Capture() override { return {}; }
    int Triangles() const override { return 0; }

private:
    bool* _waits;
};

/// Turns to another window, hides this one, shows it again after a while and ends the program.
void PlayTheSystem()
{
    // The waits give the loop time to see each state by itself. The one after minimizing is also
    // the pause that the test measures.
    const auto wait = [] { std::this_thread::sleep_for(std::chrono::milliseconds(200)); };
    PushWindowEvent(SDL_WINDOWEVENT_FOCUS_LOST);
    wait();
    PushWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
    wait();
    PushWindowEvent(SDL_WINDOWEVENT_RESTORED);
    wait();
    SDL_Event quit {};
    quit.type = SDL_QUIT;
    SDL_PushEvent(&quit);
}

}

TEST(Host, PausesWhileOutOfSightAndSavesAtTheEnd)
{
    const TempFolder folder;
    Preferences::Reload();
    Host& host = Host::Instance();
    host.Open({ .title = "test", .width = 320, .height = 180 });
    std::string heard;
    double pause = 0;
    host.WhenPaused([&](bool paused) {
        heard += paused ? "pause " : "resume ";
        // The host is told to keep the display awake, but that holds only while it is in sight:
        // during a pause the screen saver is allowed again.
        EXPECT_EQ(SDL_IsScreenSaverEnabled(), paused);
        // Subtracting the start and adding the end leaves the length: -10.2 + 10.4 gives 0.2 s.
        pause += paused ? -SteadySeconds() : SteadySeconds();
    });
    host.WhenQuitting([&] {
        heard += "quit";
        // Written at the last moment, to show that the host saves after its quitting handlers and
        // not before.
        Preferences::SetInt("late", 1);
    });
    host.SetKeepAwake(true);
    std::thread system(&PlayTheSystem);
    const double start = SteadySeconds();
    // Run returns only after the quit event, which is why the events come from a second thread.
    host.Run();
    const double wholeTime = SteadySeconds() - start;
    system.join();
    const double played = Clock::UnscaledNow();
    const auto frames = static_cast<double>(Clock::FrameCount());
    host.Close();
    EXPECT_EQ(heard, "pause resume quit");
    EXPECT_GT(pause, 0.1);
    // The clock must stand still during the pause, and the next line checks that no frames ran
    // then either: 0.4 s played allow at most 29.
    EXPECT_LT(played, wholeTime - pause + 0.05);
    EXPECT_LT(frames, played * 60 + 5);
    // Reads the stored values anew, so the number can't just come from memory.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("late"), 1);
}

TEST(Host, ItsWindowFitsASmallDisplayAndKeepsItsShape)
{
    Host& host = Host::Instance();
    // No size is given, so the host picks its own. The test means something only on a display
    // narrower than 1280, hence the assertion below.
    host.Open({ .title = "test" });
    SDL_Rect display {};
    SDL_GetDisplayBounds(0, &display);
    ASSERT_LT(display.w, 1280) << "of SDL's driver for tests";
    const Vec2 size = Interface::Screen();
    host.Close();
    EXPECT_LT(size.x, static_cast<float>(display.w));
    EXPECT_GT(size.x, static_cast<float>(display.w) * 0.9f);
    EXPECT_NEAR(size.x / size.y, 16.f / 9, 0.01f);
}

TEST(Host, DoesntWaitForADisplayThatTakesOnePictureASecond)
{
    Host& host = Host::Instance();
    host.Open({ .title = "test", .width = 320, .height = 180 });
    bool waits = true;
    Device::Use(std::make_unique<CoveredDisplay>(&waits));
    const auto runFrames = [&](int frames) {
        // Aims at the middle of the last frame, so that rounding can't add or drop one: for two
        // frames it asks for 1.5 / 60 s, which the first doesn't fill and the second does.
        host.RunAhead((static_cast<float>(frames) - 0.5f) / 60);
        return waits;
    };
    EXPECT_TRUE(runFrames(1)); // a single long one happens
    // A second long wait in a row switches the sync off, and it stays off until the window gets
    // the focus again.
    EXPECT_FALSE(runFrames(2));
    EXPECT_FALSE(runFrames(60));
    PushWindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(runFrames(1));
    host.Close();
}

TEST(Host, RunsAheadWithoutWaiting)
{
    Host::Instance().Open({ .title = "test", .window = false });
    Host::Instance().RunAhead(600);
    EXPECT_NEAR(Clock::UnscaledNow(), 600, 0.1);
    Host::Instance().Close();
}

TEST(Phone, CallsMethodsAndKeepsMessagesForTheirFirstListener)
{
    Phone phone = Phone::Instance(); // for the test's end
    phone.Reset();
    // The emptied copy becomes the instance and the local variable keeps the real one, which the
    // swap at the end puts back.
    std::swap(phone, Phone::Instance());

    Phone& bridge = Phone::Instance();
    bridge.Answer("add", [](const Phone::Arguments& words) { return words.at(0) + "+" + words.at(1); });
    EXPECT_EQ(bridge.Call("add", 1, "two"), "1+two");
    // The handler's at() throws for the missing word; Call turns that into an empty answer.
    EXPECT_EQ(bridge.Call("add"), ""); // the stand-in's own fault
    EXPECT_EQ(bridge.Call("unknown"), "");
    bridge.AnswerOthers([](std::string_view name, const Phone::Arguments&) { return std::string(name); });
    EXPECT_EQ(bridge.Call("unknown"), "unknown");

    std::string heard;
    // Comes from another thread and before anybody listens, so the message has to survive a frame
    // without being delivered.
    std::thread([&] { bridge.Receive("message", "early"); }).join();
    World::Instance().RunFrame(0);
    bridge.Listen("message", [&](const std::string& text) { heard += text + " "; });
    bridge.Receive("message", "late");
    // Receive only queues: even with a listener the text arrives in the next frame, in the order
    // of receipt.
    EXPECT_EQ(heard, "");
    World::Instance().RunFrame(0);
    EXPECT_EQ(heard, "early late ");
    std::swap(phone, Phone::Instance());
}

TEST(QrCode, StandsInTheMiddleWithItsMargin)
{
    const Image image = MakeQrCode("http://example.com/成语?a=1", 100, 60);
    ASSERT_EQ(image.width, 100);
    const auto black = [&](int x, int y) { return image.pixels[static_cast<size_t>(y * 100 + x) * 4] == 0; };
    int left = 0;
    // Looks along two rows at once, since a single one may begin with light modules.
    while (left < 100 && !black(left, 30) && !black(left, 15)) {
        ++left;
    }
    // A square code in 60 rows leaves at least 40 columns, 20 on each side; four modules of at
    // least one pixel make it 24.
    EXPECT_GE(left, 24); // half of the spare width and four modules
    EXPECT_FALSE(black(99, 59));
    // The smallest code has 21 modules and 4 of margin on each side, 29 in all, which 20 pixels
    // can't hold. The 5000 bytes below exceed the largest code.
    EXPECT_TRUE(MakeQrCode("text", 20, 20).Empty());
    EXPECT_TRUE(MakeQrCode(std::string(5000, 'x'), 4000, 4000).Empty());
}

TEST(Machine, WaitsForNobodyWhereNothingCanBeSeen)
{
    const char* const own = std::getenv("SDL_VIDEODRIVER");
    // Copied before unsetenv, which may invalidate the pointer; after that the pointer only tells
    // whether the variable was set.
    const std::string driver = own ? own : "";
    // SDL lets the environment variable win over a hint of normal priority, so the hint would have
    // no effect while it is set.
    unsetenv("SDL_VIDEODRIVER");
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen"); // what SDL chooses without a display
    ASSERT_FALSE(Machine::FindDisplay());
    // There is no result to check: the test passes if this returns and doesn't wait for an answer.
    ShowAlert("Hanging Duel", "nobody can answer");
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (own) {
        setenv("SDL_VIDEODRIVER", driver.c_str(), 1);
    }
}

TEST(Machine, OpensOnlyPagesAndStores)
{
    int refused = 0;
    // Each refusal logs one line, so five addresses make five; the accepted ones below must add
    // none, whatever the case of their scheme.
    const Log::Sink former = Log::SetSink([&](Log::Level, std::string_view) { ++refused; });
    for (const char* address : { "file:///etc/passwd", "/bin/sh", "ssh://-oProxyCommand=x", "://", "vnc://a" }) {
        Machine::OpenAddress(address);
    }
    EXPECT_EQ(refused, 5);
    for (const char* address : { "http://a.cn", "HTTPS://a.cn", "market://details?id=a", "itms-apps://a" }) {
        Machine::OpenAddress(address); // without a display nothing opens
    }
    EXPECT_EQ(refused, 5);
    Log::SetSink(former);
}

TEST(Machine, ToldNetworksCount)
{
    Machine::AssumeNetwork(Machine::Reach::None);
    EXPECT_EQ(Machine::NetworkReach(), Machine::Reach::None);
    Machine::AssumeNetwork(std::nullopt);
    // These are measured on the running machine, so only their order can be checked.
    EXPECT_GT(Machine::UsedMegabytes(), 0);
    EXPECT_GT(Machine::MemoryMegabytes(), Machine::UsedMegabytes());
}
