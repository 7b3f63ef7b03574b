/*
 * Keeps the leaders of the honour rank, the pauses between requests and the red marks of awards.
 * Leaders arrive as one text and are stored by kind; IsFirstReachTask then measures them against
 * an award's threshold. Request times are kept by list, in separate dictionaries for rankings and
 * for awards.
 */
#include "features/ranks/RankAwardManager.h"

#include "base/Text.h"
#include "engine/object/Clock.h"
#include "features/ranks/HonorKinds.h"
#include "tables/ranks/RankRewardTables.h"
#include "util/Witness.h"

#include <algorithm>

void RankAwardManager::UpdateFirstPlayerInfo(std::string_view rankStr)
{
    // Positions of the fields within a record, so their order is that of the text; kFields comes
    // out as 10, the required count.
    enum { kKind, kUser, kValue, kName, kLevel, kLead, kDays, kGuild, kGuildIcon, kTitle, kFields };
    if (rankStr.empty()) {
        return;
    }
    // Cleared only after the test for an empty text, so a kind that a new text leaves out loses
    // its old leader.
    firstRankPlayerInfoDic.Clear();
    for (const std::string_view record : Text::SplitViews(rankStr, ';')) {
        const std::vector<std::string> fields = Text::Split(record, ",");
        if (fields.size() != kFields) { // a comma in a name would shift all behind it
            continue;
        }
        const auto number = [&](size_t field) { return NumberOr(fields[field]); };
        firstRankPlayerInfoDic.Set(number(kKind),
            { number(kUser), number(kValue), fields[kName], number(kLevel), number(kLead), number(kDays),
                fields[kGuild], number(kGuildIcon), number(kTitle) });
    }
}

void RankAwardManager::UpdateAwardRed()
{
    for (const auto& [id, state] : getRankAwardState) {
        // Only puts marks out: a taken award gets 0, any other keeps the mark it had.
        AwardRedDic.Set(id, state == kTaken ? 0 : AwardRedDic.Get(id));
    }
}

bool RankAwardManager::IsRequestRankCdReady(int type, bool isAward) const
{
    constexpr double kFreshFor = 60; // seconds
    const auto asked = (isAward ? requestRankAwardTime : requestRankTime).Find(type);
    // A list that was never asked for is ready at once. Otherwise more than 60 seconds must have
    // passed: asked at 100, it is still refused at 160.
    return !asked || Clock::UnscaledNow() - static_cast<double>(*asked) > kFreshFor;
}

void RankAwardManager::RefreshCdDic(int type, bool isAward)
{
    (isAward ? requestRankAwardTime : requestRankTime).Set(type, ToInt(Clock::UnscaledNow()));
}

bool RankAwardManager::IsRequestFirstPlayerInfo() const
{
    return std::ranges::any_of(kHonorKinds, [this](const HonorKind& kind) {
        // One list that is due is enough. The guild list is left out, so its age alone never
        // causes a request.
        return kind.list != EOtherRankType::guildPower && IsRequestRankCdReady(kind.ListKey(), false);
    });
}

std::vector<RankAwardInfo> RankAwardManager::GetReachPlayer(int id) const
{
    std::vector<RankAwardInfo> players;
    for (const auto& [kind, reached] : rankAwardDic) {
        // Awards are filed by kind while the caller has only an award id, so the lists of all
        // kinds are searched.
        std::ranges::copy_if(reached, std::back_inserter(players), [=](const auto& each) { return each.id == id; });
    }
    return players;
}

std::optional<RankAwardInfo> RankAwardManager::GetReachFirstPlayer(int id) const
{
    const std::vector<RankAwardInfo> players = GetReachPlayer(id);
    // The minimum of an empty range is undefined, hence the test before it.
    return players.empty() ? std::nullopt : std::optional(std::ranges::min(players, SortPlayerByTime));
}

bool RankAwardManager::IsFirstReachTask(int id) const
{
    const auto award = TableAllRankAward::Instance()[static_cast<uint32_t>(id)];
    // An award's type is the kind under which the leader is stored. An unknown award or a kind
    // without a leader gives false.
    const auto first = award ? firstRankPlayerInfoDic.Find(award->type) : nullptr;
    return first && first->value >= award->unlock;
}

bool RankAwardManager::IsShowRed() const
{
    return Witness::Any(AwardRedDic, [](const auto& mark) { return mark.value == 1; });
}

bool RankAwardManager::IsShowRed(int type) const
{
    return std::ranges::any_of(TableAllRankAward::Instance().GetListRankAwardByType(type),
        [this](const DataAllRankAward* award) { return AwardRedDic.Get(static_cast<int>(award->id)) == 1; });
}
