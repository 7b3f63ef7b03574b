/*
 * Reads star values from the animal and board tables and turns them into what starred animals do
 * in battle. Most checks return a number for the caller to add, with 0 when the species or its
 * condition does not fit; others return a changed damage or heal, or a factor. Effects that one
 * animal leaves on another are traced back from the buff through HeroBehind, so the value comes
 * from the animal that caused it, not from the one carrying the buff. Two members act at the start
 * instead: one adjusts hit points, the other hands out shields after a short wait.
 */
#include "battle/abilities/UpStarAbilityManager.h"

#include "battle/Shorthand.h"
#include "battle/abilities/Starred.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/Animals.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/LogManager.h"

namespace {

constexpr int kRedGlow = 231, kBlueGlow = 232, kWeakSpot = 233; // effects

template <class Row> float StarValueOf(const BaseTableReader<Row>& table, int type, int star, int index)
{
    const Maybe<const Row> row = table.GetData(static_cast<uint32_t>(type + kHeroOffset));
    // Stars count from 1 and the lists from 0, so 3 stars read place 2. Zero stars give -1, which
    // becomes a huge size_t, fails the range test below and ends in the log line and 0.
    const auto list = static_cast<size_t>(index), place = static_cast<size_t>(star - 1);
    if (!row || list >= row->upStarValue.size() || place >= row->upStarValue[list].size()) {
        LogManager::LogError(
            Format("{0} has no star value {1} of {2} at {3} stars", table.FileName(), index, type, star));
        return 0;
    }
    return row->upStarValue[list][place];
}

float HeroValue(ATKAndDamage& atk, Species species, int index)
{
    return Starred::IsHero(atk, species) && Starred::IsAnimal(atk) ? Starred::Value(atk, index) : 0;
}

/// The animal that caused a buff, when it is a hero of that kind.
Maybe<ATKAndDamage> HeroBehind(const ContinueDamageInfo& info, Species species)
{
    constexpr int kLeftPlaces = 100;
    // A place of 0 or less means that no animal stands behind the buff.
    if (info._tFromAniPosID <= 0) {
        return nullptr;
    }
    // Places up to 100 belong to one side and higher ones to the other: 37 searches
    // Animals(false), 137 Animals(true). Hit points are not tested here, so a caller that needs a
    // living animal must do so itself.
    for (const Ref<Node>& node : Battle().Animals(info._tFromAniPosID > kLeftPlaces)) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->GetObjIndex().posID == info._tFromAniPosID && Starred::IsHero(*animal, species)) {
            return *animal;
        }
    }
    return nullptr;
}

void Glow(ATKAndDamage& atk, int effect, int times)
{
    for (int i = 0; i < times; ++i) {
        ParticleManager::Instance().CreateParticleEffect(atk.GetBodyTrans(), effect, true, true, false);
    }
}

}

float UpStarAbilityManager::GetAnimalAbilityValue(int type, int star, int index)
{
    return StarValueOf(TableAnimals::Instance(), type, star, index);
}

float UpStarAbilityManager::GetBoardAbilityValue(int type, int star, int index)
{
    return StarValueOf(TableBoards::Instance(), type, star, index);
}

// --- the start

float UpStarAbilityManager::CheckUpStarBuffWhenATKInit(float hp, ATKAndDamage& atk)
{
    constexpr int kFireStick = 12, kAlloyStick = 25;
    constexpr int kPower = 160, kAlloy = 241, kFire = 242; // effects
    if (atk.Stars < 1) {
        return hp;
    }
    const int kind = Starred::KindOf(atk);
    const Species species = Animals::Of(kind);
    auto* animal = dynamic_cast<AnimalATKAndDamage*>(&atk);
    if (animal && Starred::IsHero(atk, Species::Gorilla)) {
        // The stacks are counted up against a float: a value of 2 gives two stacks, and 2.5 would
        // give three.
        for (int stacks = 0; static_cast<float>(stacks) < Starred::Value(atk, 1); ++stacks) {
            animal->AddAnimalBuff(BuffType::猩猩之力, 0);
        }
        PartLists::Show(atk, kPower);
        Glow(atk, kBlueGlow, atk.Stars);
        AudioManager::Instance().play(AudioFile::Potato_Rotate);
        // A value 0 of 0.2 turns 100 hit points into 120. The other kinds below get a glow alone
        // and keep their hit points.
        return (Starred::Value(atk, 0) + 1) * hp;
    }
    if (animal && (species == Species::Boar || species == Species::Panda || species == Species::Lamb)) {
        Glow(atk, species == Species::Boar ? kRedGlow : kBlueGlow, atk.Stars);
    } else if (atk.Kind() == ObjType::Knot && (kind == kAlloyStick || kind == kFireStick)) {
        Glow(atk, kind == kAlloyStick ? kAlloy : kFire, 1);
    }
    return hp;
}

// The Ref is taken by value so that the coroutine holds its own copy across the wait; a reference
// could dangle by then.
Routine UpStarAbilityManager::CheckIsWuGui(Ref<AnimalATKAndDamage> animal)
{
    constexpr int kPsionicStick = 63;
    co_await Seconds(0.3f);
    // Shields are given on turn 0 to animals that were not rebuilt. A rebuilt one gets no new
    // buffs in this routine; just the looks of those it has are put back.
    if (Battle().Turns() == 0 && !animal->isRebuilt) {
        const Maybe<ATKAndDamage> stick = Starred::HangsOn(*animal, kPsionicStick);
        // A turtle gets its own shell even when it hangs on a psionic stick; the stick's gift is
        // for the others.
        if (Animals::Of(animal->GetObjTypeID(true)) == Species::Turtle) {
            animal->AddContinueDamage({ ._buffType = BuffType::乌龟反弹,
                ._damageCounts = animal->GetWuGuiReboundCounts(*animal),
                ._waitTurns = 1 });
        } else if (stick && stick->Stars > 0) {
            Instance().CheckLingNengGunHuDunStartGame(*stick, *animal);
        }
    }
    // The face is set after the shields, so it also shows one given just above. The second
    // argument is true when the turtle's shell is the sole reason.
    const bool rebounds = GameManager::IsObjGetBuff(animal->GetNode(), BuffType::反弹);
    if (animal->_face && (rebounds || GameManager::IsObjGetBuff(animal->GetNode(), BuffType::乌龟反弹))) {
        animal->_face->SetDefence(true, !rebounds);
    }
    // The fiend gift does not depend on the turn, so an animal that joins later gets it too.
    if (!animal->isRebuilt) {
        Instance().CheckEShaGun(*animal);
    } else if (GameManager::IsObjGetBuff(animal->GetNode(), BuffType::恶煞加成)) {
        animal->CheckEff(BuffType::恶煞加成);
    }
}

// --- animals that attack

float UpStarAbilityManager::CheckWeaponSpeed(ATKAndDamage& attacker)
{
    // A fox with a value 0 of 0.2 launches at 1.2 times the speed; an attacker that is neither
    // hero stays at 1.
    return 1 + HeroValue(attacker, Species::Sheep, 0) + HeroValue(attacker, Species::Fox, 0);
}

float UpStarAbilityManager::GetQiEDamage(ATKAndDamage& atk)
{
    constexpr int kBeforeFirstFrost = 243; // an effect for each star follows
    if (!Starred::IsAnimal(atk) || !GameManager::IsObjGetBuff(atk.GetNode(), BuffType::冰块)) {
        return 0;
    }
    // The result of this search is used without a test for the end, so the check for the ice buff
    // above must stay in front of it.
    const auto ice = std::ranges::find(atk.GetContinueDamageInfoList(), BuffType::冰块, &ContinueDamageInfo::_buffType);
    const Maybe<ATKAndDamage> bird = HeroBehind(*ice, Species::Penguin);
    if (!bird) {
        return 0;
    }
    // One star shows effect 244, three stars 246.
    PartLists::Flash(atk, kBeforeFirstFrost + bird->Stars);
    return Starred::Value(*bird, 0);
}

float UpStarAbilityManager::CheckHuLiDamage(ATKAndDamage& enemy, ATKAndDamage& attacker)
{
    if (enemy.Kind() != ObjType::Knot || !Starred::IsHero(attacker, Species::Fox)) {
        return 0;
    }
    ParticleManager::Instance().CreateParticleEffect(enemy.GetNode(), kWeakSpot, false, false, true);
    return Starred::Value(attacker, 1);
}

float UpStarAbilityManager::CheckLongMaoRate(ATKAndDamage& attacker)
{
    // The bonus needs the attacker's trigger count to be above 0; until then the rate is 0.
    return attacker.升星特性触发次数 > 0 ? HeroValue(attacker, Species::Chinchilla, 0) : 0;
}

float UpStarAbilityManager::CheckLongBaoBaoATNAdd(ATKAndDamage& attacker)
{
    return HeroValue(attacker, Species::Dragon, 1);
}

float UpStarAbilityManager::CheckDaZuiHuaDamage(float damage, const ContinueDamageInfo& info, ATKAndDamage& atk)
{
    const Maybe<ATKAndDamage> flower = info._buffType == BuffType::大嘴花 ? HeroBehind(info, Species::Sloth) : nullptr;
    // The bonus ends when the flower's owner has no hit points left. While it lives, a value of
    // 0.25 turns 40 damage into 50.
    if (!flower || flower->Hp <= 0) {
        return damage;
    }
    PartLists::Flash(atk, kWeakSpot);
    return damage * (Starred::Value(*flower, 0) + 1);
}

// --- animals that are hit or healed

float UpStarAbilityManager::CheckMianYangDecreaseDamage(ATKAndDamage& atk) { return HeroValue(atk, Species::Lamb, 0); }

float UpStarAbilityManager::CheckXiongMaoDecreaseDamage(ATKAndDamage& atk)
{
    // Without a last attacker in the battle the panda softens nothing.
    return Starred::IsHero(atk, Species::Panda) && Battle()._lastAttacker ? HeroValue(atk, Species::Panda, 0) : 0;
}

float UpStarAbilityManager::CheckShanYangDecreaseDamage(ATKAndDamage& atk)
{
    for (const ContinueDamageInfo& info : atk.GetContinueDamageInfoList()) {
        // The first goat hero found decides, so gifts of several goats do not add up.
        if (const auto goat = info._buffType == BuffType::山羊之力 ? HeroBehind(info, Species::Goat) : nullptr) {
            return Starred::Value(*goat, 0);
        }
    }
    return 0;
}

float UpStarAbilityManager::CheckCangShuRecoverDebuff(float count, ATKAndDamage& atk)
{
    for (const ContinueDamageInfo& info : atk.GetContinueDamageInfoList()) {
        const bool banana = info._buffType == BuffType::香蕉 && info._damageCounts > 0 && Starred::IsAnimal(atk);
        if (const auto hamster = banana ? HeroBehind(info, Species::Hamster) : nullptr) {
            // Unlike the goats' gift, several bananas work one after the other: values of 0.5 and
            // 0.2 bring a heal of 100 to 50 and then to 40.
            count *= 1 - Starred::Value(*hamster, 0);
        }
    }
    return count;
}

int UpStarAbilityManager::GetKaoLaRecouverObjCounts()
{
    const Maybe<ATKAndDamage> attacker = PartLists::PartOf(Battle()._lastAttacker);
    // One object is healed in any case; a koala hero as last attacker adds its value 1, so 2 makes
    // three.
    return 1 + (attacker ? ToInt(HeroValue(*attacker, Species::Koala, 1)) : 0);
}
