/*
 * Finds the direction in which a weapon leaves an animal, with the computer's mistakes added where
 * it aims. GetAttackSpeed takes the target from AITacticManager or looks for one itself, lets
 * NeedHighAttack choose between the flat and the steep arc, has GetAttackDir solve it and turns
 * the result by AimingError. A zero vector from GetAttackDir means that there is no direction;
 * GetAttackSpeed and GetReboundDir then fall back to a straight line. GetAttackSpeed also leaves
 * its choice of arc in the weapon's isHighAttack, which GetReboundDir reads.
 */
#include "battle/Shorthand.h"
#include "battle/ai/AITacticManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/props/FieldProps.h"
#include "battle/props/HuDun.h"
#include "battle/weapons/Weapon.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerScores.h"
#include "engine/physics/Body.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "settings/PeakFight.h"
#include "tables/stages/StageTables.h"
#include "util/Random.h"
#include "util/battle/Aim.h"

namespace {

Vec2 BodyOf(const Node& node)
{
    const Maybe<ATKAndDamage> part = node.Get<ATKAndDamage>();
    return part ? part->GetBodyTrans().WorldPosition() : node.WorldPosition();
}

Species SpeciesOf(const Node& animal)
{
    const Maybe<ATKAndDamage> part = animal.Get<ATKAndDamage>();
    return Animals::Of(part ? part->GetObjTypeID(true) : 0);
}

/// Halves of boards say where they are best hit.
Vec2 PointOf(Node& target)
{
    const Maybe<ATKAndDamage> part = target.Get<ATKAndDamage>();
    Node& body = part ? part->GetBodyTrans() : target;
    const Maybe<Node> point = body.Find("Target");
    return (point ? *point : body).WorldPosition();
}

Vec2 Over(bool right) { return (right ? Battle()._rightRoot : Battle()._leftRoot)->WorldPosition() + Vec2 { 0, 10 }; }

/// Above the formation that is shot at: where a shot goes that reaches nothing.
Vec2 OverTheOthers()
{
    if (GameConfige::_gameType == GameType::P2VE) {
        return Over(!Battle().IsLeftToMove());
    }
    return Over(GameConfige::_isPVP() && GameConfige::_isClient);
}

/// The computer's skill; what is missing to 100 it misses by.
float Skill()
{
    constexpr int kPerfect = 100;
    if (GameConfige::_isPVP()) {
        return GameConfige::AI_IQ_Finial(Battle().Turns());
    }
    if (GameModes::Current().perfectAim) {
        return kPerfect;
    }
    // The higher of the stage's minimum and the player's own value counts, up to 100: 40 and 55
    // give 55. An unknown stage adds 0.
    const Maybe<const DataStage> stage = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
    return static_cast<float>(
        std::min(std::max(stage ? stage->min_AI_IQ : 0, PlayerScores::Instance().Stage_AI_IQ), kPerfect));
}

float AimingError(bool isJuji)
{
    constexpr int kSteps = 100000;
    const float draw = static_cast<float>(Util::RandomRange(0, kSteps)) / kSteps;
    const float most = GameDefines::_AI_Leniency_2 + draw * (GameDefines::_AI_Leniency_1 - GameDefines::_AI_Leniency_2);
    // At skill 75 a quarter of the drawn error is left, and a twentieth for isJuji; at 100 there
    // is none.
    return most * (100 - Skill()) / 100 * (isJuji ? 0.2f : 1);
}

/// Slots in front of others: the steep arc passes over animals that still live there.
bool IsCovered(const Node& target)
{
    const NodeList& objects = Battle()._leftList;
    // What is not in the left list, compared by address, counts as standing on the right.
    const bool left = std::find(objects.begin(), objects.end(), &target) != objects.end();
    const PlayerBattle& player = PlayerBattle::Instance();
    const int formation = left ? player.GetLeftTreeID() : player.GetRightTreeID();
    const Maybe<ObjIndex> index = target.Get<ObjIndex>();
    // 112 and 12 both mean slot 12; without an ObjIndex the place is 0, which no row below has.
    const int place = !index ? 0 : index->posID >= 101 ? index->posID - 100 : index->posID;
    struct Cover {
        int formation, place, by, orBy;
    };
    // Row { 1, 2, 12, 9 }: in formation 1, slot 2 is covered while slot 12 or slot 9 lives. Where
    // a single slot covers, its number stands twice.
    static constexpr Cover kCovers[] = { { 1, 1, 12, 12 }, { 1, 5, 12, 12 }, { 1, 2, 12, 9 }, { 1, 9, 8, 8 },
        { 2, 1, 2, 2 }, { 2, 5, 1, 1 }, { 2, 12, 2, 1 }, { 3, 1, 5, 5 }, { 3, 2, 5, 5 }, { 3, 12, 5, 5 } };
    return std::any_of(std::begin(kCovers), std::end(kCovers), [&](const Cover& cover) {
        return cover.formation == formation && cover.place == place
            && (Util::IsAniAlive(cover.by, left) || Util::IsAniAlive(cover.orBy, left));
    });
}

}

Vec2 Util::RoundedDir(Vec2 direction)
{
    // Ties go to the even digit, so 0.125 becomes 0.12 and 0.375 becomes 0.38. Rounding the parts
    // separately can leave a length that is not quite 1.
    const auto round = [](float part) { return static_cast<float>(RoundHalfToEven(static_cast<double>(part), 2)); };
    return { round(direction.x), round(direction.y) };
}

Vec2 Util::GetAttackDir(Weapon& weapon, Node& attacker, Node& target, bool needHighAttack)
{
    return GetAttackDir(weapon, BodyOf(attacker), BodyOf(target), needHighAttack);
}

Vec2 Util::GetAttackDir(Weapon& weapon, Vec2 starPos, Vec2 target, bool needHighAttack)
{
    const Maybe<Body> body = weapon.GetNode().Get<Body>();
    return body ? GetAttackDir(weapon.velocityCOE(), *body, starPos, target, needHighAttack) : Vec2();
}

Vec2 Util::GetReboundDir(Weapon& weapon, Node& attacker, Node& target)
{
    const Vec2 direction = GetAttackDir(weapon, attacker, target, weapon.isHighAttack);
    if (direction != Vec2()) {
        return direction;
    }
    const Species kind = SpeciesOf(attacker);
    // The straight line from a sloth or an elephant aims 30 higher than the target's body.
    const Vec2 over = kind == Species::Sloth || kind == Species::Elephant ? Vec2 { 0, 30 } : Vec2();
    return (BodyOf(target) + over - BodyOf(attacker)).Normalized();
}

Vec2 Util::GetAttackSpeed(Weapon& weapon, Node& attacker, bool isJuji)
{
    AITacticManager& tactics = AITacticManager::Instance();
    const Vec2 from = BodyOf(attacker);
    Maybe<Node> target = tactics.AimTarget();
    Vec2 aim;
    if (target) {
        aim = PointOf(*target);
        if (SpeciesOf(attacker) == Species::Hippo) { // flies straight and arrives in time
            // The horizontal part that covers the distance in the fixed flight time. Clamping it
            // keeps the square root below real, and y completes a unit vector: 0.6 gives 0.8. A
            // target too far away gets 1, a level shot. This way out skips both the steep arc and
            // AimingError.
            const float speed = (aim.x - from.x) / GameDefines::HeMaWeaponFlyTime() / weapon.velocityCOE();
            const float x = std::clamp(speed, -1.f, 1.f);
            return { x, std::sqrt(1 - x * x) };
        }
        const NodeList& props = Battle().Props().CurrentPropList;
        if (GameConfige::IsPeakFight() && !props.empty() && props.front()) {
            // Stored as well as aimed at, because NeedHighAttack is given tactics.AimTarget()
            // further down.
            tactics.SetAimTarget(*props.front());
            aim = props.front()->WorldPosition();
        }
    } else if (GameConfige::_isPVP()) {
        Log::Error("桢柯桢柯桢柯桢柯桢柯桢柯桢柯AITacticManager.Instance.AimTarget == null");
        return (Over(GameConfige::_isClient) - from).Normalized();
    } else {
        const Maybe<AnimalATKAndDamage> animal = attacker.Get<AnimalATKAndDamage>();
        target = animal ? GetTraget(*animal) : nullptr;
        aim = target ? target->WorldPosition() : OverTheOthers();
    }
    const bool high = !isJuji && NeedHighAttack(attacker, tactics.AimTarget());
    Vec2 direction = GetAttackDir(weapon, from, aim, high);
    if (direction == Vec2()) {
        direction = (OverTheOthers() - from).Normalized();
    }
    weapon.isHighAttack = high;
    return Rotate(direction, AimingError(isJuji));
}

// The order of the checks matters: mode and skill, then the shield's height, can refuse even a
// forced steep shot. Only after them does bForceHighAttack count, and the species comes last.
bool Util::NeedHighAttack(Node& attacker, Maybe<Node> Target)
{
    constexpr float kSkilled = 60;
    const GameManager& battle = Battle();
    const AITacticManager& tactics = AITacticManager::Instance();
    const GameType mode = GameConfige::_gameType;
    if (mode == GameType::P2VE || mode == GameType::World_Boss
        || GameConfige::AI_IQ_Finial(battle.Turns()) < kSkilled) {
        return false;
    }
    const Maybe<Node> shield = HuDun::Against(attacker);
    // A shield that hangs as high as the left root or higher keeps the shot flat.
    if (shield && shield->WorldPosition().y >= battle._leftRoot->WorldPosition().y) {
        return false;
    }
    if (tactics.bForceHighAttack) {
        return true;
    }
    switch (SpeciesOf(attacker)) {
    case Species::Hamster:
    case Species::Penguin:
    case Species::Mouse:
    case Species::Lion:
    case Species::Koala:
    case Species::Piglet:
        // These six also shoot over living animals in front, but only at a target with
        // AnimalATKAndDamage; the other species need a shield and bCanHighAttack.
        return Target && Target->Get<AnimalATKAndDamage>() && (shield || IsCovered(*Target));
    default:
        return shield && tactics.bCanHighAttack;
    }
}
