#pragma once

#include "base/Callback.h"

/// Brings the floors of the engine together: makes all component classes known by name and has the world's frames run
/// physics and draw cameras and interface. Once, before the first scene.
void InstallEngine();
/// Draws last in every frame, above the interface, as long as its owner lives.
void SetOverlay(Callback<> draw);
/// Cameras and interface, as they are now; each frame ends with it.
void DrawFrame();
