/*
 * Carries out a beast's go: EventBeastAttack chooses between the normal attack and the skill by
 * the gauge, the target functions pick whom to hit, and BeastWeapon::Launch sends the shots. The
 * normal attack follows the damage dealt in the turn, while the skill filters and sorts candidates
 * by the values of its row. Skill shots run as coroutines, so they can leave one after another.
 * Both ways announce themselves by an event, and the skill empties the gauge afterwards.
 */
#include "battle/abilities/BeastBattleManager.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/abilities/BeastWeapon.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BossItem.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "core/events/Battle.h"
#include "settings/GameConfige.h"
#include "tables/collections/BeastTables.h"
#include "util/Random.h"

namespace {

using Beasts = BeastBattleManager;

/// What a beast may aim at on a side. Of balloons and bosses only what is on the field counts.
ATKList BeastCandidates(bool left)
{
    // The left side, and the right side in modes without balloons or a stage boss, simply offers
    // its parts.
    if (left || !(GameModes::Current().balloons || GameConfige::_gameType == GameType::Stage_Boss)) {
        return Battle().Parts(left);
    }
    ATKList parts;
    NodeList seen; // the list holds some animals twice
    for (const Ref<Node>& animal : Battle()._rightAnimalList) {
        const Maybe<Node> root = animal ? animal->Parent() : nullptr;
        if (!root || std::find(seen.begin(), seen.end(), root.Get()) != seen.end()) {
            continue;
        }
        seen.push_back(*root);
        const Maybe<BalloonATKAndDamage> balloon = root->Get<BalloonATKAndDamage>();
        // A balloon must be open to attack. A root that is no balloon counts only if it carries a
        // BossItem.
        if (balloon ? balloon->CanBeAttack() : static_cast<bool>(root->Get<BossItem>())) {
            std::ranges::copy(root->AllBelow<ATKAndDamage>(false), std::back_inserter(parts));
        }
    }
    return parts;
}

ATKList BeastEnemies(bool left)
{
    // In P2VE both sides get the same list, whatever bLeft says.
    return GameConfige::_gameType == GameType::P2VE ? P2VEBattleManager::Instance().AtkList() : BeastCandidates(!left);
}

bool IsOfUnit(const ATKAndDamage& atk, Beasts::单位类型 unit)
{
    using enum Beasts::单位类型;
    const ObjType type = atk._objType;
    // 单位 accepts every type, the other three just their own. A value outside the enum matches
    // nothing.
    return unit == 单位 || (unit == 棍子 && type == ObjType::Board) || (unit == 绳子 && type == ObjType::Rope)
        || (unit == 动物 && type == ObjType::Animal);
}

bool MeetsCondition(const ATKAndDamage& atk, Beasts::筛选条件 condition)
{
    using enum Beasts::筛选条件;
    // Only 攻击者 and 随机受伤 rule anything out here; the remaining conditions let everything pass and
    // act through SortTarget, if at all.
    return condition == 攻击者 ? Battle()._lastLastAttacker == &atk.GetNode()
                               : condition != 随机受伤 || atk.Hp < atk.InitialHp;
}

void TellBeastAttack(bool left, bool isSkill)
{
    auto param = MakePtr<EventBeastAttacked>();
    param->bLeft = left;
    param->isSkill = isSkill;
    Tell(EID_BeastAttack, param);
}

}

// --- targets

BeastBattleManager::Targets& BeastBattleManager::CurTurnDamageList()
{
    // The exchange stores the present turn and yields the one before, so the first call in a new
    // turn empties the list and later calls keep it. Reading the field directly could show hits of
    // an earlier turn.
    if (std::exchange(lastDamageTurn, Battle().Turns()) != Battle().Turns()) {
        _curTurnDamageList.clear();
    }
    return _curTurnDamageList;
}

Maybe<ATKAndDamage> BeastBattleManager::GetBeastNormalAttackTarget(bool bLeft)
{
    const ATKList enemies = BeastEnemies(bLeft);
    Maybe<ATKAndDamage> chosen;
    float most = 0;
    // Looks for the living enemy that took the most damage this turn. With 30 on one part and 50
    // on another that is now dead, the first is chosen; on a tie the one met first stays.
    for (const auto& [part, damage] : Battle().curTurnHitDic) {
        if (part && part->Hp > 0 && (!chosen || damage > most)
            && std::find(enemies.begin(), enemies.end(), part) != enemies.end()) {
            chosen = *part;
            most = damage;
        }
    }
    if (chosen) {
        return chosen;
    }
    // Nothing that was hit qualifies, so the beast turns to the boss's animal in P2VE and
    // otherwise to the first living enemy. The result may be empty, and callers must check it.
    if (GameConfige::_gameType == GameType::P2VE) {
        const Maybe<Node> boss = P2VEBattleManager::Instance().Boss();
        return boss ? boss->GetBelow<AnimalATKAndDamage>().Get() : nullptr;
    }
    const auto first
        = std::ranges::find_if(enemies, [](const Ref<ATKAndDamage>& part) { return part && part->Hp > 0; });
    return first == enemies.end() ? nullptr : first->Get();
}

BeastBattleManager::Targets BeastBattleManager::GetBeastSkillAttackTarget(const DataBeastDetail& data, bool bLeft)
{
    const Skill skill(data);
    Targets units = skill.onOwnSide ? BeastCandidates(bLeft) : BeastEnemies(bLeft);
    // Dead parts and wrong types are ruled out for good, unlike those that merely miss the
    // condition.
    std::erase_if(
        units, [&](const Ref<ATKAndDamage>& atk) { return !atk || atk->Hp <= 0 || !IsOfUnit(*atk, skill.unit); });
    Targets fitting = units;
    std::erase_if(fitting, [&](const Ref<ATKAndDamage>& atk) { return !MeetsCondition(*atk, skill.condition); });

    // The seed depends only on battle data and the turn, so asking again in the same turn gives
    // the same seed.
    const int seed = Battle()._laoShuStr[0] + Battle().Turns();
    // If nobody meets the condition, all units of the right type are used: a skill for hurt parts
    // still finds a target when none is hurt.
    Targets sorted = SortTarget(skill.condition, fitting.empty() ? units : fitting, seed);
    Targets picked;
    // With count 1 and repeats 3 there are three picks, even from a single target. With count 3,
    // no repeats and two targets, the list runs empty after two.
    for (int picks = 1; picks <= std::max(skill.count, ToInt(skill.repeats)) && !sorted.empty(); ++picks) {
        picked.push_back(sorted.back());
        if (skill.repeats > 1) {
            // The pick stays in the list. Random conditions shuffle anew with another seed; the
            // others sort to the same order, so each pick is the same target.
            sorted = SortTarget(skill.condition, std::move(sorted), seed + picks);
        } else {
            sorted.pop_back();
        }
    }
    return picked;
}

BeastBattleManager::Targets BeastBattleManager::SortTarget(筛选条件 p, Targets list, int seed)
{
    using enum 筛选条件;
    if (p == 随机 || p == 随机受伤) {
        return Util::Shuffle(1, list, seed);
    }
    // The sort is ascending and the best belongs last, hence the minus for 生命最低: Hp of 10, 40 and
    // 25 become -10, -40 and -25, which puts the part with 10 at the end. Conditions without a
    // merit of their own get 0 and leave the order as it was.
    const auto merit = [p](const Ref<ATKAndDamage>& atk) {
        return p == 生命最低 ? -atk->Hp : p == 生命最高 ? atk->Hp : p == 受伤最多 ? atk->InitialHp - atk->Hp : 0;
    };
    std::ranges::stable_sort(list, {}, merit);
    return list;
}

// --- the launch

void BeastBattleManager::EventBeastAttack()
{
    const bool left = Battle().IsLeftToMove();
    // The check for a row matters beyond this line, since the skill attack dereferences it
    // unasked.
    if (!Waits(left) && Battle()._lastAttacker && RowAt(kMainSlot, left)) {
        if (Power(left) < (left ? LeftMaxPower : RightMaxPower)) {
            EventBeastNormalAttack(left);
        } else {
            EventBeastSkillAttack(left);
        }
    }
    // Set even when the beast did nothing, so that the battle goes on either way.
    Battle().SetGameState(GameState::StoneFlying);
}

Vec2 BeastBattleManager::StartPoint(bool bLeft) const
{
    const Ref<Node>& panel = bLeft ? leftPanel : rightPanel;
    return panel ? CameraManager::Instance().GetWorldPosByWguiPos(*panel)
                 : (bLeft ? Battle()._leftRoot : Battle()._rightRoot)->WorldPosition() + Vec2 { 0, 1 };
}

void BeastBattleManager::EventBeastNormalAttack(bool bLeft)
{
    // Goes out before the target is sought, so listeners hear of the attack even if no shot
    // follows.
    TellBeastAttack(bLeft, false);
    if (const Maybe<ATKAndDamage> target = GetBeastNormalAttackTarget(bLeft)) {
        BeastWeapon::Launch(bLeft, StartPoint(bLeft), *target, true, 1);
    }
}

void BeastBattleManager::EventBeastSkillAttack(bool bLeft)
{
    constexpr float kSpacing = 0.3f; // seconds
    const DataBeastDetail& row = *RowAt(kMainSlot, bLeft);
    const Skill skill(row);
    const Targets targets = GetBeastSkillAttackTarget(row, bLeft);
    if (!targets.empty()) {
        TellBeastAttack(bLeft, true);
    }
    int index = 0;
    for (const Ref<ATKAndDamage>& target : targets) {
        // A repeating skill fires at 0, 0.3 and 0.6 seconds; any other sends all its shots at
        // once.
        const float delay = skill.repeats > 1 ? kSpacing * static_cast<float>(index) : 0;
        Battle().Start(DelayShot(bLeft, StartPoint(bLeft), target, delay, index++));
    }
    if (skill.onOwnSide) {
        CameraManager::Instance()._lockWeaponFlyCam = false;
    }
    // The gauge is spent even if no target was found.
    ResetPower(bLeft);
}

// The arguments are values because the coroutine may go on after the caller's list of targets is
// gone.
Routine BeastBattleManager::DelayShot(bool bLeft, Vec2 startPos, Ref<ATKAndDamage> target, float delay, int index)
{
    if (delay > 0) {
        co_await Seconds(delay);
    }
    // Tested after the wait, so a reference that is empty by then means no shot.
    if (target) {
        BeastWeapon::Launch(bLeft, startPos, *target, false, index);
    }
}
