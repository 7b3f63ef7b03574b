#pragma once

#include "tests/journey/Journey.h"

#include <random>

/// Touches whatever is there, by a seed. The test fails when a frame freezes, a mask stays or nothing can be tapped.
class Monkey {
public:
    /// Seconds of the processor for one frame, which the sanitizers slow down.
    static constexpr double kFrozen = 2;

    Monkey(Journey& journey, uint32_t seed);

    /// One tap, drag or word, and the wait for what follows. At the login he goes in again.
    void Step();
    /// For so many seconds of the game.
    void Play(double seconds);
    void AwaitCalm();

    bool OneIn(int times) { return _chance() % static_cast<uint32_t>(times) == 0; }
    template <class T> void Shuffle(std::vector<T>& things) { std::ranges::shuffle(things, _chance); }
    int Steps() const { return _steps; }

private:
    void LetIn();
    void TouchATarget();
    Vec2 Anywhere();
    void Note(std::string deed);
    [[noreturn]] void Fail(std::string_view why);

    Journey& _journey;
    std::mt19937 _chance;
    std::map<std::string, int> _taps; // by kind of target: he likes what is new
    std::vector<std::string> _lastDeeds;
    int _steps = 0;
};

/// ENDURANCE makes the runs so many times longer, SEED gives them another course.
int EnduranceFactor();
uint32_t EnduranceSeed();
