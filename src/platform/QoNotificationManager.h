#pragma once

#include "core/Manager.h"

/// Reminders that the phone shows while the game is away.
class QoNotificationManager : public SystemBasis<QoNotificationManager> {
public:
    void RefreshNotification(bool paused);
    void RequestCancelAllNotification();
};
