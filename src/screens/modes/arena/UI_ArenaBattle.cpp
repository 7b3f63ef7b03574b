/*
 * Draws the knockout tree from the round of 16 to the final, with its champion, replays and the
 * panel where matches are guessed. Refresh rebuilds everything from Arena() whenever matches or
 * guesses change, while the second's tick renews only the line about the next round. A match is
 * known by its key throughout: the key names its node, finds its players and bouts, and tells its
 * round. Guesses and their rewards go out as requests, and the screen changes when the update
 * event comes back.
 */
#include "core/events/Modes.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/arena/ArenaBattleLogFrame.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/ArenaViews.h"
#include "ui/kit/Kit.h"

using namespace ArenaViews;

namespace {

using Match = ArenaBattleManager::Players;

// The tens digit is the round and the last digit the match in it: 1 to 8, then 11 to 14, then 21
// and 22. PathLives, RoundName and the node names rely on this.
constexpr int kMatchKeys[] = { 1, 2, 3, 4, 5, 6, 7, 8, 11, 12, 13, 14, 21, 22, kThirdPlaceMatch, kFinalMatch };
// RefreshTime adds a round's index to `kFirstRoundName`, so the four ids 3317270 to 3317273 must
// stay the round names in order.
constexpr int kNoReplay = 3317255, kNextRound = 3317269, kFirstRoundName = 3317270, kMatchNumber = 3317274,
              kNothingWon = 3317275; // texts
constexpr int kChampionsFrame = 1081, kCrossChampionsFrame = 1091; // around his head

/// The matches of two players.
std::vector<Match> ToGuess(int dataType)
{
    std::vector<Match> matches = InOrder(Arena().GetArenaBattleDic(dataType), 1, kFinalMatch);
    // A guess needs two sides. Dropping the rest also ensures that ShowGuess finds a first player
    // to read the group from.
    std::erase_if(matches, [](const Match& match) { return match.size() < 2; });
    return matches;
}

// A match still short of a player is not pending, though it has no winner either.
bool IsPending(const Match& match) { return match.size() >= 2 && !ArenaBattleManager::GetbatterInfo(match); }

std::string GetWeekName(DateTime time)
{
    // The day of the week is the index, so the list has to begin with Sunday.
    constexpr const char* kDays[] = { "周日", "周一", "周二", "周三", "周四", "周五", "周六" };
    return Kit::Words(kDays[static_cast<int>(time.DayOfWeek())]);
}

std::string RoundName(int group)
{
    // The bounds are tried from the lowest up: 7 is in the round of 16, 12 in that of 8 and 21 in
    // that of 4.
    return Kit::Words(group < 10        ? "16强"
            : group < 20                ? "8强"
            : group < 30                ? "4强"
            : group == kThirdPlaceMatch ? "季军"
                                        : "冠亚军");
}

}

void UI_ArenaBattle::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Guess").Click([this] { OpenGuesses(); });
    Ui("BT_Award").Click([this] { OnGuessAwardClick(); });
}

void UI_ArenaBattle::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    _dataType = DataTypeOf(param);
    RefreshOn({ EID_ArenaBattleUpdate, EID_ArenaGuessUpdate });
    Listen<&UI_ArenaBattle::RefreshTime>(EID_SecondTicking);
    const bool running = _dataType == Arena().curBattleType;
    // A running tournament is requested at each opening; one that is over only while nothing is
    // held for it.
    if (running || Arena().GetArenaBattleDic(_dataType).Empty()) {
        NetManager::RequestArenaBattleInfo(2, _dataType);
    }
    if (running) { // with each news of the matches come their replays
        Listen(EID_ArenaBattleUpdate,
            EventCallBack(this, [this](Maybe<EventParam>) { NetManager::RequestArenaLogInfo(3, _dataType); }));
    } else if (Arena().GetArenaLogDic(_dataType).Empty()) {
        NetManager::RequestArenaLogInfo(3, _dataType);
    }
    // Null when the screen was opened with another kind of parameter or none, and then the guesses
    // stay closed.
    const auto asked = dynamic_cast<const UIArenaOpenParam*>(param.Get());
    Ui("FR_AwardTips").Hide();
    Screen::OnPanelOpen(param);
    // The panel was hidden above, so it is brought up only after the base class has finished
    // opening.
    if (asked && asked->openGuess) {
        OpenGuesses();
    }
}

void UI_ArenaBattle::Refresh()
{
    Ui("LB_Session").Text(SessionOf(_dataType));
    for (const int key : kMatchKeys) {
        SetGroupItem(key);
    }
    ShowPlayer(Ui("Champion")["Head"], Ui("Champion")["LB_Name"], _dataType, Arena().GetChapterInfo(_dataType),
        _dataType == SameBattle ? kChampionsFrame : kCrossChampionsFrame);
    RefreshGuess();
    RefreshTime();
    ShowRedPointState();
}

void UI_ArenaBattle::ShowRedPointState()
{
    Ui("BT_Guess").Dot(Arena().CanShowGuessRedPoint(_dataType));
    // Only the look changes. The grey button still takes clicks, and OnGuessAwardClick answers
    // them.
    Ui("BT_Award").Picture(Arena().IsGuessAwardPoint(_dataType) ? "ui-btn" : "ui-btn-grey");
}

void UI_ArenaBattle::RefreshTime()
{
    using enum ArenaStepType;
    constexpr ArenaStepType kRounds[] = { Battle_16, Battle_8, Battle_4, Battle_2 };
    // `kRounds` is in order of time, so the first round not yet begun is the next one.
    const auto next = std::ranges::find_if(kRounds, [](ArenaStepType round) { return !Reached(StartOf(round)); });
    if (Ui("LB_Time")
            .Show(_dataType == Arena().curBattleType && Reached(StartOf(Join)) && next != std::end(kRounds))
            .Shown()) {
        // `next` may be read here because the label is not shown once all four rounds have begun.
        // If Battle_8 is next, its index 1 gives text 3317271.
        const DateTime start = StartOf(*next);
        const int name = kFirstRoundName + static_cast<int>(next - kRounds);
        Ui("LB_Time").Text(
            Kit::Words(kNextRound, Kit::Words(name), Kit::Words("{0}{1}点", GetWeekName(start), start.Hour())));
    }
}

/// Somebody of this decided match is still in the tournament, or has won it.
bool UI_ArenaBattle::PathLives(const Match& match) const
{
    // Tells whether either player of the decided match is also the given one.
    const auto holds = [&](const ArenaBattleInfo& later) {
        return std::ranges::count(match, later.userId, &ArenaBattleInfo::userId) > 0;
    };
    // Once there is a champion, only the matches he played in keep their line.
    if (const auto champion = Arena().GetChapterInfo(_dataType)) {
        return holds(*champion);
    }
    const ArenaBattleManager::BattleDic& all = Arena().GetArenaBattleDic(_dataType);
    const bool anyPending = std::ranges::any_of(all, [](const auto& each) { return IsPending(each.value); });
    // Needs a match with at least one player; SetGroupItem calls this only after finding a winner.
    const int round = match.front().group / 10;
    // The search begins with the round after this one: match 3 looks from 11 on and match 12 from
    // 21 on. Matches 21 and 22 look at the final alone, so that playing for third place does not
    // keep a line alive.
    return std::ranges::any_of(
        InOrder(all, round == 2 ? kFinalMatch : round * 10 + 11, kFinalMatch), [&](const Match& later) {
            return std::ranges::any_of(later, [&](const ArenaBattleInfo& player) {
                // A later match counts if he is alone in it so far or if it is pending. When
                // nothing is pending anywhere, a score above zero there counts too.
                return holds(player) && (later.size() == 1 || IsPending(later) || (!anyPending && player.score > 0));
            });
        });
}

void UI_ArenaBattle::SetGroupItem(int groupKey)
{
    const View item = Ui(Format("Match_{0}", groupKey));
    const Match match = Arena().GetArenaBattleDic(_dataType).Get(groupKey);
    const auto winner = ArenaBattleManager::GetbatterInfo(match);
    ShowMatch(item, _dataType, match);
    for (const MatchSide& side : kMatchSides) {
        // The shadow falls on the loser; while there is no winner, on neither.
        item[side.shadow].Show(winner && winner->subId != side.subId);
    }
    // The click keeps the key instead of the match, so OnLogItem reads what Arena() holds by then.
    item["BT__Play"].Show(winner != nullptr).Click([this, groupKey] { OnLogItem(groupKey); });
    item["SP__VS"].Show(!winner);
    // Matches from `kThirdPlaceMatch` up lead to no further round and have no line.
    if (groupKey < kThirdPlaceMatch) {
        Ui(Format("Line_{0}", groupKey))["SP_AfterLine"].Show(winner && PathLives(match));
    }
}

void UI_ArenaBattle::OnLogItem(int groupKey)
{
    const std::vector<ArenaLogInfo> bouts = Arena().GetArenaLogDic(_dataType).Get(groupKey);
    const Match match = Arena().GetArenaBattleDic(_dataType).Get(groupKey);
    if (bouts.empty()) {
        Kit::Say(Kit::Words(kNoReplay));
    } else if (const auto left = ArenaBattleManager::GetBattleInfoBySubId(match, 1)) {
        // The last bout is the one shown. Side 1 stands on the left, and the flag says whether he
        // won that very bout, which need not be the match.
        TipFrame::Get<ArenaBattleLogFrame>().ShowArenaBattleLog(bouts.back(), left->userId == bouts.back().win.userId);
    }
}

void UI_ArenaBattle::OpenGuesses()
{
    Kit::Pop(Ui("FR_AwardTips"));
    Kit::ScrollTo(Ui("Guesses"));
}

void UI_ArenaBattle::RefreshGuess()
{
    Kit::Fill(Ui("Guesses"), ToGuess(_dataType), [this](View row, const Match& match) { ShowGuess(row, match); });
    int won = 0, lost = 0;
    int64_t reward = 0;
    for (const ArenaGuessInfo& guess : Arena().guessDic.Get(_dataType)) {
        // A guess on an undecided match counts neither as won nor as lost.
        if (const auto winner = Arena().WinnerOf(_dataType, guess.group); winner && guess.guess > 0) {
            const bool right = winner->subId == guess.guess;
            ++(right ? won : lost);
            // The sum holds only what is still to be collected: of two right guesses worth 150 and
            // 200, with the first already collected, it is 200, though both count as won.
            reward += right && !guess.isGet
                ? ArenaBattleManager::Odds(Arena().GetArenaBattleDic(_dataType).Get(guess.group), *winner)
                : 0;
        }
    }
    Ui("LB_Times").Text(Kit::Words("竞猜:成功{0}次   失败{1}次", won, lost));
    Ui("LB_Award").Number(reward);
}

void UI_ArenaBattle::ShowGuess(View row, const Match& match)
{
    const int group = match.front().group, guess = Arena().GuessOf(_dataType, group);
    const auto winner = ArenaBattleManager::GetbatterInfo(match);
    const bool undecided = !winner && _dataType == Arena().curBattleType;
    // `undecided` looks at the result, `open` also at the time left for guessing. Between the two
    // the button is grey but can still be pressed, and OnGuessClick then explains why.
    const bool open = undecided && ArenaBattleManager::CanGuess(group);
    row["LB_Round"].Text(RoundName(group));
    row["LB_RoundNum"].Text(group < kThirdPlaceMatch ? Kit::Words(kMatchNumber, group % 10) : "");
    ShowMatch(row, _dataType, match);
    for (const MatchSide& side : kMatchSides) {
        const auto player = ArenaBattleManager::GetBattleInfoBySubId(match, side.subId);
        const View bet = row[side.guess];
        const bool chosen = guess == side.subId;
        row[side.power].Text(player ? Kit::Words("战力：{0}", player->power) : "");
        bet["SP_HaveGou"].Show(chosen);
        // This compares pointers, which works because both were looked up in the same `match`.
        bet["SP_WinBg"].Show(chosen && winner && winner == player);
        bet["SP_LoseBg"].Show(chosen && winner && winner != player);
        bet["LB_Num"].Number(player ? ArenaBattleManager::Odds(match, *player) : 0);
        bet["SP_Gou"]
            .Enable(undecided && guess == 0)
            .Picture(open ? "ui-btn-teal" : "ui-btn-grey")
            .Click([this, group, id = side.subId] { OnGuessClick(group, id); });
    }
    // The last picture is also picked for a guess that is still undecided, but the condition below
    // hides the stamp until there is a winner.
    const char* stamp = guess == 0         ? "UI_PVP__未竞猜"
        : winner && winner->subId == guess ? "UI_PVP__0009_竞猜成功"
                                           : "UI_PVP__0008_竞猜失败";
    // Without a guess the stamp appears as soon as guessing is no longer possible.
    row["SP_Result"].Show(guess == 0 ? !open : winner != nullptr).Picture(stamp);
}

void UI_ArenaBattle::OnGuessClick(int group, int side)
{
    // Checked again at the click, since the tick does not redraw the rows and time may have run
    // out since they were drawn.
    if (!ArenaBattleManager::CanGuess(group)) {
        Kit::Say(Kit::Words("竞猜时间已过"));
        return;
    }
    Send([&] { NetManager::RequestArenaGuess(_dataType, 1, group, side); });
}

void UI_ArenaBattle::OnGuessAwardClick()
{
    if (Arena().IsGuessAwardPoint(_dataType)) {
        // The second argument tells the two uses of this request apart: 1 lays a guess and 2
        // collects the rewards, where group and side are 0.
        Send([this] { NetManager::RequestArenaGuess(_dataType, 2, 0, 0); });
    } else {
        Kit::Say(Kit::Words(kNothingWon));
    }
}
