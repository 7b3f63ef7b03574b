#pragma once

#include "features/social/chat/ChatOverlay.h"
#include "ui/kit/View.h"

class ChatInput;
class ChatList;

/// The public chat, over the screens that `ChatManager` lists. Closed it is a button with the latest line; open it has
/// a tab for each channel.
class UI_Chat final : public ChatOverlay {
public:
    void Show(int screenDepth, Vec2 buttonPlace) override;
    void Hide() override;
    void Open(EChatChannel channel);
    void Close() override;
    bool IsOpen() const override { return ViewPanel.Shown() && Running(); }
    void OnReceiveNewChat(const Ptr<Chat>& chat) override;

    void OnCreate() override;
    void OnFrame() override;

private:
    bool KeepsPlace();
    void PlaceNotice();
    void Select(EChatChannel channel);
    void RefreshSelections();
    void RefreshRedPoints();
    void RefreshLocker();
    void SetLocked(bool locked);
    void RefreshNotice();
    void RefreshChannelMessages(Maybe<EventParam> param);
    void OnClearChannel(EChatChannel channel);
    void EventSimpleInfomation(Maybe<EventParam> param);

    View ViewPanel, NoticeButton, _tabs;
    Vec2 _noticePlace;
    uint32_t _placedFor = 0; // version of the display
    Ref<ChatList> _list;
    Ref<ChatInput> _input;
    Ptr<Chat> _latest; // on the button
    ChatLines _arrived; // in this frame, for the list
    bool _noticeChanged = true;
    bool _listed = false; // the list holds the selected channel
    double _clearedAt = 0; // when that was emptied
};
