#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"

/// The hit-point bars over the field. Without a battle screen there are none.
class HPBar : public Tracked {
public:
    void Init();
    Maybe<Node> GetBar(ATKAndDamage& atk);
    void UpdateBarPos(ATKAndDamage& atk);
    void CloseHpBar(ATKAndDamage& atk);
    void ClosePracticeHpBar(ATKAndDamage& atk);
};
