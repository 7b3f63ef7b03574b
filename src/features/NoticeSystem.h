#pragma once

#include "core/Manager.h"
#include "engine/object/Handlers.h"

#include <vector>

/// The red dots of the friend area.
namespace NoticeSystem {

enum class NoticeType : int {
    NONE = 0,
    Main_Friend = 1000, // on the main screen
    Friend_MyFriend = 1100, // the tab of the player's friends
    Root_MyFriend_Friend = 1110, // messages from friends
    Root_MyFriend_RecentMan = 1120, // messages from recent contacts
    Root_Friend_Apply = 1200, // applications
};

/// A tree of dots. One shows when it was told to or when one below it does. Who draws a dot has its callback here.
class NoticeSystemManager : public SystemBasis<NoticeSystemManager> {
public:
    using NotifyCallBack = Callback<NoticeType, bool>;

    NoticeSystemManager();

    /// With `immediateInvoke` it is told at once how things stand.
    void RegiNotifyCallBack(NoticeType type, const NotifyCallBack& callback, bool immediateInvoke);
    void UnRegiNotifyCallBack(NoticeType type, const NotifyCallBack& callback, bool immediateInvoke);
    /// Tells the dot, whether it changes or not, and those above it that do change.
    void Nodify(NoticeType type, bool isAlive);
    bool IsAlive(NoticeType type) const;
    /// Tells all dots to hide.
    void Reset() override;

private:
    struct Notice {
        NoticeType type;
        NoticeType parent;
        bool isAlive = false;
        Handlers<NoticeType, bool> callbacks = {};

        void Notify(bool alive);
    };
    Maybe<Notice> Find(NoticeType type);

    void registerNotice(NoticeType childType, NoticeType parentType);
    /// It and those above it follow their children.
    void checkNotice(NoticeType type);

    std::vector<Notice> _notices;
};

}
