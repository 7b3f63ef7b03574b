#pragma once

#include "ui/kit/View.h"

class ScratchFoil;

/// One cell of the scratch card. Once the prize is known, a coin rubs its foil off.
class ScratchCell final : public Component {
public:
    /// Finds its parts; before anything else.
    void Initialize();
    /// Whole again.
    void Cover();
    /// Without a show.
    void Uncover();
    /// With one, unless it is open or being opened. True when it begins.
    bool Reveal(float delay, bool isBigPrize);

private:
    Routine Finishing(float delay, bool isBigPrize);
    void MoveCoin(Vec2 from, Vec2 to);
    void Burst(std::string_view effect, Vec2 at);

    Ref<ScratchFoil> _foil;
    View _coin, _reward;
    RoutineHandle _finishing;
    double _nextCrumbs = 0;
};
