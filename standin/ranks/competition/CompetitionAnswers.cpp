/*
 * Runs a competition of several days in which each day has its own type of score. CompetitionWeek
 * holds a player's present day, what he has taken in it and the places of the days that have
 * ended; WeekOf enters him when the event runs for him. ScoreIn works out scores afresh whenever
 * they are needed, and PlacesAround ranks the realm by them for lists, leadership and results.
 * When a day ends, TakeAllGoals gathers what is still due, then SettleCompetitionDay stores the
 * places, mails the award and begins the next day. FollowScores keeps the client's figure up to
 * date in between.
 */
#include "families/CompetitionAnswers.h"

#include "features/ranks/CompetitionBattleType.h"
#include "settings/Animals.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/items/bag/Gear.h"
#include "standin/ranks/Standings.h"
#include "standin/room/Units.h"
#include "standin/social/chat/Mail.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/room/UnitTables.h"
#include "util/text/ServerText.h"

// The event's days count from each player's registration, so everybody has a week of his own, in which he is held
// against all others. There is one group.

namespace {

constexpr int kOnlyGroup = 1;
// The middle two follow on from the first, as 30031 and 30032. Those are looked up as rows of the
// client's configuration, the hours as settings.
enum CompetitionSetting { kAwardHours = 30030, kTopAwards, kWorshipAwards, kClosingHour = 30039 };

// All but `ended`, `run` and `toldScore` belongs to a single day. `toldScore` isn't saved; it only
// spares the client repeated news.
struct CompetitionWeek {
    struct Place {
        void Keep(Keeper& keep) { keep(rank, player, score); }
        int rank = 0, player = 0, score = 0;
    };

    static constexpr auto kSavedAs = "competition";
    void Keep(Keeper& keep) { keep(type, attended, topAwards, worships, taken, ended, run); }

    int type = 0; // of the day that the rest belongs to; 0: he takes no part
    bool attended = false;
    int topAwards = 0, worships = 0;
    // Ids of the goals taken this day.
    std::set<int> taken {};
    std::map<int, std::vector<Place>> ended {}; // by type
    int run = 0; // the calendar's entry of all these days
    int toldScore = 0; // to his client
};

/// A new run forgets the last one's results.
void BeginCompetitionDay(Player& player)
{
    CompetitionWeek& week = player.State<CompetitionWeek>();
    const auto running = Activities::Running(player, EEventType::Competition);
    // The day on which the event starts for him is day 1.
    const int day = running ? ServerTime::Today() - ServerTime::DayOf(running->start) + 1 : 0;
    const int run = running ? static_cast<int>(running->row.Id) : 0;
    // Moved out before the assignment below, which overwrites the whole week. Without a running
    // event `run` is 0, so the results of the one before are dropped then as well.
    auto ended = run == week.run ? std::move(week.ended) : decltype(week.ended)();
    week = { .type = running ? CompetitionTypeOfDay(day) : 0, .ended = std::move(ended), .run = run };
}

/// The invented own little, so their level makes up for it.
int ScoreIn(const Player& player, int type)
{
    // The last part varies from 0 to 12 by player and type, so invented players of one level don't
    // all tie: id 4 in type 3 adds 60 % 13 = 8 to his level.
    const int past = player.IsInvented() ? player.Level() + player.id * type * 5 % 13 : 0;
    const auto quality = [&](std::string_view units) {
        // Each unit is worth 2 and each star 5, so 3 units with 4 stars between them score 26.
        return past + 2 * static_cast<int>(player.List(units).size()) + 5 * SumOver(player, units, "star");
    };
    switch (static_cast<CompetitionBattleType>(type)) {
    case CompetitionBattleType::BoardLevel:
        return past + SumOver(player, Units::kBoards, "level") - 1; // the plain one shows none
    case CompetitionBattleType::Equip: {
        int sum = past;
        for (const Gear::Piece& piece : Gear::All(player)) {
            // Each piece counts 1 even when it was never strengthened.
            sum += 1 + piece.strongLevel;
        }
        return sum;
    }
    case CompetitionBattleType::BoardQuality:
        return quality(Units::kBoards);
    case CompetitionBattleType::ActorLevel:
        return past + SumOver(player, Units::kAnimals, "level");
    case CompetitionBattleType::Prop:
        return past + SumOver(player, "stones", "level") + static_cast<int>(player.List("stones").size()); // from 0
    case CompetitionBattleType::ActorQuality:
        return quality(Units::kAnimals);
    default:
        // Here an invented player gets no addition, as power is taken as it is.
        return player.Power();
    }
}

/// The best, and the player himself wherever he stands.
std::vector<CompetitionWeek::Place> PlacesAround(Player& player, int type)
{
    constexpr int kListed = 20;
    std::vector<CompetitionWeek::Place> places;
    int rank = 0;
    // StandingsBy leaves out values of 0, so 1 is added to keep players without any score in the
    // ranking, and taken off again below.
    for (const auto& [each, score] :
        StandingsBy(player.realm, [=](const Player& one) { return ScoreIn(one, type) + 1; })) {
        // The rank must be counted for everybody, so the increment stands first. A player in place
        // 57 is thus added with rank 57 after the best twenty, which makes 21 entries at most.
        if (++rank <= kListed || each == &player) {
            places.push_back({ rank, each->id, score - 1 });
        }
    }
    return places;
}

/// The animal of his picture, as his rivals know him; with a photo the one that has fought most for him.
int AnimalOf(const Player& player)
{
    const auto pictured
        = Rules::First<TableAnimals>([icon = player.Icon()](const DataAnimals& row) { return row.icon == icon; });
    return pictured ? static_cast<int>(pictured->id)
                    : std::max(player.Int("favoriteAnimalID"), Animals::Type(Species::Sheep));
}

/// The first three stand there twice: once for the podium, with their animal.
void AppendPlaces(ActionParam::List& entries, Realm& realm, int type, const std::vector<CompetitionWeek::Place>& places)
{
    constexpr int kPodium = 3;
    for (const CompetitionWeek::Place& place : places) {
        // A place holds only the player's id, so name and picture are those of now, even for a day
        // long ended, while rank and score remain as they were stored.
        const Player& player = Need(realm.Find(place.player));
        entries.push_back({ { "key", type }, { "rank", place.rank }, { "userId", player.id }, { "name", player.Name() },
            { "score", place.score }, { "groupType", kOnlyGroup } });
        if (place.rank <= kPodium) {
            // A copy of the entry just added; only this second one carries the animal.
            ActionParam onPodium = entries.back();
            onPodium.Set("topActorId", AnimalOf(player));
            entries.push_back(onPodium);
        }
    }
}

/// He joins as soon as the event runs for him.
CompetitionWeek& WeekOf(Player& player)
{
    // Type 0 is tried again at each call, so an event that begins for him during the day is
    // noticed without waiting for the next.
    if (player.State<CompetitionWeek>().type == 0) {
        BeginCompetitionDay(player);
    }
    return player.State<CompetitionWeek>();
}

void PushCompetitor(Player& player)
{
    CompetitionWeek& week = WeekOf(player);
    // Remembered so that FollowScores can tell when the client's figure is out of date.
    week.toldScore = week.type > 0 ? ScoreIn(player, week.type) : 0;
    ActionParam::List taken;
    for (const int id : week.taken) {
        taken.push_back({ { "id", id } });
    }
    player.Push(2628,
        { { "mysmallAward", week.topAwards }, { "myWorship", week.worships }, { "myScore", week.toldScore },
            { "taken", taken } });
}

ActionParam TodaysPlaces(Call& call)
{
    ActionParam::List entries;
    if (CompetitionWeek& week = WeekOf(call.Who()); week.type > 0) {
        // Looking at the list is what entitles him to the mail in SettleCompetitionDay.
        week.attended = true;
        AppendPlaces(entries, call.realm, week.type, PlacesAround(call.Who(), week.type));
    }
    PushCompetitor(call.Who());
    return { { "entries", entries } };
}

ActionParam EndedDays(Call& call)
{
    ActionParam::List entries;
    for (const auto& [type, places] : call.Who().State<CompetitionWeek>().ended) {
        AppendPlaces(entries, call.realm, type, places);
    }
    return { { "entries", entries } };
}

/// Counts it as taken; nothing before its hour.
Ints NextTimedAward(CompetitionSetting awards, int& taken)
{
    const TimeSpan sinceMidnight = ServerTime::Now() - ServerTime::StartOf(ServerTime::Today()).Date();
    const IntLists all = ServerText::Entries(Need(Rules::Find<TableClientConfig>(awards)).value, 2);
    // The number already taken picks the hour of the next award, which is never later than the
    // closing hour. With hours 12 and 18, one taken and closing at 17, the second is due at 17.
    const int due = std::min(Rules::Setting(kAwardHours, static_cast<size_t>(taken)), Rules::Setting(kClosingHour));
    // The size is tested before the index is used, and `taken` goes up only when an award is
    // really handed out. An empty result means that none is left or that it is too early.
    return taken < std::ssize(all) && sinceMidnight.TotalHours() >= due ? all[static_cast<size_t>(taken++)] : Ints();
}

/// False when the goal isn't one of the day, isn't reached or has been taken before.
bool TryTakeGoal(Player& player, const DataCompetitionAward& goal)
{
    CompetitionWeek& week = WeekOf(player);
    // The insert stands last, so a goal not yet reached stays open for later.
    return goal.type == week.type && ScoreIn(player, week.type) >= goal.score
        && week.taken.insert(static_cast<int>(goal.id)).second;
}

// Equal scores don't share the lead; only the first in the standings has it.
bool Leads(Player& player, int type) { return PlacesAround(player, type).at(0).player == player.id; }

/// And what is due to who leads.
void TakeAllGoals(Player& player, Rewards::Items& untaken)
{
    for (const DataCompetitionAward& goal : Rules::Rows<TableCompetitionAward>()) {
        // TryTakeGoal marks what it grants, so goals collected during the day aren't paid twice.
        if (TryTakeGoal(player, goal)) {
            Rewards::Add(untaken, Rewards::FromTable(goal.award));
        }
    }
    CompetitionWeek& week = WeekOf(player);
    // Each round raises `topAwards`, so the leader gets all awards that are due and still open,
    // until an empty one ends the loop.
    while (week.type > 0 && Leads(player, week.type)) {
        const Ints award = NextTimedAward(kTopAwards, week.topAwards);
        if (award.empty()) {
            break;
        }
        Rewards::Add(untaken, Rewards::FromTable({ award }));
    }
}

ActionParam TakeCompetitionAward(Call& call)
{
    Player& player = call.Who();
    CompetitionWeek& week = WeekOf(player);
    Require(week.type > 0);
    const auto kind = static_cast<CompetitionAward>(call.Int("type"));
    if (kind == CompetitionAward::Score) {
        const DataCompetitionAward& goal = Need(Rules::Find<TableCompetitionAward>(call.Int("param")));
        Require(TryTakeGoal(player, goal));
        Rewards::Present(call, Rewards::FromTable(goal.award));
    } else {
        const bool leads = Leads(player, week.type);
        // The leader may only ask for the top award and everybody else only for the one for
        // worship, so a lead lost since the client last looked is refused.
        Require(kind == (leads ? CompetitionAward::Top : CompetitionAward::Worship));
        // The two kinds are counted apart, so taking one doesn't use up the other.
        const Ints award
            = leads ? NextTimedAward(kTopAwards, week.topAwards) : NextTimedAward(kWorshipAwards, week.worships);
        Require(!award.empty());
        Rewards::Present(call, Rewards::FromTable({ award }));
    }
    PushCompetitor(player);
    return {};
}

void MailPlaceAward(Player& player, int type, int rank)
{
    const auto row = Rules::First<TableCompetitionMail>([=](const DataCompetitionMail& each) {
        // Both ends of the interval belong to it: 4 to 10 covers rank 4 as well as rank 10.
        // Without a matching row no mail is sent.
        return each.type == type && each.group == kOnlyGroup && rank >= each.interval.at(0)
            && rank <= each.interval.at(1);
    });
    if (row) {
        Mail::Send(player,
            { .title = "七日比拼",
                .text = Format("你昨天的名次：\n{0}", rank),
                .items = Rewards::FromTable(row->award) });
    }
}

/// Only who has looked at the day's list is mailed its award.
void SettleCompetitionDay(Player& player)
{
    // Invented players appear in others' rankings but keep no results and get no mail.
    if (player.IsInvented()) {
        return;
    }
    // Not through WeekOf, which would enter a player without a type into the new day, and that day
    // would then be settled as if it were over.
    CompetitionWeek& week = player.State<CompetitionWeek>();
    if (week.type > 0) {
        // Stored by type, so the list can still be shown by EndedDays when scores have moved on.
        const auto& places = week.ended[week.type] = PlacesAround(player, week.type);
        if (week.attended) {
            // The search relies on PlacesAround listing the player himself, however low he stands.
            MailPlaceAward(
                player, week.type, std::ranges::find(places, player.id, &CompetitionWeek::Place::player)->rank);
        }
    }
    // Only after the settling, as this clears the type and the mark of attendance that it reads.
    BeginCompetitionDay(player);
    player.Push(2629, {});
}

/// Whatever makes his team stronger may reach a goal.
void FollowScores(Realm& realm)
{
    for (Player& player : realm.Players()) {
        const CompetitionWeek& week = std::as_const(player).State<CompetitionWeek>();
        // The score is worked out last, and only for players who are online and take part, as this
        // runs every second. PushCompetitor then stores the new figure, so one change is told
        // once.
        if (player.IsOnline() && week.type > 0 && ScoreIn(player, week.type) != week.toldScore) {
            PushCompetitor(player);
        }
    }
}

}

void AddCompetitionAnswers(Answers& answers)
{
    answers.Add(2625, TodaysPlaces);
    answers.Add(2626, EndedDays);
    answers.Add(2627, TakeCompetitionAward);
    answers.onTellOpen += PushCompetitor;
    // TakeAllGoals needs the type and the counts of the day that ends, which SettleCompetitionDay
    // replaces.
    answers.onDayEnds += TakeAllGoals;
    answers.onNewDay += SettleCompetitionDay;
    answers.onSecond += FollowScores;
}
