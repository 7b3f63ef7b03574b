/*
 * Small lookups on the records that the player's guild, scores, events, bag and chat are made of.
 * Most walk the record's own list and return the first match, or a fallback when there is none.
 * The guild's power data builds on them: the player's id gives a member, the member a position
 * level, and the level a table row.
 */
#include "base/Format.h"
#include "core/player/EventRecords.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PropRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/SocialRecords.h"
#include "tables/collections/PetTables.h"
#include "tables/guild/GuildTables.h"

#include <algorithm>

namespace {
constexpr int kGuildOwnerLevel = 5;
}

// Section 3 and channel 12 give "3,12".
std::string PlayerSocial::ChatRoom::PrefabName() const { return Format("{0},{1}", sectionID, channelID); }

std::string PlayerGuild::GuildData::GetOwnerName() const
{
    // The first member at the owner's level wins; the name is empty when there is none, as with an
    // empty member list.
    for (const auto& member : members) {
        if (member->PositionLevel == kGuildOwnerLevel) {
            return member->UserName;
        }
    }
    return {};
}

int PlayerGuild::GuildData::GetMyPosLevel() const { return GetRolePosLevle(PlayerProfile::Instance().ID); }

int PlayerGuild::GuildData::GetRolePosLevle(int userID) const
{
    for (const auto& member : members) {
        if (member->UserID == userID) {
            return member->PositionLevel;
        }
    }
    // Someone who isn't a member counts as level 1, so GetMyPowerData then asks for row 1.
    return 1;
}

int PlayerGuild::GuildData::GetPositionLevelCount(int positionLevel) const
{
    return static_cast<int>(std::count_if(
        members.begin(), members.end(), [=](const auto& member) { return member->PositionLevel == positionLevel; }));
}

void PlayerScores::TopPlayerData::sortUserList()
{
    // Stable, so equal scores keep their order: 50, 80, 50 becomes 80 and then the two 50s as they
    // stood.
    std::stable_sort(
        user_list.begin(), user_list.end(), [](const TopPlayer& a, const TopPlayer& b) { return a.score > b.score; });
}

std::vector<Ptr<PlayerEvents::LimitData>> PlayerEvents::EventActivityData::GetListByType(
    int type, bool isPurchase) const
{
    std::vector<Ptr<LimitData>> found;
    for (const auto& entry : isPurchase ? PurchasesActivity : DiamondActivity) {
        if (entry->TypeId == type) {
            // Shares the entry instead of copying it, so a change through the result shows in the
            // activity too.
            found.push_back(entry);
        }
    }
    return found;
}

std::vector<Ptr<PropInfo>> PlayerBag::UserPropData::GetBattleList() const
{
    std::vector<Ptr<PropInfo>> props;
    // Map ids count from 1 and the list from 0: with three maps, 1 to 3 are valid, and 0 or 4
    // gives no props.
    if (curMapID < 1 || curMapID > static_cast<int>(Map.size())) {
        return props;
    }
    for (const int propId : Map[curMapID - 1]) {
        // Empty slots and props the player doesn't own are left out, so places in the result
        // needn't match the slots: 4, 0, 9 without prop 9 owned gives only prop 4.
        if (const auto prop = propId > 0 ? propInfo(propId) : nullptr) {
            props.push_back(prop);
        }
    }
    return props;
}

Ptr<PropInfo> PlayerBag::UserPropData::propInfo(int propId) const
{
    for (const auto& prop : ownPropList) {
        if (prop->propId == propId) {
            return prop;
        }
    }
    // Null means that the player doesn't own the prop; callers have to check.
    return nullptr;
}

Maybe<const DataGuildPosionPower> PlayerGuild::GuildData::GetMyPowerData() const
{
    return TableGuildPosionPower::Instance().GetData(GetMyPosLevel());
}

Maybe<const DataPassivityNeed> PetPassivityInfo::PassivityData() const
{
    return TablePassivityNeed::Instance().GetData(id);
}
