#include "util/Objects.h"

void Util::ReturnToZero(Node& child, Node& parent, bool setLayer)
{
    child.SetParent(&parent, false);
    child.SetPose({}, 0);
    child.SetScale(1);
    if (setLayer) {
        child.SetLayer(parent.Layer(), true);
    }
}
