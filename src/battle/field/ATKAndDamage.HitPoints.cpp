/*
 * Takes a hit from its damage to its consequences. DecreasHp lets WorkOutDamage change the amount,
 * asks CheckCanDecreaseHp whether it may cost hit points, and then goes on to Survive or Die
 * before NoticeHitPoints. The order counts: the sparing rules compare the damage with Hp as it was
 * before the loss and may set Hp to 1 themselves, and the tally gets the damage they leave behind.
 * A replay then holds the result against the recorded life. Turns, tally and last attacker live in
 * GameManager, which must exist throughout.
 */
#include "battle/BattleEvents.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/bosses/BossItem.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/PartLists.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "battle/sync/NetSync.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Clock.h"
#include "features/modes/boss/WorldBossSchedule.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "settings/PeakFight.h"
#include "settings/UnitSettings.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "util/LogManager.h"
#include "util/room/UnitPower.h"
#include "util/text/Language.h"

namespace {

// Damage types from this number on gain nothing from ice in CheckIceDamage.
constexpr int kFirstBeastHit = 110401;

bool IsSinglePlayer() { return !GameConfige::_isPVP(); }

/// The stage's script keeps it alive.
bool IsInvincible(int row, int atkId)
{
    // A stage without a row protects nobody. The row need not be the stage being played:
    // NeverFalls and IsSpared also ask with fixed ones.
    const Maybe<const DataTutotialStage> stage = TableTutotialStage::Instance().GetData(static_cast<uint32_t>(row));
    return stage
        && std::find(stage->invincible_pos_id.begin(), stage->invincible_pos_id.end(), atkId)
        != stage->invincible_pos_id.end();
}

bool HoldsRepair(const Ref<Node>& node)
{
    const Maybe<ATKAndDamage> atk = node ? node->Get<ATKAndDamage>() : nullptr;
    return atk && atk->Hp > 0 && GameManager::IsObjGetBuff(*node, BuffType::修理);
}

/// The battle looks at an animal's death and counts it.
void ShowFall(AnimalATKAndDamage& animal, ATKAndDamage& killed)
{
    GameManager& battle = *GameManager::Instance();
    CameraManager::Instance().GoToBulletTime();
    // The camera looks at the part that broke, which is the animal itself only when it was hit
    // directly. Animals that fall with one rope thus share one spot.
    CameraManager::Instance().SetLookAtPos(killed.GetBodyTrans());
    animal.hasSetLook = true;
    battle.AddCurrentTurnKill(animal);
    if (Animals::Of(animal.GetObjTypeID(false)) == Species::Rabbit) {
        // A later rabbit in the same turn overwrites this, so the side of the last one stands.
        battle.Abilities()._ThisTurnTuZiDeathState = animal._IsLeft() ? -1 : 1;
    }
    if (animal.DeathAudioID != 0) {
        AudioManager::Instance().play(animal.DeathAudioID);
    }
    killed.SetRescue(animal);
    BeastBattleManager::Instance().OnKillAddPower(animal);
    BeastBattleManager::Instance().OnDeathAddPower(animal);
}

/// Announces and counts a rope, board or knot that has taken living animals down.
void CountBroken(const ATKAndDamage& killed, bool showDamage, int animalsFallen)
{
    struct Banner {
        ObjType counted;
        int text;
        const char* icon;
    };
    constexpr Banner kRope { ObjType::Rope, 314, "destory_rope" };
    constexpr Banner kBoard { ObjType::Board, 315, "destory_branch" };
    constexpr Banner kKnot { ObjType::Knot, 313, "destory_knot" };
    // A part that breaks with no living animal on it is neither announced nor counted.
    if (killed._objType == ObjType::Animal || killed._objType == ObjType::Null || animalsFallen == 0) {
        return;
    }
    const Banner& banner = killed._objType == ObjType::Rope ? kRope
        : killed._objType == ObjType::Board && showDamage   ? kBoard
                                                            : kKnot;
    auto param = MakePtr<EventPlayBattleEvent>();
    param->content = Util::GetLanguageStr(banner.text);
    param->iconName = banner.icon;
    EventManager::Instance().SendEvent(EID_PlayBattleEvent, param);
    // Credited to the side opposite the broken part, whoever's turn it is.
    GameManager::Instance()->Tally().CountDestroyed(!killed._IsLeft(), banner.counted);
}

/// Nobody laughs at a throw that has cost the other side enough.
void JudgeThrow(ATKAndDamage& thrower, const Node& hit, float damage)
{
    constexpr float kNothingToLaughAt = 60;
    GameManager& battle = *GameManager::Instance();
    const float x = hit.WorldPosition().x;
    const bool onOtherSide = battle.IsLeftToMove() ? x > GameDefines::_centerLineX : x < GameDefines::_centerLineX;
    const float strength
        = Util::GetObjLevelValue(thrower.GetObjRealID(), thrower.Level, true) * BattleStats::StarFactor(thrower.Stars);
    // Damage to the thrower's own side is taken off: 50 there and 20 here leave 30. A part exactly
    // on the centre line counts as the thrower's side.
    battle._sumDamageThisTurn += onOtherSide ? damage : -damage;
    // With a coefficient of 1 and a strength of 1.5 the limit is 90. Passing it only switches the
    // laughing off; nothing here switches it on again.
    if (onOtherSide && battle._sumDamageThisTurn > GameConfige::AI_ATTACK_COE * kNothingToLaughAt * strength) {
        battle.SetCanAnimalsLaugh(false);
    }
}

}

void ATKAndDamage::DecreasHp(float damage, DamageType damageType, DamageAttributeType attributeType, float decraseRate,
    bool showDamage, bool bContinueDamage)
{
    // Written as a negation so that a NaN is caught too, which a plain test for less than 0 would
    // let through.
    if (!(damage >= 0)) {
        LogManager::LogError(Format("公式出错，伤害小于0伤害:{0}", damage));
        damage = 0;
    }
    GameManager& battle = *GameManager::Instance();
    const GameType mode = GameConfige::_gameType;
    if (damageType != DamageType::Null && mode == GameType::P2VE
        && P2VEBattleManager::Instance().DamageReversalTurn == battle.Turns() / 2) {
        ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 132, false, false, true);
        _RecoverHp(damage, false);
        return;
    }
    if ((mode == GameType::Stage_balloon || mode == GameType::Stage_Daily) && !isInBattle) {
        return;
    }
    damage = WorkOutDamage(damage, damageType, showDamage, bContinueDamage);
    ResetAlpha();
    // A part already down goes no further, so its death is not shown or counted twice.
    if (Hp <= 0) {
        return;
    }
    // Before the loss, so a cow heals the others even with the hit that fells it.
    HealWithCow();
    if (showDamage) {
        if (curDisplayDamageTurn != battle.Turns()) {
            curDisplayDamageTurn = battle.Turns();
            curDisplayDamage = 0;
        }
        ShowDamage(damage, attributeType, decraseRate);
        CheckDisplayState();
    }
    // Kept for the replay, which must not lift the part above what it had before this hit.
    const float before = Hp;
    // Takes the damage by reference and may set it to 0, which then also holds for the counting
    // below.
    if (CheckCanDecreaseHp(damage, damageType)) {
        Hp -= damage;
        AnalysisDamage(damage);
        if (Hp < 0) {
            // With 100 full hit points, a hit of 150 can be made good and one of 200 cannot.
            CheckJingHuaShuiYue(damage < 2 * InitialHp);
        }
    }
    const auto life = GameConfige::isReplay() ? NetSync::Instance().LifeToCome(*this) : std::nullopt;
    if (life) {
        // The record has the last word on death, and otherwise only sets a lower bound. From 100,
        // a computed -10 with 40 recorded gives 40, a computed 60 stays 60, and 120 recorded is
        // cut to 100.
        Hp = *life > 0 ? std::max(Hp, std::min(before, *life)) : 0;
    }
    CountDamage(damage, showDamage);
    if (Hp > 0) {
        Survive(damage, damageType, showDamage);
    } else {
        Die(damageType, showDamage);
    }
    // Comes after Survive or Die, so whoever is told finds deathType and DeathTurn already set.
    NoticeHitPoints();
}

float ATKAndDamage::WorkOutDamage(float damage, DamageType damageType, bool showDamage, bool bContinueDamage)
{
    // The order shapes the sum: 100 with 20 from ice at a tower rate of 0.5 makes 60, and 10 from
    // shock then makes 70, as the shock is added after the rate.
    damage = CheckIceDamage(damage, damageType, *this);
    damage = CheckNewbee(damage, damageType);
    damage = CheckTowerDamage(damage);
    // Lasting damage takes no shock on top.
    if (!bContinueDamage) {
        damage = CheckGanDian(damage);
    }
    damage = CheckWorldBossDamage(damage);
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    damage = abilities.Check龙鳞棍DecreaseDamage(*this, damage);
    return showDamage ? abilities.TryDealXueYueGun(damage, *this) : damage;
}

/// A cow that is hit heals the other animals of its side.
void ATKAndDamage::HealWithCow()
{
    if (_objType != ObjType::Animal || Animals::Of(GetObjRealID()) != Species::Cow) {
        return;
    }
    const RecoverParam param { Level, GetObjRealID(), Stars, Get动物体质(), Get动物生命() };
    for (const Ref<Node>& animal : GameManager::Instance()->GetSameGroupAnimalList(GetNode())) {
        const Maybe<ATKAndDamage> atk = animal ? animal->Get<ATKAndDamage>() : nullptr;
        // The cow gets an effect and no hit points; the living others are healed by its own level,
        // stars and attributes.
        if (atk == Maybe<ATKAndDamage>(this)) {
            ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 211, true, false, true);
        } else if (atk && atk->Hp > 0) {
            atk->RecoverHpWhenTurnsOver(5, param);
        }
    }
}

void ATKAndDamage::CountDamage(float damage, bool showDamage)
{
    GameManager& battle = *GameManager::Instance();
    if (const Maybe<ATKAndDamage> attacker = PartLists::PartOf(battle._lastAttacker)) {
        JudgeThrow(*attacker, GetNode(), damage); // before it, fires of the last turn still burn
    }
    auto param = MakePtr<EvnetPlayerGetHurt>();
    param->isLeft = _IsLeft();
    EventManager::Instance().SendEvent(EID_PlayerGetHurt, param);
    if (showDamage) {
        battle.Tally().CountHit(*this, damage);
        // Stage damage is what falls in the left side's turn, whichever side is hit.
        if (battle.IsLeftToMove()) {
            battle.Tally().CountStageDamage(damage);
        }
    }
}

void ATKAndDamage::Survive(float damage, DamageType damageType, bool showDamage)
{
    OnDamage(damage, damageType);
    PlayDamageAudio(damageType);
    CameraManager::Instance().ShakeCamera();
    if (showDamage && !isBoss) {
        ShowLoss();
    }
}

void ATKAndDamage::Die(DamageType damageType, bool showDamage)
{
    GameManager& battle = *GameManager::Instance();
    deathType = damageType;
    DeathTurn = battle.Turns();
    int animalsFallen = 0;
    // Walks a copy, so a list that changes while its parts fall cannot upset the loop.
    for (const Ref<Node>& node : std::vector(_ChildrenList)) {
        const Maybe<ATKAndDamage> child = node ? node->Get<ATKAndDamage>() : nullptr;
        if (!child || child->Hp <= 0) {
            continue; // it fell in its own way
        }
        if (const Maybe<AnimalATKAndDamage> animal = child.As<AnimalATKAndDamage>()) {
            // Called while the child's Hp is still above 0; the state of its death is set
            // afterwards.
            ShowFall(*animal, *this);
            ++animalsFallen;
        }
        // Set directly and not through DecreasHp, so no damage is counted for the child and no
        // sparing rule can hold it. _directDeath tells that it fell with this part.
        child->Hp = 0;
        child->deathType = damageType;
        child->_directDeath = false;
        child->ResetAlpha();
        child->DeathTurn = battle.Turns();
        child->NoticeHitPoints();
    }
    constexpr double kPictureSpacing = 0.3;
    if (!GameConfige::isReplay() && battle.IsLocalTurn()
        && Clock::UnscaledNow() - last_capture_time > kPictureSpacing) {
        last_capture_time = Clock::UnscaledNow();
        Start(yieldPicturing());
    }
    // Needs the loop's count, which leaves this part itself out.
    CountBroken(*this, showDamage, animalsFallen);
    if (auto* animal = dynamic_cast<AnimalATKAndDamage*>(this)) {
        ShowFall(*animal, *this);
    }
    OnDeath(damageType);
    PlayDamageAudio(damageType);
}

// --- what changes a damage

float ATKAndDamage::CheckIceDamage(float damage, DamageType damageType, ATKAndDamage& atk)
{
    if (static_cast<int>(damageType) >= kFirstBeastHit || atk._objType != ObjType::Animal
        || !GameManager::IsObjGetBuff(atk.GetNode(), BuffType::冰块)) {
        return damage;
    }
    for (const ContinueDamageInfo& info : atk._continueDamageList) {
        if (info._buffType == BuffType::冰块) {
            // The first ice record alone counts: two of 20 add 20, unlike the shock records, which
            // add up.
            return damage + static_cast<float>(info._damage);
        }
    }
    return damage;
}

float ATKAndDamage::CheckTowerDamage(float damage)
{
    return GameConfige::_gameType == GameType::Stage_Trial_Tower ? damage * GameDefines::TowerModeDamageRate : damage;
}

float ATKAndDamage::CheckGanDian(float damage)
{
    if (_objType == ObjType::Animal) {
        for (const ContinueDamageInfo& info : _continueDamageList) {
            // Spent records can stay in the list until they are erased, so the count is checked.
            // Live ones of 10 and 15 add 25.
            if (info._buffType == BuffType::感电 && info._damageCounts > 0) {
                damage += static_cast<float>(info._damage);
            }
        }
    }
    return damage;
}

float ATKAndDamage::CheckWorldBossDamage(float damage)
{
    if (GameConfige::_gameType != GameType::World_Boss || _IsLeft()) {
        return damage;
    }
    WorldBossBattleManager& boss = WorldBossBattleManager::Instance();
    if (boss.stageData && boss.stageData->skillValue_2.size() > 1) {
        // Each further hit of the same attack counts less.
        const Floats& weakening = boss.stageData->skillValue_2;
        // With weakening 0.1 and 0.5, a hit of 100 counts 100 at first, 70 after three earlier
        // hits and 50 after six, where the second value is the floor.
        damage = std::max(
            damage * weakening[1], damage * (1 - weakening[0] * static_cast<float>(boss.CurTurnBeAttackCount)));
    }
    damage *= GetWorldBossTypeCOE();
    damage *= GetWorldBossLastMVPCOE();
    // Raised after its use above, so the first hit counts in full. SumDamage takes the value
    // before the later steps of WorkOutDamage.
    ++boss.CurTurnBeAttackCount;
    boss.SumDamage += damage;
    EventManager::Instance().SendEvent(EID_BossHpChanged, MakePtr<Event_BossHpChanged>());
    return damage;
}

float ATKAndDamage::CheckNewbee(float damage, DamageType damageType)
{
    if (IsSinglePlayer()) {
        damage = ScriptedDamage(damage, damageType);
    }
    constexpr int kNewPlayer = 6;
    GameManager& battle = *GameManager::Instance();
    // The tip belongs to the uppermost parts: ropes and boards in layer 0, animals in layer 1. It
    // leaves the damage alone.
    const bool isTop = ((_objType == ObjType::Rope || _objType == ObjType::Board) && _atkLayer == 0)
        || (_objType == ObjType::Animal && _atkLayer == 1);
    if (!_hasShow20353IDNewbeeTips && isTop && battle.IsLocalTurn()
        && PlayerScores::Instance().SumBattleTimesFromBeginning() <= kNewPlayer) {
        _hasShow20353IDNewbeeTips = true;
        auto param = MakePtr<Event_ShowTips>();
        param->label = Util::GetLanguageStr(20353);
        EventManager::Instance().SendEvent(EID_ShowTips_PVP, param);
    }
    return damage;
}

float ATKAndDamage::ScriptedDamage(float damage, DamageType damageType) const
{
    const int turn = GameManager::Instance()->Turns();
    const int stage = GameConfige::stageID;
    const int firstStage = GameDefines::_newbeeStageStartID;
    // This stage has a script of its own and returns in each case, so the tutorial rules below do
    // not touch it.
    if (stage == GameDefines::PeakFightStageId) {
        if (damageType == DamageType::流星火雨) {
            return 999999;
        }
        if ((ATKID == 14000 && turn == 2) || (ATKID == 4000 && turn == 6)) {
            return 50;
        }
        return damageType == DamageType::暴雪 ? 2 * Hp : damageType == DamageType::回力镖 ? damage * 4 : damage;
    }
    if (stage == firstStage && turn == 0 && ATKID != 14000) {
        // Three tenths of what is left, not of the full value: at 200 it costs 60, so this amount
        // alone cannot fell the part.
        damage = 0.3f * Hp;
    }
    if (stage == firstStage + 2 && damageType == DamageType::香蕉) {
        AudioManager::Instance().play(421010);
    }
    if (stage == firstStage + 3) {
        if (turn == 4 && ATKID == 7000) {
            // At least all that is left, so the script's fall happens even when the throw was
            // weak. The doubling for the boomerang comes after this.
            damage = std::max(Hp, damage);
        } else if (turn == 4 && damageType == DamageType::石头) {
            damage = 0.3f * Hp;
        }
        damage *= damageType == DamageType::回力镖 ? 2 : 1;
        if (turn == 2) {
            AudioManager::Instance().play(421012);
        } else if (turn == 3 && ATKID == 115000) {
            AudioManager::Instance().play(421013);
        }
    }
    return damage;
}

// --- whether it may cost hit points

bool ATKAndDamage::CheckCanDecreaseHp(float& damage, DamageType damageType)
{
    if (IsSinglePlayer() && GameConfige::stageID == GameDefines::PracticeStageID && GameConfige::_practicInfinite) {
        // Set to 0 and not just refused, so the tally counts nothing either. The refusals below
        // leave the damage as it is, and it is still counted.
        damage = 0;
        return false;
    }
    if (NeverFalls()) {
        return false;
    }
    // Sparing is asked only about a hit that would fell the part, since IsSpared can use up an
    // ability. With 50 left, a hit of 60 that is spared ends at 1.
    if (Hp - damage <= 0) {
        // Ahead of IsSpared, so the scripted strike fells even a part that would be spared.
        if (GameConfige::IsPeakFight() && damageType == DamageType::流星火雨) {
            return true;
        }
        if (IsSpared()) {
            Hp = 1;
            return false;
        }
    }
    // Last, so a hit refused above does not reach the boss tally.
    return !isBoss || CountBossDamage(damage);
}

bool ATKAndDamage::NeverFalls() const
{
    return GameConfige::_gameType == GameType::World_Boss && !_IsLeft()
        && (!WorldBossSchedule::OtherWorldBossIsHere() || IsInvincible(1, ATKID));
}

bool ATKAndDamage::IsSpared()
{
    if (IsSinglePlayer() && GameConfige::_stageType() == StageType::Tutorial
        && IsInvincible(GameConfige::stageID, ATKID)) {
        return true;
    }
    // One living child that carries the repair buff is enough to hold this part.
    if (std::any_of(_ChildrenList.begin(), _ChildrenList.end(), HoldsRepair)) {
        return true;
    }
    constexpr int kNewPlayer = 4;
    // Early matches against the computer borrow the list of the first tutorial stage; a replay
    // does not.
    if (GameConfige::_gameType == GameType::Relex && GameConfige::_isPlayWithAI && !GameConfige::isReplay()
        && PlayerScores::Instance().SumBattleTimesFromBeginning() <= kNewPlayer
        && IsInvincible(GameDefines::_newbeeStageStartID, ATKID)) {
        return true;
    }
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    const bool saved = abilities.Check岩石棍DecreaseDamage(*this) || abilities.Check麻绳棍DecreaseDamage(*this);
    // Both abilities share one counter, so together they save a part once; the next fatal hit goes
    // through.
    if (saved && 升星特性触发次数 == 0) {
        ++升星特性触发次数;
        ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 235, true, false, true);
        return true;
    }
    return false;
}

bool ATKAndDamage::CountBossDamage(float damage)
{
    GameManager& battle = *GameManager::Instance();
    const Maybe<AnimalATKAndDamage> attacker
        = battle._lastAttacker ? battle._lastAttacker->Get<AnimalATKAndDamage>() : nullptr;
    // Counted before the check below, so a hit that leaves the boss at 1 still counts in full.
    // Without an animal as attacker the id is 0.
    battle.Tally().CountBossDamage(damage, attacker ? attacker->GetObjRealID() : 0);
    if (GameConfige::_gameType == GameType::Stage_Boss && Hp - damage <= 0) {
        Hp = 1;
        return false;
    }
    return true;
}

void ATKAndDamage::AnalysisDamage(float damage) { GameManager::Instance()->curTurnHitDic[*this] += damage; }

void ATKAndDamage::CheckJingHuaShuiYue(bool canRecover)
{
    constexpr int kSkill = 11100;
    GameManager& battle = *GameManager::Instance();
    std::vector<float>& charges = _IsLeft() ? battle.leftJingHuaShuiYueArr : battle.rightJingHuaShuiYueArr;
    if (charges.size() < 2 || charges[0] <= 0 || GetNode().GetAbove<BossItem>()) { // a boss has no treasures
        return;
    }
    // The charge is spent even when the hit was too great to be made good.
    charges[0] -= 1;
    // With charges of 2 and 0.3 and a base of 500, the part comes back with 150 and one charge is
    // left. A value that comes to 0 leaves it fallen.
    const int value = canRecover ? ToInt(charges[1] * GetJingHuaShuiYueBaseHp()) : 0;
    if (value > 0) {
        Hp = static_cast<float>(value);
        ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 291, true, false, true);
    }
    if (charges[0] <= 0) {
        auto param = MakePtr<EventTreasureBuffEndParam>();
        param->bLeft = _IsLeft();
        param->skillID = kSkill;
        EventManager::Instance().SendEvent(EID_BattleTreasureSkillEnd, param);
    }
}

void ATKAndDamage::ShowDamage(float damage, DamageAttributeType attributeType, float decraseRate)
{
    if (GameConfige::_isPVP() && GameConfige::isReplay()) {
        return;
    }
    const double shown = static_cast<double>(damage) * (GameConfige::IsPeakFight() ? GameConfige::kPeakFightScale : 1);
    // Shows at least 1, so a hit of 0.4 does not float up as 0. The peak fight's scale changes the
    // number shown, not the hit points lost.
    FloatDamage::Spawn(
        ToInt(std::max(1., shown)), decraseRate, EFloatDamageType::normal, attributeType, {}, 0, 100, GetBodyTrans());
}
