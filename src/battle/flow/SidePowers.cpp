/*
 * Turns the powers of the two sides into a factor for damage and a limit for an attacker's
 * strength. `Of` finds both powers and puts them in the order attacker, attacked; `Curve` and
 * `Cap` start from it. `Curve` bends the difference of the powers through an arctangent, so that a
 * huge lead can't grow the factor without bound. `Cap` compares a strength with the toughest
 * animal of the other side and lets what exceeds the limit count less and less.
 */
#include "battle/flow/SidePowers.h"

#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/battle/MatchingTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "util/LogManager.h"
#include "util/battle/BattleStart.h"
#include "util/battle/ReplayPower.h"
#include "util/room/UnitPower.h"

namespace {

int OpponentsPower(GameManager& battle)
{
    switch (GameConfige::_gameType) {
    case GameType::Stage_tree:
    case GameType::Stage_balloon:
    case GameType::Stage_Daily: {
        const int id = GameConfige::stageID;
        const Maybe<const DataStage> stage = TableStage::Instance().GetData(static_cast<uint32_t>(id));
        // A stage without a row counts as power 0.
        return stage ? ToInt(Util::GetPVEBumpsRatio(id) * static_cast<float>(stage->real_power)) : 0;
    }
    case GameType::Stage_Trial_Tower:
        return TrialTowerManager::Instance().GetEmemyPower(TrialTowerManager::Instance().CurrentBatttleID);
    case GameType::Stage_Rescue:
        return ToInt(BattleStats::RescueFactor() * static_cast<float>(battle.EnemyPower()));
    default:
        return battle.EnemyPower();
    }
}

/// What the strongest animal of a side can bear; below 0 there is none.
float Endurance(const ATKList& side)
{
    // Stays at -1 for a side without animals, which `Cap` takes as a sign not to limit anything.
    float most = -1;
    for (const Ref<ATKAndDamage>& atk : side) {
        if (atk && atk->Kind() == ObjType::Animal) {
            const float own
                = Util::GetObjLevelValue(atk->GetObjRealID(), atk->Level, true) * BattleStats::StarFactor(atk->Stars)
                + atk->Get动物体质() / 1000;
            // One is added to the life bonus, so an animal without any keeps its own value instead
            // of dropping to 0.
            most = std::max(most, own * (atk->Get动物生命() + 1));
        }
    }
    return most;
}

/// What is beyond the limit counts in slices, each worth half of the one before.
float Soften(float excess, float slice)
{
    constexpr int kSlices = 24; // more add nothing that a float can hold
    float softened = 0;
    float worth = 0.5f;
    // With an excess of 2.5 and slices of 1 the sum is 0.5 + 0.25 + 0.5 * 0.125 = 0.8125. However
    // large the excess, the result stays within one slice. A slice of 0 or less gives 0.
    for (int i = 0; i < kSlices && excess > 0 && slice > 0; ++i, worth /= 2) {
        softened += std::min(excess, slice) * worth;
        excess -= slice;
    }
    return softened;
}

}

SidePowers SidePowers::Of(bool attackerIsLeft)
{
    if (GameConfige::isReplay()) { // whoever watches has no part in it
        return { ReplayPower::Of(attackerIsLeft), ReplayPower::Of(!attackerIsLeft) };
    }
    GameManager& battle = *GameManager::Instance();
    const int own = battle.MyPower();
    const int others = OpponentsPower(battle);
    // `own` belongs to the local player, who may be on either side, so the two swap places when
    // the other side attacks.
    return attackerIsLeft == GameManager::IsLocalLeft() ? SidePowers { own, others } : SidePowers { others, own };
}

float SidePowers::Curve(bool attackerIsLeft)
{
    const GameType mode = GameConfige::_gameType;
    // These modes ignore power altogether and leave before any table is read.
    if (mode == GameType::P2VE || mode == GameType::Stage_Daily || mode == GameType::GVG) {
        return 1;
    }
    const SidePowers powers = Of(attackerIsLeft);
    // The row follows the attacker's power, so the same difference can weigh differently for
    // strong and weak attackers.
    const Maybe<const DataPowerEffect> row = TablePowerEffect::Instance().GetDataByPower(powers.attacker);
    float k = 0; // the difference that does half of it
    if (mode == GameType::Stage_tree || mode == GameType::Stage_balloon) {
        const Maybe<const DataStage> stage
            = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
        k = stage ? static_cast<float>(stage->value_k) : 0;
    } else if (row) {
        k = static_cast<float>(mode == GameType::Rank || mode == GameType::Arena ? row->value_k_rank
                : mode == GameType::Stage_Trial_Tower                            ? row->value_k_tower
                : mode == GameType::Stage_Rescue                                 ? row->value_k_rescue
                                                                                 : 0);
    }
    if (GameDefines::_isDebugBattleInfo) {
        LogManager::LogError("beAttackedPower: {0},attackerPower: {1}", powers.attacked, powers.attacker);
    }
    // A missing row, or a mode that has no column of its own, ends here with a neutral factor; it
    // also keeps the divisions below from dividing by 0.
    if (k <= 0) {
        return 1;
    }
    constexpr float kQuarter = kPi / 2;
    const float ahead = static_cast<float>(powers.attacker) - static_cast<float>(powers.attacked);
    // The powers are whole numbers, so this is any deficit. Behind by exactly k, atan(1) is half
    // of the quarter turn and the factor is 0.5; further behind it nears 0.
    if (ahead <= -1) {
        return 1 - std::atan(-ahead / k) / kQuarter;
    }
    float swing = 1;
    if (mode == GameType::Stage_tree) {
        const Maybe<const DataStage_tree> tree
            = TableStage_tree::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID));
        swing = std::max(1.f, tree ? tree->stage_hp_coe : 1);
        // A larger swing also stretches k, so the higher ceiling is reached more slowly. With a
        // coefficient of 3, k = 100 becomes 200.
        k = std::max(1.f, std::trunc(k * (swing + 1) * 0.5f));
    }
    // Equal powers give 1, and a lead of k gives 1.5 while the swing is 1. With a swing of 3 and k
    // = 200, a lead of 200 gives 0.5 * 3 + 1 = 2.5.
    return std::atan(ahead / k) / kQuarter * swing + 1;
}

float SidePowers::Cap(float strength, bool attackerIsLeft)
{
    const float others = Endurance(GameManager::Instance()->Parts(!attackerIsLeft));
    const Maybe<const DataPowerEffect> row = TablePowerEffect::Instance().GetDataByPower(Of(attackerIsLeft).attacker);
    if (others <= 0 || !row) {
        return strength; // nobody to compare with
    }
    const float limit = row->A + row->X;
    // With A = 1, X = 0.5 and others = 100 the limit is 1.5. A strength of 300 exceeds it by 1.5,
    // three slices that soften to 0.4375, so 193.75 counts.
    return strength < others * limit ? strength : others * (limit + Soften(strength / others - limit, row->X));
}
