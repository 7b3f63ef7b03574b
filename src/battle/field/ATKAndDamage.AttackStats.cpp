/*
 * Works out the attack values and damage bonuses of one battle object. Most getters take the
 * amount that Find returns for an attribute under one of three sets of flags, and those that are
 * given an enemy return 0 unless it is of the matching kind. Get伤害加成 goes further: it adds bonuses
 * from pandas, running buffs and charge, and the source that Find reports decides which of them
 * count. The two getters at the end use Versus, which chooses between the AI's ability and the
 * numbers stored for each side.
 */
#include "battle/field/ATKAndDamage.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerBattle.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "tables/battle/WeaponTables.h"
#include "util/room/AttributeDefines.h"

using namespace AttributeDefines;
using namespace BattleStats;

namespace {

constexpr unsigned kAttack = GuildWarFixed | TowerCounts;
constexpr unsigned kElement = TowerCounts;
constexpr unsigned kBonus = PracticeCounts;

/// Pandas gain strength with each enemy animal that falls.
float PandaBonus(ATKAndDamage& atk)
{
    constexpr int kPanda = Animals::Type(Species::Panda);
    GameManager& battle = *GameManager::Instance();
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    const bool left = atk._IsLeft();
    float bonus = 0;
    for (const Ref<Node>& animal : battle.Animals(left)) {
        const Maybe<ATKAndDamage> panda = animal ? animal->Get<ATKAndDamage>() : nullptr;
        if (!panda || Animals::Of(panda->GetObjRealID()) != Species::Panda || atk.Stars < 1) {
            continue;
        }
        const float shared = abilities.GetAnimalAbilityValue(kPanda, atk.Stars, 2);
        const bool isItself = panda == Maybe<ATKAndDamage>(atk);
        // A panda always counts its own bonus in full; another animal needs a share above 0. Both
        // read the ability at the stars of atk, not at those of the panda found.
        if (shared > 0 || isItself) {
            const int alive = left ? battle.RightAliveAnimalCount : battle.LeftAliveAnimalCount;
            const int fallen = static_cast<int>(battle.Animals(!left).size()) - alive; // who got away is in no list
            const int most = ToInt(abilities.GetAnimalAbilityValue(kPanda, atk.Stars, 1));
            const int counted = std::clamp(fallen, 0, most);
            // With 0.1 per fallen enemy, a limit of 3 and 4 fallen, the panda itself gets 0.3 and
            // an animal with a share of 0.5 gets 0.15. The value is set, not added, so several
            // pandas do not stack.
            bonus = (isItself ? 1 : shared)
                * (abilities.GetAnimalAbilityValue(kPanda, atk.Stars, 0) * static_cast<float>(counted));
        }
    }
    return bonus;
}

/// What a demonised animal gains. The strength may have come from the other side: it is the level of the prop.
float DemonBonus(double level)
{
    const Maybe<const DataProps> prop = TableProps::Instance().GetData(static_cast<uint32_t>(PropType::魔化));
    // An empty list has to leave here, since last would become -1 and the clamp below needs a
    // valid range.
    if (!prop || prop->value.empty()) {
        return 0;
    }
    const int last = static_cast<int>(prop->value.size()) - 1;
    // The level is an index from 0, held within the list: with three entries, level 7 reads the
    // third. An entry of 15 gives 0.15.
    return prop->value[static_cast<size_t>(std::clamp(ToInt(level), 0, last))] * 0.01f;
}

float BuffBonus(const std::vector<ContinueDamageInfo>& infos)
{
    float bonus = 0;
    for (const ContinueDamageInfo& info : infos) {
        // These two carry the bonus itself in _damage, while the third kind carries a level to
        // look up. Entries add up.
        if (info._buffType == BuffType::蓄力 || info._buffType == BuffType::战魂) {
            bonus += static_cast<float>(info._damage);
        } else if (info._buffType == BuffType::魔化) {
            bonus += DemonBonus(info._damage);
        }
    }
    return bonus;
}

/// The damage that players add or take off against each other.
float Versus(ATKAndDamage& atk, int attribute, float left, float right)
{
    switch (GameConfige::_gameType) {
    case GameType::Rank:
    case GameType::Relex:
    case GameType::GuildBattle:
    case GameType::GVG:
        break;
    default:
        return 0;
    }
    // The AI's side has no stored player numbers to use here, so its ability, scaled by the rate,
    // replaces left and right.
    if (IsAISide(atk)) {
        return Ability(GameConfige::AIAbilityDataID, attribute) * GameConfige::AIAbilityRate;
    }
    return atk._IsLeft() ? left : right;
}

}

float ATKAndDamage::Get动物攻击() { return Find(*this, AnimalAtk, kAttack).amount; }
float ATKAndDamage::Get伤害穿透() { return Find(*this, HurtHit, kAttack).amount; }
float ATKAndDamage::Get火焰强化() { return Find(*this, FireStrong, kElement).amount; }
float ATKAndDamage::Get冰冻强化() { return Find(*this, IceStrong, kElement).amount; }
float ATKAndDamage::Get雷电强化() { return Find(*this, EleStrong, kElement).amount; }

float ATKAndDamage::Get伤害加成()
{
    if (!GameConfige::AddAbilityValueInBattle()) {
        return 0;
    }
    const float own = PandaBonus(*this) + BuffBonus(_continueDamageList);
    const Value found = Find(*this, HurtAdd, TowerCounts);
    // A boss gets its found amount alone, without own. A rescue uses the AI's ability instead of
    // the found amount and skips skill and charge.
    switch (found.source) {
    case Source::Boss:
        return found.amount;
    case Source::Rescue:
        return (own + Ability(GameConfige::AIAbilityDataID, HurtAdd)) * GameConfige::AIAbilityRate;
    case Source::AI:
    case Source::Equipment:
        break;
    default:
        return own + found.amount;
    }
    float skill = 0;
    for (const ContinueDamageInfo& info : _continueDamageList) {
        // The last matching entry wins; unlike the buffs in BuffBonus, these do not add up.
        skill = info._buffType == BuffType::伤害加成 ? static_cast<float>(info._damage) : skill;
    }
    const GameManager& battle = *GameManager::Instance();
    const std::vector<float>& charge = _IsLeft() ? battle.leftTianZhaoZhiLiArr : battle.rightTianZhaoZhiLiArr;
    // Needs both entries: 0.2 and 3 give 0.6, a shorter list gives 0.
    const float light = charge.size() > 1 ? charge[0] * charge[1] : 0;
    if (found.source == Source::AI) {
        // The rate scales the whole sum, buffs and charge included: 0.1 + 0.2 + 0.1 at a rate of
        // 0.5 gives 0.2. With equipment nothing is scaled.
        return (own + Ability(GameConfige::AIAbilityDataID, HurtAdd) + skill + light) * GameConfige::AIAbilityRate;
    }
    return own + found.amount + light + skill;
}

float ATKAndDamage::Get猎杀伤害加成(const ATKAndDamage& enemyATK)
{
    return enemyATK._objType == ObjType::Animal ? Find(*this, AttackAniATN, kBonus).amount : 0;
}

float ATKAndDamage::Get破棍伤害加成(const ATKAndDamage& enemyATK)
{
    // Knots count as sticks too, so the bonus against boards also applies to them.
    const bool isStick = enemyATK._objType == ObjType::Board || enemyATK._objType == ObjType::Knot;
    return isStick ? Find(*this, AttackBoardATN, kBonus).amount : 0;
}

float ATKAndDamage::Get割绳伤害加成(const ATKAndDamage& enemyATK)
{
    return enemyATK._objType == ObjType::Rope ? Find(*this, AttackRopeATN, kBonus).amount : 0;
}

float ATKAndDamage::Get所有伤害加成() { return Find(*this, AttackAllATN, kBonus).amount; }

float ATKAndDamage::Get竞技增伤()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    return Versus(*this, PVPHurtAdd, player._leftBattleAddHurt, player._rightBattleAddHurt);
}

float ATKAndDamage::Get竞技减伤()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    return Versus(*this, PVPHurtMinus, player._leftBattleReduceHurt, player._rightBattleReduceHurt);
}
