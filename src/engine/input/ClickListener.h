#pragma once

#include "engine/input/Input.h"

#include <string>
#include <variant>

/// Tells others what happens to its node under a finger. Each handler gets the node first.
class ClickListener : public Component, public Touchable {
public:
    /// The node's listener; it is added when missing, and a touch area with it.
    static ClickListener& On(Node& node);

    Handlers<Node&> onClick;
    Handlers<Node&, bool> onPress; // true: down, false: up
    Handlers<Node&, Vec2> onDrag; // movement since the last one in display pixels, y upward
    Handlers<Node&> onDragEnd;
    Handlers<Node&, Node&> onDragOver; // with what is dragged over it
    Handlers<Node&, Node&> onDrop; // with what was let go over it

    /// One value that the handlers may ask for: a number or a text.
    void SetParameter(int64_t number) { _parameter = number; }
    void SetParameter(std::string text) { _parameter = std::move(text); }
    int64_t Number() const; // 0 when it is a text
    std::string Text() const; // empty when it is a number

    void OnCreate() override;
    void OnPress(Touch& touch, bool down) override;
    void OnClick(Touch& touch) override;
    void OnDrag(Touch& touch) override;
    void OnDragEnd(Touch& touch) override;
    void OnDragOver(Touch& touch, Node& dragged, bool over) override;
    void OnDrop(Touch& touch, Node& dragged) override;

private:
    std::variant<int64_t, std::string> _parameter;
};
