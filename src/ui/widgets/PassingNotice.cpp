/*
 * Keeps a notice off the words and buttons around it. OnLateFrame looks again at intervals: it
 * collects the taken boxes, tests the present place against them and, when that is covered,
 * searches a grid for the free place nearest to home. Boxes and search use the coordinates of the
 * interface's root, while the node's position and `_home` are in those of its parent, so places
 * are converted on the way in and out. OnCreate must note the home before OnEnable puts the node
 * there.
 */
#include "ui/widgets/PassingNotice.h"

#include "engine/controls/Toggle.h"
#include "engine/input/ClickListener.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Veil.h"
#include "ui/framework/UIFactory.h"

namespace {

Vec2 ToDesign(const Node& node, Vec2 local) { return Interface::Root().ToLocal(node.ToWorld(local)); }

Rect ToDesign(const Node& node, const Rect& local)
{
    const Vec2 corner = ToDesign(node, local.min);
    // Growing from one corner to the other keeps the box well formed even when the conversion
    // swaps minimum and maximum.
    return Rect { corner, corner }.With(ToDesign(node, local.max));
}

Rect PrintedBox(Label& label)
{
    DrawList letters;
    label.FillGeometry(letters);
    // Starts with no size at the label's centre and grows around the letters' corners. A label
    // that draws no letters keeps an empty box, which WordsAndButtons leaves out.
    Rect box = Rect::Around(label.LocalBox().Center(), {});
    for (const Vertex& corner : letters.Vertices()) {
        box = box.With(corner.position);
    }
    return box;
}

/// The words and buttons of the topmost screen and the overlays. What a window dims may be covered.
std::vector<Rect> WordsAndButtons(const Node& notice)
{
    constexpr float kFaint = 0.1f, kBackground = 0.2f;
    const Vec2 display = Interface::Size();
    const Maybe<Veil> veil = Veil::Topmost();
    std::vector<Rect> boxes;
    const auto add = [&](const Component& part, const Rect& local) {
        const Maybe<DepthGroup> group = part.GetNode().GetAbove<DepthGroup>();
        // Only the part that its depth group lets through counts, so an entry scrolled out of a
        // list blocks nothing. Without a group the display is the limit.
        const Rect box = ToDesign(part.GetNode(), local).Cut(group ? group->VisibleBox() : Rect::Around({}, display));
        const bool isGround = box.Size().x * box.Size().y > kBackground * display.x * display.y;
        if (!box.Empty() && !isGround && !part.GetNode().IsBelow(notice) && !(veil && veil->LiesOver(part.GetNode()))) {
            boxes.push_back(box);
        }
    };
    for (size_t i = 0; i < Interface::Root().ChildCount(); ++i) {
        const Node& layer = *Interface::Root().Child(i);
        const Maybe<UIBasicPanel> screen = layer.Get<UIBasicPanel>();
        // Among layers with a UIBasicPanel only the last pushed screen counts. Layers without one
        // are overlays and are looked through whenever they are active.
        if (!layer.Active() || (screen && screen->ResID() != UIFactory::Instance().GetFinalPushEUIResID())) {
            continue;
        }
        for (const Ref<Label>& label : layer.AllBelow<Label>(false)) {
            if (label->Running() && !label->Text().empty() && label->FinalAlpha() > kFaint) {
                add(*label, PrintedBox(*label));
            }
        }
        for (const Ref<TouchArea>& area : layer.AllBelow<TouchArea>(false)) {
            if (area->Running() && (area->GetNode().Get<ClickListener>() || area->GetNode().Get<Toggle>())) {
                add(*area, area->Box());
            }
        }
    }
    return boxes;
}

bool IsFree(Vec2 place, Vec2 size, const std::vector<Rect>& taken)
{
    constexpr Vec2 kRim { 12, 12 }; // buttons have a margin
    const Rect box = Rect::Around(place, size - kRim);
    return std::ranges::none_of(taken, [&](const Rect& other) { return other.Overlaps(box); });
}

/// `home` when nothing on the display is free.
Vec2 NearestFree(Vec2 home, Vec2 size, const std::vector<Rect>& taken)
{
    constexpr float kStep = 5;
    if (IsFree(home, size, taken)) {
        return home;
    }
    // The search covers centres that keep the whole notice on the display: 1000 wide with a notice
    // of 100 gives -450 to 450. A notice larger than the display leaves the loops empty, and home
    // is returned.
    const Vec2 edge = (Interface::Size() - size) / 2;
    Vec2 nearest = home;
    float least = std::numeric_limits<float>::max();
    for (float x = -edge.x; x <= edge.x; x += kStep) {
        for (float y = -edge.y; y <= edge.y; y += kStep) {
            const float way = Vec2::Distance(home, { x, y });
            // The distance is compared first because it is cheaper than testing all boxes. Among
            // equally near places the first one found stays.
            if (way < least && IsFree({ x, y }, size, taken)) {
                least = way;
                nearest = { x, y };
            }
        }
    }
    return nearest;
}

}

void PassingNotice::SetHome(Vec2 design)
{
    _home = GetNode().Parent()->ToLocal(Interface::Root().ToWorld(design));
    GetNode().SetPosition(_home);
}

void PassingNotice::Describe(Settings& settings) { settings("size", _size); }

void PassingNotice::OnCreate() { _home = GetNode().Position(); }

void PassingNotice::OnEnable()
{
    GetNode().SetPosition(_home);
    // With no time left, the next late frame looks at once instead of after the interval.
    _untilLook = 0;
}

void PassingNotice::OnLateFrame()
{
    constexpr float kLookEach = 0.3f; // seconds
    _untilLook -= Clock::UnscaledDelta();
    if (_untilLook > 0) {
        return;
    }
    _untilLook = kLookEach;
    const Node& parent = *GetNode().Parent();
    const std::vector<Rect> taken = WordsAndButtons(GetNode());
    if (!IsFree(ToDesign(parent, GetNode().Position()), _size, taken)) {
        // The search starts from home, not from the present place, so repeated moves do not carry
        // the notice further and further away. While its present place is free it stays there,
        // even if home has become free again.
        const Vec2 free = NearestFree(ToDesign(parent, _home), _size, taken);
        GetNode().SetPosition(parent.ToLocal(Interface::Root().ToWorld(free)));
    }
}
