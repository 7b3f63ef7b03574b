/*
 * Shows a numbered picture clip on a node, setting the prefix first so that Frames tells whether
 * this clip has pictures.
 */
#include "ui/motion/Video.h"

#include "engine/widget/FrameAnimation.h"
#include "engine/widget/Sprite.h"

void Util::VideoPlayHD(int typeID, bool play, Node& screen)
{
    Sprite& sprite = screen.GetOrAdd<Sprite>();
    FrameAnimation& clip = screen.GetOrAdd<FrameAnimation>();
    clip.SetPrefix(Format("video-{0}-", typeID));
    const bool shows = play && !clip.Frames().empty();
    sprite.SetEnabled(shows);
    clip.SetEnabled(shows);
}
