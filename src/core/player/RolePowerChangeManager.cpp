/*
 * Announces a rise in power once the animation of its cause has had its time. `ChangePower` stores
 * the old power and sets the delay, then `Update` counts down and compares.
 */
#include "core/player/RolePowerChangeManager.h"

#include "core/player/PlayerPower.h"
#include "engine/object/Clock.h"
#include "ui/framework/Overlays.h"

#include <array>

namespace {

constexpr std::array<float, 16> timeArr
    = { 0, 0.5f, 5, 0.667f, 4.5f, 0, 0, 0, 1, 1.167f, 1.5f, 0, 0, 0, 0, 0.5f }; // seconds, by `PowerChangeType`

}

void RolePowerChangeManager::ChangePower(PowerChangeType type, int oldPower, bool isInRoom)
{
    _oldPower = oldPower;
    _isInRoom = isInRoom;
    _isZeroShow = false;
    if (const auto place = static_cast<size_t>(type); place < timeArr.size()) {
        _delayTime = timeArr[place];
        // Runs at once, so a change with no delay is shown within this call.
        Update();
    }
}

void RolePowerChangeManager::Update()
{
    if (_delayTime <= 0 && !_isZeroShow) {
        _isZeroShow = true;
        PlayerPower& player = PlayerPower::Instance();
        // Read only after the wait, so the result includes whatever else changed meanwhile.
        const int newPower = _isInRoom ? player.GetRoomPower() : player.GetPlayerPower();
        const auto tips = PlayerNews::Instance();
        if (tips && _oldPower < newPower) {
            tips->ShowFightPowerChange(_oldPower, newPower, _isInRoom);
        }
    }
    _delayTime -= Clock::Delta();
}
