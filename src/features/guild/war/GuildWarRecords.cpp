/*
 * Keeps the member records of a guild at war: formations read on demand, a ranking by power, and
 * totals over the enrolled. A member's formation text is the source and the parsed object only a
 * cache, which SetFormation drops and Formation() fills. The totals share one helper, which is
 * given the function that values a member.
 */
#include "features/guild/war/GuildWarRecords.h"

#include "base/Log.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "util/room/FormationJson.h"

namespace {

int64_t SumOverEnrolled(const GuildWarInfo& guild, int64_t (*valueOf)(const GuildWarMemberInfo&))
{
    int64_t sum = 0;
    for (const GuildWarMemberInfo& member : guild.MemberList) {
        sum += member.enrolled ? valueOf(member) : 0;
    }
    return sum;
}

}

void GuildWarMemberInfo::SetFormation(std::string text)
{
    formationStr = std::move(text);
    // Without this, Formation() would go on returning the object read from the old text.
    formation = nullptr;
}

const Ptr<FormationData>& GuildWarMemberInfo::Formation() const
{
    // A text that can't be read leaves the cache null, so the next call tries it again.
    if (!formation && !formationStr.empty()) {
        Guarded("A formation of the guild war", [this] { formation = Util::GetJosnToFormationData(formationStr); });
    }
    return formation;
}

int GuildWarMemberInfo::FormationPower() const
{
    // Formation() has to run before `formation` is dereferenced, since it is what fills it.
    return Formation() ? PlayerPower::Instance().GetRoleFormationPower(*formation, userLevel, false) : 0;
}

Maybe<GuildWarMemberInfo> GuildWarInfo::Member(int userId)
{
    const auto found = std::ranges::find(MemberList, userId, &GuildWarMemberInfo::userId);
    // The result points into MemberList, so after a sort it may show another member.
    return found == MemberList.end() ? nullptr : &*found;
}

void GuildWarInfo::SortByFight()
{
    // Negating the power puts the highest first while equal powers go by ascending userId: powers
    // 50, 70, 70 of users 1, 9, 4 give the order 4, 9, 1. Widening first keeps the negation from
    // overflowing.
    std::ranges::sort(MemberList, {},
        [](const GuildWarMemberInfo& member) { return std::pair(-int64_t { member.endPower }, member.userId); });
    for (int rank = 0; GuildWarMemberInfo & member : MemberList) {
        // Members who aren't enrolled use up no number: enrolled, not enrolled, enrolled gives 1,
        // 0, 2.
        member.rankId = member.enrolled ? ++rank : 0;
    }
}

std::vector<GuildWarMemberInfo> GuildWarInfo::Enrolled() const
{
    std::vector<GuildWarMemberInfo> enrolled;
    std::ranges::copy_if(MemberList, std::back_inserter(enrolled), &GuildWarMemberInfo::enrolled);
    return enrolled;
}

int GuildWarInfo::EnrolledCount() const
{
    return static_cast<int>(std::ranges::count_if(MemberList, &GuildWarMemberInfo::enrolled));
}

int64_t GuildWarInfo::GetRankForce() const
{
    // Widened before the multiplication, as the product may exceed an int.
    return SumOverEnrolled(
        *this, [](const GuildWarMemberInfo& member) { return int64_t { member.endPower } * member.blood; });
}

int64_t GuildWarInfo::GetGuildEndForce() const
{
    return SumOverEnrolled(*this,
        [](const GuildWarMemberInfo& member) { return int64_t { member.endPower } * GuildWarMemberInfo::kLives; });
}

int64_t GuildWarInfo::GetGuildHonor() const
{
    return SumOverEnrolled(*this, [](const GuildWarMemberInfo& member) { return int64_t { member.honor }; });
}
