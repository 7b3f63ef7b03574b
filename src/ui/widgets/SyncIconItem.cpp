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

struct KnownHead {
    std::string icon;
    int frame = kPlainFrame;
    double learnt = 0; // on the clock
};

/// What the server has told, by player.
class KnownHeads : public PlayerManager<KnownHeads> {
public:
    Dict<int, KnownHead> heads;
    std::map<int, double> asked; // when
};

/// Heads change: a known one shows at once, but is asked for again after a while.
bool IsFresh(const KnownHead& head)
{
    constexpr double kSeconds = 60;
    return Clock::UnscaledNow() - head.learnt < kSeconds;
}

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
    _icon.clear();
    if (user_id > 0 && user_id == player.ID && !player.Icon.empty()) {
        _requested = true;
        SetIcon(player.Icon, player.Headframe_ID());
        return;
    }
    const KnownHead known = KnownHeads::Instance().heads.Get(user_id);
    _requested = user_id <= 0 || (!known.icon.empty() && IsFresh(known));
    SetIcon(known.icon, known.frame);
}

void SyncIconItem::SetIcon(const std::string& icon, int frame)
{
    const bool fades = _refreshAlpha && icon != _icon;
    _icon = icon;
    _shown = Util::SetPlayerIcon(*_tHead, icon, _specialHeadId >= 1 && !icon.empty() ? _specialHeadId : frame, 0).Get();
    _alpha = fades ? 1 : 0;
    _shown->SetAlpha(1 - _alpha);
}

void SyncIconItem::OnFrame()
{
    constexpr float kSpeed = 2;
    if (!_requested) { // another row may have learnt it
        const KnownHead known = KnownHeads::Instance().heads.Get(_userID);
        _requested = !known.icon.empty() && IsFresh(known);
        if (_requested) {
            SetIcon(known.icon, known.frame);
        }
    }
    if (_alpha > 0) {
        _alpha = std::max(0.f, _alpha - kSpeed * Clock::Delta());
        if (_shown) {
            _shown->SetAlpha(1 - _alpha);
        }
    }
}

/// Of several rows with one player only the first asks.
void SyncIconItem::UpdateTicking()
{
    constexpr double kPatience = 5; // seconds
    if (_requested || !GetNode().ActiveInTree() || !IsInView(GetNode())) {
        return;
    }
    double& asked = KnownHeads::Instance().asked.try_emplace(_userID, -kPatience).first->second;
    if (Clock::UnscaledNow() - asked >= kPatience) {
        _requested = true;
        asked = Clock::UnscaledNow();
        NetManager::RequestSyncUserIcon(_userID,
            ActionCallback(this, [this, asked = _userID](Ptr<ActionResult> reply) { CallBack(asked, reply); }));
    }
}

/// The row may show another player by now.
void SyncIconItem::CallBack(int userId, Ptr<ActionResult> reply)
{
    const KnownHead head { reply->Get<std::string>("str_icon"), reply->Get<int>("head_frame_id"),
        Clock::UnscaledNow() };
    if (head.icon.empty()) {
        return;
    }
    KnownHeads::Instance().heads.Set(userId, head);
    if (userId == _userID && _tHead) {
        SetIcon(head.icon, head.frame);
    }
}
