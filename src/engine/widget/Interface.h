#pragma once

#include "base/Geometry.h"
#include "engine/object/Node.h"

/// The plane on which all screens lie: design pixels, the origin in the middle, y up. The design is 1280 × 720; a wider
/// display shows more width, a taller one more height.
namespace Interface {

/// The topmost node of all widgets ("UIRoot"), made on first use; it outlives scenes.
Node& Root();

/// The display's size in pixels. Everything lays itself out again when it changes.
void SetScreen(Vec2 pixels);
Vec2 Screen();
/// Design pixels from edge to edge.
Vec2 Size();
/// What stays in view on every display.
void SetDesign(Vec2 size);
float PixelScale(); // display pixels for one design pixel
/// Grows with each change of the display or the design.
uint32_t Version();

Vec2 FromScreen(Vec2 pixel); // pixels count from the top left
Vec2 ToScreen(Vec2 design);
Affine ScreenMatrix(); // the same for many points

/// Draws all depth groups on the device, in order. It is the last drawing of a frame.
void Draw();

}
