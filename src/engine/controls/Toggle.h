#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

#include <string_view>

/// A switch that a click turns. In a group only one is on.
class Toggle : public Component, public Touchable {
public:
    bool On() const { return _on; }
    void SetOn(bool on, bool notify = true);
    /// 0: in no group.
    int Group() const { return _group; }
    void SetGroup(int group) { _group = group; }

    Handlers<bool> onChange;

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnClick(Touch& touch) override;

private:
    void Show();

    bool _on = false;
    int _group = 0;
    bool _mayBeNone = false; // a click turns off the only one that is on
    Ref<Node> _mark; // shows while on
    Ref<Node> _offMark; // shows while off
};
