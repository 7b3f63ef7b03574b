/*
 * Carries out what the props taken in a turn left behind in TakenProps. Each method looks at its
 * own field first and returns when that holds -1 or false. The first group works for the side that
 * has played: it heals parts, shows effects or puts buffs on animals. The second group works on
 * buffs and illusions of the side that was shot at. Apart from the one for 迷幻, the methods leave
 * their field as it is, so calling one twice repeats its effect.
 */
#include "battle/props/TakenProps.h"

#include "battle/Shorthand.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/ModeEffects.h"
#include "battle/flow/PartLists.h"
#include "battle/props/PropStrength.h"
#include "battle/weapons/Weapon.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"

using namespace PartLists;

namespace {

// The tables hold percentages: 40 becomes 0.4.
constexpr float kPercent = 0.01f;

/// The living one of a kind that has the smallest share of its hit points left.
Maybe<ATKAndDamage> Weakest(const NodeList& objects, ObjType kind)
{
    Maybe<ATKAndDamage> weakest;
    for (const Ref<ATKAndDamage>& atk : Below(objects)) {
        // Parts without hit points are out. Of two with the same share the first in the list
        // stays.
        if (atk->_objType == kind && atk->Hp > 0
            && (!weakest || atk->GetCurrentHpPercent() < weakest->GetCurrentHpPercent())) {
            weakest = atk.Get();
        }
    }
    return weakest;
}

void HealAll(const NodeList& objects, std::initializer_list<ObjType> kinds, int healing, int level)
{
    for (const Ref<ATKAndDamage>& atk : Below(objects)) {
        // A part that has no hit points left isn't brought back.
        if (atk->Hp > 0 && std::find(kinds.begin(), kinds.end(), atk->_objType) != kinds.end()) {
            atk->RecoverHpWhenTurnsOver(healing, { .level = level });
        }
    }
}

/// The first buff of that kind starts afresh; false when there is none.
bool Renew(ATKAndDamage& atk, const ContinueDamageInfo& info)
{
    // Changes the entry in place, so a buff that is taken again doesn't stack. Only damage, counts
    // and waiting turns are replaced.
    for (ContinueDamageInfo& old : atk.GetContinueDamageInfoList()) {
        if (old._buffType == info._buffType) {
            old._damage = info._damage;
            old._damageCounts = info._damageCounts;
            old._waitTurns = info._waitTurns;
            return true;
        }
    }
    return false;
}

ContinueDamageInfo Rebound(int level, int turns)
{
    // Used for 反弹 and 堡垒 alike; both read their strength from the row of 反弹 and differ in the
    // number of counts.
    return { ._buffType = BuffType::反弹,
        ._damage = PropStrength(PropType::反弹, level).value * kPercent,
        ._damageCounts = turns,
        ._waitTurns = 1 };
}

bool IsDuePunishment(const ContinueDamageInfo& info)
{
    // Still waiting, or used up, is not due.
    return info._buffType == BuffType::天谴 && info._waitTurns == 0 && info._damageCounts > 0;
}

/// The strongest animal that heaven's punishment is due to strike.
Maybe<ATKAndDamage> Punished(const ATKList& parts)
{
    Maybe<ATKAndDamage> strongest;
    for (const Ref<ATKAndDamage>& part : parts) {
        // Only a greater value replaces the one found, so of two equally strong animals the
        // earlier in `parts` is struck.
        if (part && IsLivingAnimal(*part) && (!strongest || part->Hp > strongest->Hp)
            && std::ranges::any_of(part->GetContinueDamageInfoList(), IsDuePunishment)) {
            strongest = part.Get();
        }
    }
    return strongest;
}

Maybe<ATKAndDamage> FirstLiving(const NodeList& objects)
{
    for (const Ref<ATKAndDamage>& atk : Below(objects)) {
        if (IsLivingAnimal(*atk)) {
            return atk.Get();
        }
    }
    return nullptr;
}

}

// --- for the side that has played

void TakenProps::CheckAnimation_GetProp_Rebound()
{
    const Maybe<ATKAndDamage> attacker = PartOf(Battle()._lastAttacker);
    if (_getReboundThisRound < 0 || !attacker) {
        return;
    }
    const ContinueDamageInfo rebound = Rebound(_getReboundThisRound, 1);
    bool renewed = false;
    for (ContinueDamageInfo& info : attacker->GetContinueDamageInfoList()) {
        if (info._buffType == BuffType::乌龟反弹) {
            // Set to nothing in place rather than erased, which would upset the loop.
            info._damageCounts = 0;
            info._waitTurns = 0;
        } else if (info._buffType == BuffType::反弹) {
            info = rebound;
            renewed = true;
        }
    }
    if (!renewed) {
        // Only after the loop, since adding to the list during it could invalidate the iteration.
        Give(*attacker, rebound);
    }
}

void TakenProps::CheckAnimation_GetProp_Invisible(bool isLeft)
{
    if (_getInvisibleThisRound < 0) {
        return;
    }
    AudioManager::Instance().play(AudioFile::Mushroom_Attack);
    // A side that is already invisible starts its count afresh, with the new level's rate.
    InvisibleCounter(isLeft) = 0;
    InvisibleDamageRate(isLeft) = PropStrength(PropType::隐身, _getInvisibleThisRound).value * kPercent;
    Battle().CheckAphla();
}

void TakenProps::CheckAnimation_GetProp_Recover(const NodeList& list)
{
    if (!CheckRecoverThisTurn()) {
        return;
    }
    // In a guild boss's turn the passed list is ignored and the right side's animals are healed
    // instead.
    const bool boss = GameConfige::_gameType == GameType::Stage_Boss && !Battle().IsLeftToMove();
    for (const Ref<ATKAndDamage>& atk : Below(boss ? Battle()._rightAnimalList : list)) {
        // The first argument tells the prop (1) from the other reasons for which
        // CheckRecoverThisTurn may hold (0).
        atk->RecoverHpWhenTurnsOver(_getRecoverHpPropThisRound ? 1 : 0, {});
    }
    AudioManager::Instance().play(AudioFile::Potato_Rotate);
}

void TakenProps::CheckAnimation_YuHe(const NodeList& list)
{
    // Only one rope is healed, the one with the smallest share of its hit points.
    if (const Maybe<ATKAndDamage> rope = _getYuHeThisRound < 0 ? nullptr : Weakest(list, ObjType::Rope)) {
        rope->RecoverHpWhenTurnsOver(3, { .level = _getYuHeThisRound });
    }
}

void TakenProps::CheckAnimation_ShenYu(const NodeList& list)
{
    if (_getShenYuThisRound < 0) {
        return;
    }
    for (const Ref<ATKAndDamage>& atk : Below(list)) {
        // Every kind of part counts here, not only animals, as long as it has hit points left.
        if (atk->Hp > 0) {
            atk->RecoverHpWhenTurnsOver(6, { .level = _getShenYuThisRound });
            ParticleManager::Instance().CreateParticleEffect(atk->GetBodyTrans(), 220, false, false, false);
        }
    }
}

void TakenProps::CheckAnimation_XiuLi(const NodeList& list)
{
    if (const Maybe<ATKAndDamage> board = _getXiuLiThisRound ? Weakest(list, ObjType::Board) : nullptr) {
        board->RecoverHpWhenTurnsOver(4, {});
    }
}

void TakenProps::CheckAnimation_Xuli()
{
    // Only the effect; the charge itself was applied to the weapon when it took the prop.
    if (const Maybe<ATKAndDamage> attacker = _getXuLiPropThisRound < 0 ? nullptr : PartOf(Battle()._lastAttacker)) {
        attacker->ShowParticelEffect(AnimalParticelType::蓄力, 203, false);
    }
}

void TakenProps::CheckAnimation_DanMu()
{
    if (const Maybe<ATKAndDamage> attacker = _getDanMuThisRound ? PartOf(Battle()._lastAttacker) : nullptr) {
        attacker->ShowParticelEffect(AnimalParticelType::弹幕, 203, false);
    }
}

void TakenProps::CheckAnimation_BaoLei(const NodeList& list)
{
    if (_getBaoLeiThisRound < 0) {
        return;
    }
    // An extra value of 2 gives 3 counts.
    const int turnsHeld = ToInt(PropStrength(PropType::反弹, _getBaoLeiThisRound).extra) + 1;
    for (const Ref<Node>& node : list) {
        if (const Maybe<ATKAndDamage> animal = PartOf(node); animal && animal->Hp > 0) {
            Give(*animal, Rebound(_getBaoLeiThisRound, turnsHeld));
        }
    }
}

void TakenProps::CheckAnimation_XiuFu(const NodeList& list)
{
    // 0 is a level like any other; only a negative value means that none was taken.
    if (_getXiuFuThisRound >= 0) {
        HealAll(list, { ObjType::Board, ObjType::Knot }, 7, _getXiuFuThisRound);
    }
}

void TakenProps::CheckAnimation_ShengZhang(const NodeList& list)
{
    if (_getShengZhangThisRound >= 0) {
        HealAll(list, { ObjType::Rope }, 8, _getShengZhangThisRound);
    }
}

void TakenProps::CheckAnimation_JiJiu()
{
    // Heals the animal that has shot, not a whole list.
    if (const Maybe<ATKAndDamage> attacker = _getJiJiuThisRound < 0 ? nullptr : PartOf(Battle()._lastAttacker)) {
        attacker->RecoverHpWhenTurnsOver(9, { .level = _getJiJiuThisRound });
    }
}

void TakenProps::CheckAnimaltion_GetZhanHun()
{
    if (_getZhanHunThisRound < 0) {
        return;
    }
    const PropStrength prop(PropType::战魂, _getZhanHunThisRound);
    const ContinueDamageInfo soul { ._buffType = BuffType::战魂,
        ._damage = prop.value * kPercent,
        ._damageCounts = ToInt(prop.extra),
        ._waitTurns = 1 };
    // Goes over all parts of the side to move, since the buff isn't for animals alone; the
    // particles further down are.
    for (const Ref<ATKAndDamage>& atk : Battle().Parts(Battle().IsLeftToMove())) {
        if (!atk) {
            continue;
        }
        // Renewing comes first, so a second prop restarts the buff instead of adding another.
        if (!Renew(*atk, soul)) {
            atk->AddContinueDamage(soul);
        }
        atk->CheckEff(BuffType::战魂);
        if (atk->_objType == ObjType::Animal) {
            ParticleManager::Instance().CreateParticleEffect(atk->GetBodyTrans(), 160, true, false, false);
        }
    }
}

void TakenProps::CheckAnimaltion_GetMoHua()
{
    constexpr int kForGood = 9999;
    const Maybe<ATKAndDamage> attacker = PartOf(Battle()._lastAttacker);
    if (_getMoHuaThisRound < 0 || !attacker) {
        return;
    }
    // Here _damage carries the level itself, not a share of damage.
    ContinueDamageInfo demon { ._buffType = BuffType::魔化,
        ._damage = static_cast<double>(_getMoHuaThisRound),
        ._damageCounts = kForGood,
        ._waitTurns = 1 };
    if (!Renew(*attacker, demon)) {
        // An animal that had no such buff gets it without a waiting turn; a renewed one waits a
        // turn.
        demon._waitTurns = 0;
        attacker->AddContinueDamage(demon);
    }
    attacker->CheckEff(BuffType::魔化);
}

// --- for the side that was shot at

void TakenProps::ChoosePunished(const ATKList& parts)
{
    // Noted even when nobody is due, so that CheckAnimation_TianQian doesn't choose again in this
    // turn.
    punishedTurn = Battle().Turns();
    const Maybe<ATKAndDamage> strongest = Punished(parts);
    if (!strongest) {
        return;
    }
    // Until the strike the buff's count holds its level plus one: a count of 3 means level 2. It
    // has to be read before CheckAnimation_TianQian sets the counts to 1.
    const int level = std::ranges::find_if(strongest->GetContinueDamageInfoList(), IsDuePunishment)->_damageCounts - 1;
    ATKList hit
        = Weapon::PartsWithin(strongest->GetBodyTrans().WorldPosition(), PropStrength(PropType::天谴, level).extra);
    // Added by hand, so the target stays chosen whatever the search by distance returns. Standing
    // in the list twice does no harm, as it is only asked whether a part is in it.
    hit.push_back(*strongest);
    for (const Ref<ATKAndDamage>& part : parts) {
        if (part && std::ranges::count(hit, part) == 0) {
            // Everything outside the circle loses the buff, even where it isn't due yet.
            part->CancelBuff(BuffType::天谴);
        }
    }
}

/// Strikes the strongest animal and what is near it.
void TakenProps::CheckAnimation_TianQian(const ATKList& parts)
{
    const Maybe<ATKAndDamage> strongest = Punished(parts);
    if (!strongest) {
        return;
    }
    CameraManager::Instance().SetLookAtPos(strongest->GetBodyTrans());
    ParticleManager::Instance().CreateParticleEffect(strongest->GetBodyTrans(), 223, true, false, false);
    // Has to come before the loop below, which overwrites the counts that hold the level.
    if (punishedTurn != Battle().Turns()) { // older replays don't tell it
        ChoosePunished(parts);
    }
    for (const Ref<ATKAndDamage>& part : parts) {
        if (!part) {
            continue;
        }
        for (ContinueDamageInfo& info : part->GetContinueDamageInfoList()) {
            // Whatever its level, a due punishment has one count left and so strikes once more.
            // Buffs of other kinds, or still waiting, keep theirs.
            info._damageCounts = IsDuePunishment(info) ? 1 : info._damageCounts;
        }
    }
}

/// The fire climbs from the lowest part upwards.
void TakenProps::CheckAnimation_LongBaoBao(const NodeList& list)
{
    constexpr float kSpacing = 0.02f;
    const auto fire = [](ATKAndDamage& atk) {
        std::vector<ContinueDamageInfo>& infos = atk.GetContinueDamageInfoList();
        // Gives the end of the list when the part has no such buff. The filter below drops those
        // parts, so the loop may dereference the result.
        return std::find_if(infos.begin(), infos.end(),
            [](const ContinueDamageInfo& info) { return info._buffType == BuffType::龙宝宝武器; });
    };
    ATKList burning = Below(list);
    std::erase_if(
        burning, [&](const Ref<ATKAndDamage>& atk) { return fire(*atk) == atk->GetContinueDamageInfoList().end(); });
    if (burning.empty()) {
        return;
    }
    SortByHeight(burning);
    float delay = 0;
    for (const Ref<ATKAndDamage>& atk : burning) {
        ContinueDamageInfo& info = *fire(*atk);
        if (info._waitTurns > 0) {
            // A waiting part takes no damage yet but keeps its place in the sequence.
            --info._waitTurns;
        } else {
            // Copied before the buff may be cancelled, after which `info` might no longer refer to
            // a living entry.
            const auto damage = static_cast<float>(info._damage);
            if (--info._damageCounts < 1) {
                atk->CheckCancelBuff(BuffType::龙宝宝武器);
            }
            if (damage > 0) {
                // Kept in `strikes`, as the damage comes later than this call.
                strikes.push_back(Battle().Start(ModeEffects::delayShowFire(atk, delay, damage, true)));
            }
        }
        // The second part burns after 0.02 seconds, the third after 0.04.
        delay += kSpacing;
    }
    Battle().SetCanAnimalsLaugh(false);
}

void TakenProps::CheckAnimation_MiHuan(const NodeList& list)
{
    // Taken and reset in one step, so the illusion is given once even if this runs again.
    const int level = std::exchange(_getMiHuanPropThisRound, -1);
    if (level < 0) {
        return;
    }
    Maybe<ATKAndDamage> target = PartOf(Battle()._lastLastAttacker);
    // The animal that shot the turn before is preferred; if it is gone, the first living one in
    // the list takes its place.
    if (!target || target->Hp <= 0) {
        target = FirstLiving(list);
    }
    if (!target) {
        return;
    }
    const GameType mode = GameConfige::_gameType;
    // Counts the target's own side; a guild boss stands alone on the right.
    const int living = target->_IsLeft() ? Battle().LeftAliveAnimalCount
        : mode == GameType::Stage_Boss   ? 1
                                         : Battle().RightAliveAnimalCount;
    // With three living animals the illusion gets 5 counts, on a guild boss 3, and in Stage_Rescue
    // a single one.
    Give(*target,
        { ._buffType = BuffType::迷幻,
            ._damage = PropStrength(PropType::迷幻, level).value * kPercent,
            ._damageCounts = mode == GameType::Stage_Rescue ? 1 : living + 2 });
    AudioManager::Instance().play(AudioFile::Mushroom_Attack);
    ParticleManager::Instance().CreateParticleEffect(
        target->GetBodyTrans().WorldPosition(), Battle().GetNode().WorldAngle(), 218, false, false, false);
}
