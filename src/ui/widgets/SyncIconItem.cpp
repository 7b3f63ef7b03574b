#include "ui/widgets/SyncIconItem.h"

#include "core/EventManager.h"
#include "core/player/PlayerData.h"
#include "engine/object/Clock.h"
#include "engine/widget/Widget.h"
#include "net/NetManager.h"
#include "protocol/ActionParam.h"
#include "ui/widgets/InView.h"
#include "util/PlayerLook.h"

namespace {

constexpr int kPlainFrame = 1000;

struct IconInfo {
    std::string iconStr;
    int headFrameId = kPlainFrame;
};

/// What the server has told, by user.
Dict<int, IconInfo>& KnownIcons()
{
    static Dict<int, IconInfo> icons;
    return icons;
}

}

void SyncIconItem::OnCreate()
{
    KnownIcons().Clear(); // heads change; a new list asks again
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&SyncIconItem::UpdateTicking>(this));
}

void SyncIconItem::InitIconItem(int user_id, Node& tHead, bool refreshAlpha, int specialHeadId)
{
    _userID = user_id;
    _tHead = tHead;
    _refreshAlpha = refreshAlpha;
    _specialHeadId = specialHeadId;
    _alpha = 0;
    _icon.clear();
    head_frame_id = kPlainFrame;
    _requested = ContainsIcon();
    if (_requested) {
        SetIcon();
    } else {
        _shown = Util::SetPlayerIcon(tHead, "", kPlainFrame, 0).Get();
    }
}

bool SyncIconItem::ContainsIcon()
{
    Dict<int, IconInfo>& icons = KnownIcons();
    if (!icons.Contains(_userID) || icons.Get(_userID).iconStr.empty()) {
        return false;
    }
    const PlayerData& player = PlayerData::Instance();
    if (_userID == player.ID) {
        icons.Set(_userID, { player.Icon, player.Headframe_ID() });
    }
    _icon = icons.Get(_userID).iconStr;
    head_frame_id = icons.Get(_userID).headFrameId;
    return true;
}

void SyncIconItem::SetIcon()
{
    if (_icon.empty() || !_tHead) {
        return;
    }
    head_frame_id = _specialHeadId >= 1 ? _specialHeadId : head_frame_id;
    _shown = Util::SetPlayerIcon(*_tHead, _icon, head_frame_id, 0).Get();
    _alpha = _refreshAlpha ? 1 : 0;
    _shown->SetAlpha(1 - _alpha);
    if (!KnownIcons().Contains(_userID)) {
        KnownIcons().Set(_userID, { _icon, head_frame_id });
    }
}

void SyncIconItem::OnFrame()
{
    constexpr float kSpeed = 2;
    if (_alpha > 0) {
        _alpha = std::max(0.f, _alpha - kSpeed * Clock::Delta());
        if (_shown) {
            _shown->SetAlpha(1 - _alpha);
        }
    }
}

void SyncIconItem::UpdateTicking()
{
    if (_requested || !GetNode().ActiveInTree() || !IsInView(GetNode())) {
        return;
    }
    _requested = true;
    if (_userID > 0) {
        NetManager::Instance().RequestSyncUserIcon(_userID,
            ActionCallback(this, [this, asked = _userID](Ptr<ActionResult> reply) { CallBack(asked, reply); }));
    }
}

/// The row may show another player by now.
void SyncIconItem::CallBack(int userId, Ptr<ActionResult> reply)
{
    const IconInfo info { reply->Get<std::string>("str_icon"), reply->Get<int>("head_frame_id") };
    if (userId == _userID) {
        _icon = info.iconStr;
        head_frame_id = info.headFrameId;
        SetIcon();
    } else if (!info.iconStr.empty()) {
        KnownIcons().Set(userId, info);
    }
}
