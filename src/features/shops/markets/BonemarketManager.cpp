/*
 * Builds the list of trading partners for the bone market and answers questions about its day and
 * its buildings. GetTempFriendList collects the player, friends and guild members into
 * friendTempList, which GetFriendInfo searches and which UpdateMyInfo and SetStockOf keep current.
 * The daily greeting is remembered in the preferences, and building rows are found through the
 * level fields.
 */
#include "features/shops/BonemarketManager.h"

#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/storage/Preferences.h"
#include "features/UnLockType.h"
#include "features/guild/club/MyGuild.h"
#include "features/social/FriendSystemManager.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/PlayerSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/social/RedPacketTables.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

// The player's id is part of the key, so accounts on one device don't share the mark.
std::string BoneGreetingKey() { return Format("{0}BoneLoginTime", PlayerProfile::Instance().ID); }

}

DateTime BonemarketManager::RefreshTime() const { return Util::GameDay().AddDays(1); }

// Only reads the mark: the answer stays true until SetBoneLoginTime stores the present game day.
// Stored text that isn't a number counts as already greeted.
bool BonemarketManager::IsFirstLoginToday()
{
    const std::string stored = Preferences::GetString(BoneGreetingKey());
    const auto greeted = ParseNumber<int64_t>(stored);
    return stored.empty() || (greeted && Util::GameDay().Ticks() > *greeted);
}

void BonemarketManager::SetBoneLoginTime()
{
    Preferences::SetString(BoneGreetingKey(), ToText(Util::GameDay().Ticks()));
}

// Returns the member itself, so the next call changes the list under a caller who kept the
// reference.
std::vector<BonemarketManager::Partner>& BonemarketManager::GetTempFriendList()
{
    const PlayerProfile& player = PlayerProfile::Instance();
    const auto unlock = TableUnlockLevel::Instance().GetData(static_cast<int>(UnLockType::BoneMarket));
    // Without an unlock row no level is too low.
    const int leastLevel = unlock ? unlock->unlockParam : 0;

    const auto own = MakePtr<PlayerSocial::FriendData>();
    own->name = player.Name;
    own->id = player.ID;
    own->Icon = player.Icon;
    own->headframeID = player.Headframe_ID();
    friendTempList = { own };
    // Finds the entry through friendTempList, so it has to follow the assignment above.
    UpdateMyInfo();

    FriendSystemManager::Instance().SortFriends();
    for (const Partner& each : PlayerSocial::Instance().server_friends) {
        if (each->level >= leastLevel && each->id != GameDefines::NPC_FRIEND_ID) {
            // These are the shared friend records, not copies, so the flag is written into
            // server_friends too.
            each->boneFlag = Friend;
            friendTempList.push_back(each);
        }
    }
    // Comes after the friends because it skips whoever is already listed. A guild member who is
    // also a friend thus appears once, as a friend, and the player isn't repeated.
    AddGuildMembers(leastLevel);
    // Counts all friends, also those left out above for their level. With a limit of 50, 49
    // friends give the extra entry and 50 don't.
    if (std::ssize(PlayerSocial::Instance().server_friends) < GameDefines::MAX_FRIEND_COUNTS()) {
        friendTempList.emplace_back(MakePtr<PlayerSocial::FriendData>())->id = -1;
    }
    return friendTempList;
}

void BonemarketManager::AddGuildMembers(int leastLevel)
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    if (!guild || guild->id < 1) {
        return;
    }
    for (const auto& member : guild->members) {
        if (member->Level < leastLevel || GetFriendInfo(member->UserID)) {
            continue;
        }
        // The entry is a new object with copied values, so later changes to the guild record don't
        // reach it. The reference holds only until the list grows again, which is after this pass.
        const Partner& entry = friendTempList.emplace_back(MakePtr<PlayerSocial::FriendData>());
        entry->name = member->UserName;
        entry->id = member->UserID;
        entry->boneRatio = member->boneRatio;
        entry->boneSurplusCount = member->boneSurplusCount;
        entry->boneFlag = GuildMember;
        entry->LastOnlineTimeData = member->lastOnlineTimeDate;
    }
}

// Knows only what GetTempFriendList has collected, and gives null for anyone else. An id of -1
// finds the entry for a free friend place.
BonemarketManager::Partner BonemarketManager::GetFriendInfo(int userId) const
{
    const auto found = std::ranges::find_if(friendTempList, [=](const Partner& each) { return each->id == userId; });
    return found == friendTempList.end() ? nullptr : *found;
}

void BonemarketManager::UpdateMyInfo()
{
    if (const Partner own = GetFriendInfo(PlayerProfile::Instance().ID)) {
        own->boneRatio = boneRatio;
        own->boneSurplusCount = boneSurplusCount;
    }
}

// A friend's entry in friendTempList is the same object as in server_friends, but a guild member's
// is a copy. That is why the guild record and the listed entry are both written.
void BonemarketManager::SetStockOf(int userId, int stock)
{
    const PlayerSocial& player = PlayerSocial::Instance();
    for (const Partner& each : player.server_friends) {
        if (each->id == userId) {
            each->boneSurplusCount = stock;
        }
    }
    if (const auto member = MyGuild::Member(userId)) {
        member->boneSurplusCount = stock;
    }
    if (const Partner listed = GetFriendInfo(userId)) {
        listed->boneSurplusCount = stock;
    }
}

int BonemarketManager::GetLevelByType(int type) const
{
    // Must keep the order of the Building enum: type 3, Profit, reads index 2. Types outside 1 to
    // 4 give level 0.
    const int levels[] = { boneOwnLimitLevel, boneBuyLimitLevel, boneProfitLevel, boneReduceLevel };
    return type >= OwnLimit && type <= Reduce ? levels[type - OwnLimit] : 0;
}

Maybe<const DataBoneBuild> BonemarketManager::BuildingOf(int type) const
{
    return TableBoneBuild::Instance().GetDataByTypeAndLevel(type, GetLevelByType(type));
}

bool BonemarketManager::IsCanBuildMarket()
{
    const int gears = Util::GetGoodCountByItemId(GameDefines::GearId);
    for (const int type : { OwnLimit, BuyLimit, Profit, Reduce }) {
        // Each cost is compared with the full number of gears, not with what another building
        // would leave. With 5 gears, costs of 8 and 5 give true at the second. Rows without a cost
        // don't count.
        if (const auto row = BuildingOf(type); row && row->cost > 0 && gears >= row->cost) {
            return true;
        }
    }
    return false;
}
