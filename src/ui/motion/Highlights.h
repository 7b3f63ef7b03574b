#pragma once

#include "engine/object/Node.h"

/// A finger that points at its widget once that has shown for a while.
class FingerRun : public Component {
public:
    void Describe(Settings& settings) override { settings("waitTime", waitTime); }
    void OnEnable() override { _wait = Start(ShowLater()); }
    void OnDisable() override;

    int waitTime = 6; // seconds

private:
    Routine ShowLater();
    void MakeFinger();

    Ref<Node> _finger;
    RoutineHandle _wait;
};

/// A glow that runs round an item's icon, in the colour of its quality.
class ItemLightRun : public Component {
public:
    void Init(int itemId);
    void CloseLightRun();
    void Describe(Settings& settings) override;

    float scaleX = 1.5f, scaleY = 1.5f;
    Vec2 position;

private:
    Maybe<Node> CreateObj();
};

/// Keeps a highlight on its sprite in proportion with it.
class QoGlassTools : public Component {
public:
    void Describe(Settings& settings) override;
    void OnFrame() override;

    std::string glassSpriteName;
    Vec2 InitialSize; // of the sprite, when the highlight has the size and place below
    Vec2 glassInitialSize, offset;
};
