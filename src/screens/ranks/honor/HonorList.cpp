/*
 * Draws the chosen honour list, either of players or of guilds, with the player's own row apart
 * from the others, and handles likes. Refresh sets the frame and column titles for the kind, then
 * hands over to the player or the guild branch; both start each row with BeginHonorRow and then
 * show only what their list needs. The data is read from RankAwardManager and RankLook at each
 * drawing. A like is remembered when it is sent and counted by CountLike once the server has
 * answered.
 */
#include "screens/ranks/honor/HonorPages.h"

#include "core/player/PlayerGuild.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "features/ranks/RankAwardManager.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/ranks/RankLook.h"
#include "screens/ranks/honor/HonorText.h"
#include "screens/ranks/honor/UI_HonorRank.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/PlayerSettings.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

namespace {

std::vector<int> LikedIn(const HonorKind& kind) { return RankAwardManager::Instance().likeDic.Get(kind.AwardKey()); }

bool IsLiked(const HonorKind& kind, int userId) { return std::ranges::count(LikedIn(kind), userId) > 0; }

// Held at 0 from below: with a limit of 5 and 6 likes on record, the result is 0 and not -1.
int LikesLeft(const HonorKind& kind)
{
    return std::max(GameDefines::HonorLikeMaxCount - static_cast<int>(LikedIn(kind).size()), 0);
}

bool HasBest(const HonorKind& kind)
{
    return kind.list == EOtherRankType::bestAnimalPower || kind.list == EOtherRankType::bestTreasurePower;
}

// Each name returned here must also stand in the list of titles in HonorList::Refresh, or that
// title would never be switched on.
std::string_view ColumnTitleOf(const HonorKind& kind)
{
    switch (kind.list) {
    case EOtherRankType::ranking:
        return "FR_RankLB";
    case EOtherRankType::bestAnimalPower:
        return "FR_AnimalLB";
    case EOtherRankType::bestTreasurePower:
        return "FR_WeaponLB";
    case EOtherRankType::guildPower:
        return "FR_Guild";
    default:
        return "FR_LB";
    }
}

/// Medal or number, ground, and for how long the first has led. It hides all that only some lists show.
void BeginHonorRow(View row, int place, int topDays)
{
    // Indexed by place - 1, so ShowMedal may return true for places 1 to 3 only.
    constexpr std::string_view kGrounds[] = { "honey", "honey-light", "rope-light" };
    const bool medal = RankLook::ShowMedal(row, place);
    row["SP_Rank/Label"].Number(place);
    row["Lb_ListNum"].Show(!medal).Text(RankLook::Place(place));
    row["Sp_Bg"].Tint(medal ? kGrounds[place - 1] : "paper-light");
    row["SP_Champion"].Show(place == 1 && topDays > 1).Text(HonorText::DaysOnTop(topDays));
    // The same rows serve several kinds of list, so parts left over from the last drawing are
    // cleared first. Callers must therefore call this before they show anything of their own.
    for (const char* part : { "Head", "GuildHead", "LB_RankDetail", "FR_Star", "FR_Rank", "FR_Heroprafab", "BT_Zan" }) {
        row[part].Hide();
    }
    // Drops the handler that a guild row puts on the whole row; RankUpdateGuildCallBack sets its
    // own after this call.
    row.Click({});
}

// extraParam_1 is the id, looked up in the animal or the item table according to the list,
// extraParam_2 the level and extraParam_3 the stars. If the table has no such row, the cell stays
// hidden as BeginHonorRow left it.
void ShowBest(View cell, const HonorKind& kind, const RankPlayerInfo& entry)
{
    const auto id = static_cast<uint32_t>(entry.extraParam_1);
    if (const auto animal = TableAnimals::Instance()[id]; animal && kind.list == EOtherRankType::bestAnimalPower) {
        Kit::ShowIcon(cell.Show(), animal->icon, animal->quality);
        cell["LB_Level"].Text(Kit::Words("{0}级", entry.extraParam_2));
    } else if (const auto item = TableItem::Instance()[id]; item && kind.list == EOtherRankType::bestTreasurePower) {
        Kit::ShowIcon(cell.Show(), item->icon, item->itemColor);
        cell["LB_Level"].Text(Kit::Words("{0}阶", entry.extraParam_2));
    }
    Kit::ShowUnitStars(cell["parent"], entry.extraParam_3);
}

void ShowHonorValue(View row, const HonorKind& kind, int value)
{
    switch (kind.list) {
    case EOtherRankType::ranking: {
        const View grade = row["FR_Rank"].Show();
        grade["SP_PlayerGroupIcon"].Picture(GradeLook::Cup(GradeLook::OfScore(value)));
        grade["LB_PlayerGroup"].Text(GradeLook::Name(GradeLook::OfScore(value)));
        grade["LB_StarCount"].Text(Format("x{0}", TableChampionConfig::Instance().GetStarCountByScore(value)));
        break;
    }
    case EOtherRankType::superStage:
        row["FR_Star"].Show().Number(value);
        break;
    case EOtherRankType::trial_tower:
        row["LB_RankDetail"].Show().Text(Kit::Words("第{0}层", value));
        break;
    case EOtherRankType::stage_customs:
        row["LB_RankDetail"].Show().Text(HonorText::StageName(value));
        break;
    default:
        row["LB_RankDetail"].Show().Number(value);
    }
}

void OnRankPlayerClick(int userId) { RankLook::OpenPlayer(userId); }

void ShowHonored(View row, const HonorKind& kind, const RankPlayerInfo& entry, int place)
{
    const PlayerProfile& me = PlayerProfile::Instance();
    BeginHonorRow(row, place, entry.topDays);
    // The entry that RefreshRankUI builds for the own row carries no name, so the player's own
    // name comes from his profile.
    row["Lb_Playername"].Literal(entry.id == me.ID ? me.Name : entry.name);
    row["Lb_PlayerDetail"]
        .Show(!HasBest(kind))
        .Literal(entry.guildName.empty() ? Kit::Words("暂未加入公会") : entry.guildName);
    const View head = row["Head"].Show();
    Kit::ShowHead(head, entry.id == me.ID ? Kit::OwnHead() : Kit::Head { entry.id });
    head.Click([id = entry.id] { OnRankPlayerClick(id); })["SP_PlayerLevel"].Number(entry.level);
    ShowHonorValue(row, kind, entry.value);
    if (HasBest(kind) && entry.value >= 1) {
        ShowBest(row["FR_Heroprafab"], kind, entry);
    }
}

void RankUpdateGuildCallBack(View row, const RankLook::Guild& guild, int place)
{
    BeginHonorRow(row, place, guild.topDays);
    row["Lb_Playername"].Literal(guild.name);
    row["Lb_PlayerDetail"].Show().Literal(guild.ownerName);
    row["LB_RankDetail"].Show().Number(guild.power);
    const View head = row["GuildHead"].Show();
    head["SP_Icon"].Picture(RankLook::MedalOf(guild));
    head["SP_PlayerLevel"].Number(guild.level);
    // The guild is captured by value, because the reference belongs to a list that doesn't outlive
    // the drawing.
    row.Click([guild] { RankLook::OpenGuildCard(guild); });
}

}

const HonorKind& HonorList::Kind() const { return Owner<UI_HonorRank>().Kind(); }

void HonorList::Refresh()
{
    Ui("Fr_PowerDetail").Show(Kind().IsPower());
    Ui("Fr_RankDetail").Show(!Kind().IsPower());
    // Every title is set each time, so the one of the list shown before goes away.
    for (const std::string_view title : { "FR_RankLB", "FR_AnimalLB", "FR_WeaponLB", "FR_Guild", "FR_LB" }) {
        Ui("Sp_TitleBg")[title].Show(title == ColumnTitleOf(Kind()));
    }
    const bool guilds = Kind().list == EOtherRankType::guildPower;
    Ui("Sp_TitleBg/LB_Who").Text(Kit::Words(guilds ? "俱乐部" : "玩家"));
    guilds ? RefreshGuildRank() : RefreshRankUI();
}

void HonorList::Rewind()
{
    Refresh();
    Kit::ScrollTo(Frame()["Ranks"]);
}

// Draws from what is held, without asking the server, and leaves the scroll position to Rewind.
void HonorList::RefreshRankUI()
{
    constexpr int kLikesLeft = 3200039, kLastPlace = 50; // the first is a language text
    const RankAwardManager& honors = RankAwardManager::Instance();
    const std::vector<RankPlayerInfo> ranks = honors.RankPlayerInfoDic.Get(Kind().ListKey());
    Kit::FillLong(Frame()["Ranks"], ranks,
        [this](View row, const RankPlayerInfo& entry, int index) { UpdateRankItem(row, entry, index + 1); });
    Frame()["LB_zan"].Show().Text(Kit::Words(kLikesLeft, LikesLeft(Kind()), GameDefines::HonorLikeMaxCount));
    // With no ranks held the own row is hidden, and the block that reads ranks.front() is skipped.
    if (const View row = Frame()["Fr_MyDetail"].Show(!ranks.empty()); row.Shown()) {
        const MyRankInfo own = honors.MyRankInfoDic.Get(Kind().ListKey());
        // topDays is the leader's, which does no harm to other places: BeginHonorRow shows it at
        // place 1 only, where the player is the leader himself.
        const RankPlayerInfo entry { .id = PlayerProfile::Instance().ID,
            .value = own.value,
            .guildName = PlayerGuild::Instance().GuildName(),
            .level = PlayerLevel::Instance().Level,
            .topDays = ranks.front().topDays,
            .extraParam_1 = own.extraParam_1,
            .extraParam_2 = own.extraParam_2,
            .extraParam_3 = own.extraParam_3 };
        // A rank beyond the last place is passed as 0: rank 50 stays 50, rank 51 becomes 0.
        ShowHonored(row, Kind(), entry, own.rank <= kLastPlace ? own.rank : 0);
    }
}

// Only listed rows get the like button. The own row goes straight through ShowHonored, where the
// button stays hidden.
void HonorList::UpdateRankItem(View row, const RankPlayerInfo& entry, int place)
{
    ShowHonored(row, Kind(), entry, place);
    const View like = row["BT_Zan"].Show().Click([this, id = entry.id] { OnLikeClick(id); });
    like["LB_Num"].Number(entry.likeCount);
    like["SP_ZanIcon"].Tint(IsLiked(Kind(), entry.id) ? "lilac-shade" : "coral");
}

/// The list is shared with the ranking by the guilds' bosses, so it is sorted here.
void HonorList::RefreshGuildRank()
{
    std::vector<RankLook::Guild> guilds = RankLook::ListedGuilds();
    std::ranges::stable_sort(guilds, RankLook::sortByGuildPower);
    Frame()["LB_zan"].Hide();
    // Looked up after the sort, since the second value is used as the place, and before the vector
    // is moved into FillLong.
    const auto own = RankLook::OwnGuildAmong(guilds);
    if (const View row = Frame()["Fr_MyDetail"].Show(own.has_value()); own) {
        RankUpdateGuildCallBack(row, own->first, own->second);
    }
    Kit::FillLong(Frame()["Ranks"], std::move(guilds),
        [](View row, const RankLook::Guild& guild, int index) { RankUpdateGuildCallBack(row, guild, index + 1); });
}

// A repeated like is turned down before the limit is looked at, so a player already liked gets
// that message even when no likes are left.
void HonorList::OnLikeClick(int userId)
{
    if (IsLiked(Kind(), userId)) {
        Kit::Say(Kit::Words("你已经赞过该玩家了"));
    } else if (LikesLeft(Kind()) < 1) {
        Kit::Say(Kit::Words("今日点赞次数已达上限"));
    } else {
        Send([&] {
            // The list is noted with the player, because another list may be chosen before the
            // answer arrives.
            _clickLikeUserId = userId;
            _likedInList = Kind().ListKey();
            NetManager::RequestHonorRankLike(Kind().AwardKey(), userId);
        });
    }
}

void HonorList::CountLike(int64_t money)
{
    constexpr int kEarned = 3306504; // language text
    // 0 means that no like is waiting, so an answer without one changes nothing and says nothing.
    if (_clickLikeUserId == 0) {
        return;
    }
    // The end isn't tested: _likedInList is set together with the user id, from the ListKey of a
    // kind in the table.
    const auto kind = std::ranges::find(kHonorKinds, _likedInList, &HonorKind::ListKey);
    std::vector<RankPlayerInfo>& ranks = RankAwardManager::Instance().RankPlayerInfoDic[_likedInList];
    // The count goes up only if likeDic already holds the like, so the manager has to be updated
    // before this runs. The held entry itself is changed, and the redraw is left to the caller.
    if (const auto liked = std::ranges::find(ranks, _clickLikeUserId, &RankPlayerInfo::id);
        liked != ranks.end() && IsLiked(*kind, _clickLikeUserId)) {
        ++liked->likeCount;
    }
    _clickLikeUserId = 0;
    Kit::Say(Kit::Words(kEarned, Util::PetMoneyConvert(money)));
}
