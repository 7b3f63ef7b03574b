#pragma once

#include "base/Maybe.h"
#include "core/EventParam.h"
#include "features/social/chat/ChatKinds.h"

#include <map>
#include <vector>

class Chat;
using ChatLines = std::vector<Ptr<Chat>>;

/// `EID_SyncChatMessages`: new lines in the order of their arrival, or a channel that was emptied.
struct ChatParam : EventParam {
    EChatChannel ClearChannel {};
    ChatLines Chats;
};

/// The newest lines of one channel, oldest first.
class ChatCache {
public:
    static constexpr size_t kMostLines = 200;

    /// In its place by time; the oldest line makes room. Returns the line that it holds then: one that the server tells
    /// again after it has emptied the channel is no news, and stays what it has become.
    Ptr<Chat> Add(Ptr<Chat> chat);
    void Release();
    const ChatLines& Chats() const { return _Chats; }

    bool RedPoint = false; // it has a line that the player hasn't looked at

private:
    ChatLines _Chats;
    std::map<int64_t, Ptr<Chat>> _before; // its lines when it was emptied, by `ChatID`
    bool _hadNews = false; // at that time
};
