/*
 * Plays the abilities that animals bring to their side's turn: gorillas, goats, rabbits, koalas,
 * sheep, cows and the undying. Most come as a pair, a Check that decides whether anything will
 * happen and a CheckAnimation that carries it out. They share a state per ability: 0 is undecided,
 * 1 is yes and -1 is no. RefreshAbilityState must set these back to 0 before a new turn's checks,
 * or they all answer no. Rabbits work differently, from a record of the side that lost one, which
 * is cleared once it has been played.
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
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "util/room/UnitPower.h"

using namespace PartLists;

namespace {

constexpr float kBase = 90;

void Ring() { AudioManager::Instance().play(AudioFile::Potato_Rotate); }

/// Each check decides once a turn.
bool Decide(int& state, bool due)
{
    // The answer is returned and also stored, because the Check says yes only on its first call
    // and the animation step relies on the stored 1.
    state = due ? 1 : -1;
    return due;
}

// Skips empty entries and objects that aren't animals, so the callers can use each result without
// a test.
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

bool IsLiving(AnimalATKAndDamage& animal, Species species)
{
    return animal.Hp > 0 && Animals::Of(animal.GetObjTypeID(false)) == species;
}

// The animal that has just attacked doesn't count. The animation step asks this again, so the last
// attacker must stay the same between the check and the step.
bool HelpsAsGorilla(AnimalATKAndDamage& animal)
{
    return IsLiving(animal, Species::Gorilla) && Battle()._lastAttacker != &animal.GetNode();
}

// Looks only at the side to move; one animal that passes the test is enough.
template <class Test> bool AnyOwnAnimal(Test&& test)
{
    GameManager& battle = Battle();
    const auto animals = AnimalsOf(battle.Animals(battle.IsLeftToMove()));
    return std::any_of(
        animals.begin(), animals.end(), [&](const Ref<AnimalATKAndDamage>& animal) { return test(*animal); });
}

/// A rabbit of the side to move has died.
bool LostRabbit(int deathState) { return deathState == (Battle().IsLeftToMove() ? -1 : 1); }

}

// Prepares the checks of a turn. A new ability with a state of its own has to join the list below,
// or it would be decided only once per battle. The rabbits' record isn't touched here, as a death
// has to be remembered into the following turn.
void TurnAbilities::RefreshAbilityState()
{
    _CanceledShanYangBuff = false;
    for (int* state :
        { &_checkXingXingAddBuffState, &_checkShanYangAddBuffState, &_checkNaiNiuState, &_checkMianYangState,
            &_checkBuSiBuffState, &_checkKaoLaState, &checkAbilityState, &checkKuangLeiGunState }) {
        *state = 0;
    }
    // Drops the owners and targets gathered for the thunder boards, which would otherwise strike
    // again.
    KuangLeiGunDic.Clear();
    KuangLeiIgnoreDic.Clear();
    for (const Ref<ATKAndDamage>& atk : Battle().Parts(Battle().IsLeftToMove())) {
        if (atk) {
            atk->RefreshAbilityCounter();
        }
    }
}

// --- gorillas, goats and rabbits

bool TurnAbilities::CheckXingXingAddBuff()
{
    // The state is tested first, so a second call neither searches again nor overwrites the
    // decision.
    return _checkXingXingAddBuffState == 0 && Decide(_checkXingXingAddBuffState, AnyOwnAnimal(HelpsAsGorilla));
}

void TurnAbilities::CheckAnimation_XingXingAddBuff(const NodeList& animals)
{
    if (_checkXingXingAddBuffState < 1) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(animals)) {
        if (HelpsAsGorilla(*animal)) {
            animal->AddAnimalBuff(BuffType::猩猩之力, 0);
            Show(*animal, 160);
        }
    }
    Ring();
}

bool TurnAbilities::CheckShanYangAddBuff()
{
    const auto helps = [](AnimalATKAndDamage& animal) {
        constexpr BuffType kBinds[] = { BuffType::冰块, BuffType::睡眠, BuffType::恐惧, BuffType::迷幻 };
        // A goat held by one of these four buffs can't bring the ability about; a single free goat
        // can.
        return IsLiving(animal, Species::Goat)
            && std::none_of(std::begin(kBinds), std::end(kBinds),
                [&](BuffType buff) { return GameManager::IsObjGetBuff(animal.GetNode(), buff); });
    };
    return _checkShanYangAddBuffState == 0 && Decide(_checkShanYangAddBuffState, AnyOwnAnimal(helps));
}

/// Each goat strengthens another animal; goats only when there aren't enough others.
void TurnAbilities::CheckAnimation_ShanYangAddBuff(const NodeList& animals)
{
    if (_checkShanYangAddBuffState < 1) {
        return;
    }
    // The dead are removed first, so they neither give nor receive strength.
    std::vector<Ref<AnimalATKAndDamage>> living = AnimalsOf(animals);
    std::erase_if(living, [](const Ref<AnimalATKAndDamage>& animal) { return animal->Hp <= 0; });
    std::vector<Ref<AnimalATKAndDamage>> goats;
    std::vector<Ref<AnimalATKAndDamage>> others;
    for (const Ref<AnimalATKAndDamage>& animal : living) {
        (IsLiving(*animal, Species::Goat) ? goats : others).push_back(animal);
    }
    // Two goats and one other animal make a list of four: the other, then all three living. This
    // also means that the list is never empty while there is a goat, which the modulo below needs.
    // A goat may then draw itself.
    if (others.size() < goats.size()) {
        others.insert(others.end(), living.begin(), living.end());
    }
    // The starting place is the character code found by turn: turn 7 in a string of 5 reads index
    // 2. The string must not be empty. The same turn always gives the same choice.
    size_t place = static_cast<size_t>(
        Battle()._shanYangStr[static_cast<size_t>(Battle().Turns()) % Battle()._shanYangStr.size()]);
    for (const Ref<AnimalATKAndDamage>& goat : goats) {
        Show(*goat, goat->Stars > 0 ? 225 : 161);
        // Goats take neighbouring places, wrapping at the end. With three others and a start of 50
        // the first goat gets index 2 and the second index 0, so no two share a place.
        AnimalATKAndDamage& other = *others[place++ % others.size()];
        // The buff carries the goat's position number as its value.
        other.AddAnimalBuff(BuffType::山羊之力, goat->GetObjIndex().posID);
        Battle().Start(PlayAddBuffEff(other, goat->Stars));
    }
    Ring();
}

// Adds the lasting effects half a second later. Their ids are kept on the animal, where
// CancelShanYangBuff finds them to end them.
Routine TurnAbilities::PlayAddBuffEff(Ref<AnimalATKAndDamage> animal, int stars)
{
    co_await Seconds(0.5f);
    if (!animal) {
        co_return;
    }
    const auto hold = [&](int effect) {
        animal->ShanYangParticleIDList.push_back(
            ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), effect, true, true, false));
    };
    // The basic effect is shown once however many goats chose this animal, while each star adds
    // one more. A goat with two stars makes three effects; a second such goat adds only two.
    if (animal->ShanYangParticleIDList.empty()) {
        hold(162);
    }
    for (int star = 0; star < stars; ++star) {
        hold(232);
    }
}

void TurnAbilities::CancelShanYangBuff()
{
    // Does its work once until RefreshAbilityState lowers the flag, so it may be called from
    // several places in a turn.
    if (std::exchange(_CanceledShanYangBuff, true)) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(Battle().Animals(Battle().IsLeftToMove()))) {
        animal->CancelAnimalBuff(BuffType::山羊之力);
        for (const int effect : std::exchange(animal->ShanYangParticleIDList, {})) {
            ParticleManager::Instance().EndParticleEffect(effect);
        }
    }
}

// Stores no decision: it stays true until one of the two rabbit steps below clears the record.
bool TurnAbilities::CheckTuZiSelfAddBuff() { return LostRabbit(_ThisTurnTuZiDeathState); }

void TurnAbilities::CheckAnimation_SelfRoundAddTuZiBuff(const NodeList& animals)
{
    if (!LostRabbit(_ThisTurnTuZiDeathState)) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(animals)) {
        if (animal->Hp > 0) {
            Flash(*animal, 160);
        }
    }
    // Whichever rabbit step comes first uses up the death, and the other then does nothing.
    _ThisTurnTuZiDeathState = 0;
}

void TurnAbilities::CheckTuziAnimaltion()
{
    if (!LostRabbit(_ThisTurnTuZiDeathState)) {
        return;
    }
    const auto animals = AnimalsOf(Battle().Objects(Battle().IsLeftToMove()));
    for (const Ref<AnimalATKAndDamage>& rabbit : animals) {
        if (rabbit->Hp > 0) {
            Flash(*rabbit, 160);
        }
        // Only a rabbit with stars that died in the turn just before heals: one lost in turn 6
        // does so in turn 7.
        if (rabbit->Stars < 1 || Animals::Of(rabbit->GetObjTypeID(false)) != Species::Rabbit || rabbit->Hp > 0
            || rabbit->DeathTurn + 1 != Battle().Turns()) {
            continue;
        }
        // The healer's numbers are copied from the dead rabbit, so the healing depends on its
        // level, stars and stats and not on those of the animals healed.
        const ATKAndDamage::RecoverParam healer { .level = rabbit->Level,
            .typeID = rabbit->GetObjRealID(),
            .stars = rabbit->Stars,
            .动物体质 = rabbit->Get动物体质(),
            .动物生命 = rabbit->Get动物生命() };
        // Runs for each such rabbit, so two of them heal every living animal twice.
        for (const Ref<AnimalATKAndDamage>& animal : animals) {
            if (animal->Hp > 0) {
                animal->RecoverHpWhenTurnsOver(10, healer);
            }
        }
    }
    _ThisTurnTuZiDeathState = 0;
}

// --- the undying, koalas, sheep and cows

bool TurnAbilities::CheckBuSiBuff()
{
    return _checkBuSiBuffState == 0 && Decide(_checkBuSiBuffState, AnyOwnAnimal([](AnimalATKAndDamage& animal) {
        return GameManager::IsObjGetBuff(animal.GetNode(), BuffType::不死);
    }));
}

void TurnAbilities::CheckAnimation_BuSiBuff(const NodeList& animals)
{
    if (_checkBuSiBuffState < 1) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& animal : AnimalsOf(animals)) {
        // Goes through a copy, so the loop stays valid even if healing changes the animal's own
        // list.
        for (const ContinueDamageInfo& info : std::vector(animal->GetContinueDamageInfoList())) {
            if (info._buffType == BuffType::不死) {
                Show(*animal, 132);
                // For this buff _damage holds the amount healed, and several entries heal one
                // after another.
                animal->RecoverHp(static_cast<float>(info._damage));
            }
        }
    }
    Ring();
}

// Depends on who attacked last and not on which animals are on the field, so the attacker must
// still be recorded when this is asked.
bool TurnAbilities::CheckKaoLaRecover()
{
    const Maybe<ATKAndDamage> attacker = PartOf(Battle()._lastAttacker);
    return _checkKaoLaState == 0
        && Decide(_checkKaoLaState, attacker && Animals::Of(attacker->GetObjTypeID(false)) == Species::Koala);
}

/// The koala that has shot heals the weakest parts of its side.
void TurnAbilities::CheckAnimation_KaoLaRecover(const NodeList& objects)
{
    const Maybe<ATKAndDamage> koala = PartOf(Battle()._lastAttacker);
    if (_checkKaoLaState < 1 || !koala) {
        return;
    }
    const auto fights = [&](const NodeList& animals) {
        return std::find(animals.begin(), animals.end(), Battle()._lastAttacker) != animals.end();
    };
    // In this mode a koala that stands in neither side's list can heal only itself.
    const bool alone = GameConfige::_gameType == GameType::P2VE && !fights(Battle()._leftAnimalList)
        && !fights(Battle()._rightAnimalList);
    const float strength
        = Util::GetObjLevelValue(koala->GetObjRealID(), koala->Level, true) * BattleStats::StarFactor(koala->Stars)
        + koala->Get动物体质() / 1000;
    // An empty KaoLaArr gives a healing of 0 instead of reading past its end.
    const float base = GameDefines::KaoLaArr.empty() ? 0 : GameDefines::KaoLaArr[0] * kBase;
    // With a first entry of 0.5 the base is 45; strength 2 and a life bonus of 0.5 make 45 * 2 *
    // 1.5 = 135.
    const int healing = ToInt(base * strength * (koala->Get动物生命() + 1));

    ATKList parts = alone ? ATKList { *koala } : Below(objects);
    // The dead and bosses are no patients, but a koala on its own stays in the list whatever its
    // state, since the loop below reads the first entry.
    std::erase_if(parts, [&](const Ref<ATKAndDamage>& atk) { return !alone && (atk->Hp <= 0 || atk->isBoss); });
    // Lowest share of health first, not lowest health: 50 of 200 comes before 40 of 80. Equal
    // shares keep the order of the list.
    std::stable_sort(parts.begin(), parts.end(), [](const Ref<ATKAndDamage>& a, const Ref<ATKAndDamage>& b) {
        return a->GetCurrentHpPercent() < b->GetCurrentHpPercent();
    });
    const auto count = static_cast<size_t>(std::max(0, UpStarAbilityManager::Instance().GetKaoLaRecouverObjCounts()));
    // A koala alone takes all the healings itself, so a count of 3 heals it three times. Otherwise
    // each part is healed at most once, and spare healings lapse.
    for (size_t i = 0; i < count && (alone || i < parts.size()); ++i) {
        ATKAndDamage& patient = *parts[alone ? 0 : i];
        patient.RecoverHp(static_cast<float>(healing));
        Show(patient, 125);
    }
    Ring();
}

bool TurnAbilities::CheckMianYangAttack()
{
    const Maybe<AnimalATKAndDamage> attacker
        = Battle()._lastAttacker ? Battle()._lastAttacker->Get<AnimalATKAndDamage>() : nullptr;
    // The attacker must still be alive, as the weapons it earns are its own.
    return _checkMianYangState == 0 && Decide(_checkMianYangState, attacker && IsLiving(*attacker, Species::Lamb));
}

/// Its next weapons are better: one, or two with luck and stars.
void TurnAbilities::CheckAnimation_MianYang()
{
    const Maybe<ATKAndDamage> sheep = PartOf(Battle()._lastAttacker);
    if (_checkMianYangState < 1 || !sheep) {
        return;
    }
    int weapons = 1;
    if (Starred::IsHero(*sheep, Species::Lamb)) {
        // Seeded by the character for this turn, so the roll is the same whenever the turn is
        // played with the same string.
        SeededRandom draw(Battle()._laoShuStr[static_cast<size_t>(Battle().Turns()) % Battle()._laoShuStr.size()]);
        const float luck = Starred::Value(*sheep, 1);
        // A luck of 0.25 gives two weapons for a draw of 25 or less.
        weapons = luck >= static_cast<float>(draw.Next(0, 100)) / 100 ? 2 : 1;
    }
    // The number of weapons travels in the buff's count.
    sheep->AddContinueDamage({ ._buffType = BuffType::绵羊给武器Buff, ._damageCounts = weapons, ._waitTurns = 1 });
    sheep->CheckCancelBuff(BuffType::绵羊给武器Buff);
}

// Only cows in their upgraded form with at least one star count; a plain cow brings no healing at
// this point.
bool TurnAbilities::CheckNaiNiuRecoverHpThisRound()
{
    return _checkNaiNiuState == 0 && Decide(_checkNaiNiuState, AnyOwnAnimal([](AnimalATKAndDamage& animal) {
        return Starred::IsHero(animal, Species::Cow);
    }));
}

void TurnAbilities::CheckAnimation_NaiNiuUpStarRecover(const NodeList& animals)
{
    if (_checkNaiNiuState < 1) {
        return;
    }
    for (const Ref<AnimalATKAndDamage>& cow : AnimalsOf(animals)) {
        if (!Starred::IsHero(*cow, Species::Cow)) {
            continue;
        }
        Show(*cow, 132);
        // The extra levels are added without a test, because the loop lets only upgraded cows
        // through. A constitution of 500 adds 0.5.
        const float strength = BattleStats::StarFactor(cow->Stars)
                * Util::GetObjLevelValue(
                    Animals::Type(Species::Cow), cow->Level + GameDefines::HeroComperAniHigherLevel, true)
            + cow->Get动物体质() / 1000;
        // Strength 2, a life bonus of 0.5 and an ability value of 0.1 heal 2 * 90 * 1.5 * 0.1 =
        // 27. Each cow heals itself alone.
        cow->RecoverHp(strength * kBase * (cow->Get动物生命() + 1) * Starred::Value(*cow, 0));
    }
    Ring();
}
