/*
 * Runs a scratch card of 16 cells, paid with tickets. Scratching draws a prize for each cell and
 * raises a total, and that total opens three gifts in a cycle that repeats every 15 scratches.
 * Tickets are bought with diamonds or come from arcade wins in a row, which are counted by day.
 * All of it lies in one PlayersCard per player. A full card stays stored until FreshCard is next
 * called, so the client can still be shown its last cells.
 */
#include "families/ScratchCardAnswers.h"
#include "settings/GameConfige.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/DrawTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kCardCells = 16, kCardGifts = 3, kScratchesPerGift = 5;

struct CardPrize {
    void Keep(Keeper& keep) { keep(item, count); }
    int item = 0, count = 0;
};

struct PlayersCard {
    static constexpr auto kSavedAs = "scratchCard";
    void Keep(Keeper& keep) { keep(tickets, scratches, giftsTaken, cycleGifts, cells, streakStep, streakWins); }
    // The gifts taken are counted over all cycles, while cycleGifts holds only those of the
    // current one.
    int tickets = 3, scratches = 0, giftsTaken = 0;
    std::set<int> cycleGifts;
    std::map<int, CardPrize> cells;
    int streakStep = 0, streakWins = 0; // today's arcade wins in a row
};

ActionParam CardState(const PlayersCard& card)
{
    ActionParam::List cells;
    for (const auto& [cell, prize] : card.cells) {
        cells.push_back({ { "userid", cell }, { "itemid", prize.item }, { "count", prize.count } });
    }
    return { { "itemCount", card.tickets }, { "totalCount", card.scratches }, { "getCount", card.giftsTaken },
        { "awardStr", ServerText::Joined(card.cycleGifts) }, { "Children_1", cells } };
}

/// A card that is scratched out gives way to a new one.
PlayersCard& FreshCard(Player& player)
{
    PlayersCard& card = player.State<PlayersCard>();
    if (card.cells.size() >= kCardCells) {
        card.cells.clear();
    }
    return card;
}

const DataScratchCard& RunningCard(Player& player)
{
    const auto run = Activities::Running(player, EEventType::ScratchCard);
    Require(run);
    return Need(Rules::Find<TableScratchCard>(run->row.eventParam));
}

/// The prize on the banner, the last of the big ones, lies under one cell of each card at least.
CardPrize DrawCardPrize(Realm& realm, const DataScratchCard& row, const std::map<int, CardPrize>& cells)
{
    constexpr int kBigOneIn = 10;
    const Ints& promised = row.superList.back();
    // Only the last open cell can be forced: if 15 are scratched and none held the promised item,
    // the 16th gets it.
    const auto isPromised = [&](const auto& cell) { return cell.second.item == promised.at(0); };
    const bool isDue = cells.size() + 1 == kCardCells && std::ranges::none_of(cells, isPromised);
    // One draw in ten comes from the big prizes, the others from the common ones.
    const IntLists& prizes = realm.Draw(1, kBigOneIn) == 1 ? row.superList : row.commonList;
    const Ints& prize
        = isDue ? promised : prizes.at(static_cast<size_t>(realm.Draw(0, static_cast<int>(prizes.size()) - 1)));
    return { prize.at(0), Rewards::FromTable({ prize }).Get(prize.at(0)) };
}

void ScratchCells(Player& player, const std::vector<int>& wanted)
{
    constexpr double kTimeToLook = 6;
    const DataScratchCard& row = RunningCard(player);
    PlayersCard& card = FreshCard(player);
    // The set drops repeated cells, so naming one twice costs one ticket.
    const std::set<int> cells(wanted.begin(), wanted.end());
    const auto count = static_cast<int>(cells.size());
    Require(count > 0 && count <= card.tickets);
    // Checked for all cells before any is drawn, so a bad one refuses the whole request and no
    // ticket is lost.
    Require(std::ranges::all_of(
        cells, [&](int cell) { return cell >= 1 && cell <= kCardCells && !card.cells.contains(cell); }));
    Rewards::Items won;
    for (const int cell : cells) {
        const CardPrize prize = DrawCardPrize(player.realm, row, card.cells);
        // Stored inside the loop, because the next draw has to see it to know whether the promised
        // prize has come and whether the last cell is reached.
        card.cells[cell] = prize;
        won[prize.item] += prize.count;
    }
    card.tickets -= count;
    card.scratches += count;
    Rewards::Give(player, won);
    if (card.cells.size() >= kCardCells) {
        // The answer to this request still shows the full card. The blank one follows after a
        // pause.
        player.realm.After(kTimeToLook, [&player] { player.Push(2401, CardState(FreshCard(player))); });
    }
}

/// Nothing when it isn't reached or has been taken before.
Rewards::Items TakeCardGift(Player& player, int gift)
{
    const DataScratchCard& row = RunningCard(player);
    PlayersCard& card = player.State<PlayersCard>();
    // Takes off the scratches of finished cycles: with 22 scratches and 3 gifts taken, 3 / 3 * 3 *
    // 5 = 15 are gone and 7 are left, enough for gift 1 but not for gift 2. The division has to
    // come first, as it drops the gifts of an unfinished cycle.
    const int inCycle = card.scratches - card.giftsTaken / kCardGifts * kCardGifts * kScratchesPerGift;
    // The insertion stands last, so a gift that isn't reached isn't marked as taken.
    if (gift < 1 || gift > kCardGifts || inCycle < gift * kScratchesPerGift || !card.cycleGifts.insert(gift).second) {
        return {};
    }
    // The third gift ends the cycle and opens all three again.
    if (++card.giftsTaken % kCardGifts == 0) {
        card.cycleGifts.clear();
    }
    const std::string& award = gift == 1 ? row.total5 : gift == 2 ? row.total10 : row.total15;
    return Rewards::FromTable(ServerText::Entries(award, 2));
}

void TakeAllCardGifts(Player& player, Rewards::Items& untaken)
{
    for (int gift = 1; gift <= kCardGifts; ++gift) {
        if (const Rewards::Items award = TakeCardGift(player, gift); !award.Empty()) {
            Rewards::Add(untaken, award);
            // The loop then goes on with gift 1. It ends because each finished cycle takes 15
            // scratches off what counts for the next.
            gift = 0; // the last of a cycle opens the first of the next
        }
    }
}

ActionParam UseCard(Call& call)
{
    enum Wish { Scratch = 1, TakeGift, Reset };
    // Not taken through FreshCard, which would clear a full card too early. ScratchCells calls
    // that itself.
    PlayersCard& card = call.Who().State<PlayersCard>();
    switch (call.Int("scratchCard_type")) {
    case Scratch:
        ScratchCells(call.Who(), ServerText::Numbers(call.Text("scratchCard_subId")));
        break;
    case TakeGift: {
        const Rewards::Items award = TakeCardGift(call.Who(), call.Int("scratchCard_subId"));
        Require(!award.Empty());
        Rewards::Present(call, award);
        break;
    }
    case Reset:
        // Only the cells go. Tickets, scratches and gifts stay as they are.
        card.cells.clear();
        break;
    default:
        throw Refusal();
    }
    return CardState(card);
}

ActionParam BuyCardTickets(Call& call)
{
    constexpr int kPriceSetting = 10166;
    Player& player = call.Who();
    const int count = call.Int("scratchCard_Num");
    Require(count > 0 && Activities::Running(player, EEventType::ScratchCard));
    // The price is taken before the tickets are added below.
    Rewards::Take(player, Rewards::FromTable({ { Rewards::kPaidDiamonds, Rules::Setting(kPriceSetting) } }, count));
    return { { "itemCount", player.State<PlayersCard>().tickets += count } };
}

ActionParam StreakState(const PlayersCard& card)
{
    return { { "todayWinStreakGetGuaGuaLeIndex", card.streakStep }, { "todayWinStreak", card.streakWins } };
}

/// Asking for the streak takes the tickets of a step that is reached.
ActionParam ClaimStreakTickets(Call& call)
{
    constexpr int kStepsSetting = 10167; // "wins,tickets;…"
    PlayersCard& card = call.Who().State<PlayersCard>();
    const IntLists steps = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kStepsSetting)).value, 2);
    if (const auto step = static_cast<size_t>(card.streakStep);
        step < steps.size() && card.streakWins >= steps[step][0]) {
        // The wins of a step are used up. If the first steps were "3,1;5,2", 4 wins would bring 1
        // ticket and leave 1 win towards the 5 of the next. One request takes one step at most.
        card.streakWins -= steps[step][0];
        card.tickets += steps[step][1];
        ++card.streakStep;
        call.Push(2401, CardState(card));
    }
    return StreakState(card);
}

void CountStreakDuel(Player& player, int wins, int type)
{
    if (static_cast<GameType>(type) == GameType::Arcade && Activities::Running(player, EEventType::ScratchCard)) {
        PlayersCard& card = player.State<PlayersCard>();
        // A report without a win breaks the streak.
        card.streakWins = wins > 0 ? card.streakWins + wins : 0;
        // Sent through the realm's queue and not at once; the state is read when it is sent.
        player.realm.After(0, [&player] { player.Push(2601, StreakState(player.State<PlayersCard>())); });
    }
}

}

void AddScratchCardAnswers(Answers& answers)
{
    answers.Add(2401, [](Call& call) { return CardState(FreshCard(call.Who())); });
    answers.Add(2402, BuyCardTickets);
    answers.Add(2403, UseCard);
    answers.Add(2601, ClaimStreakTickets);
    answers.OnDeed(Deeds::kDuelWon) += CountStreakDuel;
    answers.onVeteran += [](Player& player) { player.State<PlayersCard>().tickets = 20; };
    answers.onEventEnds[EEventType::ScratchCard] += TakeAllCardGifts;
    answers.onNewDay += [](Player& player) {
        PlayersCard& card = player.State<PlayersCard>();
        // The steps start over each day along with the wins, so the same tickets can be earned
        // again.
        card.streakStep = card.streakWins = 0;
    };
    answers.onTell += [](Player& player) {
        player.Push(2401, CardState(FreshCard(player)));
        player.Push(2601, StreakState(player.State<PlayersCard>()));
    };
}
