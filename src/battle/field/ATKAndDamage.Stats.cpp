/*
 * Computes a part's hit points, defences and resistances from table rows, attributes and active
 * buffs. Most getters are a single BattleStats::Find with an attribute and a set of flags, and the
 * source of the found value decides whether treasure bonuses apply. CheckHp joins the base, mode,
 * star, level, endurance and life values into one figure, which Init stores. The rest sums up
 * damage reduction and gives the world boss factors.
 */
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "battle/props/TakenProps.h"
#include "engine/object/Layers.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "util/room/AttributeDefines.h"
#include "util/room/UnitPower.h"

using namespace AttributeDefines;
using namespace BattleStats;

namespace {

// Flags for Find, one set for each family of attributes. Defence takes all that endurance does and
// adds RescueScales.
constexpr unsigned kEndurance = GuildWarFixed | TowerCounts;
constexpr unsigned kDefence = kEndurance | RescueScales;
constexpr unsigned kLife = PracticeCounts;
constexpr unsigned kResistance = TowerCounts;

/// The share that a treasure skill adds: only the last one counts.
float LastBonus(const std::vector<ContinueDamageInfo>& infos, BuffType type)
{
    float bonus = 0;
    for (const ContinueDamageInfo& info : infos) {
        // A later record replaces the earlier one instead of adding to it: 0.3 followed by 0.1
        // gives 0.1. Without a record the bonus is 0.
        bonus = info._buffType == type ? static_cast<float>(info._damage) : bonus;
    }
    return bonus;
}

/// The life bonus counts where units fight with what they own.
float OwnLife(ATKAndDamage& atk, int attribute)
{
    const Value life = Find(atk, attribute, kLife);
    // Only values from AI or equipment are raised: an amount of 0.5 with a bonus of 0.2 becomes
    // 0.6, while one from another source stays 0.5.
    const bool own = life.source == Source::AI || life.source == Source::Equipment;
    return own ? life.amount * (1 + LastBonus(atk.GetContinueDamageInfoList(), BuffType::生命加成)) : life.amount;
}

// The side is read from the node's layer, so a part on some other layer, such as Death, belongs to
// neither side here.
bool IsOn(const ATKAndDamage& atk, std::string_view layer) { return atk.GetNode().Layer() == Layers::Number(layer); }

/// Hit points that the mode gives its objects.
float ModeFactor(const ATKAndDamage& atk)
{
    if (GameConfige::_gameType == GameType::Stage_tree) {
        const Maybe<const DataStage_tree> stage
            = TableStage_tree::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID));
        // The two sides have separate factors. A missing row or another layer gives 1, which
        // leaves the hit points unchanged.
        return !stage ? 1 : IsOn(atk, "Right") ? stage->stage_hp_coe : IsOn(atk, "Left") ? stage->player_hp_coe : 1;
    }
    if (GameConfige::_gameType == GameType::Stage_Trial_Tower && IsOn(atk, "Right")) {
        const Maybe<const DataTrial> trial
            = TableTrial::Instance().GetData(static_cast<uint32_t>(TrialTowerManager::Instance().CurrentBatttleID));
        // Takes two lookups: the current battle leads to the trial row, whose monster_ID is the
        // key of the stage row with the factor.
        const Maybe<const DataStage_tree> stage
            = trial ? TableStage_tree::Instance().GetData(static_cast<uint32_t>(trial->monster_ID)) : nullptr;
        return stage ? stage->stage_hp_coe : 1;
    }
    if (GameConfige::_isPVP() && GameConfige::_isPlayWithAI && GameConfige::_gameType != GameType::GuildBattle) {
        return IsOn(atk, GameConfige::_isPlayWithAIAtLeft ? "Left" : "Right") ? 1 : GameConfige::AI_ATTACK_COE;
    }
    return 1;
}

}

float ATKAndDamage::CheckHp()
{
    // In these modes the right side's Hp is set beforehand and must pass through untouched.
    const bool keepsItsOwn
        = GameConfige::_gameType == GameType::Stage_balloon || GameConfige::_gameType == GameType::Stage_Daily;
    if (keepsItsOwn && IsOn(*this, "Right")) {
        return Hp;
    }
    const ObjType kind = Kind();
    const int id = GetObjRealID();
    const Maybe<const DataBoards> board = TableBoards::Instance().GetData(static_cast<uint32_t>(GetObjTypeID(true)));
    float base = 0;
    float endurance = 0;
    float life = 0;
    int level = Level;
    switch (kind) {
    case ObjType::Animal: {
        level = Animals::Of(id) == Species::Rabbit ? 1 : Level; // weak, whatever its level
        // An animal's base is the Hp it already holds, so running this again on the result would
        // scale it twice. Wooden parts start from their table row and don't have this limit.
        base = Hp;
        endurance = Get动物体质();
        life = Get动物生命();
        break;
    }
    case ObjType::Board:
    case ObjType::Knot:
        // Without a row the base is 0, and so is the result.
        base = !board ? 0 : kind == ObjType::Board ? board->board_base_hp : board->knot_base_hp;
        endurance = Get棍子耐力();
        life = Get棍子生命();
        break;
    case ObjType::Rope:
        base = board ? board->rope_base_hp : 0;
        endurance = Get绳子耐力();
        life = Get绳子生命();
        break;
    case ObjType::Null:
        return 0;
    }
    const float levelValue = Util::GetObjLevelValue(id, level, kind == ObjType::Animal);
    // Endurance counts in thousandths and is added to the star and level term before life
    // multiplies the sum. Base 100, mode 1, star 1, level 1.2, endurance 300 and life 0.1 give 100
    // * (1.2 + 0.3) * 1.1 = 165.
    return base * ModeFactor(*this) * (StarFactor(Stars) * levelValue + endurance / 1000) * (life + 1);
}

float ATKAndDamage::Get动物体质() { return Find(*this, AnimalBody, kEndurance).amount; }
float ATKAndDamage::Get棍子耐力() { return Find(*this, StickSta, kEndurance).amount; }
float ATKAndDamage::Get绳子耐力() { return Find(*this, RopeSta, kEndurance).amount; }
float ATKAndDamage::Get动物防御() { return Find(*this, AnimalDef, kDefence).amount; }
float ATKAndDamage::Get棍子防御() { return Find(*this, StickDef, kDefence).amount; }
float ATKAndDamage::Get绳子防御() { return Find(*this, RopeDef, kDefence).amount; }
float ATKAndDamage::Get动物生命() { return OwnLife(*this, ActorHP); }
float ATKAndDamage::Get棍子生命() { return OwnLife(*this, BoardHP); }
float ATKAndDamage::Get绳子生命() { return OwnLife(*this, RopeHP); }
float ATKAndDamage::Get冰冻抗性() { return Find(*this, IceDef, kResistance).amount; }
float ATKAndDamage::Get魔法防御() { return Find(*this, MagicDef, kResistance).amount; }
// The fire stick's share comes on top of the attribute, even if Find yields 0.
float ATKAndDamage::Get火焰抗性() { return Check火焰棍() + Find(*this, FireDef, kResistance).amount; }
float ATKAndDamage::Get雷电抗性()
{
    return UpStarAbilityManager::Instance().CheckMianYangDecreaseDamage(*this)
        + Find(*this, EleDef, kResistance).amount;
}

float ATKAndDamage::Get伤害减免()
{
    const GameManager& battle = *GameManager::Instance();
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    float base = battle.Taken().InvisibleDamageRate(_IsLeft())
        + (abilities.Check钢甲棍DecreaseDamage(*this) + abilities.CheckXiongMaoDecreaseDamage(*this)
            + abilities.CheckShanYangDecreaseDamage(*this));
    float exposed = 0; // by the other side's treasures
    // 战魂 and 迷幻 count for as long as they are listed, 受伤加成 only while it has counts left.
    for (const ContinueDamageInfo& info : _continueDamageList) {
        const float strength = static_cast<float>(info._damage);
        if (info._buffType == BuffType::战魂) {
            base += strength;
        } else if (info._buffType == BuffType::迷幻) {
            base -= strength;
        } else if (info._buffType == BuffType::受伤加成 && info._damageCounts > 0) {
            exposed += strength;
        }
    }
    const Value reduction = Find(*this, HurtMinus, kResistance);
    // With no attribute found, the result is the abilities and buffs alone; the exposure and the
    // treasure bonus enter only below.
    if (reduction.source == Source::None) {
        return base;
    }
    const bool own = reduction.source == Source::Equipment;
    // An equipment value of 0.2 with base 0.1, exposure 0.05 and bonus 0.1 gives 0.35. Nothing
    // clamps the result, so it can fall below 0.
    return reduction.amount + base - exposed + (own ? LastBonus(_continueDamageList, BuffType::伤害减免加成) : 0);
}

float ATKAndDamage::Check火焰棍()
{
    constexpr int kFireStick = 10012;
    // Reads _objType, so the answer depends on Init or CopyATK having set it.
    const bool isStick = _objType == ObjType::Rope || _objType == ObjType::Board || _objType == ObjType::Knot;
    return isStick && GetObjTypeID(true) == kFireStick ? 500
                                                       : UpStarAbilityManager::Instance().Check火焰棍UpStar(*this);
}

float ATKAndDamage::GetWorldBossTypeCOE()
{
    const Maybe<const DataWorldBossStage> stage = WorldBossBattleManager::Instance().stageData;
    // Both entries of skillValue_3 are read below, so a shorter list counts as no bonus.
    if (GameConfige::_gameType != GameType::World_Boss || !stage || stage->skillValue_3.size() < 2) {
        return 1;
    }
    const int kind = ToInt(stage->skillValue_3[0]);
    // The first entry picks the kind, with 0 for all kinds, and the second is the added share: 0
    // and 0.5 give every part 1.5.
    return kind == 0 || kind == static_cast<int>(_objType) ? 1 + stage->skillValue_3[1] : 1;
}

float ATKAndDamage::GetWorldBossLastMVPCOE() { return 1 + Util::GetFloatByHurt(); }
