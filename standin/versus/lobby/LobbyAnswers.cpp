/*
 * Answers the lobby's requests and keeps each player's count of ranked wins for the day. Deeds
 * raise DailyWins, the answer to 1005 adds coins to the piggy bank, and TakeDue pays an award once
 * its wins are reached. Every change to the wins or the coins is pushed to the client in the form
 * that DailyWinsOf builds. At the end of a day the awards that are due but untaken are handed
 * over, and the new day starts from an empty DailyWins. The other answers only read players and
 * standings.
 */
#include "families/LobbyAnswers.h"
#include "core/MissionType.h"
#include "features/versus/DailyGifts.h"
#include "settings/GameType.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/account/Presence.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/missions/MissionSteps.h"
#include "standin/ranks/Standings.h"
#include "standin/ranks/season/Seasons.h"
#include "standin/role/Place.h"
#include "tables/ranks/GradeTables.h"

namespace {

constexpr int kDailyWinsAction = 2184;

struct DailyWins {
    static constexpr auto kSavedAs = "dailyWins";
    // `fought` is left out: it only bridges the time between a duel and the answer that brings its
    // coins.
    void Keep(Keeper& keep) { keep(wins, taken, collected); }

    int wins = 0;
    std::set<int> taken; // types of award
    int collected = 0; // coins that fell into the piggy bank in ranked duels
    bool fought = false; // one whose coins haven't come yet
};

// The first win of a day opens the piggy bank, and each puts something in, besides what the duels themselves bring.
constexpr int kAwards = 4, kPiggyAward = 3, kWinsOfPiggy = 3, kGoldOfPiggyWin = 500;
constexpr auto kKnowsPiggy = "knowsPiggy"; // the result of his first ranked win shows it to him

int PiggyGold(const DailyWins& today)
{
    // Two wins and 1200 collected coins make 2 * 500 + 1200 = 2200. From the third win on only the
    // collected coins add to it, and once the award is taken it shows 0 for the rest of the day.
    return today.taken.contains(kPiggyAward) ? 0
                                             : std::min(today.wins, kWinsOfPiggy) * kGoldOfPiggyWin + today.collected;
}

ActionParam DailyWinsOf(const Player& player)
{
    const DailyWins& today = player.State<DailyWins>();
    // A set counts 0 or 1, so with awards 1 and 3 taken the state reads "1,0,1,0".
    const auto state = [&](int type) { return static_cast<int>(today.taken.count(type)); };
    return { { "TodayEveryDayMissionWinCounts", today.wins }, { "RestPiggyTimes", std::min(today.wins, kWinsOfPiggy) },
        { "RequestPiggyTimes", today.wins > 0 ? kWinsOfPiggy : 0 },
        { "TodayEveryDayMissionBuffAwardMoney", PiggyGold(today) },
        { "EveryDayMissionGetAwardState", Format("{0},{1},{2},{3}", state(1), state(2), state(3), state(4)) } };
}

void PushDailyWins(Player& player) { player.Push(kDailyWinsAction, DailyWinsOf(player)); }

void CountDailyWin(Player& player, int times, int gameType)
{
    if (times > 0 && static_cast<GameType>(gameType) == GameType::Rank) {
        player.State<DailyWins>().wins += times;
        ActionParam news = DailyWinsOf(player);
        // 1 with the first ranked win ever, 0 with all later ones. It must be read before the next
        // line sets the mark.
        news.Set("bOpenAccountUnlock", 1 - player.Int(kKnowsPiggy));
        player.Set(kKnowsPiggy, 1);
        player.Push(kDailyWinsAction, news);
    }
}

/// The client counts what falls in; a result that is told twice fills nothing.
void FillPiggy(Call& call)
{
    constexpr int kMostOfADuel = 3000;
    DailyWins& today = call.Who().State<DailyWins>();
    // The exchange comes first so that the mark is used up even by a result without coins. A
    // result of 5000 coins adds 3000.
    if (std::exchange(today.fought, false) && call.Int("money_get") > 0) {
        today.collected += std::min(call.Int("money_get"), kMostOfADuel);
        PushDailyWins(call.Who());
    }
}

/// How many wins an award of the day needs; more than anybody has for one that doesn't exist.
int WinsFor(int award)
{
    const auto gift = std::ranges::find(kDailyGifts, award, &DailyGift::awardType);
    // The piggy bank has its own number of wins, whatever the table of gifts says. INT32_MAX keeps
    // IsDue false for an unknown type that a client sends.
    return award == kPiggyAward ? kWinsOfPiggy : gift != std::end(kDailyGifts) ? gift->wins : INT32_MAX;
}

bool IsDue(const DailyWins& today, int award) { return today.wins >= WinsFor(award) && !today.taken.contains(award); }

/// A gift brings half as many coins again as the wins that it needs.
Rewards::Items TakeDue(Player& player, int award)
{
    constexpr int kDiamondsOfWin = 5;
    DailyWins& today = player.State<DailyWins>();
    Require(IsDue(today, award));
    // A player without a grade yet is paid by the row of grade 1.
    const auto& grade = Need(Rules::Find<TableChampionConfig>(std::max(player.Int("grade_id"), 1)));
    // Both are worked out before the award is marked as taken, since PiggyGold gives 0 afterwards.
    const int piggy = PiggyGold(today), wins = WinsFor(award);
    today.taken.insert(award);
    // For a gift of 3 wins in a grade with a win_banana_add of 101, the coins are 3 * 101 / 2 =
    // 151, rounded down, and the diamonds 3 * 5 = 15.
    return award == kPiggyAward ? Rewards::Items { { Rewards::kGold, piggy } }
                                : Rewards::Items { { Rewards::kGold, wins * grade.win_banana_add / 2 },
                                      { Rewards::kFreeDiamonds, wins * kDiamondsOfWin } };
}

ActionParam TakeDailyGift(Call& call)
{
    constexpr int kJustAsking = 100;
    // Any other type is an award to be taken. The reply is built after that, so it already shows
    // the award as taken.
    if (call.Int("type") != kJustAsking) {
        Rewards::Present(call, TakeDue(call.Who(), call.Int("type")));
    }
    return DailyWinsOf(call.Who());
}

/// The wins that are missing today count as fought, and each brings a chest while the yard has room.
ActionParam WinTheRest(Call& call)
{
    constexpr int kPlainChest = 1001;
    Player& player = call.Who();
    DailyWins& today = player.State<DailyWins>();
    const int needed = Rules::Setting(30147);
    Require(today.wins < kDailyGiftWins && player.Int("today_relax_rank_win_count") > 0 && player.Level() >= needed);
    for (const MissionType counted : { MissionType::获得胜利, MissionType::完成战斗 }) {
        // Told before the loop below raises `wins`, while the difference is still the number of
        // missing wins.
        player.Did(Deeds::kMissionStep, kDailyGiftWins - today.wins, static_cast<int>(counted));
    }
    std::string places;
    // Wins are raised here directly and not through CountDailyWin, so the piggy bank isn't
    // introduced by them. A win counts even if its chest finds no room.
    for (; today.wins < kDailyGiftWins; ++today.wins) {
        // The place is asked for before Award, which may fill it. Only places that got a chest are
        // listed, as in "2,3".
        if (const int place = UnitChests::FreePlace(player); UnitChests::Award(player, kPlainChest)) {
            places += (places.empty() ? "" : ",") + ToText(place);
        }
    }
    PushDailyWins(player);
    return { { "indexStr", places } };
}

ActionParam TellTopPlayers(Call& call)
{
    constexpr size_t kLongest = 100;
    const Player& asker = call.Who();
    const auto standings = TopPlayers(call.realm);
    ActionParam::List entries;
    for (const auto& [each, score] : standings) {
        // Only the list is cut at 100. The asker's own place below comes from all the standings,
        // so somebody at 250 still learns it.
        if (entries.size() < kLongest) {
            entries.push_back({ { "id", each->id }, { "name", each->Name() }, { "level", each->Level() },
                { "score", score }, { "region", PlaceOf(*each) }, { "guildname", each->Text("guildName") },
                { "medalid", each->Int("guildMedalId") } });
        }
    }
    return { { "Children_1", entries }, { "myrank", PlaceAmong(standings, asker) }, { "rank_is_open", 1 },
        { "weekly_endtime", Seasons::EndOfWeek(Seasons::RunningWeek()).Ticks() } };
}

ActionParam HeadOfPlayer(Call& call)
{
    const Maybe<Player> owner = call.realm.Find(call.Int("user_id"));
    // An unknown id gets an empty answer.
    return owner ? ActionParam { { "str_icon", owner->Icon() }, { "head_frame_id", owner->Frame() } } : ActionParam();
}

/// A few of the others who are about. They change every few minutes.
ActionParam HallWalkersOf(Call& call)
{
    constexpr int kWalkers = 5;
    Realm& realm = call.realm;
    auto others = realm.Players();
    std::erase_if(
        others, [id = call.Who().id](const Player& each) { return each.id == id || !Presence::IsAbout(each); });
    ActionParam::List walkers;
    // Ends early when fewer than five others are about, and leaves the list empty if there is
    // nobody.
    while (std::ssize(walkers) < kWalkers && !others.empty()) {
        const auto drawn = others.begin() + realm.Draw(0, static_cast<int>(others.size()) - 1);
        const Player& walker = *drawn;
        // Each walker has an end time of his own, three to five minutes ahead, so they don't all
        // change at once.
        walkers.push_back({ { "userId", walker.id }, { "name", walker.Name() },
            { "leadId", walker.Int("leadClothesId") }, { "titleId", walker.Int("leadTitleId") },
            { "endTime", ServerTime::Now().AddSeconds(realm.Draw(180, 300)) }, { "walkTime", realm.Draw(4, 12) } });
        // Whoever was drawn leaves the list, so nobody walks twice.
        others.erase(drawn);
    }
    return { { "Children_1", walkers } };
}

}

void AddLobbyAnswers(Answers& answers)
{
    // The same number serves for the client's request and for the news that PushDailyWins sends
    // unasked.
    answers.Add(kDailyWinsAction, TakeDailyGift);
    answers.Add(2036, TellTopPlayers);
    answers.Add(2093, HeadOfPlayer);
    answers.Add(2901, WinTheRest);
    answers.Add(5078, [](Call&) { return ActionParam { { "success", true }, { "state", 1 } }; }); // never merged
    answers.Add(6009, HallWalkersOf);
    answers.OnDeed(Deeds::kDuelWon) += CountDailyWin;
    answers.OnDeed(Deeds::kDuelFought) += [](Player& player, int, int type) {
        // Each duel overwrites the mark, so a duel of another type after a ranked one clears it.
        player.State<DailyWins>().fought = static_cast<GameType>(type) == GameType::Rank;
    };
    answers.onAnswered[1005] += FillPiggy;
    // A veteran's next ranked win then comes with bOpenAccountUnlock 0.
    answers.onVeteran += [](Player& player) { player.Set(kKnowsPiggy, 1); };
    answers.onSnapshot +=
        [](Player& player, ActionParam& snapshot) { snapshot.Set("top_player_rank", TopRankOf(player)); };
    answers.onTell += PushDailyWins;
    // This has to happen before the reset in onNewDay, which wipes the wins and the taken awards
    // that IsDue looks at.
    answers.onDayEnds += [](Player& player, Rewards::Items& untaken) {
        for (int award = 1; award <= kAwards; ++award) {
            if (IsDue(player.State<DailyWins>(), award)) {
                Rewards::Add(untaken, TakeDue(player, award));
            }
        }
    };
    answers.onNewDay += [](Player& player) { player.State<DailyWins>() = {}; };
}
