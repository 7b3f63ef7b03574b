#pragma once

#include "core/EventParam.h"
#include "ui/framework/UI_BasicObj.h"

/// The banner that drops in over any screen when an achievement is reached. It takes no touches.
class UI_ReachAchieve final : public UI_BasicObj {
public:
    UI_ReachAchieve();

private:
    void ReachAchieve(Maybe<EventParam> param);
    Routine Play();
};
