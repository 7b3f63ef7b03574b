/*
 * Brings a scroll view to rest on one of this node's children. OnEnable looks up the view and
 * listens for the end of a drag; OnDragFinished then picks a child through Nearest and hands it to
 * CenterOn, which remembers it and starts the movement. Without a view above, Nearest finds
 * nothing.
 */
#include "engine/widget/CenterOnChild.h"

#include "engine/widget/Layout.h"
#include "engine/widget/ScrollView.h"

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
    // The children need their places before Nearest can measure them.
    if (const Maybe<Layout> layout = GetNode().Get<Layout>()) {
        layout->Reposition();
    }
    if (Node* nearest = _centered ? _centered.Get() : Nearest({})) {
        CenterOn(*nearest, true);
    }
}

Node* CenterOnChild::Nearest(Vec2 ahead) const
{
    Node* nearest = nullptr;
    float shortest = INFINITY;
    for (size_t i = 0; _view && i < GetNode().ChildCount(); ++i) {
        Node& child = *GetNode().Child(i);
        // With `ahead` 100 to the right, the child now 100 left of the centre wins, as it will
        // have arrived there.
        const float distance = Vec2::Distance(_view->MiddleOf(child), _view->Window().Center() - ahead);
        if (child.Active() && distance < shortest) {
            shortest = distance;
            nearest = &child;
        }
    }
    return nearest;
}

void CenterOnChild::Recenter()
{
    if (Node* nearest = Nearest({})) {
        CenterOn(*nearest);
    }
}

void CenterOnChild::OnDragFinished()
{
    Node* nearest = Nearest(_view->Speed() * kForesight);
    if (!nearest) {
        return;
    }
    if (nearest == _centered) {
        // A short but clear pull turns to the neighbour.
        const Vec2 pulled = _view->MiddleOf(*nearest) - _view->Window().Center();
        if (_swipe > 0 && pulled.Length() > _swipe) {
            // Pulled 60 to the right in a window with a diagonal of 1000, this looks 1060 left of
            // the centre. With no child on that side the same one is found again.
            nearest = Nearest(pulled + pulled.Normalized() * (_view->Window().Size().Length()));
        }
    }
    CenterOn(*nearest);
}

void CenterOnChild::CenterOn(Node& child, bool instant)
{
    _centered = child;
    if (_view) {
        _view->CenterOn(child, instant, { this, [this] { onFinished(); } });
        onCenter(child);
    }
}
