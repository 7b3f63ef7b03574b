/*
 * Moves a player's figure around a ring of squares, one or ten throws at a time, and pays for the
 * squares it lands on. A single throw that ends on a game pays nothing yet: ThrowDie leaves the
 * game in the saved figure, and PlayMora or AnswerQuestion settles it through EndGame. If he rolls
 * again or the event ends first, PayWaitingGame pays it as won. Both ways of settling set the
 * figure's game to 0, so that it pays out once.
 */
#include "families/DiceAnswers.h"

#include "features/events/dice/DiceParams.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/events/activity/EventBoards.h"
#include "standin/events/dice/DiceFigure.h"
#include "tables/stages/ForestTables.h"

namespace {

constexpr int kDiceItem = 81147, kSquares = 16, kDiceRanking = 1;
/// Kinds of rewards, as the table of the squares numbers them.
enum SquareKind { kGoldSquare = 3, kWhetstones, kCopperCoins, kSilverCoins, kGoldCoins, kAnotherDie, kDiamondSquare };

int KindOfSquare(Realm& realm, int square)
{
    constexpr int kSide = 4;
    constexpr int kCorners[] = { kDiamondSquare, DiceGrid::kQuiz, kGoldSquare, DiceGrid::kMora };
    // Squares 0, 4, 8 and 12 are the corners and have fixed kinds: diamonds, quiz, gold and mora.
    // A square above 15 would read past the array.
    if (square % kSide == 0) {
        return kCorners[square / kSide];
    }
    // The weights follow the enum from kWhetstones to kAnotherDie, so the two orders must match:
    // index 1, with 45 of 100, gives kCopperCoins. The kind is drawn anew at each landing.
    return kWhetstones + static_cast<int>(realm.DrawByWeight({ 15, 45, 22, 10, 8 }));
}

const DataEvent17ForestMora& MoraRules()
{
    return Need(Rules::First<TableEvent17ForestMora>([](const auto&) { return true; }));
}

int DrawQuestion(Realm& realm)
{
    // Gives a place in the table, counted from 0, and not the question's Id. The table needs at
    // least one row.
    return realm.Draw(0, static_cast<int>(Rules::Rows<TableEvent17ForestQA>().size()) - 1);
}

/// With a game's full reward.
const IntLists& AwardOfSquare(int kind, int question)
{
    if (kind == DiceGrid::kMora) {
        return MoraRules().WinAward;
    }
    if (kind == DiceGrid::kQuiz) {
        return Rules::Rows<TableEvent17ForestQA>()[static_cast<size_t>(question)].YesAward;
    }
    return Need(Rules::First<TableEvent17ForestProbability>([=](const auto& row) {
        return row.AwardType == kind;
    })).Award;
}

/// Moves him and pays out. A game waits for him to play it, unless he rolls ten at once.
ActionParam ThrowDie(Player& player, bool oneOfTen)
{
    DiceFigure& figure = player.State<DiceFigure>();
    const int face = player.realm.Draw(1, 6);
    // From square 13 a throw of 5 leads to 18 % 16 = 2.
    figure.square = (figure.square + face) % kSquares;
    const int kind = KindOfSquare(player.realm, figure.square);
    figure.question = kind == DiceGrid::kQuiz ? DrawQuestion(player.realm) : 0;
    // Overwrites whatever game was waiting, which is why RollDice settles that one before it
    // throws.
    figure.game = !oneOfTen && (kind == DiceGrid::kMora || kind == DiceGrid::kQuiz) ? kind : 0;
    if (figure.game == 0) {
        const IntLists& award = AwardOfSquare(kind, figure.question);
        Rewards::Give(player, Rewards::FromTable(award));
        if (kind == kGoldCoins || kind == kDiamondSquare) {
            EventBoards::Announce(player, EEventType::Zillionaire, kDiceRanking, award.at(0).at(0), award[0].at(1));
        }
    }
    EventBoards::AddScore(player, EEventType::Zillionaire, kDiceRanking, face);
    return { { "Step", face }, { "AwardId", kind }, { "RandomEventId", figure.question } };
}

/// A game that he hasn't played counts as won, as it does when he rolls ten at once.
void PayWaitingGame(Player& player, Rewards::Items& untaken)
{
    DiceFigure& figure = player.State<DiceFigure>();
    // Clears the game as it reads it, so that a second call adds nothing.
    if (const int game = std::exchange(figure.game, 0); game != 0) {
        Rewards::Add(untaken, Rewards::FromTable(AwardOfSquare(game, figure.question)));
    }
}

ActionParam RollDice(Call& call)
{
    Player& player = call.Who();
    const bool ten = call.Int("isTen") > 0;
    const int dice = ten ? 10 : 1;
    Require(Activities::Running(player, EEventType::Zillionaire));
    Rewards::Take(player, { { kDiceItem, dice } });
    Rewards::Items waiting;
    // Has to come before the throws, as they replace the game and the question that decide this
    // award.
    PayWaitingGame(player, waiting);
    Rewards::Give(player, waiting);
    ActionParam::List throws;
    std::generate_n(std::back_inserter(throws), dice, [&] { return ThrowDie(player, ten); });
    return { { "endPoint", player.State<DiceFigure>().square }, { "isTen", ten ? 1 : 0 },
        { "list", std::move(throws) } };
}

/// The pop-up waits until he has seen how the game went.
void EndGame(Player& player, const IntLists& award)
{
    constexpr double kSuspense = 1;
    const Rewards::Items items = Rewards::FromTable(award);
    player.State<DiceFigure>().game = 0;
    // The award is his at once and only the pop-up is delayed. The lambda takes its own copy of
    // the items, since the local ones are gone by then.
    Rewards::Give(player, items);
    player.realm.After(kSuspense, [&player, items] { player.Push(2031, Rewards::InPopUp(items)); });
}

/// Rock, scissors, paper: each hand beats the next.
ActionParam PlayMora(Call& call)
{
    constexpr int kHands = 3;
    Player& player = call.Who();
    const int hand = call.Int("type");
    Require(player.State<DiceFigure>().game == DiceGrid::kMora && hand >= 1 && hand <= kHands);
    const DataEvent17ForestMora& rules = MoraRules();
    // The index means 0 for a draw, 1 for a win and 2 for a loss. The array of awards and the sum
    // in the reply depend on this order.
    const size_t ahead
        = call.realm.DrawByWeight({ rules.DrawProbability, rules.WinProbability, rules.LoseProbability });
    EndGame(player, *std::array { &rules.DrawAward, &rules.WinAward, &rules.LoseAward }[ahead]);
    // Works out the other hand from the result. If he plays 3 and wins, it is (2 + 1) % 3 + 1 = 1,
    // the hand after his; if he plays 1 and loses, it is 3.
    return { { "finalType", (hand - 1 + static_cast<int>(ahead)) % kHands + 1 } };
}

const DataEvent17ForestQA& OpenQuestion(Player& player)
{
    const DiceFigure& figure = player.State<DiceFigure>();
    const auto questions = Rules::Rows<TableEvent17ForestQA>();
    // The place comes from saved state, so it is checked against the table as it is now.
    Require(figure.game == DiceGrid::kQuiz && figure.question < std::ssize(questions));
    return questions[static_cast<size_t>(figure.question)];
}

ActionParam AnswerQuestion(Call& call)
{
    const DataEvent17ForestQA& question = OpenQuestion(call.Who());
    // The answer must name the question that is open, so an answer to an earlier one is refused.
    Require(call.Int("id") == static_cast<int>(question.Id));
    EndGame(call.Who(), call.Int("type") == question.YesAnswerId ? question.YesAward : question.NoAward);
    return {};
}

}

void AddDiceAnswers(Answers& answers)
{
    answers.Add(5043, PlayMora);
    answers.Add(5044, AnswerQuestion);
    // Asking for the question leaves it open; only an answer, another roll or the event's end
    // closes it.
    answers.Add(
        5045, [](Call& call) { return ActionParam { { "id", static_cast<int>(OpenQuestion(call.Who()).Id) } }; });
    answers.Add(5046, RollDice);
    // Here the award of a waiting game goes into the list of untaken rewards instead of straight
    // to the player.
    answers.onEventEnds[EEventType::Zillionaire] += PayWaitingGame;
    answers.onTell += [](Player& player) { player.Push(5047, { { "step", player.State<DiceFigure>().square } }); };
}
