#pragma once

#include "engine/object/Routine.h"
#include "features/events/spring/SpringHurtParam.h"
#include "ui/kit/View.h"

/// Firecrackers fly at the monster and burst, and what they gave is shown. Meanwhile the overlay takes all taps.
class SpringHitShow : public Tracked {
public:
    /// `stage` has the animator, and the overlay somewhere below it.
    void Bind(View stage);
    void Play(std::vector<SpringDamageInfo> hits, bool maySkip);
    /// Goes straight to the rewards; nothing happens unless it plays.
    void Finish();

private:
    void ShowNumbers(bool one);
    Routine ShowSpringMusic_1(int hits);
    Routine ShowSpringMusic_2(int hits);
    void OnHurtContinueClick();

    View _stage, _hurtParent;
    std::vector<SpringDamageInfo> _showList; // empty while nothing plays
    bool _maySkip = false;
};
