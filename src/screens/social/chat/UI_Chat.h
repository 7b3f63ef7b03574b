#pragma once

#include "features/social/chat/ChatCache.h"
#include "ui/framework/UI_BasicObj.h"
#include "ui/kit/View.h"

class ChatInput;
class ChatList;

/// The public chat, over the screens that `ChatManager` lists. Closed it is a button with the latest line; open it has
/// a tab for each channel.
class UI_Chat final : public UI_BasicObj {
public:
    /// Closed, over a screen of that depth.
    void Show(int screenDepth, Vec2 buttonPlace);
    void Hide();
    void Open(EChatChannel channel);
    void Close();
    /// Offers a line for the button.
    void OnReceiveNewChat(const Ptr<Chat>& chat);

    void OnCreate() override;
    void OnFrame() override;

private:
    bool IsOpen() const { return ViewPanel.Shown() && Running(); }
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
    Ref<ChatList> _list;
    Ref<ChatInput> _input;
    Ptr<Chat> _latest; // on the button
    ChatLines _arrived; // in this frame, for the list
    bool _noticeChanged = true;
    bool _listed = false; // the list holds the selected channel
};
