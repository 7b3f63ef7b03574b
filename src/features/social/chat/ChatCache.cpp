#include "features/social/chat/ChatCache.h"

#include "features/social/chat/Chat.h"

#include <algorithm>

void ChatCache::Add(const Ptr<Chat>& chat)
{
    const auto sent = [](const Ptr<Chat>& each) { return each->SendTime.Ticks(); };
    _Chats.insert(std::ranges::upper_bound(_Chats, sent(chat), {}, sent), chat);
    if (_Chats.size() > kMostLines) {
        _Chats.erase(_Chats.begin());
    }
    const Maybe<const ChatPlayer> talk = chat->As<ChatPlayer>();
    RedPoint = RedPoint || !talk || !talk->Myself();
}

void ChatCache::Release()
{
    _Chats.clear();
    RedPoint = false;
}
