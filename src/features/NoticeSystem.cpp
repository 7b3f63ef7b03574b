/*
 * Keeps a small tree of on/off flags and tells registered callbacks about them. Nodify sets one
 * entry, and checkNotice then walks up, taking each parent's state from its direct children. When
 * Root_MyFriend_Friend is set to true, Friend_MyFriend turns on and then Main_Friend; when it is
 * cleared, each of them stays on only if another child still shows.
 */
#include "features/NoticeSystem.h"

#include <algorithm>

namespace NoticeSystem {

NoticeSystemManager::NoticeSystemManager()
{
    using enum NoticeType;
    // NONE has no entry of its own, so looking it up fails, and that ends the walk upwards.
    registerNotice(Main_Friend, NONE);
    registerNotice(Friend_MyFriend, Main_Friend);
    registerNotice(Root_MyFriend_Friend, Friend_MyFriend);
    registerNotice(Root_MyFriend_RecentMan, Friend_MyFriend);
    registerNotice(Root_Friend_Apply, Main_Friend);
}

void NoticeSystemManager::registerNotice(NoticeType childType, NoticeType parentType)
{
    _notices.push_back({ childType, parentType });
}

void NoticeSystemManager::Notice::Notify(bool alive)
{
    // Stored before the callbacks run, so one that asks IsAlive gets the new state.
    isAlive = alive;
    callbacks(type, alive);
}

Maybe<NoticeSystemManager::Notice> NoticeSystemManager::Find(NoticeType type)
{
    const auto found
        = std::find_if(_notices.begin(), _notices.end(), [=](const Notice& notice) { return notice.type == type; });
    return found == _notices.end() ? nullptr : &*found;
}

void NoticeSystemManager::RegiNotifyCallBack(NoticeType type, const NotifyCallBack& callback, bool immediateInvoke)
{
    if (const auto notice = Find(type)) {
        notice->callbacks.Add(callback);
        if (immediateInvoke) {
            callback(type, notice->isAlive);
        }
    }
}

void NoticeSystemManager::UnRegiNotifyCallBack(NoticeType type, const NotifyCallBack& callback, bool immediateInvoke)
{
    if (const auto notice = Find(type)) {
        notice->callbacks.Remove(callback);
        if (immediateInvoke) {
            // The callback is called directly, once more after its removal.
            callback(type, notice->isAlive);
        }
    }
}

void NoticeSystemManager::Nodify(NoticeType type, bool isAlive)
{
    if (const Maybe<Notice> notice = Find(type)) {
        notice->Notify(isAlive);
        checkNotice(notice->parent);
    }
}

void NoticeSystemManager::checkNotice(NoticeType type)
{
    for (Maybe<Notice> notice = Find(type); notice; notice = Find(notice->parent)) {
        const bool alive = std::any_of(_notices.begin(), _notices.end(),
            [&](const Notice& child) { return child.parent == notice->type && child.isAlive; });
        if (alive != notice->isAlive) {
            notice->Notify(alive);
        }
    }
}

bool NoticeSystemManager::IsAlive(NoticeType type) const
{
    const auto notice = std::ranges::find(_notices, type, &Notice::type);
    return notice != _notices.end() && notice->isAlive;
}

void NoticeSystemManager::Reset()
{
    for (Notice& notice : _notices) {
        // No walk upwards is needed, as every entry ends up false.
        notice.Notify(false);
    }
}

}
