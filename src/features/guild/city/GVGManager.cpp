/*
 * Answers questions about the war's cities, rankings, missions and notices from the manager's
 * records and the static tables. Phases and rounds are left to CityWarClock, which gets the
 * current time. Whether a city can be attacked depends on its round and on what the player has
 * passed before, while guild bonuses depend on the count of territories held. The red-point checks
 * at the end change nothing and reflect whatever the lists hold at that moment.
 */
#include "features/guild/GVGManager.h"

#include "features/guild/city/CityWarCodes.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"
#include "util/Time.h"
#include "util/text/FixedText.h"

GVGState GVGManager::GetGVGState() const { return CityWarClock::StateAt(Util::GetCurrentDateTime()); }

bool GVGManager::IsUnlockCityByRound(int round) const
{
    return CityWarClock::IsRoundOpen(round, Util::GetCurrentDateTime());
}

DateTime GVGManager::GetUnlockTime() const
{
    // Day 1 is the opening day itself: opened on the 5th with GVGUnlockDay 3, the war unlocks on
    // the 7th at ten.
    return GameDefines::serverOpenTime.Date().AddDays(GameDefines::GVGUnlockDay - 1).AddHours(CityWarClock::kOpens);
}

Maybe<const DataGVGCity> GVGManager::CityRow(int cityId)
{
    return TableGVGCity::Instance().GetData(static_cast<uint32_t>(cityId));
}

int GVGManager::CityLevel(int cityId)
{
    const auto city = CityRow(cityId);
    return city ? city->cityLevel : 0;
}

bool GVGManager::IsSafeArea(int cityId)
{
    return cityId >= SafeAreaId && cityId < SafeAreaId + CityWarCodes::kSafeAreas;
}

Maybe<GVGCityInfo> GVGManager::GetCityInfo(int cityId)
{
    const auto found = std::ranges::find(cityInfoList, cityId, &GVGCityInfo::cityId);
    // The result points into cityInfoList, so it must not be kept once entries are added or
    // removed.
    return found == cityInfoList.end() ? nullptr : &*found;
}

Ptr<GVGMineInfo> GVGManager::GetMineInfo(int cityId, int mineId) const
{
    if (const auto list = GetListInfo(cityId)) {
        for (const Ptr<GVGMineInfo>& mine : list->mineList) {
            if (mine->posId == mineId) {
                return mine;
            }
        }
    }
    return nullptr;
}

Maybe<const GVGEnemyInfo> GVGManager::GetEnemyInfo(int userId) const
{
    const auto found = std::ranges::find(enemyInfoList, userId, &GVGEnemyInfo::enemyId);
    return found == enemyInfoList.end() ? nullptr : &*found;
}

std::vector<GVGHistoryInfo> GVGManager::GetCityRankList(int cityId) const
{
    const auto list = GetListInfo(cityId);
    if (!list) {
        return {};
    }
    std::vector<GVGHistoryInfo> guilds;
    const auto entryOf = [&](const auto& record) -> GVGHistoryInfo& {
        const auto known = std::ranges::find(guilds, record.guildId, &GVGHistoryInfo::guildId);
        // A later emplace_back may move the entries, so each returned reference is used up before
        // another entry is asked for.
        return known != guilds.end()
            ? *known
            : guilds.emplace_back(GVGHistoryInfo { record.group, record.guildId, record.guildName });
    };
    const float hour = GetGVGState() == GVGState::fire ? 1 + GameDefines::GVGFirePercent : 1;
    for (const Ptr<GVGMineInfo>& mine : list->mineList) {
        const auto held
            = std::ranges::count(list->mineList, mine->guildId, [](const auto& each) { return each->guildId; });
        const int score = TableGVGMine::Instance().GetAwardByTime(cityId, mine->posId, 1)[1];
        // The guild bonus is added to the hour factor, not multiplied with it: outside the
        // decisive hour, a bonus of 0.5 and a score of 100 give 150 for the territory.
        entryOf(*mine).curHourScore += ToInt((hour + GuildBonus(static_cast<int>(held))) * static_cast<float>(score));
    }
    // Guilds that hold nothing now still get an entry here, with curHourScore 0.
    for (const GVGHistoryInfo& history : list->historyList) {
        GVGHistoryInfo& entry = entryOf(history);
        entry.histroyScore += history.histroyScore;
        entry.isGiveUp = history.isGiveUp;
    }
    // Guilds with equal scores keep their order, so current holders stay ahead of those known just
    // from the history.
    std::ranges::stable_sort(guilds, std::greater(), &GVGHistoryInfo::histroyScore);
    return guilds;
}

GVGManager::GuildTier GVGManager::GetGuildConfig(int count, bool isNext)
{
    std::vector<GuildTier> tiers;
    for (const auto& row : GameDefines::GVGGuildConfigList) {
        if (row.size() >= 2) {
            tiers.push_back({ ToInt(row[0]), row[1] });
        }
    }
    if (tiers.empty()) {
        return {};
    }
    // The rows must rise by members. With tiers at 3, 6 and 10, a count of 7 has 6 as its tier and
    // 10 as the next; from 10 on, the last tier is returned for both.
    const auto above = std::ranges::find_if(tiers, [count](const GuildTier& tier) { return tier.members > count; });
    if (isNext) {
        return above == tiers.end() ? tiers.back() : *above;
    }
    return above == tiers.begin() ? tiers.front() : *(above - 1);
}

float GVGManager::GuildBonus(int count)
{
    const GuildTier tier = GetGuildConfig(count, false);
    // Below the first tier GetGuildConfig still returns that tier, so its member count has to be
    // checked before its bonus is given.
    return tier.members <= count ? tier.bonus : 0;
}

GVGManager::Group GVGManager::GetGroupConfig(int group)
{
    const auto& groups = GameDefines::GVGGroupConfigList;
    if (groups.empty()) {
        return {};
    }
    // An unknown group falls back to the first row, and padding to three texts keeps the indexing
    // below in range.
    std::vector<std::string> row = groups[group >= 1 && group <= std::ssize(groups) ? group - 1 : 0];
    row.resize(3);
    return { Util::FixedText(row[0]), Util::FixedText(row[1]), row[2] };
}

int GVGManager::GetSameGuildMemberCount(int cityId, int guildId, std::span<const DataGVGMine* const> mines) const
{
    return static_cast<int>(std::ranges::count_if(mines, [&](const DataGVGMine* mine) {
        const Ptr<GVGMineInfo> holder = GetMineInfo(cityId, static_cast<int>(mine->mineId));
        return holder && holder->guildId == guildId;
    }));
}

/// Each group has its own cities up to level 5, two groups share one of level 6, and all share the highest.
bool GVGManager::IsOnMySide(const DataGVGCity& city) const
{
    constexpr int kSharedLevel = 6, kIdsOfGroup = 1000;
    // City 3005 has owner 3. At the shared level, owner 1 serves groups 1 and 2, and owner 2 the
    // rest.
    const int owner = static_cast<int>(city.cityId) / kIdsOfGroup;
    if (city.cityLevel == kSharedLevel) {
        return owner == (myGvgGroup <= 2 ? 1 : 2);
    }
    return city.cityLevel > kSharedLevel || owner == myGvgGroup;
}

bool GVGManager::IsCanChallengeCity(int cityId) const
{
    const auto city = CityRow(cityId);
    return city && IsUnlockCityByRound(city->unlockRound)
        && std::ranges::any_of(city->limitList, [&](const Ints& limit) {
               // One fulfilled limit is enough. With {3005, 4}, city 3005 must have been passed
               // with a value of 4 or less; Contains is asked first, so a city without a pass
               // fails whatever Get would yield.
               return limit.size() >= 2 && CityRow(limit[0]) && myCityPassDic.Contains(limit[0])
                   && myCityPassDic.Get(limit[0]) <= limit[1];
           });
}

bool GVGManager::IsCanChallengeMine(int cityId, int mineId) const
{
    const auto limit = TableGVGMine::Instance().GetMineLimitArr(cityId, mineId);
    // Without a limit the territory stays closed. A level below 1 opens it unconditionally;
    // otherwise one passed city of that level with a low enough value will do.
    if (!limit || limit->empty()) {
        return false;
    }
    const int level = limit->front(); // one below 1 stands alone
    return level < 1
        || (limit->size() >= 2
            && std::ranges::any_of(
                myCityPassDic,
                [&](const auto& pass) { return CityLevel(pass.key) == level && pass.value <= (*limit)[1]; }));
}

int GVGManager::CanChallengeMaxCityLevel() const
{
    int level = 0;
    for (const DataGVGCity& city : TableGVGCity::Instance().Values()) {
        // Testing the level first skips the longer check for cities that can't raise the result; 0
        // means that none is open.
        if (city.cityLevel > level && IsCanChallengeCity(static_cast<int>(city.cityId))) {
            level = city.cityLevel;
        }
    }
    return level;
}

std::string GVGManager::CityNames(const std::vector<const DataGVGCity*>& cities)
{
    std::vector<std::string> names;
    for (const DataGVGCity* city : cities) {
        names.push_back(Util::FixedText(city->cityName));
    }
    return Text::Join(names, Util::FixedText("、"));
}

std::string GVGManager::GetAllCanChallengeName(int round) const
{
    std::vector<const DataGVGCity*> cities;
    for (const DataGVGCity& city : TableGVGCity::Instance().Values()) {
        if (city.unlockRound == round && IsOnMySide(city)) {
            cities.push_back(&city);
        }
    }
    return CityNames(cities);
}

std::string GVGManager::GetAllLimitChallengeName(const IntLists& limitList, int cityLevel)
{
    std::vector<const DataGVGCity*> cities;
    for (const Ints& limit : limitList) {
        if (const auto city = limit.empty() ? nullptr : CityRow(limit[0]); city && city->cityLevel == cityLevel) {
            cities.push_back(&*city);
        }
    }
    return CityNames(cities);
}

int GVGManager::MissionProgress(const DataGVGMission& mission) const
{
    // Daily missions are measured in today's battles, and every other kind in totalGuildScore.
    return mission.missionType == CityWarCodes::kDaily ? todayBattleCount : totalGuildScore;
}

bool GVGManager::IsMissionTaken(const DataGVGMission& mission) const
{
    return std::ranges::count(missionGetList, static_cast<int>(mission.missionId)) > 0;
}

bool GVGManager::HasTimerFlag(int flag) const { return std::ranges::count(timerFlagList, flag) > 0; }

bool GVGManager::HasLiked(int rankType, int id) const { return std::ranges::count(likedDic.Get(rankType), id) > 0; }

bool GVGManager::CanShowMissionRedPoint(int missionType) const
{
    return std::ranges::any_of(TableGVGMission::Instance().Values(), [&](const DataGVGMission& mission) {
        const int type = mission.missionType;
        return (type == CityWarCodes::kDaily || type == CityWarCodes::kSeason)
            && (missionType < 1 || type == missionType) && MissionProgress(mission) >= mission.missionParam
            && !IsMissionTaken(mission);
    });
}

bool GVGManager::CanShowRankLikeRedPoint(int rankType) const
{
    const bool players = rankType == CityWarCodes::kPlayers;
    // Any type but the players' is treated as the guild ranking. An empty ranking gives no red
    // point, as there is nobody to like.
    const int type = players ? CityWarCodes::kPlayers : CityWarCodes::kGuilds;
    return likedDic.Get(type).size() < CityWarCodes::kLikesADay
        && std::ranges::any_of(
            players ? playerRankList : guildRankList, [&](const auto& entry) { return !HasLiked(type, entry->id); });
}

bool GVGManager::Notice() const
{
    return CanShowRankLikeRedPoint(CityWarCodes::kPlayers) || CanShowRankLikeRedPoint(CityWarCodes::kGuilds)
        || bForceRefreshDefendLog;
}
