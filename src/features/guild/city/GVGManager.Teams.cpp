/*
 * Handles the player's own teams in the city war: which are unlocked, where they stand, what they
 * have earned and how their formations reach the server. Many answers come from walking
 * myTeamInfoDic, and UsableTeam filters out teams whose slot still needs more battles. Earnings
 * combine the time held, the city's table rows and the guild's hold on the district. The formation
 * helpers at the end supply morale and damage bonuses, and make independent copies of team
 * records.
 */
#include "features/guild/GVGManager.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "features/collections/BeastManager.h"
#include "features/guild/city/CityWarCodes.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildWarRequests.h"
#include "settings/BattleSettings.h"
#include "settings/ModeSettings.h"
#include "tables/battle/MatchingTables.h"
#include "tables/guild/CityWarTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/StageTables.h"
#include "util/Time.h"
#include "util/Witness.h"
#include "util/room/AttributeDefines.h"
#include "util/room/FormationJson.h"
#include "util/room/FormationRules.h"
#include "util/room/UnitPower.h"
#include "util/text/FixedText.h"

namespace {

// A city without a level earns only if it is a safe area; ids without a table row count as level 0
// too.
bool EarnsIn(int cityId) { return GVGManager::CityLevel(cityId) > 0 || GVGManager::IsSafeArea(cityId); }

bool IsStrongerUnit(const NewUnitData& a, const NewUnitData& b, bool isActor)
{
    const auto bonuses = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return Util::GetObjPower_Int(a, isActor, false, *bonuses) > Util::GetObjPower_Int(b, isActor, false, *bonuses);
}

}

int GVGManager::BattlesToUnlock(int teamId)
{
    const Ints& battles = GameDefines::GVGUnlockParam;
    // An id outside the table asks for the largest int, which keeps that team locked.
    return teamId >= 1 && teamId <= std::ssize(battles) ? battles[teamId - 1] : std::numeric_limits<int>::max();
}

Ptr<GVGMineInfo> GVGManager::UsableTeam(int teamId) const
{
    return totalBattleCount >= BattlesToUnlock(teamId) ? myTeamInfoDic.Get(teamId) : nullptr;
}

std::vector<Ptr<GVGMineInfo>> GVGManager::UsableTeams() const
{
    std::vector<Ptr<GVGMineInfo>> teams;
    for (const auto& [id, team] : myTeamInfoDic) {
        if (UsableTeam(id)) {
            teams.push_back(team);
        }
    }
    return teams;
}

Ptr<GVGMineInfo> GVGManager::GetMyTeamMineInfo(int cityId, int mineId) const
{
    return myTeamInfoDic.Get(GetMyTeamIdByMineId(cityId, mineId));
}

int GVGManager::GetMyTeamIdByMineId(int cityId, int mineId) const
{
    for (const auto& [id, team] : myTeamInfoDic) {
        if (team->cityId == cityId && team->posId == mineId) {
            return id;
        }
    }
    // Unlockable ids start at 1, so 0 stands for no team here.
    return 0;
}

int GVGManager::RankOf(int cityId, int mineId)
{
    // Below level 1 the territory is ignored and the whole city shares the rank of mine 0.
    return TableGVGMine::Instance().GetGVGRank(cityId, CityLevel(cityId) >= 1 ? mineId : 0);
}

bool GVGManager::RisesTo(const GVGMineInfo& team, int cityId, int mineId)
{
    // The smaller number is the higher rank.
    return RankOf(cityId, mineId) < RankOf(team.cityId, team.posId);
}

double GVGManager::GetHangUpHours(DateTime startTime, DateTime changeTime)
{
    return CityWarClock::EarningHours(startTime, changeTime, Util::GetCurrentDateTime());
}

int GVGManager::HeldSeconds(const GVGMineInfo& team)
{
    constexpr double kLongest = 1e8; // so that those of all teams can be added
    // A start that lies ahead counts as 0.
    return ToInt(std::clamp((Util::GetCurrentDateTime() - team.startTime).TotalSeconds(), 0.0, kLongest));
}

GVGManager::Takings GVGManager::GetHangUpAwardArr(const GVGMineInfo& mineInfo) const
{
    // Before the minimum time nothing is due, not even sumGold and sumScore from earlier rates.
    if (HeldSeconds(mineInfo) < GameDefines::GVGLimitSecond) {
        return {};
    }
    Takings takings { mineInfo.sumGold, mineInfo.sumScore };
    if (const auto city = CityRow(mineInfo.cityId)) {
        const TableGVGMine& mines = TableGVGMine::Instance();
        const auto district = mines.GetDicByCityId(mineInfo.cityId).Get(CityWarCodes::DistrictOf(mineInfo.posId));
        // The bonus depends on my guild's territories in the same district of eight: mines 1 to 8
        // are district 1, and mine 9 starts district 2.
        const double bonus = 1.0 + GuildBonus(GetSameGuildMemberCount(mineInfo.cityId, MyGuild::Id(), district));
        const double ratio = mines.GetMineRatio(mineInfo.cityId, mineInfo.posId);
        const double hours = GetHangUpHours(mineInfo.startTime, mineInfo.changeTime);
        // With 5 hours, a base of 100, a ratio of 2 and a bonus of 1.5 this adds 1500. Gold and
        // score are turned into whole numbers separately.
        takings.gold += ToInt(bonus * (hours * city->baseGold * ratio));
        takings.score += ToInt(bonus * (hours * city->baseScore * ratio));
    }
    return takings;
}

GVGManager::Takings GVGManager::GetMyTeamHoldAward() const
{
    Takings sum;
    for (const auto& [id, team] : myTeamInfoDic) {
        const Takings takings = GetHangUpAwardArr(*team);
        sum.gold += takings.gold;
        sum.score += takings.score;
    }
    return sum;
}

bool GVGManager::CanShowTeamRedPoint() const
{
    size_t placed = 0;
    for (const auto& [id, team] : myTeamInfoDic) {
        placed += team->formation->actorsDic.Size();
    }
    for (int id = 2; id <= std::ssize(GameDefines::GVGUnlockParam); ++id) {
        if (!myTeamInfoDic.Contains(id) && totalBattleCount >= BattlesToUnlock(id)) {
            // The first missing but unlocked slot settles the answer, since the number of spare
            // units is the same for any later slot. Slot 1 is not looked at.
            return PlayerUnits::Instance()._newActorDic.Size() > placed;
        }
    }
    return false;
}

bool GVGManager::BHaveFullTeam() const
{
    return Witness::Any(UsableTeams(), [](const auto& team) {
        return EarnsIn(team->cityId) && HeldSeconds(*team) >= GameDefines::GVGMaxHangUpSecond;
    });
}

bool GVGManager::BMyTeamOnSafeOrBegin() const
{
    return Witness::Any(UsableTeams(), [](const auto& team) { return CityLevel(team->cityId) < 1; });
}

int GVGManager::GetHangupTeamTime() const
{
    int seconds = 0;
    for (const auto& team : UsableTeams()) {
        seconds += EarnsIn(team->cityId) ? HeldSeconds(*team) : 0;
    }
    return seconds;
}

int GVGManager::GetFormationPower(FormationData& formation)
{
    PlayerPower::LendBonuses(formation);
    return PlayerPower::Instance().GetRoleFormationPower(formation, PlayerLevel::Instance().Level, false);
}

bool GVGManager::SortActorByPower(const Ptr<NewUnitData>& a, const Ptr<NewUnitData>& b)
{
    return IsStrongerUnit(*a, *b, true);
}

bool GVGManager::SortBoardByPower(const Ptr<NewUnitData>& a, const Ptr<NewUnitData>& b)
{
    return IsStrongerUnit(*a, *b, false);
}

bool GVGManager::BringTeamsUpToDate() const
{
    bool changed = false;
    for (const auto& [id, team] : myTeamInfoDic) {
        // The right side of |= runs each time, so a change in one team doesn't keep the later ones
        // from being updated.
        changed |= Util::BringUpToDate(*team->formation);
    }
    return changed;
}

void GVGManager::CheckAndSendNewFormation()
{
    // The result is not needed: the teams are sent whether they changed or not.
    BringTeamsUpToDate();
    Dict<int, Ptr<FormationData>> teams;
    for (const auto& [id, team] : myTeamInfoDic) {
        teams.Set(id, team->formation);
    }
    SendTeams(CityWarCodes::kSetTeams, teams, true);
}

void GVGManager::SendTeams(int type, const Dict<int, Ptr<FormationData>>& teams, bool quietly)
{
    if (teams.Empty()) {
        return;
    }
    // The three lists run in step: teams 1 and 3 give the ids 1&3, and powers and formations
    // follow in the same order. An entry left out of one list would shift the rest.
    std::vector<std::string> ids, powers, formations;
    for (const auto& [id, formation] : teams) {
        ids.push_back(ToText(id));
        powers.push_back(ToText(GetFormationPower(*formation)));
        formations.push_back(Util::GetFormationToJson(*formation));
    }
    NetManager::RequestGVGTeamChange(
        type, Text::Join(ids, "&"), Text::Join(powers, "&"), Text::Join(formations, "&"), quietly);
}

float GVGManager::GetInhibitValue(const FormationData& formation, int teamId)
{
    // The beast is looked up under the team's id; without one only the base value counts.
    const Ptr<BeastInfo> beast = formation.beastSkillDic.Get(teamId);
    return GameDefines::InhibitBaseValue + (beast ? GetBeastInhibit(*beast) : 0);
}

float GVGManager::GetBeastInhibit(const BeastInfo& beastInfo)
{
    constexpr int kOfBeasts = 5;
    const auto row = TableInhibit::Instance().GetDataByTypeItemId(kOfBeasts, beastInfo.typeId);
    // A negative star becomes a huge size_t and fails the bounds test below, giving 0.
    const auto star = static_cast<size_t>(beastInfo.star);
    return row && star < row->Value.size() ? static_cast<float>(row->Value[star]) : 0;
}

GVGManager::BattleBonus GVGManager::GetBattleAddOrReduce(const FormationData& formation)
{
    const AttributeDic totals = Util::GetObjAttributeDic(NewUnitData(), false, formation, false);
    return { totals.Get(AttributeDefines::PVPHurtAdd), totals.Get(AttributeDefines::PVPHurtMinus) };
}

GVGMineInfo GVGManager::CopyMineInfo(const GVGMineInfo& info)
{
    GVGMineInfo copy = info;
    if (info.formation) {
        // Copying the struct copies just the pointer; the trip through JSON gives the copy a
        // formation of its own, so edits to it don't reach the original.
        copy.formation = Util::GetJosnToFormationData(Util::GetFormationToJson(*info.formation));
    }
    return copy;
}

GVGMineInfo GVGManager::CopyNPCInfo(int cityId, int mineId, int stageId)
{
    GVGMineInfo guard { .cityId = cityId, .posId = mineId, .name = Util::FixedText("守卫") };
    const auto stage = TableStage::Instance().GetData(static_cast<uint32_t>(stageId));
    // If the stage or its layout is missing, the guard keeps power 0 and no formation, so check
    // for one before calling CityWarOdds::Of.
    if (const auto field
        = stage ? TableStage_tree::Instance().GetData(static_cast<uint32_t>(stage->analysisStageID)) : nullptr) {
        guard.formation = Util::GetJosnToFormationData(field->right_formation);
        guard.power = stage->need_power;
    }
    return guard;
}
