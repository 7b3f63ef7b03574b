/*
 * Gathers the look-ups and the drawing that the screens of the guild war share. Member, GuildOf
 * and Level choose between the present and the last war by ShowsLastWar, so callers get data of
 * the same war without asking. ShowFort draws one member's fort, ShowLog turns fights into lines
 * of text, and OwnDefence prepares what an enrolment sends.
 */
#include "screens/guild/war/GuildWarParts.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "tables/guild/GuildWarTables.h"
#include "ui/kit/Kit.h"
#include "util/room/FormationJson.h"

namespace {

std::string WarLogName(int userId)
{
    const auto member = WarLook::Member(userId);
    // A user who isn't found still gets a name, "?", so the line of the log stays whole.
    return WarLook::War().GetColorText(userId,
        member ? Format("<{0}>{1}", member->rankId, GuildLook::Plain(member->userName)) : "?",
        WarLook::War().ShowsLastWar());
}

std::string WarLogLine(const GuildWarLogInfo& log)
{
    constexpr int kWon = 450457, kHeld = 450458;
    const std::string ago = GuildLook::Ago(DateTime(log.time));
    const std::string attacker = WarLogName(log.attackUserId), defender = WarLogName(log.defendUserId);
    // The winner is named first: the attacker after a win, the defender after a loss. Any other
    // type is worded as an attack still going on.
    switch (log.type) {
    case GuildWarResultType::Win:
        return Kit::Words(kWon, ago, attacker, defender);
    case GuildWarResultType::Lose:
        return Kit::Words(kHeld, ago, defender, attacker);
    default:
        return Kit::Words("[4B2D00][{0}]{1}正在进攻{2}[-]", ago, attacker, defender);
    }
}

}

Maybe<GuildWarMemberInfo> WarLook::Member(int userId) { return War().GetMemberInfo(userId, War().ShowsLastWar()); }
Maybe<GuildWarInfo> WarLook::GuildOf(int userId) { return War().GetGuildWarInfoByUserId(userId, War().ShowsLastWar()); }

// Empty if the power matches no row, so callers must test it before use.
Maybe<const DataGuildWarAward> WarLook::Level()
{
    return TableGuildWarAward::Instance().GetGuildWarId(War().GetGuildWarPower(War().ShowsLastWar()));
}

std::vector<std::vector<int>> WarLook::GetWarOverAward(const DataGuildWarAward& level, int place, bool mvp)
{
    // A row for each place, with diamonds and debris for the MVP and then the same pair for the
    // others.
    const int amounts[][4] = { { level.fmvp_diamond, level.fmvp_debris, level.fmember_diamond, level.fmember_debris },
        { level.smvp_diamond, level.smvp_debris, level.smember_diamond, level.smember_debris },
        { level.tmvp_diamond, level.tmvp_debris, level.tmember_diamond, level.tmember_debris } };
    // Place 1 without mvp takes the second row from its third number: smember_diamond and
    // smember_debris. A place outside 0 to 2 falls to the nearest row.
    const int* amount = amounts[std::clamp(place, 0, 2)] + (mvp ? 0 : 2);
    return { { Kit::kDiamonds, amount[0] }, { level.award_debris_id, amount[1] } };
}

void WarLook::SayWhenItBegins()
{
    constexpr int kOnSunday = 450471, kOnWednesday = 530287;
    Kit::Say(Kit::Words(War().IsNextOnSunday() ? kOnSunday : kOnWednesday));
}

void WarLook::ShowFort(View fort, const GuildWarMemberInfo& member)
{
    constexpr int kLives = GuildWarMemberInfo::kLives, kLevel = 10190;
    const int own = PlayerProfile::Instance().ID;
    // The pictures count the losses from 1: full blood gives 1, no blood kLives + 1. The clamp
    // keeps odd values from naming a picture beyond these.
    fort["SP_Fort"].Picture(Format("guild-fort-{0}", kLives + 1 - std::clamp(member.blood, 0, kLives)));
    for (int life = 1; life <= kLives; ++life) {
        // With a blood of 2, the marks 1 and 2 show and the rest are hidden.
        fort[Format("FR_HP_{0}/SP_HP", life)].Show(member.blood >= life);
    }
    Kit::ShowHead(fort["FR_Head"], member.userId == own ? Kit::OwnHead() : Kit::Head { .id = member.userId });
    fort["FR_Head"].Click({});
    fort["LB_HP"].Number(Thousands(member.endPower));
    fort["LB_MemberLevel"].Text(Kit::Words(kLevel, member.userLevel));
    fort["LB_Rank"].Number(member.rankId);
    fort["LB_PlayerName"].Text(
        War().GetColorText(member.userId, GuildLook::Plain(member.userName), War().ShowsLastWar()));
    fort["SP_Mine"].Show(member.userId == own);
    const auto guild = GuildOf(member.userId);
    // A fort whose guild isn't found gets the icon for medal 0 and an empty guild name.
    fort["SP_GuildIcon"].Picture(MyGuild::MedalIcon(guild ? guild->guildMedalId : 0));
    const bool isMate = guild && guild->guildId == MyGuild::Id();
    fort["LB_GuildName"].Literal(guild ? guild->guildName : "").Tint(isMate ? "teal-shade" : "wood-shade");
}

void WarLook::ShowLog(View list, std::vector<GuildWarLogInfo> logs)
{
    // Newest first; of fights at the same time, the higher battleID leads. The list is the
    // method's own copy, so sorting leaves the caller's order alone.
    std::ranges::stable_sort(logs, std::greater(), [](const auto& log) { return std::pair(log.time, log.battleID); });
    Kit::FillLong(
        list, std::move(logs), [](View row, const GuildWarLogInfo& log) { row["LB_Name"].Text(WarLogLine(log)); });
}

std::pair<std::string, int> WarLook::OwnDefence()
{
    // Has to run before the formation is turned into text, so it can't be moved into the return.
    const int power = PlayerPower::Instance().GetPlayerPower(); // it also gathers the formation's bonuses
    return { Util::GetFormationToJson(*PlayerUnits::Instance().GetCurrentPlayerFormation()), power };
}
