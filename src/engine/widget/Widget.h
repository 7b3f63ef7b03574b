#pragma once

#include "engine/object/Node.h"
#include "engine/render/DrawList.h"

class DepthGroup;

/// Where the node's position lies in a widget's box.
enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
inline constexpr std::string_view kPivotNames[]
    = { "top-left", "top", "top-right", "left", "center", "right", "bottom-left", "bottom", "bottom-right" };
/// -1, 0 or 1 to each side.
Vec2 PivotSide(Pivot pivot);

/// The base of all that is drawn in the interface. One unit is one design pixel. Its triangles are kept until it
/// changes; a change marks only its depth group.
class Widget : public Component {
public:
    Vec2 Size() const { return _size; }
    float Width() const { return _size.x; }
    float Height() const { return _size.y; }
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({ width, _size.y }); }
    void SetHeight(float height) { SetSize({ _size.x, height }); }
    Pivot GetPivot() const { return _pivot; }
    void SetPivot(Pivot pivot);
    /// Draw order inside the group; then comes the order in the tree.
    int Depth() const { return _depth; }
    void SetDepth(int depth);
    Color GetColor() const { return _color; }
    /// (0,255,255) and (0,0,0) mean grey.
    void SetColor(Color color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }
    /// Times the alpha of all widgets and groups above it.
    float FinalAlpha() const;

    /// Its box round the node's origin.
    Rect LocalBox() const;
    /// Lower left, upper left, upper right, lower right.
    void WorldCorners(Vec2 (&corners)[4]) const;
    bool Covers(Vec2 world) const;
    /// Takes the size of what it shows.
    virtual void MakePixelPerfect() { }
    /// The nearest group above, which draws it.
    Maybe<DepthGroup> Group() const;

    /// Adds its triangles in local coordinates. Called again only after `MarkChanged`.
    virtual void FillGeometry(DrawList& list) = 0;
    void MarkChanged();
    /// True for a widget whose content changes every frame or is drawn by somebody else. It takes a place of its own
    /// between the widgets below and above it, and adds its triangles there in each frame, in design coordinates.
    virtual bool DrawsItself() const { return false; }
    virtual void DrawItself(DrawList&) { }

    void Describe(Settings& settings) override;
    void OnSettings() override { MarkChanged(); }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

protected:
    /// Whether its colour is one of the two that mean grey, and the colour to fill with.
    bool IsGrey() const;
    Color Tint() const { return IsGrey() ? Color { 1, 1, 1, _color.a } : _color; }

    Vec2 _size { 100, 100 };
    Pivot _pivot = Pivot::Center;
    int _depth = 0;
    Color _color;

private:
    friend class DepthGroup;
    void MarkMoved();

    mutable Ref<DepthGroup> _group;
    mutable uint32_t _groupVersion = 0; // of the tree, when the group was sought
    DrawList _geometry; // local
    bool _changed = true;
    bool _moved = true;
    bool _outside = false; // of its group's window, so it isn't drawn
    uint32_t _drawVersion = 0; // of pictures and letters, when they were filled in
    // for its group, which writes them anew whenever its set of widgets changes:
    Widget* _above = nullptr; // the next widget above it in the group
    uint32_t _list = 0; // where its triangles are
    uint32_t _firstVertex = 0;
};

/// An empty box: size for layouts and hits.
class Box : public Widget {
public:
    void FillGeometry(DrawList&) override { }
};
