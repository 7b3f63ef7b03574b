#pragma once

#include "core/EventParam.h"

#include <vector>

/// One throw of a die, and the square on which it ends.
struct DiceGrid {
    static constexpr int kMora = 1, kQuiz = 2; // all other kinds are rewards

    int Type = 0;
    int Step = 0; // the die's face
    bool IsBig = false;
    int AwardId = 0; // the square's kind
    int RandomEventId = 0; // a quiz's place among the event's questions
};

/// `EID_DiceGrid`
struct DiceGirdListParam : EventParam {
    std::vector<DiceGrid> DiceGrids;
    bool IsTen = false; // the server has played the games on the way
    int StartPoint = 0; // before the roll
    bool IsReset = false;
};

/// `EID_RockPaperScissors`
struct RockPaperScissorsParam : EventParam {
    int FinalType = 0; // the server's hand, 1 to 3
};

/// `EID_RandomQuestion`
struct RandomQuestionParam : EventParam {
    int Id = 0;
};
