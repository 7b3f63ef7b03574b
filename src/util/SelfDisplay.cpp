/*
 * Collects what the player's own profile shows from the managers and records that hold it, into
 * one new `PlayerDisplayInfo`. `GetSelfDisplayInfo` creates the info and hands it to three helpers
 * in turn, for the person, the guild and the collections. They write different fields and read
 * nothing from each other. Long lists are cut down to their best entries on the way.
 */
#include "core/player/GuildRecords.h"
#include "core/player/PlayerData.h"
#include "core/player/PropRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/TreasureData.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/BookManager.h"
#include "features/role/CollectionOrders.h"
#include "features/role/LeadManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "net/NetManager.h"
#include "util/room/FormationRules.h"
#include "util/text/Language.h"

namespace {

// Id of the text that stands in for the guild's name when the player has no guild.
constexpr int kNoGuild = 10191;
constexpr size_t kMostShown = 6; // props or beasts

// Sorts the list in place and cuts it to `kMostShown`. `compare` returns a negative number when
// its first argument belongs in front; equal entries keep their order. Each pointer is
// dereferenced, so the list must hold no null.
template <class T> void KeepBest(std::vector<Ptr<T>>& list, int (*compare)(const T&, const T&))
{
    std::ranges::stable_sort(list, [=](const Ptr<T>& a, const Ptr<T>& b) { return compare(*a, *b) < 0; });
    list.resize(std::min(list.size(), kMostShown));
}

// Goes through text to round to one decimal: a share of 0.4567 becomes "45.7" and then 45.7. Text
// that can't be read back as a number gives 0.
float Percent(float share) { return NumberOr(Format("{0:F1}", share * 100), 0.f); }

void AddPerson(PlayerDisplayInfo& info, PlayerData& player)
{
    info.role_id = player.ID;
    info.role_name = player.Name;
    info.role_icon = player.Icon;
    info.head_frame_id = player.Headframe_ID();
    info.top_rank = player.TopPlayerRank;
    info.role_sex = player.Sex;
    info.role_level = player.Level;
    info.role_exp = player.Exp;
    info.vipExp = player.VipExp;
    info.popularity = player.Popularity;
    info.favorite_animal_id = player.FavoriteAnimalID;
    info.curSectionName = player.curSectionName;
    info.curServerName = player.curServerName;
    info.formationData = player.GetCurrentPlayerFormation();

    // The area data may be absent; the grade is 0 then.
    info.grade_id = player.my_areaData ? player.my_areaData->grade_id : 0;
    info.score_normal = player.Score_normal;
    info.score_best = player.Bestscore;
    info.winStreak_max = player.MaxWinStreak;
    info.winStreak_cur = player.CurWinStreak;
    info.sum_win = player.SumWin;
    info.sum_lose = player.SumLose;
    info.role_seasons = player.seasons;

    const LeadManager& lead = LeadManager::Instance();
    info.talentStage = lead.talentStage;
    info.talentStep = lead.talentStep;
    info.wearClothesId = lead.currentClothesId;
    info.wearTitleId = lead.currentTitleId;
    info.clothesList = lead.clothesList;
}

void AddGuild(PlayerDisplayInfo& info, const Ptr<PlayerData::GuildData>& guild)
{
    // A guild record with an id of 0 or less counts as no guild. Only the name is filled in then,
    // and the other guild fields keep the values of a new info.
    if (!guild || guild->id <= 0) {
        info.role_guild_name = Util::GetLanguageStr(kNoGuild);
        return;
    }
    info.role_guild_name = guild->name;
    info.guildId = guild->id;
    info.guildContent = guild->notice;
    info.guildIcon = guild->medalID;
    info.guildLevel = guild->level;
    info.guildMember = static_cast<int>(guild->members.size());
}

void AddCollections(PlayerDisplayInfo& info, const PlayerData& player)
{
    const auto [common, super] = BookManager::Instance().GetBookHonorPorgress();
    info.bookCommonRatio = Percent(common);
    info.bookSuperRatio = Percent(super);
    info.treasureSkillDic = TreasureData::Instance().SkillDic;
    info.treasureList = TreasureData::Instance().GetOwnTreasureList();
    info.propList = player.myPropData->ownPropList;
    // Up to six props stay in the order in which they are owned; from the seventh on they are
    // sorted and the rest is dropped. Beasts, below, are sorted however few they are.
    if (info.propList.size() > kMostShown) {
        KeepBest(info.propList, CollectionOrders::SortProp);
    }
    info.beastList = BeastManager::Instance().beastInfoList;
    KeepBest(info.beastList, CollectionOrders::SortBeast);
    info.Badges = BadgeManager::Badges;
    for (const auto& [animal, badges] : BadgeManager::WornBadges) {
        // An animal gets an entry only if it wears at least one badge.
        if (!badges.empty()) {
            info.WornBadges.Set(animal, badges);
        }
    }
}

}

Ptr<PlayerDisplayInfo> Util::GetSelfDisplayInfo()
{
    NetManager::RequestUploadLog("Point07_Moveto_UIPlayerInformation");
    // The player's `myPropData` must be set before this is called, while the guild and the area
    // data may be missing.
    PlayerData& player = PlayerData::Instance();
    auto info = MakePtr<PlayerDisplayInfo>();
    info->isSelf = true;
    AddPerson(*info, player);
    AddGuild(*info, player.myGuildData);
    AddCollections(*info, player);
    return info;
}
