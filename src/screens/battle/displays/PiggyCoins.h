#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// In ranked battles a coin flies from each animal that is killed into the piggy bank.
class PiggyCoins final : public BattleDisplay {
public:
    void Open() override;

private:
    void EventShowAnimalDeathMoneyAward(Maybe<EventParam> param);
    void RefreshPiggyLabel();

    Ref<Node> tPiggy;
    int _UI_CurBattleSumPiggyAward = 0;
};
