/*
 * Fills a card with a guild's figures and offers either a button to apply or the reason why the
 * player cannot. WhyHeCannotApply decides between the two when the card opens; it is not asked
 * again on the click.
 */
#include "screens/social/cards/GuildCard.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerSocial.h"
#include "features/UnLockType.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildRequests.h"
#include "tables/ClientConfigTables.h"
#include "tables/guild/GuildTables.h"
#include "ui/kit/Boxes.h"
#include "util/text/ChatText.h"

namespace {

/// Empty when he can.
std::string WhyHeCannotApply()
{
    const PlayerLevel& player = PlayerLevel::Instance();
    const auto function = TableUnlockLevel::Instance().GetData(UnLockType::Guild);
    // The level is checked before membership, so a low level is the reason given first. With no
    // row for guilds in the table, no level is demanded.
    if (function && player.Level < function->unlockParam) {
        return Kit::Words(function->unlock_des);
    }
    return MyGuild::Exists() ? Kit::Words("你已经有一个俱乐部了") : "";
}

}

void GuildCard::Open(const GuildCardInfo& guild)
{
    constexpr int kRank = 20584, kLevel = 10190, kId = 20583;
    const View card(GetNode());
    const auto medal = TableGuildMedal::Instance().GetData(guild.icon);
    const auto level = TableGuildLevel::Instance().GetData(guild.level);
    // A level of 30 places with an extraParam of 5 gives 35; a level unknown to the table counts
    // as 0 places.
    const int64_t places = int64_t(level ? level->maxMember : 0) + guild.extraParam;
    card["SP_UnionIcon"].Picture(medal ? medal->icon : "icon-guild");
    card["LB_UnionRank"].Text(guild.rank != 0 ? Kit::Words(kRank, guild.rank) : Kit::Words("未上榜"));
    card["LB_UnionName"].Literal(guild.guildName);
    card["LB_UnionLevel"].Text(Kit::Words(kLevel, guild.level));
    card["LB_UnionID"].Text(Kit::Words(kId, guild.guildID));
    card["LB_UnionMember"].Text(Format("({0}/{1})", guild.member, places));
    card["LB_UnionIntro"].Literal(guild.trueStr);

    const std::string hindrance = WhyHeCannotApply();
    card["LB_CantSend"].Show(!hindrance.empty()).Text(hindrance);
    // The id is copied, as guild is only borrowed for the call to Open.
    card["BT_Send"].Show(hindrance.empty()).Click([this, id = guild.guildID] {
        PlayerSocial::Instance().addGuildType = AddGuildType::聊天;
        NetManager::RequestApplyGuild(id, 1);
        Hide();
    });
    Kit::Pop(card);
}
