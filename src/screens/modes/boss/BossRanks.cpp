/*
 * Fills the three pages about the world boss's ranks: a short list that slides, a box with whole
 * rankings and the leader's goals, and a box with rank awards. BossRanking turns the stored
 * persons or guilds into uniform lines, which the first two pages draw together with the player's
 * own line. LeaderGoals joins the table of goals with the records in PlayerEvents. Each page
 * stores `shared` when it is opened, before anything is drawn, because its tab actions read it
 * later.
 */
#include "screens/modes/boss/BossRanks.h"

#include "core/events/Modes.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerGuild.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Tween.h"
#include "features/modes/boss/WorldBossData.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "tables/guild/GuildTables.h"
#include "tables/modes/WorldBossTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

/// A goal of the leader.
struct RankAwardData {
    // Points into the table instead of copying, so it holds as long as the table's rows stay where
    // they are.
    const DataPVBossTable_LeaderEffect* goal;
    DevilLeaderRecord record; // empty while it isn't reached
    Kit::Claim State;
};

namespace {

/// A line of either ranking.
struct SampleRankInfo {
    int RankId = 0;
    std::string Name;
    int Score = 0;
    int userId = 0, medalId = 0;
};

// Ranks are positions, so the stored lists must already be in ranking order. Persons get medal 0
// and guilds get user 0, as the other kind's field has no meaning for them. On a shared boss, Ann
// of server 3 becomes "【S3】Ann".
std::vector<SampleRankInfo> BossRanking(bool guilds, bool shared)
{
    std::vector<SampleRankInfo> lines;
    const auto add = [&](const auto& row, int userId, int medalId) {
        lines.push_back({ ToInt(lines.size()) + 1, shared ? Format("【S{0}】{1}", row.ServerId, row.Name) : row.Name,
            row.Score, userId, medalId });
    };
    const WorldBossData& data = WorldBossData::Instance();
    if (guilds) {
        std::ranges::for_each(data.ClubRankList, [&](const auto& row) { add(row, 0, row.GuildMedalID); });
    } else {
        std::ranges::for_each(data.PersonRankList, [&](const auto& row) { add(row, row.UserID, 0); });
    }
    return lines;
}

// Ranks 1 to 3 get a medal, later ones a text. For rank 7 the medal is hidden and its picture held
// at "kit-medal-3", so no name without a medal is built; the label reads "7" unless the caller
// passes a text.
void ShowPlace(View row, int rank, const std::string& text = {})
{
    constexpr int kMedals = 3;
    row["SP_Rank"].Show(rank <= kMedals).Picture(Format("kit-medal-{0}", std::min(rank, kMedals)));
    row["LB_Rank"].Show(rank > kMedals).Text(text.empty() ? ToText(rank) : text);
}

void ShowBossLine(View row, const SampleRankInfo& line)
{
    ShowPlace(row, line.RankId);
    row["LB_Name"].Literal(line.Name);
    row["LB_Score"].Number(line.Score);
}

void ShowPersonRankList(View row, const SampleRankInfo& person)
{
    ShowBossLine(row, person);
    Kit::ShowHead(row["FR_Head"], { .id = person.userId });
}

void ShowClubRankList(View row, const SampleRankInfo& guild)
{
    ShowBossLine(row, guild);
    const auto medal = TableGuildMedal::Instance().GetData(static_cast<uint32_t>(guild.medalId));
    row["SP_Medal"].Picture(medal ? medal->icon : "");
}

using ShowLine = void (*)(View, const SampleRankInfo&);

/// His line or his guild's in a <BossOwnLine>, or why there is none.
void ShowMyRank(View own, const std::vector<SampleRankInfo>& lines, bool guilds, ShowLine show)
{
    // A rank counts from 1, and 0 means not ranked.
    const int rank = guilds ? WorldBossData::Instance().OwnGuildRank() : WorldBossData::Instance().OwnRank();
    const bool homeless = guilds && PlayerGuild::Instance().GuildName().empty();
    own["FR_NotOn"].Show(rank == 0);
    own["LB_NotInClub"].Show(homeless);
    own["LB_NoHurt"].Show(!homeless);
    if (const View line = own["FR_On"]; line.Show(rank > 0).Shown()) {
        // The index isn't checked, so `lines` must be the whole ranking of the same kind, not a
        // shortened one. Rank 12 reads lines[11].
        show(line, lines[static_cast<size_t>(rank - 1)]);
    }
}

/// Goals are revealed ten at a time.
size_t GetAwardMaxCount()
{
    constexpr size_t kBatch = 10;
    // Rounds the number of records up to a full ten, with ten as the least: 0 and 10 records give
    // 10, 11 give 20.
    return std::max(kBatch, (PlayerEvents::Instance().WorldPvBossAwardList.size() + kBatch - 1) / kBatch * kBatch);
}

/// What can be taken comes first, what is taken last.
std::vector<RankAwardData> LeaderGoals()
{
    const PlayerEvents& player = PlayerEvents::Instance();
    const auto& records = player.WorldPvBossAwardList;
    std::vector<RankAwardData> goals;
    for (const DataPVBossTable_LeaderEffect& goal : TablePVBossTable_LeaderEffect::Instance().Values()) {
        const auto id = static_cast<int>(goal.Id);
        const auto record = std::ranges::find_if(records, [=](const auto& each) { return each->ID == id; });
        const bool reached = record != records.end();
        const Kit::Claim state = Kit::ClaimOf(reached, std::ranges::count(player.WorldPvBossGetAwardList, id) > 0);
        // A goal ready to be claimed is listed even beyond the limit, so that its reward can be
        // reached. Others stop once the list has grown to the limit.
        if (goals.size() < GetAwardMaxCount() || state == Kit::Claim::Ready) {
            goals.push_back({ &goal, reached ? **record : DevilLeaderRecord {}, state });
        }
    }
    // Sorts by the numeric order of Kit::Claim, so reordering that enum reorders the rows. Being
    // stable, the sort leaves goals of the same state in table order.
    std::ranges::stable_sort(goals, {}, &RankAwardData::State);
    return goals;
}

// Serves the award tables with one body although their rows name their fields differently. The row
// is looked up again by index, so the action holds no reference into this call.
template <class Table> void ShowRankAwards(View list)
{
    const auto& rows = Table::Instance().Values();
    Kit::FillRows(list, ToInt(rows.size()), [](View view, int index) {
        const auto& row = Table::Instance().Values()[static_cast<size_t>(index)];
        // Decided at compile time for each table: the branch whose fields the row type lacks is
        // never instantiated, so it may name them.
        if constexpr (requires { row.RankShow; }) {
            ShowPlace(view, static_cast<int>(row.ID), row.RankShow);
            Kit::ShowItems(view["Grid"], row.RewardString);
        } else {
            ShowPlace(view, static_cast<int>(row.Id), row.BuffEffect);
            Kit::ShowItems(view["Grid"], row.Award);
        }
    });
}

void CloseBossBoxBy(View box)
{
    box["BT_Close"].Click([box] { box.Hide(); });
    box["SP_BgMask"].Click([box] { box.Hide(); });
}

}

// --- the short list

void BossShortRanks::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_List"));
    tabs.Add(Ui("BT_Person"), [this] { onSampleSelectIndex(BossRankTab::Persons); });
    tabs.Add(Ui("BT_Guild"), [this] { onSampleSelectIndex(BossRankTab::Guilds); });
    Ui("BT_Arrow").Click([this] { onClickPlayAnimation(); });
}

void BossShortRanks::Open(bool shared)
{
    _shared = shared;
    Slide().Restart();
    // Turns the arrow the way onClickPlayAnimation does for a slide that runs forward, to agree
    // with the restart.
    Ui("BT_Arrow/SP_Icon").GetNode().SetScale({ -1, 1 });
    Refresh();
}

/// It hides the list behind the display's edge, from which the list keeps more distance where the display is wide.
Tween& BossShortRanks::Slide() const
{
    constexpr float kRightOfMiddle = 154; // but for its frame, at which the arrow hangs
    TweenPosition& slide = *Ui("FR_List").Get<TweenPosition>();
    // Worked out anew at each use, as it depends on the display's width. With the parent at x -300
    // and a width of 1280 it is -(-300 + 154 + 640) = -494.
    slide.from.x = -(slide.GetNode().Parent()->Position().x + kRightOfMiddle + Interface::Size().x / 2);
    return slide;
}

void BossShortRanks::onClickPlayAnimation()
{
    Tween& slide = Slide();
    slide.Toggle();
    // Read after the toggle, so the arrow shows the new direction.
    Ui("BT_Arrow/SP_Icon").GetNode().SetScale({ slide.Forward() ? -1.f : 1.f, 1 });
}

void BossShortRanks::OnShow() { RefreshOn({ EID_UpdateWorldPvBossPersonRank, EID_UpdateWorldPvBossClubRank }); }

void BossShortRanks::onSampleSelectIndex(BossRankTab tab)
{
    _tab = tab;
    Refresh();
}

void BossShortRanks::Refresh()
{
    constexpr size_t kSlots = 5;
    const bool guilds = _tab == BossRankTab::Guilds;
    std::vector<SampleRankInfo> lines = BossRanking(guilds, _shared);
    // Must come before the list is cut below: a player on rank 12 needs the twelfth line, which
    // five slots no longer hold.
    ShowMyRank(Ui("FR_MyRank"), lines, guilds, ShowBossLine);
    Ui("LB_Person").Show(lines.empty() && !guilds);
    Ui("LB_Guild").Show(lines.empty() && guilds);
    // The minimum keeps resize from adding blank lines: 12 lines become 5, but 3 stay 3.
    lines.resize(std::min(lines.size(), kSlots));
    Kit::Fill(Ui("Grid"), lines, ShowBossLine);
}

// --- the whole rankings

void BossRankBox::Initialize()
{
    CloseBossBoxBy(Ui());
    Tabs& tabs = Tabs::On(Ui());
    // The tabs must be added in the order of BossRankTab, because StartRank selects one by the
    // enum's number.
    tabs.Add(Ui("BT_Person"), [this] { onRankSelectIndex(BossRankTab::Persons); });
    tabs.Add(Ui("BT_Guild"), [this] { onRankSelectIndex(BossRankTab::Guilds); });
    tabs.Add(Ui("BT_Leader"), [this] { onRankSelectIndex(BossRankTab::Goals); });
}

void BossRankBox::StartRank(bool shared)
{
    // Goals open first for a player who has already fought; on a shared boss that tab is hidden,
    // so persons come first.
    const bool goalsFirst = !shared && PlayerEvents::Instance().WorldPvBossFightCount > 0;
    _shared = shared;
    Show();
    Ui("BT_Leader").Show(!shared);
    // Comes after _shared is set, since the tab's action builds the ranking from it.
    Tabs::On(Ui()).Select(static_cast<int>(goalsFirst ? BossRankTab::Goals : BossRankTab::Persons));
}

void BossRankBox::OnShow() { RefreshOn({ EID_UpdateWorldPvBossAward }); }

/// A ranking stands still while it is read.
void BossRankBox::Refresh()
{
    Ui("BT_Leader").Dot(UI_WorldPvBoss::HasAchievementRedPoint());
    if (_tab == BossRankTab::Goals) {
        ShowGoals();
    }
}

void BossRankBox::onRankSelectIndex(BossRankTab tab)
{
    const bool guilds = tab == BossRankTab::Guilds;
    const View persons = Ui("FR_PersonalRank").Show(tab == BossRankTab::Persons),
               clubs = Ui("FR_ClubRank").Show(guilds);
    _tab = tab;
    // One of the three pages shows at a time. Goals end here, as they have neither ranking lines
    // nor an own line.
    if (Ui("FR_Leader").Show(tab == BossRankTab::Goals).Shown()) {
        return ShowGoals();
    }
    const View page = guilds ? clubs : persons;
    const ShowLine show = guilds ? ShowClubRankList : ShowPersonRankList;
    const std::vector<SampleRankInfo> lines = BossRanking(guilds, _shared);
    Kit::FillLong(page["Lines"], lines, show);
    Kit::ScrollTo(page["Lines"]);
    ShowMyRank(page["FR_MRank"], lines, guilds, show);
}

void BossRankBox::ShowGoals()
{
    Kit::Fill(Ui("Goals"), LeaderGoals(), [this](View row, const RankAwardData& data) { showAwardItem(row, data); });
}

void BossRankBox::showAwardItem(View row, const RankAwardData& data)
{
    constexpr int kGoal = 530525;
    const DevilLeaderRecord& record = data.record;
    row["LB_Goal"].Text(Kit::Words(kGoal, data.goal->Id, data.goal->Need));
    // A goal not yet reached carries a default record, whose leader of 0 hides this part.
    if (row["FR_Reached"].Show(record.LeaderID != 0).Shown()) {
        Kit::ShowHead(row["FR_Head"], { .id = record.LeaderID });
        row["LB_Name"].Literal(record.LeaderName);
        row["LB_Time"].Text(Util::GetTime03(record.FinishiedTime.Ticks()));
    }
    Kit::ShowItems(row["Awards"], data.goal->Award);
    // The action keeps the id alone: `data` belongs to a temporary list in ShowGoals, which is
    // gone by the time of a click.
    Kit::ShowClaim(row["Claim"], data.State,
        [this, id = static_cast<int>(data.goal->Id)] { Send([id] { NetManager::RequestDevilReward(id); }); });
}

// --- the awards

void BossAwardBox::Initialize()
{
    CloseBossBoxBy(Ui());
    // Both tabs fill the same "Awards" list. They read _shared when selected, so one set of
    // actions serves both kinds of boss.
    Tabs::On(Ui()).Add(Ui("BT_Person"), [this] {
        _shared ? ShowRankAwards<TablePVBossTable_RewardForPersonMultiServer>(Ui("Awards"))
                : ShowRankAwards<TablePVBossTable_RewardForPerson>(Ui("Awards"));
    });
    Tabs::On(Ui()).Add(Ui("BT_Guild"), [this] {
        _shared ? ShowRankAwards<TablePVBossTable_RewardForGuildMultiServer>(Ui("Awards"))
                : ShowRankAwards<TablePVBossTable_RewardForGuild>(Ui("Awards"));
    });
}

void BossAwardBox::startAward(bool shared)
{
    _shared = shared;
    Show();
    // Tab 0 is the persons' one, because Initialize adds it first.
    Tabs::On(Ui()).Select(0);
}
