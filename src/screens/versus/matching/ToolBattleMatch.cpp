/*
 * Drives the strip of cards that runs during a match search. Init deals cards from a queue of
 * listed players, and OnFrame moves them and watches the time. SendTurnInfo stores the opponent,
 * WrapAround puts him on the next card that leaves at the left, and GoOn runs the caller's
 * callback when he reaches the middle. _isStart tells whether the row moves and trueInfo whether
 * an opponent is known; End resets both and leaves the hiding to a later frame.
 */
#include "screens/versus/matching/ToolBattleMatch.h"

#include "core/player/PlayerScores.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "net/ActionParam.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/MatchingRequests.h"
#include "settings/GameConfige.h"
#include "tables/battle/MatchingTables.h"
#include "tables/modes/RescueTables.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Jumps.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kCards = 11;
// Card i starts at -639 + 142 * i, so the eleven stand from -639 to 781. Count, step and left edge
// belong together: a card that leaves must reappear exactly one step behind the last.
constexpr float kCardStep = 142, kFirstCard = -639;
constexpr float _localXLeft = -790, _localCenterLeft = -130, _localCenterRight = -30;
// Between -130 and -30 this is -80.
constexpr float kMiddle = (_localCenterLeft + _localCenterRight) / 2;
constexpr float normalSpeed = 720; // pixels a second
constexpr int kLongestSearch = 60; // seconds
constexpr int kPredicted = 664, kWaited = 20064, kRuleOfTheDay = 20664; // texts

/// The better the player, the fewer are his match.
int PredictedSeconds(int score)
{
    // A score of 1500 gives a root of 40, half of which less 3 is 17 seconds. The inner maximum
    // keeps a negative number out of the root, and the result is capped at the longest search.
    const float root = std::sqrt(std::max(static_cast<float>(score) + 100, 0.f));
    return std::min(ToInt(root * 0.5f) - 3, kLongestSearch);
}

}

void ToolBattleMatch::BattleMatchItem::Init(std::optional<DataServerNames> serverDef, bool isTrue)
{
    constexpr int kPlainFrame = 1000;
    dataServer = std::move(serverDef);
    isTrueInfo = isTrue;
    // A card without a player is hidden but keeps its place in the row and moves on with it, so
    // the spacing holds.
    card.Show(dataServer.has_value());
    if (dataServer) {
        Util::SetPlayerIcon(card.GetNode(), dataServer->icon, kPlainFrame, 0);
    }
}

void ToolBattleMatch::Init()
{
    if (trueInfo) {
        return; // he was found before the search's own reply had come
    }
    // Clears what an earlier search left behind, its callback included, before this one is marked
    // as started below.
    End();
    Show();
    Ui("FR_MainPanel").Get<TweenScale>()->Restart();
    // Shown explicitly because SendTurnInfo hides it once an opponent is found.
    Ui("BT_Close").Show().Click({ this, [this] { Cancel(); } });
    Ui("LB_TimeTip")
        .Text(Kit::Words(kPredicted, Util::GetTime02(PredictedSeconds(PlayerScores::Instance().Score_normal))));
    Ui("LB_Name").Text("");
    ShowTip();

    const auto names = TableServerNames::Instance().Values();
    _queue.assign(names.begin(), names.end());
    for (DataServerNames& robot : _queue) {
        // Done once on the queue's own copies, so ShowName can print the names as they are while
        // the cards run.
        robot.name = Util::FixedText(robot.name);
    }
    _matchItemList.clear();
    for (int i = 0; i < kCards; ++i) {
        BattleMatchItem& item = _matchItemList.emplace_back(BattleMatchItem { Ui(Format("Card_{0}", i + 1)) });
        // Move takes a distance, so the present place is subtracted to reach a fixed one: the
        // second card, at 100 and due at -497, moves by -597.
        item.Move(kFirstCard + kCardStep * static_cast<float>(i) - item.X());
        item.Init(NextInQueue(), false);
    }
    _isStart = true;
    _startTime = Util::GetCurrentDateTime();
    GameConfige::SetBattleKey("");
}

void ToolBattleMatch::ShowTip() const
{
    const bool arcade = PlayerScores::Instance().Cur_Matching_GameType == GameType::Arcade;
    // Only an arcade search has a rule of the day; other searches, or a day without one, get a
    // random tip.
    const Maybe<const DataBananaMode> rule = arcade ? Util::GetTodayGameType() : nullptr;
    const std::string tip = rule ? Kit::Words(kRuleOfTheDay, Kit::Words(rule->name_id)) + Kit::Words(rule->des_id)
                                 : TableMatchingTip::Instance().GetRandomTip();
    Ui("LB_Tip").Show(!tip.empty()).Text(tip);
}

void ToolBattleMatch::SendTurnInfo(const DataServerNames& record, Callback<> callBack)
{
    if (trueInfo) {
        return;
    }
    if (!_isStart) { // a cancellation has crossed his news
        // Must come before the fields below are set, because Init calls End, which would wipe the
        // opponent and the callback.
        Init();
    }
    Ui("BT_Close").Hide();
    _callBack = std::move(callBack);
    _isSendTrueInfo = true;
    trueInfo = record;
}

void ToolBattleMatch::SetCloseButton(bool show) { Ui("BT_Close").Show(show && !trueInfo); }

void ToolBattleMatch::End()
{
    _checkTime = timer = 0;
    _isStart = _isSendTrueInfo = false;
    limitcount = 0;
    trueInfo.reset();
    _callBack = {};
}

void ToolBattleMatch::OnFrame()
{
    constexpr float kLongestShow = 10;
    if (!_isStart) {
        if (!Util::IsSceneLoading()) {
            Hide();
        }
        return;
    }
    // Taken from the clock rather than summed over frames, so slow frames do not shorten the wait.
    const auto waited = ToInt((Util::GetCurrentDateTime() - _startTime).TotalSeconds());
    Ui("LB_TimeWait").Text(Kit::Words(kWaited, Util::GetTime02(waited)));
    MoveCards();
    if (trueInfo) {
        _checkTime += Clock::UnscaledDelta();
        const auto his = std::ranges::find_if(_matchItemList, &BattleMatchItem::isTrueInfo);
        // A card that comes in at about 772 needs some 1.2 seconds to reach -80. The limit of ten
        // seconds lets the match go on even if his card never gets there.
        if ((his != _matchItemList.end() && his->X() <= kMiddle) || _checkTime > kLongestShow) {
            GoOn();
        }
    } else if (waited >= kLongestSearch) {
        // Reached only without an opponent; once one is known, the search can no longer time out.
        Hide();
        NetManager::CancelMaching([](Ptr<ActionResult>) { Kit::Say(Kit::Words("匹配超时！")); });
    } else {
        RepeatSearch();
    }
}

// The player is moved out of the queue, and WrapAround returns him when his card leaves, so the
// players circulate between queue and cards.
std::optional<DataServerNames> ToolBattleMatch::NextInQueue()
{
    if (_queue.empty()) {
        return std::nullopt;
    }
    DataServerNames next = std::move(_queue.front());
    _queue.pop_front();
    return next;
}

void ToolBattleMatch::MoveCards()
{
    // The cap comes into play when a frame lasts longer than about 0.2 seconds. No card then moves
    // more than one step, so a single wrap is enough to bring it back into the row.
    const float step = std::min(normalSpeed * Clock::UnscaledDelta(), kCardStep);
    for (BattleMatchItem& item : _matchItemList) {
        item.Move(-step);
        // This window is 100 wide and the cards are 142 apart, so at most one card is inside.
        // Between two cards the last name stays.
        if (item.dataServer && item.X() >= _localCenterLeft && item.X() <= _localCenterRight) {
            ShowName(*item.dataServer);
        }
        if (item.X() < _localXLeft) {
            WrapAround(item);
        }
    }
}

void ToolBattleMatch::WrapAround(BattleMatchItem& item)
{
    if (item.dataServer) {
        // Returned before the next player is drawn, so even an empty queue has someone for this
        // card.
        _queue.push_back(*item.dataServer);
    }
    // Shifting by the full row of 1562 keeps the overshoot: a card at -795 goes to 767, still one
    // step behind its neighbour.
    item.Move(kCards * kCardStep);
    // Clearing the flag on reading makes sure that one card alone carries the opponent.
    const bool his = std::exchange(_isSendTrueInfo, false);
    item.Init(his ? trueInfo : NextInQueue(), his);
}

void ToolBattleMatch::ShowName(const DataServerNames& player) const
{
    const std::string place = player.province.empty() ? "" : Format("<{0}>", Util::FixedText(player.province));
    Ui("LB_Name").Literal(player.name + place);
}

void ToolBattleMatch::GoOn()
{
    _isStart = false;
    ShowName(*trueInfo);
    // The callback is taken out of the member before it runs, so it can begin or end a search
    // without destroying itself, and it cannot run twice. trueInfo stays, so HasOpponent remains
    // true until End.
    std::exchange(_callBack, {})();
}

void ToolBattleMatch::Cancel()
{
    Hide();
    // An arena search is withdrawn by a request of its own, the others by the common cancellation.
    if (PlayerScores::Instance().Cur_Matching_GameType == GameType::Arena) {
        NetManager::RequestArenaMatchBattle(0);
    } else {
        NetManager::CancelMaching();
    }
}

void ToolBattleMatch::RepeatSearch()
{
    constexpr int maxlimit = 10;
    constexpr float interval = 60;
    if (limitcount >= maxlimit || (timer += Clock::Delta()) <= interval) {
        return;
    }
    timer = 0;
    ++limitcount;
    SetCloseButton(!Util::IsGuiding());
    NetManager::JoinMatching(
        static_cast<int>(PlayerScores::Instance().Cur_Matching_GameType), [](Ptr<ActionResult> reply) {
            if (reply->Get<std::string>("match_result") == "FAIL") {
                NetManager::CancelMaching();
            }
        });
}
