#pragma once

struct Options;

/// Puts the engine together, runs the game until it ends and leaves everything saved.
void RunProgram(const Options& options);
