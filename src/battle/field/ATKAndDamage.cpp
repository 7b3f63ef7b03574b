/*
 * Sets up a battlefield part, tells what it is and keeps its counters. _Initialize clears the
 * state, FindParent links the part to those above it, and Init works out hit points, adjusts them
 * for the mode and only then fixes _objType. Kind reads the dynamic type and can be asked earlier,
 * which the hit point calculation relies on. Later sections handle the ability counter, which
 * boards and knots read from their rope, and the check for parts that stay outside the field.
 */
#include "battle/field/ATKAndDamage.h"

#include "battle/BattleEvents.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/BattleSeed.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "features/modes/RescueModeManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "util/Progress.h"

// --- start

void ATKAndDamage::_Initialize()
{
    // Display state is reset on each call, but the rest only once, so a repeated call doesn't wipe
    // children or buffs.
    InitializePrivateVariable();
    if (!_initialized) {
        _initialized = true;
        InitializePublicVariable();
    }
}

void ATKAndDamage::InitializePublicVariable()
{
    _ChildrenList.clear();
    _continueDamageList.clear();
    abilityTriggerDic.Clear();
    _directDeath = true;
    needToBeAlpha = 1;
    lastDisPlayHpAmount = 1;
    _atkLayer = 0;
    _lastHp = 0;
    currentTurnRecover = 0;
    HpBarTimer = 0;
}

void ATKAndDamage::InitializePrivateVariable()
{
    particelDic.Clear();
    alphaTimer = 0;
    lastAlpha = 0;
    // Matches no real opacity, which forces the first AlphaUpdate to read the true one.
    currentAlpha = -1;
    curDisplayDamage = 0;
    lastShowHPNumber = false;
    isPullingArm = false;
    ALPHA_CHANGE_DURATION = 1;
}

void ATKAndDamage::FindParent()
{
    // Climbs to the root, so the part is added to every ancestor that can take damage, not just
    // the nearest.
    for (Maybe<Node> above = GetNode().Parent(); above; above = above->Parent()) {
        if (const Maybe<ATKAndDamage> atk = above->Get<ATKAndDamage>()) {
            atk->AddChild(GetNode());
            // Counts the boards above: two boards and a rope give 2. It adds to the old value, so
            // it must start from 0.
            _atkLayer += atk.As<BoardATKAndDamage>() ? 1 : 0;
        }
    }
}

void ATKAndDamage::Init()
{
    Hp = CheckHp();
    Hp = UpStarAbilityManager::Instance().CheckUpStarBuffWhenATKInit(Hp, *this);
    // Taken after the ability bonus, so that bonus is part of the full value.
    InitialHp = Hp;
    _lastHp = Hp;
    if (GameConfige::_gameType == GameType::World_Boss && !_IsLeft()) {
        // A world boss starts with what earlier fights left it, while InitialHp keeps the full
        // value. With 1000 at a rate of 0 it still starts with 2.
        Hp = std::max(2.f, InitialHp * Util::GetWorldBossCurHpRate());
        _lastHp = Hp;
    }
    if (GameConfige::_gameType == GameType::Stage_Rescue) {
        ScaleForRescue();
    }
    RefreshBoard();
    // Set after CheckHp, which therefore has to ask Kind() instead.
    _objType = Kind();
    InitHPBar();
}

ObjType ATKAndDamage::Kind() const
{
    return dynamic_cast<const AnimalATKAndDamage*>(this) ? ObjType::Animal
        : dynamic_cast<const BoardATKAndDamage*>(this)   ? ObjType::Board
        : dynamic_cast<const knotATKAndDamage*>(this)    ? ObjType::Knot
        : dynamic_cast<const StringATKAndDamage*>(this)  ? ObjType::Rope
                                                         : ObjType::Null;
}

void ATKAndDamage::ScaleForRescue()
{
    const RescueModeManager& rescue = RescueModeManager::Instance();
    if (!_IsLeft()) {
        const int column = rescue.currentInfo ? rescue.currentInfo->posId : 1;
        const Floats& extra = GameDefines::RescueStageArr;
        // Columns count from 1, and those past the end use the last entry: with three entries,
        // column 5 takes extra[2] and column 2 takes extra[1]. Column 0 gets no extra.
        const size_t place = std::min(static_cast<size_t>(column), extra.size());
        Hp = RescueModeManager::DayRate() * (Hp * RescueModeManager::DifficultyAt(column))
            * (place > 0 ? extra[place - 1] + 1 : 1);
        InitialHp = Hp;
        _lastHp = Hp;
        return;
    }
    // On the left only animals are adjusted; the wood keeps what Init computed.
    if (Kind() != ObjType::Animal) {
        return;
    }
    InitialHp *= rescue.AnimalFactor(GetObjRealID());
    const bool hurt
        = std::find(rescue.hurtList.begin(), rescue.hurtList.end(), GetObjRealID()) != rescue.hurtList.end();
    // An animal on the hurt list starts with 1, though InitialHp still holds its full value.
    Hp = hurt ? 1 : InitialHp;
    _lastHp = Hp;
}

// Empty here, yet Init calls it once the hit points are settled.
void ATKAndDamage::RefreshBoard() { }

void ATKAndDamage::CopyATK(const ATKAndDamage& from, ATKAndDamage& to)
{
    // Hp, the buff list and the children are not carried over, so a caller that needs them must
    // see to them.
    to.InitialHp = from.InitialHp;
    to._directDeath = from._directDeath;
    to.needToBeAlpha = from.needToBeAlpha;
    to.lastDisPlayHpAmount = from.lastDisPlayHpAmount;
    to._lastHp = from._lastHp;
    to.isInBattle = from.isInBattle;
    to._objType = from._objType;
    to.currentTurnRecover = from.currentTurnRecover;
    to.deathType = from.deathType;
    to.升星特性触发次数 = from.升星特性触发次数;
    to.DeathTurn = from.DeathTurn;
    to.Level = from.Level;
    to.Stars = from.Stars;
    to.isBoss = from.isBoss;
    to.abilityTriggerDic = from.abilityTriggerDic;
    to._abilityCounter = from._abilityCounter;
    to.random = from.random;
}

// --- identity

Maybe<const ObjIndex> ATKAndDamage::Unit() { return GetNode().Get<ObjIndex>(); }

int ATKAndDamage::GetObjRealID()
{
    // Zero means not yet known, so a part without an ObjIndex looks again on each call.
    if (realID == 0) {
        const Maybe<const ObjIndex> unit = Unit();
        realID = unit ? unit->typeID : 0;
    }
    return realID;
}

// Folds the variants of a unit onto one table row: both 2 * kHeroOffset + 9 and 3 * kHeroOffset +
// 9 become kHeroOffset + 9. The argument has no effect.
int ATKAndDamage::GetObjTypeID(bool) { return GetObjRealID() % kHeroOffset + kHeroOffset; }

Node& ATKAndDamage::GetBodyTrans()
{
    if (!tBodyTrans) {
        const ObjType kind = Kind();
        const std::string_view name = kind == ObjType::Animal ? "pelkoBody"
            : kind == ObjType::Rope                           ? "mid"
            : kind == ObjType::Board                          ? "Target"
                                                              : "";
        const Maybe<Node> body = GetNode().Find(name);
        // Falls back on the part's own node, so callers always get one. The choice is cached and
        // later changes to the children don't alter it.
        tBodyTrans = body ? *body : GetNode();
    }
    return *tBodyTrans;
}

// --- the part's own draws

void ATKAndDamage::InitRandom() { random = SeededRandom(ATKID + BattleSeed::Next() * 1000); }

int ATKAndDamage::AbilityCounter()
{
    const auto* board = dynamic_cast<const BoardATKAndDamage*>(this);
    const auto* knot = dynamic_cast<const knotATKAndDamage*>(this);
    const Ref<StringATKAndDamage> rope = board ? board->_ropeParent
        : knot                                 ? knot->_ropeParent
                                               : Ref<StringATKAndDamage>();
    // Boards and knots on a rope read the rope's counter, so they all see one value; without a
    // rope they use their own.
    return rope ? rope->_abilityCounter : _abilityCounter;
}

void ATKAndDamage::RefreshAbilityCounter()
{
    // A counter that is still running isn't drawn anew.
    if (AbilityCounter() > 0 || Kind() == ObjType::Animal) {
        return;
    }
    constexpr int kOcean = 10009;
    const int type = GetObjTypeID(true);
    if (type != 10001 && type != 10006 && type != 10063 && type != kOcean) {
        return;
    }
    if (type == kOcean && Stars >= 1) {
        const int turn = GameManager::Instance()->Turns();
        UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
        // The draw is made only if the turn test passes, so skipped turns use up no random number.
        // A first value of 3 admits turns 0 to 5; with a chance of 0.25 a draw of 24 passes and 25
        // doesn't.
        if (2 * abilities.GetBoardAbilityValue(kOcean, Stars, 0) > static_cast<float>(turn)
            && static_cast<float>(random.Next(0, 100)) / 100 < abilities.GetBoardAbilityValue(kOcean, Stars, 1)) {
            _abilityCounter = turn == 0 ? 2 : 1;
            return;
        }
    }
    _abilityCounter = random.Next(2, 4);
}

// --- the field's bounds

void ATKAndDamage::CheckFormationCrash()
{
    // Applies only to living parts in live versus battles; replays and P2VE are left out.
    if (Hp <= 0 || !GameConfige::_isPVP() || GameConfige::isReplay() || GameConfige::_gameType == GameType::P2VE) {
        return;
    }
    const Rect field { { GameDefines::LeftBoard(), GameDefines::DownBoard() },
        { GameDefines::RightBoard(), GameDefines::UpBoard() } };
    if (field.Contains(GetNode().WorldPosition())) {
        // One check inside the field starts the count over, so only an unbroken stay outside adds
        // up.
        CrashCounter = 0;
        return;
    }
    constexpr int kPatience = 6;
    // The first five checks outside only count; the sixth acts.
    if (++CrashCounter < kPatience) {
        return;
    }
    // Only the local player's own formation is reset; for the other side the count just begins
    // again.
    if (_IsLeft() == GameManager::IsLocalLeft()) {
        GameManager::Instance()->ReSetFormation();
    } else {
        CrashCounter = 0;
    }
}
