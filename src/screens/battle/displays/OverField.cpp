/*
 * Makes its widget translucent while a living animal or boss is behind it, and opaque again
 * otherwise. Each late frame it turns the widget's box into a rectangle on the field, through the
 * camera, and tests the body positions of both sides and of the co-op list against it.
 */
#include "screens/battle/displays/OverField.h"

#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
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
    // Either corner may come out lower or further left, so min and max sort them: (3, 5) and (1,
    // 2) give (0.75, 1.75) to (3.25, 5.25) with the reach.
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
    const auto isHidden = [&](const Ref<ATKAndDamage>& part) {
        return part && IsAnimalOrBoss(*part) && covered.Contains(part->GetBodyTrans().WorldPosition());
    };
    const bool hides = std::ranges::any_of(battle->Parts(true), isHidden)
        || std::ranges::any_of(battle->Parts(false), isHidden)
        || (!P2VEBattleManager::IsEmpty() && std::ranges::any_of(P2VEBattleManager::Instance().AtkList(), isHidden));
    widget.SetAlpha(hides ? kSeeThrough : 1);
}
