#pragma once

#include "battle/Lists.h"

/// A stage whose right side hangs from balloons that come and fly away. Too many that carry their animal off lose it.
class BalloonStage {
public:
    /// Hangs up all that will come; their parts join the list.
    void InstantiateBalloons(ATKList& atkList);
    /// They go on after the player's turn.
    void FlyOn();
    /// No turn is spent on an empty field: the next wave comes earlier. The battle ends with the last one.
    void CheckHasBalloonInBattle();
    /// Some are on the field or will come.
    bool CanBalloonStageChangeScore() const;
    /// One has flown away with its animal.
    void CountLost() { ++_currentballoonLose; }
    int Lost() const { return _currentballoonLose; }
    const NodeList& All() const { return _balloonList; }

private:
    void BalloonAccount() const;

    NodeList _balloonList;
    int _balloonLoseCount = 0;
    int _currentballoonLose = 0;
};
