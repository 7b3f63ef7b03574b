/*
 * Decides and plays what gorillas, goats, koalas, sheep, cows, rabbits and the undying do for the
 * side whose turn is ending. Most abilities come in two steps: a `Check…` method settles once a
 * turn whether the ability is due and stores that in a state field, and the matching
 * `CheckAnimation_…` reads the field and applies buffs, healing and effects. So the check has to
 * run first. `RefreshAbilityState` sets the fields back for another round. Rabbits work
 * differently: `_ThisTurnTuZiDeathState` says which side lost one, and whichever method handles
 * the loss clears it.
 */
#include "battle/flow/GameManager.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/PartLists.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "util/room/UnitPower.h"

// What animals do for their side at the end of its turn. `turns` is still the turn that has ended.

using namespace PartLists;

namespace {

enum AnimalType { Goat = 10016, Rabbit = 10017, Gorilla = 10018, Koala = 10020, Cow = 10029, Sheep = 10030 };

constexpr float kBase = 90;

void Ring() { AudioManager::Instance().play(AudioFile::Potato_Rotate); }

/// Each check decides once a turn.
bool Decide(int& state, bool due)
{
    // 0 means undecided, 1 due, -1 not due. Callers ask for 0 before they get here, so a second
    // query in the same turn returns false even if the first returned true; the field still holds
    // 1 for the animation.
    state = due ? 1 : -1;
    return due;
}

// Skips empty nodes and those without the part, but keeps the dead: callers have to test `Hp`
// themselves.
std::vector<Ref<AnimalATKAndDamage>> AnimalsOf(const NodeList& nodes)
{
    std::vector<Ref<AnimalATKAndDamage>> animals;
    for (const Ref<Node>& node : nodes) {
        if (const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr) {
            animals.push_back(*animal);
        }
    }
    return animals;
}

bool IsLiving(AnimalATKAndDamage& animal, int type) { return animal.Hp > 0 && animal.GetObjTypeID(false) == type; }

bool IsStarredHero(ATKAndDamage& atk, int type)
{
    const int id = atk.GetObjRealID();
    // Compares the last four digits only: for `Cow`, 10029, every id above `_infiniteID` that ends
    // in 0029 matches.
    return id > GameDefines::_infiniteID && id % 10000 == type % 10000 && atk.Stars > 0;
}

bool HelpsAsGorilla(GameManager& battle, AnimalATKAndDamage& animal)
{
    // The gorilla that has just shot doesn't help. This needs `_lastAttacker`, so it must run
    // before `HandOnWeapons` clears it.
    return IsLiving(animal, Gorilla) && battle._lastAttacker != &animal.GetNode();
}

template <class Test> bool AnyOwnAnimal(GameManager& battle, Test&& test)
{
    const auto animals = AnimalsOf(battle.Animals(battle.IsLeftToMove()));
    return std::any_of(
        animals.begin(), animals.end(), [&](const Ref<AnimalATKAndDamage>& animal) { return test(*animal); });
}

/// A rabbit of the side to move has died.
bool LostRabbit(const GameManager& battle)
{
    // The field holds a side, not a yes or no: -1 for the left, 1 for the right, 0 when there is
    // nothing left to handle.
    return battle._ThisTurnTuZiDeathState == (battle.IsLeftToMove() ? -1 : 1);
}

}

// Until this runs, every state decided earlier stays, and a repeated animation would apply its
// buff or healing again. Only the parts of the side to move get their counters refreshed.
void GameManager::RefreshAbilityState()
{
    _CanceledShanYangBuff = false;
    for (int* state : { &_checkXingXingAddBuffState, &_checkShanYangAddBuffState, &_checkNaiNiuState,
             &_checkMianYangState, &_sleepGameTypeState, &_kongJuGameTypeState, &_checkBuSiBuffState, &_checkKaoLaState,
             &checkAbilityState, &checkYiShiTongLingState, &checkKuangLeiGunState, &checkJiLeJingXuState,
             &checkYingXiongLuanDouCameraState }) {
        *state = 0;
    }
    // Starts at -1, not at 0 like the states above.
    fireGameTypeState = -1;
    KuangLeiGunDic.Clear();
    KuangLeiIgnoreDic.Clear();
    for (const Ref<ATKAndDamage>& atk : Parts(IsLeftToMove())) {
        if (atk) {
            atk->RefreshAbilityCounter();
        }
    }
}

// --- gorillas, goats and rabbits

bool GameManager::CheckXingXingAddBuff()
{
    return _checkXingXingAddBuffState == 0
        && Decide(_checkXingXingAddBuffState,
            AnyOwnAnimal(*this, [this](AnimalATKAndDamage& animal) { return HelpsAsGorilla(*this, animal); }));
}

void GameManager::CheckAnimation_XingXingAddBuff(const NodeList& animals)
{
    // Covers both -1 and 0, so nothing happens when the check was never asked.
    if (_checkXingXingAddBuffState < 1) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(animals)) {
        if (HelpsAsGorilla(*this, *animal)) {
            animal->AddAnimalBuff(BuffType::猩猩之力, 0);
            Show(*animal, 160);
        }
    }
    Ring();
}

bool GameManager::CheckShanYangAddBuff()
{
    // A goat under any of these four buffs doesn't make the ability due; one living goat without
    // them is enough.
    const auto helps = [](AnimalATKAndDamage& animal) {
        constexpr BuffType kBinds[] = { BuffType::冰块, BuffType::睡眠, BuffType::恐惧, BuffType::迷幻 };
        return IsLiving(animal, Goat) && std::none_of(std::begin(kBinds), std::end(kBinds), [&](BuffType buff) {
            return IsObjGetBuff(animal.GetNode(), buff);
        });
    };
    return _checkShanYangAddBuffState == 0 && Decide(_checkShanYangAddBuffState, AnyOwnAnimal(*this, helps));
}

/// Each goat strengthens another animal; goats only when there aren't enough others.
void GameManager::CheckAnimation_ShanYangAddBuff(const NodeList& animals)
{
    if (_checkShanYangAddBuffState < 1) {
        return;
    }
    std::vector<Ref<AnimalATKAndDamage>> living = AnimalsOf(animals);
    std::erase_if(living, [](const Ref<AnimalATKAndDamage>& animal) { return animal->Hp <= 0; });
    std::vector<Ref<AnimalATKAndDamage>> goats;
    std::vector<Ref<AnimalATKAndDamage>> others;
    for (const Ref<AnimalATKAndDamage>& animal : living) {
        (IsLiving(*animal, Goat) ? goats : others).push_back(animal);
    }
    // Also keeps the modulo below from dividing by zero: with goats but no others, the living are
    // added. Two goats A, B and one other C give C, A, B, C, so a goat may then strengthen itself
    // or another goat.
    if (others.size() < goats.size()) {
        others.insert(others.end(), living.begin(), living.end());
    }
    // The turn picks the starting place from a table, so the choice is repeatable. With an entry
    // of 5 and three others, the first goat takes 5 % 3 = 2 and the second 6 % 3 = 0. As long as
    // the list wasn't filled up, no animal is chosen twice.
    size_t place = static_cast<size_t>(_shanYangStr[static_cast<size_t>(turns) % _shanYangStr.size()]);
    for (const Ref<AnimalATKAndDamage>& goat : goats) {
        Show(*goat, goat->Stars > 0 ? 225 : 161);
        AnimalATKAndDamage& other = *others[place++ % others.size()];
        other.AddAnimalBuff(BuffType::山羊之力, goat->GetObjIndex().posID);
        Start(PlayAddBuffEff(other, goat->Stars));
    }
    Ring();
}

Routine GameManager::PlayAddBuffEff(Ref<AnimalATKAndDamage> animal, int stars)
{
    co_await Seconds(0.5f);
    // The animal may be gone after the wait. The parameter is taken by value, so that the
    // coroutine has its own reference to test.
    if (!animal) {
        co_return;
    }
    const auto hold = [&](int effect) {
        animal->ShanYangParticleIDList.push_back(
            ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), effect, true, true, true));
    };
    // One base effect per animal, however many goats chose it, but a star effect for each star:
    // goats with 2 and 1 stars on the same animal give one 162 and three 232.
    if (animal->ShanYangParticleIDList.empty()) {
        hold(162);
    }
    for (int star = 0; star < stars; ++star) {
        hold(232);
    }
}

void GameManager::CancelShanYangBuff()
{
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(Animals(IsLeftToMove()))) {
        animal->CancelAnimalBuff(BuffType::山羊之力);
        // Emptying the list along the way keeps an effect from being ended twice and lets the next
        // buff begin with its base effect again.
        for (const int effect : std::exchange(animal->ShanYangParticleIDList, {})) {
            ParticleManager::Instance().EndParticleEffect(effect);
        }
    }
}

bool GameManager::CheckTuZiSelfAddBuff() { return LostRabbit(*this); }

void GameManager::CheckAnimation_SelfRoundAddTuZiBuff(const NodeList& animals)
{
    if (!LostRabbit(*this)) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(animals)) {
        if (animal->Hp > 0) {
            Flash(*animal, 160);
        }
    }
    // The loss is used up here, so `CheckTuziAnimaltion` won't heal for it at the start of a later
    // turn.
    _ThisTurnTuZiDeathState = 0;
}

/// At the start of a turn: a rabbit that the others have just killed heals its side.
void GameManager::CheckTuziAnimaltion()
{
    // Runs after `OnAttackOver` has advanced `turns`, so the side to move is already the one that
    // begins.
    if (!LostRabbit(*this)) {
        return;
    }
    const auto animals = AnimalsOf(Objects(IsLeftToMove()));
    for (const Ref<AnimalATKAndDamage>& rabbit : animals) {
        if (rabbit->Hp > 0) {
            Flash(*rabbit, 160);
        }
        // Only a starred rabbit that died in the turn just ended heals: one with `DeathTurn` 6
        // does so when `turns` is 7. The flash above needs no star. Two such rabbits heal their
        // side twice.
        if (rabbit->Stars < 1 || rabbit->GetObjTypeID(false) != Rabbit || rabbit->Hp > 0
            || rabbit->DeathTurn + 1 != turns) {
            continue;
        }
        const ATKAndDamage::RecoverParam healer { .level = rabbit->Level,
            .typeID = rabbit->GetObjRealID(),
            .stars = rabbit->Stars,
            .动物体质 = rabbit->Get动物体质(),
            .动物生命 = rabbit->Get动物生命() };
        for (const Ref<AnimalATKAndDamage>& animal : animals) {
            if (animal->Hp > 0) {
                animal->RecoverHpWhenTurnsOver(10, healer);
            }
        }
    }
    _ThisTurnTuZiDeathState = 0;
}

// --- the undying, koalas, sheep and cows

bool GameManager::CheckBuSiBuff()
{
    return _checkBuSiBuffState == 0 && Decide(_checkBuSiBuffState, AnyOwnAnimal(*this, [](AnimalATKAndDamage& animal) {
        return IsObjGetBuff(animal.GetNode(), BuffType::不死);
    }));
}

void GameManager::CheckAnimation_BuSiBuff(const NodeList& animals)
{
    if (_checkBuSiBuffState < 1) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(animals)) {
        // Walks over a copy, so healing may change the animal's list without breaking the loop.
        // Each matching entry heals by its own amount.
        for (const ContinueDamageInfo& info : std::vector(animal->GetContinueDamageInfoList())) {
            if (info._buffType == BuffType::不死) {
                Show(*animal, 132);
                animal->RecoverHp(static_cast<float>(info._damage));
            }
        }
    }
    Ring();
}

bool GameManager::CheckKaoLaRecover()
{
    const Maybe<ATKAndDamage> attacker = PartOf(_lastAttacker);
    return _checkKaoLaState == 0 && Decide(_checkKaoLaState, attacker && attacker->GetObjTypeID(false) == Koala);
}

/// The koala that has shot heals the weakest parts of its side.
void GameManager::CheckAnimation_KaoLaRecover(const NodeList& objects)
{
    const Maybe<ATKAndDamage> koala = PartOf(_lastAttacker);
    if (_checkKaoLaState < 1 || !koala) {
        return;
    }
    const auto fights = [&](const NodeList& animals) {
        return std::find(animals.begin(), animals.end(), _lastAttacker) != animals.end();
    };
    // In co-op the shooter may stand in neither animal list; then it heals only itself.
    const bool alone
        = GameConfige::_gameType == GameType::P2VE && !fights(_leftAnimalList) && !fights(_rightAnimalList);
    // With a level value of 2, a star factor of 1, 动物体质 1000 and 动物生命 1, strength is 2 × 1 + 1 =
    // 3. A first table entry of 1 makes the base 90, and the healing 90 × 3 × 2 = 540.
    const float strength
        = Util::GetObjLevelValue(koala->GetObjRealID(), koala->Level, true) * BattleStats::StarFactor(koala->Stars)
        + koala->Get动物体质() / 1000;
    const float base = GameDefines::KaoLaArr.empty() ? 0 : GameDefines::KaoLaArr[0] * kBase;
    const int healing = ToInt(base * strength * (koala->Get动物生命() + 1));

    ATKList parts = alone ? ATKList { *koala } : Below(objects);
    std::erase_if(parts, [&](const Ref<ATKAndDamage>& atk) { return !alone && atk->Hp <= 0; });
    // Stable, so parts with equal percentages keep their order and the same ones are chosen each
    // time.
    std::stable_sort(parts.begin(), parts.end(), [](const Ref<ATKAndDamage>& a, const Ref<ATKAndDamage>& b) {
        return a->GetCurrentHpPercent() < b->GetCurrentHpPercent();
    });
    // A negative count would turn into a huge one in the cast.
    const auto count = static_cast<size_t>(std::max(0, UpStarAbilityManager::Instance().GetKaoLaRecouverObjCounts()));
    // With a count of 3 and two living parts, each is healed once; a koala that is alone gets all
    // three healings itself.
    for (size_t i = 0; i < count && (alone || i < parts.size()); ++i) {
        ATKAndDamage& patient = *parts[alone ? 0 : i];
        patient.RecoverHp(static_cast<float>(healing));
        Show(patient, 125);
    }
    Ring();
}

bool GameManager::CheckMianYangAttack()
{
    const Maybe<AnimalATKAndDamage> attacker = _lastAttacker ? _lastAttacker->Get<AnimalATKAndDamage>() : nullptr;
    return _checkMianYangState == 0 && Decide(_checkMianYangState, attacker && IsLiving(*attacker, Sheep));
}

/// Its next weapons are better: one, or two with luck and stars.
void GameManager::CheckAnimation_MianYang()
{
    const Maybe<ATKAndDamage> sheep = PartOf(_lastAttacker);
    if (_checkMianYangState < 1 || !sheep) {
        return;
    }
    int weapons = 1;
    if (IsStarredHero(*sheep, Sheep)) {
        // Seeded by the turn's table entry, so the same turn draws the same number. Luck of 0.25
        // gives two weapons on a draw of 25 and one on 26.
        SeededRandom draw(_laoShuStr[static_cast<size_t>(turns) % _laoShuStr.size()]);
        const float luck = UpStarAbilityManager::Instance().GetAnimalAbilityValue(Sheep, sheep->Stars, 1);
        weapons = luck >= static_cast<float>(draw.Next(0, 100)) / 100 ? 2 : 1;
    }
    // `_damageCounts` carries the number of weapons here.
    sheep->AddContinueDamage({ ._buffType = BuffType::绵羊给武器Buff, ._damageCounts = weapons, ._waitTurns = 1 });
    sheep->CheckCancelBuff(BuffType::绵羊给武器Buff);
}

bool GameManager::CheckNaiNiuRecoverHpThisRound()
{
    return _checkNaiNiuState == 0 && Decide(_checkNaiNiuState, AnyOwnAnimal(*this, [](AnimalATKAndDamage& animal) {
        return IsStarredHero(animal, Cow);
    }));
}

void GameManager::CheckAnimation_NaiNiuUpStarRecover(const NodeList& animals)
{
    if (_checkNaiNiuState < 1) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& cow : AnimalsOf(animals)) {
        if (!IsStarredHero(*cow, Cow)) {
            continue;
        }
        Show(*cow, 132);
        // Looks up the plain `Cow` with a raised level, while the koala uses its real id and its
        // level as it is.
        const float strength = BattleStats::StarFactor(cow->Stars)
                * Util::GetObjLevelValue(Cow, cow->Level + GameDefines::HeroComperAniHigherLevel, true)
            + cow->Get动物体质() / 1000;
        // The cow heals only itself, and its star ability scales the amount.
        cow->RecoverHp(strength * kBase * (cow->Get动物生命() + 1)
            * UpStarAbilityManager::Instance().GetAnimalAbilityValue(Cow, cow->Stars, 0));
    }
    Ring();
}
