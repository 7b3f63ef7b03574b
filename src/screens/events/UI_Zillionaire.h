#pragma once

/// The dice board.
class UI_Zillionaire {
public:
    static bool IsShow();
    static bool HasRedPoint();
};
