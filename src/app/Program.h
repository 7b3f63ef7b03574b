#pragma once

#include <functional>

struct Options;

/// Puts the engine together, runs the game until it ends and leaves everything saved.
void RunProgram(const Options& options);
/// The same start and end, but `play` runs the frames between them.
void RunProgram(const Options& options, const std::function<void()>& play);
