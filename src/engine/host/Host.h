#pragma once

#include "base/Callback.h"
#include "base/Geometry.h"

#include <functional>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

union SDL_Event;
struct SDL_Window;

/// The window and the loop that runs the world's frames at an even pace. Without a window the loop runs all the same.
class Host {
public:
    struct Start {
        std::string title;
        int width = 1280;
        int height = 720;
        bool window = true;
        bool pictures = false; // without a window: draw all the same, into memory
    };

    static Host& Instance();

    /// Opens the window and puts its device in use. Without a display it says so and goes on as if no window had been
    /// asked for.
    void Open(const Start& start);
    /// The end of the program: tells the listeners, clears the world, saves the preferences and closes the window.
    void Close();
    bool HasWindow() const { return _window != nullptr; }

    /// Runs frames until `Quit`, the window's closing or the system's wish to end. A paused program runs none and costs
    /// nothing. With `seconds` it also ends after so much time.
    void Run(float seconds = std::numeric_limits<float>::infinity());
    /// Runs so many seconds of frames without waiting between them.
    void RunAhead(float seconds);
    void Quit() { _quitting = true; }
    bool Quitting() const { return _quitting; }

    void SetTitle(const std::string& title);
    /// Frames a second: 60 or 30.
    void SetFrameRate(int perSecond) { _frameRate = perSecond; }
    int FrameRate() const { return _frameRate; }
    void SetKeepAwake(bool on); // the screen neither dims nor locks while the game runs
    /// It pauses while its window is minimised or hidden, but not behind another one: two can play on one desktop.
    bool Paused() const { return _paused; }

    /// Hears true before the program pauses and false when it goes on. On a phone it may be ended while it pauses:
    /// save what matters.
    void WhenPaused(Callback<bool> listener) { _pauseListeners.push_back(std::move(listener)); }
    /// Hears that the program ends, while everything is still there.
    void WhenQuitting(Callback<> listener) { _quitListeners.push_back(std::move(listener)); }

    /// Sees pointer and key events first; those for which it says true don't reach the interface.
    void SetEventFilter(std::function<bool(const SDL_Event&)> filter) { _eventFilter = std::move(filter); }

    /// What the last frame shows, as a PNG file. False and a log line when it can't be written.
    bool SaveScreen(std::string_view path) const;

private:
    Host() = default;
    bool OpenWindow(const Start& start);
    void RunOneFrame(double seconds);
    void TakeEvents();
    void TakeWindowEvent(int event);
    void SetPaused(bool paused);
    void WaitForDisplay(bool wait);
    void WaitForNextFrame();

    SDL_Window* _window = nullptr;
    std::vector<Callback<bool>> _pauseListeners;
    std::vector<Callback<>> _quitListeners;
    std::function<bool(const SDL_Event&)> _eventFilter;
    double _lastFrame = 0;
    double _nextFrame = 0;
    int _frameRate = 60;
    bool _visible = true;
    bool _heldUp = false; // by the display, in the last frame
    bool _waits = true; // for the display
    bool _keepsAwake = false;
    bool _paused = false;
    bool _quitting = false;
};
