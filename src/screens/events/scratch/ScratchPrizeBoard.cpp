/*
 * Rolls a list of prize winners past the player without end. The fillers are picked once in
 * Initialize, so they stay the same across refreshes. Refresh puts the player's own big prizes
 * before them and collects the rows, which OnFrame then moves.
 */
#include "screens/events/scratch/ScratchPrizeBoard.h"

#include "core/player/PlayerProfile.h"
#include "engine/object/Clock.h"
#include "engine/widget/Grid.h"
#include "features/events/EventData.h"
#include "tables/events/DrawTables.h"
#include "tables/social/WordTables.h"
#include "ui/kit/Kit.h"
#include "util/Random.h"

namespace {

/// Its first seven letters.
std::string_view ShortWinnerName(std::string_view name)
{
    constexpr int kLetters = 7;
    int letters = 0;
    // In UTF-8 the bytes after a letter's first have 10 as their top bits and are not counted. The
    // search stops at the first byte of the eighth letter, so no letter is cut in half.
    const auto end
        = std::ranges::find_if(name, [&](char byte) { return (byte & 0xC0) != 0x80 && ++letters > kLetters; });
    return { name.begin(), end };
}

}

void ScratchPrizeBoard::Initialize()
{
    constexpr int kFillers = 10, kFillersCard = 1;
    const auto card = TableScratchCard::Instance().GetData(kFillersCard);
    for (int i = 0; card && !card->superList.empty() && i < kFillers; ++i) {
        const int place = Util::RandomRange(static_cast<int>(card->superList.size()));
        if (const Ints& prize = card->superList[static_cast<size_t>(place)]; !prize.empty()) {
            _fillers.push_back({ TableRandomName::Instance().GetRandomName(false), prize[0] });
        }
    }
}

void ScratchPrizeBoard::Refresh()
{
    const EventData& events = EventData::Instance();
    std::vector<BigAwardInfo> listPot;
    for (const auto& cell : events.ScratchCardEventList) {
        if (events.IsSuperAward(cell)) {
            listPot.push_back({ PlayerProfile::Instance().Name, cell.itemId });
        }
    }
    listPot.insert(listPot.end(), _fillers.begin(), _fillers.end());
    scratchObjList.clear();
    Kit::Fill(Ui("grid"), std::move(listPot), [this](View row, const BigAwardInfo& win) {
        row["LB_PlayerName"].Literal(ShortWinnerName(win.name));
        row["LB_RewardName"].Text(Kit::ItemName(win.itemId));
        scratchObjList.push_back(row);
    });
    Ui("grid").Get<Grid>()->SetEnabled(false); // the roll places the rows
}

void ScratchPrizeBoard::OnFrame()
{
    constexpr float kFirst = 50, kTop = 100, kPitch = 25, kSpeed = 3;
    if (scratchObjList.empty()) {
        // Without rows the round would be 0, and fmod by 0 would leave _rolled not a number for
        // good.
        return;
    }
    const float round = kPitch * static_cast<float>(scratchObjList.size());
    _rolled = std::fmod(_rolled + kSpeed * Clock::UnscaledDelta(), round);
    for (float y = kFirst + _rolled; const View& row : scratchObjList) {
        // Wraps each row into one round below kTop. With 12 rows the round is 300: a row at 110
        // gives fmod(290, 300) = 290 and lands at -190, at the bottom. Adding the round keeps the
        // argument from going negative.
        row.GetNode().SetPosition({ 0, kTop - std::fmod(kTop - y + round, round) });
        y -= kPitch;
    }
}
