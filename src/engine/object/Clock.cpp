/*
 * Keeps one global state that Advance moves on by a frame and the getters read. Capped, scaled
 * time drives Delta, Now and the fixed steps; real time drives the unscaled pair. There is no
 * lock.
 */
#include "engine/object/Clock.h"
#include "engine/object/ClockLead.h"

#include <algorithm>
#include <limits>

namespace {

struct State {
    float delta = 0;
    float unscaledDelta = 0;
    double now = 0;
    double unscaledNow = 0;
    double lead = 0;
    double fixedDue = 0; // game time that no fixed step has covered yet
    int64_t frames = 0;
    float scale = 1;
    float fixedStep = 0.01f;
    float maxFrame = 1.f / 3;
};

State state;

}

namespace Clock {

float Delta() { return state.delta; }
float UnscaledDelta() { return state.unscaledDelta; }
double Now() { return state.now; }
// The lead stays until SetLead or Reset changes it; Advance leaves it alone.
double UnscaledNow() { return state.unscaledNow + state.lead; }
int64_t FrameCount() { return state.frames; }
float Scale() { return state.scale; }
float FixedStep() { return state.fixedStep; }
float StepShare() { return std::min(static_cast<float>(state.fixedDue / state.fixedStep), 1.f); }
float MaxFrame() { return state.maxFrame; }

void SetScale(float scale) { state.scale = std::max(scale, std::numeric_limits<float>::denorm_min()); }
void SetFixedStep(float seconds) { state.fixedStep = std::max(seconds, 0.001f); }
void SetMaxFrame(float seconds) { state.maxFrame = std::max(seconds, state.fixedStep); }

void SetLead(double seconds) { state.lead = std::max(seconds, 0.0); }

int Advance(double realSeconds)
{
    realSeconds = std::max(realSeconds, 0.0);
    state.unscaledDelta = static_cast<float>(realSeconds);
    state.unscaledNow += realSeconds;
    const double scaled = std::min<double>(realSeconds, state.maxFrame) * state.scale;
    state.delta = static_cast<float>(scaled);
    state.now += scaled;
    ++state.frames;
    state.fixedDue += scaled;
    constexpr double kRounding = 1e-9; // ten frames of 0.001 s make one step of 0.01 s
    // A frame of 0.025 s at scale 1 gives 2 steps and leaves about 0.005 s for the next frame, so
    // StepShare tells about 0.5.
    const int steps = static_cast<int>((state.fixedDue + kRounding) / state.fixedStep);
    // kRounding can grant a step slightly early, which would leave a tiny negative rest.
    state.fixedDue = std::max(state.fixedDue - steps * static_cast<double>(state.fixedStep), 0.0);
    return steps;
}

// Scale, step length, frame cap and lead return to their defaults too.
void Reset() { state = State(); }

}
