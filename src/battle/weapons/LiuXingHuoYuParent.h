#pragma once

#include "engine/object/Node.h"

/// Rains meteors or snow on one side.
class LiuXingHuoYuParent : public Component {
public:
    void OnShot(
        float atnCoe, Maybe<Node> attacker, bool isLiuXing, bool bFaceToLeft, bool bTreasureSkill, int shotCount);
    void StopShot();
};
