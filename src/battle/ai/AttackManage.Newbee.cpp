/*
 * Guides the shots of learners. A lesson's row for the stage and turn can demand a certain
 * thrower, which CheckNewbeeCanAttack enforces before the release, and a certain target, whose
 * direction LessonDirection works out. CheckNewBeeAttackDir puts that in place of the player's own
 * direction, then lets BeginnersDirection snap the result to a near rope or animal. A zero vector
 * stands for having no direction to give.
 */
#include "battle/ai/AttackManage.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "core/player/PlayerScores.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/PeakFight.h"
#include "tables/stages/TutorialStageTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/battle/Aim.h"

namespace {

Maybe<const DataStageNewbee> Lesson()
{
    return TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, Battle().Turns());
}

/// What lives of one kind.
ATKList Living(const NodeList& objects, ObjType kind)
{
    ATKList found;
    for (const Ref<Node>& object : objects) {
        const Maybe<ATKAndDamage> part = object ? object->Get<ATKAndDamage>() : nullptr;
        if (part && part->Hp > 0 && part->Kind() == kind) {
            found.push_back(*part);
        }
    }
    return found;
}

}

// Versus battles, turns without a row and the demanded thrower pass. For another one the right
// animal's face twinkles, and ReleaseStone turns the false into a cancelled aim.
bool AttackManage::CheckNewbeeCanAttack(int posID) const
{
    const Maybe<const DataStageNewbee> row = GameConfige::_isPVP() ? nullptr : Lesson();
    if (!row || posID == row->attackerPosID) {
        return true;
    }
    for (const Ref<Node>& node : Battle()._leftAnimalList) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->_face && animal->GetObjIndex().posID == row->attackerPosID) {
            animal->_face->SetTwinkle(2);
        }
    }
    return false;
}

/// Where the thrower has to aim in this turn of a lesson, or nowhere.
Vec2 AttackManage::LessonDirection() const
{
    const Maybe<const DataStageNewbee> row = GameConfige::_isPVP() ? nullptr : Lesson();
    Vec2 aimed;
    if (!row) {
        return aimed;
    }
    Weapon& held = *weapon->Get<Weapon>();
    const bool high = row->needHighattack > 0;
    if (GameConfige::IsPeakFight() && Battle().Turns() == 2) {
        return Util::GetAttackDir(held, pelkoBody->WorldPosition(), { 28, 20.475f }, high);
    }
    // There is no break, so of several living parts with the wanted id the last one sets the aim.
    for (const Ref<ATKAndDamage>& part : Battle().RightATKList()) {
        if (part && part->Hp > 0 && part->ATKID == row->targetAtkID) {
            aimed = Util::GetAttackDir(held, *pelko, part->GetBodyTrans(), high);
        }
    }
    return aimed;
}

Vec2 AttackManage::CheckNewBeeAttackDir(Vec2 direction)
{
    const Vec2 told = LessonDirection();
    return BeginnersDirection(told == Vec2() ? direction : told).Normalized(); // or the shot would fly faster
}

/// A beginner's shot flies to what it nearly hits.
Vec2 AttackManage::BeginnersDirection(Vec2 direction) const
{
    const int attacker = Thrower()->GetObjRealID(); // heroes need no help
    bool helpsWithRopes = false;
    bool helpsWithAnimals = false;
    if (!GameConfige::_isPVP()) {
        constexpr int kFirstStages = 13;
        const GameType mode = GameConfige::_gameType;
        helpsWithRopes = helpsWithAnimals
            = (mode == GameType::Stage_tree || mode == GameType::Stage_balloon) && GameConfige::stageID < kFirstStages;
    } else if (!GameConfige::isReplay() && GameConfige::_gameType != GameType::P2VE) { // there the others are partners
        const int battles = PlayerScores::Instance().SumBattleTimesFromBeginning();
        // Both limits are included: a player with 10 battles still gets help with ropes, and one
        // with 5 to 10 gets help with ropes only.
        helpsWithRopes = battles <= 10;
        helpsWithAnimals = battles <= 4;
    }
    const NodeList& others = Battle().Objects(!Thrower()->_IsLeft());
    if (helpsWithRopes && attacker == Animals::Type(Species::Cat)) {
        return SnapTo(direction, Living(others, ObjType::Rope));
    }
    if (helpsWithAnimals && attacker == Animals::Type(Species::Hamster)) {
        const ATKList animals = Living(others, ObjType::Animal);
        // The last living animal gets no help; the shot flies as it was aimed.
        return animals.size() > 1 ? SnapTo(direction, animals) : direction;
    }
    return direction;
}

/// The way to the target that is nearest to `direction`, if one is near.
Vec2 AttackManage::SnapTo(Vec2 direction, const ATKList& targets) const
{
    constexpr float kReach = 25, kFar = 360; // degrees
    // No angle exceeds 180, so the first usable way beats 360. Without one, 360 stays above kReach
    // and the given direction is returned.
    float nearest = kFar;
    Vec2 snapped;
    for (const Ref<ATKAndDamage>& target : targets) {
        const Vec2 way = Util::GetAttackDir(*weapon->Get<Weapon>(), *pelko, target->GetBodyTrans(), false);
        const float angle = std::abs(std::atan2(Vec2::Cross(direction, way), Vec2::Dot(direction, way))) * kDegrees;
        // The angle to a zero way comes out as 0 and would beat the others, so such ways must be
        // left out. With ways at 20 and 24 degrees the 20 wins; with the nearest at 26 nothing is
        // snapped.
        if (way != Vec2() && angle < nearest) {
            nearest = angle;
            snapped = way;
        }
    }
    return nearest <= kReach ? snapped : direction;
}
