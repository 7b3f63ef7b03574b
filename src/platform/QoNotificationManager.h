#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "core/Manager.h"

enum class NotificationType : int {
    忘了激活宝箱, // a chest waits to be started
    宝箱好了, // a chest is ready
    助手好了,
    商店刷新, // the shop has new goods
    任务满了,
    香蕉券满了, // the tickets are full again
    一天, // days away: 1, 3, 7, 14, 30
    三天,
    七天,
    十四天,
    三十天,
};

struct QoNotificationInfo {
    std::string content;
    DateTime dateTime; // on the server's clock
};

/// Reminders that the phone shows while the game is away.
class QoNotificationManager : public SystemBasis<QoNotificationManager> {
public:
    /// Keeps on the device whether any of the player's switches asks for them.
    static void KeepChoice();
    /// Cancels all, and plans anew when the game leaves.
    void RefreshNotification(bool isAppPause);
    void RequestCancelAllNotification();
    /// One for each type: a second one changes only the words.
    void AddNotification(NotificationType type, std::string content, DateTime dateTime);

private:
    void PlanChests();
    void PlanShop();
    void PlanTickets();
    void CheckAllNotification() const;

    Dict<NotificationType, QoNotificationInfo> dic;
};
