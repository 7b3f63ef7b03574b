/*
 * Shared building blocks for the different weapons: finding what lies in an area, asking about the
 * shooter's species and stars, drawing chances, and moving, hiding and turning the weapon's node.
 * The area helpers build on one another, from PartOf through PartsWithin and ForEachWithin to
 * HitWithin. The star helpers do too, but StarValue expects its caller to have checked the shooter
 * first. Many helpers quietly do nothing when a body, child or shooter is absent.
 */
#include "battle/weapons/Weapon.h"

#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/widget/Tween.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "util/Random.h"

// What several kinds of weapons are made of.

// --- areas

Maybe<ATKAndDamage> Weapon::PartOf(const Collider& collider)
{
    const Node& node = collider.GetNode();
    const Maybe<ATKAndDamage> own = node.Get<ATKAndDamage>();
    return own || !node.Parent() ? own : node.Parent()->Get<ATKAndDamage>();
}

Maybe<ATKAndDamage> Weapon::KnotOf(ATKAndDamage& wood)
{
    const Maybe<Node> board = wood.GetNode().Parent();
    // Searched among the children of the wood's parent, "knot" first; if neither name is there,
    // the wood stands in for its knot.
    for (const std::string_view name : { "knot", "woodM" }) { // a boss has it under another name
        if (const Maybe<Node> knot = board ? board->Find(name) : nullptr) {
            return knot->Get<ATKAndDamage>();
        }
    }
    return wood;
}

std::vector<Ref<ATKAndDamage>> Weapon::PartsWithin(Vec2 center, float radius)
{
    ATKList parts;
    for (const Ref<Collider>& collider : Physics::OverlapCircle(center, radius)) {
        const Maybe<ATKAndDamage> part = PartOf(*collider);
        // One part can own several colliders, so it is added once only, and fallen parts are left
        // out.
        if (part && part->Hp > 0 && std::find(parts.begin(), parts.end(), part.Get()) == parts.end()) {
            parts.push_back(*part);
        }
    }
    // Sorted by ATKID so that hits do not depend on the order in which the physics lists the
    // colliders.
    std::ranges::stable_sort(parts, {}, [](const Ref<ATKAndDamage>& part) { return part->ATKID; });
    return parts;
}

void Weapon::ForEachWithin(float radius, const std::function<void(ATKAndDamage&)>& hit)
{
    for (const Ref<ATKAndDamage>& part : PartsWithin(GetNode().WorldPosition(), radius)) {
        if (part && part->Hp > 0 && !HasHurt(*part)) { // it may have fallen with the one before
            hit(*part);
        }
    }
}

void Weapon::HitWithin(float radius)
{
    ForEachWithin(radius, [this](ATKAndDamage& part) { TakeDamage(part); });
}

// --- the shooter

bool Weapon::IsFrom(Species species) const
{
    const Maybe<AnimalATKAndDamage> shooter = Attacker();
    return shooter && Animals::Of(shooter->GetObjRealID()) == species;
}

// IsFrom comes first because it proves there is a shooter to ask for stars.
bool Weapon::IsStarred(Species species) const { return IsFrom(species) && Attacker()->Stars > 0; }

bool Weapon::IsStarredHero(Species species) const
{
    return IsStarred(species) && Attacker()->GetObjRealID() > GameDefines::_infiniteID;
}

float Weapon::StarValue(Species species, int index) const
{
    // Reads the shooter unchecked: call it only after IsFrom or one of the starred checks has
    // succeeded.
    return UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(species), Attacker()->Stars, index);
}

int Weapon::PlaceOf(Species species) const
{
    const Maybe<AnimalATKAndDamage> shooter = Attacker();
    const bool is = shooter && Animals::Of(shooter->GetObjTypeID(true)) == species;
    // 0 means there is no shooter or it is of another species.
    return is ? shooter->GetObjIndex().posID : 0;
}

void Weapon::TryDoubleShot(Species species)
{
    // The value is a share and the draw counts in hundredths: 0.5 fires on a draw of 40 but not on
    // 50.
    if (IsStarredHero(species) && StarValue(species, 0) > static_cast<float>(TurnDraw()) / 100) {
        Start(DelayShuangJi(StarValue(species, 1)));
    }
}

void Weapon::Amplify(std::vector<DamageInfo>& infos, ATKAndDamage& enemy, float bonus)
{
    // The damage is taken to contain the plain factor already, so the bonus is added to that
    // factor rather than multiplied on top: 1.5 with a bonus of 0.3 scales by 1.8 / 1.5 = 1.2. A
    // bonus of 0 or a factor not above 0 changes nothing.
    const float plain = bonus != 0 ? Get伤害增幅(enemy) : 0;
    for (DamageInfo& info : infos) {
        info.乘以各系数后的伤害 *= plain > 0 ? (plain + bonus) / plain : 1;
    }
}

// --- the battle

int Weapon::AliveOn(bool left)
{
    const bool boss = GameConfige::_gameType == GameType::Stage_Boss;
    // In a boss stage the right side always counts as one.
    return left ? Battle().LeftAliveAnimalCount : boss ? 1 : Battle().RightAliveAnimalCount;
}

int Weapon::TurnDraw()
{
    const auto& draws = Battle()._laoShuStr;
    // Goes round the list by turn, so a turn repeats its draw: turn 23 of a list of 10 takes index
    // 3. The list must not be empty.
    return draws[static_cast<size_t>(Battle().Turns()) % draws.size()];
}

int Weapon::ChanceSeed()
{
    // In PVP nothing is random here: a draw of 7 in turn 4 gives 7 * 5 = 35. The result can exceed
    // 100, unlike in the other modes.
    return GameConfige::_isPVP() ? TurnDraw() * (Battle().Turns() + 1) : Util::RandomRange(1, 100);
}

bool Weapon::IsWaitingInBalloon(const Node& animal)
{
    const Maybe<BalloonATKAndDamage> balloon = animal.Parent() ? animal.Parent()->Get<BalloonATKAndDamage>() : nullptr;
    // An animal whose parent is no balloon is not waiting.
    return balloon && !balloon->isSpawn;
}

// --- its body

void Weapon::Hide()
{
    GetNode().SetLayer(Layers::Number("CannotSee"), true);
    // exchange empties _toFreeze before the freezing, so hiding twice does not freeze the victim
    // twice.
    if (const Ref<AnimalATKAndDamage> victim = std::exchange(_toFreeze, {})) {
        FreezeVictim(*victim);
    }
}

bool Weapon::IsHidden() const { return GetNode().Layer() == Layers::Number("CannotSee"); }

// Uses the plain center line in every mode, unlike CrossesCenter.
bool Weapon::IsLeftOfCenter() const { return GetNode().WorldPosition().x < GameDefines::_centerLineX; }

bool Weapon::CrossesCenter() const
{
    const float center = GetWeaponCenterX(_attacker.Get(), *this);
    // Opposite signs mean a crossing: from -0.3 to 0.2 gives -0.06. A place exactly on the line
    // gives 0 and counts too.
    return (lastPos.x - center) * (GetNode().WorldPosition().x - center) <= 0;
}

Vec2 Weapon::Velocity() const
{
    const Maybe<Body> body = _Rigidbody2D();
    return body ? body->Velocity() : Vec2();
}

void Weapon::SetVelocity(Vec2 velocity)
{
    if (const Maybe<Body> body = _Rigidbody2D()) {
        body->SetVelocity(velocity);
    }
}

void Weapon::PassThrough(const Contact& contact, std::initializer_list<ObjType> kinds)
{
    const Maybe<ATKAndDamage> part = contact.self && contact.other ? PartOf(*contact.other) : nullptr;
    if (part && std::ranges::count(kinds, part->Kind()) > 0) {
        Physics::IgnoreCollision(*contact.self, *contact.other);
        // Ignoring the pair only helps from now on, so the push of this contact is undone by hand.
        // A weapon that is rebounding keeps its new velocity.
        if (!BeRebounding()) {
            SetVelocity(_velocityBeforeStep);
        }
    }
}

// --- its looks

void Weapon::Flash(int effect)
{
    ParticleManager::Instance().CreateParticleEffect(GetNode(), effect, false, false, true);
}

void Weapon::ShowChild(std::string_view path, bool show)
{
    if (const Maybe<Node> child = GetNode().Find(path)) {
        child->SetActive(show);
    }
}

void Weapon::Tumble(std::string_view child, float degreesPerSecond)
{
    // Turns only in flight: 360 degrees per second and a Delta of 0.02 make 7.2 degrees.
    if (const Maybe<Node> node = weaponState == WeaponState::Flying ? GetNode().Find(child) : nullptr) {
        node->SetAngle(node->Angle() + degreesPerSecond * Clock::Delta());
    }
}

void Weapon::FaceAlong(Vec2 direction)
{
    // A zero vector has no direction, so the old angle stays.
    if (direction != Vec2()) {
        GetNode().SetAngle(std::atan2(direction.y, direction.x) * kDegrees);
    }
}

void Weapon::FaceAhead()
{
    // Before the shot the weapon points at its holder's body, afterwards along its flight.
    const Maybe<AnimalATKAndDamage> holder = weaponState == WeaponState::WaitForShot ? Attacker() : nullptr;
    FaceAlong(holder ? holder->GetBodyTrans().WorldPosition() - GetNode().WorldPosition() : Velocity());
}

void Weapon::Wobble()
{
    const Maybe<Node> child = GetNode().Find("parent");
    if (const Maybe<Tween> tween = child ? child->Get<Tween>() : nullptr) {
        tween->Restart();
    }
}

void Weapon::LieAlongArm()
{
    if (const Maybe<AnimalATKAndDamage> shooter = Attacker()) {
        const Vec2 arm = GetNode().WorldPosition() - shooter->GetBodyTrans().WorldPosition();
        // Measured from straight up, with x and y swapped for atan2: an arm of (1, 1) gives 45,
        // one of (2, 0) gives 90. The absolute x leaves the sign to the side of the center.
        const float angle = std::atan2(std::abs(arm.x), arm.y) * kDegrees;
        GetNode().SetAngle(IsLeftOfCenter() ? angle : -angle);
    }
}
