/*
 * Picks what the computer opponent shoots at, and tells whether the animal at a place lives and
 * how much damage a layer takes. GetTraget gathers one side's living parts and its ropes into a
 * Side, then the attacker's weapon number decides between boards, ropes, animals and knots. The
 * lists come from GameManager anew on each call; without one the answers are null, false and 1.
 */
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/FormationLayout.h"
#include "core/player/PlayerBattle.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "util/LogManager.h"
#include "util/Objects.h"
#include "util/battle/Aim.h"

#include <algorithm>

namespace {

/// An object's place in its formation; on the left side it is 100 more.
int PlaceOf(const Node& object)
{
    const auto index = object.Get<ObjIndex>();
    const int place = index ? index->posID : 0;
    // Place 103 on the left becomes 3, and 3 on the right stays 3. An object without ObjIndex has
    // place 0.
    return place >= 101 ? place - 100 : place;
}

bool Has(const NodeList& list, const Node& node)
{
    return std::any_of(list.begin(), list.end(), [&](const Ref<Node>& each) { return each.Get() == &node; });
}

template <class Part> using Parts = std::vector<Ref<Part>>;

/// The nearest to the attacker that `test` accepts, the first of equally near ones.
template <class Part, class Test> Maybe<Part> Nearest(const Parts<Part>& parts, ATKAndDamage& attacker, Test test)
{
    const Vec2 from = attacker.GetBodyTrans().WorldPosition();
    Maybe<Part> nearest;
    float least = 0;
    for (const Ref<Part>& part : parts) {
        const float distance = Vec2::Distance(part->GetBodyTrans().WorldPosition(), from);
        // The distance counts only once something is found, so the starting 0 of `least` can't
        // shut out the first candidate.
        if (test(*part) && (!nearest || distance < least)) {
            nearest = *part;
            least = distance;
        }
    }
    return nearest;
}

template <class Part> Maybe<Node> BodyOf(Maybe<Part> part) { return part ? &part->GetBodyTrans() : nullptr; }

/// What can be hit on one side.
struct Side {
    Parts<AnimalATKAndDamage> animals;
    Parts<StringATKAndDamage> ropes; // also torn ones
    Parts<knotATKAndDamage> knots;
    Parts<BoardATKAndDamage> boards;

    explicit Side(const NodeList& objects)
    {
        const auto alive = [](const auto& part) { return part->Hp > 0; };
        for (const Ref<Node>& object : objects) {
            if (!object) {
                continue;
            }
            if (const auto animal = object->Get<AnimalATKAndDamage>(); animal && animal->Hp > 0) {
                animals.push_back(*animal);
            }
            // Torn ropes stay in, because RopeTarget counts the ropes of a layer whether or not
            // they still hold.
            if (const auto rope = object->Get<StringATKAndDamage>()) {
                ropes.push_back(*rope);
            }
            std::ranges::copy_if(
                Util::GetComponentsInChildren<knotATKAndDamage>(*object), std::back_inserter(knots), alive);
            std::ranges::copy_if(
                Util::GetComponentsInChildren<BoardATKAndDamage>(*object), std::back_inserter(boards), alive);
        }
    }
};

/// An iron chain: it isn't worth a shot.
bool IsChain(const StringATKAndDamage& rope)
{
    const auto index = rope.GetNode().Get<ObjIndex>();
    // The remainder drops whole multiples of kHeroOffset, so kHeroOffset + 3 is a chain just as 3
    // is.
    return index && index->typeID % kHeroOffset == 3;
}

Maybe<Node> RopeTarget(const Side& side, ATKAndDamage& attacker)
{
    const auto isSecond = [](const StringATKAndDamage& rope) { return rope._atkLayer == 1; };
    const auto nearest = Nearest(side.ropes, attacker, isSecond);
    const auto seconds = std::ranges::count_if(side.ropes, [&](const auto& rope) { return isSecond(*rope); });
    // With exactly two ropes in layer 1 the nearer one is the target, torn or not, unless it is a
    // chain. The count also makes sure that `nearest` isn't null.
    if (seconds == 2 && !IsChain(*nearest)) {
        return BodyOf(nearest);
    }
    Maybe<StringATKAndDamage> top, whole;
    for (const auto& rope : side.ropes) {
        constexpr float kUnbreakable = 2147483648.f;
        // Both keep the last match in the list, not the nearest. `top` may be torn, whereas
        // `whole` needs hit points above 0 and below 2147483648, so a rope at or above that limit
        // is passed over.
        top = rope->_atkLayer == 0 ? *rope : top;
        whole = rope->Hp > 0 && rope->Hp < kUnbreakable ? *rope : whole;
    }
    // Null when the top rope is missing or a chain and no rope is whole; GetTraget then turns to
    // the animals.
    return BodyOf(top && !IsChain(*top) ? top : whole);
}

}

Maybe<Node> Util::GetTraget(AnimalATKAndDamage& attacker)
{
    const auto battle = GameManager::Instance();
    if (!battle) {
        return nullptr;
    }
    // In PVP the client aims at the right side; in all other cases the left side is the target.
    const bool aimsLeft = !GameConfige::_isPVP() || !GameConfige::_isClient;
    const Side side(battle->Objects(aimsLeft));
    const auto any = [](const auto&) { return true; };
    switch (attacker.WeaponID()) {
    case 1:
    case 19:
    case 20:
    case 21:
        return BodyOf(Nearest(side.boards, attacker, [](const auto& board) { return board._atkLayer <= 1; }));
    case 2:
    case 6:
    case 9:
    case 10:
    case 11:
    case 15: {
        const Maybe<Node> rope = RopeTarget(side, attacker);
        return rope ? rope : BodyOf(Nearest(side.animals, attacker, any));
    }
    case 3:
    case 7:
    case 8:
    case 12: {
        int highest = 0;
        for (const auto& animal : side.animals) {
            highest = std::max(highest, animal->_atkLayer);
        }
        // With living animals in layers 0, 2 and 2, only the two in layer 2 compete for the
        // nearest.
        return BodyOf(Nearest(side.animals, attacker, [=](const auto& animal) { return animal._atkLayer == highest; }));
    }
    case 4:
    case 5:
    case 14: {
        const auto top = std::ranges::find_if(side.knots, [](const auto& knot) { return knot->_atkLayer == 0; });
        // The first living knot of layer 0 wins, however far away it is.
        return top != side.knots.end() ? Maybe<Node>((*top)->GetNode()) : BodyOf(Nearest(side.animals, attacker, any));
    }
    default:
        return nullptr;
    }
}

bool Util::IsAniAlive(int posID, bool isLeft)
{
    const auto battle = GameManager::Instance();
    for (const Ref<Node>& animal : battle ? battle->Animals(isLeft) : NodeList()) {
        if (animal && PlaceOf(*animal) == posID) {
            const auto part = animal->Get<AnimalATKAndDamage>();
            // The first animal found at the place settles the answer, even when it is dead.
            return part && part->Hp > 0;
        }
    }
    return false;
}

float Util::GetTreeLayerDamageCOE(Node& obj, int treeLayer)
{
    const auto battle = GameManager::Instance();
    const bool isLeft = battle && Has(battle->_leftAnimalList, obj);
    const bool isRight = battle && !isLeft && Has(battle->_rightAnimalList, obj);
    // Anything outside both lists takes plain damage, and so does the right side in a boss stage.
    if ((!isLeft && (!isRight || GameConfige::_gameType == GameType::Stage_Boss))
        || GameConfige::HasSpecialType(SpecialGameType::昏睡)) {
        return 1;
    }
    const PlayerBattle& player = PlayerBattle::Instance();
    const int formation = isLeft ? player.GetLeftTreeID() : player.GetRightTreeID();
    if (!FormationLayout::Exists(formation)) {
        LogManager::LogError("不被期待的类型:{0}", formation);
        return 1;
    }
    const float factor = FormationLayout::DamageFactor(formation, treeLayer);
    // A factor of 0 marks a layer that the formation doesn't know; it is logged and answered with
    // plain damage.
    if (factor == 0) {
        LogManager::LogError("不被期待的层级:{0}", treeLayer);
        return 1;
    }
    return factor;
}
