/*
 * Keeps the friends, mails and red packets that the player has, as vectors of shared records
 * searched from front to back by id. An update writes into the record that is already there, so
 * whoever holds its Ptr sees the new values; UpdateFriend and UpdateMail append what they don't
 * find. The getters for a single record give null for an unknown id, and the setters built on them
 * then do nothing. GetMails depends on the friend list, so adding or deleting a friend can move a
 * mail between gifts and letters.
 */
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerProfile.h"
#include "core/player/SocialRecords.h"
#include "features/NewModePlayerInfo.h"
#include "features/social/FriendSystemManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/PlayerSettings.h"
#include "util/text/Language.h"

namespace {

constexpr int kGiftMailTitle = 261073;
constexpr std::string_view kServersGiftTitle = "礼物"; // it doesn't know the player's language

}

bool PlayerSocial::FriendData::bHaveNewMsg() const { return FriendSystemManager::Instance().IsHaveNewMsg(id); }

// Copies field by field instead of replacing the record, because Icon, headframeID, Popularity and
// the other details come through UdpateFriendDetail and would be lost. An unknown friend is stored
// as the very Ptr passed in, so later updates change the caller's object too.
void PlayerSocial::UpdateFriend(const Ptr<FriendData>& data)
{
    for (const auto& known : server_friends) {
        if (known->id != data->id) {
            continue;
        }
        known->name = data->name;
        known->win = data->win;
        known->lose = data->lose;
        known->online = data->online;
        known->fighting = data->fighting;
        known->ChampionshipGradeID = data->ChampionshipGradeID;
        known->score = data->score;
        known->level = data->level;
        // Somebody who was never seen online counts as seen a day ago.
        known->LastOnlineTimeData
            = data->LastOnlineTimeData != 0 ? data->LastOnlineTimeData : DateTime::LocalNow().AddDays(-1).Ticks();
        known->boneRatio = data->boneRatio;
        known->boneSurplusCount = data->boneSurplusCount;
        known->petPassivityList = data->petPassivityList;
        return;
    }
    server_friends.push_back(data);
}

// Unlike UpdateFriend it ignores an unknown id, since these details alone don't make a full friend
// record.
void PlayerSocial::UdpateFriendDetail(const FriendData& data)
{
    for (const auto& known : server_friends) {
        if (known->id == data.id) {
            known->headframeID = data.headframeID;
            known->Icon = data.Icon;
            known->win = data.win;
            known->lose = data.lose;
            known->Popularity = data.Popularity;
            known->score = data.score;
            known->score_wizzle = data.score_wizzle;
            known->score_sniper = data.score_sniper;
            known->score_prop = data.score_prop;
            known->win_total = data.win_total;
            return;
        }
    }
}

// The id must be new to the list: no search is made here, and a later UpdateFriend would change
// only the first of two entries.
void PlayerSocial::AddFriend(const Ptr<FriendData>& data)
{
    if (!data) {
        return;
    }
    server_friends.push_back(data);
    // The player and the NPC friend may stand in the list, but they don't count as friends won.
    if (data->id >= 1 && data->id != PlayerProfile::Instance().ID && data->id != GameDefines::NPC_FRIEND_ID) {
        QoDataAnalyticsManager::Instance().OnEvent("Friend_Add_Success");
    }
}

void PlayerSocial::DeleteFriend(int id)
{
    std::erase_if(server_friends, [=](const auto& known) { return known->id == id; });
}

bool PlayerSocial::IsFriend(int id) const
{
    return std::any_of(
        server_friends.begin(), server_friends.end(), [=](const auto& known) { return known->id == id; });
}

bool PlayerSocial::IsFriend(std::string_view name) const
{
    return std::any_of(
        server_friends.begin(), server_friends.end(), [=](const auto& known) { return known->name == name; });
}

// Reorders server_friends itself. Online friends come first, then the higher score: offline 900,
// online 10, online 50 becomes online 50, online 10, offline 900.
void PlayerSocial::SortFriend()
{
    std::stable_sort(server_friends.begin(), server_friends.end(),
        [](const auto& a, const auto& b) { return a->online != b->online ? a->online : a->score > b->score; });
}

bool PlayerSocial::CanGiveMoneyToPlayerToday(int id) const
{
    // Compares whole ids, not parts of the text: with "112,5" player 12 can still be given money.
    const auto given = Text::SplitViews(TodayGavePlayerMoneyIDs, ',');
    return std::find(given.begin(), given.end(), ToText(id)) == given.end();
}

void PlayerSocial::UpdateMail(const MailData& mail)
{
    if (const auto known = GetMailData(mail.mailID)) {
        *known = mail;
    } else {
        server_mails.push_back(MakePtr<MailData>(mail));
    }
}

// The calls with true and false divide the mails between them: each mail is in exactly one of the
// results. Both run from the newest to the oldest.
std::vector<Ptr<PlayerSocial::MailData>> PlayerSocial::GetMails(bool isGift) const
{
    const std::string giftTitle = Util::GetLanguageStr(kGiftMailTitle);
    std::vector<Ptr<MailData>> mails;
    std::copy_if(server_mails.begin(), server_mails.end(), std::back_inserter(mails), [&](const auto& mail) {
        const bool isCalledSo = mail->mailTitle == giftTitle || mail->mailTitle == kServersGiftTitle;
        return (isCalledSo && IsFriend(mail->mailFrom)) == isGift; // that of anybody else is found among the letters
    });
    std::stable_sort(
        mails.begin(), mails.end(), [](const auto& a, const auto& b) { return a->mailSendTime > b->mailSendTime; });
    return mails;
}

// For an unknown id the value to erase is null, which matches no stored mail.
void PlayerSocial::DeleteMail(int id) { std::erase(server_mails, GetMailData(id)); }

Ptr<PlayerSocial::MailData> PlayerSocial::GetMailData(int id) const
{
    for (const auto& mail : server_mails) {
        if (mail->mailID == id) {
            return mail;
        }
    }
    return nullptr;
}

void PlayerSocial::ReadedMail(int id)
{
    if (const auto mail = GetMailData(id)) {
        mail->mailReaded = true;
    }
}

void PlayerSocial::UpdateHasGetAwardMail(int id)
{
    if (const auto mail = GetMailData(id)) {
        mail->HasGetAward = 1;
    }
}

Ptr<NewModePlayerInfo> PlayerSocial::GetPlayerMoveInfo(int userId) const
{
    for (const auto& info : newModePlayerList) {
        if (info->userId == userId) {
            return info;
        }
    }
    return nullptr;
}

Ptr<PlayerSocial::RedPacketData> PlayerSocial::GetRedPacket(int id) const
{
    for (const auto& packet : server_packets) {
        if (packet->id == id) {
            return packet;
        }
    }
    return nullptr;
}

// A repeated id is ignored, so the packet keeps the logic_id it came with first.
void PlayerSocial::AddRedPacket(int id, int logic_id)
{
    if (!GetRedPacket(id)) {
        server_packets.push_back(MakePtr<RedPacketData>(id, logic_id));
    }
}

void PlayerSocial::DeleteRedPacket(int id)
{
    std::erase_if(server_packets, [=](const auto& packet) { return packet->id == id; });
}

void PlayerSocial::UpdateOnePacketInfo(std::vector<PacketUser> users, const std::string& from_userName, int logicId)
{
    // The vector was passed by value, so turning it round leaves the caller's order alone.
    std::reverse(users.begin(), users.end());
    // A new record replaces the old one, so a view that still holds the previous packet keeps its
    // contents.
    opened_packet = MakePtr<OnePacketInfo>(logicId, from_userName, std::move(users));
}
