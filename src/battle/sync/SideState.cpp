/*
 * Turns the state of a battle's sides into records and puts such records back into the battle.
 * Snapshot, GetInfo and AddProps read the living objects and, for physics numbers, write what was
 * recorded back to them, so that the sender too goes on from the numbers he sends. SetInfo,
 * SetLife, SetProps, SetShield and SetBossSide are the way back. Whatever has no field of its own
 * travels as further HpInfo entries under reserved ids, 99996 to 99999, with the buff fields used
 * for other meanings. ReadShot and ReadAccount turn text into records and throw for numbers out of
 * range, before a setter sees them.
 */
#include "battle/sync/SideState.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/ObjIndex.h"
#include "battle/flow/PartLists.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/props/HuDun.h"
#include "battle/props/PropItem.h"
#include "battle/props/TakenProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/weapons/Weapon.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/battle/WeaponTables.h"
#include "util/battle/BattleSync.h"

namespace {

Vec2 Flat(const QoVector3& vector) { return { vector.x, vector.y }; }

// What is recorded is also set on the body, so the sender's own flight starts from the very
// numbers that the receiver gets, not from finer ones.
QoVector3 RoundPlace(Body& body)
{
    const QoVector3 place { body.Position().x, body.Position().y, 0 };
    body.SetPosition(Flat(place));
    return place;
}

QoVector3 RoundVelocity(Body& body)
{
    const QoVector3 velocity { body.Velocity().x, body.Velocity().y, 0 };
    body.SetVelocity(Flat(velocity));
    return velocity;
}

// Searches the left side first, then the right; the first piece with this `posID` wins. Null if
// neither side has one.
Maybe<Node> PieceAt(int place)
{
    for (const bool left : { true, false }) {
        for (const Ref<Node>& piece : Battle().Objects(left)) {
            const Maybe<ObjIndex> index = piece ? piece->Get<ObjIndex>() : nullptr;
            if (index && index->posID == place) {
                return *piece;
            }
        }
    }
    return nullptr;
}

// An id is looked for on one side only. Null is a normal answer: the record may name a part that
// this client doesn't have, and callers then pass over the entry.
Maybe<ATKAndDamage> PartOfSide(int id, bool left)
{
    for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
        if (part && part->ATKID == id) {
            return *part;
        }
    }
    return nullptr;
}

// One part with life left is enough. A piece without any parts counts as dead.
bool IsAlive(const Node& piece)
{
    return std::ranges::any_of(
        piece.AllBelow<ATKAndDamage>(false), [](const Ref<ATKAndDamage>& part) { return part->Hp > 0; });
}

// Bodies and numbers are matched by their order alone, so the piece must list its bodies as it did
// when Snapshot went through them. The shortest list sets the limit: with three bodies and numbers
// for two, the third stays as it is.
void SetBodies(const RigidbodyStateInfo& state, const Node& piece, bool ignoreOutWorldBody)
{
    const std::vector<Ref<Body>> bodies = piece.AllBelow<Body>(false);
    const size_t count = std::min({ bodies.size(), state._worldPos.size(), state._worldRot.size(),
        state._velocity.size(), state._angularVelocity.size() });
    for (size_t i = 0; i < count; ++i) {
        // With the flag set, a body recorded at or under the lower edge keeps the pose and speed
        // it has here.
        if (ignoreOutWorldBody && state._worldPos[i].y <= GameDefines::DownBoard()) {
            continue;
        }
        // Only x of `_worldRot` is the angle; Snapshot fills its y with the body's height, which
        // isn't read here.
        bodies[i]->SetPose(Flat(state._worldPos[i]), state._worldRot[i].x);
        bodies[i]->SetVelocity(Flat(state._velocity[i]));
        bodies[i]->SetSpin(state._angularVelocity[i]);
    }
}

/// Which treasure gave a buff doesn't travel; this client has seen it given.
void SetBuffs(ATKAndDamage& part, std::vector<ContinueDamageInfo> buffs)
{
    std::erase_if(buffs, [](const ContinueDamageInfo& buff) { return buff._damageCounts < 1; }); // used up
    std::vector<ContinueDamageInfo>& own = part.GetContinueDamageInfoList();
    // A copy, since matches are struck from it below, while the untouched old list is still needed
    // for `CheckCancelAllBuff`.
    std::vector<ContinueDamageInfo> given = own;
    for (ContinueDamageInfo& buff : buffs) {
        if (const auto known = std::ranges::find(given, buff._buffType, &ContinueDamageInfo::_buffType);
            known != given.end()) {
            buff._treasureSkillID = known->_treasureSkillID;
            // Each known buff lends its treasure id once. If the record has two buffs of one type
            // and this client knows two, with ids 5 and 8, the first gets 5 and the second 8, not
            // 5 twice.
            given.erase(known);
        }
    }
    // The exchange happens before the call, so the part already holds the new buffs when
    // `CheckCancelAllBuff` gets the old ones to compare.
    part.CheckCancelAllBuff(std::exchange(own, std::move(buffs)));
}

// --- how much life each part can have, which a prop may have raised on one client only, and what star abilities have
// used up: an entry of its own. A client that doesn't know its number passes over it

constexpr int kPartsID = 99999;
// These share `_waitTurns` with the dictionary's keys. A dictionary key of 0 or -1 would be read
// back as one of them.
constexpr int kFullLife = -1, kTriggered = 0; // beside the keys of `abilityTriggerDic`
constexpr int kMostUses = 1000; // they are counted on

// `_tFromAniPosID` names the part, `_waitTurns` says which number it is, and the number is in
// `_damage` or `_damageCounts`. Part 12 with a full life of 300 and 2 star triggers gives (300,
// key -1, part 12) and (count 2, key 0, part 12). The list must hold no null parts.
HpInfo GatheredBy(const ATKList& parts)
{
    HpInfo gathered { .atkID = kPartsID };
    const auto add = [&](const ATKAndDamage& part, int key, int count) {
        // Counts of 0 are left out; SetGathered clears all counts first, so a missing one comes
        // out as 0.
        if (count > 0) {
            gathered.continueDamageList.push_back(
                { ._damageCounts = count, ._waitTurns = key, ._tFromAniPosID = part.ATKID });
        }
    };
    for (const Ref<ATKAndDamage>& part : parts) {
        gathered.continueDamageList.push_back(
            { ._damage = part->InitialHp, ._waitTurns = kFullLife, ._tFromAniPosID = part->ATKID });
        add(*part, kTriggered, part->升星特性触发次数);
        for (const auto& [key, count] : part->abilityTriggerDic) {
            add(*part, key, count);
        }
    }
    return gathered;
}

void SetGathered(const HpInfo& gathered, bool left)
{
    // Clearing comes first, because the record doesn't mention counts that are 0: one that only
    // this client has would otherwise stay.
    for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
        if (part) {
            part->升星特性触发次数 = 0;
            part->abilityTriggerDic.Clear();
        }
    }
    for (const ContinueDamageInfo& info : gathered.continueDamageList) {
        const Maybe<ATKAndDamage> part = PartOfSide(info._tFromAniPosID, left);
        if (part && info._waitTurns == kFullLife) {
            // This may also lower the full life, but not below the present life. GetInfo puts this
            // entry after the parts' own, so `Hp` is the recorded one by now: full life 500 here,
            // 300 in the record and `Hp` 280 give 300. Were the entry read first, an old `Hp` of
            // 450 would keep it at 450.
            part->InitialHp = std::max(static_cast<float>(info._damage), part->Hp);
        } else if (part) {
            (info._waitTurns == kTriggered ? part->升星特性触发次数 : part->abilityTriggerDic[info._waitTurns])
                = std::clamp(info._damageCounts, 0, kMostUses);
        }
    }
}

// --- what props and treasures have left a side: an entry of its own, too. Which props a weapon meets and who falls
// under it depends on the flight

constexpr int kSideID = 99998;
// Named because ReadAccount checks this value against the weapon table.
constexpr int kThrownWeapon = 13; // a key
constexpr double kBelowZero = 1; // added to each: a record's damage can't be below 0, and some are -1 while idle

/// Each number with the key under which it travels.
template <class Visit> void VisitSide(bool left, Visit&& visit)
{
    using namespace PropParamString;
    // One list serves both directions: LastingOf takes each value as a copy, SetLasting as a
    // reference and writes to it. The numbers are what the records carry, so a new value needs an
    // unused key; 1 to 14 are taken.
    GameManager& battle = Battle();
    TakenProps& taken = battle.Taken();
    visit(1, taken.InvisibleCounter(left));
    visit(2, taken.InvisibleDamageRate(left));
    visit(3, taken.JuJiLevel(left));
    visit(4, taken.PropParamDic[left ? _miaozhunLeftCounter : _miaozhunRightCounter]);
    visit(5, taken.PropParamDic[left ? _miaozhunLeftLevel : _miaozhunRightLevel]);
    // This one, `punishedTurn` and the three co-op values don't depend on `left`. They go into the
    // records of both sides, and the one applied last decides.
    visit(6, taken._getMiHuanPropThisRound);
    visit(7, battle.Props().LastPropID(left));
    visit(14, taken.punishedTurn);
    // Only the first element travels. An empty list is neither sent nor filled, so a treasure that
    // a side lacks here isn't made by a record.
    const auto charges = [&](int key, std::vector<float>& treasure) {
        if (!treasure.empty()) {
            visit(key, treasure.front());
        }
    };
    charges(8, left ? battle.leftJingHuaShuiYueArr : battle.rightJingHuaShuiYueArr);
    charges(9, left ? battle.leftJiLeJingXuArr : battle.rightJiLeJingXuArr);
    charges(10, left ? battle.leftYiShiTongLingArr : battle.rightYiShiTongLingArr);
    if (GameConfige::_gameType == GameType::P2VE) { // both partners' together
        visit(11, P2VEBattleManager::Instance().P2VESumDamage);
        visit(12, P2VEBattleManager::Instance().P2VETurnDamage);
        visit(kThrownWeapon, battle._lastWeaponID); // the boss's, unless the throw has kept him from striking
    }
}

// Every value goes one higher than it is: an idle -1 travels as 0, and 0 as 1. SetLasting takes
// the one off again.
HpInfo LastingOf(bool left)
{
    HpInfo lasting { .atkID = kSideID };
    VisitSide(left, [&](int key, auto value) {
        lasting.continueDamageList.push_back({ ._damage = static_cast<double>(value) + kBelowZero, ._waitTurns = key });
    });
    return lasting;
}

void SetLasting(const HpInfo& lasting, bool left)
{
    constexpr double kMost = 1e9;
    // A key that the record lacks leaves this client's value alone, so records with fewer keys can
    // still be applied.
    VisitSide(left, [&](int key, auto& value) {
        const auto sent = std::ranges::find(lasting.continueDamageList, key, &ContinueDamageInfo::_waitTurns);
        if (sent != lasting.continueDamageList.end()) {
            // Clamped before the cast, as converting a double that the target type can't hold is
            // undefined. The result lies between -1 and 999,999,999, which a 32-bit int holds.
            value = static_cast<std::remove_reference_t<decltype(value)>>(
                std::clamp(sent->_damage, 0.0, kMost) - kBelowZero);
        }
    });
}

// --- the shield in the middle, also an entry of its own: place, angle and strength, if it is there

constexpr int kShieldID = 99997;
// Keeps angles down to -360 from falling below 0, where SetShield would cut them off: -90 travels
// as 270 and comes back as -90.
constexpr float kFullTurn = 360; // added to the angle

// --- what a co-op boss has announced, an entry too. Whether a hit makes him forget it depends on the flight

constexpr int kAnnouncedID = 99996;
// ReadAccount refuses the whole record if it announces more.
constexpr size_t kMostAnnounced = 16;

// --- what others have written

void Expect(bool sound)
{
    // Throwing ends the reading at the first bad number, so no caller gets a record that was
    // checked only in part.
    if (!sound) {
        throw std::invalid_argument("no battle has such numbers");
    }
}

void ExpectWeapon(const ContinueDamageInfo& entry)
{
    // The sent number is one higher than the row. 1 stands for row 0, which needs no table entry;
    // 0 would be row -1 and is refused. The upper limit is tested before the cast, which is
    // undefined for numbers that don't fit.
    const double row = entry._damage - kBelowZero;
    Expect(row == 0 || (row > 0 && row < 1e6 && TableWeapons::Instance().GetData(static_cast<uint32_t>(row))));
}

/// Nothing that means something in a replay's text, and no "nan".
void ExpectOnlyNumbers(std::string_view text)
{
    // The letter e is let through for exponents such as 1e-05. "nan" and "inf" fail on their n,
    // and '&' would split a replay entry.
    Expect(text.find_first_not_of("0123456789,.-+eE") == std::string_view::npos);
}

/// What has fallen goes on falling, far below the field.
void ExpectMeasure(float value)
{
    constexpr float kFarthest = 1e6f;
    // Also fails for infinity, which a number with a huge exponent may become.
    Expect(std::abs(value) < kFarthest);
}

// z isn't checked; SetBodies uses none.
void ExpectMeasures(const std::vector<QoVector3>& vectors)
{
    for (const QoVector3& vector : vectors) {
        ExpectMeasure(vector.x);
        ExpectMeasure(vector.y);
    }
}

void ExpectMeasures(const std::vector<RigidbodyStateInfo>& states)
{
    for (const RigidbodyStateInfo& state : states) {
        std::ranges::for_each(state._angularVelocity, ExpectMeasure);
        ExpectMeasures(state._velocity);
        ExpectMeasures(state._worldPos);
        ExpectMeasures(state._worldRot);
    }
}

}

// Not a mere reading: the bodies are set to the recorded numbers. Pieces without an `ObjIndex` are
// left out, as PieceAt couldn't find them again.
std::vector<RigidbodyStateInfo> SideState::Snapshot(const std::vector<Ref<Node>>& pieces)
{
    std::vector<RigidbodyStateInfo> states;
    for (const Ref<Node>& piece : pieces) {
        const Maybe<ObjIndex> index = piece ? piece->Get<ObjIndex>() : nullptr;
        if (!index) {
            continue;
        }
        RigidbodyStateInfo& state = states.emplace_back(RigidbodyStateInfo { ._psoID = index->posID });
        for (const Ref<Body>& body : piece->AllBelow<Body>(false)) {
            state._velocity.push_back({ body->Velocity().x, body->Velocity().y, 0 });
            state._worldPos.push_back({ body->Position().x, body->Position().y, 0 });
            state._worldRot.push_back({ body->Angle(), body->Position().y, 0 });
            state._angularVelocity.push_back(TwoDecimals(body->Spin()));
        }
        // Without this the sender would go on with finer numbers than he sent, and the two flights
        // would drift apart. Bodies below the field are included.
        SetBodies(state, *piece, false);
    }
    return states;
}

// The order of the entries matters to SetLife: first each part's life, then what the parts have
// gathered, which is measured against that life, then the side's lasting values. Taking the record
// also sets the bodies, through Snapshot.
AttackOverNetInfo SideState::GetInfo(bool left)
{
    const NodeList& pieces = Battle().Objects(left);
    AttackOverNetInfo record { ._objList = Snapshot(pieces) };
    ATKList parts;
    for (const Ref<Node>& piece : pieces) {
        for (const Ref<ATKAndDamage>& part : piece ? piece->AllBelow<ATKAndDamage>(false) : ATKList()) {
            parts.push_back(part);
            record._hpInfoList.push_back(
                { part->ATKID, part->Hp, part->_directDeath, part->GetContinueDamageInfoList() });
        }
    }
    record._hpInfoList.push_back(GatheredBy(parts));
    record._hpInfoList.push_back(LastingOf(left));
    return record;
}

// Sends either the props that are on the field or, if the list is empty, those that are due, but
// not both. A due one has x 0, the timer as y and no velocity; that x is how SetProps tells them
// apart.
void SideState::AddProps(AttackNetInfo& shot)
{
    FieldProps& props = Battle().Props();
    for (const Ref<Node>& prop : props.CurrentPropList) {
        if (!prop) { // it keeps its place in the list
            // Position and velocity are matched by index, so an empty place needs an entry in both
            // lists, or later props would get their neighbour's velocity.
            shot._propPosList.push_back({ -100, -100, 1, 0 });
            shot._propVelocityList.push_back({});
            continue;
        }
        const PropItem& item = *prop->Get<PropItem>();
        const QoVector3 place = RoundPlace(*prop->Get<Body>());
        shot._propPosList.push_back(
            { place.x, place.y, static_cast<float>(item.type), static_cast<float>(item.level) });
        shot._propVelocityList.push_back(RoundVelocity(*prop->Get<Body>()));
    }
    if (!props.CurrentPropList.empty()) {
        return;
    }
    // Rounded here as well, so that both clients count down from the same number.
    props._propTimer = TwoDecimals(props._propTimer);
    for (const PropInfo& due : props._propIDList) {
        shot._propPosList.push_back(
            { 0, props._propTimer, static_cast<float>(due.propId), static_cast<float>(due.stars) });
    }
}

void SideState::SetInfo(const std::vector<RigidbodyStateInfo>& states, bool ignoreOutWorldBody)
{
    for (const RigidbodyStateInfo& state : states) {
        if (const Maybe<Node> piece = PieceAt(state._psoID)) {
            SetBodies(state, *piece, ignoreOutWorldBody);
        }
    }
}

void SideState::LetFallenGo()
{
    for (const bool left : { true, false }) {
        for (const Ref<Node>& piece : Battle().Objects(left)) {
            for (const Ref<Joint>& joint : piece ? piece->AllBelow<Joint>(false) : std::vector<Ref<Joint>>()) {
                const Maybe<Body> other = joint->ConnectedBody();
                const Maybe<ObjIndex> held = other ? other->GetNode().GetAbove<ObjIndex>() : nullptr;
                // Only joints between two different pieces are let go, and only if at least one of
                // the two is dead. Joints within a piece stay, as do those whose other end belongs
                // to no piece.
                if (held && &held->GetNode() != &*piece && !(IsAlive(*piece) && IsAlive(held->GetNode()))) {
                    joint->SetEnabled(false);
                }
            }
        }
    }
}

void SideState::SetLife(const AttackOverNetInfo& record, bool left)
{
    // Entries with the shield's or the boss's reserved id match no branch unless a part bears that
    // id, so one record can carry them all.
    for (const HpInfo& life : record._hpInfoList) {
        if (life.atkID == kPartsID) {
            SetGathered(life, left);
        } else if (life.atkID == kSideID) {
            SetLasting(life, left);
        } else if (const Maybe<ATKAndDamage> part = PartOfSide(life.atkID, left)) {
            // Must come before `Hp` is overwritten, as it compares old with new. A part with 40
            // here and 0 in the record dies this turn; one that was dead already keeps its earlier
            // turn; one with life again gets 0.
            if (life.hp > 0) {
                part->DeathTurn = 0;
            } else if (part->Hp > 0) {
                part->DeathTurn = Battle().Turns();
            }
            part->Hp = life.hp;
            part->currentTurnRecover = 0;
            // Can only raise the full life. The gathered entry, which follows in GetInfo's
            // records, may bring it down again.
            part->InitialHp = std::max(part->InitialHp, life.hp);
            part->_directDeath = life.dirDeath == 1;
            SetBuffs(*part, life.continueDamageList);
        }
    }
}

void SideState::AddBossSide(AttackOverNetInfo& record)
{
    for (const Ref<Node>& animal : P2VEBattleManager::Instance().AnimalList) {
        if (const Maybe<ATKAndDamage> part = PartLists::PartOf(animal)) {
            record._hpInfoList.push_back({ part->ATKID, part->Hp, 0, part->GetContinueDamageInfoList() });
        }
    }
    // Added even when nothing is announced: an empty entry clears the receiver's list, while a
    // missing one leaves it as it is. It comes after the loop because a further `push_back` could
    // make the reference dangle.
    HpInfo& announced = record._hpInfoList.emplace_back(HpInfo { .atkID = kAnnouncedID });
    for (const P2VEBattleManager::SkillInfo& skill : P2VEBattleManager::Instance().SkillList) {
        announced.continueDamageList.push_back({ ._damageCounts = skill.restTurn, ._waitTurns = skill.id });
    }
}

void SideState::SetBossSide(const AttackOverNetInfo& record)
{
    const auto lifeOf = [&](int id) { return std::ranges::find(record._hpInfoList, id, &HpInfo::atkID); };
    if (lifeOf(kCoopBossID) == record._hpInfoList.end()) {
        return; // that client doesn't tell
    }
    for (const Ref<Node>& animal : P2VEBattleManager::Instance().AnimalList) {
        if (const Maybe<ATKAndDamage> part = PartLists::PartOf(animal)) {
            const auto life = lifeOf(part->ATKID);
            // An animal that the record doesn't name is taken for dead: it loses its buffs, and
            // its life is set to 0.
            const bool lives = life != record._hpInfoList.end();
            SetBuffs(*part, lives ? life->continueDamageList : std::vector<ContinueDamageInfo>());
            // Life is set through the `BombItem`; an animal without one only has its buffs
            // replaced.
            if (const Maybe<BombItem> item = part->GetNode().GetAbove<BombItem>()) {
                item->SetLife(lives ? life->hp : 0);
            }
        }
    }
    if (const auto announced = lifeOf(kAnnouncedID); announced != record._hpInfoList.end()) {
        std::vector<std::pair<int, int>> skills;
        for (const ContinueDamageInfo& skill : announced->continueDamageList) {
            skills.emplace_back(skill._waitTurns, skill._damageCounts);
        }
        P2VEBattleManager::Instance().SetAnnounced(skills);
    }
}

// Four values in a fixed order: x, y, angle and strength. Each repeats the turns, the layer and
// the attacker, of which SetShield reads the first. Without a shield the entry is still added, but
// empty, which tells the receiver to take his down.
void SideState::AddShield(AttackOverNetInfo& record)
{
    const GameManager& battle = Battle();
    HpInfo entry { .atkID = kShieldID };
    if (const Ref<Node>& node = battle._chaiQuanHuDun; node && battle._chaiQuanHuDunTurns > 0) {
        const HuDun& shield = *node->Get<HuDun>();
        const Maybe<ATKAndDamage> attacker = PartLists::PartOf(shield.attacker);
        const Vec2 place = node->WorldPosition();
        for (const float value : { place.x, place.y, node->WorldAngle() + kFullTurn, shield.DecreaseCoe() }) {
            entry.continueDamageList.push_back({ ._damage = static_cast<double>(value),
                ._damageCounts = battle._chaiQuanHuDunTurns,
                ._waitTurns = node->Layer(),
                ._tFromAniPosID = attacker ? attacker->ATKID : 0 });
        }
    }
    record._hpInfoList.push_back(entry);
}

void SideState::SetShield(const AttackOverNetInfo& record)
{
    constexpr double kFarthest = 1000;
    constexpr int kLastLayer = 31, kLeftIDs = 100000;
    GameManager& battle = Battle();
    const auto entry = std::ranges::find(record._hpInfoList, kShieldID, &HpInfo::atkID);
    if (entry == record._hpInfoList.end()) {
        return; // an older replay
    }
    const std::vector<ContinueDamageInfo>& values = entry->continueDamageList;
    // Fetched before `PutUp`, so that it tells whether a shield was there already.
    const Maybe<HuDun> old = battle._chaiQuanHuDun ? battle._chaiQuanHuDun->Get<HuDun>() : nullptr;
    if (values.size() < 4) {
        // The turns are set to 0 in any case where a shield exists, but it is only shown off if it
        // had turns left; a second such record doesn't repeat that.
        if (old && std::exchange(battle._chaiQuanHuDunTurns, 0) > 0) {
            old->ShowOff();
        }
        return;
    }
    const auto value
        = [&](size_t place) { return static_cast<float>(std::clamp(values[place]._damage, 0.0, kFarthest)); };
    // The id itself tells the side: 100012 is looked for on the left, 12 on the right. 0, sent
    // when there was no attacker, is looked for on the right.
    const Maybe<ATKAndDamage> attacker = PartOfSide(values[0]._tFromAniPosID, values[0]._tFromAniPosID > kLeftIDs);
    HuDun& shield = HuDun::PutUp({ value(0), value(1) }, value(2) - kFullTurn,
        std::clamp(values[0]._waitTurns, 0, kLastLayer), attacker.As<AnimalATKAndDamage>());
    // The strength is set for a new shield or a differing one; a shield that already has this
    // strength is left alone.
    if (!old || shield.DecreaseCoe() != value(3)) {
        shield.SetDecreaseCoe(value(3));
    }
    battle._chaiQuanHuDunTurns = values[0]._damageCounts;
}

void SideState::SetProps(const AttackNetInfo& shot)
{
    GameManager& battle = Battle();
    // Has to come before the loop: it also resets the timer, which a due prop sets again below.
    RemoveProps();
    battle.Props()._propIDList.clear();
    for (size_t i = 0; i < shot._propPosList.size(); ++i) {
        const QoVector4& entry = shot._propPosList[i];
        const int id = ToInt(entry.z), stars = ToInt(entry.w);
        // A due entry carries the timer in y instead of a height. With several due, each sets the
        // same timer.
        if (entry.x == 0) { // it is yet to come
            battle.Props()._propTimer = entry.y;
            battle.Props()._propIDList.push_back({ .propId = id, .stars = stars, .level = 0 });
        } else if (const Maybe<Node> prop = battle.InstantiateProp(id, false, stars)) {
            prop->SetLayer(Layers::Number("Default"), true); // a robot's own too
            prop->Get<Body>()->SetPosition({ entry.x, entry.y });
            prop->Get<Body>()->SetVelocity(Flat(shot._propVelocityList[i]));
            battle.CreatePropEff(*prop, id);
        }
    }
}

void SideState::RemoveProps()
{
    Battle().Props()._propTimer = -1;
    Battle().Props().Remove();
}

void SideState::RemoveWeaponsInAir()
{
    // Goes over a copy, so the loop holds even if destroying a weapon changes `weaponList`.
    // Weapons still waiting for their shot stay.
    for (const Ref<Weapon>& weapon : std::vector(Battle().weaponList)) {
        if (weapon && weapon->weaponState != WeaponState::WaitForShot) {
            weapon->GetNode().Destroy();
        }
    }
}

void SideState::StartAlike()
{
    Battle().Builder().Balance();
    Physics::Rebuild();
}

// Asks whether a part that is dead here lives in the record. It has to be asked before SetLife,
// which makes both agree. Parts that this side doesn't have don't count.
bool SideState::CheckNeedInstatiateNewTree(const AttackOverNetInfo& record, bool left)
{
    return std::ranges::any_of(record._hpInfoList, [left](const HpInfo& life) {
        const Maybe<ATKAndDamage> part = PartOfSide(life.atkID, left);
        return part && part->Hp <= 0 && life.hp > 0;
    });
}

// Unlike the check above, this looks both ways: 0 here against 50 there counts, and so does 50
// against 0, but 30 against 50 doesn't. This too must come before SetLife.
bool SideState::CheckShowLabel(const AttackOverNetInfo& record, bool left)
{
    return std::ranges::any_of(record._hpInfoList, [left](const HpInfo& life) {
        const Maybe<ATKAndDamage> part = PartOfSide(life.atkID, left);
        return part && (part->Hp > 0) != (life.hp > 0);
    });
}

Ptr<AttackNetInfo> SideState::ReadShot(std::string_view text)
{
    constexpr size_t kMostProps = 8;
    constexpr float kMostStars = 100, kLongestDirection = 1.1f;
    // Comes before the conversion, so that only text made of number characters gets that far.
    ExpectOnlyNumbers(text);
    const Ptr<AttackNetInfo> shot = Util::ConvertToInfo_AttackInfo(text, ',');
    // A direction of length 1 may come out slightly longer once rounded: (0.71, 0.71) has about
    // 1.004. Hence the margin.
    Expect(Flat(shot->_dir).Length() < kLongestDirection && shot->_magnitude >= 0);
    Expect(shot->_propPosList.size() <= kMostProps);
    for (const QoVector4& prop : shot->_propPosList) {
        // z is the prop's id, which SetProps turns into an int, so it is held to the same limit as
        // the places.
        ExpectMeasures({ { prop.x, prop.y, 0 }, { prop.z, 0, 0 } });
        Expect(prop.w >= 0 && prop.w <= kMostStars);
    }
    ExpectMeasures(std::vector { shot->_stonePos });
    ExpectMeasures(shot->_propVelocityList);
    ExpectMeasures(shot->_objList);
    return shot;
}

Ptr<AttackOverNetInfo> SideState::ReadAccount(std::string_view text)
{
    constexpr double kMostLife = 1e15;
    constexpr int kMostCount = 1'000'000;
    ExpectOnlyNumbers(text);
    const Ptr<AttackOverNetInfo> record = Util::ConvertToInfo_SyncAttackInfo(text, ',');
    ExpectMeasures(record->_objList);
    for (const HpInfo& life : record->_hpInfoList) {
        Expect(std::abs(static_cast<double>(life.hp)) < kMostLife);
        Expect(life.atkID != kAnnouncedID || life.continueDamageList.size() <= kMostAnnounced);
        for (const ContinueDamageInfo& buff : life.continueDamageList) {
            // The key alone isn't enough: outside the side's entry, 13 can be an ordinary number
            // of turns.
            if (life.atkID == kSideID && buff._waitTurns == kThrownWeapon) {
                ExpectWeapon(buff);
            }
            // The smaller of the two being above the limit means both are; the reserved key -1
            // passes. There is no upper limit here, and SetGathered clamps its counts itself.
            Expect(std::abs(buff._damage) < kMostLife && std::min(buff._damageCounts, buff._waitTurns) > -kMostCount);
        }
    }
    for (const int count : { record->_JuJiTimes, record->_beastPower }) {
        Expect(count > -kMostCount && count < kMostCount);
    }
    return record;
}
