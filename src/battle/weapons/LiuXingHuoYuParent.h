#pragma once

#include "engine/object/Node.h"

/// Rains meteors or snow on one side. The drops start at its children, in an order that both sides of a battle share.
class LiuXingHuoYuParent : public Component {
public:
    /// `atnCoe`: factor of each drop's damage. Of one rain only the first drop that reaches a part hurts it.
    void OnShot(
        float atnCoe, Maybe<Node> attacker, bool isLiuXing, bool bFaceToLeft, bool bTreasureSkill, int shotCount);
    /// What is falling vanishes, and what was to come never does.
    void StopShot();

private:
    struct Rain {
        float atnCoe = 1;
        Ref<Node> attacker;
        bool isLiuXing = true;
        bool bFaceToLeft = false;
        bool bTreasureSkill = false;
        int groupID = 0;
    };
    Routine CreateFire(float duration, Vec2 pos, Rain rain);

    std::vector<Ref<Node>> liuXingList;
    std::vector<RoutineHandle> _coming;
};
