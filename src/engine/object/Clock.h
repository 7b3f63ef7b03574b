#pragma once

#include <cstdint>

/// Game time. It moves only when the world runs a frame, so a test that runs frames itself decides how time passes.
namespace Clock {

/// Length of this frame in game time: real length, at most `MaxFrame`, times the scale.
float Delta();
float UnscaledDelta();
/// Seconds of game time since the start.
double Now();
/// Seconds since the start at scale 1, long frames counted in full.
double UnscaledNow();
int64_t FrameCount();

float Scale();
/// Never exactly 0: 0 becomes the smallest positive number, at which time stands still all the same.
void SetScale(float scale);
/// Length of one physics step. A faster game runs more steps, never longer ones.
float FixedStep();
void SetFixedStep(float seconds);
/// The part of the next physics step whose time has come already, 0 to 1.
float StepShare();
float MaxFrame();
void SetMaxFrame(float seconds);

/// For the world's frame: takes the real length of a frame; returns how many fixed steps are due.
int Advance(double realSeconds);
void Reset();

}
