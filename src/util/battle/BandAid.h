#pragma once

/// A light that runs round a ring of cells and stops at a chosen one, after a while at the earliest.
class BandAid {
public:
    void Start(int maxValue, float speed, float maxTime, int targetValue);
    void Update(float deltaTime);
    void End();
    bool Active() const { return _active; }
    int Value() const; // the cell that is lit

private:
    float _curValue = 0; // cells gone
    int _maxValue = 1; // cells of the ring
    float _speed = 1; // cells a second
    bool _active = false;
    int _targetValue = 0;
    float _maxTime = 1; // seconds before it may stop
};

/// The same, but it picks up speed, runs on and slows down again.
class BandAidCircle {
public:
    void Start(int targetValue, int maxValue, float acceleration, float minVelocity, float velocity, float maxTime);
    void Update(float deltaTime);
    void End();
    bool Active() const { return _active; }
    int Value() const;

private:
    float _GetMaxHeadTime() const; // seconds of picking up speed, and of slowing down
    float _GetLength() const; // cells gone after `_lastingTime`

    int _targetValue = 0;
    int _maxValue = 0;
    float _acceleration = 0; // cells a second, each second
    float _velocity = 0;
    float _minVelocity = 1; // at the beginning and at the end
    float _maxTime = 0;
    bool _active = false;
    float _lastingTime = 0;
    float _curValue = 0;
};
