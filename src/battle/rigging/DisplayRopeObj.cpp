/*
 * Poses a rope as a chain of bones: OnCreate collects the nested bones, LayAlong turns them to
 * follow markers, and SetMaterial changes the picture under the same parent.
 */
#include "battle/rigging/DisplayRopeObj.h"

#include "engine/render/Drawables.h"

void DisplayRopeObj::OnCreate()
{
    constexpr int kMostBones = 10;
    tBackParent = GetNode().Find("RopePrefab/Global_CTRL").Get();
    Maybe<Node> bone = tBackParent.Get();
    for (int i = 1; bone && i <= kMostBones; ++i) {
        // Each bone is looked up inside the one before, so the first missing number ends the
        // chain.
        bone = bone->Find(Format("bone_{0}", i));
        if (bone) {
            bones.push_back(*bone);
        }
    }
}

void DisplayRopeObj::LayAlong(const std::vector<Ref<Node>>& markers)
{
    // Upper bones turn first: an angle is worked out in the parent's space, which the step before
    // has just changed.
    for (size_t i = 0; i < bones.size() && i + 1 < markers.size(); ++i) {
        const Vec2 down = markers[i + 1]->WorldPosition() - markers[i]->WorldPosition();
        const Vec2 local = bones[i]->Parent()->Matrix().Inverse().Direction(down);
        bones[i]->SetAngle(std::atan2(-local.x, local.y) * kDegrees); // a bone grows along its y
    }
}

void DisplayRopeObj::SetMaterial(const std::optional<Material>& material)
{
    const Maybe<Node> sprite = tBackParent ? tBackParent->Find("New Sprite") : nullptr;
    const Maybe<RibbonDrawable> ribbon = sprite ? sprite->Get<RibbonDrawable>() : nullptr;
    if (ribbon && material && !material->mainTexture.empty()) {
        ribbon->SetPictureName(material->mainTexture);
    }
}
