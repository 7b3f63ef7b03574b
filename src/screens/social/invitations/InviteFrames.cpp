/*
 * Runs both sides of an invitation to fight: the inviter's wait for an answer and the invited
 * player's choice. Open sets an end time, and each Tick computes the seconds left from the clock
 * and acts when they run out. The inviter then withdraws, and the invited player declines. The
 * keys of the invitation are read from PlayerSocial when a request is sent.
 */
#include "screens/social/invitations/InviteFrames.h"

#include "core/player/PlayerSocial.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/MatchingRequests.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Boxes.h"
#include "util/Shortcuts.h"
#include "util/Time.h"

namespace {

constexpr int kWithdrawCaption = 10023, kDeclineCaption = 3311, kRefused = 10123, kNotFree = 20008;
constexpr std::string_view kNoAnswer = "对方没有回应", kWithdrawn = "对方收回了战书", kTooLate = "没赶上，战书过期了";

DateTime In(int seconds) { return Util::GetCurrentDateTime().AddSeconds(seconds); }
// The time left comes from the clock and not from counted ticks, so a late tick loses nothing.
// Past the end it stays at 0.
int SecondsUntil(DateTime end) { return std::max(0, ToInt(-Util::GetDeltaTime(end.Ticks()))); }

void ShowSecondsLeft(View button, int caption, int seconds)
{
    button.Text(Format("{0}({1})", Kit::Words(caption), seconds));
}

}

void InviterFrame::Open(int seconds)
{
    _secondsLeft = seconds;
    _end = In(seconds);
    // A refusal still pending from an earlier invitation would otherwise be announced during or
    // after this one.
    _refusal.reset();
    View(Child("LB_Content")).Text(Kit::Words("正在等对方应战……"));
    View(Child("BT_Okay")).Text(Format("{0}{1}", Kit::Words(kWithdrawCaption), seconds));
    Show();
}

void InviterFrame::Tick()
{
    if (Shown()) {
        _secondsLeft = SecondsUntil(_end);
        ShowSecondsLeft(Child("BT_Okay"), kWithdrawCaption, _secondsLeft);
        if (_secondsLeft <= 0) {
            // Withdraw hides the frame, so the next tick doesn't withdraw a second time.
            Withdraw();
            Kit::Say(Kit::Words(kNoAnswer));
        }
    } else if (_refusal && SecondsUntil(*_refusal) == 0) {
        _refusal.reset();
        // The seconds stand as they were at the last tick before the frame was hidden. An answer
        // with 12 left is reported as a refusal, one with 1 or 0 left as no answer.
        Kit::Say(_secondsLeft > 1 ? Kit::Words(kRefused) : Kit::Words(kNoAnswer));
    }
}

void InviterFrame::OnAnswered()
{
    constexpr int kLongestStart = 3; // seconds from a yes to its duel
    // The first call finds the frame showing and starts a wait of 3 seconds. A second call within
    // that time finds it hidden and clears the wait, so a yes is never reported as a refusal.
    // Shown must be read before Hide.
    _refusal = Shown() ? std::optional(In(kLongestStart)) : std::nullopt;
    Hide();
}

void InviterFrame::Withdraw()
{
    constexpr int kPayBack = 1;
    const PlayerSocial& player = PlayerSocial::Instance();
    Hide();
    NetManager::RequestCancelInviteFight(player.LastInviteBattleKey, player.LastInviteRoleID, kPayBack);
}

void InviteeFrame::Open(int seconds, std::string_view invitation)
{
    // During a fight the invitation is declined at once and the frame never shows.
    if (Util::IsFighting()) {
        Answer(false);
        return;
    }
    _secondsLeft = seconds;
    _end = In(seconds);
    View(Child("LB_Content")).Literal(invitation);
    ShowSecondsLeft(Child("BT_Cancel"), kDeclineCaption, seconds);
    Show();
}

void InviteeFrame::Tick()
{
    if (Shown()) {
        _secondsLeft = SecondsUntil(_end);
        ShowSecondsLeft(Child("BT_Cancel"), kDeclineCaption, _secondsLeft);
        if (_secondsLeft <= 0) {
            Answer(false);
        }
    }
}

void InviteeFrame::Answer(bool accept)
{
    Hide();
    if (accept) {
        // An accepted duel ends the player's own search for a match before the answer goes out.
        MatchStrip::Instance()->CancelSearch();
    }
    const auto answer = [accept] {
        const PlayerSocial& player = PlayerSocial::Instance();
        NetManager::RequestAcceptIntoFight(accept, player.LastInviteBattleKey, player.LastInviteBattleType);
    };
    _answer.Release();
    _answer.Send(answer, [accept] {
        if (accept) { // who has invited is gone, or fights already
            Kit::Say(Kit::Words(kNotFree));
        }
    });
}

void InviteeFrame::OnWithdrawn()
{
    // A hidden frame has been answered or has run out already, so a withdrawal then says nothing.
    // With more than 1 second left it is told as taken back, otherwise as expired.
    if (Shown()) {
        Hide();
        Kit::Say(_secondsLeft > 1 ? Kit::Words(kWithdrawn) : Kit::Words(kTooLate));
    }
}
