#pragma once

#include "settings/GameType.h"
#include "standin/Answers.h"

#include <array>
#include <optional>

struct Stranger;

/// A duel from the news of the opponent until both have settled. The stand-in relays its turns and decides who has won.
struct Duel {
    struct Terms {
        GameType type = GameType::Relex;
        std::string extra {}; // co-op: "room|stage|difficulty"; tournament: "0" when the other one hasn't come
        std::string arcadeMode {}; // rows of the arcade's rules: "1,5"
        bool together = false; // both win or lose, and one goes on when the other has left
        bool invited = false; // one has invited the other: what they win against each other is counted
        int standsFor = 0; // the invented player whom the robot plays
        std::string key {}; // begins with three digits; made when it is empty
    };
    struct Seat {
        Player* player = nullptr; // null: a robot, which the other's client plays
        ActionParam match {}; // what he was told of it
        bool ready = false;
        bool gone = false;
        bool away = false; // his game is in the background
        std::optional<bool> won {};
        bool told = false; // of that
        bool settled = false;
        std::optional<ActionParam> result {}; // what his report was answered with
    };

    Seat& SeatOf(const Player& player) { return seats[seats[1].player == &player]; }
    Seat& Across(const Player& player) { return seats[seats[1].player != &player]; }

    Terms terms;
    std::array<Seat, 2> seats; // left, who begins, and right
    bool begun = false;
    bool calledOff = false;
    int turn = 0;
    bool shot = false; // in this turn
};

/// Starting and settling duels.
namespace Duels {

/// Both are told at once. Whoever was in a duel or a search leaves it, and his last duel is settled.
Duel& Start(Player& left, Player& right, Duel::Terms terms);
/// His client plays the robot too.
Duel& StartWithRobot(Player& player, Duel::Terms terms, const Stranger& robot);
/// The tournament's "0": his client plays the formation of one who isn't there.
Duel& StartAgainstAbsent(Player& player, const Player& absent, Duel::Terms terms);
/// Answers 2001: he meets the next who searches with this type, or after some seconds a robot.
ActionParam Search(Call& call, Duel::Terms terms);

/// His last one, also when it is over.
Maybe<Duel> Of(const Player& player);
/// His last one, while he neither has won nor lost it.
Maybe<Duel> Running(const Player& player);
/// He says that he has won: the first such claim holds.
void Claim(Player& player);
/// He gives up, or his line is gone; the other one is told.
void Leave(Player& player);
/// What he has reported no result of counts as it was decided, or as his defeat. Co-op waits for its own report.
void SettleForgotten(Player& player);

struct Outcome {
    GameType type = GameType::NotMatching;
    bool won = false;
    Player* opponent = nullptr; // null: a robot
};
/// Ends the duel for who asks, and tells the deeds. The server knows who has won, or hears it now; refuses a second
/// time.
Outcome Close(Call& call);
/// The same without a request, for a duel that is decided.
Outcome Close(Player& player);
/// The reply to 1005 as the player stands now.
ActionParam Standing(Player& player, const Outcome& outcome);

}
