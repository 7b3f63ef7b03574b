/*
 * Shows the ranking of the best players with the player's own row beneath it. The data lies in
 * PlayerScores as my_topPlayerData: Check asks the server for it when it is absent or old, and the
 * update event makes the page refresh. Refresh tells three states apart: no answer yet, a ranking
 * that hasn't opened, and an open one. ShowTopPlayer draws both the list's rows and the own row,
 * so that they look alike.
 */
#include "screens/versus/ranked/TopPlayersList.h"

#include "core/events/Ranks.h"
#include "core/events/Versus.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/RankRecords.h"
#include "engine/object/Clock.h"
#include "features/UnLockType.h"
#include "net/requests/StageRequests.h"
#include "screens/ranks/RankLook.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/lists/RankRows.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/ranks/GradeTables.h"
#include "ui/kit/Kit.h"
#include "util/OwnCity.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

namespace {

using TopPlayer = PlayerScores::TopPlayerData::TopPlayer;

/// After its first days a server ranks together with others.
bool RanksAcrossServers()
{
    constexpr uint32_t kDaysRow = 30086;
    constexpr int kUsualDays = 14;
    // The number of days comes from the client configuration; a row that is absent or holds no
    // number gives 14.
    const auto row = TableClientConfig::Instance().GetData(kDaysRow);
    const int days = row ? NumberOr(row->value, kUsualDays) : kUsualDays;
    // The comparison is strict: the day that equals the opening day plus 14 still counts as one of
    // the first days, and the next one is beyond them.
    return Util::GetLogicRefreshTime(GameDefines::serverOpenTime).AddDays(days) < Util::GameDay();
}

void ShowTopPlayer(View row, const TopPlayer& entry, int rank)
{
    // The own head comes from the local player data; others are looked up by their id.
    const bool own = entry.userid == PlayerProfile::Instance().ID;
    const auto medal = TableGuildMedal::Instance().GetData(static_cast<uint32_t>(entry.guildMedalId));
    const int grade = GradeLook::OfScore(entry.score);
    Kit::ShowRank(row,
        { .rank = rank,
            .head = own ? Kit::OwnHead() : Kit::Head { .id = entry.userid },
            .name = entry.name,
            .detail = Format("{0} {1} {2}", Kit::Level(entry.level), Util::FixedText(entry.region),
                entry.guildMedalId > 0 ? entry.guildName : ""),
            .value = Format("x{0}", TableChampionConfig::Instance().GetStarCountByScore(entry.score)) });
    // A medal id without a table row hides the icon and gives it an empty picture, so the row
    // pointer isn't read when null.
    row["SP_GuildIcon"].Show(medal != nullptr).Picture(medal ? medal->icon : "");
    row["SP_PlayerGroupIcon"].Picture(GradeLook::Cup(grade));
    row["LB_PlayerGroup"].Text(GradeLook::Name(grade));
    // The head gets its own handler beside the row's, so a tap on either opens the player. The id
    // is copied because the entry needn't live as long as the row.
    for (const View& part : { row, row["FR_Head"] }) {
        part.Click([id = entry.userid] { RankLook::OpenPlayer(id); });
    }
}

}

void TopPlayersList::Check()
{
    constexpr double kFreshFor = 60; // seconds
    // A list is asked for again once it is more than 60 seconds old. UI_Rank holds the time of the
    // last request, so this page shares it with the rank screen.
    if (!PlayerScores::Instance().my_topPlayerData
        || Clock::UnscaledNow() - UI_Rank::last_request_topplayers > kFreshFor) {
        NetManager::RequestRankingList();
    }
}

void TopPlayersList::OnShow()
{
    RefreshOn({ EID_UpdateServerRanks });
    // Rank icons are updated within the rows that stand, without a full refresh.
    Listen(EID_UpdateRankIcon, RankRows::UpdateRankIcon(Ui("FR_List"), ERankType::topPlayers));
}

void TopPlayersList::Refresh()
{
    const PlayerProfile& player = PlayerProfile::Instance();
    const Ptr<PlayerScores::TopPlayerData> top = PlayerScores::Instance().my_topPlayerData;
    const bool open = top && top->server_rank_is_open;
    // Before the first answer the empty list is shown rather than the lock, because it isn't known
    // yet whether the ranking is open.
    Ui("FR_List").Show(open || !top);
    if (Ui("Fr_Locked").Show(top && !open).Shown()) {
        // When the time runs out, the list is asked for again, and the answer replaces the lock
        // with the ranking.
        Kit::Countdown(
            Ui("Fr_Locked/LB_Time"), DateTime(top->server_rank_open_time), [] { NetManager::RequestRankingList(); },
            Util::GetTime05);
    }
    // A copy, as the own name is changed below and the shared data must keep what the server sent.
    std::vector<TopPlayer> entries = open ? top->user_list : std::vector<TopPlayer>();
    if (const auto own = std::ranges::find(entries, player.ID, &TopPlayer::userid); own != entries.end()) {
        // The server's entry may hold an older name, so the local one is put in. With other
        // servers in the list it gets the block as a prefix: block 12 and the name Ann give
        // S12-Ann.
        own->name = RanksAcrossServers() ? Format("S{0}-{1}", GameDefines::BlockId, player.Name) : player.Name;
    }
    // Indices start at 0 and places at 1.
    Kit::FillLong(Ui("FR_List"), std::move(entries),
        [](View row, const TopPlayer& entry, int index) { ShowTopPlayer(row, entry, index + 1); });
    if (Ui("FR_MyRank").Show(open).Shown()) {
        // Reached just for an open ranking, so ShowOwnRow can read my_topPlayerData without a
        // check. Another caller would have to make sure of that first.
        ShowOwnRow();
    }
}

void TopPlayersList::ShowOwnRow()
{
    const PlayerProfile& player = PlayerProfile::Instance();
    const View row = Ui("FR_MyRank");
    // Built from the local player data rather than from the list, so the row is there even for a
    // player who isn't among the best. Just the place comes from the server's answer.
    ShowTopPlayer(row,
        { .userid = player.ID,
            .name = player.Name,
            .score = PlayerScores::Instance().Score_normal,
            .level = PlayerLevel::Instance().Level,
            .region = Util::OwnCity(),
            .guildName = PlayerGuild::Instance().GuildName(),
            .guildMedalId = PlayerGuild::Instance().GuildMedalId() },
        PlayerScores::Instance().my_topPlayerData->MyRank);
    const bool unlocked = Util::IsUnlockFunction(UnLockType::Rank);
    row["LB_Locked"].Show(!unlocked);
    // These parts were filled by ShowTopPlayer above, so they have to be hidden afterwards while
    // ranked play is locked.
    for (const char* name : { "LB_PlayerGroup", "SP_PlayerGroupIcon", "SP_ValueIcon", "LB_Value" }) {
        row[name].Show(unlocked);
    }
}
