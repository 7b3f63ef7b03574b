/*
 * Counts down the boards of the side to move and plays out the help of those that are due, then
 * lets thunder boards strike back. CheckAllAbility has to run first: it lowers each counter and
 * raises one flag per kind of board, and the CheckAnimation steps read these flags and then look
 * for the boards whose counter stands at 0. ForgetBoards lowers the flags afterwards. Nano healing
 * and thunder strikes work from their own lists, NaMiGunDic and KuangLeiGunDic, instead of the
 * counters.
 */
#include "battle/abilities/TurnAbilities.h"

#include "battle/Shorthand.h"
#include "battle/abilities/Starred.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/PartLists.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/room/UnitPower.h"

// What boards do for their side at the end of every second or third of its turns, and what special ones have gathered.

using namespace PartLists;

namespace {

// Compared with ids modulo kOffset, so 1 and 10001 are both SmallWood.
enum BoardKind { SmallWood = 1, Bone = 6, Ocean = 9, Psychic = 63, Nano = 65 }; // without the offset of their ids
constexpr int kOffset = 10000;
constexpr float kBoardBase = 90;

void RingForBoard() { AudioManager::Instance().play(AudioFile::Potato_Rotate); }

// Gives 0 for an empty object or one without an index, which matches no board kind.
int UnitOf(const Maybe<Node>& object)
{
    const Maybe<const ObjIndex> unit = object ? object->Get<ObjIndex>() : nullptr;
    return unit ? unit->typeID : 0;
}

// Holds only between the countdown in CheckAllAbility and the next change of the counter, so the
// steps that ask this belong in the same turn.
bool IsDue(ATKAndDamage& board) { return board.AbilityCounter() == 0; }

/// What a unit's level, stars and equipment make of a board's help.
float StrengthOf(ATKAndDamage& atk, int type, bool isAnimal)
{
    // Upgraded units are rated as if they were some levels higher.
    const int level
        = atk.Level + (atk.GetObjRealID() > GameDefines::_infiniteID ? GameDefines::HeroComperAniHigherLevel : 0);
    // The two endurances are averaged and divided by 1000: 600 and 1400 add 1 to the strength.
    return BattleStats::StarFactor(atk.Stars) * Util::GetObjLevelValue(type, level, isAnimal)
        + (atk.Get棍子耐力() + atk.Get绳子耐力()) / 2000;
}

}

bool TurnAbilities::CheckAllAbility()
{
    // Guards the countdown below: a second pass in the same turn would lower the counters twice
    // and bring the boards on early.
    if (checkAbilityState != 0) {
        return false;
    }
    for (const Ref<Node>& object : Battle().Objects(Battle().IsLeftToMove())) {
        const int unit = UnitOf(object.Get());
        for (const Ref<ATKAndDamage>& atk : Below({ object })) {
            // Counted for each part, also for the dead and for animals, which are only sorted out
            // by the next test.
            atk->SetAbilityCounter(atk->AbilityCounter() - 1);
            if (atk->AbilityCounter() >= 1 || atk->Hp <= 0 || atk->_objType == ObjType::Animal) {
                continue;
            }
            bool due = true;
            switch (unit % kOffset) {
            case SmallWood:
                // A plain board of this kind does nothing here; the upgraded form is needed.
                due = unit > GameDefines::_infiniteID;
                // Or-ing keeps the flag that an earlier board has raised when a later one isn't
                // due.
                _xiaoMuGunUpstarAbilityThisRound |= due;
                break;
            case Bone:
                due = GameConfige::stageID != GameDefines::PeakFightStageId;
                _guTouRecoverHpThisRound |= due;
                break;
            case Ocean:
                _haiYangRecoverThisRound = true;
                break;
            case Psychic:
                _lingNengGunHuDunThisRound = true;
                break;
            default:
                due = false;
            }
            // One due board is enough, and those after it can't take the 1 back.
            checkAbilityState = due ? 1 : checkAbilityState;
        }
    }
    // With nothing due the state becomes -1 instead of staying 0, so the check isn't repeated
    // until RefreshAbilityState.
    checkAbilityState = checkAbilityState == 1 ? 1 : -1;
    return checkAbilityState == 1;
}

/// Heals the animals that hang on it.
void TurnAbilities::CheckAnimation_XiaoMuGunRecover(const NodeList& animals)
{
    constexpr int kAbility = 10001;
    if (!_xiaoMuGunUpstarAbilityThisRound) {
        return;
    }
    for (const Ref<Node>& node : animals) {
        const Maybe<ATKAndDamage> animal = PartOf(node);
        const Maybe<ATKAndDamage> board = animal ? PartOf(animal->_hangTrans) : nullptr;
        if (board && board->Stars > 0 && board->GetObjTypeID(false) % kOffset == SmallWood && IsDue(*board)) {
            Show(*animal, 132);
            // The strength is the animal's, while the board's stars choose the factor. Strength 2
            // and a factor of 0.5 heal 2 * 90 * 0.5 = 90.
            animal->RecoverHp(StrengthOf(*animal, animal->GetObjTypeID(false), true) * kBoardBase
                * UpStarAbilityManager::Instance().GetBoardAbilityValue(kAbility, board->Stars, 0));
        }
    }
    RingForBoard();
}

/// Heals itself, and with stars the others a little.
void TurnAbilities::CheckAnimation_GuTouRecover(const NodeList& objects)
{
    constexpr int kAbility = 10006;
    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(kAbility);
    // The first entry of RouGuGunArr is read below, so an empty list has to stop here, as does a
    // missing row.
    if (!_guTouRecoverHpThisRound || !row || GameDefines::RouGuGunArr.empty()) {
        return;
    }
    for (const Ref<Node>& object : objects) {
        if (UnitOf(object.Get()) % kOffset != Bone || object->Get<AnimalATKAndDamage>()) {
            continue;
        }
        for (const Ref<ATKAndDamage>& atk : Below({ object })) {
            if (!IsDue(*atk)) {
                continue;
            }
            Show(*atk, 132);
            // For example 0.1 of a base health of 200 at strength 1.5 heals 30.
            const float healing = GameDefines::RouGuGunArr[0] * static_cast<float>(row->board_base_hp)
                * StrengthOf(*atk, kAbility, false);
            atk->RecoverHp(healing);
            // Each due part heals itself, but only a living knot with stars passes a share on, so
            // the board's other parts don't spread it again.
            if (atk->Stars < 1 || atk->Hp <= 0 || atk->_objType != ObjType::Knot) {
                continue;
            }
            const float share = UpStarAbilityManager::Instance().GetBoardAbilityValue(kAbility, atk->Stars, 0);
            // The board's own object is left out because its parts are healed by the loop around
            // this. With a share of 0.2, a healing of 30 gives the others 6 each.
            NodeList others = objects;
            std::erase(others, object);
            for (const Ref<ATKAndDamage>& other : Below(others)) {
                other->RecoverHp(healing * share);
            }
        }
    }
    RingForBoard();
}

/// Cleans the animals that hang on it.
void TurnAbilities::CheckAnimation_HaiYangRecover(const NodeList& objects)
{
    if (!_haiYangRecoverThisRound) {
        return;
    }
    for (const Ref<Node>& object : objects) {
        const Maybe<AnimalATKAndDamage> animal = object ? object->Get<AnimalATKAndDamage>() : nullptr;
        const Maybe<ATKAndDamage> board = animal ? PartOf(animal->_hangTrans) : nullptr;
        // The kind is read from the parent, as the animal hangs on a part of the board and the
        // index is looked up on the object above it.
        if (board && UnitOf(board->GetNode().Parent()) % kOffset == Ocean && IsDue(*board)) {
            Show(*animal, 142);
            animal->CheckCancelAllDeBuff();
        }
    }
    RingForBoard();
}

/// Shields the animals that hang on it.
void TurnAbilities::CheckAnimation_LingNengGunHuDun()
{
    if (!_lingNengGunHuDunThisRound) {
        return;
    }
    // Takes the parts of the side to move by itself instead of a list from the caller. Entries can
    // be empty, so they are tested before use.
    for (const Ref<ATKAndDamage>& atk : Battle().Parts(Battle().IsLeftToMove())) {
        const Maybe<ATKAndDamage> board = atk && atk->_objType == ObjType::Animal ? PartOf(atk->_hangTrans) : nullptr;
        if (board && board->GetObjRealID() % kOffset == Psychic && IsDue(*board)) {
            UpStarAbilityManager::Instance().CheckLingNengGunHuDun(*board, *atk);
        }
    }
}

// CheckAllAbility only ever raises these flags, so without this a board's help would be tried
// again in later turns.
void TurnAbilities::ForgetBoards()
{
    _guTouRecoverHpThisRound = false;
    _lingNengGunHuDunThisRound = false;
    _haiYangRecoverThisRound = false;
    _xiaoMuGunUpstarAbilityThisRound = false;
}

/// Nano boards give back some of what was lost.
void TurnAbilities::CheckAnimation_NaMiGun()
{
    // The list is emptied before the healing starts, so each entry pays out once. The share of a
    // part that has died meanwhile is lost.
    for (const auto& [atk, healing] : std::exchange(NaMiGunDic, {})) {
        if (atk && atk->Hp > 0) {
            atk->RecoverHp(healing);
            Flash(*atk, 342);
            RingForBoard();
        }
    }
}

// --- thunder boards strike back

bool TurnAbilities::CheckKuangLeiGun()
{
    // Answers yes at most once a turn; the state stays 1 until the strikes have been started.
    if (checkKuangLeiGunState != 0) {
        return false;
    }
    checkKuangLeiGunState = std::any_of(KuangLeiGunDic.begin(), KuangLeiGunDic.end(),
                                [](const auto& entry) { return entry.key && entry.key->Hp > 0; })
        ? 1
        : -1;
    return checkKuangLeiGunState == 1;
}

void TurnAbilities::CheckAnimation_KuangLeiGun()
{
    constexpr float kSpacing = 0.1f;
    if (checkKuangLeiGunState < 1) {
        return;
    }
    // Runs on across all owners, so the strikes come one after another: two owners with two
    // targets each strike at 0, 0.1, 0.2 and 0.3 seconds.
    float delay = 0;
    for (const auto& [owner, targets] : KuangLeiGunDic) {
        if (!owner || owner->Hp <= 0) {
            continue;
        }
        // Worked out now and handed over as a number, so a strike already started still lands if
        // its owner dies during the delay.
        const float damage = UpStarAbilityManager::Instance().KuangLeiGunDamage(*owner);
        for (const Ref<ATKAndDamage>& target : targets) {
            Battle().Start(DelayTakeKuangLeiGunDamage(delay, damage, target));
            delay += kSpacing;
        }
    }
    // Keeps a second call from starting the same strikes again, as the list itself is cleared only
    // by RefreshAbilityState.
    checkKuangLeiGunState = -1;
}

Routine TurnAbilities::DelayTakeKuangLeiGunDamage(float delay, float damage, Ref<ATKAndDamage> target)
{
    co_await Seconds(delay);
    // The target can disappear during the wait, so it is tested only after it.
    if (!target) {
        co_return;
    }
    target->TakeDamage(DamageInfo::Direct(damage), DamageType::天谴, true, false);
    Flash(*target, 221);
    Flash(*target, 267);
    AudioManager::Instance().play(AudioFile::Combo_Achieve);
    // Targets may be boards too, and only animals have a face to change.
    if (const auto* animal = dynamic_cast<const AnimalATKAndDamage*>(target.Get()); animal && animal->_face) {
        animal->_face->SetUnderLightning();
    }
}
