/*
 * Answers which object a touch means and where a shot could go, without changing the battle's
 * lists.
 */
#include "battle/ai/AttackManage.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "util/Random.h"

// What lies under the pixel wins. Otherwise it is the nearest body of the side to move that lies
// ahead of the finger, which is to its right for the left side, or null.
Maybe<Node> AttackManage::GetTargettedGO(Vec2 pixel)
{
    constexpr float kPoint = 0.001f;
    const std::vector<Ref<Collider>> below = Physics::OverlapCircle(Camera::Main()->ToWorld(pixel), kPoint);
    if (!below.empty()) {
        return below.front()->GetNode();
    }
    GameManager& battle = *GameManager::Instance();
    const bool left = battle.IsLeftToMove();
    const Vec2 finger = Camera::Main()->ToWorld(Input::GetPrimary().pixel);
    Maybe<Node> nearest;
    float distance = 1000;
    for (const Ref<Node>& animal : battle.Animals(left)) {
        const Maybe<Node> body = animal ? animal->Find("pelkoBody") : nullptr;
        const Vec2 way = body ? body->WorldPosition() - finger : Vec2();
        if ((left ? way.x > 0 : way.x < 0) && way.Length() < distance) {
            distance = way.Length();
            nearest = body;
        }
    }
    return nearest;
}

Vec2 AttackManage::GetTargetPos()
{
    // A copy, so that the dead are struck from it and not from the battle's list. At least one
    // animal has to live, as one is drawn below.
    Nodes living = GameManager::Instance()->_rightAnimalList;
    std::erase_if(living, [](const Ref<Node>& animal) { return !animal || animal->Get<ATKAndDamage>()->Hp <= 0; });
    const auto drawn = static_cast<size_t>(Util::RandomRange(0, static_cast<int>(living.size())));
    return living.at(drawn)->Find("pelkoBody")->WorldPosition();
}

Vec2 AttackManage::GetDir(Vec2 animal, Vec2 target)
{
    constexpr float kForward = 36, kDrop = 5;
    const float distance = Vec2::Distance(animal, target);
    // Flight takes t = distance / 36, and 5 * t is added to the rise to make up for a drop of 5 *
    // t * t. Two level points 18 apart give (36, 2.5). The points must differ, as distance
    // divides.
    return { kForward, (target.y - animal.y) * kForward / distance + distance * kDrop / kForward };
}
