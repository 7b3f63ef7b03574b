#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/player/PlayerEnums.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct NewModePlayerInfo;
struct PrivateTalkInfo;
struct RoleInfo;
struct WorldTalkInfo;

/// Friends, mails, red packets and what is said.
class PlayerSocial {
public:
    /// Of the current `PlayerData`.
    static PlayerSocial& Instance();

    struct ChatRoom;
    struct FriendData;
    struct MailData;
    struct OnePacketInfo;
    struct PacketUser;
    struct RedPacketData;

    // Friends and mails
    void UpdateFriend(const Ptr<FriendData>& data);
    void UdpateFriendDetail(const FriendData& data);
    void AddFriend(const Ptr<FriendData>& data);
    void DeleteFriend(int id);
    bool IsFriend(int id) const;
    bool IsFriend(std::string_view name) const;
    void SortFriend();
    bool CanGiveMoneyToPlayerToday(int id) const;
    void ClearMails() { server_mails.clear(); }
    void UpdateMail(const MailData& mail);
    std::vector<Ptr<MailData>> GetMails(bool isGift) const;
    void DeleteMail(int id);
    Ptr<MailData> GetMailData(int id) const;
    void ReadedMail(int id);
    void UpdateHasGetAwardMail(int id);
    Ptr<NewModePlayerInfo> GetPlayerMoveInfo(int userId) const;

    // Public talk and chat rooms
    void GetNewWorldTalk(const std::vector<Ptr<WorldTalkInfo>>& infos);
    void GetNewGuildTalk(const std::vector<Ptr<WorldTalkInfo>>& infos);
    void GetNewGVGTalk(const std::vector<Ptr<WorldTalkInfo>>& infos);
    /// Without the plain lines of black-listed players.
    std::vector<Ptr<WorldTalkInfo>> GetWorldTalkList() const;
    void AddZanList(int64_t talkID);
    void UpdataBlackDic(const std::string& id, const std::string& name);
    std::vector<std::string>& GetWorldTalkIgnoreList() { return _ignoreTalkList; }
    void SetWorldTalkIgnoreList(const std::string& id);
    void InitIngnoreList();
    void SaveIngnoreList() const;
    void UpdateRoom(int sectionID, int channelID, int count, const std::string& name);
    void ClearChannels() { _dicChatRooms.Clear(); }
    std::vector<Ptr<ChatRoom>> getLocalChatChannels() const;
    std::vector<Ptr<ChatRoom>> getOtherChatChannels() const;

    // Private talk
    /// `client` puts the message before the others: it was read from the device and is older.
    void UpdatePrivateTalkData(int id, const Ptr<PrivateTalkInfo>& info, bool client);
    /// The same, but notes the partner instead of telling the friend lists.
    void UpdatePrivateTalkData(int id, const Ptr<PrivateTalkInfo>& info, bool client, Dict<int, int>& partners);
    void InitPrivateTalk();
    void SavePrivateTalk() const;

    // Red packets
    const std::vector<Ptr<RedPacketData>>& GetPackets() const { return server_packets; }
    Ptr<RedPacketData> GetRedPacket(int id) const;
    void AddRedPacket(int id, int logic_id);
    void DeleteRedPacket(int id);
    void UpdateOnePacketInfo(std::vector<PacketUser> users, const std::string& from_userName, int logicId);
    Ptr<OnePacketInfo> GetCurrentOpenedPacket() const { return opened_packet; }

    // Red packets
    std::vector<Ptr<RedPacketData>> server_packets;
    Ptr<OnePacketInfo> opened_packet;

    // Friends, mails and private talks
    std::string TodayGavePlayerMoneyIDs; // friends who were given coins today, joined by ","
    bool IsBanStrangerChat = false;
    int LastInviteBattleType = 0, LastInviteRoleID = 0;
    std::string LastInviteBattleKey;
    AddFriendType addFriendType = AddFriendType::Null;
    AddGuildType addGuildType = AddGuildType::Null;
    std::vector<Ptr<RoleInfo>> _requestAddFriendList;
    std::vector<Ptr<FriendData>> server_friends;
    std::vector<Ptr<MailData>> server_mails;
    Dict<int, std::vector<Ptr<ChatRoom>>> _dicChatRooms;
    int cur_chat_channel = 0, cur_chat_section = 0, my_server_section = 0, CanGetMoreTalk = 1;
    int64_t canTalkTimeData = 0;
    Dict<int, std::vector<Ptr<PrivateTalkInfo>>> PrivateTalkInfoDic;
    std::vector<Ptr<NewModePlayerInfo>> newModePlayerList;

    // Public talk
    std::vector<Ptr<WorldTalkInfo>> _worldTalkList;
    std::vector<int64_t> _zanList;
    Dict<std::string, std::string> blackDic;
    std::vector<std::string> _ignoreTalkList;

protected:
    ~PlayerSocial() = default;
};
