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

float TurnTo(Vec2 from, Vec2 to) { return std::atan2(Vec2::Cross(from, to), Vec2::Dot(from, to)) * kDegrees; }

}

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
    for (const Ref<ATKAndDamage>& part : Battle().RightATKList()) {
        if (part && part->Hp > 0 && part->ATKID == row->targetAtkID) {
            aimed = Util::GetAttackDir(held, *pelko, part->GetBodyTrans(), high);
        }
    }
    return aimed;
}

/// The opening's story needs its hits. From the first lesson on a shot flies as the line of dots shows it.
Vec2 AttackManage::CheckNewBeeAttackDir(Vec2 direction)
{
    const Vec2 told = GameConfige::IsPeakFight() ? LessonDirection() : Vec2();
    return told == Vec2() ? ShownDirection(direction) : told;
}

/// Of length 1, or the shot would fly faster.
Vec2 AttackManage::ShownDirection(Vec2 direction) const
{
    constexpr float kReach = 8; // degrees; the line that guides is green where this hits
    if (GameConfige::IsPeakFight()) {
        return direction.Normalized();
    }
    const Vec2 told = LessonDirection();
    return told == Vec2() ? BeginnersDirection(direction) : SnapTo(direction, { told }, kReach).Normalized();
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
        helpsWithRopes = battles <= 10;
        helpsWithAnimals = battles <= 4;
    }
    constexpr float kReach = 4; // degrees; with more the hand wouldn't matter
    const NodeList& others = Battle().Objects(!Thrower()->_IsLeft());
    const auto waysTo = [&](ObjType kind) {
        std::vector<Vec2> ways;
        for (const Ref<ATKAndDamage>& target : Living(others, kind)) {
            ways.push_back(Util::GetAttackDir(*weapon->Get<Weapon>(), *pelko, target->GetBodyTrans(), false));
        }
        return ways;
    };
    if (helpsWithRopes && attacker == Animals::Type(Species::Cat)) {
        direction = SnapTo(direction, waysTo(ObjType::Rope), kReach);
    } else if (helpsWithAnimals && attacker == Animals::Type(Species::Hamster)) {
        const std::vector<Vec2> animals = waysTo(ObjType::Animal);
        direction = animals.size() > 1 ? SnapTo(direction, animals, kReach) : direction;
    }
    return direction.Normalized();
}

/// Draws the shot to the nearest target, but never so that the line stands still or jumps while the finger moves.
Vec2 AttackManage::SnapTo(Vec2 direction, const std::vector<Vec2>& ways, float furthest)
{
    constexpr float kFar = 360; // degrees
    float above = kFar, below = -kFar; // to the nearest on either side
    for (const Vec2 way : ways) {
        if (way != Vec2()) {
            const float angle = TurnTo(direction, way);
            (angle < 0 ? below : above) = angle < 0 ? std::max(below, angle) : std::min(above, angle);
        }
    }
    const float nearest = above < -below ? above : below;
    const float reach = std::min(furthest, (above - below) / 2); // half way to the next target its own pull begins
    const float off = std::min(std::abs(nearest) / reach, 1.f);
    return Rotate(direction, nearest * (1 - off * off * off));
}
