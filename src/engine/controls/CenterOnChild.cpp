/*
 * Brings a scroll view to rest on a child of this node. OnEnable finds the view above, gives it
 * this node for its pages and listens for the end of drags; OnDragFinished picks a child through
 * Nearest and hands it to CenterOn, which remembers it and sets the view moving.
 */
#include "engine/controls/CenterOnChild.h"

#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"

namespace {

constexpr float kForesight = 0.2f; // seconds that a pull still counts after the release

}

void CenterOnChild::OnEnable()
{
    _view = GetNode().GetAbove<ScrollView>().Get();
    if (_view) {
        _view->SetPages(&GetNode());
        _view->onDragFinished.Add(Callback<>::Of<&CenterOnChild::OnDragFinished>(this));
    }
}

void CenterOnChild::OnDisable()
{
    if (_view) {
        _view->SetPages(nullptr);
        _view->onDragFinished.Remove(Callback<>::Of<&CenterOnChild::OnDragFinished>(this));
    }
}

void CenterOnChild::OnFirstFrame()
{
    if (const Maybe<Layout> layout = GetNode().Get<Layout>()) {
        // The children must stand in their places before distances are measured.
        layout->Reposition();
    }
    if (Node* nearest = _centered ? _centered.Get() : Nearest({})) {
        CenterOn(*nearest, true);
    }
}

Node* CenterOnChild::Nearest(Vec2 ahead, Vec2 passed) const
{
    Node* nearest = nullptr;
    float shortest = INFINITY;
    for (size_t i = 0; _view && i < GetNode().ChildCount(); ++i) {
        Node& child = *GetNode().Child(i);
        const Vec2 place = _view->MiddleOf(child) - _view->Window().Center();
        // With `ahead` at -100, a child at 120 will stand at 20 and one at 0 at -100, so the first
        // is nearer.
        const float distance = Vec2::Distance(place, -ahead);
        if (child.Active() && distance < shortest && Vec2::Dot(place, passed) <= 0) {
            shortest = distance;
            nearest = &child;
        }
    }
    return nearest;
}

void CenterOnChild::OnDragFinished()
{
    Node* nearest = Nearest(_view->Speed() * kForesight);
    if (nearest && nearest == _centered) {
        // A short but clear pull turns to the neighbour.
        const Vec2 pulled = _view->MiddleOf(*nearest) - _view->Window().Center();
        // Pulled 40 to the right, the centred child lies at 40 and is ruled out along with all on
        // that side, which leaves the left neighbour. Without one the page stays.
        Node* neighbour = _swipe > 0 && pulled.Length() > _swipe ? Nearest({}, pulled) : nullptr;
        nearest = neighbour ? neighbour : nearest;
    }
    if (nearest) {
        CenterOn(*nearest);
    }
}

void CenterOnChild::CenterOn(Node& child, bool instant)
{
    _centered = child;
    if (_view) {
        _view->CenterOn(child, instant, { this, [this] { onFinished(); } });
        onCenter(child);
    }
}
