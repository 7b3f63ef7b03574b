#include "screens/modes/boss/BossRanks.h"

#include "core/player/PlayerData.h"
#include "features/modes/boss/WorldBossData.h"
#include "net/NetManager.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "tables/guild/GuildTables.h"
#include "tables/modes/WorldBossTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

/// A line of either ranking.
struct SampleRankInfo {
    int RankId = 0;
    std::string Name;
    int Score = 0;
    int userId = 0, medalId = 0;
};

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
    if (const View head = row.Optional("FR_Head"); head.Show(line.userId > 0).Shown()) {
        Kit::ShowHead(head, { .id = line.userId });
    }
    const auto medal = TableGuildMedal::Instance().GetData(static_cast<uint32_t>(line.medalId));
    row.Optional("SP_Medal").Show(medal != nullptr).Picture(medal ? medal->icon : "");
}

/// His line or his guild's, or why there is none.
void ShowOwnBossLine(View holder, const std::vector<SampleRankInfo>& lines, bool guilds)
{
    const int rank = guilds ? WorldBossData::Instance().OwnGuildRank() : WorldBossData::Instance().OwnRank();
    const bool homeless = guilds && PlayerData::Instance().GuildName().empty();
    holder["LB_NotOn"].Show(rank == 0).Text(Kit::Words(homeless ? "还没有加入公会" : "还没有造成伤害"));
    if (const View own = holder["FR_MyRank"]; own.Show(rank > 0).Shown()) {
        ShowBossLine(own, lines[static_cast<size_t>(rank - 1)]);
    }
}

struct RankAwardData {
    const DataPVBossTable_LeaderEffect* goal;
    DevilLeaderRecord record; // empty while it isn't reached
    Kit::Claim State;
};

/// Goals are revealed ten at a time. What can be taken comes first, what is taken last.
std::vector<RankAwardData> LeaderGoals()
{
    constexpr size_t kBatch = 10;
    const PlayerData& player = PlayerData::Instance();
    const auto& records = player.WorldPvBossAwardList;
    const size_t revealed = std::max(kBatch, (records.size() + kBatch - 1) / kBatch * kBatch);
    std::vector<RankAwardData> goals;
    for (const DataPVBossTable_LeaderEffect& goal : TablePVBossTable_LeaderEffect::Instance().Values()) {
        const auto id = static_cast<int>(goal.Id);
        const auto record = std::ranges::find_if(records, [=](const auto& each) { return each->ID == id; });
        const bool reached = record != records.end();
        const Kit::Claim state = Kit::ClaimOf(reached, std::ranges::count(player.WorldPvBossGetAwardList, id) > 0);
        if (goals.size() < revealed || state == Kit::Claim::Ready) {
            goals.push_back({ &goal, reached ? **record : DevilLeaderRecord {}, state });
        }
    }
    std::ranges::stable_sort(goals, {}, &RankAwardData::State);
    return goals;
}

template <class Table> void ShowRankAwards(View list)
{
    const auto& rows = Table::Instance().Values();
    Kit::FillRows(list, ToInt(rows.size()), [](View view, int index) {
        const auto& row = Table::Instance().Values()[static_cast<size_t>(index)];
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
    for (const bool guilds : { false, true }) {
        Tabs::On(Ui("FR_List")).Add(Ui(guilds ? "BT_Guild" : "BT_Person"), [this, guilds] {
            _guilds = guilds;
            Refresh();
        });
    }
    Ui("BT_Arrow").Click([list = Ui("FR_List")] { list.Show(!list.Shown()); });
}

void BossShortRanks::Open(bool shared)
{
    _shared = shared;
    Ui("FR_List").Show();
    Refresh();
}

void BossShortRanks::OnShow() { RefreshOn({ EID_UpdateWorldPvBossPersonRank, EID_UpdateWorldPvBossClubRank }); }

void BossShortRanks::Refresh()
{
    constexpr size_t kSlots = 5;
    std::vector<SampleRankInfo> lines = BossRanking(_guilds, _shared);
    ShowOwnBossLine(Ui(), lines, _guilds);
    Ui("LB_Nobody").Show(lines.empty());
    lines.resize(std::min(lines.size(), kSlots));
    Kit::Fill(Ui("Grid"), lines, ShowBossLine);
}

// --- the whole rankings

void BossRankBox::Initialize()
{
    CloseBossBoxBy(Ui());
    for (const auto& [tab, button] :
        { std::pair { kPersons, "BT_Person" }, { kGuilds, "BT_Guild" }, { kGoals, "BT_Leader" } }) {
        Tabs::On(Ui()).Add(Ui(button), [this, tab = tab] {
            _tab = tab;
            Ui("FR_Ranking").Show(tab != kGoals);
            Ui("FR_Goals").Show(tab == kGoals);
            tab == kGoals ? ShowGoals() : ShowRanking();
        });
    }
}

void BossRankBox::Open(bool shared)
{
    _shared = shared;
    Show();
    Ui("BT_Leader").Show(!shared);
    Tabs::On(Ui()).Select(!shared && PlayerData::Instance().WorldPvBossFightCount > 0 ? kGoals : kPersons);
}

void BossRankBox::OnShow() { RefreshOn({ EID_UpdateWorldPvBossAward }); }

/// A ranking stands still while it is read.
void BossRankBox::Refresh()
{
    Ui("BT_Leader").Dot(UI_WorldPvBoss::HasAchievementRedPoint());
    if (_tab == kGoals) {
        ShowGoals();
    }
}

void BossRankBox::ShowRanking()
{
    const std::vector<SampleRankInfo> lines = BossRanking(_tab == kGuilds, _shared);
    Kit::Fill(Ui("Lines"), lines, ShowBossLine);
    Kit::ScrollTo(Ui("Lines"));
    ShowOwnBossLine(Ui(), lines, _tab == kGuilds);
}

void BossRankBox::ShowGoals()
{
    static constexpr int kGoal = 530525;
    Kit::Fill(Ui("Goals"), LeaderGoals(), [this](View row, const RankAwardData& data) {
        const DevilLeaderRecord& record = data.record;
        row["LB_Goal"].Text(Kit::Words(kGoal, data.goal->Id, data.goal->Need));
        if (row["FR_Reached"].Show(record.LeaderID != 0).Shown()) {
            Kit::ShowHead(row["FR_Head"], { .id = record.LeaderID });
            row["LB_Name"].Literal(record.LeaderName);
            row["LB_Time"].Text(Util::GetTime03(record.FinishiedTime.Ticks()));
        }
        Kit::ShowItems(row["Awards"], data.goal->Award);
        Kit::ShowClaim(row["Claim"], data.State, [this, id = static_cast<int>(data.goal->Id)] {
            Send([id] { NetManager::Instance().RequestDevilReward(id); });
        });
    });
}

// --- the awards

void BossAwardBox::Initialize()
{
    CloseBossBoxBy(Ui());
    Tabs::On(Ui()).Add(Ui("BT_Person"), [this] {
        _shared ? ShowRankAwards<TablePVBossTable_RewardForPersonMultiServer>(Ui("Awards"))
                : ShowRankAwards<TablePVBossTable_RewardForPerson>(Ui("Awards"));
    });
    Tabs::On(Ui()).Add(Ui("BT_Guild"), [this] {
        _shared ? ShowRankAwards<TablePVBossTable_RewardForGuildMultiServer>(Ui("Awards"))
                : ShowRankAwards<TablePVBossTable_RewardForGuild>(Ui("Awards"));
    });
}

void BossAwardBox::Open(bool shared)
{
    _shared = shared;
    Show();
    Tabs::On(Ui()).Select(0);
}
