/*
 * Draws the player's grade, the bonuses of his season and one of two ranked lists, all from the
 * area data that `PlayerScores` holds. Showing the page registers its events, then asks for the
 * week's list unless that was done a moment ago. Nothing here reads a reply: the requests go out,
 * and `Refresh` redraws from whatever is held by then. `_kings` chooses between his own group and
 * the kings' group, so it has to be set before `Refresh` runs.
 */
#include "screens/ranks/lists/RankPages.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerScores.h"
#include "core/player/RankRecords.h"
#include "engine/object/Clock.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/lists/RankRows.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

namespace {

// Returns a copy, or empty data while none is held, so callers need no null test: labels then show
// the defaults and the lists have no rows.
PlayerScores::AreaData HeldArea()
{
    const auto& area = PlayerScores::Instance().my_areaData;
    return area ? *area : PlayerScores::AreaData();
}

// A null grade hides the frame, and its fields are read only behind that test.
void ShowSeasonBonus(View frame, Maybe<const DataChampionConfig> grade)
{
    if (frame.Show(bool(grade)).Shown()) {
        frame["FR_Diamond/LB_DiamondNum"].Number(grade->season_diamond_add);
        frame["FR_Banana/LB_BananaNum"].Text(Util::PetMoneyConvert(grade->season_banana_add));
        frame["FR_BananaWin/LB_BananaNum"].Number(grade->win_medal_add);
    }
}

void ShowTitleCup(View title, int gradeId)
{
    title["SP_Cup"].Picture(GradeLook::Cup(gradeId));
    title["LB_cup"].Text(GradeLook::Name(gradeId));
}

// `rank` is a parameter because the two lists number differently: the week's group carries ranks
// of its own, the kings' list counts positions. The record's `level` is what fills the text for
// wins (胜). A `sex` of 1 gives the female icon and every other value the male one.
void ShowChampion(View row, const PlayerScores::AreaData::UserData& champion, int rank)
{
    RankRows::ShowPlayer(row, { rank, { champion.userid }, champion.username, Kit::Words("{0}胜", champion.level) });
    RankRows::ShowScore(row, champion.score);
    row["LB_region"].Literal(Util::FixedText(champion.province));
    row["sex_icon"].Picture(champion.sex == 1 ? "icon_female" : "icon_male");
}

void OnClickCup() { OpenScreen(UIID_UIGroupDetail); }

}

void ChampionshipPage::Initialize()
{
    static constexpr int kHelp = 10000;
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(static_cast<EIntroDes>(kHelp)); });
    Ui("next_cup_area").Click([] { OnClickCup(); });
    Ui("BT_GotoMatch").Click([this] { OnClickGotoMatch(); });
    // One button leads both ways, so `_kings` is read at the tap. The scroll comes last, when the
    // call has already refreshed the list.
    Ui("BT_view").Click([this] {
        _kings ? OnClickedCloseKingGroup() : OnClickedKingGroup();
        Kit::ScrollTo(Ui("Ranks"));
    });
}

// The listeners are in place before the request goes out. Icon changes are taken only for the
// championship type, as other lists send the same event.
void ChampionshipPage::OnShow()
{
    RefreshOn({ EID_UpdateServerRanks_Week, EID_UpdateServerRanks_Kinggroup });
    Listen(EID_UpdateRankIcon, RankRows::UpdateRankIcon(Ui("Ranks"), ERankType::championShip));
    OnClickedChampionShip();
}

void ChampionshipPage::OnClickedChampionShip()
{
    constexpr double kFreshFor = 10; // seconds
    QoDataAnalyticsManager::Instance().OnEvent("UI_Rank_Wodeduanwei");
    // The field starts at -1e9, so the first showing passes. The time is noted before the request
    // is sent, so showing the page again soon sends nothing even if no reply has come: asked at
    // 100, it stays quiet at 105 and asks again at 111.
    if (RankRows::IsOlderThan(kFreshFor, last_request_week_rank_time)) {
        last_request_week_rank_time = Clock::UnscaledNow();
        Send([] { NetManager::RequestRankingList_Week(); });
    }
}

void ChampionshipPage::OnClickedKingGroup()
{
    // Set first, because `Refresh` reads it. The request goes out only while no kings are held;
    // until they arrive the redraw shows an empty list.
    _kings = true;
    if (HeldArea().king_group_list.empty()) {
        Send([] { NetManager::RequestRankingList_Kinggroup(); });
    }
    Refresh();
}

void ChampionshipPage::OnClickedCloseKingGroup()
{
    _kings = false;
    Refresh();
}

void ChampionshipPage::OnClickGotoMatch()
{
    Owner<UI_Rank>().Close();
    OpenScreen(UIID_NewMode);
}

void ChampionshipPage::Refresh()
{
    constexpr int kSeasonLeft = 10195; // language text
    const PlayerScores::AreaData area = HeldArea();
    Ui("LB_rest_time").Text(Kit::Words(kSeasonLeft, area.rest_season_time));
    Ui("LB_DiamondReward").Number(area.grade_reward_diamond);
    Ui("LB_HonorReward").Number(area.grade_reward_honor);
    Ui("LB_area").Show(!_kings);
    Ui("BT_GotoMatch").Show(area.fight_count == 0); // else this week's group is what there is to see
    ShowCups(area.grade_id);
    _kings ? UpdateKingGroupRank() : UpdateChampionRank();
}

/// The next grade, what both pay, and the ladder that he has climbed.
void ChampionshipPage::ShowCups(int gradeId)
{
    constexpr int kHighest = 10196, kNext = 10198; // language texts
    const TableChampionConfig& grades = TableChampionConfig::Instance();
    const auto grade = grades[static_cast<uint32_t>(gradeId)];
    // Null when the grade has no row or its `nextid` names none. The heading then takes the
    // `kHighest` text, the cup is that of `gradeId` itself, and the bonus frame for the next grade
    // is hidden.
    const auto next = grade ? grades[static_cast<uint32_t>(grade->nextid)] : nullptr;
    const View above = Ui("next_cup_area");
    above["LB_next"].Text(Kit::Words(next ? kNext : kHighest));
    ShowTitleCup(above, next ? static_cast<int>(next->id) : gradeId);
    ShowSeasonBonus(Ui("FR_BonusNext"), next);
    ShowSeasonBonus(Ui("FR_Bonus"), grade);
    // One rung for each grade from his own down to 1: grade 3 gives three rungs with the cups 3, 2
    // and 1. This needs ids that run from 1 without gaps. A grade without a row gives no rungs.
    Kit::FillRows(Ui("Cups"), grade ? gradeId : 0, [gradeId](View rung, int below) {
        rung["SP_Cup"].Picture(GradeLook::Cup(gradeId - below));
        rung["LB_Name"].Text(GradeLook::Name(gradeId - below));
    });
}

void ChampionshipPage::UpdateChampionRank()
{
    constexpr int kArea = 10194, kSeeKings = 20083, kJoinKings = 20084; // language texts
    const PlayerScores::AreaData area = HeldArea();
    ShowTitleCup(Ui("title_area"), area.grade_id);
    // Only the last digit of the area's id is told: 123 is shown as 3.
    Ui("LB_area").Text(Kit::Words(kArea, area.area_id % 10));
    Ui("BT_view").Text(Kit::Words(Util::IsInKinggroup(PlayerScores::Instance().Score_normal) ? kJoinKings : kSeeKings));
    Kit::FillLong(Ui("Ranks"), area.user_list, [](View row, const auto& each) { ShowChampion(row, each, each.rank); });
}

// The kings' group has one fixed cup, whatever the player's own grade, and ranks are positions in
// the held list, counted from 1. `LB_area` needs no text here, since `Refresh` hides it for the
// kings.
void ChampionshipPage::UpdateKingGroupRank()
{
    constexpr int kKingGrade = 31, kOwnGroup = 20082; // the second is a language text
    ShowTitleCup(Ui("title_area"), kKingGrade);
    Ui("BT_view").Text(Kit::Words(kOwnGroup));
    Kit::FillLong(Ui("Ranks"), HeldArea().king_group_list,
        [](View row, const auto& each, int index) { ShowChampion(row, each, index + 1); });
}
