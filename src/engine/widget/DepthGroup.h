#pragma once

#include "engine/widget/Widget.h"

/// A set of widgets that is drawn and clipped together: each screen's root has one, scroll views too. Groups are drawn
/// by depth. A group whose widgets didn't change costs nothing but handing over its triangles.
class DepthGroup : public Component {
public:
    int Depth() const { return _depth; }
    void SetDepth(int depth);
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    /// With clipping on only what lies inside the region shows and can be touched.
    bool Clips() const { return _clips; }
    void SetClips(bool clips);
    Vec2 ClipCenter() const { return _clipCenter; }
    Vec2 ClipSize() const { return _clipSize; }
    void SetClip(Vec2 center, Vec2 size);
    /// Added to the centre; scrolling moves the node one way and this the other.
    Vec2 ClipOffset() const { return _clipOffset; }
    void SetClipOffset(Vec2 offset);
    Rect ClipBox() const { return Rect::Around(_clipCenter + _clipOffset, _clipSize); } // local

    /// The group's triangles in design coordinates of the interface's root.
    const DrawList& Triangles();
    /// All active groups in drawing order.
    static const std::vector<Ref<DepthGroup>>& InOrder();
    /// How often any group was built again (for measurements).
    static int64_t Rebuilds();

    void Describe(Settings& settings) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

private:
    friend class Widget;
    void MarkChanged() { _changed = true; }

    int _depth = 0;
    float _alpha = 1;
    bool _clips = false;
    Vec2 _clipCenter;
    Vec2 _clipSize { 100, 100 };
    Vec2 _clipOffset;
    bool _changed = true;
    bool _orderChanged = true;
    std::vector<Widget*> _widgets;
    DrawList _triangles;
};
