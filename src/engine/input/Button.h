#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Node.h"

#include <string>

/// How a button answers the finger: it sinks and widens, shows its pressed picture ("ui-btn" → "ui-btn-pressed") with
/// the label lowered, and is grey while off. Clicks are the click listener's.
class Button : public Component, public Touchable {
public:
    bool Interactive() const { return _interactive; }
    /// Off: grey, and its node isn't told of clicks. It still covers what lies below.
    void SetInteractive(bool interactive);
    /// The picture at rest; the node's sprite has it until the button changes it.
    void SetPicture(std::string_view name);

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnPress(Touch& touch, bool down) override;
    void OnDragOver(Touch& touch, Node& dragged, bool over) override;

private:
    void Show(bool pressed);
    void ShowInteractive();

    bool _interactive = true;
    bool _squash = true;
    std::string _picture;
    float _sink = 8; // design pixels by which the labels sink
    bool _pressed = false;
};
