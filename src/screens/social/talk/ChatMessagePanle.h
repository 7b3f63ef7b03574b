#pragma once

#include "core/player/PlayerSocial.h"
#include "core/player/TalkRecords.h"
#include "ui/kit/Drafts.h"
#include "ui/kit/Page.h"

/// The private talk with one partner: `Kit::PageOf<ChatMessagePanle>(holder, "Chat_FR").Show(partner)`.
class ChatMessagePanle final : public Page {
public:
    void Show(Ptr<PlayerSocial::FriendData> partner);
    void Refresh() override;

    Ptr<PlayerSocial::FriendData> ownData; // the partner

private:
    void Initialize() override;
    void OnShow() override;
    void ShowLines(const std::vector<Ptr<PrivateTalkInfo>>& lines);
    void sendMsgOnClick();
    void friendFightOnClick();
    void sendAndRefresh(const std::string& content, PrivateTalkInfo::ChatType chatType);
    void TakeBack(const Ptr<PrivateTalkInfo>& line);

    std::vector<View> chatItems;
    Drafts _drafts; // by partner
    std::pair<int, int64_t> _newest; // the partner, and when the last line shown was written
};
