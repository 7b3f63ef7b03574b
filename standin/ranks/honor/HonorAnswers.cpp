/*
 * Keeps the lists of the honour rank: who leads each kind, who first reached each award, and who
 * is liked. Survey is the centre: it takes the standings of one kind and notes leader and reachers
 * in the HonorBoard that the whole realm shares, while OwnHonors holds what one player has taken
 * and liked. The awards, dots and days at the top are read from the board without a survey of
 * their own, so requests that show them fresh must survey first.
 */
#include "families/HonorAnswers.h"

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ranks/honor/HonorValues.h"
#include "standin/social/chat/Sayings.h"
#include "standin/social/friends/Likes.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/role/RoleTables.h"

namespace {

struct HonorBoard {
    struct Reacher {
        void Keep(Keeper& keep) { keep(player, time); }
        int player = 0;
        DateTime time;
    };
    struct Leader {
        void Keep(Keeper& keep) { keep(player, keep.Days(since)); }
        int player = 0, since = 0; // a day
        // Not among the kept fields, so after loading it is 0 until Survey next runs for this
        // kind, and AwardDots marks nothing that needs more.
        int value = 0; // as it was last surveyed
    };

    static constexpr auto kSavedAs = "honorBoard";
    void Keep(Keeper& keep) { keep(reachers, leaders, likes); }
    // Counts the first day too: who leads since today has 1 day, who leads since the day before
    // yesterday has 3. The entry must have been filled by Survey, or since is still 0.
    int TopDays(int kind) { return ServerTime::Today() - leaders[kind].since + 1; }

    // In the order in which they were noted. Who is in stays in, even if his value falls later.
    std::map<int, std::vector<Reacher>> reachers; // by award: the first few
    std::map<int, Leader> leaders; // by kind
    std::map<int, std::map<int, int>> likes; // by kind and player
};

struct OwnHonors {
    static constexpr auto kSavedAs = "honors";
    void Keep(Keeper& keep) { keep(taken, liked); }
    std::set<int> taken;
    std::map<int, std::set<int>> liked; // today, by kind
};

// The key is a member function that the search applies to each kind, so one lookup serves both
// numberings, AwardKey and ListKey. A number that no kind has is refused.
const HonorKind& KindBy(int (HonorKind::*key)() const, int number)
{
    const auto kind = std::ranges::find(kHonorKinds, number, key);
    Require(kind != std::end(kHonorKinds));
    return *kind;
}

/// The list as it stands; it notes who leads and who has newly reached an award.
std::vector<Standing> Survey(Realm& realm, const HonorKind& kind)
{
    constexpr size_t kReachersKept = 5;
    HonorBoard& board = realm.State<HonorBoard>();
    const std::vector<Standing> all = HonorValues::Standings(realm, kind.award);
    // Only a change of the first place touches the date, so the same leader keeps his days. An
    // empty list leaves the last leader noted.
    if (HonorBoard::Leader& leader = board.leaders[kind.AwardKey()];
        !all.empty() && leader.player != all[0].player->id) {
        // Whoever is first noted has led since he and the server were both there.
        const int today = ServerTime::Today(), firstDay = today - all[0].player->DayOfLife() + 1;
        // Player 0 means that nobody was noted before. If today is day 100, the leader is in his
        // 10th day and the realm opened on day 95, he has led since max(95, 91) = 95. Whoever
        // replaces a noted leader starts today.
        leader
            = { all[0].player->id, leader.player == 0 ? std::max(ServerTime::DayOf(realm.Opened()), firstDay) : today };
    }
    // Set at each survey, since a leader's value can change while he stays first, and because the
    // assignment above resets it to 0.
    board.leaders[kind.AwardKey()].value = all.empty() ? 0 : all[0].value;
    for (const DataAllRankAward& award : Rules::Rows<TableAllRankAward>()) {
        if (award.type != kind.AwardKey()) {
            continue;
        }
        auto& reachers = board.reachers[static_cast<int>(award.id)];
        for (const auto& [player, value] : all) {
            // The size is tested again for each player, as the list grows in this loop. With 4
            // noted and 2 more over the mark, only the one who stands higher gets the last place.
            if (value >= award.unlock && reachers.size() < kReachersKept
                && std::ranges::count(reachers, player->id, &HonorBoard::Reacher::player) == 0) {
                reachers.push_back({ player->id, ServerTime::Now() });
            }
        }
    }
    return all;
}

// Commas part the fields and semicolons the records in FirstPlaces, so one within a name would
// shift all that follows.
std::string WithoutSeparators(std::string name)
{
    std::ranges::replace_if(name, [](char letter) { return letter == ',' || letter == ';'; }, ' ');
    return name;
}

/// Who has never dressed gets something by his id, so that the leaders differ.
int ClothesOf(const Player& player)
{
    const auto all = Rules::Rows<TableRoleClothes>();
    const int worn = player.Int("leadClothesId");
    // With 5 clothes in the table, id 13 gets index 3, and the same one each time. An empty table
    // leaves the value as it is, which also avoids a division by zero.
    return worn > 0 || all.empty() ? worn : static_cast<int>(all[static_cast<size_t>(player.id) % all.size()].id);
}

std::string FirstPlaces(const Player& reader)
{
    Realm& realm = reader.realm;
    std::vector<std::string> records;
    for (const HonorKind& kind : kHonorKinds) {
        const std::vector<Standing> all = Survey(realm, kind);
        if (all.empty()) {
            // A kind without players still fills all ten fields, so that each record has the same
            // shape.
            records.push_back(Format("{0},0,0,,0,0,0,,0,0", kind.AwardKey()));
            continue;
        }
        const Player& first = *all[0].player;
        records.push_back(Format("{0},{1},{2},{3},{4},{5},{6},{7},{8},{9}", kind.AwardKey(), first.id, all[0].value,
            WithoutSeparators(Sayings::Wording(reader, first.Name())), first.Level(), ClothesOf(first),
            realm.State<HonorBoard>().TopDays(kind.AwardKey()),
            WithoutSeparators(Sayings::Wording(reader, first.Text("guildName"))), first.Int("guildMedalId"),
            first.Int("leadTitleId")));
    }
    return Text::Join(records, ";");
}

// An award is due to everyone once anybody has reached it; the player need not be among the
// reachers himself. Each can take it once.
bool IsDue(Player& player, int award)
{
    return !player.realm.State<HonorBoard>().reachers[award].empty()
        && !player.State<OwnHonors>().taken.contains(award);
}

/// "award,mark;…" for all awards.
template <class Mark> std::string AwardMarks(Mark mark)
{
    std::vector<std::string> parts;
    for (const DataAllRankAward& award : Rules::Rows<TableAllRankAward>()) {
        parts.push_back(Format("{0},{1}", award.id, mark(award) ? 1 : 0));
    }
    return Text::Join(parts, ";");
}

ActionParam AwardStates(Player& player)
{
    return { { "states", AwardMarks([&](const DataAllRankAward& award) {
                  return player.State<OwnHonors>().taken.contains(static_cast<int>(award.id));
              }) } };
}

/// Only those that the screen offers: for what the present first place has.
ActionParam AwardDots(Player& player)
{
    std::map<int, HonorBoard::Leader>& leaders = player.realm.State<HonorBoard>().leaders;
    return { { "marks", AwardMarks([&](const DataAllRankAward& award) {
                  return leaders[award.type].value >= award.unlock && IsDue(player, static_cast<int>(award.id));
              }) } };
}

ActionParam ListReachers(Call& call)
{
    const HonorKind& kind = KindBy(&HonorKind::AwardKey, call.Int("type"));
    // Must come first: it notes new reachers for the list below, and the leader's value that the
    // pushed AwardDots compares.
    Survey(call.realm, kind);
    ActionParam::List reachers;
    for (const DataAllRankAward& award : Rules::Rows<TableAllRankAward>()) {
        const auto id = static_cast<int>(award.id);
        for (const HonorBoard::Reacher& each : call.realm.State<HonorBoard>().reachers[id]) {
            // A reacher who is no longer found in the realm is left out, as there is no name to
            // show.
            if (const auto player = call.realm.Find(each.player); player && award.type == kind.AwardKey()) {
                reachers.push_back({ { "id", id }, { "userId", each.player }, { "reachTime", each.time.Ticks() },
                    { "name", player->Name() } });
            }
        }
    }
    call.Push(2555, AwardDots(call.Who()));
    return { { "type", kind.AwardKey() }, { "reachers", reachers } };
}

ActionParam TakeHonorAwards(Call& call)
{
    Player& player = call.Who();
    IntLists goods;
    for (const DataAllRankAward& award : Rules::Rows<TableAllRankAward>()) {
        const auto id = static_cast<int>(award.id);
        // Takes either the one award with this id or all due awards of this type. Marking it as
        // taken at once makes IsDue false for it from then on.
        if ((id == call.Int("id") || award.type == call.Int("type")) && IsDue(player, id)) {
            player.State<OwnHonors>().taken.insert(id);
            goods.push_back(award.award);
        }
    }
    // Marks and goods are added together, so when this refuses, nothing has been marked.
    Require(!goods.empty());
    Rewards::Present(call, Rewards::FromTable(goods));
    return AwardStates(player);
}

ActionParam ListHonors(Call& call)
{
    constexpr size_t kListed = 50;
    const HonorKind& kind = KindBy(&HonorKind::ListKey, call.Int("rank_type"));
    const std::vector<Standing> all = Survey(call.realm, kind);
    HonorBoard& board = call.realm.State<HonorBoard>();
    ActionParam::List entries;
    for (const auto& [player, value] : std::span(all).first(std::min(all.size(), kListed))) {
        // The standings hold only the number, so the animal or treasure behind it is asked for
        // again.
        const HonorValues::Value best = HonorValues::Of(*player, kind.award);
        entries.push_back({ { "id", player->id }, { "name", player->Name() }, { "value", value },
            { "guild_name", player->Text("guildName") }, { "level", player->Level() },
            { "likeCount", board.likes[kind.AwardKey()][player->id] },
            { "topDays", entries.empty() ? board.TopDays(kind.AwardKey()) : 0 }, { "extraParam1", best.id },
            { "extraParam2", best.level }, { "extraParam3", best.stars } });
    }
    const HonorValues::Value own = HonorValues::Of(call.Who(), kind.award);
    // The place is sought among all players, so someone beyond the 50 listed still learns his own.
    return { { "Children_1", entries }, { "rank_type", kind.ListKey() }, { "my_score", std::max(own.value, 0) },
        { "my_rank", PlaceAmong(all, call.Who()) }, { "my_extraParam1", own.id }, { "my_extraParam2", own.level },
        { "my_extraParam3", own.stars } };
}

ActionParam LikePlayer(Call& call)
{
    constexpr int kMostLikes = 30015, kGoldOfALike = 200; // the first is a setting
    const int kind = KindBy(&HonorKind::AwardKey, call.Int("type")).AwardKey();
    Player& player = Need(call.realm.Find(call.Int("userId")));
    std::set<int>& liked = call.Who().State<OwnHonors>().liked[kind];
    // The limit holds for each kind by itself. It is tested before the insert, so a like beyond it
    // leaves no trace; the insert fails for a player already liked today in this kind.
    Require(std::ssize(liked) < Rules::Setting(kMostLikes) && liked.insert(player.id).second);
    // This total stays when the day changes; only the record of who liked whom is cleared.
    ++call.realm.State<HonorBoard>().likes[kind][player.id];
    // A like for oneself counts on the board and earns the gold, but is not passed on to
    // CountLike.
    if (player.id != call.Who().id) {
        CountLike(player, true);
    }
    Rewards::Give(call.Who(), { { Rewards::kGold, kGoldOfALike } });
    return { { "likes", ActionParam::List { { { "type", kind }, { "userId", player.id } } } },
        { "addMoney", kGoldOfALike } };
}

void PushLikes(Player& player)
{
    ActionParam::List likes;
    for (const auto& [kind, players] : player.State<OwnHonors>().liked) {
        for (const int id : players) {
            likes.push_back({ { "type", kind }, { "userId", id } });
        }
    }
    player.Push(2622, { { "reset", 1 }, { "likes", likes } });
}

}

void AddHonorAnswers(Answers& answers)
{
    answers.Add(2552, ListReachers);
    answers.Add(2553, TakeHonorAwards);
    answers.Add(2554, [](Call& call) -> ActionParam {
        // Surveys every kind, so it has to run before AwardDots reads the leaders' values.
        const std::string firstPlaces = FirstPlaces(call.Who());
        call.Push(2555, AwardDots(call.Who()));
        return { { "firstPlayers", firstPlaces } };
    });
    answers.Add(2555, [](Call& call) { return AwardDots(call.Who()); });
    answers.Add(2556, ListHonors);
    answers.Add(2622, LikePlayer);
    answers.onSnapshot +=
        [](Player& player, ActionParam& snapshot) { snapshot.Set("honorRankFirstStr", FirstPlaces(player)); };
    answers.onTell += [](Player& player) {
        player.Push(2553, AwardStates(player));
        player.Push(2555, AwardDots(player));
        PushLikes(player);
    };
    // Taken awards remain, so they cannot be taken again the next day.
    answers.onNewDay += [](Player& player) { player.State<OwnHonors>().liked.clear(); };
}
