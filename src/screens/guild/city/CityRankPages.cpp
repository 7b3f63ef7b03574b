/*
 * Draws two ranking pop-ups from lists that the season object keeps: the guilds fighting for one
 * city, and the season's guilds or players. Opening a page or choosing a tab asks the server for a
 * list only when the kept one is stale. Server events then lead through Refresh to a redraw from
 * the same season data, so no list is held here, just the city or the kind of ranking that is
 * chosen. A like takes the same way round: it is sent from a row, and its event redraws the list.
 */
#include "screens/guild/city/CityRankPages.h"

#include "core/player/PlayerProfile.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildWarRequests.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

std::string GuildWithGroup(int group, std::string_view guildName)
{
    return Kit::Words("【{0}】{1}", GVGManager::GetGroupConfig(group).shortName, guildName);
}

}

void CityGuildRanking::Open(int cityId)
{
    // Stored before Show, because Refresh has no argument and reads the city from this field.
    _cityId = cityId;
    Show();
    // A missing list is tested first, which keeps the read of requestTime valid. A list younger
    // than mineStaySecond is shown without a request.
    if (const auto list = Season().GetListInfo(cityId);
        !list || CityLook::IsStale(list->requestTime, GVGManager::mineStaySecond)) {
        NetManager::RequestGVGMineUpdate(cityId);
    }
}

void CityGuildRanking::RefreshHistoryRank(int cityId)
{
    const auto city = GVGManager::CityRow(cityId);
    if (!city) {
        return;
    }
    const View left = Ui("FR_Left");
    left["FR_CityPicture"].Picture(CityLook::CityPicture(city->cityLevel));
    CityLook::ShowPlate(left, cityId);
    Kit::ShowItems(left["FR_Awards"], city->awardList);

    const std::vector<GVGHistoryInfo> guilds = Season().GetCityRankList(cityId);
    // The place is the index in the list, so the order from GetCityRankList is the ranking. A
    // guild that gave up still uses up its index: if the second of three gave up, the next one
    // shows 3, not 2.
    Kit::Fill(Ui("FR_Right/FR_Guilds"), guilds, [](View row, const GVGHistoryInfo& guild, int index) {
        row["LB_Rank"].Show(!guild.isGiveUp).Number(index + 1);
        row["LB_GiveUp"].Show(guild.isGiveUp);
        CityLook::WriteGuild(row["LB_GuildName"], guild.guildId, GuildWithGroup(guild.group, guild.guildName));
        row["LB_Score"].Number(guild.histroyScore);
        row["LB_Speed"].Text(!guild.isGiveUp && guild.curHourScore > 0 ? Format("+{0}/h", guild.curHourScore) : "");
    });
    // The name comes from MyGuild and not from the list, so this row is complete for a guild that
    // isn't in it; the score is then 0.
    const auto own = std::ranges::find(guilds, MyGuild::Id(), &GVGHistoryInfo::guildId);
    Ui("FR_Rank_My/LB_GuildName").Literal(GuildWithGroup(Season().myGvgGroup, MyGuild::Get()->name));
    Ui("FR_Rank_My/LB_Score").Number(own == guilds.end() ? 0 : own->histroyScore);
}

void CitySeasonRanking::Initialize()
{
    CityPopUp::Initialize();
    Tabs& tabs = Tabs::On(Ui());
    // The score tab must be added first, since Open selects tab 0 and means the guilds.
    tabs.Add(Ui("BT_Score"), [this] { Choose(CityWarCodes::kGuilds); });
    tabs.Add(Ui("BT_Kill"), [this] { Choose(CityWarCodes::kPlayers); });
}

void CitySeasonRanking::Open()
{
    Show();
    Tabs::On(Ui()).Select(0);
    CityLook::TrackSection("ranking");
}

void CitySeasonRanking::Choose(int rankType)
{
    _rankType = rankType;
    // What is already kept is drawn before any request, and the list starts from its top because
    // the other kind was shown before.
    RefreshRank(true);
    // Guilds and players have separate request times, so a fresh guild list doesn't hold back a
    // request for the players.
    const DateTime came = rankType == CityWarCodes::kPlayers ? Season().playerRequestTime : Season().guildRequestTime;
    if (CityLook::IsStale(came, GVGManager::rankRetainSecond)) {
        NetManager::RequestGVGRankUpdate(rankType);
    }
}

void CitySeasonRanking::RefreshRank(bool needReset)
{
    SetRankButton(_rankType);
    ShowRank(_rankType, needReset);
}

void CitySeasonRanking::SetRankButton(int rankType)
{
    Ui("BT_Kill/Red_Point").Show(Season().CanShowRankLikeRedPoint(CityWarCodes::kPlayers));
    Ui("BT_Score/Red_Point").Show(Season().CanShowRankLikeRedPoint(CityWarCodes::kGuilds));
    Ui("FR_PersonalRank").Show(rankType == CityWarCodes::kPlayers);
    Ui("FR_ClubRank").Show(rankType == CityWarCodes::kGuilds);
}

void CitySeasonRanking::ShowRank(int rankType, bool needReset)
{
    const bool players = rankType == CityWarCodes::kPlayers;
    const auto& ranking = players ? Season().playerRankList : Season().guildRankList;
    const View part = Ui(players ? "FR_PersonalRank" : "FR_ClubRank");
    Kit::FillLong(
        part["Scroll View"], ranking, [this](View row, const Ptr<GVGRankInfo>& entry) { UpdateRankItem(row, entry); });
    // Only a choice of tab resets the scroll position. Refresh passes false, so a like far down
    // the list doesn't throw the player back to the top.
    if (needReset) {
        Kit::ScrollTo(part["Scroll View"]);
    }
    const auto own = std::ranges::find(
        ranking, players ? PlayerProfile::Instance().ID : MyGuild::Id(), [](const auto& entry) { return entry->id; });
    part["FR_MRank/FR_NotOn"].Show(own == ranking.end());
    // The row is filled only if the entry was found; otherwise `own` is end() and must not be
    // dereferenced.
    if (const View row = part["FR_MRank/FR_On"]; row.Show(own != ranking.end()).Shown()) {
        ShowEntry(row, **own);
        row["LB_Name"].Literal(players ? PlayerProfile::Instance().Name : MyGuild::Get()->name);
    }
}

void CitySeasonRanking::ShowEntry(View row, const GVGRankInfo& entry) const
{
    // Counts 1, 2, 3 along with the medals and is 3 after the loop. Rank 2 shows the second medal
    // and no number; rank 5 shows no medal and the number 5.
    int place = 0;
    for (const char* medal : { "FR_Rank/First", "FR_Rank/Second", "FR_Rank/Third" }) {
        row[medal].Show(entry.rank == ++place);
    }
    row["FR_Rank/LB_Rank"].Show(entry.rank > place).Number(entry.rank);
    row["LB_Score"].Number(entry.score);
    if (_rankType == CityWarCodes::kPlayers) {
        Kit::ShowHead(
            row["FR_Head"], entry.id == PlayerProfile::Instance().ID ? Kit::OwnHead() : Kit::Head { .id = entry.id });
    } else {
        row["FR_Head/SP_Icon"].Picture(MyGuild::MedalIcon(entry.extraparam));
    }
}

void CitySeasonRanking::UpdateRankItem(View row, const Ptr<GVGRankInfo>& entry)
{
    ShowEntry(row, *entry);
    // Rows of the list carry the server number before the name, while ShowRank gives the player's
    // own row the plain name.
    row["LB_Name"].Literal(Kit::Words("【S{0}】 {1}", entry->serverId, entry->name));
    const bool liked = Season().HasLiked(_rankType, entry->id);
    row["BT_Zan"].Picture(liked ? "ui-btn-grey" : "ui-btn-teal").Click([this, entry] { OnRankLikeClick(entry); });
    row["BT_Zan/SP_ZanIcon"].Tint(liked ? "lilac" : "paper-light");
    row["BT_Zan/LB_Num"].Number(entry->likeCount);
}

void CitySeasonRanking::OnRankLikeClick(const Ptr<GVGRankInfo>& entry)
{
    // Likes are counted for each kind of ranking, so those given to guilds don't use up those for
    // players. This test comes first: at the limit, a click on an entry already liked also gets
    // the message, below it such a click does nothing.
    if (Season().likedDic.Get(_rankType).size() >= CityWarCodes::kLikesADay) {
        Kit::Say(Kit::Words("每日最多点赞三次"));
    } else if (!Season().HasLiked(_rankType, entry->id)) {
        Send([&] {
            Season().toLikeInfo = entry;
            NetManager::RequestGVGRankLike(entry->id, _rankType);
        });
    }
}
