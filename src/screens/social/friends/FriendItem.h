#pragma once

#include "core/player/PlayerSocial.h"
#include "engine/input/Touch.h"
#include "ui/kit/View.h"

namespace FriendItem {

/// A <ContactCard>: who he is and whether he is there.
void Refresh(View row, const PlayerSocial::FriendData& contact, bool chosen);

}

/// On a row whose "BodyRoot" a finger pulls aside: to the left it bares "FR_Delete", to the right it covers it again.
class SlidingRow final : public Component, public Scroller {
public:
    void setButtonMove(bool isNormal);

    bool CanScroll(Vec2 axis) const override { return axis.x != 0; }
    void OnScrollStart(Touch& touch) override { setButtonMove(touch.Travel().x >= 0); }
    void OnScroll(Touch&) override { }

private:
    bool _isNormal = true;
};
