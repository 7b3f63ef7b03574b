/*
 * Helpers for single nodes: recognising one by its name, destroying it now or later, and resetting
 * it under a new parent.
 */
#include "util/Objects.h"
#include "engine/object/Routine.h"
#include "engine/object/World.h"

bool Util::GameObjectManager::chk(std::string_view name)
{
    constexpr std::string_view list[]
        = { "BiQi", "Cabbage", "Carrot", "Mushroom", "Pepper", "Pod", "Potato", "Ternip" };
    // A match anywhere in the name is enough, so "Carrot_01" counts.
    return std::ranges::any_of(list, [=](std::string_view entry) { return Text::Contains(name, entry); });
}

void Util::GameObjectManager::DestoryObject(Node& obj, float t)
{
    if (t > 0) {
        World::Instance().DestroyAfter(obj, t);
    } else {
        obj.Destroy();
    }
}

void Util::ReturnToZero(Node& child, Node& parent, bool setLayer)
{
    // The parent comes first, so that the zero pose and unit scale are set under it.
    child.SetParent(&parent, false);
    child.SetPose({}, 0);
    child.SetScale(1);
    if (setLayer) {
        child.SetLayer(parent.Layer(), true);
    }
}
