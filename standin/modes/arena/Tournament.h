#pragma once

#include "features/modes/arena/ArenaRecords.h"
#include "standin/Realm.h"

/// One week's tournament as it stands now. Only who has signed up and what real players have fought is saved; groups,
/// bracket and all other results follow from the week and the clock.
class Tournament {
public:
    struct Match {
        void Keep(Keeper& keep) { keep(group, step, left, right, winner); }

        int group = 0;
        ArenaStepType step {};
        int left = 0, right = 0;
        int winner = 0; // 0: not fought yet

        int Loser() const { return winner == left ? right : left; }
        bool Holds(int player) const { return left == player || right == player; }
        int Across(int player) const { return left == player ? right : left; }
    };
    struct Record {
        void Keep(Keeper& keep) { keep(entrants, winners, likes, beaten); }

        std::set<int> entrants;
        std::map<std::string, int> winners; // of the matches that were really fought
        std::map<int, int> likes;
        std::set<int> beaten; // who has fought in the tryouts and won nothing
    };

    static constexpr int kWeeksKept = 8;

    static int ThisWeek();
    static int TypeOf(int week) { return week % 2 == 0 ? SameBattle : OtherBattle; }
    /// This week or the last one.
    static int WeekOf(int dataType) { return ThisWeek() - (TypeOf(ThisWeek()) != dataType); }
    static DateTime TimeOf(int week, ArenaStepType step, bool isStart);
    static ArenaStepType StepNow();
    /// Who has fought on his own server goes on to the next week's tournament between servers.
    static Record& RecordOf(Realm& realm, int week);

    Tournament(Realm& realm, int week);
    void Decide(const Match& match, int winner) { _record.winners[KeyOf(match)] = winner; }
    int Wins(int player) const;
    /// Champion, second and third; none before the final is decided.
    std::vector<int> Podium() const;
    /// The worst rank that he can have; 0 for who hasn't reached the groups.
    int RankOf(int player) const;

    std::vector<std::vector<int>> groups;
    std::vector<Match> groupMatches, knockout;

private:
    static std::string KeyOf(const Match& match);
    bool IsOver(ArenaStepType step) const;
    Match Fight(int group, ArenaStepType step, int left, int right) const;
    void DrawGroups();
    void PlayKnockout();

    Realm& _realm;
    int _week;
    Record& _record;
};
