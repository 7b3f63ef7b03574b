/*
 * Both hide hooks of the chat consist of the `PENDING` macro alone.
 */
#include "features/social/ChatManager.h"

#include "core/Pending.h"

void ChatManager::OnPanelHide(EUIResID) { PENDING(); }
void ChatManager::HideUI() { PENDING(); }
