#pragma once

class Node;

namespace Util {

/// Plays the clip that introduces a hero on a sprite, or with `play` off hides it. The engine decodes no movies: a
/// clip is the pictures "video-<typeID>-" with their numbers. Without any the sprite stays hidden.
void VideoPlayHD(int typeID, bool play, Node& screen);

}
