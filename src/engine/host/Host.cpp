#include "engine/host/Host.h"

#include "base/Bytes.h"
#include "engine/host/DesktopWindow.h"
#include "engine/host/Events.h"
#include "engine/input/Input.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Interface.h"

#include <SDL.h>
#include <chrono>
#include <csignal>
#include <thread>

namespace {

using SteadyClock = std::chrono::steady_clock;

volatile std::sig_atomic_t endWanted = 0;

double Now() { return std::chrono::duration<double>(SteadyClock::now().time_since_epoch()).count(); }

void SleepUntil(double time) { std::this_thread::sleep_for(std::chrono::duration<double>(time - Now())); }

}

Host& Host::Instance()
{
    static Host host;
    return host;
}

void Host::Open(const Start& start)
{
    _quitting = _paused = _heldUp = _keepsAwake = false;
    _visible = _waits = true;
    const auto end = [](int) { endWanted = 1; };
    std::signal(SIGINT, end);
    std::signal(SIGTERM, end);
    if (std::signal(SIGHUP, end) == SIG_IGN) { // it shall outlive its terminal
        std::signal(SIGHUP, SIG_IGN);
    }
    if (!start.window || !OpenWindow(start)) {
        Device::Use((start.pictures ? MakeMemoryDevice : MakeCountingDevice)(start.width, start.height));
    }
    Interface::SetScreen(Device::Instance().Size());
    _lastFrame = Now();
}

bool Host::OpenWindow(const Start& start)
{
    SDL_SetHint(SDL_HINT_APP_NAME, start.title.c_str()); // for the desktop's volume control
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // who goes to another window by a touch means that touch
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    _window = OpenDesktopWindow(
        start.title, start.width, start.height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    if (!_window) {
        Log::Warning("There is no display ({0}): running without a window", SDL_GetError());
        return false;
    }
    Device::Use(MakeWindowDevice(_window));
    SDL_ShowWindow(_window); // not before: the device may need another one, which would show elsewhere
    ConnectInput();
    return true;
}

void Host::Close()
{
    for (const Callback<>& listener : std::exchange(_quitListeners, {})) {
        Guarded("Quit", [&] { listener(); });
    }
    _pauseListeners.clear();
    World::Instance().Reset();
    Preferences::Save();
    Background::Finish();
    Device::Use(MakeCountingDevice(1280, 720));
    if (_window) {
        SDL_DestroyWindow(std::exchange(_window, nullptr));
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
}

void Host::Run(float seconds)
{
    _lastFrame = std::max(_lastFrame, Now() - Clock::MaxFrame()); // a run that follows another goes on with its time
    _nextFrame = Now();
    const double end = _nextFrame + seconds;
    while (!_quitting && Now() < end) {
        const bool wasPaused = _paused;
        TakeEvents();
        const double now = Now();
        if (!_paused) {
            RunOneFrame(wasPaused ? 0 : now - _lastFrame); // a pause isn't game time
            WaitForNextFrame();
        }
        _lastFrame = now;
    }
}

void Host::RunAhead(float seconds)
{
    const double frame = 1.0 / _frameRate;
    const int frames = ToInt(std::ceil(seconds / frame));
    for (int i = 0; i < frames && !_quitting; ++i) {
        TakeEvents();
        RunOneFrame(frame);
    }
}

void Host::RunOneFrame(double seconds)
{
    Input::Step();
    World::Instance().RunFrame(seconds);
    Preferences::Update(Clock::UnscaledNow());
    constexpr double kTooLong = 0.25;
    const bool heldUpBefore = std::exchange(_heldUp, Device::Instance().Waited() > kTooLong);
    if (heldUpBefore && _heldUp) {
        WaitForDisplay(false);
    }
}

/// Some desktops take only one picture a second from a window that nobody sees, and don't tell it. The game goes on
/// without them until the player is back.
void Host::WaitForDisplay(bool wait)
{
    if (std::exchange(_waits, wait) != wait) {
        Device::Instance().SetVSync(wait);
    }
}

/// The display's own pace may be slower or faster than ours. When both are the same, waking a little early leaves the
/// last word to the display, so that no frame misses its turn.
void Host::WaitForNextFrame()
{
    constexpr double kEarly = 0.002;
    _nextFrame = std::max(_nextFrame + 1.0 / _frameRate, Now());
    SleepUntil(_nextFrame - kEarly);
}

void Host::TakeEvents()
{
    constexpr int kPausedWait = 250; // milliseconds, then it looks whether the program shall end
    SDL_Event event;
    bool any = _window && (_paused ? SDL_WaitEventTimeout(&event, kPausedWait) : SDL_PollEvent(&event));
    for (; any; any = SDL_PollEvent(&event)) {
        switch (event.type) {
        case SDL_QUIT:
            _quitting = true;
            break;
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_APP_DIDENTERFOREGROUND:
            _visible = event.type == SDL_APP_DIDENTERFOREGROUND;
            SetPaused(!_visible); // now: the next look for events may not return until the program is back
            break;
        case SDL_WINDOWEVENT:
            TakeWindowEvent(event.window.event);
            break;
        default:
            if (!_eventFilter || !_eventFilter(event)) {
                TakeInputEvent(event, _window, Now() - _lastFrame);
            }
        }
    }
    _quitting |= endWanted != 0;
    SetPaused(!_visible);
}

void Host::TakeWindowEvent(int event)
{
    switch (event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        Interface::SetScreen(Device::Instance().Size());
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_ENTER:
        WaitForDisplay(true);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
        _visible = false;
        break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_SHOWN:
        _visible = true;
        break;
    default:
        break;
    }
}

void Host::SetPaused(bool paused)
{
    if (_paused == paused) {
        return;
    }
    _paused = paused;
    SetKeepAwake(_keepsAwake);
    Input::CancelFingers();
    const auto listeners = _pauseListeners; // one may add another
    for (const Callback<bool>& listener : listeners) {
        Guarded("Pause", [&] { listener(paused); });
    }
    if (paused) {
        Preferences::Save();
    }
    _nextFrame = Now();
}

void Host::SetTitle(const std::string& title)
{
    if (_window) {
        SDL_SetWindowTitle(_window, title.c_str());
    }
}

void Host::SetKeepAwake(bool on)
{
    _keepsAwake = on;
    if (_window) {
        (on && !_paused ? SDL_DisableScreenSaver : SDL_EnableScreenSaver)();
    }
}

bool Host::SaveScreen(std::string_view path) const
{
    const Bytes png = Device::Instance().Capture().ToPng();
    return !png.empty() && Files::Write(path, AsText(png));
}
