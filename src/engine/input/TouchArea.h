#pragma once

#include "engine/object/Node.h"

#include <functional>

/// Makes a node touchable, and keeps touches from what lies below it.
class TouchArea : public Component {
public:
    /// Widgets smaller than this can be touched next to their edge too, where nothing of their own kind lies.
    static constexpr float kFingerSize = 80;

    /// The touchable box in local coordinates: its own, else the node's widget, else the region of a clipping depth
    /// group on the node, else what the widgets below cover.
    Rect Box() const;
    /// Asked about every touch in the box, with its place in the world. False lets it through to what lies below.
    void SetHitCheck(const Tracked* owner, std::function<bool(Vec2 world)> check);
    /// Off: it still covers what lies below, but its node isn't told of clicks, presses and drags.
    bool Listening() const { return _listening; }
    void SetListening(bool listening) { _listening = listening; }

    enum class Cover { None, InReach, Inside };
    Cover Covers(Vec2 world) const;
    bool PassesCheck(Vec2 world) const;
    static const std::vector<TouchArea*>& All(); // the running ones, in no order

    void Describe(Settings& settings) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Vec2 _center;
    Vec2 _size;
    bool _listening = true;
    std::function<bool(Vec2)> _check;
    Life _checkOwner;
    size_t _place = 0;
};
