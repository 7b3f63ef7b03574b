#pragma once

/// A wheel that turns clockwise, slows down and stops at a chosen angle. Angles are degrees.
class WheelSpin {
public:
    /// From where it stands, also while it turns.
    void Start(float endAngle);
    void Update(float deltaTime);
    bool Turning() const { return Duration >= 0; }
    /// 0 to 360.
    float Angle() const { return _angle; }

private:
    float Duration = -1; // seconds of slowing down that are left
    float EndAngle = 0;
    float _angle = 0;
};
