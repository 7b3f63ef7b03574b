/*
 * Puts lines in order of their send time; Release sets the sent ones aside in a map, from which
 * Add takes the old object back when its id arrives again.
 */
#include "features/social/chat/ChatCache.h"

#include "features/social/chat/Chat.h"

#include <algorithm>

Ptr<Chat> ChatCache::Add(Ptr<Chat> chat)
{
    const auto known = _before.extract(chat->ChatID);
    chat = known ? known.mapped() : chat;
    const auto sent = [](const Ptr<Chat>& each) { return each->SendTime.Ticks(); };
    _Chats.insert(std::ranges::upper_bound(_Chats, sent(chat), {}, sent), chat);
    if (_Chats.size() > kMostLines) {
        _Chats.erase(_Chats.begin());
    }
    const Maybe<const ChatPlayer> talk = chat->As<ChatPlayer>();
    RedPoint = RedPoint || ((!known || _hadNews) && (!talk || !talk->Myself()));
    return chat;
}

void ChatCache::Release()
{
    // A second call with nothing added in between keeps what the first one set aside.
    if (!_Chats.empty()) {
        _hadNews = RedPoint;
        _before.clear();
    }
    for (const Ptr<Chat>& chat : _Chats) {
        if (chat->ChatID != 0) { // those that were never sent have none
            _before[chat->ChatID] = chat;
        }
    }
    _Chats.clear();
    RedPoint = false;
}
