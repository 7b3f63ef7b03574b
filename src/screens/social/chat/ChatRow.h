#pragma once

#include "features/social/chat/Chat.h"
#include "ui/kit/View.h"

/// One row of the public chat's list. It has a layout for each family of lines and shows one of them.
class ChatRow final : public Component {
public:
    void Show(const Ptr<Chat>& chat);
    /// The line's words have changed.
    void Redraw() { Show(Ptr<Chat>(_chat)); }
    void OnFrame() override;

private:
    View Use(std::string_view layout);
    void ShowNotice(View layout);
    void ShowBanner(View layout, int clothes = 0);
    void ShowPlayer(const ChatPlayer& line);
    void ShowEmotion(View picture, const ChatPlayerEmotion& line);
    void ShowGuildCard(View context, const ChatGuildBanner& line);

    Ptr<Chat> _chat;
    View _layout;
    View _dice; // while it rolls
    std::string_view _diceFaces;
    double _rollBegan = 0;
    int _tumbles = 0;
};
