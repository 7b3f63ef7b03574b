/*
 * Works out the factors and bonuses that shape a weapon's damage from mode, turn, side, props,
 * buffs and neighbours. Three methods gather them: Get伤害倍数 and Get伤害系数 multiply, so a part that
 * doesn't apply must return 1, while Get伤害增幅 adds shares to 1, so there it must return 0. The
 * gifts at the end depend on the weapon's table damage and share the Gift formula. Some parts ask
 * whose move it is and others which side the attacker belongs to. GetBossPercentageDamage also
 * records its target, so asking has an effect.
 */
#include "battle/weapons/Weapon.h"
#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/SidePowers.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/PropStrength.h"
#include "battle/props/TakenProps.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Layers.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/battle/MatchingTables.h"
#include "tables/battle/WeaponTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "util/GuildSkill.h"
#include "util/LogManager.h"
#include "util/room/UnitPower.h"

namespace {

bool IsMode(GameType mode) { return GameConfige::_gameType == mode; }
// Two turns, one for each side, make a round: turns 4 and 5 are both round 2.
int Round() { return Battle().Turns() / 2; }

bool Holds(const std::vector<int>& list, int value) { return std::find(list.begin(), list.end(), value) != list.end(); }

/// The first one of that kind.
std::optional<ContinueDamageInfo> RecordOf(Maybe<ATKAndDamage> atk, BuffType buff, bool active)
{
    // Without an owner or a match the result is empty. What is found is returned as a copy, so
    // later changes to the list don't touch it.
    if (atk) {
        for (const ContinueDamageInfo& info : atk->GetContinueDamageInfoList()) {
            if (info._buffType == buff && (!active || info._damageCounts > 0)) {
                return info;
            }
        }
    }
    return std::nullopt;
}

/// Grows from the first to the second number of `range` while a weapon's own attack goes from 10 to 100, times what the
/// animal is worth.
float Gift(float attack, const std::vector<float>& range, ATKAndDamage& animal)
{
    if (range.size() < 2) {
        return 0;
    }
    const int low = ToInt(range[0]);
    const int high = ToInt(range[1]);
    const float worth
        = Util::GetObjLevelValue(animal.GetObjRealID(), animal.Level, true) * BattleStats::StarFactor(animal.Stars)
        + animal.Get动物攻击() / 1000;
    // With a range of 10 to 28, an attack of 55 gives 45 * 18 / 90 + 10 = 19, and an animal worth
    // 2 makes it 38. Attacks beyond 10 and 100 count as those limits.
    const float gift
        = (std::clamp(attack, 10.f, 100.f) - 10) * static_cast<float>(high - low) / 90 + static_cast<float>(low);
    return static_cast<float>(ToInt(gift * worth));
}

float GiftOfNode(const Ref<Node>& node, float attack, const std::vector<float>& range)
{
    const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr;
    return animal ? Gift(attack, range, *animal) : 0;
}

}

// --- together

float Weapon::Get伤害倍数(ATKAndDamage& enemyATK)
{
    // A plain product, in which one factor of 0 would wipe out all the others.
    return base伤害倍数 * GetTurnsCOE() * GetNewbeeDamageCOE() * GetFairBattleCOE() * GetJuJiCOE() * GetSuoXiaoCOE()
        * GetBossStageTurnsCOE() * GetMiaoZhunCOE() * GetTowerSpecialCOE() * GetRescueHurtCOE() * GetRescueBuffCOE()
        * GetTowerReduceCOE(enemyATK);
}

float Weapon::Get伤害系数(ATKAndDamage&)
{
    // At most one of the last two factors differs from 1, since each asks for a game mode of its
    // own.
    return base伤害系数 * GetDamageCountCOE() * GetWorldBossTurnCOE() * Get2VEBossRate();
}

float Weapon::Get伤害增幅(ATKAndDamage&)
{
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    const float stars = attacker ? abilities.CheckLongMaoRate(*attacker) + abilities.CheckLongBaoBaoATNAdd(*attacker)
            + abilities.GetEShaGunAdd(*attacker)
                                 : 0;
    // A side's last animal on a samurai board has 1 + 1 + 0.25 = 2.25 before stars and treasure
    // are added.
    return GetRestAnimalCountsDamageCOE() + 1 + GetWuShiDaoCOE() + stars + GetTreasureSkillAddATN();
}

/// From 0, when the attacked side is far stronger, over 1 to 2 or more, when it is far weaker.
float Weapon::GetStagePowerCOE() { return SidePowers::Curve(IsAttackerLeft()); }

// --- one by one

float Weapon::GetAIDamageCOE() const
{
    const bool itsShot = Battle().IsLeftToMove() != GameConfige::_isPlayWithAIAtLeft;
    return GameConfige::_isPVP() && !GameConfige::isReplay() && GameConfige::_isPlayWithAI && itsShot
        ? GameConfige::AI_ATTACK_COE
        : 1;
}

float Weapon::GetXingXingDamageCOE()
{
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    // Each count of the buff adds a half, so three give 1.5.
    return attacker && Animals::Of(attacker->GetObjRealID()) == Species::Gorilla
        ? 0.5f * static_cast<float>(attacker->GetAnimalBuffCounts(BuffType::猩猩之力))
        : 0;
}

float Weapon::GetQiangHuaAddATN() const
{
    // The strength is looked up only for a prop that was eaten; 0 means none.
    return eat_qianghua > 0 ? PropStrength(PropType::强化, eat_qianghua).value : 0;
}
float Weapon::GetBianDaPropAddATN() const
{
    return eat_bianda > 0 ? PropStrength(PropType::变大, eat_bianda).value : 0;
}

float Weapon::GetTurnsCOE() const
{
    switch (GameConfige::_gameType) {
    case GameType::Stage_tree:
    case GameType::Stage_Boss:
    case GameType::Stage_Trial_Tower:
    case GameType::Stage_Rescue:
    case GameType::P2VE:
    case GameType::World_Boss:
    case GameType::Stage_Daily:
        return 1;
    default:
        // In the remaining modes this is one jump and no slope: it sets in when the turn count
        // reaches AddDamageTurns and then stays.
        return Battle().Turns() >= GameDefines::AddDamageTurns ? GameDefines::AddDamageCOE : 1;
    }
}

/// A newcomer's first battle, and the last lesson, don't go on forever.
float Weapon::GetNewbeeDamageCOE() const
{
    constexpr int kFrom = 5;
    constexpr int kEnd = 20;
    const int turns = Battle().Turns();
    // Only the left side gains from this, and not before turn 5.
    if (turns < kFrom || !Battle().IsLeftToMove()) {
        return 1;
    }
    // Turn 5 still gives 1, turn 6 gives 1.25 and turn 12 gives 2.
    const float grown = static_cast<float>(Round() - 2) * 0.25f + 1;
    if (GameConfige::_isPVP()) {
        // A replay is left out, because the player's own number of battles says nothing about a
        // recorded one.
        const bool first = !GameConfige::isReplay() && PlayerScores::Instance().SumBattleTimesFromBeginning() == 0;
        // A first battle leaps from 2.75 in turn 19 to 10 in turn 20.
        return !first ? 1 : turns >= kEnd ? 10 : grown;
    }
    return GameConfige::stageID == GameDefines::_newbeeStageStartID + 3 ? grown : 1;
}

float Weapon::GetFairBattleCOE() const { return IsMode(GameType::FairBattle) ? 0.7905138f : 1; }

float Weapon::GetJuJiCOE() const
{
    TakenProps& props = Battle().Taken();
    const bool left = Battle().IsLeftToMove();
    const bool counts = (GameConfige::_isPVP() && !GameConfige::HasSpecialType(SpecialGameType::狙击))
        || IsMode(GameType::Stage_Rescue);
    // Needs a versus battle without the special sniper rule, or a rescue stage, and in both a shot
    // left for the side that moves.
    if (!counts || props.JuJiTimes(left) < 1) {
        return 1;
    }
    return PropStrength(PropType::狙击, props.JuJiLevel(left)).value * 0.01f + 1;
}

float Weapon::GetSuoXiaoCOE()
{
    const auto small = RecordOf(Attacker(), BuffType::缩小, true);
    // The buff's _damage field holds the prop's level here, not an amount of damage. A strength of
    // 20 leaves 0.8.
    return small ? 1 - PropStrength(PropType::缩小, ToInt(small->_damage)).value * 0.01f : 1;
}

float Weapon::GetBossStageTurnsCOE() const
{
    if (!IsMode(GameType::Stage_Boss)) {
        return 1;
    }
    // On the boss's move the factor grows by 0.1 a turn, from 0.2 in turn 1 to 1 in turn 9. The
    // guild's reduction is subtracted from that and not multiplied.
    return Battle().IsLeftToMove() ? 1 + Util::GetGuildSkillAttribute(Util::GuildBossHurtAdd)
                                   : static_cast<float>(Battle().Turns() + 1) * 0.2f * 0.5f
            - Util::GetGuildSkillAttribute(Util::GuildBossHurtReduce);
}

float Weapon::GetMiaoZhunCOE() const
{
    constexpr float kTurns = 6;
    const bool left = Battle().IsLeftToMove();
    const Dict<std::string, float>& params = Battle().Taken().PropParamDic;
    const float counter
        = params.Get(left ? PropParamString::_miaozhunLeftCounter : PropParamString::_miaozhunRightCounter);
    const float level = params.Get(left ? PropParamString::_miaozhunLeftLevel : PropParamString::_miaozhunRightLevel);
    // Both ends are excluded, so whole counters from 1 to 5 count. A strength of 30 then gives
    // 1.3.
    return counter > 0 && counter < kTurns ? PropStrength(PropType::瞄准, ToInt(level)).value * 0.01f + 1 : 1;
}

float Weapon::GetTowerSpecialCOE() const
{
    const bool grows = !Battle().IsLeftToMove() && IsMode(GameType::Stage_Trial_Tower)
        && GameConfige::battleSpecialType == BattleSpecialType::每回合敌人伤害增加;
    // The parameter is a percentage for each round: 10 in round 3 gives 1.3. In round 0 nothing is
    // added yet.
    return grows ? 1 + GameConfige::battleSpecialParam / 100 * static_cast<float>(Round()) : 1;
}

float Weapon::GetRescueHurtCOE()
{
    constexpr int kHealthy = 107;
    const RescueModeManager& rescue = RescueModeManager::Instance();
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    const bool hurt = attacker && Battle().IsLeftToMove() && IsMode(GameType::Stage_Rescue)
        && Holds(rescue.hurtList, attacker->GetObjRealID());
    // An animal on the hurt list does half damage, unless the healthy buff is held, which cancels
    // this for the whole team.
    return hurt && !Holds(rescue.buffList, kHealthy) ? 0.5f : 1;
}

float Weapon::GetRescueBuffCOE()
{
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    // Without an attacker the factor is still asked for, with 0 as the animal.
    return Battle().IsLeftToMove() && IsMode(GameType::Stage_Rescue)
        ? RescueModeManager::Instance().AnimalFactor(attacker ? attacker->GetObjRealID() : 0)
        : 1;
}

float Weapon::GetTowerReduceCOE(const ATKAndDamage& enemyATK) const
{
    if (!Battle().IsLeftToMove() || !IsMode(GameType::Stage_Trial_Tower)) {
        return 1;
    }
    const ObjType kind = enemyATK.Kind();
    const BattleSpecialType rule = GameConfige::battleSpecialType;
    // The tower's rule has to fit the kind of target. The one for boards covers knots as well.
    const bool spared = (rule == BattleSpecialType::敌人棍子减伤 && (kind == ObjType::Board || kind == ObjType::Knot))
        || (rule == BattleSpecialType::敌人动物减伤 && kind == ObjType::Animal)
        || (rule == BattleSpecialType::敌人绳子减伤 && kind == ObjType::Rope);
    const Maybe<const DataTrial> floor = spared
        ? TableTrial::Instance().GetData(static_cast<uint32_t>(TrialTowerManager::Instance().CurrentBatttleID))
        : nullptr;
    // The second number of the rules is a percentage, so 30 lets 0.7 of the damage through. A
    // missing row or a shorter list changes nothing.
    return floor && floor->special_rules.size() > 1 ? 1 - floor->special_rules[1] * 0.01f : 1;
}

/// It gets weaker with each thing that it hits.
float Weapon::GetDamageCountCOE()
{
    const Maybe<const DataWeapons> row = weaponData();
    if (!row || row->is_decay < 1 || _damageList.empty()) {
        return 1;
    }
    // The list is empty at the first hit, which counts in full. The second has 0.6, and the third
    // and all later ones 0.36, which is 0.6 squared.
    return _damageList.size() == 1 ? 0.6f : 0.36f;
}

float Weapon::GetWorldBossTurnCOE()
{
    const std::vector<float>& rates = GameDefines::WorldBossTurnAttackRate;
    // An empty table has to be caught here, since size() - 1 would wrap around below.
    if (!IsMode(GameType::World_Boss) || IsAttackerLeft() || rates.empty()) {
        return 1;
    }
    // Rounds past the end of the table keep its last rate: with four rates, turn 11 is round 5 and
    // takes index 3.
    return rates[std::min(static_cast<size_t>(Round()), rates.size() - 1)];
}

float Weapon::Get2VEBossRate() const
{
    const Maybe<const Data2VEBattleStage> stage
        = IsMode(GameType::P2VE) ? P2VEBattleManager::Instance().BattleStageData() : nullptr;
    return stage ? stage->timeRate : 1;
}

/// The last animals of a side fight harder.
float Weapon::GetRestAnimalCountsDamageCOE() const
{
    const GameManager& battle = Battle();
    const bool left = IsAttackerLeft();
    int rest = left ? battle.LeftAliveAnimalCount : battle.RightAliveAnimalCount;
    // In tree stages _stageInitDeathAnimal is added on the right: with one alive and 2 of those
    // the count is 3, and there is no bonus.
    rest += !left && IsMode(GameType::Stage_tree) ? battle._stageInitDeathAnimal : 0;
    return rest == 1 ? 1 : rest == 2 ? 0.5f : 0;
}

float Weapon::GetWuShiDaoCOE()
{
    constexpr int kSamurai = 11;
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    const Maybe<Node> board = attacker && attacker->_hangTrans ? attacker->_hangTrans->Parent() : nullptr;
    const Maybe<ObjIndex> index = board ? board->Get<ObjIndex>() : nullptr;
    const int alive = IsAttackerLeft() ? Battle().LeftAliveAnimalCount : Battle().RightAliveAnimalCount;
    // The remainder makes a type that lies kHeroOffset higher count as the same board.
    return index && index->typeID % kHeroOffset == kSamurai && alive == 1 ? 0.25f : 0;
}

float Weapon::GetTreasureSkillAddATN()
{
    float bonus = 0;
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    for (const ContinueDamageInfo& info :
        attacker ? attacker->GetContinueDamageInfoList() : std::vector<ContinueDamageInfo>()) {
        if (info._buffType == BuffType::攻击加成 && info._damageCounts > 0) {
            // Active records replace each other and don't add up, so the last one in the list
            // decides.
            bonus = static_cast<float>(info._damage);
        }
    }
    return bonus;
}

/// Once a turn for each target.
float Weapon::GetBossPercentageDamage(ATKAndDamage& enemy) const
{
    // A reference to the battle's own list, so that the entry made below is still there at the
    // next hit.
    NodeList& hit = Battle().GuildBoss().GuildBossAttackList;
    const bool counts = IsMode(GameType::Stage_Boss) && !Battle().IsLeftToMove()
        && enemy.GetNode().Layer() != Layers::Number("Right")
        && std::find(hit.begin(), hit.end(), &enemy.GetNode()) == hit.end();
    if (!counts) {
        return 0;
    }
    hit.push_back(enemy.GetNode());
    // A share of the initial hit points, however many are left: with 500 at the start it is 100.
    return 0.2f * enemy.InitialHp;
}

// --- what others give it

/// From the animal that gave the shooter its buff.
float Weapon::GiftOf(BuffType buff, float 表内伤害, const std::vector<float>& range)
{
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    const auto record
        = attacker && attacker->GetAnimalBuffCounts(buff) > 0 ? RecordOf(attacker, buff, false) : std::nullopt;
    // Gift would raise a weaker attack to 10 and still give the lowest amount, so attacks below 10
    // are turned away here.
    if (!record || 表内伤害 < 10) {
        return 0;
    }
    const int giver = record->_tFromAniPosID;
    Ref<Node> found;
    for (const Ref<Node>& node : Battle().Animals(IsAttackerLeft())) {
        const Maybe<ObjIndex> index = node ? node->Get<ObjIndex>() : nullptr;
        // The giver is known by its place in the formation. If no animal has that place, found
        // stays empty and the gift is 0.
        found = index && index->posID == giver ? node : found;
    }
    return GiftOfNode(found, 表内伤害, range);
}

float Weapon::GetMianYangAddATN(float 表内伤害)
{
    return GiftOf(BuffType::绵羊之力, 表内伤害, GameDefines::MianYangArr);
}

float Weapon::GetShanYangAddATN(float 表内伤害)
{
    return GiftOf(BuffType::山羊之力, 表内伤害, GameDefines::ShanYangArr);
}

/// Fallen rabbits help their side.
float Weapon::GetTuZiAddATN(float 表内伤害)
{
    float sum = 0;
    // A weapon below 10 gets an empty list to go through, and so a sum of 0.
    for (const Ref<Node>& node : 表内伤害 < 10 ? NodeList() : Battle().Animals(IsAttackerLeft())) {
        const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr;
        if (animal && animal->Hp <= 0 && Animals::Of(animal->GetObjTypeID(true)) == Species::Rabbit) {
            // Each fallen rabbit gives by its own level and stars: gifts of 12 and 15 make 27.
            sum += Gift(表内伤害, GameDefines::TuZiArr, *animal);
        }
    }
    return sum;
}

float Weapon::CheckHuDunDecrease(float 表内伤害) const
{
    // Negative, so that it lowers the damage when it is added like the other gifts.
    return -GiftOfNode(HuDunAttacker, 表内伤害, GameDefines::ChaiQuanArr);
}

float Weapon::CheckWuGuiATN(float 表内伤害) const
{
    // Reckoned from the animal in WuGuiFanTanFrom and not from the shooter. Without one it is 0.
    return GiftOfNode(WuGuiFanTanFrom, 表内伤害, GameDefines::WuGuiArr);
}
