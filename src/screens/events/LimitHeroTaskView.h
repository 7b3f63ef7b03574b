#pragma once

/// The tasks that earn summons of a limited hero.
class LimitHeroTaskView {
public:
    static bool HasRed();
};
