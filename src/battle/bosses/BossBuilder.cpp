/*
 * Assembles bosses, bombs and hanging animals from templates. `Rig` dresses the rope, adds parts
 * to balloon and knot, and hangs the animal with `HangAnimal`, which `BalloonStage` uses as well.
 * Layer, mirroring and scale come last, because they must also take in the animal, which by then
 * is a child of the root.
 */
#include "battle/bosses/BossBuilder.h"

#include "battle/bosses/BossParts.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/DisplayRopeObj.h"
#include "battle/rigging/FormationBuilder.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "services/ResourceManager.h"
#include "settings/BattleSettings.h"
#include "util/room/FormationRules.h"

namespace BossBuilder {

namespace {

    ATKAndDamage& DressRope(Node& rope)
    {
        Node& display = Make("RopeDisplayPrefab", {});
        display.SetParent(&rope, false);
        display.SetName("0");
        display.GetOrAdd<DisplayRopeObj>().SetMaterial(
            MaterialManager::Instance().GetMaterial(ItemTextureType::rope, BossParts::kRope, 0));
        rope.Add<ObjIndex>().typeID = BossParts::kRope;
        BossStringATKAndDamage& part = rope.Add<BossStringATKAndDamage>();
        part._currentDisplayGameObj = display;
        return part;
    }

}

Node& Make(std::string_view path, Vec2 place)
{
    Node& node = *ResourceManager::Instance().GetResource<Node>(std::string(path), true);
    node.SetPosition(place);
    return node;
}

Node& HangAnimal(int pictured, int typeID, const Node& rope, float drop, Node& holder)
{
    // The animal is placed in world coordinates before it has a parent: a rope at height 10 and a
    // drop of 2.5 put it at 7.5.
    Node& animal = Make(FormationBuilder::GetPathByType(pictured, BeReplacedType::Animal, false),
        rope.WorldPosition() - Vec2 { 0, drop });
    // The type may differ from the pictured template, so an animal can look like one kind and
    // count as another.
    animal.Add<ObjIndex>().typeID = typeID;
    holder.Get<Hinge>()->Connect(animal.Find("arm_hang")->Get<Body>().Get());
    return animal;
}

void SetSide(Node& root, std::string_view layer)
{
    const int side = Layers::Number(layer), hidden = Layers::Number("CannotSee"), arms = Layers::Number("ArmHang");
    root.Walk([=](Node& node) {
        // Hidden nodes and hanging arms keep their layers; moving them to the side's layer would
        // undo their special role.
        if (node.Layer() != hidden && node.Layer() != arms) {
            node.SetLayer(side);
        }
    });
}

ATKList Rig(BossItem& item, const Plan& plan)
{
    constexpr float kBossRope = 4, kBombRope = 2.5f;
    constexpr int kFloor = 3; // it is hit and hits like an animal so deep in a formation
    Node& root = item.GetNode();
    Node& rope = *root.Find("rope");
    // Only the pool gets the hit points here; the parts receive theirs when `SpreadPool` runs.
    item.Hp = plan.hp;
    ATKList parts { DressRope(rope), root.Find("Balloon")->Add<BossBoardATKAndDamage>(),
        root.Find("knot")->Add<BossKnotATKAndDamage>() };

    Node& animal
        = HangAnimal(plan.picturedAnimal, plan.animal, rope, plan.isBoss ? kBossRope : kBombRope, *rope.Find("down"));
    animal.SetName("animal");
    animal.SetParent(&root);
    BossATKAndDamage& hung = animal.Add<BossATKAndDamage>();
    hung._atkLayer = kFloor;
    hung._hangTrans = rope;
    parts.push_back(hung);
    for (const Ref<ATKAndDamage>& part : parts) {
        part->isBoss = plan.isBoss;
        part->Level = plan.level;
    }
    // The root is mirrored below, so the rope is turned twice and faces as in its template, while
    // the rest is reversed.
    rope.SetScale(rope.Scale() * Vec2 { -1, 1 });
    SetSide(root, plan.layer);
    root.SetScale(root.Scale() * Vec2 { -1, 1 } * GameDefines::WorldSizeCoe);
    return parts;
}

}
