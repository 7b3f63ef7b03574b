#pragma once

/// The summons of a limited hero.
class UI_LimitHeroActivity {
public:
    static bool IsShow();
};
