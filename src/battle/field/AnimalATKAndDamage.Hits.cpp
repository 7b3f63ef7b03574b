/*
 * Handles how an animal reacts to weapons, hits and lost hit points during a battle. Each fixed
 * step first lets cows and lambs react to a weapon of their own side, then compares Hp with
 * _lastHp to notice a death or a change. Hits come back through OnDamage or OnDeath, which drive
 * the face, the ice and some looks. Buffs live in the shared _continueDamageList, where a count of
 * 0 marks an entry as ended until it is erased.
 */
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/camera/CameraManager.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/SoftLanding.h"
#include "battle/weapons/Weapon.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Joint.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/room/UnitPower.h"

namespace {

constexpr int kPotato_Cry_Pi = 25;
constexpr int kLastWeaponHit = 110400; // beasts hit with higher numbers
constexpr auto kPigletWeapon = static_cast<DamageType>(32);

bool Holds(const NodeList& list, const Node& node) { return std::find(list.begin(), list.end(), &node) != list.end(); }

}

// --- step by step, and frame by frame what only shows

void AnimalATKAndDamage::OnFixedStep()
{
    UpdateNaiNiu();
    UpdateMianYang();
    // Must come before NoticeHitPoints, which sets _lastHp to Hp. In the other order the test for
    // _lastHp above 0 would fail and the death would go unnoticed.
    NoticeDeath();
    NoticeHitPoints();
}

void AnimalATKAndDamage::OnFrame()
{
    ATKAndDamage::OnFrame();
    const Vec2 place = GetBodyTrans().WorldPosition();
    const bool falls = place.y < _lastPos.y;
    _speed_dir = place - _lastPos;
    _lastPos = place;
    // OnDamage sets this to 1, and OnScare does nothing until it has run out.
    if (scareTimer > 0) {
        scareTimer -= Clock::Delta();
    }
    GameManager& battle = *GameManager::Instance();
    if (!_face && !battle.bInitAnimalFace) {
        battle.bInitAnimalFace = true;
    }
    constexpr float kAbyss = -10;
    constexpr int kPatience = 60; // frames
    // Counts frames in a row in which a living animal is below -10 and still sinking. One frame at
    // rest or moving up starts the count again at 0. On the 61st frame Hp becomes 0, and the next
    // fixed step treats it as a death through NoticeDeath.
    hpCounter = place.y < kAbyss && Hp > 0 && falls ? hpCounter + 1 : 0;
    if (hpCounter > kPatience) {
        Hp = 0;
    }
}

/// It died without a hit that showed it.
void AnimalATKAndDamage::NoticeDeath()
{
    // hasSetLook lets this run once. A death already taken in by NoticeHitPoints has _lastHp at 0
    // or below and is skipped too.
    if (Hp > 0 || _lastHp <= 0 || hasSetLook) {
        return;
    }
    hasSetLook = true;
    GameManager& battle = *GameManager::Instance();
    CameraManager::Instance().GoToBulletTime();
    CameraManager::Instance().SetLookAtPos(GetBodyTrans());
    battle.AddCurrentTurnKill(*this);
    if (Animals::Of(GetObjTypeID(false)) == Species::Rabbit) {
        // -1 stands for a rabbit lost on the left side, 1 for one lost on the right.
        battle.Abilities()._ThisTurnTuZiDeathState = Holds(battle._leftList, GetNode()) ? -1 : 1;
    }
    if (DeathAudioID != 0) {
        AudioManager::Instance().play(DeathAudioID);
    }
}

void AnimalATKAndDamage::NoticeHitPoints()
{
    // A _lastHp of 0 means that nothing has been noted yet. The first value becomes the baseline,
    // so going from 0 to 90 at the start plays no sound and counts as no change.
    if (_lastHp == 0 && Hp != 0) {
        _lastHp = Hp;
    }
    if (_lastHp == Hp) {
        return;
    }
    // Only a loss that leaves the animal alive and below full is heard. Healing is silent, and so
    // is a drop from above full that ends at full or more.
    if (_lastHp > Hp && BeAttackAudioID != 0 && Hp > 0 && Hp < InitialHp) {
        AudioManager::Instance().play(BeAttackAudioID);
    }
    _lastHp = Hp;
    GameManager& battle = *GameManager::Instance();
    battle.SetCheckMass(0.3f);
    CheckDisPlayHurts();
    if (Hp > 0 || isBoss) {
        return;
    }
    GetBodyTrans().GetOrAdd<SoftLanding>();
    // Only an animal that died by itself lets go. One that died because of a part above keeps its
    // joint. The joint sits on the part it hangs on, so that part's components are searched for
    // those tied to the hanging arm, and they are disabled, not removed.
    if (_directDeath && _hangTrans && pelkoHangArm) {
        for (const auto& component : _hangTrans->Components()) {
            auto* joint = dynamic_cast<Joint*>(component.get());
            if (joint && joint->ConnectedBody() == pelkoHangArm->Get<Body>()) {
                joint->SetEnabled(false);
            }
        }
    }
    // Keeps the turn of the first death; 0 means not set.
    DeathTurn = DeathTurn == 0 ? battle.Turns() : DeathTurn;
}

// --- weapons that pass

Maybe<Weapon> AnimalATKAndDamage::PassingWeapon(float distance) const
{
    // Gives the weapon in flight if it belongs to this animal's side and is closer to the body
    // than the distance, and null otherwise, also when there is no body node.
    const GameManager& battle = *GameManager::Instance();
    const Maybe<Node> node = battle.CurrentWeapon();
    if (battle.GameState() != GameState::StoneFlying || !node) {
        return nullptr;
    }
    const bool ours = node->Layer() == Layers::Number(_IsLeft() ? "LeftStone" : "RightStone");
    const bool near = pelkoBody && Vec2::Distance(node->WorldPosition(), pelkoBody->WorldPosition()) < distance;
    return ours && near ? node->Get<Weapon>() : nullptr;
}

void AnimalATKAndDamage::UpdateNaiNiu()
{
    if (Animals::Of(GetObjRealID()) != Species::Cow) {
        return;
    }
    const Maybe<Weapon> weapon = PassingWeapon(0.45f);
    // The weapon stays near for several steps, so the list makes it count once; OnTurnsOver
    // empties it. The cow's own shot is left out. With 90 full hit points the hit starts from 18,
    // before TakeDamage works out the rest.
    if (weapon && !Holds(naiNiuList, weapon->GetNode()) && weapon->_attacker != &GetNode()) {
        naiNiuList.push_back(weapon->GetNode());
        TakeDamage(DamageInfo::Direct(InitialHp * 0.2f), weapon->_damageType, true, false);
    }
}

void AnimalATKAndDamage::UpdateMianYang()
{
    if (Animals::Of(GetObjRealID()) != Species::Lamb) {
        return;
    }
    const Maybe<Weapon> weapon = PassingWeapon(0.7f);
    // A weapon is remembered only once the lamb has the buff, so one that came near before can
    // still count. Unlike with the cow, the thrower isn't compared with the lamb, so its own shot
    // counts too.
    if (!weapon || Holds(mianYangList, weapon->GetNode())
        || !GameManager::IsObjGetBuff(GetNode(), BuffType::绵羊给武器Buff)) {
        return;
    }
    mianYangList.push_back(weapon->GetNode());
    weapon->MianYangEffId = ParticleManager::Instance().CreateParticleEffect(weapon->GetNode(), 130, true, true, true);
    if (const Maybe<ATKAndDamage> attacker = weapon->_attacker ? weapon->_attacker->Get<ATKAndDamage>() : nullptr) {
        attacker->AddContinueDamage(
            { ._buffType = BuffType::绵羊之力, ._damageCounts = 1, ._tFromAniPosID = GetObjIndex().posID });
    }
}

// --- hits

void AnimalATKAndDamage::PlayDamageAudio(DamageType type)
{
    // The damage type's number serves as the key of the weapon table; a type without a row makes
    // no sound.
    if (const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(type))) {
        AudioManager::Instance().play(row->hit_animal_audio_id);
    }
}

void AnimalATKAndDamage::OnDamage(float damage, DamageType damageType)
{
    ATKAndDamage::OnDamage(damage, damageType);
    // Read by AnimalLaugh at its next call: after a hit of this type the animal looks scared
    // instead of laughing.
    Canlaugh = damageType != kPigletWeapon;
    const float share = GetCurrentHpPercent();
    const bool eats = !isBoss && Animals::Of(GetObjRealID()) == Species::Piglet
        && GameManager::Instance()->CanAniamlAttack(GetNode()); // a boss's damage is counted, and stays
    if (eats) {
        constexpr float kBite = 22.5f;
        // Heals by strength, cut to a whole number and not beyond full: a strength of 4.2 gives
        // 94.5, so 94.
        RecoverHp(std::trunc(BaseStrength() * kBite), false);
        ++XiaoZhuEatTimes;
    }
    if (_face) {
        if (eats) {
            _face->PigEat(GetObjRealID() > GameDefines::_infiniteID, _IsLeft());
        } else {
            _face->Hurt(share, 1);
        }
        scareTimer = 1;
    }
    // Ice breaks only under a hit that cost something and whose type number is at most 110400, and
    // never in the peak fight stage. BreakIce merely shows it; CancelAnimalBuff ends the buff
    // itself.
    if (damage != 0 && static_cast<int>(damageType) <= kLastWeaponHit
        && GameConfige::stageID != GameDefines::PeakFightStageId
        && GameManager::IsObjGetBuff(GetNode(), BuffType::冰块)) {
        BreakIce();
        CancelAnimalBuff(BuffType::冰块);
    }
    // Swaps the look only; the buff stays in the list.
    if (Hp < InitialHp && GameManager::IsObjGetBuff(GetNode(), BuffType::恶煞加成)) {
        EndParticelEffect(AnimalParticelType::恶煞加成);
        ShowParticelEffect(AnimalParticelType::恶煞受伤加成, 341, false);
    }
}

void AnimalATKAndDamage::BreakIce()
{
    if (_face) {
        _face->SetFrozen(false);
    }
    AudioManager::Instance().play(kPotato_Cry_Pi);
    ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 133, false, false, true);
}

void AnimalATKAndDamage::OnDeath(DamageType damageType)
{
    ATKAndDamage::OnDeath(damageType);
    if (!_face) {
        return;
    }
    const float share = GetCurrentHpPercent();
    // Hp below 0 gives a negative share: -9 of 90 is -0.1 and passes 5, while exactly 0 passes 1.
    _face->Hurt(share, share < 0 ? 5 : 1);
    if (GameManager::IsObjGetBuff(GetNode(), BuffType::冰块)) {
        BreakIce();
    }
}

void AnimalATKAndDamage::CheckDisPlayHurts()
{
    // An animal with a face that died because of a part above keeps the expression it had.
    if (_face && !_directDeath) {
        return;
    }
    if (_face) {
        _face->RefreshState(GetCurrentHpPercent());
    }
    CheckShuiNiuHPState();
}

void AnimalATKAndDamage::CheckShuiNiuHPState()
{
    // With true, a chinchilla counts as the animal whose weapon it carries, so it can pass as a
    // yak here.
    if (Animals::Of(GetObjTypeID(true)) != Species::Yak || Stars <= 0) {
        return;
    }
    ParticleManager& particles = ParticleManager::Instance();
    if (Hp >= InitialHp * 0.5f) {
        for (const int id : ShuiNiuEffIDList) {
            particles.EndParticleEffect(id);
        }
        ShuiNiuEffIDList.clear();
    } else if (ShuiNiuEffIDList.empty()) {
        // One effect for each star, started only while the list is empty, so further losses don't
        // stack more. With 200 full hit points and 3 stars, 99 starts three effects and 100 ends
        // them.
        for (int star = 0; star < Stars; ++star) {
            ShuiNiuEffIDList.push_back(particles.CreateParticleEffect(GetBodyTrans(), 231, true, true, false));
        }
    }
}

void AnimalATKAndDamage::TakeLeiDianDamage(std::vector<DamageInfo> infos)
{
    // The list is moved into the routine, which outlives this call: the flash comes after 0.2
    // seconds and the damage 0.3 seconds later.
    Start(DelayTakeLeiDianDamage(std::move(infos)));
}

Routine AnimalATKAndDamage::DelayTakeLeiDianDamage(std::vector<DamageInfo> infos)
{
    co_await Seconds(0.2f);
    ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 128, false, false, true);
    if (_face) {
        _face->SetUnderLightning();
    }
    co_await Seconds(0.3f);
    TakeDamage(infos, DamageType::雷电, true, false);
}

// --- moods

void AnimalATKAndDamage::AnimalLaugh()
{
    if (_face && Hp > 0) {
        if (Canlaugh) {
            _face->Laugh(LaughAudioID);
        } else {
            _face->Scare();
        }
    }
    // Reset even without a face or when dead, so one bad hit spoils one laugh at most.
    Canlaugh = true;
}

void AnimalATKAndDamage::AnimalLookAt(Node& target)
{
    if (_face) {
        _face->LookAt(target);
    }
}

void AnimalATKAndDamage::OnScare()
{
    if (_face && scareTimer <= 0) {
        _face->Scare();
    }
}

void AnimalATKAndDamage::EndParticleOnDisable()
{
    ATKAndDamage::EndParticleOnDisable();
    if (SleepParticleID != 0) {
        ParticleManager::Instance().EndParticleEffect(SleepParticleID);
    }
}

// --- buffs

void AnimalATKAndDamage::AddAnimalBuff(BuffType type, int FromAniPosID)
{
    for (ContinueDamageInfo& info : _continueDamageList) {
        // A repeated buff gains one count and waits one turn again, but keeps the position of its
        // first giver. An entry cancelled but not yet erased is revived this way, going from 0 to
        // 1.
        if (info._buffType == type) {
            ++info._damageCounts;
            info._waitTurns = 1;
            return;
        }
    }
    AddContinueDamage({ ._buffType = type, ._damageCounts = 1, ._waitTurns = 1, ._tFromAniPosID = FromAniPosID },
        type != BuffType::冰块 && type != BuffType::大嘴花);
}

void AnimalATKAndDamage::CancelAnimalBuff(BuffType type)
{
    for (ContinueDamageInfo& info : _continueDamageList) {
        if (info._buffType == type) {
            // Zeroes the entry instead of erasing it, so references into the list stay valid;
            // GetAnimalBuffCounts removes it later.
            info._damageCounts = 0;
            info._waitTurns = 0;
            return;
        }
    }
}

int AnimalATKAndDamage::GetAnimalBuffCounts(BuffType type)
{
    // Asking also erases the ended entries of every type, so don't call this while walking the
    // list.
    std::erase_if(_continueDamageList, [](const ContinueDamageInfo& info) { return info._damageCounts < 1; });
    for (const ContinueDamageInfo& info : _continueDamageList) {
        if (info._buffType == type) {
            // This buff doesn't stack: three counts still read as 1.
            return type == BuffType::山羊之力 ? 1 : info._damageCounts;
        }
    }
    return 0;
}
