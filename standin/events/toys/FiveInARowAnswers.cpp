/*
 * Keeps a board of missions whose lines bring awards. The client reports steps of a mission, which
 * are added up to its target, and a line can be taken once when all missions it requires are full.
 * The board belongs to one run of the event, so the functions get it through BoardOfRun. When the
 * event ends, full lines that weren't taken are paid out by the same check that serves the
 * requests.
 */
#include "families/FiveInARowAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/missions/NewcomerTables.h"
#include "util/text/ServerText.h"

namespace {

struct MissionBoard {
    static constexpr auto kSavedAs = "fiveInARow";
    void Keep(Keeper& keep) { keep(start, progress, taken); }
    DateTime start; // of the event that it belongs to
    std::map<int, int> progress; // by mission
    std::set<int> taken;
};

/// Each run of the event has a new one.
MissionBoard& BoardOfRun(Player& player)
{
    MissionBoard& board = player.State<MissionBoard>();
    // Only a run with another start clears the board. While no event runs, the old one stays
    // readable.
    if (const auto run = Activities::Running(player, EEventType::WuZiLianZhu); run && run->start != board.start) {
        board = {};
        board.start = run->start;
    }
    return board;
}

ActionParam BoardProgress(MissionBoard& board)
{
    std::vector<int> steps;
    for (const auto& mission : Rules::Rows<TableMissionDetail_WuZi>()) {
        // A mission without progress gets an entry of 0 here, which is why the board can't be
        // const. The numbers go out in table order and without ids.
        steps.push_back(board.progress[static_cast<int>(mission.id)]);
    }
    return { { "progress", ServerText::Joined(steps) } };
}

ActionParam HearBoardProgress(Call& call)
{
    MissionBoard& board = BoardOfRun(call.Who());
    const int id = call.Int("missionId");
    const auto mission = Rules::Find<TableMissionDetail_WuZi>(id);
    if (mission && Activities::Running(call.Who(), EEventType::WuZiLianZhu)) {
        // At 8 of 10, a step of 5 adds only 2, and a negative step adds nothing. The inner max
        // keeps the upper bound from falling below 0, which std::clamp doesn't allow.
        board.progress[id] += std::clamp(call.Int("step"), 0, std::max(mission->Target() - board.progress[id], 0));
    }
    return BoardProgress(board);
}

/// False when it isn't full or has been taken before.
bool TryTakeLine(MissionBoard& board, const DataMissionExtra_WuZi& line)
{
    return std::ranges::all_of(line.require, [&](int id) {
        // The line is marked as taken only after all its missions have passed, so a failed try
        // leaves it open.
        return board.progress[id] >= Need(Rules::Find<TableMissionDetail_WuZi>(id)).Target();
    }) && board.taken.insert(static_cast<int>(line.id)).second;
}

/// The id 0 only asks.
ActionParam TakeBoardAward(Call& call)
{
    Player& player = call.Who();
    MissionBoard& board = BoardOfRun(player);
    if (const int id = call.Int("wuziId"); id != 0) {
        const auto& line = Need(Rules::Find<TableMissionExtra_WuZi>(id));
        Require(Activities::Running(player, EEventType::WuZiLianZhu) && TryTakeLine(board, line));
        Rewards::Present(call, Rewards::FromTable(line.award));
    }
    return { { "taken", ServerText::Joined(board.taken) } };
}

/// The second column is finished, and the first line lacks only its first mission.
void GiveVeteranBoard(Player& player)
{
    constexpr int kSide = 5;
    MissionBoard& board = BoardOfRun(player);
    for (const auto& mission : Rules::Rows<TableMissionDetail_WuZi>()) {
        const auto id = static_cast<int>(mission.id);
        // Missions 2 to 5, 7, 12, 17 and 22 are full. The others get up to three quarters: with a
        // target of 10, mission 6 has 10 * 2 / 4 = 5 and mission 8 has 0. Multiplying first keeps
        // the whole-number division from losing the fraction.
        const bool done = id > 1 && (id <= kSide || id % kSide == 2);
        board.progress[id] = done ? mission.Target() : mission.Target() * (id % 4) / 4;
    }
}

}

void AddFiveInARowAnswers(Answers& answers)
{
    answers.Add(2407, HearBoardProgress);
    answers.Add(2408, TakeBoardAward);
    answers.onVeteran += GiveVeteranBoard;
    answers.onEventEnds[EEventType::WuZiLianZhu] += [](Player& player, Rewards::Items& untaken) {
        for (const auto& line : Rules::Rows<TableMissionExtra_WuZi>()) {
            // Marks the line as well, so it can't be paid again for this run.
            if (TryTakeLine(BoardOfRun(player), line)) {
                Rewards::Add(untaken, Rewards::FromTable(line.award));
            }
        }
    };
    answers.onTellOpen += [](Player& player) {
        player.Push(2408, { { "taken", ServerText::Joined(BoardOfRun(player).taken) } });
        player.Push(2407, BoardProgress(BoardOfRun(player)));
    };
}
