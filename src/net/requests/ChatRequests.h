#pragma once

#include "core/player/TalkRecords.h"
#include "net/Forward.h"

#include <cstdint>
#include <string_view>
#include <vector>

enum class EChatChannel : int;

/// Chat, red packets and mail.
namespace NetManager {

// Public talk
bool SendChatMessage(EChatChannel channel, std::string_view content);
bool SendEmotionMessage(EChatChannel channel, int emotionID);
bool SendRedPacket(EChatChannel channel, int packetid, std::string_view money);
bool SendCooperateInvite(int roomid, std::string_view stageName, std::string_view levelName);
bool SendReplay(EChatChannel channel, std::string_view battleKey, std::string_view replayTitle);
bool SendChallenge(EChatChannel channel, std::string_view battleKey, int battleType);
bool SendSystemMessage(EChatChannel channel, std::string_view content);
bool SendSystemDianZanMessage(EChatChannel channel, std::string_view content);
bool SendGuildNotice();
void BuyWorldSpeakers(int count);

// Guild talk, private talk and the chat checks
bool CanTalk();
bool CheckChatChannelVailed(EChatChannel channel);
bool SendWorldTalk(std::string_view content, std::string_view key, int type, std::string_view talkBgIcon, int isSystem);
bool SendGuildTalk(std::string_view content, std::string_view key, int type, std::string_view talkBgIcon, int isSystem);
void SendPrivateTalk(std::string_view strRolename, std::string_view strContent);
void SendPrivateChat(int id, std::string_view content, PrivateTalkInfo::ChatType chat);
void RequestPrivateTalk(int requestedRoleID, int isFriend, ActionCallback callback = {});
void RequestMoreWorldTalk();
void RequestAddZan(int64_t talkID, int addUserID, ActionCallback callback = {});
void RequestChangeChatChannel(int sectionID, int channelID, ActionCallback callback, int type);

// Private-chat history, recent chats, black list and chat settings
void RequestDeleteAllOutlineChat(int id);
void RequestSyncRecentChatList();
void RequestAddRecentChatList(int userID, ActionCallback callback = {});
void RequestDeleteRecentChatList(int userID);
void RequestAddBlackList(int id, std::string_view name);
void RequestDeleteBlackList(int id, std::string_view name, ActionCallback callback = {});
void ChangeIsAllowedStrangerTalkState(int state, int type, ActionCallback callback = {});
void ChangeNoticeAllowed(int state, int type, ActionCallback callback = {});

// Red packets
void RequestBuyRedpacket();
void RequestUseRedPacket(int packetId);
void RequestGetRedPacket(int packetId, int worlkOrGuild, ActionCallback callback = {});

// Mail
void RequestMailList();
void RequestReadedMail(int mailId);
void RequestGetMailRewards(std::string_view mailId);
void RequestDeleteMail(int mailId);
void RequestDeleteMailList(const std::vector<int>& mailList);

inline float cdworldTalk = -2; // real time since the start of the last line in the guild's talk
/// Who sent private messages that the server still keeps although they have arrived.
inline std::vector<int> ToDeleteChatList;

}
