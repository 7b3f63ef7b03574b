#include "engine/storage/Files.h"
#include "standin/SaveFile.h"
#include "standin/events/Activities.h"
#include "tables/events/CalendarTables.h"
#include "tests/TempFolder.h"
#include "tests/endurance/EverydayPlayer.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>

namespace {

int LengthAsked() { return std::getenv("YEAR") ? NumberOr(std::getenv("YEAR")) : 0; }

/// What each run of each event has given him. Some are paid out on the day after.
class EventRuns {
public:
    void Follow(EverydayPlayer& player)
    {
        for (const auto& [type, count] : player.taken) {
            if (const auto run = Activities::Running(player.Self(), type)) {
                _entry[type] = static_cast<int>(run->row.Id);
                ++_runs[{ type, _entry[type] }].days;
            }
            _runs[{ type, _entry[type] }].given += count - std::exchange(_known[type], count);
        }
    }
    /// Whole ones that gave nothing, of events in which he has won something at other times.
    std::string Empty() const
    {
        constexpr int kWholeRun = 7;
        std::string empty;
        for (const auto& [key, run] : _runs) {
            if (run.given == 0 && run.days >= kWholeRun && _known.at(key.first) > 0) {
                empty += Format("event {0}, entry {1}\n", key.first, key.second);
            }
        }
        return empty;
    }

private:
    struct Run {
        int days = 0, given = 0;
    };
    std::map<std::pair<int, int>, Run> _runs; // by type and entry of the calendar
    std::map<int, int> _entry, _known; // the last by type; what he had of each
};

}

/// By the weekday on which he registers. Who changes tables or the calendar has him play for a year from each, and
/// reads how he grows:
///
///     YEAR=365 tools/quick-test '*Year*'
class Year : public testing::TestWithParam<int> {
protected:
    void Print(EverydayPlayer& player, int day)
    {
        const std::clock_t now = std::clock(); // of this process alone: others may be busy
        const double seconds = static_cast<double>(now - std::exchange(_printed, now)) / CLOCKS_PER_SEC;
        _save.Save(player.World());
        const auto size = Files::Read(_folder / "players.json").value_or("").size();
        std::string levels;
        for (const int level : player.TeamLevels()) {
            levels += Format(" {0}", level);
        }
        Player& self = player.Self();
        std::printf("%s\n",
            Format("day {0}: level {1}, power {2}, animals{3}, hero boards {4}, stage {5}, gold {6}, diamonds {7}, "
                   "save {8} KB, {9:0.00} s a day",
                day, self.Level(), player.Power(), levels, player.HeroBoards(), player.FarthestStage(),
                Rewards::Count(self, Rewards::kGold), Rewards::Count(self, Rewards::kPaidDiamonds), size / 1024,
                seconds / (day - std::exchange(_printedDay, day)))
                .c_str());
        std::fflush(stdout);
    }

    static void PrintDeeds(const EverydayPlayer& player)
    {
        std::string deeds;
        for (const auto& [what, count] : player.done) {
            deeds += Format("{0}: {1}, ", what, count);
        }
        deeds += "\nrewards by event: ";
        for (const auto& [event, count] : player.taken) {
            deeds += count > 0 ? Format("{0}: {1}, ", event, count) : "";
        }
        deeds += "\nletters: ";
        for (const auto& [title, count] : player.letters) {
            deeds += Format("{0}: {1}, ", title, count);
        }
        std::printf("%s\n", deeds.c_str());
    }

private:
    TempFolder _folder;
    SaveFile _save { _folder.Path() };
    std::clock_t _printed = std::clock();
    int _printedDay = 0;
};

TEST_P(Year, BringsAllThatTheCalendarPromises)
{
    constexpr int kShortYear = 8, kLeaves = 5; // each fifth day he leaves all rewards for the letters
    constexpr int kAwayEach = 45, kAwayFor = 8;
    const int days = LengthAsked() > 0 ? LengthAsked() : kShortYear;
    std::set<std::string> errors;
    const Log::Sink former = Log::SetSink([&](Log::Level level, std::string_view line) {
        if (level == Log::Level::Error) {
            errors.emplace(line);
        }
    });
    const DateTime first = DateTime(2027, 1, 4, 8, 0, 0).AddDays(GetParam()); // the 4th is a Monday
    EverydayPlayer player(first);
    EventRuns runs;
    for (int day = 1; day <= days; ++day) {
        if (day % kAwayEach < kAwayEach - kAwayFor) {
            player.PlayDay(first.AddDays(day - 1), day % kLeaves != 0);
            runs.Follow(player);
        }
        if (LengthAsked() > 0 && std::ranges::count(std::array { 1, 3, 7, 14, 30, 60, 90, 180, 270, 365 }, day) > 0) {
            Print(player, day);
        }
    }
    Log::SetSink(former);
    for (const auto& [request, time] : player.refused) {
        ADD_FAILURE() << request << ", " << time;
    }
    for (const std::string& error : errors) {
        ADD_FAILURE() << error;
    }
    EXPECT_EQ(runs.Empty(), "");
    EXPECT_GE(player.letters["没领的奖励"], days / (2 * kLeaves));
    constexpr int kUntilAllIsOpen = 60;
    for (const auto& [what, count] : player.done) {
        EXPECT_TRUE(count > 0 || days < kUntilAllIsOpen) << what;
    }
    if (LengthAsked() > 0) {
        PrintDeeds(player);
    }
}

INSTANTIATE_TEST_SUITE_P(Weekdays, Year, testing::Range(0, LengthAsked() > 0 ? 7 : 1));
