/*
 * Works out how strong both sides are, and from the field and these powers two more figures: the
 * left side's advantage in a city war and the scale for damage numbers. Results are kept after the
 * first call, so whatever they draw on has to be ready by then, and later changes to it aren't
 * noticed. GVGBattle_X uses both powers, and the enemy's may in turn fall back on one's own.
 */
#include "battle/flow/GameManager.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "features/guild/GVGManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/battle/MatchingTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/StageTables.h"
#include "util/LogManager.h"
#include "util/room/UnitPower.h"

namespace {

/// How far two values are apart, 0 to 1; equal ones, and nothing at all, are not.
float Distance(float a, float b, float root)
{
    // For 30 and 10 with root 2 the difference is 20 of 40, so 0.5, and its square root gives
    // about 0.71; a larger root lifts small differences further. The range holds for values that
    // aren't negative and a positive root. The test for zero keeps both divisions defined.
    const float sum = a + b;
    return sum == 0 || root == 0 ? 0 : std::pow(std::abs(a - b) / sum, 1 / root);
}

float NaturalPower(ATKAndDamage& animal)
{
    const Maybe<const DataAnimals> row = TableAnimals::Instance().GetData(static_cast<uint32_t>(animal.GetObjRealID()));
    // An animal without a row is treated as quality 0, and a level without a row has no power.
    const int level = animal.Level + Util::GetQualityLevelAdd(row ? row->quality : 0);
    const Maybe<const DataAccordPower> power = TableAccordPower::Instance().GetData(static_cast<uint32_t>(level));
    return power ? power->value : 0;
}

float Sign(bool ahead) { return ahead ? 1.f : -1.f; }

}

int GameManager::MyPower()
{
    // Zero stands for "not found yet", so a power that really is 0 is looked up again on each
    // call.
    if (_myPower == 0) {
        // A city war without a team power falls through to the player's general power.
        const int team = GameConfige::_gameType == GameType::GVG ? GVGManager::Instance().gvgBattleInfo.myPower : 0;
        _myPower = team > 0                            ? team
            : GameConfige::_gameType == GameType::Rank ? PlayerUnits::Instance().PlayerHighestPower
                                                       : PlayerPower::Instance().GetPlayerPower();
    }
    return _myPower;
}

int GameManager::EnemyPower()
{
    if (_enemyPower == 0) {
        _enemyPower = FindEnemyPower();
    }
    return _enemyPower;
}

int GameManager::FindEnemyPower()
{
    const GameType mode = GameConfige::_gameType;
    if (mode == GameType::Rank) {
        return GameConfige::_isPlayWithAI ? GameConfige::RobotPower_Rank : GameConfige::enemy_highest_power;
    }
    if (mode == GameType::Stage_tree || mode == GameType::Stage_balloon) {
        const Maybe<const DataStage> stage
            = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
        return stage ? stage->need_power : 0;
    }
    // The enemy's formation is the one on the side where the local player isn't.
    const Ptr<FormationData>& formation
        = IsLocalLeft() ? PlayerBattle::Instance()._rightFormation : PlayerBattle::Instance()._leftFormation;
    if (!formation) {
        // With nothing known about the enemy, both sides count as equally strong.
        return MyPower();
    }
    // Only a real opponent's formation is rated as a player's. What remains takes its power from
    // the city war data or is rated as an AI.
    if (GameConfige::_isPVP() && !GameConfige::_isPlayWithAI) {
        return PlayerPower::Instance().GetRoleFormationPower(*formation, 1, false);
    }
    return mode == GameType::GVG ? GVGManager::Instance().gvgBattleInfo.enemyPower
                                 : PlayerPower::Instance().GetPVPAIPower(
                                       *formation, 1, GameConfige::AIAbilityDataID, GameConfige::AIAbilityRate);
}

/// The advantage of the left side in a city war, from -1 to 1.
float GameManager::GVGBattle_X()
{
    // A flag is needed here because 0 is a proper result, for two equal sides.
    if (_getGVGX) {
        return gxg_x_;
    }
    PlayerBattle& player = PlayerBattle::Instance();
    const auto own = static_cast<float>(MyPower());
    const auto others = static_cast<float>(EnemyPower());
    // The two bonuses are averaged: 0.2 and 0.4 give 0.3 and raise the power by a factor of 1.3.
    const float left = ((player._leftBattleAddHurt + player._leftBattleReduceHurt) * 0.5f + 1) * own;
    const float right = ((player._rightBattleAddHurt + player._rightBattleReduceHurt) * 0.5f + 1) * others;
    const float share = TableInhibitTable_Percent::Instance().GetValue(std::min(left, right));
    const float inhibit = Distance(player._leftInhibitValue, player._rightInhibitValue, GameDefines::GVG_Y);
    const float power = Distance(left, right, GameDefines::GVG_P);
    // The share weighs power against inhibition. With a share of 0.75, an inhibition distance of
    // 0.4 for the left and a power distance of 0.2 against it, the result is 0.25 * 0.4 - 0.75 *
    // 0.2 = -0.05. Equal inhibition gets a minus sign, but its distance is 0. The result stays
    // within -1 and 1 as long as the share lies between 0 and 1.
    gxg_x_ = Sign(player._leftInhibitValue > player._rightInhibitValue) * (1 - share) * inhibit
        + Sign(own > others) * share * power;
    _getGVGX = true;
    LogManager::Log("x:{0}", gxg_x_);
    return gxg_x_;
}

/// What the strongest animal on the field does by nature: numbers are sized by it.
float GameManager::DamageFontSizeCOE()
{
    if (_damageFontSizeCOE > 0) {
        return _damageFontSizeCOE;
    }
    const GameType mode = GameConfige::_gameType;
    // In these battles the right side is left out of the measure.
    const bool onlyOwn = mode == GameType::Stage_balloon || mode == GameType::Stage_Boss || mode == GameType::World_Boss
        || GameConfige::stageID == GameDefines::PeakFightStageId;
    // Starting at 1 keeps the scale from ever being 0 or negative. An empty field gives 1 too, and
    // that is then kept, so the animals must be in place before the first call.
    float strongest = 1;
    for (const bool left : { true, false }) {
        for (const Ref<Node>& node : left || !onlyOwn ? Animals(left) : NodeList()) {
            if (const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr) {
                strongest = std::max(strongest,
                    NaturalPower(*animal) * BattleStats::StarFactor(animal->Stars) + animal->Get动物攻击() / 1000);
            }
        }
    }
    _damageFontSizeCOE = strongest;
    return strongest;
}
