/*
 * Shows a card for each team the player has or can still unlock, with its place, its strength and
 * what the teams have earned, and sends the changes he asks for. Opening the page requests the
 * state of the cities where teams stand; the replies and team updates redraw the cards through
 * Refresh. The buttons send a request, some after a question, and leave the season's data to be
 * changed by the reply. Editing hands over to the team editor, which brings this page back when it
 * is left.
 */
#include "screens/guild/city/CityTeamPage.h"

#include "core/player/PlayerUnits.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/guild/city/CityTeamEditor.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

/// Null when each animal stands in a team.
Ptr<NewActorData> StrongestFreeAnimal()
{
    Ptr<NewActorData> best;
    for (const auto& [id, animal] : PlayerUnits::Instance()._newActorDic) {
        // An animal counts as placed if it stands in any of the season's teams, whichever team is
        // being unlocked.
        const bool placed = std::ranges::any_of(Season().myTeamInfoDic, [&](const auto& team) {
            return CityLook::PlaceOf(animal->typeId, team.value->formation->actorsDic).has_value();
        });
        // One pass is enough: the comparator used for sorting also tells whether this animal comes
        // before the best so far.
        if (!placed && (!best || GVGManager::SortActorByPower(animal, best))) {
            best = animal;
        }
    }
    return best;
}

void ShowFormationUI(const FormationData& formation, View list)
{
    CityLook::ShowUnits(list, CityLook::UnitsOf(formation.actorsDic), CityLook::UnitsOf(formation.boardsDic));
}

void OnTeamGoMineClick(int teamId)
{
    if (const auto team = Season().myTeamInfoDic.Get(teamId)) {
        CityLook::OpenCity(team->cityId);
    }
}

}

void CityTeamPage::SetTeamUnlock(int teamId, bool isShowFloat)
{
    // Too few battles or a team that already exists ends the call without a word, even if the
    // player asked, so once the team has arrived a repeated call sends nothing.
    if (Season().totalBattleCount < GVGManager::BattlesToUnlock(teamId) || Season().myTeamInfoDic.Contains(teamId)) {
        return;
    }
    const Ptr<NewActorData> animal = StrongestFreeAnimal();
    if (!animal) {
        // Only a player who asked for the team is told why he gets none; a call on the game's own
        // account stays silent.
        if (isShowFloat) {
            Kit::Say(Kit::Words("新队伍需要至少一个伙伴驻扎，没有多余的伙伴了"));
        }
        return;
    }
    const auto formation = MakePtr<FormationData>();
    // The new team starts with this one animal at the first place and with no boards. Only this
    // team is sent, not the others.
    formation->actorsDic.Set(GameDefines::AnimalFormationPosArr[0], animal);
    GVGManager::SendTeams(isShowFloat ? CityWarCodes::kSetTeams : CityWarCodes::kFirstTeam, { { teamId, formation } });
    if (teamId == 2) {
        CityLessons::Finish(CityLessons::kSecondTeam);
    }
    CityLook::Track("gvg_unlock_group", { { "group_num", teamId } });
}

/// What the teams earn depends on who else holds territories there.
void CityTeamPage::OnTeamDetailClick()
{
    Show();
    std::set<int> cities;
    for (const auto& [id, team] : Season().myTeamInfoDic) {
        const auto city = GVGManager::CityRow(team->cityId);
        // insert reports false for a city seen before, so each is requested once: teams in cities
        // 4, 4 and 7 make two requests. Cities of level 0 are left out.
        if (city && city->cityLevel > 0 && cities.insert(team->cityId).second) {
            NetManager::RequestGVGMineUpdate(team->cityId);
        }
    }
    CityLook::TrackSection("station");
}

void CityTeamPage::RefreshTeamDetail()
{
    Kit::FillRows(Ui("FR_Cards"), static_cast<int>(GameDefines::GVGUnlockParam.size()), [this](View card, int index) {
        const int teamId = index + 1;
        card.GetNode().SetName(ToText(teamId));
        const Ptr<GVGMineInfo> team = Season().UsableTeam(teamId);
        card["FR_Unlock"].Show(bool(team));
        card["FR_Locked"].Show(!team);
        if (team) {
            ShowTeam(card["FR_Unlock"], *team);
        } else {
            ShowLocked(card["FR_Locked"], teamId);
        }
    });
    Ui("FR_SumReward/LB_Max").Show(Season().BHaveFullTeam());
    const int earned = Season().GetMyTeamHoldAward().gold;
    Ui("FR_SumReward")["LB_Num"].Text(Format("x{0}", earned));
    // The button is grey without earnings but can still be clicked; OnOneKeyClick then tells the
    // player that there is nothing yet.
    Ui("FR_SumReward/BT_Edit").Picture(earned > 0 ? "ui-btn" : "ui-btn-grey").Click([this] { OnOneKeyClick(); });
}

void CityTeamPage::ShowLocked(View card, int teamId)
{
    // Capped at what is needed, so 25 battles of 20 read (20/20), and the equality tests below
    // hold for any larger count as well.
    const int needed = GVGManager::BattlesToUnlock(teamId), fought = std::min(Season().totalBattleCount, needed);
    const std::string progress = Format("({0}/{1})", fought, needed);
    card["LB_Target"].Text(Kit::Words("累计挑战{0}次可解锁队伍{1}", needed, teamId));
    card["LB_Progress"].Show(fought < needed).Text(progress);
    card["LB_Progress_Finish"].Show(fought == needed).Text(progress);
    card["BT_Unlock"].Show(fought == needed).Click([this, teamId] { OnTeamUnlockClick(teamId); });
}

void CityTeamPage::ShowTeam(View card, const GVGMineInfo& team)
{
    // Copied out because the click handlers run after this call, when the reference to the team
    // may no longer be valid.
    const int teamId = team.teamId;
    card["LB_TeamID"].Text(Kit::Words("队伍{0}", teamId));
    card["LB_TeamTitle"].Text(CityLook::Stationed(*team.formation));
    card["LB_Power"].Number(team.power);
    card["FR_Inhibit/LB_InhibitValue"].Text(Format("{0}", GVGManager::GetInhibitValue(*team.formation, teamId)));
    ShowFormationUI(*team.formation, card["FR_Units"]);

    // No city means the team is unplaced or its city has no table row. A city of level 0 is a
    // place but not a holding: it shows its name without a territory number, and neither the
    // button to go there nor the one to abandon it.
    const auto city = team.cityId == GVGManager::NotOccupyId ? nullptr : GVGManager::CityRow(team.cityId);
    const bool holds = city && city->cityLevel > 0;
    card["FR_Empty"].Show(!city);
    // The city is read only while this part is shown, which is exactly when the pointer isn't
    // null.
    if (const View place = card["FR_Postion"]; place.Show(bool(city)).Shown()) {
        const std::string name = Kit::Words(city->cityName);
        place["LB_Postion"].Text(holds ? Kit::Words("【{0}】 {1}号领地", name, team.posId) : name);
        place["SP_AreaIcon"].Picture(TableGVGMine::Instance().GetMineSpriteName(team.cityId, team.posId));
        CityLook::ShowYield(place["FR_TimeReward"], team.cityId, team.posId);
    }
    card["BT_Edit"].Click([this] { OnTeamSetClick(); });
    card["BT_Safe"].Show(team.cityId == GVGManager::NotOccupyId).Click([this, teamId] { OnTeamSafeClick(teamId); });
    card["BT_Goto"].Show(holds).Click([teamId] { OnTeamGoMineClick(teamId); });
    card["BT_Abandon"].Show(holds).Click([this, teamId] { OnTeamAbandonClick(teamId); });
}

void CityTeamPage::OnTeamUnlockClick(int teamId)
{
    Send([=] { SetTeamUnlock(teamId, true); });
}

void CityTeamPage::OnOneKeyClick()
{
    if (Season().GetMyTeamHoldAward().gold < 1) {
        Kit::Say(Kit::Words("还没有任何收益，再等一会吧"));
    } else if (Send([] { NetManager::RequestGVGTeamChange(CityWarCodes::kCollectAll, "", "", ""); })) {
        CityLessons::Finish(CityLessons::kIncome);
    }
}

void CityTeamPage::OnTeamSafeClick(int teamId)
{
    AskAndChange("进驻安全区不会被其它玩家进攻，只能获得较低的收益，是否进驻？", CityWarCodes::kEnterSafeArea, teamId);
}

void CityTeamPage::OnTeamAbandonClick(int teamId) { AskAndChange("是否放弃领地？", CityWarCodes::kAbandon, teamId); }

void CityTeamPage::AskAndChange(std::string_view question, int type, int teamId)
{
    // Nothing is sent before the player agrees. The kind of change and the team are captured by
    // value, since his answer comes after this function has returned.
    Kit::Ask(Kit::Words(question), { this, [=, this] { Send([=] { CityLook::ChangeTeam(type, teamId); }); } });
}

void CityTeamPage::OnTeamSetClick()
{
    Hide();
    // The callback only shows the page again; it doesn't go through OnTeamDetailClick, so the
    // cities aren't requested a second time.
    Kit::PageOf<CityTeamEditor>(*GetNode().Parent(), "FR_Edit").RefreshTeamSet({ this, [this] { Show(); } });
}
