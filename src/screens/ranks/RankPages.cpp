/*
 * Draws the pages of the rankings screen from data that PlayerData and TrialTowerManager hold
 * between visits. A page names the events that redraw it, asks the server when its data is absent
 * or too old, and lets Refresh draw whatever is there at that moment. Refresh therefore has to
 * cope with answers that haven't come yet, and runs again when they do. The helpers at the top
 * build the rows and award frames that the pages share. The guild rows also depend on
 * UI_Rank::curGuildRankType, which must be set before they are drawn.
 */
#include "screens/ranks/RankPages.h"

#include "core/player/GuildRecords.h"
#include "core/player/PlayerData.h"
#include "engine/object/Clock.h"
#include "features/modes/TrialTowerManager.h"
#include "features/ranks/OtherRanks.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/OpenScreen.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/tips/TipRecords.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/ranks/RankRewardTables.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/ChatText.h"
#include "util/text/TimeText.h"

namespace {

PlayerData& Me() { return PlayerData::Instance(); }

// `askedAt` must come from the same unscaled clock. The comparison is strict, so data that is
// exactly `seconds` old still counts as fresh.
bool IsOlderThan(double seconds, double askedAt) { return Clock::UnscaledNow() - askedAt > seconds; }

std::string LevelAnd(int level, std::string_view more) { return Format("{0}  {1}", Kit::Words("{0}级", level), more); }

// Callers pass 0 as the rank when the player has no place to show. Without a guild the second part
// of the detail stays empty.
Kit::RankEntry OwnEntry(int rank, std::string value)
{
    const auto& guild = Me().myGuildData;
    return { rank, Kit::OwnHead(), Me().Name, LevelAnd(Me().Level, guild ? guild->name : ""), std::move(value) };
}

/// A row whose value is a ranked score: the grade's cup, and the stars within it.
void ShowScored(View row, Kit::RankEntry entry, int score)
{
    // This overwrites the value of the entry, so callers may leave it empty. The same score gives
    // the grade's name, its stars and the cup.
    entry.value = Format("{0} x{1}", GradeLook::Name(GradeLook::OfScore(score)),
        TableChampionConfig::Instance().GetStarCountByScore(score));
    Kit::ShowRank(row, entry);
    row["SP_ValueIcon"].Picture(GradeLook::Cup(GradeLook::OfScore(score)));
}

void ShowWeeklyAward(View frame, const DataWeeklyRankReward& award)
{
    // The frame must hold FR_Piece and FR_Seed, each with an LB_Num. Both the rows of the award
    // list and the two bonus frames are built that way.
    Kit::ShowIcon(frame["FR_Piece"], "room-piece", award.quality);
    frame["FR_Piece"]["LB_Num"].Show().Text(Format("x{0}", award.reward_counts));
    Kit::ShowIcon(frame["FR_Seed"], "icon-seed-ticket", award.quality);
    frame["FR_Seed"]["LB_Num"].Show().Text(Format("x{0}", award.seed_count));
}

void ShowSeasonBonus(View frame, Maybe<const DataChampionConfig> grade)
{
    // Without a grade the frame is hidden and nothing below is read, so callers may pass null, as
    // for a grade that has no next one.
    if (frame.Show(bool(grade)).Shown()) {
        frame["SP_Cup"].Picture(grade->grade_cup_icon);
        frame["LB_Cup"].Text(Kit::Words(grade->grade_name_id));
        Kit::ShowItems(frame["Bonus"],
            { { Kit::kDiamonds, grade->season_diamond_add }, { Kit::kGold, grade->season_banana_add },
                { Kit::kGuildMedals, grade->win_medal_add } });
    }
}

/// The share of its life that a guild's boss has left.
float LifeLeft(int stage, float life)
{
    // A life of 250 out of a BaseHp of 1000 gives 0.25. A stage without a table row, or with a
    // BaseHp of 0, counts as untouched and gives 1, which also avoids a division by zero.
    const auto boss = TableGuildBoss::Instance()[static_cast<uint32_t>(stage)];
    return boss && boss->BaseHp > 0 ? life / static_cast<float>(boss->BaseHp) : 1;
}

void ShowGuild(View row, int place, const PlayerData::GuildListData& guild)
{
    constexpr int kBossLeft = 20655; // language text
    // The share is rounded to tenths of a percent and then split by whole numbers: 0.4567 becomes
    // 457 tenths, shown as 45.7%.
    const int tenths = ToInt(LifeLeft(guild.bossStageID, guild.bossHPRest) * 1000 + 0.5f);
    Kit::ShowRank(row,
        { place, {}, guild.name, LevelAnd(guild.level, ""),
            UI_Rank::curGuildRankType == 1
                ? ToText(guild.power)
                : Kit::Words(kBossLeft, guild.bossStageID, Format("{0}.{1}%", tenths / 10, tenths % 10)) });
    // The entry above has an empty head, as a guild has no player's portrait. The medal is shown
    // in its place, with a general icon if the table lacks it.
    row["FR_Head"].Hide();
    const auto medal = TableGuildMedal::Instance()[static_cast<uint32_t>(guild.MedalID)];
    row["SP_Medal"].Picture(medal ? medal->icon : "icon-guild");
    // The handler keeps its own copy of the guild, because the reference may point to a local of
    // GuildRanksPage::Refresh that is gone by the time of the tap.
    row.Click([guild] {
        UI_Tips::Instance()->OpenGuildCard({ .content = guild.notice,
            .rank = guild.index,
            .member = guild.memeberCount,
            .extraParam = guild.extraMemeberCount,
            .guildID = guild.id,
            .guildName = guild.name,
            .icon = guild.MedalID,
            .level = guild.level });
    });
}

}

// --- the top players

void TopPlayersPage::Initialize()
{
    Ui("BT_Gift").Click([this] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Rank_reward");
        Kit::Pop(Ui("FR_RankAwards"));
        const auto all = TableWeeklyRankReward::Instance().Values();
        Kit::Fill(Ui("Awards"), std::vector(all.begin(), all.end()), [](View row, const DataWeeklyRankReward& award) {
            // A range of one place shows a single number, others show both ends, as in "4 - 10".
            row["LB_Places"].Text(award.rank_min == award.rank_max
                    ? ToText(award.rank_min)
                    : Format("{0} - {1}", award.rank_min, award.rank_max));
            ShowWeeklyAward(row, award);
        });
    });
}

// UI_Rank calls this on each opening, once it knows where it was opened from. `_tower` has to be
// set first, since both Ask and Refresh choose their ranking by it.
void TopPlayersPage::Begin(bool tower)
{
    _tower = tower;
    Ask();
    Refresh();
    Kit::ScrollTo(Ui("Ranks"));
}

void TopPlayersPage::OnShow()
{
    RefreshOn({ EID_UpdateServerRanks, EID_TrialTowerRank });
    _tower = Owner<UI_Rank>().ShowsTower();
    Ask();
}

// Each ranking has its own time stamp, and neither is written here. With an answer in hand, a
// second visit after 30 seconds draws the old data and one after 61 seconds asks again.
void TopPlayersPage::Ask()
{
    constexpr double kFreshFor = 60; // seconds
    const TrialTowerManager& tower = TrialTowerManager::Instance();
    if (_tower && (!tower.rankInfo || IsOlderThan(kFreshFor, tower.lastRequestRankTime))) {
        Send([] { NetManager::Instance().RequestTrialTowerRank(); });
    } else if (!_tower && (!Me().my_topPlayerData || IsOlderThan(kFreshFor, UI_Rank::last_request_topplayers))) {
        Send([] { NetManager::Instance().RequestRankingList(); });
    }
}

void TopPlayersPage::Refresh()
{
    Ui("SpecialFrame").Show(!_tower);
    Ui("FR_Tower").Show(_tower);
    _tower ? UpdateTrialTowerRank() : UpdateTopRank();
}

void TopPlayersPage::UpdateTopRank()
{
    static constexpr int kUpTo = 20383; // language text
    using TopPlayer = PlayerData::TopPlayerData::TopPlayer;
    const auto top = Me().my_topPlayerData;
    const bool open = top && top->server_rank_is_open;
    // There are three states: no data yet, closed and open. The lock shows only for closed, so
    // `top` is known to be there when its opening time is read.
    if (Ui("Fr_Locked").Show(top && !open).Shown()) {
        Kit::Countdown(Ui("Fr_Locked")["LB_Time"], DateTime(top->server_rank_open_time), {}, Util::GetTime05);
    }
    // Unless the ranking is open an empty list is passed, which leaves no rows from an earlier
    // drawing.
    Kit::Fill(
        Ui("Ranks"), open ? top->user_list : std::vector<TopPlayer>(), [](View row, const TopPlayer& each, int i) {
            const std::string& name = each.userid == Me().ID ? Me().Name : each.name;
            // A medal above 0 marks a member of a guild; others are shown with their region.
            const std::string& group = each.guildMedalId > 0 ? each.guildName : each.region;
            ShowScored(row, { i + 1, { each.userid }, name, LevelAnd(each.level, group) }, each.score);
        });
    // The entry is built even when the row is hidden, so the rank must be guarded here as well:
    // `top` may still be null.
    ShowScored(Ui("FR_MyRank").Show(open), OwnEntry(open ? top->MyRank : 0, ""), Me().Score_normal);
    Kit::Countdown(Ui("LB_TimeCount"), DateTime(Me().WeeklyAccountEndTime));
    const TableWeeklyRankReward& awards = TableWeeklyRankReward::Instance();
    // Both awards stay null until the ranking is open. Each is dereferenced only inside the branch
    // that its own presence has opened.
    const auto own = open ? awards.GetCurAward() : nullptr, next = open ? awards.GetNextAward() : nullptr;
    if (Ui("FR_Bonus").Show(bool(own)).Shown()) {
        ShowWeeklyAward(Ui("FR_Bonus"), *own);
    }
    if (Ui("FR_BonusNext").Show(bool(next)).Shown()) {
        ShowWeeklyAward(Ui("FR_BonusNext"), *next);
        // `rank_max` is the worst place that still earns the next award: for places 4 to 10 the
        // text names 10.
        Ui("LB_Season").Text(Kit::Words(kUpTo, next->rank_max));
    }
}

void TopPlayersPage::UpdateTrialTowerRank()
{
    // Until an answer has come, a default total stands in, so the page can be drawn without
    // further checks.
    const TrialTowerRankTotal ranks = TrialTowerManager::Instance().rankInfo.value_or(TrialTowerRankTotal());
    // Both rankings share this frame, and the top players' ranking may have left it visible.
    Ui("Fr_Locked").Hide();
    Kit::Fill(Ui("Ranks"), ranks.totalList, [](View row, const TrialTowerRankInfo& each, int i) {
        Kit::ShowRank(row,
            { i + 1, { each.userId, each.userIcon }, each.userName, LevelAnd(each.level, each.guildName),
                Kit::Words("第{0}层", each.rankScore) });
        row["SP_ValueIcon"].Picture("icon-tower");
    });
    Kit::ShowRank(Ui("FR_MyRank").Show(), OwnEntry(ranks.myRank, Kit::Words("第{0}层", ranks.myScore)));
    Ui("FR_MyRank")["SP_ValueIcon"].Picture("icon-tower");
}

// --- the championship

void ChampionshipPage::Initialize()
{
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(static_cast<EIntroDes>(10000)); });
    Ui("FR_BonusNext").Click([] { OpenScreen(UIID_UIGroupDetail); });
    Ui("BT_view").Click([this] {
        // The kings are asked for only while their list is empty, and only once the area's data is
        // there to hold it. Refresh draws at once what is known; the answer redraws the page
        // through its event.
        _kings = !_kings;
        if (_kings && Me().my_areaData && Me().my_areaData->king_group_list.empty()) {
            Send([] { NetManager::Instance().RequestRankingList_Kinggroup(); });
        }
        Refresh();
        Kit::ScrollTo(Ui("Ranks"));
    });
}

void ChampionshipPage::OnShow()
{
    constexpr double kFreshFor = 10; // seconds
    QoDataAnalyticsManager::Instance().OnEvent("UI_Rank_Wodeduanwei");
    RefreshOn({ EID_UpdateServerRanks_Week, EID_UpdateServerRanks_Kinggroup });
    if (IsOlderThan(kFreshFor, last_request_week_rank_time)) {
        // The stamp is set before the request goes out, so showing the page again within 10
        // seconds doesn't ask twice, even if no answer has come. Its starting value lies far in
        // the past, so the first showing asks.
        last_request_week_rank_time = Clock::UnscaledNow();
        Send([] { NetManager::Instance().RequestRankingList_Week(); });
    }
}

void ChampionshipPage::Refresh()
{
    static constexpr int kArea = 10194, kSeasonLeft = 10195, kOwnGroup = 20082, kSeeKings = 20083, kJoinKings = 20084;
    // A default area stands in for missing data, which spares the lines below a check for null.
    const PlayerData::AreaData area = Me().my_areaData ? *Me().my_areaData : PlayerData::AreaData();
    const TableChampionConfig& grades = TableChampionConfig::Instance();
    const auto grade = grades[static_cast<uint32_t>(area.grade_id)];
    ShowSeasonBonus(Ui("FR_Bonus"), grade);
    ShowSeasonBonus(Ui("FR_BonusNext"), grade ? grades[static_cast<uint32_t>(grade->nextid)] : nullptr);
    // Only the last digit of the id is shown: area 123 appears as 3.
    Ui("LB_area").Show(!_kings).Text(Kit::Words(kArea, area.area_id % 10));
    Ui("LB_rest_time").Text(Kit::Words(kSeasonLeft, area.rest_season_time));
    Ui("BT_view").Text(Kit::Words(_kings             ? kOwnGroup
            : Util::IsInKinggroup(Me().Score_normal) ? kJoinKings
                                                     : kSeeKings));
    // Kings are numbered by their order in the list, while the player's own group carries ranks
    // from the server. The field `level` holds wins here, as the text shows.
    Kit::Fill(Ui("Ranks"), _kings ? area.king_group_list : area.user_list, [this](View row, const auto& each, int i) {
        const std::string detail = Format("{0}  {1}", Kit::Words("{0}胜", each.level), each.province);
        ShowScored(row, { _kings ? i + 1 : each.rank, { each.userid }, each.username, detail }, each.score);
    });
}

// --- the other rankings

void OtherRanksPage::Initialize()
{
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(static_cast<EIntroDes>(10009)); });
    // The buttons are named from 1 but `kOtherRanks` is indexed from 0, so button "1" chooses
    // entry 0. All tabs share one list view, and Choose changes what it holds.
    for (size_t i = 0; i < std::size(kOtherRanks); ++i) {
        Tabs::On(Ui("Ranks")).Add(Ui("left_buttons")[ToText(i + 1)], [this, i] { Choose(i); });
    }
}

void OtherRanksPage::OnShow() { RefreshOn({ EID_OtherRankUpdate }); }

void OtherRanksPage::Choose(size_t index)
{
    constexpr double kFreshFor = 600; // seconds
    _chosen = index;
    const auto kind = static_cast<int>(kOtherRanks[index].kind);
    Ptr<PlayerData::OtherRankData>& ranks = Me().my_otherRankData;
    // The store is made on first use, because the time of the request is kept in it even before
    // any ranking has arrived.
    ranks = ranks ? ranks : MakePtr<PlayerData::OtherRankData>();
    // Age is judged for each kind by itself. While a kind has no entry, each choice of it asks
    // again, whatever its stamp says.
    if (!ranks->otherRankDic.Find(kind)
        || IsOlderThan(kFreshFor, static_cast<double>(ranks->requestOtherRankCdDic.Get(kind)))) {
        ranks->requestOtherRankCdDic.Set(kind, ToInt(Clock::UnscaledNow()));
        NetManager::Instance().RequestOtherRanks(kind);
    }
    // What is already known is drawn at once, and EID_OtherRankUpdate redraws it when the answer
    // is in.
    Refresh();
    Kit::ScrollTo(Ui("Ranks"));
}

void OtherRanksPage::Refresh()
{
    constexpr int kLeastBestScore = 14800;
    const OtherRank& shown = kOtherRanks[_chosen];
    const auto ranks = Me().my_otherRankData ? Me().my_otherRankData : MakePtr<PlayerData::OtherRankData>();
    Ui("Label_Des").Text(Kit::Words(shown.description));
    // `shown.list` is a pointer to a member of OtherRankData, so this one call serves every kind.
    // A new kind needs an entry in `kOtherRanks` rather than a branch here.
    Kit::Fill(Ui("Ranks"), *ranks.*shown.list, [](View row, const auto& each, int i) {
        Kit::ShowRank(row, { i + 1, { each.id }, each.name, LevelAnd(each.level, each.region), ToText(each.value) });
    });
    const auto own = ranks->otherRankDic.Get(static_cast<int>(shown.kind));
    // Only the ranking by best score has a threshold: with 14799 the player's place is passed as
    // 0, with 14800 his real rank is used.
    const bool counts = shown.kind != EOtherRankType::Best_Score || own.score >= kLeastBestScore;
    Kit::ShowRank(Ui("FR_MyRank"), OwnEntry(counts ? own.rank : 0, ToText(own.score)));
}

// --- the guilds

void GuildRanksPage::Initialize()
{
    // The number is both the name of the button and the type that is sent to the server.
    for (const int type : { 1, 2 }) {
        Tabs::On(Ui("Ranks")).Add(Ui("left_buttons")[ToText(type)], [this, type] { Choose(type); });
    }
}

void GuildRanksPage::OnShow() { RefreshOn({ EID_GuildListChanged }); }

/// Both types share one list, so a change of type always asks.
void GuildRanksPage::Choose(int type)
{
    constexpr int kFreshFor = 10; // minutes
    // This has to come before Refresh, since the sorting and the value in each row are chosen by
    // it.
    UI_Rank::curGuildRankType = type;
    DateTime& asked = type == 1 ? Me().lastRefreshWorldGuildListDateTime : Me().lastRefreshWorldGuildBossListDateTime;
    // The exchange must stay first, or a short circuit would leave the new type unrecorded.
    // `_listed` starts at 0, which is neither type, so the first choice always asks; going from 1
    // to 2 and back asks each time, even within ten minutes.
    if (std::exchange(_listed, type) != type || Me().guildRankDic.Empty()
        || Util::GetCurrentDateTime() > asked.AddMinutes(kFreshFor)) {
        // `asked` is a reference, so this stamps the time that belongs to the chosen type.
        asked = Util::GetCurrentDateTime();
        NetManager::Instance().RequestGuildRank(type);
    }
    Refresh();
    Kit::ScrollTo(Ui("Ranks"));
}

void GuildRanksPage::Refresh()
{
    using Guild = PlayerData::GuildListData;
    constexpr int kByPower = 20621, kByBoss = 20654; // language texts
    const bool byPower = UI_Rank::curGuildRankType == 1;
    Ui("Label_Des").Text(Kit::Words(byPower ? kByPower : kByBoss));
    std::vector<Guild> guilds;
    for (const auto& entry : Me().guildRankDic) {
        guilds.push_back(*entry.value);
    }
    // By boss, the whole part is the stage and the fraction is the damage done. Stage 3 with 25%
    // left scores 3.75, ahead of stage 3 with 60% left at 3.4, but behind an untouched stage 4 at
    // 4.0. Guilds that tie keep the order of the dictionary.
    std::ranges::stable_sort(guilds, std::greater(), [=](const Guild& guild) -> double {
        return byPower ? guild.power : guild.bossStageID + 1.0 - LifeLeft(guild.bossStageID, guild.bossHPRest);
    });
    const auto& mine = Me().myGuildData;
    if (Ui("FR_MyRank").Show(mine && mine->id > 0).Shown()) {
        const auto own = std::ranges::find(guilds, mine->id, &Guild::id);
        // The player's guild may be missing from the list; this entry then fills its row from his
        // own guild data, where `exp` serves as the power. Fields not named here, such as the
        // notice, keep their defaults.
        const Guild unlisted { .id = mine->id,
            .name = mine->name,
            .level = mine->level,
            .MedalID = mine->medalID,
            .power = mine->exp,
            .bossStageID = mine->CurBossStageID,
            .bossHPRest = mine->CurBossHp };
        // The place comes from the sorted order, counted from 1, and is 0 for a guild that isn't
        // listed.
        const bool listed = own != guilds.end();
        ShowGuild(Ui("FR_MyRank"), listed ? static_cast<int>(own - guilds.begin()) + 1 : 0, listed ? *own : unlisted);
    }
    // The list is moved away here, so this must stay last: `own` points into it.
    Kit::Fill(
        Ui("Ranks"), std::move(guilds), [](View row, const Guild& guild, int i) { ShowGuild(row, i + 1, guild); });
}

// --- the shop

void RankShopPage::OnShow()
{
    RefreshOn({ EID_UpdateRankShop });
    // Goods are asked for only while there are none; later visits show the same choice.
    if (Me().rankShopGoodsIDs.empty()) {
        Send([] { NetManager::Instance().RequestUpdateRankShopID("0,0,0", false); });
    }
}

void RankShopPage::Refresh()
{
    constexpr int kFirstPrice = 10, kMostDoublings = 20;
    Ui("point").Number(Me().RankScore);
    Kit::Fill(Ui("shop_items"), Me().rankShopGoodsIDs, [](View slot, int id) {
        const auto good = TableRankShop::Instance()[static_cast<uint32_t>(id)];
        // An id without a table row hides its slot, and `good` is read only when it exists.
        if (slot.Show(bool(good)).Shown()) {
            Kit::ShowUnit(slot["Unit"], { good->itemID, good->itemType == 1 });
            slot["Num"].Text(Format("x{0}", good->counts));
            slot["price"].Number(good->price);
        }
    });
    // Each change of goods doubles the price: 10 at first, 80 after three changes. The clamp keeps
    // the shift from being negative and the price within an int, at most 10485760.
    const int price = kFirstPrice << std::clamp(Me().RankShopChangeCounts, 0, kMostDoublings);
    Kit::ShowPrice(Ui("BT_fresh"), { Kit::kDiamonds, price }, [this] { Send([] { Me().RefreshRankShopIDs(true); }); });
}
