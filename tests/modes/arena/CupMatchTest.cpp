/*
 * Checks on a server run inside the test, without any screens, how a duel of the cup begins, ends
 * and gets into the bracket. Ask and Pass move things on, by a request or by seconds of the clock,
 * and both hand what the server sends to Take, which counts it and answers the call to a duel. A
 * test sets games to say how a player answers, lets Fight bring the duel about and reads the
 * outcome with Winner. The clock is shared, so it is set before the cup is drawn and kept when the
 * server starts anew.
 */
#include "settings/DisplayDefines.h"
#include "standin/modes/arena/Tournament.h"
#include "standin/versus/duel/Duels.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

/// Ann and Bob are drawn against each other in the cup's first knockout round, on a Thursday from 19:00 on.
class CupMatch : public testing::Test {
protected:
    static constexpr int kAnn = 1, kBob = 2, kCarl = 3; // their connections
    // IsFree comes first and is thus what games yields for a client that no test has set.
    // StandsStill is the one case in which Take leaves the call unanswered.
    enum class Game { IsFree, IsFighting, StandsStill, IsClosed };

    CupMatch()
    {
        StartServer();
        ServerTime::Set(DateTime(2027, 1, 7, 4, 0, 0));
        Tournament::RecordOf(ann->realm, Tournament::ThisWeek()).entrants = { ann->id, bob->id };
        Tournament cup(ann->realm, Tournament::ThisWeek());
        for (const Tournament::Match& match : cup.groupMatches) { // a group's first meets the next one's second
            const int first = match.group == 1 ? ann->id : cup.groups.at(1).at(1);
            cup.Decide(match, match.Holds(first) ? first : match.Holds(bob->id) ? bob->id : match.left);
        }
        // Five seconds before the round begins. Pass(1) here and Pass(5) in Fight bring the clock
        // to 19:00:01.
        ServerTime::Set(DateTime(2027, 1, 7, 18, 59, 55));
        Pass(1);
    }
    /// Also anew, from what it has saved.
    void StartServer()
    {
        // The time is kept and set again around the building of the server. ann and bob point into
        // the server that has gone, so they have to be fetched anew as well.
        const DateTime now = ServerTime::Now();
        counter.reset();
        counter.emplace(Responder::Settings { .cipherKey = "", .saveFolder = folder.Path(), .veteranDays = 40 });
        ServerTime::Set(now);
        ann = &counter->Guest(kAnn);
        bob = &counter->Guest(kBob);
        counter->Guest(kCarl);
    }

    bool Ask(int client, int action, const Call::Fields& fields = {})
    {
        const bool answered = counter->Ask(client, action, fields);
        Take(counter->sent);
        return answered;
    }
    void Pass(int seconds)
    {
        for (; seconds > 0; --seconds) {
            // One second at a time, so that the server takes a step for each; a single jump would
            // give it one step for the whole span.
            ServerTime::Set(ServerTime::Now().AddSeconds(1));
            Take(counter->server.Step());
        }
    }
    /// As the page does when it opens, and whenever the cup has moved on.
    void LookAtBracket(int client) { Ask(client, 2692, { { "type", "3" }, { "dataType", ToText(int(SameBattle)) } }); }
    std::string Fight()
    {
        Pass(5);
        LookAtBracket(kAnn);
        Pass(8);
        // Without a duel the key is empty, which the tests take as the sign that none has begun.
        const std::string key = Duels::Of(*ann) ? Duels::Of(*ann)->terms.key : "";
        Ask(kAnn, 1000, { { "battle_key", key } });
        if (games[kBob] == Game::IsFree) {
            Ask(kBob, 1000, { { "battle_key", key } });
        }
        return key;
    }
    int Winner() const { return Tournament(ann->realm, Tournament::ThisWeek()).knockout.at(0).winner; }

    const TempFolder folder;
    std::optional<Counter> counter;
    Player *ann = nullptr, *bob = nullptr;
    std::map<int, Game> games; // by client
    std::map<std::pair<int, int>, int> heard; // by client and action

private:
    /// A client answers whether its player is free.
    void Take(const Responder::Messages& messages)
    {
        // The loop walks over a copy: Ask below calls the server and Take again, and messages may
        // be counter->sent itself, which that call fills anew.
        for (const Responder::Outgoing& message : Responder::Messages(messages)) {
            const int client = message.client;
            ++heard[{ client, message.head.ActionId }];
            if (message.head.ActionId == 2430 && games[client] != Game::StandsStill) {
                Ask(client, 2431,
                    { { "InviteId", ToText(client == kAnn ? bob->id : ann->id) },
                        { "isFighting", games[client] == Game::IsFighting ? "1" : "0" } });
            }
        }
    }
};

TEST_F(CupMatch, BringsTogetherWhoeverIsFree)
{
    for (const auto& [game, meets] : { std::pair { Game::IsFighting, false }, { Game::StandsStill, false },
             { Game::IsClosed, false }, { Game::IsFree, true } }) {
        games[kBob] = game;
        // A client whose line was closed is back with Guest in the next pass, and 1015 calls each
        // duel off without a winner, so every pass finds the match still open.
        game == Game::IsClosed ? counter->server.OnClosed(kBob) : void(counter->Guest(kBob));
        const std::string key = Fight();
        ASSERT_NE(key, "");
        EXPECT_EQ(Duels::Of(*ann)->Across(*ann).player, meets ? bob : nullptr);
        Ask(kAnn, 1015, { { "battle_key", key } }); // it is called off before it begins
        EXPECT_EQ(Winner(), 0);
    }
}

TEST_F(CupMatch, BeginsForNobodyWhoDoesSomethingElseByNow)
{
    games[kAnn] = Game::IsFighting; // a stage, in the seconds until she is called
    EXPECT_EQ(Fight(), "");
    EXPECT_FALSE(Duels::Of(*bob));
    games[kAnn] = Game::IsFree;
    EXPECT_NE(Fight(), "");
}

TEST_F(CupMatch, ShowsItsResultToWhoeverLooksAtTheBracket)
{
    const std::string key = Fight();
    Pass(2);
    const int news = heard[{ kCarl, 6007 }];
    Ask(kBob, 1013);
    Ask(kAnn, 6001, { { "winUserId", ToText(ann->id) }, { "battleKey", key } });
    Pass(3);
    EXPECT_EQ((heard[{ kCarl, 6007 }]), news + 1);
}

TEST_F(CupMatch, LeavesTheNextRoundOpenWhenItGoesOnBeyondItsStage)
{
    const auto guess = [this] {
        return Ask(kCarl, 2693,
            { { "dataType", ToText(int(SameBattle)) }, { "type", "1" }, { "group", "11" }, { "guess", "1" } });
    };
    const std::string key = Fight();
    ServerTime::Set(DateTime(2027, 1, 7, 22, 1, 0));
    Pass(1);
    EXPECT_FALSE(guess()) << "nobody knows yet who meets there";
    Ask(kBob, 1013);
    Ask(kAnn, 6001, { { "winUserId", ToText(ann->id) }, { "battleKey", key } });
    EXPECT_TRUE(guess());
}

TEST_F(CupMatch, HidesNothingOfLastWeeksBracket)
{
    const int lastWeek = Tournament::ThisWeek() - 1;
    Tournament::RecordOf(ann->realm, lastWeek).entrants = { ann->id };
    for (int round = 0; round < 5; ++round) { // she has won it
        Tournament cup(ann->realm, lastWeek);
        // The braces hold copies of both lists, so Decide changes nothing that is being walked
        // through.
        for (const std::vector<Tournament::Match>& matches : { cup.groupMatches, cup.knockout }) {
            for (const Tournament::Match& match : matches) {
                cup.Decide(match, match.Holds(ann->id) ? ann->id : match.winner);
            }
        }
    }
    const auto bracket = [this] {
        // Asks the counter directly and not through Take, so that sent.back() belongs to this very
        // request.
        counter->Ask(kCarl, 2692, { { "type", "3" }, { "dataType", ToText(int(OtherBattle)) } });
        return counter->sent.back().body;
    };
    const auto before = bracket();
    ASSERT_NE(Fight(), "");
    EXPECT_EQ(bracket(), before);
}

TEST_F(CupMatch, CallsWhoWaitsForItsBeginning)
{
    const int news = heard[{ kAnn, 6007 }];
    LookAtBracket(kAnn);
    Pass(6);
    EXPECT_FALSE(Duels::Of(*ann));
    EXPECT_EQ((heard[{ kAnn, 6007 }]), news + 1) << "with which his page asks again";
}

/// A client that plays both sides goes on without a server.
TEST_F(CupMatch, CountsWhenTheServerIsStartedAnewMeanwhile)
{
    games[kBob] = Game::IsFighting;
    const std::string key = Fight();
    Ask(kAnn, 1017, { { "battle_key", key } });
    EXPECT_EQ(Winner(), bob->id) << "unless she reports a victory";
    StartServer();
    // Ann's victory replaces the loss noted after 1017, even on a server started since. The second
    // report, that bob has won, no longer changes it.
    for (const int winner : { ann->id, bob->id }) { // it is told again
        Ask(kAnn, 6001, { { "winUserId", ToText(winner) }, { "battleKey", key } });
        EXPECT_EQ(Winner(), ann->id);
    }
}

TEST_F(CupMatch, BeginsAgainWhenTheServerHasBrokenItOff)
{
    const std::string key = Fight();
    StartServer();
    // A duel broken off by the server's end leaves no winner, so the same match is called again
    // under a new key.
    EXPECT_EQ(Winner(), 0);
    EXPECT_NE(Fight(), key);
    EXPECT_EQ(Duels::Running(*ann)->Across(*ann).player, bob);
}

TEST_F(CupMatch, IsOverWhenOneGivesUpWhileTheOthersGameStandsStill)
{
    const std::string key = Fight();
    Ask(kBob, 1013);
    Pass(1);
    EXPECT_EQ(Winner(), ann->id);
    LookAtBracket(kBob);
    Pass(8);
    // Bob has heard of one beginning and one end. Looking at the bracket must not call him again,
    // and Ann's late report must not tell him the end twice.
    EXPECT_EQ((heard[{ kBob, 1001 }]), 1);
    EXPECT_EQ((heard[{ kBob, 6001 }]), 1) << "how it has ended";
    Ask(kAnn, 6001, { { "winUserId", ToText(ann->id) }, { "battleKey", key } });
    EXPECT_EQ(Winner(), ann->id);
    EXPECT_EQ((heard[{ kBob, 6001 }]), 1);
}
