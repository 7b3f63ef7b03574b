/*
 * Keeps the order of the friend list, the unread marks with their notices, and the private chat
 * lines that messages and thanks for gifts produce. The friends live in PlayerSocial, so sorting
 * here reorders the list that others see. An incoming line marks its sender as unread, which
 * raises notices; RefreshFriendNotice takes them back once nobody is unread. Chat lines are first
 * put into PlayerSocial and then saved there.
 */
#include "features/social/FriendSystemManager.h"

#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/NoticeSystem.h"
#include "net/requests/ChatRequests.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/text/Language.h"

namespace {

using FriendNotice = NoticeSystem::NoticeType;

struct RandomFriendPowerInfo {
    int minScore, minPower, maxPower;
};

/// The first whose score isn't below the robot's counts.
constexpr RandomFriendPowerInfo kRobotPowers[] = { { 0, 1100, 2000 }, { 500, 1800, 3000 }, { 1000, 2700, 4000 },
    { 2000, 3600, 6000 }, { 3000, 5400, 8000 }, { 4000, 7200, 10000 }, { 5000, 9000, 13000 }, { 6000, 11700, 18000 },
    { 7000, 16200, 25000 }, { 8000, 22500, 33000 }, { 9000, 29700, 40000 }, { 10000, 36000, 50000 },
    { 11000, 45000, 60000 }, { 12000, 54000, 70000 }, { 13000, 63000, 80000 }, { 14000, 72000, 90000 },
    { 15000, 81000, 100000 }, { 16000, 90000, 100000 }, { 17000, 99000, 110000 }, { 18000, 108000, 130000 },
    { 19000, 117000, 140000 }, { 20000, 126000, 150000 }, { 22000, 135000, 160000 }, { 24000, 144000, 170000 },
    { 26000, 153000, 180000 }, { 28000, 162000, 190000 }, { 30000, 171000, 200000 }, { 32000, 180000, 210000 },
    { 34000, 189000, 220000 }, { 36000, 198000, 230000 }, { 38000, 207000, 240000 }, { 40000, 216000, 250000 },
    { 99999999, 225000, 260000 } };

void SetFriendNotice(FriendNotice type, bool alive)
{
    NoticeSystem::NoticeSystemManager::Instance().Nodify(type, alive);
}

}

// Makes a new object at each call and doesn't add it to the friends. Its id is the one that
// SortFriends puts first.
Ptr<PlayerSocial::FriendData> FriendSystemManager::BuiltInFriend()
{
    constexpr int kHisName = 20283;
    auto data = MakePtr<PlayerSocial::FriendData>();
    data->id = GameDefines::NPC_FRIEND_ID;
    data->name = Util::GetLanguageStr(kHisName);
    data->Icon = "animal_icon_mini_npc";
    data->online = true;
    data->score = 250;
    data->level = 1;
    data->ChampionshipGradeID = 3;
    data->Popularity = 1000;
    data->headframeID = 2;
    return data;
}

// Real players keep the power passed in. A robot's is drawn from the first bracket whose score is
// at least its own: 500 draws from 1800 to 3000, while 501 already falls to the bracket of 1000
// and draws from 2700 to 4000. A score above the last bracket gives the fixed 110.
int FriendSystemManager::GetRandomPower(int userid, int power, int score)
{
    constexpr int kBeyondAll = 110;
    if (GameDefines::IsRealPlayer(userid)) {
        return power;
    }
    const auto bracket = std::ranges::lower_bound(kRobotPowers, score, {}, &RandomFriendPowerInfo::minScore);
    return bracket == std::end(kRobotPowers) ? kBeyondAll : Util::RandomRange(bracket->minPower, bracket->maxPower);
}

FriendSystemManager::Contacts& FriendSystemManager::MyFriends() { return PlayerSocial::Instance().server_friends; }

void FriendSystemManager::SortFriends()
{
    // False sorts before true, so the built-in friend leads, then friends online with unread
    // messages, then others online, then those offline. The last part is false for everyone
    // offline, so unread messages don't move them, and the stable sort keeps equals in their
    // former order.
    std::ranges::stable_sort(MyFriends(), {}, [this](const auto& each) {
        return std::tuple(
            each->id != GameDefines::NPC_FRIEND_ID, !each->online, each->online && !IsHaveNewMsg(each->id));
    });
}

bool FriendSystemManager::AnyUnread(const Contacts& contacts) const
{
    return std::ranges::any_of(contacts, [this](const auto& each) { return IsHaveNewMsg(each->id); });
}

void FriendSystemManager::SetNewMsgState(int id)
{
    // The id goes in before the friends are checked, so that the check can count it.
    hasNewMsgIds.insert(id);
    if (AnyUnread(MyFriends())) {
        SetFriendNotice(FriendNotice::Root_MyFriend_Friend, true);
    }
    // Raised without a look at RecentMans, since the sender may not be listed yet:
    // RefreshThankGiftChat calls this before AddRecentMan.
    SetFriendNotice(FriendNotice::Root_MyFriend_RecentMan, true);
}

// The friends' notice is only ever switched off here; SetNewMsgState switches it on. The one for
// recent contacts is set either way.
void FriendSystemManager::RefreshFriendNotice()
{
    if (!AnyUnread(MyFriends())) {
        SetFriendNotice(FriendNotice::Root_MyFriend_Friend, false);
    }
    SetFriendNotice(FriendNotice::Root_MyFriend_RecentMan, AnyUnread(RecentMans));
}

// Only looks whether the id is among the recent contacts; it adds nothing.
bool FriendSystemManager::AddRecentManTemp(int id) const
{
    return std::ranges::any_of(RecentMans, [id](const auto& each) { return each->id == id; });
}

// True when the contact was listed already. False means that the server was asked to add him, and
// RecentMans is still unchanged on return.
bool FriendSystemManager::AddRecentMan(int id)
{
    if (AddRecentManTemp(id)) {
        return true;
    }
    NetManager::RequestAddRecentChatList(id, {});
    return false;
}

// The role id is the other party's in both directions; isSelf tells who spoke. Ticks of -1 stand
// for the present moment, and only incoming lines count as unread.
void FriendSystemManager::SetChatMessage(
    int roleid, const std::string& content, bool isSelf, PrivateTalkInfo::ChatType chatType, int64_t ticks)
{
    if (!isSelf) {
        SetNewMsgState(roleid);
    }
    const PrivateTalkInfo line { .id = roleid,
        .name = PlayerProfile::Instance().Name,
        .timeData = ticks == -1 ? Util::GetCurrentDateTime().Ticks() : ticks,
        .content = content,
        .isSelf = isSelf,
        .content_type = chatType };
    PlayerSocial::Instance().UpdatePrivateTalkData(
        roleid, MakePtr<PrivateTalkInfo>(line), false); // makes him a recent contact
    PlayerSocial::Instance().SavePrivateTalk();
}

// Turns the thanks received from guild members into chat lines. It can run repeatedly over the
// same list, because a thanks whose time already stands in the chat with that member is passed
// over.
void FriendSystemManager::RefreshThankGiftChat()
{
    PlayerSocial& player = PlayerSocial::Instance();
    Dict<int, int> senders;
    for (const auto& thanks : PlayerGuild::Instance().PlayerBeThankedList) {
        const int64_t ticks = thanks->time.Ticks();
        const auto lines = player.PrivateTalkInfoDic.Find(thanks->userid);
        // The ticks serve as the identity of a line. Without this check each refresh would add the
        // same thanks again.
        if (!lines || std::ranges::none_of(*lines, [&](const auto& line) { return line->timeData == ticks; })) {
            const PrivateTalkInfo line { .id = thanks->userid,
                .name = PlayerProfile::Instance().Name,
                .timeData = ticks,
                .content = ToText(thanks->itemID),
                .content_type = PrivateTalkInfo::ChatType::Thank };
            player.UpdatePrivateTalkData(thanks->userid, MakePtr<PrivateTalkInfo>(line), false, senders);
        }
    }
    // Senders are keyed by id, so somebody with several new thanks is marked and requested once.
    // Saving also waits until all lines are in, and is skipped when nothing was new.
    for (const auto& [id, same] : senders) {
        SetNewMsgState(id);
        AddRecentMan(id);
    }
    if (!senders.Empty()) {
        player.SavePrivateTalk();
    }
}

// Puts out the notices only; the unread ids and the contact lists keep their contents.
void FriendSystemManager::Release()
{
    using enum NoticeSystem::NoticeType;
    for (const FriendNotice type : { Root_MyFriend_Friend, Root_MyFriend_RecentMan, Root_Friend_Apply }) {
        SetFriendNotice(type, false);
    }
}
