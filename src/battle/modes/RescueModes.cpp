/*
 * Sets up the rescue battle, in which buffs chosen beforehand help the player's animals on the
 * left. TakeBuffs copies the choice into the battle at set-up, StartBuffs applies the immediate
 * ones on the first turn, and StartTurn handles those tied to later turns. Most functions ask
 * Chosen, which reads RescueModeManager's list, while the rebound shield goes through the battle's
 * UseRescueBuff. At the end the result is sent together with the animals that are to stay hurt.
 */
#include "families/RescueModes.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/props/TakenProps.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "core/TimeEventManager.h"
#include "engine/object/World.h"
#include "features/modes/RescueModeManager.h"
#include "net/requests/BattleResultRequests.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "tables/battle/WeaponTables.h"
#include "tables/modes/RescueTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/Time.h"

namespace {

using Buff = RescueBuffType;

constexpr int kStrongest = 5; // level of what a buff does

// A buff may be chosen more than once. Most callers use the count as a yes or no; TakeBuffs and
// HurtActors use the number itself.
int Chosen(Buff buff)
{
    return static_cast<int>(std::ranges::count(RescueModeManager::Instance().buffList, static_cast<int>(buff)));
}

std::vector<Ref<AnimalATKAndDamage>> OwnAnimals(GameManager& battle, bool living)
{
    std::vector<Ref<AnimalATKAndDamage>> animals;
    for (const Ref<Node>& node : battle._leftAnimalList) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        // One comparison serves both wishes: true gives those with health left, false the fallen.
        // Null nodes and nodes without the component are skipped.
        if (animal && (animal->Hp > 0) == living) {
            animals.push_back(*animal);
        }
    }
    return animals;
}

// --- the start

/// In the order of their table.
void TakeBuffs(GameManager& battle)
{
    RescueModeManager::Instance().FireRainTurns = -1;
    std::vector<int>& buffs = battle.rescueModeBuffList;
    for (const DataRescueBuff& row : TableRescueBuff::Instance().Values()) {
        // Each id goes in as often as it was chosen. If the table's order is 1, 2, 3 and the
        // choice was 3, 1, 3, the battle's list gains 1, 3, 3.
        buffs.insert(buffs.end(), static_cast<size_t>(Chosen(static_cast<Buff>(row.buffId))), row.buffId);
    }
}

void Heal(GameManager& battle, float share)
{
    constexpr int kHealing = 132; // effect
    for (const Ref<AnimalATKAndDamage>& animal : OwnAnimals(battle, true)) {
        // The share is of the starting health, not of what is missing: 0.15 of 1000 restores 150
        // however hurt the animal is. Fallen animals get nothing.
        animal->RecoverHp(animal->InitialHp * share);
        ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), kHealing, true, false, true);
    }
}

void StartBlizzard(GameManager& battle)
{
    constexpr int kShots = 6;
    const auto living = OwnAnimals(battle, true);
    const Maybe<const DataProps> row = TableProps::Instance().GetData(static_cast<uint32_t>(PropType::暴雪));
    // The strength is the ratio of the sixth value to the first, so 30 and 10 give 3. A missing
    // row, a short list or a zero divisor gives 1.
    const float strength = row && row->value.size() > 5 && row->value[0] != 0 ? row->value[5] / row->value[0] : 1;
    // If the scene has no such node nothing rains, but the battle still enters the transition
    // below. The first living animal is passed as the shooter, or null if none is left.
    if (const Maybe<Node> rain = World::Instance().Find("BattleRoot/LiuXingHuoYu_R")) {
        rain->GetOrAdd<LiuXingHuoYuParent>().OnShot(
            strength, living.empty() ? nullptr : &living[0]->GetNode(), false, false, false, kShots);
    }
    battle.SetGameState(GameState::FireRainTransition);
    battle._effectsDue = true;
    TimeEventManager::Instance()
        .InitTimeEvent(Self_Increase, 1, { &battle, [] { AudioManager::Instance().play(AudioFile::Ternip_Attack); } })
        ->Start();
    AudioManager::Instance().play(AudioFile::Chilli_BeAttacked);
}

void StartBuffs(GameManager& battle)
{
    // Each test only asks whether the buff was chosen, so a second copy adds nothing here.
    if (Chosen(Buff::HideBody)) {
        battle.Taken()._getInvisibleThisRound = kStrongest;
        battle._canAnimalsLaugh = false;
        battle.Taken().CheckAnimation_GetProp_Invisible(true);
    }
    if (Chosen(Buff::Snipe)) {
        battle.Taken().JuJiTimes(true) = 2;
        battle.Taken().JuJiLevel(true) = kStrongest;
    }
    if (Chosen(Buff::AimAt)) {
        battle.Taken().PropParamDic.Set(PropParamString::_miaozhunLeftCounter, kStrongest);
        battle.Taken().PropParamDic.Set(PropParamString::_miaozhunLeftLevel, kStrongest);
    }
    if (Chosen(Buff::HolyLight1)) {
        Heal(battle, 0.15f);
    }
    // Independent of the test above: with both holy lights an animal is offered 0.15 and then 0.3
    // of its starting health, 0.45 in all.
    if (Chosen(Buff::HolyLight2)) {
        Heal(battle, 0.3f);
    }
    if (Chosen(Buff::Blizzard)) {
        StartBlizzard(battle);
    }
    if (Chosen(Buff::Fortress)) {
        battle.Taken()._getBaoLeiThisRound = kStrongest;
        battle.Taken().CheckAnimation_BaoLei(battle._leftAnimalList);
    }
}

// --- the player's turns

void ShieldLastAnimal(GameManager& battle)
{
    const auto living = OwnAnimals(battle, true);
    if (living.size() != 1) {
        return;
    }
    AnimalATKAndDamage& last = *living[0];
    const auto has = [&](BuffType buff) { return GameManager::IsObjGetBuff(last.GetNode(), buff); };
    // UseRescueBuff comes last in the condition, so it isn't called while either kind of shield is
    // still up.
    if (!has(BuffType::反弹) && !has(BuffType::乌龟反弹) && battle.UseRescueBuff(Buff::Rebound)) {
        last.AddContinueDamage({ ._buffType = BuffType::反弹, ._damageCounts = 2 });
        if (last._face) {
            last._face->SetDefence(true, false);
        }
    }
}

// Acts only when the left is to move. The shield and Conscious are considered on each such turn,
// the three healing buffs only when the turn count is 4.
void StartTurn(GameManager& battle)
{
    constexpr int kHealingTurn = 4;
    if (!battle.IsLeftToMove()) {
        return;
    }
    ShieldLastAnimal(battle);
    // The level is a reference into the battle's taken props, so one body serves three buffs. The
    // recovery rate comes from the last attacker and keeps its former value if there is none.
    const auto heal = [&](Buff buff, int& level) {
        if (battle.Turns() == kHealingTurn && Chosen(buff)) {
            level = kStrongest;
            battle._canAnimalsLaugh = false;
            if (battle._lastAttacker) {
                battle.Taken().RecoverCOE = battle.GetRecoverRate(*battle._lastAttacker);
            }
        }
    };
    heal(Buff::Coalescence, battle.Taken()._getYuHeThisRound);
    heal(Buff::LiveLife, battle.Taken()._getShengZhangThisRound);
    heal(Buff::Revise, battle.Taken()._getXiuFuThisRound);
    if (Chosen(Buff::Conscious)) {
        battle.Taken()._getMiHuanPropThisRound = kStrongest;
        battle._canAnimalsLaugh = false;
    }
}

// --- the end

void CountRescue(GameManager&)
{
    constexpr int kTakeOnRescue = 72; // kind of mission
    BattleMissions::ReportDaily(kTakeOnRescue, 1, -1);
}

/// Animals that fell on the rescue map stay hurt, except for those that a buff spares.
std::vector<int> HurtActors(GameManager& battle)
{
    RescueModeManager& rescue = RescueModeManager::Instance();
    // One QuickHelp1 and one QuickHelp2 spare 1 + 2 = 3 animals, the first three newly fallen in
    // list order.
    int spared = Chosen(Buff::QuickHelp1) + 2 * Chosen(Buff::QuickHelp2);
    std::vector<int> hurt;
    for (const Ref<AnimalATKAndDamage>& animal : OwnAnimals(battle, false)) {
        const int id = animal->GetObjRealID();
        // Animals already known to be hurt are skipped before the spares are counted, so they
        // neither use one up nor get reported again.
        if (std::ranges::count(rescue.hurtList, id) > 0 || rescue.IsHurtTempActor(id, animal->Level, animal->Stars)) {
            continue;
        }
        if (spared > 0) {
            --spared;
        } else if (rescue.loadRefreshTime > Util::GetCurrentDateTime().Ticks()) {
            // Reached only once the spares are used up, and only while loadRefreshTime still lies
            // ahead; after that moment a fallen animal isn't reported.
            hurt.push_back(id);
        }
    }
    return hurt;
}

void ReportRescue(GameManager& battle)
{
    UIFactory::Instance().PushGamePanel(UIID_StageAccount);
    // Without a current event a default one is sent, so the request goes out in any case.
    const auto event = RescueModeManager::Instance().currentInfo.value_or(RescueEventInfo());
    NetManager::RequestRescueFightResult(
        event.posId, event.eventId, event.subId, battle.HasWon(), HurtActors(battle), 0);
}

}

void AddRescueModes(GameModes& all)
{
    // Victory and defeat share one report, because the request itself carries whether the battle
    // was won.
    all.Add({ .type = GameType::Stage_Rescue,
        .damageGrows = false,
        .perfectAim = true,
        .stageResult = true,
        .background = [] { return 1; },
        .onSetUp = TakeBuffs,
        .onFirstTurn = StartBuffs,
        .onNextTurn = StartTurn,
        .onFinish = CountRescue,
        .reportVictory = ReportRescue,
        .reportDefeat = ReportRescue });
}
