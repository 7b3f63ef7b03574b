#include "features/NoticeSystem.h"

#include <algorithm>

namespace NoticeSystem {

void NoticeSystemManager::Notice::Notify(bool alive)
{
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
            callback(type, notice->isAlive);
        }
    }
}

void NoticeSystemManager::Nodify(NoticeType type, bool isAlive)
{
    Maybe<Notice> notice = Find(type);
    if (!notice) {
        return;
    }
    notice->Notify(isAlive);
    while ((notice = Find(notice->parent))) {
        const bool alive = std::any_of(_notices.begin(), _notices.end(),
            [&](const Notice& child) { return child.parent == notice->type && child.isAlive; });
        if (alive != notice->isAlive) {
            notice->Notify(alive);
        }
    }
}

bool NoticeSystemManager::IsAlive(NoticeType type) const
{
    const auto notice = const_cast<NoticeSystemManager*>(this)->Find(type);
    return notice && notice->isAlive;
}

void NoticeSystemManager::Reset()
{
    for (Notice& notice : _notices) {
        notice.Notify(false);
    }
}

}
