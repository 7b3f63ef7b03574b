/*
 * Shows a single territory and passes the player's choices on it to the server. Open stores the
 * city, the territory and a suggested team; the drawing methods read these and ask Season() for
 * the current holder each time, so no copy of the holder is kept here. Refresh redraws the whole
 * page, a tap on a team redraws only what depends on the chosen team, and the tick of each second
 * redraws only the rewards. A holder of null stands for the guard and has its own path in the
 * holder and defender parts.
 */
#include "screens/guild/city/CityTerritoryPage.h"

#include "core/events/Guild.h"
#include "core/player/PlayerProfile.h"
#include "engine/widget/Sprite.h"
#include "features/guild/city/CityWarOdds.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildWarRequests.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Hint.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

using CityLook::Season;

namespace {

/// The team that has least to lose comes first; of those that hold nothing, the strongest.
bool SortTeamInfo(const Ptr<GVGMineInfo>& a, const Ptr<GVGMineInfo>& b)
{
    const auto order = [](const GVGMineInfo& team) {
        const int level = GVGManager::CityLevel(team.cityId);
        // At level 0 the position is left out of the key, so power decides: teams of 500 and 900
        // give (0, 0, -500) and (0, 0, -900), and the 900 comes first. At level 3, positions 2 and
        // 8 give (3, -2) and (3, -8), so the higher number comes first whatever the power.
        return std::tuple(level, level == 0 ? 0 : -team.posId, -team.power);
    };
    return order(*a) < order(*b);
}

std::vector<Ptr<GVGMineInfo>> AttackingTeams()
{
    std::vector<Ptr<GVGMineInfo>> teams;
    // Team ids start at 1, which leaves 0 free to mean no team. Ids without a usable team are
    // skipped, so the list may be empty.
    for (int id = 1; id <= std::ssize(GameDefines::GVGUnlockParam); ++id) {
        if (const auto team = Season().UsableTeam(id)) {
            teams.push_back(team);
        }
    }
    return teams;
}

std::string WhereTeamStands(const GVGMineInfo& team)
{
    const auto city = GVGManager::CityRow(team.cityId);
    // Must come before the other cases, which read the row without a further check.
    if (!city || team.cityId == GVGManager::NotOccupyId) {
        return Kit::Words("未占据领地");
    }
    if (city->cityLevel >= 1) {
        return Kit::Words("【{0}级】城市 {1}号", city->cityLevel, team.posId);
    }
    const std::string name = Kit::Words(city->cityName);
    return GVGManager::IsSafeArea(team.cityId) ? name : Kit::Words("【{0}】", name);
}

std::string ShortPower(int power)
{
    constexpr int kMyriad = 10'000;
    // The division drops the remainder: 9,999 is written in full, while 19,999 becomes 1万.
    return power < kMyriad ? ToText(power) : Kit::Words("{0}万", power / kMyriad);
}

/// An <Odds>.
void ShowOddsTerm(View line, std::string_view own, std::string_view enemy, float share)
{
    const int percent = ToInt(std::nearbyint(share * 100.0));
    line["LB_MyValue"].Text(own);
    line["LB_EnemyValue"].Text(enemy);
    // The sign of the share picks the label, not the rounded percent, so -0.004 appears as 0% on
    // the losing side. Format adds only the plus; a minus comes with the number itself.
    line["LB_Win"].Show(share >= 0).Text(Format("+{0}%", percent));
    line["LB_Lose"].Show(share < 0).Text(Format("{0}%", percent));
    // Maps -1..1 to a fill of 0..1: a share of -0.2 fills 0.4 of the bar, and an even 0 fills
    // half.
    line["SP_MyBar"].Get<Sprite>()->SetFillAmount((share + 1) * 0.5f);
}

}

void CityTerritoryPage::Initialize()
{
    CityPopUp::Initialize();
    Ui("FR_Me/BT_Abandon").Click([this] { OnMineAbandonClick(); });
    Ui("FR_Me/BT_Get").Click([this] { OnMineGetClick(); });
    Kit::Hint(Ui("BT_Rate"), Ui("BT_Rate/FR_Info"));
    BindBattleButtons();
}

void CityTerritoryPage::OnShow()
{
    Ui("BT_Rate/FR_Info").Hide();
    // DelayShowTag brings the tag back once the holder's marks are set.
    Ui("FR_PlayerInformation/FR_Tag").Hide();
    RefreshOn({ EID_GVGMineUpdate, EID_GVGBattleCountUpdate });
    // The time held grows without any event from the server, so the rewards are redrawn each
    // second.
    Listen(EID_SecondTicking, EventCallBack::Of<&CityTerritoryPage::ShowRewards>(this));
}

void CityTerritoryPage::Open(int cityId, int mineId)
{
    _cityId = cityId;
    _selectMineId = mineId;
    const auto teams = AttackingTeams();
    // min_element returns the end iterator for an empty list, which must not be dereferenced; 0
    // then matches no team.
    _selectToggleId = teams.empty() ? 0 : (*std::ranges::min_element(teams, SortTeamInfo))->teamId;
    _fetch.Release();
    // Comes last, because drawing reads the ids and the chosen team set above.
    Show();
}

// False for the guard. Where this is true Holder() isn't null, and callers rely on that when they
// dereference it.
bool CityTerritoryPage::IsOwn() const { return Holder() && Holder()->userId == PlayerProfile::Instance().ID; }

void CityTerritoryPage::RefreshMineDetail()
{
    Ui("LB_AreaName").Text(Kit::Words("{0}号领地", _selectMineId));
    Ui("FR_Me").Show(IsOwn());
    Ui("FR_Toggle").Show(!IsOwn());
    Ui("FR_Enemy").Show(!IsOwn());
    Ui("FR_Infomation/SP_AreaIcon").Picture(TableGVGMine::Instance().GetMineSpriteName(_cityId, _selectMineId));
    CityLook::ShowYield(Ui("FR_TimeReward"), _cityId, _selectMineId);
    ShowHolder();
    ShowRewards();
    ShowTeamChoice();
    ShowDefenders();
    ShowBattleButtons();
}

void CityTerritoryPage::ShowHolder()
{
    const View who = Ui("FR_Left/FR_PlayerInformation");
    const Ptr<GVGMineInfo> holder = Holder();
    for (const char* part : { "LB_GuildName", "SP_GuildIcon" }) {
        who[part].Show(bool(holder));
    }
    who["LB_Name"].Literal(holder ? holder->name : Kit::Words("守卫"));
    // The guard has no marks or guild, so this path ends before the delayed tag is started.
    if (!holder) {
        who["FR_Tag"].Hide();
        Kit::ShowHead(who["FR_Head"], CityLook::GuardHead());
        return;
    }
    Kit::ShowHead(who["FR_Head"], IsOwn() ? Kit::OwnHead() : Kit::Head { .id = holder->userId });
    CityLook::WriteGuild(who["LB_GuildName"], holder->guildId, holder->guildName);
    who["SP_GuildIcon"].Picture(MyGuild::MedalIcon(holder->guildIcon));
    CityLook::ShowMarks(who["FR_Tag"], *holder);
    Start(DelayShowTag(who["FR_Tag"]));
}

Routine CityTerritoryPage::DelayShowTag(View tag)
{
    co_await Seconds(0.1f);
    // The holder is asked for again, since the territory may have fallen back to the guard during
    // the wait.
    tag.Show(bool(Holder()));
}

/// What the player's own has earned, or what a victory brings.
void CityTerritoryPage::ShowRewards()
{
    const View list = Ui("FR_Left/FR_RewardList");
    list["LB_TitleEnemy"].Show(!IsOwn());
    // The cast keeps the fraction of an hour: 1800 seconds would give 0.5, where integer division
    // would give 0. These amounts stand for a victory and are replaced below if the territory is
    // the player's.
    Ints amounts = TableGVGMine::Instance().GetAwardByTime(
        _cityId, _selectMineId, static_cast<float>(GameDefines::GVGChallengeSecond) / 3600);
    if (list["LB_TitleMe"].Show(IsOwn()).Shown()) {
        // Time beyond the maximum is cut off, so equality on the next line means that the maximum
        // has been reached or passed.
        const int held = std::min(GVGManager::HeldSeconds(*Holder()), GameDefines::GVGMaxHangUpSecond);
        list["LB_TitleMe/LB_Max"].Show(held == GameDefines::GVGMaxHangUpSecond);
        list["LB_TitleMe/LB_TimeSum"].Text(Util::GetTime(held));
        const auto [gold, score] = Season().GetHangUpAwardArr(*Holder());
        // The button is grey up to and including the limit. OnMineGetClick makes the same
        // comparison, and the two must stay in step.
        Ui("FR_Me/BT_Get").Picture(held > GameDefines::GVGLimitSecond ? "ui-btn" : "ui-btn-grey");
        amounts = { gold, score };
    }
    Kit::Fill(list["FR_Awards"], amounts, [](View cell, int amount, int index) {
        // Relies on the order of the amounts: gold first, then score.
        Kit::ShowItem(cell, index == 0 ? CityWarCodes::kGoldItem : CityWarCodes::kScoreItem);
        cell["LB_Num"].Show().Text(Format("x{0}", amount));
    });
}

void CityTerritoryPage::ShowTeamChoice()
{
    Kit::Fill(Ui("FR_Toggle"), AttackingTeams(), [this](View toggle, const Ptr<GVGMineInfo>& team) {
        toggle.GetNode().SetName(ToText(team->teamId));
        toggle["LB_Team"].Text(Kit::Words("队伍{0}", team->teamId));
        toggle["SP_Toggle"].Show(team->teamId == _selectToggleId);
        toggle["LB_Postion"].Text(WhereTeamStands(*team));
        // The handler keeps the id itself, because `team` is only a reference and the click comes
        // later.
        toggle.Click([this, id = team->teamId] { OnMineToggleClick(id); });
    });
}

void CityTerritoryPage::ShowDefenders()
{
    const Ptr<GVGMineInfo> holder = Holder();
    const Ptr<GVGMineInfo> own = IsOwn() ? Season().GetMyTeamMineInfo(_cityId, _selectMineId) : nullptr;
    // The 0 merely fills the text of a label that is hidden when there is no own team.
    Ui("FR_Infomation/LB_Title").Show(bool(own)).Text(Kit::Words("队伍{0}", own ? own->teamId : 0));
    // Hidden until ShowFormationDetail has something to show, so no earlier team stays visible
    // while a request is under way.
    Ui("FR_Infomation/FR_Team").Hide();
    if (!holder) {
        if (const auto guard = GVGManager::CopyNPCInfo(_cityId, _selectMineId, kGuardStage).formation) {
            ShowFormationDetail(*guard, CityWarCodes::kGuardPower);
        }
    } else if (const Ptr<GVGMineInfo> team = own ? own : holder; team->formation) {
        ShowFormationDetail(*team->formation, team->power);
    } else if (!IsOwn()) {
        // Draws again only if the formation has arrived. Without that check ShowDefenders would
        // reach this branch once more and send another request.
        const auto came = [this] {
            if (Holder() && Holder()->formation) { // else it has changed hands, and the next list will tell
                ShowDefenders();
            }
        };
        _fetch.Send([&] { NetManager::RequestGVGFormation(_cityId, _selectMineId, holder->userId, { this, came }); });
    }
    // The odds need the holder's formation, so they are worked out again here, also when a reply
    // has just brought it.
    ShowTeamInhibit();
}

void CityTerritoryPage::ShowFormationDetail(const FormationData& formation, int power)
{
    const View team = Ui("FR_Infomation/FR_Team").Show();
    team["LB_Power"].Number(power);
    team["LB_TeamTitle"].Text(CityLook::Stationed(formation));
    // UnitsOf builds new lists, so the sorting below leaves the order in the formation alone.
    auto animals = CityLook::UnitsOf(formation.actorsDic), boards = CityLook::UnitsOf(formation.boardsDic);
    std::ranges::stable_sort(animals, GVGManager::SortActorByPower);
    std::ranges::stable_sort(boards, GVGManager::SortBoardByPower);
    CityLook::ShowUnits(team["FR_Units"], animals, boards);
}

/// The chosen team's chance against another player's.
void CityTerritoryPage::ShowTeamInhibit()
{
    constexpr int kOddsText = 3319172, kEven = 50;
    const Ptr<GVGMineInfo> holder = Holder(), team = Season().UsableTeam(_selectToggleId);
    const View rate = Ui("BT_Rate");
    // There are no odds against the guard, on the player's own territory, without a usable team or
    // before the holder's formation is known.
    if (!rate.Show(team && holder && holder->formation && holder->teamId > 0 && !IsOwn()).Shown()) {
        return;
    }
    const CityWarOdds odds = CityWarOdds::Of(*team, *holder);
    const int percent = odds.WinPercent();
    // An even 50 counts as a win; 49 goes to the other label.
    rate["LB_Win"].Show(percent >= kEven).Text(Kit::Words(kOddsText, percent));
    rate["LB_Lose"].Show(percent < kEven).Text(Kit::Words(kOddsText, percent));
    ShowOddsTerm(rate["FR_Info/FR_Power"], ShortPower(team->power), ShortPower(holder->power), odds.byPower);
    ShowOddsTerm(
        rate["FR_Info/FR_Inhibit"], Format("{0}", odds.ownMorale), Format("{0}", odds.enemyMorale), odds.byMorale);
}

void CityTerritoryPage::OnMineToggleClick(int teamId)
{
    // The defenders don't depend on the chosen team, so they aren't drawn again.
    _selectToggleId = teamId;
    ShowTeamChoice();
    ShowTeamInhibit();
    ShowBattleButtons();
}

void CityTerritoryPage::OnMineAbandonClick()
{
    // The team is looked up after the player agrees, not when the question appears, so a change in
    // between is taken into account.
    Kit::Ask(Kit::Words("是否放弃领地？"), { this, [this] { ChangeOwnTeam(CityWarCodes::kAbandon); } });
}

void CityTerritoryPage::OnMineGetClick()
{
    // IsOwn has to be tested first, as it rules out a null holder.
    if (IsOwn() && GVGManager::HeldSeconds(*Holder()) > GameDefines::GVGLimitSecond) {
        ChangeOwnTeam(CityWarCodes::kCollect);
    } else {
        Kit::Say(Kit::Words("还没有任何收益，再等一会吧"));
    }
}

/// Nothing is sent once the territory is lost.
void CityTerritoryPage::ChangeOwnTeam(int type)
{
    // An id of 0 or less means that none of the player's teams stands here any more.
    if (const int teamId = Season().GetMyTeamIdByMineId(_cityId, _selectMineId); teamId > 0) {
        Send([=] { CityLook::ChangeTeam(type, teamId); });
    }
}
