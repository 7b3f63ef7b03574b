#pragma once

#include "base/Maybe.h"
#include "core/EventParam.h"
#include "features/social/chat/ChatKinds.h"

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

    /// In its place by time; the oldest line makes room.
    void Add(const Ptr<Chat>& chat);
    void Release();
    const ChatLines& Chats() const { return _Chats; }

    bool RedPoint = false; // it has a line that the player hasn't looked at

private:
    ChatLines _Chats;
};
