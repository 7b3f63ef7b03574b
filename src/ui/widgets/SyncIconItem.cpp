/*
 * Shows players' heads from a shared store and fills that store from the server. InitIconItem
 * draws what is known and decides whether to ask. UpdateTicking asks once a second at most, when
 * the row is in view, and CallBack stores the answer. OnFrame lets waiting rows pick up an answer
 * that another row received, and runs the fade.
 */
#include "ui/widgets/SyncIconItem.h"

#include "core/EventManager.h"
#include "core/PlayerManager.h"
#include "core/player/PlayerProfile.h"
#include "engine/object/Clock.h"
#include "engine/widget/Widget.h"
#include "net/ActionParam.h"
#include "net/requests/ProfileRequests.h"
#include "ui/widgets/InView.h"
#include "ui/widgets/PlayerLook.h"

#include <map>

namespace {

constexpr int kPlainFrame = 1000;
constexpr double kPatience = 5; // seconds until another row may ask too

struct KnownHead {
    /// Heads change: a known one shows at once, but is asked for again after a while.
    bool IsFresh() const
    {
        constexpr double kSeconds = 60;
        return !icon.empty() && Clock::UnscaledNow() - learnt < kSeconds;
    }

    std::string icon;
    int frame = kPlainFrame;
    // Starting at -5 lets the first request through even at clock 0, since 0 - (-5) reaches the
    // patience.
    double learnt = 0, asked = -kPatience; // on the clock
};

/// What the server has told, by player.
class KnownHeads : public PlayerManager<KnownHeads> {
public:
    // An unknown player gets an empty entry here, which never counts as fresh.
    static KnownHead& Of(int player) { return Instance()._heads[player]; }

private:
    std::map<int, KnownHead> _heads;
};

}

void SyncIconItem::OnCreate()
{
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&SyncIconItem::UpdateTicking>(this));
}

void SyncIconItem::InitIconItem(int user_id, Node& tHead, bool refreshAlpha, int specialHeadId)
{
    const PlayerProfile& player = PlayerProfile::Instance();
    _userID = user_id;
    _tHead = tHead;
    _refreshAlpha = refreshAlpha;
    _specialHeadId = specialHeadId;
    // Clearing the old name makes any named icon count as new, so a reused row fades in.
    _icon.clear();
    if (user_id > 0 && user_id == player.ID && !player.Icon.empty()) {
        _requested = true;
        SetIcon(player.Icon, player.Headframe_ID());
        return;
    }
    const KnownHead& known = KnownHeads::Of(user_id);
    // IDs of 0 or below are never asked for. A stale head is drawn below but still leaves a
    // request due.
    _requested = user_id <= 0 || known.IsFresh();
    SetIcon(known.icon, known.frame);
}

void SyncIconItem::SetIcon(const std::string& icon, int frame)
{
    // An answer with the same icon doesn't fade, so a refreshed head doesn't flicker.
    const bool fades = _refreshAlpha && icon != _icon;
    _icon = icon;
    // The special frame replaces the player's own only once there is an icon to go in it.
    _shown = Util::SetPlayerIcon(*_tHead, icon, _specialHeadId >= 1 && !icon.empty() ? _specialHeadId : frame, 0).Get();
    _alpha = fades ? 1 : 0;
    _shown->SetAlpha(1 - _alpha);
}

void SyncIconItem::OnFrame()
{
    constexpr float kSpeed = 2;
    if (!_requested && _tHead) {
        if (const KnownHead& known = KnownHeads::Of(_userID); known.IsFresh()) { // another row has learnt it
            _requested = true;
            SetIcon(known.icon, known.frame);
        }
    }
    if (_alpha > 0) {
        // At a speed of 2 the fade takes half a second.
        _alpha = std::max(0.f, _alpha - kSpeed * Clock::Delta());
        if (_shown) {
            _shown->SetAlpha(1 - _alpha);
        }
    }
}

/// Of several rows with one player only the first asks.
void SyncIconItem::UpdateTicking()
{
    if (_requested || !GetNode().ActiveInTree() || !IsInView(GetNode())) {
        return;
    }
    // If one row asked 2 seconds ago, the others hold back and keep looking in the store; after 5
    // seconds without a fresh head one of them may ask.
    if (KnownHead& known = KnownHeads::Of(_userID); Clock::UnscaledNow() - known.asked >= kPatience) {
        _requested = true;
        known.asked = Clock::UnscaledNow();
        NetManager::RequestSyncUserIcon(_userID,
            ActionCallback(this, [this, asked = _userID](Ptr<ActionResult> reply) { CallBack(asked, reply); }));
    }
}

/// The row may show another player by now.
void SyncIconItem::CallBack(int userId, Ptr<ActionResult> reply)
{
    const auto icon = reply->Get<std::string>("str_icon");
    // An empty answer leaves the stored head and its age untouched.
    if (icon.empty()) {
        return;
    }
    // Stored under the player who was asked for, even if this row has moved on, so other rows can
    // use it.
    KnownHead& head = KnownHeads::Of(userId);
    head.icon = icon;
    head.frame = reply->Get<int>("head_frame_id");
    head.learnt = Clock::UnscaledNow();
    if (userId == _userID && _tHead) {
        SetIcon(head.icon, head.frame);
    }
}
