#include "engine/widget/Veil.h"

#include "engine/object/Clock.h"
#include "engine/object/TreePlace.h"
#include "engine/render/Pictures.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

namespace {

constexpr float kFaintestVeil = 0.05f;
constexpr float kRecedeSeconds = 0.15f;
constexpr float kSmallestVeilScale = 0.01f;

std::vector<Ref<Veil>> runningVeils;
std::vector<Ref<Recedes>> receded; // those that aren't fully there

int GroupDepth(const Node& node)
{
    const Maybe<DepthGroup> group = node.GetAbove<DepthGroup>();
    return group ? group->Depth() : 0;
}

float SmallerScale(const Node& node)
{
    const Vec2 scale = node.WorldScale();
    return std::min(std::abs(scale.x), std::abs(scale.y));
}

/// A veil that has only receded still counts: it comes back when the one above it goes. That of a window which still
/// grows out of nothing covers nothing yet.
float DarknessOf(const Veil& veil)
{
    const Maybe<Widget> widget = veil.GetNode().Get<Widget>();
    const Maybe<DepthGroup> group = widget ? widget->Group() : nullptr;
    const bool covers = group && widget->Running() && SmallerScale(veil.GetNode()) >= kSmallestVeilScale;
    return covers ? widget->Alpha() * group->FinalAlpha() : 0;
}

/// What is left of a veil below others: all together are as dark as the darkest, so that nothing flickers when a window
/// comes or goes over others.
float OpacityBelowOthers(const Veil& own)
{
    const float darkness = DarknessOf(own);
    float above = 0;
    for (const Ref<Veil>& veil : runningVeils) {
        if (veil && veil->LiesOver(own.GetNode())) {
            above = std::max(above, DarknessOf(*veil));
        }
    }
    return above == 0 ? 1 : darkness > above ? (darkness - above) / (darkness * (1 - above)) : 0;
}

}

Maybe<Veil> Veil::Topmost()
{
    Maybe<Veil> top;
    for (const Ref<Veil>& veil : runningVeils) {
        if (veil && DarknessOf(*veil) > kFaintestVeil && (!top || veil->LiesOver(top->GetNode()))) {
            top = *veil;
        }
    }
    return top;
}

bool Veil::LiesOver(const Node& node) const
{
    if (GetNode().IsBelow(node)) {
        return false;
    }
    const int own = GroupDepth(GetNode());
    const int other = GroupDepth(node);
    return own != other ? own > other : TreePlace(GetNode()) > TreePlace(node);
}

void Veil::OnEnable()
{
    runningVeils.emplace_back(*this);
    Stretch();
    Pictures::Instance().ShowWhole(); // for the window before it
}

void Veil::OnDisable() { std::erase(runningVeils, Ref<Veil>(this)); }

void Veil::Stretch()
{
    const Maybe<Widget> widget = GetNode().Get<Widget>();
    if (!widget) {
        return;
    }
    const Vec2 place = GetNode().WorldPosition();
    const Vec2 needed = Interface::Size() + Vec2 { std::abs(place.x), std::abs(place.y) } * 2;
    widget->SetSize(needed / std::max(SmallerScale(GetNode()), kSmallestVeilScale));
}

float Recedes::OpacityAt(const Node& node)
{
    float opacity = 1;
    for (const Ref<Recedes>& one : receded) {
        if (one && one->_opacity < opacity && node.IsBelow(one->GetNode())) {
            opacity = one->_opacity;
        }
    }
    return opacity;
}

void Recedes::OnLateFrame()
{
    if (const Maybe<Veil> own = GetNode().Get<Veil>()) {
        SetOpacity(OpacityBelowOthers(*own));
        return;
    }
    const Maybe<Veil> veil = Veil::Topmost();
    const float step = Clock::UnscaledDelta() / kRecedeSeconds;
    SetOpacity(std::clamp(_opacity + (veil && veil->LiesOver(GetNode()) ? -step : step), 0.f, 1.f));
}

void Recedes::SetOpacity(float opacity)
{
    if (opacity == _opacity) {
        return;
    }
    _opacity = opacity;
    std::erase(receded, Ref<Recedes>(this));
    if (opacity < 1) {
        receded.emplace_back(*this);
    }
    for (const Ref<Widget>& widget : GetNode().AllBelow<Widget>()) {
        widget->MarkChanged();
    }
}
