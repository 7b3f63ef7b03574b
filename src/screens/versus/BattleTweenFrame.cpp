/*
 * Moves the centre node four units a frame towards the side of the after value, until the
 * remaining seconds run out.
 */
#include "screens/versus/BattleTweenFrame.h"

#include "engine/object/Clock.h"

void BattleTweenFrame::OnFrame()
{
    constexpr float kStep = 4; // a frame, however long that takes
    if (!_arenaMove || _arenaTime <= 0) {
        return;
    }
    _arenaTime -= Clock::Delta();
    Node& center = Child("FR_VScenter");
    center.SetPosition({ center.Position().x + (_arenaBeforeX < _arenaAfterX ? kStep : -kStep), 0 });
}
