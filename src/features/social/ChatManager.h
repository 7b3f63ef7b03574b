#pragma once

#include "core/PlayerManager.h"
#include "ui/framework/EUIResID.h"

enum class EChatChannel : int;

/// The chat's channels and their messages.
class ChatManager : public PlayerManager<ChatManager> {
public:
    void OnPanelHide(EUIResID screen);
    /// Takes the chat out of the screen that it lies in and hides it, before all screens go.
    void HideUI();

    EChatChannel Channel {};
};
