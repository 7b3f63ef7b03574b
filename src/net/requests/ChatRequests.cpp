/*
 * Sends the player's talk, chat settings, red packets and mail requests. Public talk shares one
 * message number and names the wanted function in its arguments, while guild talk, private talk
 * and mail have numbers of their own with named fields. Guild and private lines pass the word
 * filter first, which hands the text to a callback that does the sending. Two values outlive a
 * call: the time of the last guild line, and the list of senders whose stored chats are still to
 * be deleted on the server.
 */
#include "net/requests/ChatRequests.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerSocial.h"
#include "engine/object/Clock.h"
#include "features/social/chat/ChatKinds.h"
#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"

// Public talk

bool NetManager::SendChatMessage(EChatChannel channel, std::string_view content)
{
    // The first argument selects the function on the server and the others follow by position,
    // without names, so their order matters. The returned true means only that the message was
    // handed over, not that it arrived.
    RequestQuietly(3499, FunctionalSetter(ChatFunctions::SubmitMessage, channel, content));
    return true;
}

bool NetManager::SendEmotionMessage(EChatChannel channel, int emotionID)
{
    RequestQuietly(3499, FunctionalSetter(ChatFunctions::SubmitEmotion, channel, emotionID));
    return true;
}

bool NetManager::SendRedPacket(EChatChannel channel, int packetid, std::string_view money)
{
    Request(3499, FunctionalSetter(ChatFunctions::SendRedPacket, channel, packetid, money));
    return true;
}

// Takes no channel, unlike its neighbours: the room number comes directly after the function.
bool NetManager::SendCooperateInvite(int roomid, std::string_view stageName, std::string_view levelName)
{
    Request(3499, FunctionalSetter(ChatFunctions::SendCooperateInvite, roomid, stageName, levelName));
    return true;
}

bool NetManager::SendReplay(EChatChannel channel, std::string_view battleKey, std::string_view replayTitle)
{
    Request(3499, FunctionalSetter(ChatFunctions::SendReplay, channel, battleKey, replayTitle));
    return true;
}

bool NetManager::SendChallenge(EChatChannel channel, std::string_view battleKey, int battleType)
{
    Request(3499, FunctionalSetter(ChatFunctions::SendChallenge, channel, battleKey, battleType));
    return true;
}

bool NetManager::SendSystemMessage(EChatChannel channel, std::string_view content)
{
    Request(3499, FunctionalSetter(ChatFunctions::SendSystem, channel, content));
    return true;
}

bool NetManager::SendSystemDianZanMessage(EChatChannel channel, std::string_view content)
{
    Request(3499, FunctionalSetter(ChatFunctions::SendSystemDianZan, channel, content));
    return true;
}

bool NetManager::SendGuildNotice()
{
    Request(3499, FunctionalSetter(ChatFunctions::SendGuildNotice));
    return true;
}

void NetManager::BuyWorldSpeakers(int count) { Request(3499, FunctionalSetter(ChatFunctions::BuySpeakers, count)); }

// Guild talk, private talk and the chat checks

bool NetManager::CanTalk() { return PlayerLevel::Instance().Level >= GameDefines::canWorldTalkLevel; }

bool NetManager::CheckChatChannelVailed(EChatChannel) { return true; }

bool NetManager::SendWorldTalk(std::string_view, std::string_view, int, std::string_view, int)
{
    return true; // the public talk has its own messages; nothing goes this way any more
}

// Checks the level, then the interval, and only then takes the time and sends. False means that
// the line was refused and the player has been told why; true means that it was accepted, though
// it may still be with the word filter.
bool NetManager::SendGuildTalk(
    std::string_view content, std::string_view key, int type, std::string_view talkBgIcon, int isSystem)
{
    constexpr double kInterval = 2; // seconds between two lines
    // Only lines of type 2 need the level; other types go on to the interval check.
    if (type == 2 && !CanTalk()) {
        FloatWord::text(Format(Util::GetLanguageStr(20546), GameDefines::canWorldTalkLevel));
        return false;
    }
    const double now = Clock::UnscaledNow();
    // A refused line leaves the stored time alone, so the wait runs from the last accepted one:
    // after a line at 10.0 one at 11.5 is refused and one at 12.0 passes.
    if (now - cdworldTalk < kInterval) {
        FloatWord::text(Util::GetLanguageStr(20022));
        return false;
    }
    // Set before the filter is asked, so that a second line cannot slip through while the first is
    // being checked.
    cdworldTalk = static_cast<float>(now);
    // Key and icon are copied into strings because the filter may call back after this method has
    // returned, when the views could point at nothing.
    const auto send
        = [key = std::string(key), type, isSystem, icon = std::string(talkBgIcon)](const std::string& text) {
              Request(2214,
                  { { "content", text }, { "replayKey", key }, { "type", type }, { "isSystem", isSystem },
                      { "talkBgIcon", icon } });
          };
    // System lines skip the filter and go out unchanged.
    if (isSystem != 0) {
        send(std::string(content));
    } else {
        Util::WordsFilter(std::string(content), send);
    }
    return true;
}

void NetManager::SendPrivateTalk(std::string_view strRolename, std::string_view strContent)
{
    // The name is copied for the same reason as in the guild talk. What is sent is the text that
    // the filter hands back, not the one passed in.
    Util::WordsFilter(std::string(strContent), [name = std::string(strRolename)](const std::string& text) {
        Request(2051, { { "str_rolename", name }, { "str_msg", text } });
    });
}

void NetManager::SendPrivateChat(int id, std::string_view content, PrivateTalkInfo::ChatType chat)
{
    RequestQuietly(2114, { { "recipient_role_id", id }, { "content", content }, { "content_type", chat } });
}

void NetManager::RequestPrivateTalk(int requestedRoleID, int isFriend, ActionCallback callback)
{
    Request(2115, { { "requested_role_id", requestedRoleID }, { "is_friend", isFriend } }, std::move(callback));
}

void NetManager::RequestMoreWorldTalk()
{
    if (!GameDefines::APPLE_AUDIT) {
        // Tells the server how many lines are already here, so the count must be taken from the
        // list as it stands now. In the audit setting nothing is asked.
        const auto held = static_cast<int>(PlayerSocial::Instance()._worldTalkList.size());
        Request(2144, { { "current_talk_counts", held } });
    }
}

void NetManager::RequestAddZan(int64_t talkID, int addUserID, ActionCallback callback)
{
    Request(2060, { { "talk_id", talkID }, { "add_zan_user_id", addUserID } }, std::move(callback));
}

void NetManager::RequestChangeChatChannel(int sectionID, int channelID, ActionCallback callback, int type)
{
    Request(2206, { { "change_to_section", sectionID }, { "change_to_channel", channelID }, { "request_type", type } },
        std::move(callback));
}

// Private-chat history, recent chats, black list and chat settings

void NetManager::RequestDeleteAllOutlineChat(int id)
{
    // Only senders on the list cause a message, and the entry goes with it, so a second call for
    // the same sender does nothing. The save has to come before the request.
    const auto sender = std::find(ToDeleteChatList.begin(), ToDeleteChatList.end(), id);
    if (sender != ToDeleteChatList.end()) {
        PlayerSocial::Instance().SavePrivateTalk(); // from now on there is no other copy
        Request(2118, { { "id", id } });
        ToDeleteChatList.erase(sender);
    }
}

// The three methods for recent chats share number 2195 and differ by `requestType`: 1 fetches the
// list, 2 adds and 3 deletes. Fetching concerns no single user, hence the 0.
void NetManager::RequestSyncRecentChatList() { RequestQuietly(2195, { { "userid", 0 }, { "requestType", 1 } }); }

void NetManager::RequestAddRecentChatList(int userID, ActionCallback callback)
{
    Request(2195, { { "userid", userID }, { "requestType", 2 } }, std::move(callback));
}

void NetManager::RequestDeleteRecentChatList(int userID)
{
    Request(2195, { { "userid", userID }, { "requestType", 3 } });
}

// Adding and deleting use the same message; `is_delete` is 0 here and 1 below.
void NetManager::RequestAddBlackList(int id, std::string_view name)
{
    Request(2145, { { "target_role_id", id }, { "is_delete", 0 }, { "target_role_name", name } });
}

void NetManager::RequestDeleteBlackList(int id, std::string_view name, ActionCallback callback)
{
    Request(2145, { { "target_role_id", id }, { "is_delete", 1 }, { "target_role_name", name } }, std::move(callback));
}

// Same message as `ChangeNoticeAllowed` with the type fixed at 1. The second argument has no
// effect, so other types must go through that method.
void NetManager::ChangeIsAllowedStrangerTalkState(int state, int, ActionCallback callback)
{
    Request(2116, { { "is_allowed", state }, { "type", 1 } }, std::move(callback));
}

void NetManager::ChangeNoticeAllowed(int state, int type, ActionCallback callback)
{
    Request(2116, { { "is_allowed", state }, { "type", type } }, std::move(callback));
}

// Red packets

void NetManager::RequestBuyRedpacket() { Request(2117); }

void NetManager::RequestUseRedPacket(int packetId)
{
    Request(2052, { { "use_packet_id", packetId } });
    static constexpr const char* kPlaces[] = { "", "世界频道", "公会频道", "GVG频道" };
    // The talk type is used directly as an index: 2 gives the third entry, "公会频道". A new talk type
    // therefore needs its own entry in `kPlaces`, at the matching place.
    const auto place = static_cast<size_t>(GameConfige::WorldTalkType);
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "hand_out_bonus", { { "hand_out_type", kPlaces[place] }, { "bonus_id", packetId } });
}

void NetManager::RequestGetRedPacket(int packetId, int worlkOrGuild, ActionCallback callback)
{
    Request(2053, { { "packet_id", packetId }, { "type", worlkOrGuild } }, std::move(callback));
}

// Mail

void NetManager::RequestMailList() { Request(2018); }

void NetManager::RequestReadedMail(int mailId) { Request(2021, { { "mail_id", mailId } }); }

// The id is handed over as text here, while reading and deleting pass the same field as a number.
void NetManager::RequestGetMailRewards(std::string_view mailId) { Request(2020, { { "mail_id", mailId } }); }

void NetManager::RequestDeleteMail(int mailId) { Request(2019, { { "mail_id", mailId } }); }

// All ids go in one message with its own number, instead of one request per mail. An empty list is
// sent as well, so callers should check for it first.
void NetManager::RequestDeleteMailList(const std::vector<int>& mailList)
{
    Request(5050, { { "deleteMailList", mailList } });
}
