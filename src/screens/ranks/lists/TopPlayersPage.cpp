/*
 * Serves two rankings with one page: the server's best by ranked score, and the tower's best by
 * floor. `_tower` chooses, and is set by `Begin` or, on showing, from the owning screen. Both ways
 * then ask for data if it is absent or over a minute old, and `Refresh` draws from what is held.
 * The two views share their list and own row, so each must show and hide the parts that the other
 * one changed.
 */
#include "screens/ranks/lists/RankPages.h"

#include "core/events/Modes.h"
#include "core/events/Ranks.h"
#include "core/events/Versus.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/RankRecords.h"
#include "engine/input/ClickListener.h"
#include "features/UnLockType.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/StageRequests.h"
#include "net/requests/TrialRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/lists/RankRows.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/OwnCity.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

namespace {

/// That of the random pieces which the letter brings.
std::string getFrameSpriteNameByQuality(int quality)
{
    // Takes the first item of the summoning type in that quality's colour; without one the name is
    // empty.
    const auto pieces = TableItem::Instance().First([=](const DataItem& item) {
        return item.itemtype == GameDefines::SummonItemType && item.itemColor == quality;
    });
    return pieces ? pieces->icon : "";
}

// The tip is visible just as long as the finger stays down.
void OnPressRankReward(Node& piece, bool pressed) { View(piece)["FR_ItemTip"].Show(pressed); }

void ShowWeeklyAward(View frame, const DataWeeklyRankReward& award)
{
    const View piece = frame["FR_Piece"], seed = frame["FR_Seed"];
    for (const View& cell : { piece, seed }) {
        Kit::ShowIcon(cell, "", award.quality);
    }
    piece["SP_PieceIcon"].Picture(getFrameSpriteNameByQuality(award.quality));
    piece["LB_PieceNum"].Text(Format("x{0}", award.reward_counts));
    ClickListener::On(piece.GetNode()).onPress.Set([](Node& pressed, bool down) { OnPressRankReward(pressed, down); });
    seed["LB_SeedNum"].Text(Format("x{0}", award.seed_count));
}

/// A medal of 0: he has none.
void ShowGuildOf(View row, int medalId, std::string_view name)
{
    // The test comes before the cast, which would turn a negative id into a huge one. An id that
    // the table lacks is treated like 0: the text for no guild is shown.
    const auto medal = medalId > 0 ? TableGuildMedal::Instance()[static_cast<uint32_t>(medalId)] : nullptr;
    const View guild = row["FR_GuildInfo"];
    guild["LB_Null"].Show(!medal);
    if (guild["SP_GuildIcon"].Show(bool(medal)).Shown()) {
        guild["SP_GuildIcon"].Picture(medal->icon);
        guild["LB_GuildName"].Literal(name);
    }
}

void ShowOwnGuild(View row)
{
    ShowGuildOf(row, PlayerGuild::Instance().GuildMedalId(), PlayerGuild::Instance().GuildName());
}

void ShowTopPlayer(View row, const PlayerScores::TopPlayerData::TopPlayer& player, int index)
{
    const PlayerProfile& me = PlayerProfile::Instance();
    const auto guilds = TableUnlockLevel::Instance()[static_cast<uint32_t>(UnLockType::Guild)];
    // A listed player who is not real shows no guild below the level that unlocks guilds. With an
    // unlock at 10, such a player of level 8 appears without one, while a real player of level 8
    // keeps his. If the unlock table has no row, nobody is held back.
    const bool tooYoung = !GameDefines::IsRealPlayer(player.userid) && guilds && player.level < guilds->unlockParam;
    // The player's own name comes from his profile, so a held list with an earlier name does not
    // show it.
    RankRows::ShowPlayer(row,
        { index + 1, { player.userid }, player.userid == me.ID ? me.Name : player.name,
            RankRows::LevelAnd(player.level, Util::FixedText(player.region)) });
    RankRows::ShowScore(row, player.score);
    // The tower's view may have left its floor label showing in this row.
    row["LB_PlayerTower"].Hide();
    ShowGuildOf(row, tooYoung ? 0 : player.guildMedalId, player.guildName);
}

// The counterpart of `ShowScore` for the tower: it hides the grade's name and stars, and puts the
// floor in a label of its own.
void ShowFloor(View row, int floor)
{
    row["LB_PlayerGroup"].Hide();
    row["SP_StarFrame"].Hide();
    row["SP_ValueIcon"].Picture("icon-tower");
    row["LB_PlayerTower"].Show().Text(Kit::Words("第{0}层", floor));
}

}

void TopPlayersPage::Initialize()
{
    Ui("BT_Gift").Click([this] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Rank_reward");
        Kit::Pop(Ui("FR_RankAwards"));
        // The table's values are copied into a vector for `Fill`. A single place is told as "3", a
        // range as "4 - 10".
        const auto all = TableWeeklyRankReward::Instance().Values();
        Kit::Fill(Ui("Awards"), std::vector(all.begin(), all.end()), [](View row, const DataWeeklyRankReward& award) {
            row["LB_Places"].Text(award.rank_min == award.rank_max
                    ? ToText(award.rank_min)
                    : Format("{0} - {1}", award.rank_min, award.rank_max));
            ShowWeeklyAward(row, award);
        });
    });
}

void TopPlayersPage::Begin(bool tower)
{
    // The flag goes first: it decides which list is asked for and which one is drawn.
    _tower = tower;
    OnClickedTopPlayers();
    Refresh();
    Kit::ScrollTo(Ui("Ranks"));
}

void TopPlayersPage::OnShow()
{
    RefreshOn({ EID_UpdateServerRanks, EID_TrialTowerRank });
    Listen(EID_UpdateRankIcon, RankRows::UpdateRankIcon(Ui("Ranks"), ERankType::topPlayers));
    // Read anew at each showing and before the request, since the screen may have changed to the
    // other ranking.
    _tower = Owner<UI_Rank>().ShowsTower();
    OnClickedTopPlayers();
}

void TopPlayersPage::OnClickedTopPlayers()
{
    constexpr double kFreshFor = 60; // seconds
    const TrialTowerManager& tower = TrialTowerManager::Instance();
    // Absent data is asked for at once, held data after more than 60 seconds, each ranking by its
    // own time. The second branch must test `_tower` again: without that, a tower list still fresh
    // would fall through and ask for the other ranking. The times are only read here, not set.
    if (_tower && (!tower.rankInfo || RankRows::IsOlderThan(kFreshFor, tower.lastRequestRankTime))) {
        Send([] { NetManager::RequestTrialTowerRank(); });
    } else if (!_tower
        && (!PlayerScores::Instance().my_topPlayerData
            || RankRows::IsOlderThan(kFreshFor, UI_Rank::last_request_topplayers))) {
        Send([] { NetManager::RequestRankingList(); });
    }
}

void TopPlayersPage::Refresh()
{
    Ui("SpecialFrame").Show(!_tower);
    Ui("FR_Tower").Show(_tower);
    Ui("FR_Rank_Area/FR_Title/LB_Group").Text(Kit::Words(_tower ? "层数" : "段位"));
    _tower ? UpdateTrialTowerRank() : UpdateTopRank();
}

void TopPlayersPage::UpdateTopRank()
{
    static constexpr int kUpTo = 20383; // language text
    const PlayerScores& me = PlayerScores::Instance();
    const auto top = me.my_topPlayerData;
    // Three cases follow. Without data neither the lock nor a list appears; with a closed ranking
    // the lock shows its countdown; with an open one the list and the own row are filled.
    const bool open = top && top->server_rank_is_open;
    if (Ui("Fr_Locked").Show(top && !open).Shown()) {
        // Runs until the ranking opens and then asks for the list, without the 60 second check.
        Kit::Countdown(
            Ui("Fr_Locked")["LB_Time"], DateTime(top->server_rank_open_time), [] { NetManager::RequestRankingList(); },
            Util::GetTime05);
    }
    Kit::FillLong(Ui("Ranks"), open ? top->user_list : decltype(top->user_list)(), &ShowTopPlayer);
    const View ownRow = Ui("FR_MyRank").Show(open);
    // The row is filled even while hidden; a closed ranking gives it rank 0.
    RankRows::ShowPlayer(ownRow, RankRows::OwnEntry(open ? top->MyRank : 0, Util::FixedText(Util::OwnCity())));
    RankRows::ShowScore(ownRow, me.Score_normal);
    ownRow["LB_PlayerTower"].Hide();
    ShowOwnGuild(ownRow);

    Kit::Countdown(Ui("LB_TimeCount"), DateTime(me.WeeklyAccountEndTime));
    const TableWeeklyRankReward& awards = TableWeeklyRankReward::Instance();
    // Either award may be null, when the ranking is closed or the table offers none, and its frame
    // is then hidden.
    const auto own = open ? awards.GetCurAward() : nullptr, next = open ? awards.GetNextAward() : nullptr;
    if (Ui("FR_Bonus").Show(bool(own)).Shown()) {
        ShowWeeklyAward(Ui("FR_Bonus"), *own);
    }
    if (Ui("FR_BonusNext").Show(bool(next)).Shown()) {
        ShowWeeklyAward(Ui("FR_BonusNext"), *next);
        // Names the last place that still earns the next award: for places 4 to 10 the text gets
        // 10.
        Ui("LB_Season").Text(Kit::Words(kUpTo, next->rank_max));
    }
}

void TopPlayersPage::UpdateTrialTowerRank()
{
    // Before the first reply a default total stands in, so the list is empty and the own row still
    // has values to show.
    const TrialTowerRankTotal ranks = TrialTowerManager::Instance().rankInfo.value_or(TrialTowerRankTotal());
    // The lock belongs to the score ranking and would stay over the tower's list after a change
    // from a closed one.
    Ui("Fr_Locked").Hide();
    Kit::FillLong(Ui("Ranks"), ranks.totalList, [](View row, const TrialTowerRankInfo& each, int i) {
        const PlayerProfile& me = PlayerProfile::Instance();
        RankRows::ShowPlayer(row,
            { i + 1, { each.userId, each.userIcon }, each.userId == me.ID ? me.Name : each.userName,
                RankRows::LevelAnd(each.level, "") });
        // In the tower's entries `rankScore` is the floor, and `guileIcon` below serves as the
        // medal's id.
        ShowFloor(row, each.rankScore);
        ShowGuildOf(row, each.guileIcon, each.guildName);
    });
    // Shown explicitly, since `UpdateTopRank` hides this row while its ranking is closed.
    const View ownRow = Ui("FR_MyRank").Show();
    RankRows::ShowPlayer(ownRow, RankRows::OwnEntry(ranks.myRank, ""));
    ShowFloor(ownRow, ranks.myScore);
    ShowOwnGuild(ownRow);
}
