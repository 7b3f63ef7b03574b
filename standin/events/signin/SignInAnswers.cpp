/*
 * Keeps a monthly sign-in: rewards for days signed, up to three repairs of missed ones, gifts for
 * totals reached and second portions by VIP level. The handlers fetch their state through
 * ThisMonth, which on a change of month mails what was left and moves the old month aside; they
 * then check and mark that state before the reward is presented. TurnSignIn makes the same change
 * at a new day, without waiting for a sign-in.
 */
#include "families/SignInAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/shops/paying/Payments.h"
#include "standin/social/chat/Mail.h"
#include "tables/events/SigninTables.h"

namespace {

enum SignInKind { kToday = 1, kRepair = 4, kTotalGift = 5 };
constexpr int kRepairsOfMonth = 3;

struct SignInMonth {
    static constexpr auto kSavedAs = "signIn";
    void Keep(Keeper& keep) { keep(month, days, lastDay, repairs, gifts, doubled); }
    int month = 0; // counted through the years
    // days is how many were signed, not a date; a lastDay of -1 stands for none signed yet.
    int days = 0, lastDay = -1, repairs = 0;
    std::set<int> gifts; // by their place
    std::set<int> doubled; // rows
};
/// The one before. An evening with a wrong date ends none for good.
struct SignInMonthBefore : SignInMonth {
    static constexpr auto kSavedAs = "signIn before";
};

constexpr int kMonths = 12;

DateTime SignInDate() { return ServerTime::StartOf(ServerTime::Today()); }

bool IsOfMonth(const DataSignInAward& row, int month)
{
    // A counted month is year * 12 + month. In a year 10, June is 126 and leaves 6; December is
    // 132 and leaves 0, as does the 12 of a row.
    return static_cast<int>(row.month) % kMonths == month % kMonths;
}

/// The gifts and second portions of a month that he reached and didn't take.
void MailSignInGifts(Player& player, SignInMonth& ended)
{
    Rewards::Items untaken;
    for (int gift = 0; const DataSignInAward& row : Rules::Rows<TableSignInAward>()) {
        if (!IsOfMonth(row, ended.month)) {
            continue;
        }
        const bool reached = ended.days >= static_cast<int>(row.day);
        const bool hasGift = !row.totalSignAward.empty();
        if (hasGift && reached && ended.gifts.insert(gift).second) {
            Rewards::Add(untaken, Rewards::FromTable(row.totalSignAward));
        }
        // The place moves on for gifts not reached or already taken too, so that it agrees with
        // the order in GiftsOfMonth.
        gift += hasGift;
        // A negative level marks a day without a second portion.
        if (reached && row.VIPLevel >= 0 && row.VIPLevel <= Payments::VipLevel(player)
            && ended.doubled.insert(static_cast<int>(row.id)).second) {
            Rewards::Add(untaken, Rewards::FromTable(row.signAward));
        }
    }
    Mail::SendUntaken(player, "每日签到", untaken);
}

SignInMonth& ThisMonth(Player& player)
{
    SignInMonth& state = player.State<SignInMonth>();
    if (const int month = SignInDate().Year() * kMonths + SignInDate().Month(); state.month != month) {
        MailSignInGifts(player, state);
        // The mail above has to come first, as this puts another month into state. Going from June
        // to July, June becomes the one before and July starts empty. If the date then falls back
        // to June, the swap brings June's days and gifts back, and the check below leaves them
        // alone.
        std::swap<SignInMonth>(state, player.State<SignInMonthBefore>());
        if (state.month != month) {
            state = { .month = month };
        }
    }
    return state;
}

bool IsOfThisMonth(const DataSignInAward& row) { return static_cast<int>(row.month) == SignInDate().Month(); }

std::vector<const DataSignInAward*> GiftsOfMonth()
{
    std::vector<const DataSignInAward*> gifts;
    for (const DataSignInAward& row : Rules::Rows<TableSignInAward>()) {
        if (IsOfThisMonth(row) && !row.totalSignAward.empty()) {
            gifts.push_back(&row);
        }
    }
    return gifts;
}

ActionParam SignInInfo(Player& player)
{
    const SignInMonth& state = ThisMonth(player);
    std::string gifts;
    for (int place = 0, count = static_cast<int>(GiftsOfMonth().size()); place < count; ++place) {
        gifts += Format("{0}{1}", place > 0 ? "," : "", state.gifts.contains(place) ? 1 : 0);
    }
    // continueDays is the number signed this month, whether or not there were gaps.
    ActionParam info { { "isSuccess", state.lastDay == ServerTime::Today() ? 1 : 0 }, { "continueDays", state.days },
        { "TotalMonthSignInGiftStr", gifts }, { "CurMonthRepairSigninCounts", kRepairsOfMonth - state.repairs } };
    info.Set("CumulativeSigninTimes", player.Int("CumulativeSigninTimes"));
    info.Set("IsCumulativeSigninToday", player.Int("IsCumulativeSigninToday"));
    info.Set("CumulativeSigninTurn", player.Int("CumulativeSigninTurn"));
    return info;
}

void PushDoubledDays(Player& player)
{
    ActionParam::List rows;
    for (const int id : ThisMonth(player).doubled) {
        rows.push_back({ { "id", id } });
    }
    player.Push(5054, { { "list", rows } });
}

const IntLists& SignNextDay(SignInMonth& state, bool isRepair)
{
    const bool signedToday = state.lastDay == ServerTime::Today();
    // A repair needs today's sign-in first and can't bring the count above the date. On the 10th
    // with 7 days signed, today included, three repairs reach 10.
    Require(
        isRepair ? signedToday && state.repairs < kRepairsOfMonth && state.days < SignInDate().Day() : !signedToday);
    const DataSignInAward& row = Need(Rules::First<TableSignInAward>([&](const DataSignInAward& each) {
        // Rewards follow the count: after 7 signed days the next one pays the row of day 8,
        // whatever the date.
        return IsOfThisMonth(each) && static_cast<int>(each.day) == state.days + 1;
    }));
    ++state.days;
    state.repairs += isRepair;
    state.lastDay = ServerTime::Today();
    return row.signAward;
}

const IntLists& TakeTotalGift(SignInMonth& state, int place)
{
    const std::vector<const DataSignInAward*> gifts = GiftsOfMonth();
    Require(place >= 0 && place < std::ssize(gifts));
    const DataSignInAward& row = *gifts[static_cast<size_t>(place)];
    Require(state.days >= static_cast<int>(row.day) && state.gifts.insert(place).second);
    return row.totalSignAward;
}

ActionParam SignIn(Call& call)
{
    SignInMonth& state = ThisMonth(call.Who());
    const int kind = call.Int("signinType");
    Require(kind == kToday || kind == kRepair || kind == kTotalGift);
    Rewards::Present(call,
        Rewards::FromTable(
            kind == kTotalGift ? TakeTotalGift(state, call.Int("index")) : SignNextDay(state, kind == kRepair)));
    return { { "isSuccess", 1 } };
}

ActionParam DoubleDay(Call& call)
{
    Player& player = call.Who();
    SignInMonth& state = ThisMonth(player);
    const DataSignInAward& row = Need(Rules::Find<TableSignInAward>(call.Int("id")));
    Require(IsOfThisMonth(row) && static_cast<int>(row.day) <= state.days && row.VIPLevel >= 0
        && row.VIPLevel <= Payments::VipLevel(player) && state.doubled.insert(call.Int("id")).second);
    Rewards::Present(call, Rewards::FromTable(row.signAward));
    PushDoubledDays(player);
    return {};
}

void TurnSignIn(Player& player)
{
    const bool hadDoubled = !player.State<SignInMonth>().doubled.empty();
    // hadDoubled is read beforehand because ThisMonth may replace the state, and tested last
    // because ThisMonth must run even if it is false: it mails the old month's gifts. The empty
    // list is pushed only if the client had rows to clear.
    if (!player.IsInvented() && ThisMonth(player).doubled.empty() && hadDoubled) {
        PushDoubledDays(player);
    }
}

}

void AddSignInAnswers(Answers& answers)
{
    answers.Add(2022, SignIn);
    answers.onAnswered[2022] += [](Call& call) { call.Push(2023, SignInInfo(call.Who())); };
    answers.Add(2023, [](Call& call) { return SignInInfo(call.Who()); });
    answers.Add(5053, DoubleDay);
    answers.onTell += [](Player& player) { player.Push(2023, SignInInfo(player)); };
    answers.onLogin += PushDoubledDays; // an open hub turns to the tab of the sign-in when it hears them
    answers.onNewDay += TurnSignIn;
    answers.onVeteran += [](Player& player) {
        constexpr int kMissed = 2;
        // Leaves today open and two days missed. On the 10th, with an old account, that is 10 - 1
        // - 2 = 7; early in a month or a life it stops at 0.
        ThisMonth(player).days = std::max(std::min(SignInDate().Day(), player.DayOfLife()) - 1 - kMissed, 0);
    };
}
