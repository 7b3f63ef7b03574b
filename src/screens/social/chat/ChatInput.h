#pragma once

#include "ui/kit/Drafts.h"
#include "ui/kit/Page.h"

/// What the player says in the selected channel: the input bar, the tray beside it and the emotions. It sits on the
/// open chat.
class ChatInput final : public Page {
public:
    /// Shows what the selected channel offers.
    void Refresh() override;
    void HideTray();

    Callback<> onSent;

private:
    void Initialize() override;
    void OnShow() override;
    void BindTray();
    void ToggleTray();
    void ClickedEmotion();
    void RefreshBottomButtons();
    void RefreshWorldSpeakerCount();
    void SendChatMessage();
    void SendWorldChatMessage();
    void SendEmotion(int id);

    Drafts _drafts; // by channel
};
