/*
 * Answers the client's requests about the weekly tournaments and runs the fights in them. Looking
 * at the fights or being ready calls a player, and Summon starts his due fight some seconds later.
 * Begin then keeps it under the duel's key until Result or TellTheOther takes it out and Settle
 * tells the outcome. Record writes that outcome to the tournament, or to the player's own entry
 * for a tryout. Shown hides what is still being fought, and PayLastTournaments mails prizes and
 * whatever was left untaken. Two handlers on onSecond follow the stages and the duels' verdicts.
 */
#include "families/TournamentAnswers.h"

#include "settings/DisplayDefines.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/Servers.h"
#include "standin/modes/arena/Tournament.h"
#include "standin/room/Units.h"
#include "standin/social/chat/Invitations.h"
#include "standin/social/chat/Mail.h"
#include "standin/social/chat/Sayings.h"
#include "standin/versus/duel/Duels.h"
#include "tables/modes/ArenaTables.h"
#include "tables/room/ItemTables.h"

#include <numeric>

namespace {

using Bout = Tournament::Match;

constexpr int kAuditionRules = 30138, kGuessPrize = 30140; // settings: fights and a win's score; item and amount
constexpr int kArenaCoins = 81193, kZone = 3, kFromLevel = 24;
constexpr double kSummonsSeconds = 4;

// The side is 1 for the left player and 2 for the right; taken is set as soon as the prize is
// handed out or mailed.
struct Guess {
    void Keep(Keeper& keep) { keep(side, taken); }
    int side = 0;
    bool taken = false;
};

/// What a player has done in one week's tournament.
struct Entry {
    void Keep(Keeper& keep) { keep(opponents, won, boxes, guesses, liked, paid); }
    // Both lists grow together, one element a fight. The won list holds 1 or 0, and its last
    // element may still change while that fight goes on.
    std::vector<int> opponents, won; // of the audition
    int boxes = 0;
    // By the group number of a knockout match.
    std::map<int, Guess> guesses;
    std::set<int> liked;
    // Set just before the letter with the prize is written, so that no later look at the same week
    // writes another.
    bool paid = false;
};

// EntryOf adds the weeks as they are needed, and PushTournament drops those that are too old.
struct Contestant {
    static constexpr auto kSavedAs = "tournament";
    void Keep(Keeper& keep) { keep(byWeek, seen, seenWeek); }
    std::map<int, Entry> byWeek;
    std::set<int> seen; // announcements
    int seenWeek = 0;
};

// One player's side of a fight. When both are real players, each has a record of his own with the
// same match and key.
struct Fight {
    void Keep(Keeper& keep) { keep(match, key, week, noted); }

    Bout match;
    std::string key; // of the duel
    // Kept from the start, so that a fight that ends after the week has turned still counts for
    // the tournament it belongs to.
    int week = Tournament::ThisWeek(); // in which he was called
    bool noted = false; // the tournament has a result of it
};

/// His last fight, until he hears how it has ended. A client that plays both sides goes on when the server is started
/// anew, and reports to the new one.
struct OpenFights {
    static constexpr auto kSavedAs = "tournamentFights";
    void Keep(Keeper& keep) { keep(byPlayer); }
    std::map<int, Fight> byPlayer;
};

// Has no Keep, so it starts empty with the server. Week 0 in told marks the very first look at the
// clock, which FollowTheClock doesn't announce.
struct Ground {
    std::pair<int, int> told {}; // the week, and how many beginnings and ends of its stages have passed
    std::set<int> called; // to a fight that begins in some seconds
    std::set<int> ready;
    bool hasResult = false; // that open pages don't show yet
};

std::map<int, Fight>& FightsOf(Realm& realm) { return realm.State<OpenFights>().byPlayer; }

// Makes an empty entry for a week that has none, even when it is only read. Where that matters,
// ask byWeek.contains first.
Entry& EntryOf(Player& player, int week) { return player.State<Contestant>().byWeek[week]; }

bool HasJoined(const Player& player, int week)
{
    // RecordOf carries the entrants of the week before into a week between servers, so those count
    // as joined without signing up again.
    return Tournament::RecordOf(player.realm, week).entrants.contains(player.id);
}

template <class List> ActionParam::List IdRecords(const List& ids)
{
    ActionParam::List records;
    std::ranges::transform(ids, std::back_inserter(records), [](int id) { return ActionParam { { "id", id } }; });
    return records;
}

// One of the two weeks is the present one and the other the last: in week 100 "same" is told of
// 100 and "other" of 99.
template <class F> ActionParam ForBoth(F tell)
{
    return { { "same", tell(Tournament::WeekOf(SameBattle)) }, { "other", tell(Tournament::WeekOf(OtherBattle)) } };
}

/// The week of a type's last tournament that has its winners.
int LastFinished(int dataType)
{
    const int week = Tournament::WeekOf(dataType);
    // The types take turns, so the one before is two weeks back. In week 101, before the final has
    // ended, OtherBattle gives 99, while SameBattle gives 100.
    return ServerTime::Now() >= Tournament::TimeOf(week, ArenaStepType::Battle_1, false) ? week : week - 2;
}

ActionParam AuditionOf(Player& player)
{
    const Entry& entry = EntryOf(player, Tournament::ThisWeek());
    const auto wins = static_cast<int>(std::ranges::count(entry.won, 1));
    // The score is worked out from the victories each time and never stored, so a corrected result
    // corrects it too.
    return { { "auditionScore", wins * Rules::Setting(kAuditionRules, 1) },
        { "auditionFights", static_cast<int>(entry.won.size()) }, { "auditionGetCount", entry.boxes } };
}

ActionParam GuessesOf(Player& player)
{
    return ForBoth([&](int week) {
        ActionParam::List records;
        for (const auto& [group, guess] : EntryOf(player, week).guesses) {
            records.push_back({ { "group", group }, { "guess", guess.side }, { "isGet", guess.taken ? 1 : 0 } });
        }
        return records;
    });
}

ActionParam LikesOf(Player& player)
{
    // ForBoth's week serves only to name the type here. The likes belong to the tournament whose
    // winners are on show, which may be two weeks older.
    return ForBoth([&](int week) { return IdRecords(EntryOf(player, LastFinished(Tournament::TypeOf(week))).liked); });
}

ActionParam Joins(Player& player)
{
    return ForBoth([&](int week) { return HasJoined(player, week) ? 1 : 0; });
}

std::string_view TitleOf(int week) { return Tournament::TypeOf(week) == SameBattle ? "本服锦标赛" : "跨服锦标赛"; }

/// Who wins again has the champion's frame already, and gets diamonds in its place.
Rewards::Items WithoutOwnedFrames(Player& player, const Rewards::Items& prize)
{
    constexpr int kHeadFrame = 11, kWorth = 100; // a type of items; diamonds
    Rewards::Items rest;
    for (const auto& [id, count] : prize) {
        const auto item = Rules::Find<TableItem>(id);
        // An id without a row in the item table counts as not owned, and is passed on as it is.
        const bool owned
            = item && item->itemtype == kHeadFrame && player.Record("headFrames", "id", static_cast<int>(item->itemId));
        // A frame he owns turns into 100 diamonds whatever its count; everything else keeps its id
        // and count.
        Rewards::Add(
            rest, owned ? Rewards::Items { { Rewards::kPaidDiamonds, kWorth } } : Rewards::Items { { id, count } });
    }
    return rest;
}

/// The letter with the prize for his place names all the places that share it.
void MailPrize(Player& player, int week)
{
    constexpr int kBehindTheGroups = 65; // who stayed in the tryouts
    const int reached = Tournament(player.realm, week).RankOf(player.id);
    // Rank 0 means that he never reached the groups, which makes him 65th.
    const int place = reached > 0 ? reached : kBehindTheGroups, type = Tournament::TypeOf(week);
    int first = 1; // that the row is for
    // Takes the rows by rising rank, each as the end of a span. After ranks 1, 2 and 4, place 3
    // falls to the row of 4, and the letter says "3 – 4". A place beyond the last row gets no
    // letter.
    for (const DataNewPVPAward& row : Rules::Rows<TableNewPVPAward>()) {
        if (row.Type != type || row.AwardType != 1) {
            continue;
        }
        if (row.Rank >= place) {
            const std::string places = first == row.Rank ? ToText(first) : Format("{0} – {1}", first, row.Rank);
            Mail::Send(player,
                { .title = std::string(TitleOf(week)),
                    .text = Format("你的名次：\n{0}", places),
                    .items = WithoutOwnedFrames(player, Rewards::FromTable(row.Award)) });
            return;
        }
        first = row.Rank + 1;
    }
}

Rewards::Items InBox() { return { { kArenaCoins, 50 }, { Rewards::kFreeDiamonds, 10 } }; }

/// False when he has opened the box for each victory, and the first one.
bool TryOpenBox(Player& player, int week)
{
    Entry& entry = EntryOf(player, week);
    // With 2 victories the counts 0, 1 and 2 pass, so three boxes open; without any victory one
    // still does.
    const bool waits = HasJoined(player, week) && entry.boxes <= std::ranges::count(entry.won, 1);
    entry.boxes += waits;
    return waits;
}

/// Of that week's tournament. Who leaves in the middle may come back until the stage ends.
std::vector<Bout> BoutsUnderWay(Realm& realm, int week)
{
    std::vector<Bout> bouts;
    for (const auto& [id, fight] : FightsOf(realm)) {
        const Player& player = *realm.Find(id);
        const Maybe<Duel> duel = Duels::Running(player);
        // The key tells whether his running duel is still the one noted here. Who is offline keeps
        // his fight in the list only during its own stage. A fight of two real players may be
        // listed twice, which is no matter to those who only ask whether it is there.
        if (fight.week == week && duel && duel->terms.key == fight.key
            && (player.IsOnline() || fight.match.step == Tournament::StepNow())) {
            bouts.push_back(fight.match);
        }
    }
    return bouts;
}

bool IsAmong(const std::vector<Bout>& bouts, const Bout& match)
{
    // Compares the same three values that a saved winner is found by. The winner is left out,
    // because Shown clears it on its side.
    return std::ranges::any_of(bouts, [&](const Bout& each) {
        return each.step == match.step && each.left == match.left && each.right == match.right;
    });
}

/// As others see it: the record of a fight that is still under way says only what it comes to if the player leaves, and
/// one that goes on beyond its stage leaves open who comes next.
Tournament Shown(Realm& realm, int week)
{
    Tournament tournament(realm, week);
    const std::vector<Bout> underWay = BoutsUnderWay(realm, week);
    for (std::vector<Bout>* matches : { &tournament.groupMatches, &tournament.knockout }) {
        for (Bout& match : *matches) {
            // Opens the match in this copy alone; the saved winner stays as it is.
            match.winner = IsAmong(underWay, match) ? 0 : match.winner;
        }
    }
    // While a fight of Battle_8 goes on, the matches of Battle_4 with either of its two players
    // are left out, since who stands in them rests on a result that may change.
    std::erase_if(tournament.knockout, [&](const Bout& match) {
        return std::ranges::any_of(underWay, [&](const Bout& each) {
            return each.step < match.step && (match.Holds(each.left) || match.Holds(each.right));
        });
    });
    return tournament;
}

/// What his right guesses bring that he hasn't taken yet; they count as taken.
Rewards::Items TakeGuesses(Player& player, int week)
{
    const Rewards::Items prize
        = Rewards::FromTable({ { Rules::Setting(kGuessPrize, 0), Rules::Setting(kGuessPrize, 1) } });
    const auto& [item, base] = *prize.begin();
    std::map<int, Guess>& guesses = EntryOf(player, week).guesses;
    int pay = 0;
    for (const Bout& match : Shown(player.realm, week).knockout) {
        const auto guess = guesses.find(match.group);
        // The exchange comes last, so only a right guess on a decided match is marked as taken. An
        // open match has winner 0, which is neither side.
        if (guess != guesses.end() && match.winner == (guess->second.side == 1 ? match.left : match.right)
            && !std::exchange(guess->second.taken, true)) {
            // At least 1, so that the division below has no zero under it.
            const auto power = [&](int id) { return static_cast<float>(std::max(player.realm.Find(id)->Power(), 1)); };
            // The less likely the winner, the more it pays. With powers 3000 and 1000 and a base
            // of 10, a victory of the weaker brings 4000 / 1000 * 10 = 40, one of the stronger
            // about 13.
            pay += ToInt((power(match.left) + power(match.right)) / power(match.winner) * base);
        }
    }
    return pay > 0 ? Rewards::Items { { item, pay } } : Rewards::Items();
}

/// The screens show a cup until the next of its type begins, the boxes of its tryouts until the week's end.
void MailUntaken(Player& player, int week)
{
    Rewards::Items untaken;
    // Trying a box counts it as opened, so the week has to be compared first, or the boxes of the
    // running week would go too. The loop ends when none waits any more.
    while (week < Tournament::ThisWeek() && TryOpenBox(player, week)) {
        Rewards::Add(untaken, InBox());
    }
    // In week 102 the guesses of 100 are mailed, as 102 is of the same type. Those of 101 wait,
    // for the screens still show that cup.
    if (week < Tournament::WeekOf(Tournament::TypeOf(week))) {
        Rewards::Add(untaken, TakeGuesses(player, week));
    }
    Mail::SendUntaken(player, TitleOf(week), untaken);
}

/// A final that goes on beyond its hour is waited for.
void PayLastTournaments(Player& player)
{
    // The negated empty() is 1 while a fight of this week is under way, which puts off the whole
    // week's payment until a later call.
    const int last = Tournament::ThisWeek() - !BoutsUnderWay(player.realm, Tournament::ThisWeek()).empty();
    for (int week = Tournament::ThisWeek() - Tournament::kWeeksKept; week <= last; ++week) {
        // The paid mark is set only when the final's hour is over and he took part; asked in
        // another order, a week could be marked too early.
        if (ServerTime::Now() >= Tournament::TimeOf(week, ArenaStepType::Battle_1, false) && HasJoined(player, week)
            && !std::exchange(EntryOf(player, week).paid, true)) {
            MailPrize(player, week);
        }
        // Asks the map itself, since EntryOf would make an entry for each week he missed.
        if (player.State<Contestant>().byWeek.contains(week)) {
            MailUntaken(player, week);
        }
    }
}

void PushTournament(Player& player)
{
    // The letters below are written in this function as well, so for a player who is offline they
    // wait for a later push or for the end of a fight of his.
    if (!player.IsOnline() || player.Level() < kFromLevel) {
        return;
    }
    const int week = Tournament::ThisWeek(), firstWeek = ServerTime::DayOf(player.realm.Opened()) / 7;
    Contestant& contestant = player.State<Contestant>();
    // The week is stored whether he took part or not, so the announcements can be cleared only at
    // the first push of a week.
    if (std::exchange(contestant.seenWeek, week) != week
        && HasJoined(player, week - 1)) { // only who takes part is told again
        contestant.seen.clear();
    }
    PayLastTournaments(player);
    // Keeps as many weeks as the payment above goes back, so nothing it still looks at is dropped.
    std::erase_if(contestant.byWeek, [=](const auto& each) { return each.first < week - Tournament::kWeeksKept; });
    player.Push(2697, { { "serverId", kZone }, { "curBattleType", Tournament::TypeOf(week) }, { "unlockOther", 1 } });
    // Numbers the tournaments of each type since the server opened. Opened in week 100, it is in
    // week 103 at the second of both: (102 - 100) / 2 + 1 and (103 - 100) / 2 + 1. A week before
    // the opening counts as the first.
    player.Push(2699, ForBoth([=](int each) { return std::max(each - firstWeek, 0) / 2 + 1; }));
    player.Push(6002, {});
    player.Push(6003, Joins(player));
    player.Push(6004, { { "flags", IdRecords(contestant.seen) } });
    player.Push(6005, AuditionOf(player));
    player.Push(2693, GuessesOf(player));
    player.Push(2698, LikesOf(player));
    player.Push(6007, {});
}

/// Who has never dressed gets one of the first outfits, by his id.
int OutfitOf(const Player& player)
{
    constexpr int kOutfits = 4;
    // The id decides, so he looks the same to everyone each time: 513 % 4 = 1 gives outfit 2.
    return player.Int("leadClothesId") > 0 ? player.Int("leadClothesId") : 1 + player.id % kOutfits;
}

ActionParam Standing(Call& call)
{
    const int dataType = call.Int("dataType");
    const Tournament tournament = Shown(call.realm, Tournament::WeekOf(dataType));
    ActionParam::List players;
    const auto add = [&](int id, int group, int place, int score) {
        const Player& player = *call.realm.Find(id);
        players.push_back({ { "userId", id }, { "serverId", ServerOf(player) }, { "name", player.Name() },
            { "score", score }, { "group", group }, { "subId", place }, { "power", player.Power() },
            { "guildName", player.Text("guildName") }, { "startPower", player.Power() },
            { "roleId", OutfitOf(player) } });
    };
    // Type 1 lists the groups and any other type the knockout; a dataType of 0 gets no players at
    // all.
    if (dataType != 0 && call.Int("type") == 1) {
        for (int group = 0; group < std::ssize(tournament.groups); ++group) {
            // Places follow the draw and not the score, as the sorting in PlayKnockout is done on
            // a copy. Two victories in the group show as 6 points.
            for (int place = 0; const int id : tournament.groups[group]) {
                add(id, group + 1, ++place, 3 * tournament.Wins(id));
            }
        }
    } else if (dataType != 0) {
        for (const Bout& match : tournament.knockout) {
            // The score is 1 for the winner and 0 for the other; both have 0 while the match is
            // open.
            add(match.left, match.group, 1, match.winner == match.left);
            add(match.right, match.group, 2, match.winner == match.right);
        }
    }
    return { { "type", call.Int("type") }, { "dataType", dataType }, { "players", players } };
}

/// "kind,id,level,star;…" of a formation.
std::string UnitsOf(const Player& player)
{
    std::string units;
    for (const auto& [kind, number] :
        { std::pair { Units::Animal, ArenaUnitData::kAnimal }, { Units::Board, ArenaUnitData::kBoard } }) {
        for (const auto& [type, level, stars] : Units::InFormation(player, kind)) {
            units += Format("{0},{1},{2},{3};", number, type, level, stars);
        }
    }
    return units;
}

/// What a player's power is made of; together they are all of it.
constexpr std::pair<const char*, int> kPowers[]
    = { { "Room", 50 }, { "Prop", 15 }, { "Treasure", 12 }, { "Beast", 13 }, { "Badge", 10 } }; // in percent

Ints PowersOf(const Player& player)
{
    Ints powers;
    for (const auto& [kind, percent] : kPowers) {
        // The id shifts each share by -2 to 2 percent, so that players differ but one player's
        // parts stay put. For id 7 the shares are 50, 15, 14, 11 and 10.
        powers.push_back(player.Power() / 100 * (percent + (player.id + percent) % 5 - 2));
    }
    // The first part takes what rounding and shifting leave over. Power 12345 with id 7 gives
    // parts that add up to 12300, so the first grows from 6150 to 6195.
    powers[0] += player.Power() - std::accumulate(powers.begin(), powers.end(), 0);
    return powers;
}

/// The winner has the most in three of the five, however strong the other is.
void Yield(Ints& losing, const Ints& winning)
{
    for (const size_t place : { 0, 2, 4 }) {
        // Cuts the loser's part to 95 percent of the winner's. Against 4000 the limit is 3800, so
        // 5000 gives up 1200, and the second and fourth parts get 600 each. A part below the limit
        // stays.
        const int spare = std::max(losing[place] - winning[place] / 20 * 19, 0);
        losing[place] -= spare;
        losing[1] += spare / 2;
        // Subtracting the half already given keeps an odd spare whole, and with it the sum of the
        // parts.
        losing[3] += spare - spare / 2;
    }
}

// Needs a decided match, as a winner of 0 is no player to look up; Fights filters for that.
ActionParam FightOf(Realm& realm, const Bout& match, int key)
{
    ActionParam fight { { "group", match.group }, { "battleKey", ToText(key) } };
    // Worked out before the loop, as the loser's parts are fitted to the winner's.
    const Ints winning = PowersOf(*realm.Find(match.winner));
    for (const std::string side : { "win", "lose" }) {
        const Player& player = *realm.Find(side == "win" ? match.winner : match.Loser());
        fight.Set(side + "UserId", player.id);
        fight.Set(side + "ServerId", ServerOf(player));
        fight.Set(side + "Name", player.Name());
        fight.Set(side + "Power", player.Power());
        fight.Set(side + "LeadId", OutfitOf(player));
        fight.Set(side + "Formation", UnitsOf(player));
        Ints powers = PowersOf(player);
        if (side == "lose") {
            Yield(powers, winning);
        }
        for (size_t place = 0; place < std::size(kPowers); ++place) {
            // Makes names such as "winRoomPower" and "loseBadgePower".
            fight.Set(side + kPowers[place].first + "Power", powers[place]);
        }
    }
    return fight;
}

/// His fight of this moment, if there is one.
std::optional<Bout> DueFight(Player& player)
{
    const int week = Tournament::ThisWeek();
    const ArenaStepType step = Tournament::StepNow();
    const int fought = static_cast<int>(EntryOf(player, week).won.size());
    // Who is already in a duel has nothing due, so a second call can't start another one on top of
    // it.
    if (!HasJoined(player, week) || !player.IsOnline() || Duels::Running(player)) {
        return std::nullopt;
    }
    if (step == ArenaStepType::Audition && fought < Rules::Setting(kAuditionRules, 0)) {
        constexpr int kFirstRival = 511, kRivals = 30;
        // Steps through the ids 511 to 540. In week 100 the second fight is against 511 + 107 % 30
        // = 528. As 7 and 30 share no divisor, no rival returns before all thirty have had their
        // turn.
        return Bout { .step = step, .left = player.id, .right = kFirstRival + (week + fought * 7) % kRivals };
    }
    const Tournament tournament(player.realm, week);
    // Asks the true results and not the shown ones: a fight noted as lost at its beginning is no
    // longer open, and so isn't due again. Before the groups are drawn the list is empty.
    const std::vector<Bout>& matches = step <= ArenaStepType::Group_3 ? tournament.groupMatches : tournament.knockout;
    const auto due = std::ranges::find_if(
        matches, [&](const Bout& match) { return match.step == step && match.Holds(player.id) && match.winner == 0; });
    // The other player may be in this very match already, even though this one isn't.
    return due == matches.end() || IsAmong(BoutsUnderWay(player.realm, week), *due) ? std::nullopt
                                                                                    : std::optional(*due);
}

/// Whoever is there and free fights himself; for the others the program plays.
void Begin(Player& player, Player& other, const Bout& match, bool isFree)
{
    const Duel::Terms terms { .type = GameType::Arena };
    const Duel& duel = isFree ? Duels::Start(player, other, terms) : Duels::StartAgainstAbsent(player, other, terms);
    for (const Duel::Seat& seat : duel.seats) {
        // A seat without a player gets no record. For a real one the new record replaces that of
        // his last fight.
        if (seat.player) {
            FightsOf(player.realm)[seat.player->id] = { match, duel.terms.key };
        }
    }
}

/// He may have begun something else since he was called.
void Summon(Player& player)
{
    // However often he was called, the first timer to run takes his id out, and the later ones
    // find nothing to do.
    const bool called = player.realm.Passing<Ground>().called.erase(player.id) > 0;
    const std::optional<Bout> match = called ? DueFight(player) : std::nullopt;
    if (!match) {
        return;
    }
    Player& other = *player.realm.Find(match->Across(player.id));
    // The answers may come later, so both players have to outlive the question. The one who was
    // called is asked first, and nothing starts unless he is free.
    Invitations::AskWhetherFree(player, other, [&player, &other](bool isFree) {
        if (!isFree) {
            return;
        }
        Invitations::AskWhetherFree(other, player, [&player, &other](bool isFree) {
            const std::optional<Bout> match = DueFight(player); // the other one may have called him meanwhile
            if (match && match->Holds(other.id)) {
                // This isFree is the other player's answer: it decides between a duel of two and
                // one against the program.
                Begin(player, other, *match, isFree);
            }
        });
    });
}

void SummonSoon(Player& player)
{
    player.realm.Passing<Ground>().called.insert(player.id);
    player.realm.After(kSummonsSeconds, [&player] { Summon(player); });
}

/// No button starts a fight: who looks at a stage while his own is due is called to it.
ActionParam Fights(Call& call)
{
    Player& player = call.Who();
    const int type = call.Int("type"), dataType = call.Int("dataType"), week = Tournament::WeekOf(dataType);
    const Tournament tournament = Shown(call.realm, week);
    // Type 1 starts with an empty list, which the loop below fills from his own tryouts.
    std::vector<Bout> matches = type == 2 ? tournament.groupMatches
        : type == 3                       ? tournament.knockout
                                          : std::vector<Bout>();
    const Entry& entry = EntryOf(player, week);
    // Tryouts aren't among the tournament's matches, so they are put together from the two lists
    // that grow side by side.
    for (size_t i = 0; type == 1 && i < entry.won.size(); ++i) {
        matches.push_back({ .left = player.id,
            .right = entry.opponents[i],
            .winner = entry.won[i] ? player.id : entry.opponents[i] });
    }
    ActionParam::List fights;
    for (const Bout& match : matches) {
        if (match.winner != 0) {
            // The key here is just the position in this answer, counted from 1 over the decided
            // matches.
            fights.push_back(FightOf(call.realm, match, static_cast<int>(fights.size()) + 1));
        }
    }
    // Looks at the present week and stage, whichever page was asked for.
    if (DueFight(player)) {
        SummonSoon(player);
    }
    return { { "type", type }, { "dataType", dataType }, { "fights", fights } };
}

/// What a fight leads to. Nothing in tryouts and groups, where one doesn't decide.
std::string MeaningOf(ArenaStepType step, bool won)
{
    switch (step) {
    case ArenaStepType::Battle_16:
    case ArenaStepType::Battle_8:
        return won ? "你晋级了！" : "这一届到此为止";
    case ArenaStepType::Battle_4:
        return won ? "你进了决赛！" : "周日还有季军赛";
    // The losers of Battle_4 meet in Battle_2, as PlayKnockout pairs them, so its winner comes
    // third.
    case ArenaStepType::Battle_2:
        return won ? "你是季军！" : "你是第四名";
    case ArenaStepType::Battle_1:
        return won ? "你是冠军！" : "你是亚军！";
    default:
        return "";
    }
}

void Record(Player& player, Fight& fight, bool won)
{
    // Lets a fight be recorded more than once: the first time adds it, and each later one only
    // corrects the result.
    const bool isNew = !std::exchange(fight.noted, true);
    const Bout& match = fight.match;
    if (match.step != ArenaStepType::Audition) {
        // Saved under the fight's own week and pairing; a later verdict overwrites the earlier
        // one.
        Tournament(player.realm, fight.week).Decide(match, won ? player.id : match.Across(player.id));
        player.realm.Passing<Ground>().hasResult = true;
        return;
    }
    Entry& entry = EntryOf(player, fight.week);
    if (isNew) {
        entry.opponents.push_back(match.right);
        entry.won.push_back(0);
    }
    // The last element has to be this fight still. DueFight sees to that by giving no new one
    // while a duel runs.
    entry.won.back() = won;
    std::set<int>& beaten = Tournament::RecordOf(player.realm, fight.week).beaten;
    // One victory is enough to leave the list of the beaten, who get no place when the groups are
    // drawn. Who never fought a tryout isn't on it either.
    if (std::ranges::count(entry.won, 1) > 0) {
        beaten.erase(player.id);
    } else {
        beaten.insert(player.id);
    }
    player.Push(6005, AuditionOf(player));
}

/// From its first moment on a fight against the program counts as lost, unless he reports a victory: leaving the game
/// undoes none.
void NoteBegin(Call& call)
{
    auto& fights = FightsOf(call.realm);
    const auto fight = fights.find(call.Who().id);
    // Once noted, a repeated beginning can't turn a reported victory back into a defeat.
    if (fight != fights.end() && fight->second.key == call.Text("battle_key") && !fight->second.noted) {
        Record(call.Who(), fight->second, false);
    }
}

/// Keeps how his fight ended, and tells it.
ActionParam Settle(Player& player, Fight fight, bool won)
{
    // The fight is a copy that its callers have already taken out of the open ones. It still says
    // whether it was noted at its beginning, so the result is corrected and not counted twice.
    Record(player, fight, won);
    // Comes after the result is recorded, so that a final that went beyond its hour is paid by how
    // it really ended.
    PayLastTournaments(player);
    return { { "result", won ? 1 : 0 },
        { "resultStr",
            Format("{0}  {1}  {2}\n{3}", Sayings::Wording(player, player.Name()), won ? "1 : 0" : "0 : 1",
                Sayings::Wording(player, player.realm.Find(fight.match.Across(player.id))->Name()),
                Sayings::Wording(player, MeaningOf(fight.match.step, won))) } };
}

/// Between two players the winner alone reports.
void TellTheOther(Player& other, const std::string& key, bool won)
{
    auto& fights = FightsOf(other.realm);
    const auto his = fights.find(other.id);
    // An invented opponent has no open fight, and a real one may have been told already or be in
    // another fight by now. All of these end here, so callers needn't ask first.
    if (his == fights.end() || his->second.key != key) {
        return;
    }
    // Taken out before anything is told, so that his own late report finds nothing and gets an
    // empty answer.
    const Fight fight = std::move(his->second);
    fights.erase(his);
    // Only the duel with this key is closed, and only while his seat is unsettled.
    if (const Maybe<Duel> duel = Duels::Of(other); duel && duel->terms.key == key && !duel->SeatOf(other).settled) {
        Duels::Close(other);
    }
    // The same answer that he would have got for reporting it himself.
    other.Push(6001, Settle(other, fight, won));
}

/// The winner's game may be in the background, or closed, when the other one gives up.
void NoteVerdicts(Realm& realm)
{
    constexpr double kWinnersTime = 5; // seconds to report it himself
    for (auto& [id, fight] : FightsOf(realm)) {
        Player& player = *realm.Find(id);
        // Recording sets the mark through the reference, so each verdict is handled once and at
        // most one timer starts for it.
        const Maybe<Duel> duel = fight.noted ? nullptr : Duels::Of(player);
        // Goes on only when both seats have real players and the duel already knows how this one
        // has fared.
        if (!duel || duel->terms.key != fight.key || !duel->Across(player).player || !duel->SeatOf(player).won) {
            continue;
        }
        Record(player, fight, *duel->SeatOf(player).won);
        if (!*duel->SeatOf(player).won) {
            // Told later, which leaves the winner time to report and keeps the map unchanged while
            // this loop walks through it. If his report comes first, the key is gone and the timer
            // does nothing. The winner's own record stays until he reports.
            realm.After(kWinnersTime, [&player, key = fight.key] { TellTheOther(player, key, false); });
        }
    }
}

ActionParam Result(Call& call)
{
    Player& player = call.Who();
    const std::string key = call.Text("battleKey");
    const Maybe<Duel> last = Duels::Of(player);
    const Maybe<Duel> duel = last && last->terms.key == key ? last : nullptr; // he may have had another one since
    auto& fights = FightsOf(call.realm);
    const auto found = fights.find(player.id);
    if (found == fights.end() || found->second.key != key || (duel && duel->calledOff)) {
        return {}; // told again, or nobody has won
    }
    // Erased before the results go out, so that the same report sent twice counts once.
    const Fight fight = std::move(found->second);
    fights.erase(found);
    // Stands only if the duel is no longer known, as after a restart of the server; otherwise the
    // duel's verdict replaces it below.
    bool won = call.Int("winUserId") == player.id;
    if (duel) {
        const Duel::Seat& seat = duel->SeatOf(player);
        // A victory is claimed before the verdict is read, and only while the duel has none. A
        // settled seat keeps its result whatever the client says.
        if (won && !seat.won) {
            Duels::Claim(player);
        }
        won = seat.settled ? *seat.won : Duels::Close(call).won;
    }
    // Gets the opposite result, so the two sides can't both win.
    TellTheOther(*call.realm.Find(fight.match.Across(player.id)), key, !won);
    return Settle(player, fight, won);
}

ActionParam Join(Call& call)
{
    const int week = Tournament::ThisWeek();
    // A tournament between servers has no sign-up of its own, since RecordOf takes over the
    // entrants of the week before.
    Require(Tournament::TypeOf(week) == SameBattle && Tournament::StepNow() == ArenaStepType::Join
        && call.Who().Level() >= kFromLevel);
    // A set, so that joining again changes nothing.
    Tournament::RecordOf(call.realm, week).entrants.insert(call.Who().id);
    call.Push(6003, Joins(call.Who()));
    return {};
}

ActionParam TakeBox(Call& call)
{
    // The box is counted as it is checked. Only this week's can be opened here; what is left over
    // comes by mail.
    Require(TryOpenBox(call.Who(), Tournament::ThisWeek()));
    Rewards::Present(call, InBox());
    return AuditionOf(call.Who());
}

ActionParam PlaceOrTakeGuess(Call& call)
{
    const int week = Tournament::WeekOf(call.Int("dataType")), group = call.Int("group"), side = call.Int("guess");
    if (call.Int("type") == 2) {
        // Takes all right guesses of that week at once, whatever group was sent, and refuses if
        // they bring nothing.
        const Rewards::Items prize = TakeGuesses(call.Who(), week);
        Require(!prize.Empty());
        Rewards::Present(call, prize);
    } else {
        const Tournament tournament = Shown(call.realm, week);
        const auto match = std::ranges::find(tournament.knockout, group, &Bout::group);
        // The guess is stored last, after all checks have passed. A second one for the same match
        // is refused, so it can't be changed.
        Require(match != tournament.knockout.end() && match->winner == 0 && (side == 1 || side == 2)
            && EntryOf(call.Who(), week).guesses.emplace(group, Guess { side }).second);
    }
    return GuessesOf(call.Who());
}

ActionParam Winners(Call& call)
{
    const int dataType = call.Int("dataType"), week = LastFinished(dataType);
    ActionParam::List winners;
    for (const int id : Tournament(call.realm, week).Podium()) {
        const Player& player = *call.realm.Find(id);
        // The three places get 60, 30 and 20 likes on top. They are added for show and not saved
        // with those of real players.
        const int rank = static_cast<int>(winners.size()) + 1, likesOfTheInvented = 60 / rank;
        winners.push_back(
            { { "rank", rank }, { "userId", id }, { "serverId", ServerOf(player) }, { "name", player.Name() },
                { "power", player.Power() }, { "roleId", OutfitOf(player) }, { "titleId", player.Int("leadTitleId") },
                { "likes", Tournament::RecordOf(call.realm, week).likes[id] + likesOfTheInvented } });
    }
    return { { "dataType", dataType }, { "winners", winners } };
}

ActionParam Like(Call& call)
{
    const int week = LastFinished(call.Int("dataType")), winner = call.Int("userId");
    // Only someone on the podium can be liked, and once by each player in a week's tournament. The
    // order keeps a wrong id out of the saved set.
    Require(std::ranges::count(Tournament(call.realm, week).Podium(), winner) > 0
        && EntryOf(call.Who(), week).liked.insert(winner).second);
    ++Tournament::RecordOf(call.realm, week).likes[winner];
    return LikesOf(call.Who());
}

/// The invented are always ready.
ActionParam Room(Call& call)
{
    std::set<int>& ready = call.realm.Passing<Ground>().ready;
    // 1 says that he is ready and calls him to his fight, 0 only asks, and any other value takes
    // it back.
    if (const int state = call.Int("readyState"); state == 1) {
        ready.insert(call.Who().id);
        SummonSoon(call.Who());
    } else if (state != 0) {
        ready.erase(call.Who().id);
    }
    std::vector ids { call.Int("leftUserId"), call.Int("rightUserId") };
    // Leaves those of the two who are ready or invented. An id is looked up only if it isn't among
    // the ready ones.
    std::erase_if(ids, [&](int id) { return !ready.contains(id) && !Need(call.realm.Find(id)).IsInvented(); });
    return { { "ready", IdRecords(ids) } };
}

/// Whose fight is due when a stage begins is called to it, if he waits there: his client asks for the fights again. So
/// it does with every result.
void FollowTheClock(Realm& realm)
{
    const int week = Tournament::ThisWeek();
    std::pair<int, int> now { week, 0 };
    for (const DataNewPVPSchedule& row : Rules::Rows<TableNewPVPSchedule>()) {
        for (const bool isStart : { true, false }) {
            // Adds 1 for each beginning and end that has passed: three stages begun and two of
            // them over make 5. So the pair changes whenever a stage starts or ends, and when the
            // week turns.
            now.second += ServerTime::Now() >= Tournament::TimeOf(week, static_cast<ArenaStepType>(row.Id), isStart);
        }
    }
    // Stores the new state in any case. On the first look after a start the old week is 0, and
    // nobody is told.
    if (const auto before = std::exchange(realm.Passing<Ground>().told, now); before != now && before.first != 0) {
        std::ranges::for_each(realm.Players(), [](Player& player) { PushTournament(player); });
    } else if (realm.Passing<Ground>().hasResult) {
        realm.PushToAll(6007, {});
    }
    realm.Passing<Ground>().hasResult = false;
}

}

void AddTournamentAnswers(Answers& answers)
{
    answers.Add(2689, Join);
    answers.Accept({ 2690 });
    answers.Add(2691, Standing);
    answers.Add(2692, Fights);
    answers.Add(2693, PlaceOrTakeGuess);
    answers.Add(2695, Winners);
    answers.Add(2696, [](Call&) -> ActionParam {
        ActionParam::List servers;
        for (const char* name : kServerNames) {
            servers.push_back({ { "name", name } });
        }
        return { { "servers", servers } };
    });
    answers.Add(2698, Like);
    answers.Add(6001, Result);
    answers.Add(6004, [](Call& call) -> ActionParam {
        // Only numbers of real announcements get into the saved set, from 1 to JoinArena.
        Require(call.Int("flag") >= 1 && call.Int("flag") <= JoinArena);
        std::set<int>& seen = call.Who().State<Contestant>().seen;
        seen.insert(call.Int("flag"));
        return { { "flags", IdRecords(seen) } };
    });
    answers.Add(6005, TakeBox);
    answers.Add(6006, Room);
    // Hears of every 1017 that is answered; a duel whose key isn't that of his open fight is
    // passed over.
    answers.onAnswered[1017] += NoteBegin;
    answers.onTellOpen += PushTournament;
    answers.onSecond += FollowTheClock;
    answers.onSecond += NoteVerdicts;
    answers.onVeteran += [](Player& player) {
        // Marks every announcement that 6004 would accept as seen.
        for (int flag = 1; flag <= JoinArena; ++flag) {
            player.State<Contestant>().seen.insert(flag);
        }
    };
}
