#pragma once

#include "engine/widget/Widget.h"

class Device;

/// A set of widgets that is drawn and clipped together: each screen's root has one, scroll views too. Groups are drawn
/// by depth. A group whose widgets didn't change costs nothing but handing over its triangles; one whose widgets only
/// moved or took another colour has these written over.
class DepthGroup : public Component {
public:
    int Depth() const { return _depth; }
    void SetDepth(int depth);
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    /// Times the alpha of all widgets and groups above it.
    float FinalAlpha() const;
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
    /// What shows of it in design coordinates: its region within those of all groups above; the whole plane when
    /// nothing clips.
    Rect VisibleBox() const;

    /// When set, it begins to show once every picture and letter in it is drawn. Nothing else waits for that.
    void SetWhole(bool whole) { _whole = whole; }
    /// Whether it waits for some.
    bool Lacks() const { return _whole && _lacks && !_shown; }

    /// Its widgets from the lowest to the topmost.
    const std::vector<Widget*>& InDrawOrder();
    void Draw(Device& device);

    /// All active groups in drawing order.
    static const std::vector<Ref<DepthGroup>>& InOrder();
    /// How often any group was put together again, and how often widgets in one were written over (for measurements).
    static int64_t Rebuilds();
    static int64_t Patches();

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override;

private:
    friend class Widget;

    /// Changes whenever a widget may have got another group or another widget above it.
    static uint32_t TreeVersion();
    static void NoteNewParent();
    /// What all widgets and groups above one leave of its opacity.
    static float AlphaAbove(const Component& component);
    /// The opacity of something on `node` changed.
    static void FadeBelow(Node& node);

    void MarkRegionChanged();
    void GatherWidgets();
    void Gather(const Node& node, Widget* above);
    void Update();
    void Rebuild();
    bool Patch(); // false: triangles came or went
    void Fill(Widget& widget);
    void Place(Widget& widget, float groupAlpha);

    int _depth = 0;
    float _alpha = 1;
    bool _clips = false;
    Vec2 _clipCenter;
    Vec2 _clipSize { 100, 100 };
    Vec2 _clipOffset;
    bool _whole = false;

    bool _lacks = false;
    bool _shown = false; // since it was switched on
    bool _changed = true; // some widget is marked
    bool _rebuild = true;
    bool _gather = true;
    uint32_t _treeVersion = 0;
    uint32_t _drawVersion = 0; // of pictures, letters and the display
    std::vector<Widget*> _widgets; // in drawing order; sought anew before use when one came or went
    std::vector<DrawList> _lists; // in pixels; a new one begins after each widget that draws itself
    std::vector<Widget*> _foreign; // the one drawn after the list of that number, or null
};
