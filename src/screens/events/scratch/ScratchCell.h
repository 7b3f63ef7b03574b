#pragma once

#include "engine/input/Touch.h"
#include "ui/kit/View.h"

class ScratchFoil;

/// One cell of the scratch card. A finger rubs its foil off with a coin; once the prize is known, the coin does what
/// the finger has left.
class ScratchCell final : public Component, public Touchable {
public:
    /// Finds its parts; before anything else.
    void Initialize();
    /// Whole again.
    void Cover();
    /// Without a show.
    void Uncover();
    /// With one, unless it is open or being opened. True when it begins.
    bool Reveal(float delay, bool isBigPrize);
    /// The cell is paid for: the finger that is on it rubs from now on.
    void LetRub() { _mayRub = true; }

    void OnDisable() override { _isHeld = false; }
    void OnPress(Touch& touch, bool down) override;
    void OnDrag(Touch& touch) override;

private:
    Routine Finishing(float delay, bool isBigPrize);
    void MoveCoin(Vec2 from, Vec2 to);
    void Burst(std::string_view effect, Vec2 at);

    Ref<ScratchFoil> _foil;
    View _coin, _reward;
    RoutineHandle _finishing;
    double _nextCrumbs = 0;
    bool _mayRub = false, _isHeld = false;
};
