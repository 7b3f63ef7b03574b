#include "net/requests/ChatRequests.h"

#include "net/requests/Request.h"

// Public talk

bool ChatRequests::SendChatMessage(EChatChannel channel, std::string_view content)
{
    Request(3499, FunctionalSetter(1, channel, content));
    return true;
}

bool ChatRequests::SendEmotionMessage(EChatChannel channel, int emotionID)
{
    Request(3499, FunctionalSetter(2, channel, emotionID));
    return true;
}

bool ChatRequests::SendRedPacket(EChatChannel channel, int packetid, std::string_view money)
{
    Request(3499, FunctionalSetter(10, channel, packetid, money));
    return true;
}

bool ChatRequests::SendCooperateInvite(int roomid, std::string_view stageName, std::string_view levelName)
{
    Request(3499, FunctionalSetter(11, roomid, stageName, levelName));
    return true;
}

bool ChatRequests::SendReplay(EChatChannel channel, std::string_view battleKey, std::string_view replayTitle)
{
    Request(3499, FunctionalSetter(12, channel, battleKey, replayTitle));
    return true;
}

bool ChatRequests::SendChallenge(EChatChannel channel, std::string_view battleKey, int battleType)
{
    Request(3499, FunctionalSetter(20, channel, battleKey, battleType));
    return true;
}

bool ChatRequests::SendSystemMessage(EChatChannel channel, std::string_view content)
{
    Request(3499, FunctionalSetter(30, channel, content));
    return true;
}

bool ChatRequests::SendSystemDianZanMessage(EChatChannel channel, std::string_view content)
{
    Request(3499, FunctionalSetter(31, channel, content));
    return true;
}

bool ChatRequests::SendGuildNotice()
{
    Request(3499, FunctionalSetter(40));
    return true;
}

void ChatRequests::BuyWorldSpeakers(int count) { Request(3499, FunctionalSetter(201, count)); }

// Guild talk, private talk and the chat checks

void ChatRequests::SendPrivateChat(int id, std::string_view content, PrivateTalkInfo::ChatType chat)
{
    Request(2114, { { "recipient_role_id", id }, { "content", content }, { "content_type", chat } });
}

void ChatRequests::RequestPrivateTalk(int requestedRoleID, int isFriend, ActionCallback callback)
{
    Request(2115, { { "requested_role_id", requestedRoleID }, { "is_friend", isFriend } }, std::move(callback));
}

void ChatRequests::RequestAddZan(int64_t talkID, int addUserID, ActionCallback callback)
{
    Request(2060, { { "talk_id", talkID }, { "add_zan_user_id", addUserID } }, std::move(callback));
}

void ChatRequests::RequestChangeChatChannel(int sectionID, int channelID, ActionCallback callback, int type)
{
    Request(2206, { { "change_to_section", sectionID }, { "change_to_channel", channelID }, { "request_type", type } },
        std::move(callback));
}

// Private-chat history, recent chats, black list and chat settings

void ChatRequests::RequestDeleteAllOutlineChat(int id) { Request(2118, { { "id", id } }); }

void ChatRequests::RequestSyncRecentChatList() { Request(2195, { { "userid", 0 }, { "requestType", 1 } }); }

void ChatRequests::RequestAddRecentChatList(int userID, ActionCallback callback)
{
    Request(2195, { { "userid", userID }, { "requestType", 2 } }, std::move(callback));
}

void ChatRequests::RequestDeleteRecentChatList(int userID)
{
    Request(2195, { { "userid", userID }, { "requestType", 3 } });
}

void ChatRequests::RequestAddBlackList(int id, std::string_view name)
{
    Request(2145, { { "target_role_id", id }, { "is_delete", 0 }, { "target_role_name", name } });
}

void ChatRequests::RequestDeleteBlackList(int id, std::string_view name, ActionCallback callback)
{
    Request(2145, { { "target_role_id", id }, { "is_delete", 1 }, { "target_role_name", name } }, std::move(callback));
}

void ChatRequests::ChangeIsAllowedStrangerTalkState(int state, int, ActionCallback callback)
{
    Request(2116, { { "is_allowed", state }, { "type", 1 } }, std::move(callback));
}

void ChatRequests::ChangeNoticeAllowed(int state, int type, ActionCallback callback)
{
    Request(2116, { { "is_allowed", state }, { "type", type } }, std::move(callback));
}

// Red packets

void ChatRequests::RequestBuyRedpacket() { Request(2117); }

void ChatRequests::RequestUseRedPacket(int packetId) { Request(2052, { { "use_packet_id", packetId } }); }

void ChatRequests::RequestGetRedPacket(int packetId, int worlkOrGuild, ActionCallback callback)
{
    Request(2053, { { "packet_id", packetId }, { "type", worlkOrGuild } }, std::move(callback));
}

// Mail

void ChatRequests::RequestMailList() { Request(2018); }

void ChatRequests::RequestReadedMail(int mailId) { Request(2021, { { "mail_id", mailId } }); }

void ChatRequests::RequestGetMailRewards(std::string_view mailId) { Request(2020, { { "mail_id", mailId } }); }

void ChatRequests::RequestDeleteMail(int mailId) { Request(2019, { { "mail_id", mailId } }); }

void ChatRequests::RequestDeleteMailList(const std::vector<int>& mailList)
{
    Request(5050, { { "deleteMailList", mailList } });
}
