/*
 * Turns delimited text into offer and event state of the player model, and answers questions that
 * need the configuration, the event calendar or the clock as well. Three helpers split the text,
 * and the updaters put the result in place of what was stored. Group gifts differ: they come one
 * at a time and are merged by id. Reads of the rebate list go through a date check that may empty
 * it first.
 */
#include "core/player/PlayerData.h"
#include "core/player/EventRecords.h"
#include "settings/EventSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "util/Time.h"

#include <limits>

namespace {

constexpr int kMagicStonesOfGift = 20132; // row of the client configuration
constexpr int kPurchaseRebateEvent = 11;

/// Numbers between ','; empty pieces are skipped, and one that isn't a number is 0, so that the others keep their
/// places.
std::vector<int> ToNumbers(std::string_view text)
{
    std::vector<int> numbers;
    for (const std::string_view piece : Text::SplitViews(text, ',')) {
        // Skipping an empty piece moves the later ones forward: "5,,7" gives {5, 7}, while "5,x,7"
        // gives {5, 0, 7}.
        if (!piece.empty()) {
            numbers.push_back(NumberOr<int>(piece));
        }
    }
    return numbers;
}

/// "fund;value,value|…"
Dict<int, std::vector<int>> ToFundValues(std::string_view text)
{
    Dict<int, std::vector<int>> funds;
    for (const std::string_view piece : Text::SplitViews(text, '|')) {
        // "7;1,0" gives fund 7 the values {1, 0}. A piece without ';' or whose id isn't a number
        // is dropped whole, and parts after the second are ignored.
        if (const auto parts = Text::SplitViews(piece, ';'); parts.size() >= 2 && ParseNumber<int>(parts[0])) {
            funds.Set(NumberOr<int>(parts[0]), ToNumbers(parts[1]));
        }
    }
    return funds;
}

/// "id,count;…"; other pieces are skipped.
Dict<int, int> ToCounts(std::string_view text)
{
    Dict<int, int> counts;
    for (const std::string_view piece : Text::SplitViews(text, ';')) {
        // "3,5;4" keeps 3 with count 5 and drops the lone 4. Empty text therefore gives an empty
        // dictionary.
        if (const auto parts = Text::SplitViews(piece, ','); parts.size() == 2 && ParseNumber<int>(parts[0])) {
            counts.Set(NumberOr<int>(parts[0]), NumberOr<int>(parts[1]));
        }
    }
    return counts;
}

/// Whether a fund can still be bought. One that the calendar doesn't know can't.
bool IsFundOnSale(int id)
{
    const TableMainActivity& calendar = TableMainActivity::Instance();
    const auto activity = calendar.GetData(id);
    // Only the end of the sale is tested, and it is exclusive: at the start time plus FateBuyDays
    // the fund is gone.
    return activity
        && Util::GetCurrentDateTime() < calendar.GetEventStartTime(*activity).AddDays(GameDefines::FateBuyDays);
}

}

void PlayerData::UpdateFateFund(std::string_view idStr, std::string_view buyStr, std::string_view awardStr)
{
    FateIdList = ToNumbers(idStr);
    // 0 is what ToNumbers makes of an unreadable id, so it names no fund.
    std::erase(FateIdList, 0);
    FateBuys = ToFundValues(buyStr);
    FateAwards = ToFundValues(awardStr);
    // Has to run after FateBuys is filled, because the test reads it. A bought fund stays in the
    // list after its sale has ended; an unbought one leaves with the sale.
    std::erase_if(FateIdList, [this](int id) {
        const std::vector<int> buys = FateBuys.Get(id);
        // The minimum also keeps the end of the search inside the vector when fewer than two
        // states came. With {0, 0, 1} the third value is ignored and the fund counts as not
        // bought.
        const auto states = std::min<size_t>(buys.size(), 2); // a fund is bought in two parts
        const bool isBought = std::any_of(buys.begin(), buys.begin() + states, [](int state) { return state > 0; });
        return !isBought && !IsFundOnSale(id);
    });
}

void PlayerData::UpdateGemWish(std::string_view wishStr)
{
    // Empty text keeps the wishes that are already there; it doesn't clear them.
    if (wishStr.empty()) {
        return;
    }
    gemWishList.clear();
    for (const std::string_view piece : Text::SplitViews(wishStr, ';')) {
        auto wish = MakePtr<GemWishInfo>();
        if (const auto parts = Text::SplitViews(piece, ','); parts.size() >= 2) {
            wish->remainNum = NumberOr<int>(parts[0]);
            wish->isOpen = NumberOr<int>(parts[1]) > 0;
        }
        // Added even when the piece was too short to read, so that the position in the list still
        // matches the position in the text.
        gemWishList.push_back(wish);
    }
}

void PlayerData::UpdateTutorialAward(std::string_view tutorialAwardStr)
{
    if (tutorialAwardStr.empty()) {
        return;
    }
    tutorialAwardList.clear();
    for (const std::string_view piece : Text::SplitViews(tutorialAwardStr, ',')) {
        // A piece that isn't a number is left out here, where ToNumbers would put a 0.
        if (const auto id = ParseNumber<int>(piece)) {
            tutorialAwardList.push_back(*id);
        }
    }
}

void PlayerData::UpdateGroupGifrList(int id, int64_t date)
{
    for (const auto& gift : groupGiftList) {
        // An id has one entry at most: a known gift gets the new date in its shared record, and
        // its place in the list stays.
        if (gift->id == id) {
            gift->timeLimitDate = date;
            return;
        }
    }
    groupGiftList.push_back(MakePtr<GroupGiftData>(id, date));
}

void PlayerData::InitFestivalDic(std::string_view str) { festivalDic = ToCounts(str); }

void PlayerData::RefreshShopDailyItems(DateTime lastPurchaseTime, std::string_view dailyItems)
{
    LastShopDailyPurchaseTime = lastPurchaseTime;
    ShopDailyItemsCount = ToCounts(dailyItems);
}

int PlayerData::SumTakeGiftCount() const
{
    const auto config = TableClientConfig::Instance().GetData(kMagicStonesOfGift);
    constexpr int kNever = std::numeric_limits<int>::max();
    // A missing row or an unreadable value gives the largest int, a number of stones that the
    // count of found ones doesn't exceed.
    return config ? NumberOr(config->value, kNever) : kNever;
}

int PlayerData::GetMagicStoneGiftFinishCount() const
{
    // Multiplied in 64 bits, since the largest int times a few gifts overflows an int. With 130
    // stones found, 2 gifts taken and 50 stones a gift, 30 remain; a negative rest becomes 0.
    const int64_t taken = int64_t(MagicStoneTakeStoneGiftCount) * SumTakeGiftCount();
    return static_cast<int>(
        std::clamp<int64_t>(MagicStoneTotalFindStoneCount - taken, 0, std::numeric_limits<int>::max()));
}

const std::vector<int>& PlayerData::Event09HasTakenList()
{
    // What was taken in an earlier run of the event doesn't count.
    if (Event09LastUpdateTime != TableMainActivity::Instance().GetCurEventStartTime(kPurchaseRebateEvent).Date()) {
        _event09HasTakenList.clear();
    }
    return _event09HasTakenList;
}

void PlayerData::UpdateEvent09Data(DateTime dateTime, std::string_view str, DateTime dailyTime)
{
    // The time says which run the list belongs to, so the two have to be written together.
    Event09LastUpdateTime = dateTime;
    Event09DailyReward = dailyTime;
    _event09HasTakenList = ToNumbers(str);
}
