/*
 * The shared boss's damage is counted here and his skills are cast on the living animals of both
 * sides. TakeBossDamage adds a hit to the coop manager's sums before it hands it to the base
 * class; OnFrame notices the empty pool, drops the boss once and reports the victory. Where two
 * clients have to agree, the code leans on the turn: it feeds the shuffle seed and decides whether
 * lightning may still hurt.
 */
#include "battle/bosses/BossItem_2VE.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/sync/NetSync.h"
#include "engine/object/Layers.h"
#include "engine/physics/Joint.h"
#include "settings/GameConfige.h"
#include "util/Random.h"

namespace {

std::vector<Ref<AnimalATKAndDamage>> LivingOfSide(bool left)
{
    std::vector<Ref<AnimalATKAndDamage>> living;
    for (const Ref<Node>& node : Battle().Animals(left)) {
        if (const auto animal = PartLists::PartOf(node).As<AnimalATKAndDamage>(); animal && animal->Hp > 0) {
            living.push_back(*animal);
        }
    }
    return living;
}

}

AnimalATKAndDamage& BossItem_2VE::bossATK() const { return *GetNode().GetBelow<AnimalATKAndDamage>(false); }

void BossItem_2VE::TakeBossDamage(float damage)
{
    if (Hp > 0) {
        P2VEBattleManager& coop = P2VEBattleManager::Instance();
        // A hit counts for no more than the pool still holds: 50 on a pool of 30 adds 30. A heal
        // arrives as negative damage and lowers both sums. The cap needs the pool as it was before
        // the hit, so this precedes the base call.
        const float counted = std::min(damage, Hp);
        coop.P2VESumDamage += counted;
        coop.P2VETurnDamage += counted;
    }
    BossItem::TakeBossDamage(damage);
    StartOnApp(this, Wait2DelayCheckSkill());
}

/// What the hit has brought with it is there only a moment later.
Routine BossItem_2VE::Wait2DelayCheckSkill()
{
    co_await Seconds(0.1f);
    P2VEBattleManager::Instance().CheckSkillOnAttacked();
}

/// Only the client whose side acts declares the victory.
void BossItem_2VE::OnFrame()
{
    // An empty pool means defeat only after it has been above 0; until then the boss is still
    // being set up.
    bInit = bInit || Hp > 0;
    GameManager& battle = Battle();
    if (!bInit || Hp > 0 || battle.IsOver()) {
        return;
    }
    if (!std::exchange(_falls, true)) {
        Fall();
    }
    if (battle.IsLeftToMove() == GameConfige::_isClient) {
        battle.OnVictory();
    }
}

/// His balloon has burst.
void BossItem_2VE::Fall()
{
    for (const std::string_view lost : { "Balloon", "knot" }) {
        GetNode().Find(lost)->SetLayer(Layers::Number("CannotSee"), true);
    }
    GetNode().Get<Hinge>()->SetEnabled(false);
}

// --- skills

void BossItem_2VE::Skill_MiHuanQu(int tunrs)
{
    Sleep(true, tunrs);
    Sleep(false, tunrs);
}

void BossItem_2VE::Sleep(bool left, int turns)
{
    const int seed = Battle()._laoShuStr[left ? 0 : 1] + Battle().Turns(); // both clients must pick the same
    const std::vector<Ref<AnimalATKAndDamage>> animals = Util::Shuffle(1, LivingOfSide(left), seed);
    // Half is rounded up: of 5 animals 3 fall asleep, a lone one does too, and an empty side is
    // left alone.
    for (size_t i = 0; 2 * i < animals.size(); ++i) {
        PartLists::Give(*animals[i], { ._buffType = BuffType::睡眠, ._damageCounts = turns });
    }
}

void BossItem_2VE::Skill_ShenFaNuLei(float damage)
{
    Start(Lightning(true, damage));
    Start(Lightning(false, damage));
}

/// A client that lags behind the turn's account only shows the rest.
Routine BossItem_2VE::Lightning(bool left, float damage)
{
    constexpr int kGathering = 223; // effect
    constexpr float kGathers = 0.6f; // seconds
    const int turn = P2VEBattleManager::Instance().SkillTurn();
    for (const Ref<AnimalATKAndDamage>& animal : LivingOfSide(left)) {
        // The list dates from the start and 0.6 seconds pass per strike, so a later animal may be
        // dead or gone by now. It is skipped without a wait.
        if (!animal || animal->Hp <= 0) {
            continue;
        }
        PartLists::Show(*animal, kGathering);
        P2VEBattleManager::Instance().StrikeIn(kGathers);
        co_await Seconds(kGathers);
        if (animal && !NetSync::IsTurnAccounted(turn)) {
            animal->TakeDamage(DamageInfo::Direct(damage), DamageType::雷电, true, false);
        }
    }
}

void BossItem_2VE::Skill_LiangLiFanZhuan()
{
    // Integer division gives both turns of a pair one number: turns 5 and 6 both yield 3.
    P2VEBattleManager::Instance().DamageReversalTurn = (Battle().Turns() + 1) / 2;
}

void BossItem_2VE::Skill_KillAll()
{
    Kill(true);
    Kill(false);
}

void BossItem_2VE::Kill(bool left)
{
    constexpr int kBolt = 201; // effect
    for (const Ref<AnimalATKAndDamage>& animal : LivingOfSide(left)) {
        // Ten times the initial hit points outweighs a full pool: 80 becomes a blow of 800.
        animal->TakeLeiDianDamage({ DamageInfo::Direct(animal->InitialHp * 10) });
        PartLists::Flash(*animal, kBolt);
    }
}
