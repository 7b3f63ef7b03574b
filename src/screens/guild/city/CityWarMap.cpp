/*
 * Draws the cities and the camps of the groups on a map that can be dragged. Initialize collects
 * the city views from the scene, with the node names as ids, and Refresh later updates exactly
 * those from the season's data. The position may be changed by a drag or by CheckMapPosition, and
 * CheckBoard brings it back into range in each late frame. A tap on a city opens it or tells what
 * is missing, while the info button leads to its ranking.
 */
#include "screens/guild/city/CityWarMap.h"

#include "core/player/PlayerTutorial.h"
#include "engine/input/DragMove.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Sprite.h"
#include "screens/guild/city/CityRankPages.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

constexpr int kGroups = 4;
constexpr int kLastRound = 3;

constexpr Rect kMapRange { { -640, -405 }, { 640, 306 } }; // how far the map moves

/// Where the map lies while a group's corner shows.
Vec2 CornerOf(int group)
{
    // Groups 1 to 4 give (-640, -405), (640, -405), (640, 306) and (-640, 306). These are the
    // limits of the range, so CheckBoard leaves them as they are.
    return { group == 1 || group == 4 ? kMapRange.min.x : kMapRange.max.x,
        group <= 2 ? kMapRange.min.y : kMapRange.max.y };
}

}

void CityWarMap::Initialize()
{
    // Must be set first, because dragsMap reads it whenever it is called.
    tMapParent = Ui("FR_Main");
    const auto dragsMap
        = [this](const View& handle) { handle.GetNode().GetOrAdd<DragMove>().target = tMapParent.GetNode(); };
    dragsMap(tMapParent["SP_MapBg"]);
    Node& tCityParent = tMapParent["FR_CityPos"].GetNode();
    for (size_t i = 0; i < tCityParent.ChildCount(); ++i) {
        const View city = *tCityParent.Child(i);
        // The node's name has to be the city's id, as both click handlers and the refresh look the
        // city up by it.
        const int id = NumberOr(city.GetNode().Name());
        _cities.Set(id, city);
        // The picture also takes drags, so the map can be moved with a finger that starts on a
        // city.
        dragsMap(city["SP_City"].Click([this, id] { OnCityMineClick(id); }));
        city["BT_Info"].Click([this, id] { OnCityRankClick(id); });
    }
    for (int group = 1; group <= kGroups; ++group) {
        const View camp = tMapParent[Format("FR_Camp_{0}", group)];
        CityLook::ShowGroup(camp["FR_GroupIcon"], group);
        camp["LB_GroupName"].Text(GVGManager::GetGroupConfig(group).name);
    }
}

void CityWarMap::CheckMapPosition()
{
    // One team in a city of the last round is enough.
    const bool inMiddle = std::ranges::any_of(Season().myTeamInfoDic, [](const auto& team) {
        const auto city = GVGManager::CityRow(team.value->cityId);
        return city && city->unlockRound >= kLastRound;
    });
    const bool lessonDue
        = !PlayerTutorial::Instance().isNewbeeFinished(CityLessons::kFirstCity) || CityLessons::IsSecondTeamDue();
    // A lesson that is due shows the corner even to a player in the middle. A group outside 1 to 4
    // has no corner, and the map stays where it is.
    if (const int group = Season().myGvgGroup; (!inMiddle || lessonDue) && group >= 1 && group <= kGroups) {
        Ui("FR_Main").GetNode().SetPosition(CornerOf(group));
    }
}

Ref<Node> CityWarMap::PictureOf(int cityId) const
{
    const View picture = Ui("FR_CityPos").Optional(Format("{0}/SP_City", cityId));
    return picture ? Ref<Node>(picture.GetNode()) : Ref<Node>();
}

void CityWarMap::CheckBoard()
{
    Node& map = tMapParent.GetNode();
    const Vec2 at = map.Position();
    const Vec2 inside { std::clamp(at.x, kMapRange.min.x, kMapRange.max.x),
        std::clamp(at.y, kMapRange.min.y, kMapRange.max.y) };
    // Writes only when something was out of range: a map at (700, 0) goes back to (640, 0).
    if (!(inside == at)) {
        map.SetPosition(inside);
    }
}

void CityWarMap::Refresh()
{
    // Worked out once here, as it is the same for every city.
    const int highestLevel = Season().CanChallengeMaxCityLevel();
    for (const auto& [id, city] : _cities) {
        RefreshCity(city, id, highestLevel);
    }
}

void CityWarMap::RefreshCity(View city, int cityId, int highestLevel)
{
    const bool open = Season().IsCanChallengeCity(cityId);
    // Marks only the open cities of the highest level the player can attack, not each open one.
    city["FR_Enable"].Show(open && GVGManager::CityLevel(cityId) == highestLevel);
    city["SP_City"].Get<Sprite>()->SetGrey(!open);
    CityLook::ShowPlate(city, cityId);
    const auto known = Season().GetCityInfo(cityId);
    const GVGCityInfo info = known ? *known : GVGCityInfo();
    const View counters = city["FR_PlayerList"];
    for (const auto& [name, count] : { std::pair("FR_MyTeamCount", info.myPosCount),
             std::pair("FR_MemberCount", info.guildPosCount), std::pair("FR_EnemyCount", info.enemyPosCount) }) {
        counters[name].Show(count > 0)["LB_TeamCount"].Text(Format("x{0}", count));
    }
    // Comes after the counters are shown or hidden, so that the row is laid out for those that
    // remain.
    counters.Get<Grid>()->Reposition();
}

void CityWarMap::OnCityMineClick(int cityId)
{
    // Tracked before the checks, so taps on a closed or locked city are counted too.
    CityLook::Track("gvg_enter_country", { { "country_id", cityId } });
    if (CityLook::IsShut() || !GVGManager::CityRow(cityId)) {
        return;
    }
    // Remembered even if the city turns out to be out of reach.
    _citySelect = cityId;
    if (const std::string needs = CityLook::WhatCityNeeds(cityId); needs.empty()) {
        CityLook::OpenCity(cityId);
    } else {
        Kit::Say(needs);
    }
}

void CityWarMap::OnCityRankClick(int cityId)
{
    CityLook::Track("gvg_open_country_detail", { { "country_id", cityId } });
    if (!CityLook::IsShut()) {
        _citySelect = cityId;
        Kit::PageOf<CityGuildRanking>(*GetNode().Parent(), "FR_RankReward").Open(cityId);
    }
}
