/*
 * Keeps the power gauges of both sides' beasts and reads beasts and their skills from the
 * formations and tables. Init takes the upper limits from the main beasts; after that game start,
 * turns, kills and deaths all change a gauge through SetPower, which caps it and tells listeners.
 * ResetPower starts the gauge over after a skill. The beasts in slots 2 and 3 act solely through
 * GetInactiveSkillValue.
 */
#include "battle/abilities/BeastBattleManager.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "features/BeastInfo.h"
#include "settings/BattleSettings.h"
#include "tables/collections/BeastTables.h"

namespace {

/// Whether it is on the left side; nothing when it is on neither.
std::optional<bool> SideOfFallen(const ATKAndDamage& atk)
{
    // Searches the part lists, so a fallen part must still be in its side's list when power is
    // handed out; otherwise nobody gains.
    for (const bool left : { true, false }) {
        const ATKList& parts = Battle().Parts(left);
        if (std::find(parts.begin(), parts.end(), &atk) != parts.end()) {
            return left;
        }
    }
    return std::nullopt;
}

/// The animals of balloons hang on no layer.
int GainAtLayer(const Ints& gains, const ATKAndDamage& atk, int otherwise)
{
    // Layer 2 reads the second entry. Layer 0 gives -1, which turns into a huge unsigned number,
    // fails the comparison and so yields the fallback.
    const auto place = static_cast<size_t>(atk._atkLayer - 1);
    return place < gains.size() ? gains[place] : otherwise;
}

}

BeastBattleManager::Skill::Skill(const DataBeastDetail& row)
{
    constexpr size_t kValues = 9;
    Floats values = row.skillParam.empty() ? Floats() : row.skillParam[0];
    // Pads short rows with 0 so that the reads below stay within bounds. A row of 2, 2, 1, 1 means
    // own side, lowest Hp, one target, any unit, and the rest 0.
    values.resize(kValues);
    onOwnSide = values[0] == 2;
    condition = static_cast<筛选条件>(ToInt(values[1]));
    count = ToInt(values[2]);
    unit = static_cast<单位类型>(ToInt(values[3]));
    type = ToInt(values[4]);
    extraBuff = ToInt(values[5]);
    turns = ToInt(values[6]);
    buffRate = values[7];
    repeats = values[8];
}

Maybe<const BeastInfo> BeastBattleManager::BeastAt(int slot, bool bLeft)
{
    const PlayerBattle& player = PlayerBattle::Instance();
    const Ptr<FormationData> formation = bLeft ? player.GetLeftFormationData() : player.GetRightFormationData();
    return formation ? formation->beastSkillDic.Get(slot).Get() : nullptr;
}

Maybe<const DataBeastDetail> BeastBattleManager::RowAt(int slot, bool bLeft)
{
    // Empty when the side has no formation or no beast in the slot, as well as when the table
    // lacks its type.
    const Maybe<const BeastInfo> beast = BeastAt(slot, bLeft);
    return beast ? TableBeastDetail::Instance().GetData(static_cast<uint32_t>(beast->typeId)) : nullptr;
}

void BeastBattleManager::Init()
{
    for (const bool left : { true, false }) {
        // The formations must be in place by now, since the limits are read once here. A side
        // without a main beast gets 0, and SetPower then lets it gather nothing.
        const Maybe<const DataBeastDetail> row = RowAt(kMainSlot, left);
        (left ? LeftMaxPower : RightMaxPower) = row ? row->powerNeed : 0;
    }
}

void BeastBattleManager::SetPower(bool bLeft, int power)
{
    (bLeft ? _leftPower : _rightPower) = std::min(power, bLeft ? LeftMaxPower : RightMaxPower);
    // Sent on every call, even if the gauge was full already: 95 plus 10 with a limit of 100
    // becomes 100, and the other 5 are lost.
    auto param = MakePtr<EventBeastPowerChanged>();
    param->bLeft = bLeft;
    Tell(EID_BeastPowerChanged, param);
}

float BeastBattleManager::GetInactiveSkillValue(被动技能 type, bool bLeft)
{
    float sum = 0;
    for (const int slot : { 2, 3 }) {
        const Maybe<const DataBeastDetail> row = RowAt(slot, bLeft);
        // The second parameter list names the passive by its first value; the first list belongs
        // to the active skill. A beast with another passive adds nothing.
        if (!row || row->skillParam.size() < 2 || row->skillParam[1].empty()
            || row->skillParam[1][0] != static_cast<float>(type)) {
            continue;
        }
        const auto star = static_cast<size_t>(BeastAt(slot, bLeft)->star);
        // The star is the index, so star 2 reads the third entry; a star past the end adds 0.
        sum += star < row->helpSkillParam.size() ? row->helpSkillParam[star] : 0;
    }
    return sum;
}

void BeastBattleManager::OnGameStart()
{
    // Listeners hear of the start before either gauge gets its opening power.
    Tell(EID_GameStart);
    for (const bool left : { true, false }) {
        const float granted = GameDefines::BeastInitPowerRate * static_cast<float>(left ? LeftMaxPower : RightMaxPower);
        // A treasure may have given it power before the first turn.
        SetPower(left, Power(left) + ToInt(granted) + ToInt(GetInactiveSkillValue(被动技能::初始能量, left)));
    }
    // The side that moves first gets its gain for the turn on top, after both have their opening
    // power.
    OnTurnStartAddPower();
}

void BeastBattleManager::OnTurnStartAddPower()
{
    const bool left = Battle().IsLeftToMove();
    SetPower(left, Power(left) + GameDefines::BeastAddPowerPerTurn);
}

void BeastBattleManager::OnKillAddPower(ATKAndDamage& atk)
{
    if (const std::optional<bool> left = SideOfFallen(atk)) {
        const int gain = GainAtLayer(GameDefines::BeastAddPowerPerKill, atk, GameDefines::BeastAddPowerPerKillBallon);
        // The side found is that of the victim, so the gain goes to the opposite one. A victim on
        // no listed layer brings the balloon value.
        SetPower(!*left, Power(!*left) + gain);
    }
}

void BeastBattleManager::OnDeathAddPower(ATKAndDamage& atk)
{
    if (const std::optional<bool> left = SideOfFallen(atk)) {
        // Here the victim's own side gains, and nothing for a part without a listed layer.
        SetPower(*left, Power(*left) + GainAtLayer(GameDefines::BeastAddPowerPerDeath, atk, 0));
    }
}

void BeastBattleManager::ResetPower(bool bLeft)
{
    // The refund replaces the old power instead of adding to it; without that passive the gauge
    // falls to 0.
    SetPower(bLeft, ToInt(GetInactiveSkillValue(被动技能::能量返还, bLeft)));
}
