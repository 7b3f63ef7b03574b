#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// A small balloon for each one of the stage: it beats while that one flies, ticked off once shot down and
/// crossed out once it has escaped.
class BalloonIcons final : public BattleDisplay {
public:
    void Open() override;

private:
    void BalloonIconClosed(Maybe<EventParam> param);
    void BalloonTweenAniChanged(Maybe<EventParam> param);

    Dict<int, Ref<Node>> balloonDic;
};
