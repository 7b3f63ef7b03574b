#include "screens/battle/displays/OverField.h"

#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/input/Untouchable.h"
#include "engine/render/Camera.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Widget.h"

namespace {

/// What the widget covers of the field, with all places where it would hide much of an animal.
Rect Covered(const Widget& widget)
{
    constexpr Vec2 kReach { 0.25f, 0.25f };
    const auto onField
        = [&](Vec2 corner) { return Camera::Main()->ToWorld(Interface::ToScreen(widget.GetNode().ToWorld(corner))); };
    const Vec2 a = onField(widget.LocalBox().min), b = onField(widget.LocalBox().max);
    return { Vec2 { std::min(a.x, b.x), std::min(a.y, b.y) } - kReach,
        Vec2 { std::max(a.x, b.x), std::max(a.y, b.y) } + kReach };
}

bool IsAnimalOrBoss(const ATKAndDamage& part)
{
    return part.Hp > 0 && (part.Kind() == ObjType::Animal || part.Kind() == ObjType::Null);
}

}

void OverField::OnLateFrame()
{
    constexpr float kSeeThrough = 0.3f;
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->HasBegun()) { // before, the heroes present their treasures
        return;
    }
    Widget& widget = *GetNode().Get<Widget>();
    const Rect covered = Covered(widget);
    bool hides = false, yields = false;
    for (const bool left : { true, false }) {
        const bool pulls = left == GameManager::IsLocalLeft() && battle->IsLocalTurn();
        for (const Ref<ATKAndDamage>& part : battle->Parts(left)) {
            if (part && IsAnimalOrBoss(*part) && covered.Contains(part->GetBodyTrans().WorldPosition())) {
                hides = true;
                yields |= pulls;
            }
        }
    }
    widget.SetAlpha(hides ? kSeeThrough : 1);
    GetNode().GetOrAdd<Untouchable>().SetEnabled(yields);
}
