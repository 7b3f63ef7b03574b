#pragma once

#include "base/Numbers.h"
#include "battle/field/ContinueDamageInfo.h"

#include <cmath>
#include <vector>

/// A number with two decimals. Both sides of a battle go on with what they have sent or received, so that they hold
/// identical ones.
class TwoDecimals {
public:
    TwoDecimals(float value = 0)
        : _value(static_cast<float>(RoundHalfToEven(static_cast<double>(value), 2)))
    {
    }
    operator float() const { return std::abs(_value) < 0.001f ? 0 : _value; }

private:
    float _value;
};

struct QoVector3 {
    TwoDecimals x, y, z;
};
struct QoVector4 {
    TwoDecimals x, y, z, w;
};

/// The physics of a rope, board, knot or animal with what hangs on it: one entry for each of its bodies, in the order
/// of the tree.
struct RigidbodyStateInfo {
    int _psoID = 0; // its place in the formation
    std::vector<float> _angularVelocity {};
    std::vector<QoVector3> _velocity {};
    std::vector<QoVector3> _worldPos {};
    std::vector<QoVector3> _worldRot {}; // the angle in x
};

/// One side's part of a shot.
struct AttackNetInfo {
    std::vector<QoVector4> _propPosList {}; // field props: place, id and star
    std::vector<QoVector3> _propVelocityList {}; // may be shorter
    QoVector3 _stonePos; // where the weapon starts
    QoVector3 _dir;
    float _magnitude = 0;
    int _pelkoID = 0; // place of the animal that shoots
    std::vector<RigidbodyStateInfo> _objList {};
};

struct HpInfo {
    int atkID = 0;
    float hp = 0;
    int dirDeath = 0; // 1: it didn't fall with something above it
    std::vector<ContinueDamageInfo> continueDamageList {};
};

/// One side's state at the end of a turn.
struct AttackOverNetInfo {
    std::vector<RigidbodyStateInfo> _objList {};
    std::vector<HpInfo> _hpInfoList {};
    int _getOneMoreAttackThisAround = 0;
    int _forceInsProp = 0; // 1: the next turn begins with a prop
    int _JuJiTimes = 0; // sniper's shots left
    int _hasTuziDeathThisAround = 0;
    int _beastPower = 0;
};
