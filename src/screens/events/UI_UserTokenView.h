#pragma once

/// The pages of the season's pass.
class UI_UserTokenView {
public:
    enum class BaseUITypes { Reward };

    static void Display(BaseUITypes page); // in the top screen
};
