/*
 * Moves a light round a ring by adding up the way it has gone and wrapping that to a cell. Start
 * comes first, then Update with the time passed until Active() is false; from then on Value()
 * gives the target. Unless End cuts the run short, it stops only on the target's cell, so the
 * target must be a cell of the ring, counted from 0.
 */
#include "util/battle/BandAid.h"

#include "base/Numbers.h"

#include <algorithm>

namespace {

// A way of 9.6 on 8 cells rounds to 10 and lights cell 2; at least 1 cell keeps the remainder from
// dividing by zero.
int Cell(float way, int cells) { return ToInt(RoundHalfToEven(way)) % std::max(cells, 1); }

}

void BandAid::Start(int maxValue, float speed, float maxTime, int targetValue)
{
    _curValue = 0;
    _maxValue = std::max(maxValue, 1);
    _speed = speed;
    _active = true;
    _maxTime = maxTime > 0 ? maxTime : 1;
    _targetValue = targetValue;
}

int BandAid::Value() const { return _active ? Cell(_curValue, _maxValue) : _targetValue; }

void BandAid::Update(float deltaTime)
{
    if (_maxTime <= 0 && Value() == _targetValue) {
        _active = false;
        return;
    }
    _maxTime -= deltaTime;
    _curValue += _speed * deltaTime;
}

void BandAid::End()
{
    _active = false;
    _maxTime = 0;
    _curValue = static_cast<float>(_targetValue);
}

void BandAidCircle::Start(
    int targetValue, int maxValue, float acceleration, float minVelocity, float velocity, float maxTime)
{
    *this = BandAidCircle();
    _targetValue = targetValue;
    _maxValue = maxValue;
    _acceleration = acceleration;
    _minVelocity = minVelocity;
    _velocity = velocity;
    _maxTime = maxTime;
    _active = true;
}

int BandAidCircle::Value() const { return _active ? Cell(_curValue, _maxValue) : _targetValue; }

void BandAidCircle::Update(float deltaTime)
{
    if (!_active) {
        return;
    }
    _lastingTime += deltaTime;
    _curValue = _GetLength();
    _active = Value() != _targetValue || _lastingTime < _maxTime;
}

void BandAidCircle::End()
{
    _active = false;
    _maxTime = 0;
    _curValue = static_cast<float>(_targetValue);
}

float BandAidCircle::_GetMaxHeadTime() const
{
    // Needs a positive acceleration and a velocity not below the minimum. Getting from 1 to 5 at 2
    // takes 2 seconds, but half of _maxTime is the limit, so that speeding up and slowing down
    // never overlap.
    return std::min(_maxTime / 2, (_velocity - _minVelocity) / _acceleration);
}

float BandAidCircle::_GetLength() const
{
    const float head = _GetMaxHeadTime();
    const float speedingUp = std::min(_lastingTime, head);
    const float cruising = std::clamp(_lastingTime - head, 0.f, _maxTime - 2 * head);
    const float slowingDown = std::clamp(_lastingTime - (_maxTime - head), 0.f, head);
    const float left = head - slowingDown;
    // With acceleration 2, speeds 1 and 5 and 10 seconds, the whole way is 10 + 4 + 24 + 4 = 42
    // cells. After that time only the first term grows, so the light creeps on at the minimum
    // speed to its target.
    return _minVelocity * _lastingTime + _acceleration * speedingUp * speedingUp / 2
        + (_velocity - _minVelocity) * cruising + _acceleration * (head * head - left * left) / 2;
}
