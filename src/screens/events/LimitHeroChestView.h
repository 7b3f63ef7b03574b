#pragma once

/// The chests of a limited hero.
class LimitHeroChestView {
public:
    static bool HasRed();
};
