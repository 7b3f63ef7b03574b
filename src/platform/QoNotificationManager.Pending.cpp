/*
 * Gives two of the notification methods a body that is just `PENDING()`.
 */
#include "platform/QoNotificationManager.h"

#include "core/Pending.h"

void QoNotificationManager::RefreshNotification(bool) { PENDING(); }
void QoNotificationManager::RequestCancelAllNotification() { PENDING(); }
