/*
 * Schedules a rain of weapons and can call it off. OnShot plans the whole rain at once: it picks a
 * start point and a delay for each drop and starts one CreateFire routine per drop. The routine
 * waits, then builds the weapon and enters its node in liuXingList. _coming therefore holds what
 * may still be waiting and liuXingList what has been made, and StopShot has to empty both.
 */
#include "battle/weapons/LiuXingHuoYuParent.h"

#include "battle/Shorthand.h"
#include "battle/flow/BattleSeed.h"
#include "battle/rigging/SoftLanding.h"
#include "battle/weapons/GroupWeapon.h"
#include "battle/weapons/RainWeapons.h"
#include "battle/weapons/WeaponClasses.h"
#include "engine/object/Layers.h"
#include "engine/object/StepSeconds.h"
#include "engine/object/World.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"

void LiuXingHuoYuParent::OnShot(
    float atnCoe, Maybe<Node> attacker, bool isLiuXing, bool bFaceToLeft, bool bTreasureSkill, int shotCount)
{
    constexpr float kSpacing = 0.3f; // seconds
    // Both lists outlive a single rain, so drops that are gone and routines that have ended are
    // cleared out before new ones join.
    std::erase_if(liuXingList, [](const Ref<Node>& drop) { return !drop; });
    std::erase_if(_coming, [](const RoutineHandle& drop) { return !drop.Running(); });
    SeededRandom random(BattleSeed::OfPlayers());
    // The last digit comes from the turn: a draw of 1234567 in turn 3 gives group 12345673. At
    // most about 100 million, it fits an int.
    const int group = Battle().groupWeapon().RandomRange(1000000, 10000000) * 10 + Battle().Turns();
    const Rain rain { atnCoe, attacker.Get(), isLiuXing, bFaceToLeft, bTreasureSkill, group };

    std::vector<Vec2> unused;
    for (int i = 0; i < shotCount && GetNode().ChildCount() > 0; ++i) {
        if (unused.empty()) { // a long rain comes round to its points again
            for (size_t point = 0; point < GetNode().ChildCount(); ++point) {
                unused.push_back(GetNode().Child(point)->WorldPosition());
            }
        }
        // Drawn before the point and from the same generator, so swapping the two draws would
        // change the whole rain. The third drop starts after 0.6 s, in a treasure's snow 0.1 to
        // 0.399 s later.
        const float late = bTreasureSkill && !isLiuXing ? static_cast<float>(random.Next(100, 400)) / 1000 : 0;
        const auto point = unused.begin() + random.Next(0, static_cast<int>(unused.size()));
        _coming.push_back(Start(CreateFire(kSpacing * static_cast<float>(i) + late, *point, rain)));
        unused.erase(point);
    }
}

Routine LiuXingHuoYuParent::CreateFire(float duration, Vec2 pos, Rain rain)
{
    constexpr float kLife = 2, kPeakFightReach = 5;
    // Pos and rain are taken by value because OnShot has long returned when this wait ends.
    co_await StepSeconds(duration);
    const int row = static_cast<int>(rain.isLiuXing ? DamageType::流星火雨 : DamageType::暴雪);
    Weapon& drop = MakeWeapon(row, pos);
    Node& node = drop.GetNode();
    Battle().groupWeapon().RegisterGroup(node, rain.groupID);
    drop.InitWeaponData(row, rain.attacker.Get(), rain.attacker.Get(), true, true);
    float reboundSpeed = 15;
    drop.SetVelocityCOE(reboundSpeed);
    drop.SetBase伤害倍数(rain.atnCoe);
    drop.SetTreasureSpeedRate(rain.bTreasureSkill ? 2 : 1);
    drop.weaponState = WeaponState::Flying;
    node.Add<SoftLanding>();
    drop.TrackTarget = nullptr;
    if (const Maybe<Circle> circle
        = GameConfige::stageID == GameDefines::PeakFightStageId ? node.Get<Circle>() : nullptr) {
        circle->SetRadius(circle->Radius() * kPeakFightReach);
    }
    if (const Maybe<LiuXingHuoYu> meteor = node.Get<LiuXingHuoYu>()) {
        meteor->SetDir(rain.bFaceToLeft);
    } else if (const Maybe<BaoXue> snow = node.Get<BaoXue>()) {
        snow->SetDir(rain.bFaceToLeft, rain.bTreasureSkill);
    }
    node.SetLayer(Layers::Number(drop.IsAttackerLeft() ? "LeftStone" : "RightStone"), true);
    World::Instance().DestroyAfter(node, kLife);
    liuXingList.push_back(node);
}

void LiuXingHuoYuParent::StopShot()
{
    // Waiting routines are stopped first, so that none can add a drop after the list below is
    // emptied.
    for (RoutineHandle& drop : std::exchange(_coming, {})) {
        drop.Stop();
    }
    for (const Ref<Node>& drop : std::exchange(liuXingList, {})) {
        // A drop may already have gone, at the latest when its two seconds were over.
        if (drop) {
            drop->Destroy();
        }
    }
}
