#pragma once

#include "core/EventManager.h"
#include "net/RequestGuard.h"
#include "ui/kit/View.h"

class Chat;
class ChatRow;
struct ChatChallenge;
struct ChatRedPacket;
struct ChatSystemDianZan;

/// What a tap on a line of the chat does. It sits on the open chat and waits for answers only while that shows.
class ChatLinks final : public Component {
public:
    /// Nothing for a line that leads nowhere.
    static Callback<> Of(const Ptr<Chat>& chat, ChatRow& row);

    void OnEnable() override;
    void OnDisable() override;

private:
    void Follow(const Ptr<Chat>& chat, Ref<ChatRow> row);
    void Like(const ChatSystemDianZan& line, Ref<ChatRow> row);
    void OpenPacket(const ChatRedPacket& line, Ref<ChatRow> row);
    void AskChallenger(const Ptr<Chat>& chat, Ref<ChatRow> row);
    void RefreshInvitedResponse(Maybe<EventParam> param);

    RequestGuard _request;
    Ptr<Chat> TempChallenge; // whose challenger is being asked
    Ref<ChatRow> _challengeRow;
};
