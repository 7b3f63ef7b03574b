/*
 * Shows a flower's strength by its picture, with levels held between 1 and 3, so 5 looks like 3.
 */
#include "battle/field/DazuihuaChangeTexture.h"

#include "engine/render/Drawables.h"

void DazuihuaChangeTexture::ChangeStrength(Node& knot, int level)
{
    constexpr int kStrongest = 3;
    if (const Maybe<Node> flower = knot.Find("ZhanglangFlag")) {
        flower->GetBelow<PictureDrawable>()->SetPictureName(
            Format("weapon-flower-{0}", std::clamp(level, 1, kStrongest)));
    }
}
