/*
 * Fills two pop-ups of the guild war: one leafs through the levels and their awards, the other
 * reports on the fighters, the likes and the player's award. Neither box has fields; both read the
 * war manager whenever they draw. In the first, Refresh shows the progress and hands over to
 * GoToLevel, whose buttons call it again with a neighbouring level. In the second, Refresh fills
 * the list and passes the same sorted members to ShowAward, which needs the first of them to be
 * the best.
 */
#include "screens/guild/war/GuildWarBoxes.h"

#include "core/EventManager.h"
#include "core/events/Guild.h"
#include "core/player/PlayerProfile.h"
#include "net/requests/GuildWarRequests.h"
#include "tables/guild/GuildWarTables.h"
#include "ui/kit/Kit.h"

using WarLook::War;

namespace {

// The result is empty for a number without a row, which is how the box finds the ends of the
// table.
Maybe<const DataGuildWarAward> WarLevelRow(int level)
{
    return TableGuildWarAward::Instance().GetData(static_cast<uint32_t>(level));
}

}

void GuildWarLevelBox::Refresh()
{
    const auto level = WarLook::Level();
    // With no level reached, the progress bar stays hidden and the leafing begins at level 1.
    const int number = level ? static_cast<int>(level->id) : 1;
    if (Ui("FR_ProgressBar").Show(bool(level)).Shown()) {
        const int power = War().GetGuildWarPower(War().ShowsLastWar());
        const auto next = WarLevelRow(number + 1);
        Kit::ShowProgress(Ui("FR_Sum"), power, level->highest_value, "");
        Ui("LB_Sum").Text(Kit::Words("所有俱乐部总势力值：{0}/{1}", power, level->highest_value));
        Ui("FR_StarNow").Number(number);
        Ui("FR_StarNexr").Show(bool(next)).Number(number + 1);
        Ui("LB_SizeNow").Text(Kit::Words(level->language_id));
        Ui("LB_SizeNext").Text(next ? Kit::Words(next->language_id) : "");
    }
    // A refresh leads back to the guild's own level, wherever the player had leafed to.
    GoToLevel(number);
}

void GuildWarLevelBox::GoToLevel(int levelNum)
{
    constexpr int kTitle = 450465, kPlaces = 3;
    const auto level = WarLevelRow(levelNum);
    if (!level) {
        return;
    }
    Ui("LB_Title").Text(Kit::Words(kTitle, Kit::Words(level->language_id)));
    // The handlers carry the level on display, so they are set anew on each page: at level 3 they
    // lead to 2 and 4.
    Ui("BT_LastLevel").Show(levelNum > 1).Click([this, levelNum] { GoToLevel(levelNum - 1); });
    Ui("BT_NexrLevel").Show(bool(WarLevelRow(levelNum + 1))).Click([this, levelNum] { GoToLevel(levelNum + 1); });
    for (int place = 0; place < kPlaces; ++place) {
        // Places count from 0 for the award and from 1 in the widget names.
        Kit::ShowItems(Ui(Format("FR_Item_{0}_MVP", place + 1)), WarLook::GetWarOverAward(*level, place, true));
        Kit::ShowItems(Ui(Format("FR_Item_{0}_Others", place + 1)), WarLook::GetWarOverAward(*level, place, false));
    }
}

// --- the report

bool GuildWarReportBox::Red_Notice()
{
    constexpr int kLikes = 3;
    const auto me = War().Me();
    // A guild may have fewer members than there are likes to give. With 2 members likeable is 2,
    // and the dot shows while likeCount is above 1: after two likes, the third no longer counts as
    // waiting.
    const int likeable = std::min(War().GetLastGuildMember(), kLikes);
    return (me && likeable > 0 && me->likeCount > kLikes - likeable)
        || (War().guildWarGetAward.Pending() && War().GetMyJoinLastWar());
}

void GuildWarReportBox::Refresh()
{
    const auto guild = War().GetMyGuildInfo();
    const auto members = guild ? War().SortByGetForce(*guild) : std::vector<GuildWarMemberInfo>();
    // The rank counts from 0, so rank 0 gets medal 1; a place outside 1 to 3 shows no medal.
    const int place = War().GetGuildWarRank() + 1;
    if (Ui("FR_Place").Show(place >= 1 && place <= 3).Shown()) {
        Ui("SP_Place").Picture(Format("kit-medal-{0}", place));
        Ui("LB_Place").Text(Kit::Words("俱乐部获得第{0}名", place));
    }
    Kit::FillLong(Ui("Fighters"), members,
        [this, best = War().GetMaxLoversCount()](View row, const GuildWarMemberInfo& member, int index) {
            Kit::ShowHead(row["FR_Head"], { .id = member.userId });
            row["FR_Head"].Click({});
            row["SP_Mine"].Show(member.userId == PlayerProfile::Instance().ID);
            // The list comes sorted, so its first member is the MVP and the numbers of the others
            // start at 2.
            row["LB_MVP"].Show(index == 0);
            row["LB_Others"].Show(index > 0).Number(index + 1);
            row["LB_PlayerName"].Literal(member.userName);
            row["LB_Score"].Number(WarLook::Thousands(member.honor));
            row["LB_Defence"].Number(War().DefenceSuccessCount(member.userId));
            row["FR_Best"].Show(member.userId == best);
            row["BT_Like"].Text(Format("x{0}", member.lovers.size())).Click([this, id = member.userId] { Like(id); });
        });
    ShowAward(members);
}

void GuildWarReportBox::ShowAward(const std::vector<GuildWarMemberInfo>& members)
{
    const auto level = WarLook::Level();
    Ui("LB_Away").Show(!War().GetMyJoinLastWar());
    // The code below dereferences level and takes the front of members, so both must be there
    // before it goes on.
    if (!Ui("FR_Award").Show(level && War().GetMyJoinLastWar() && !members.empty()).Shown()) {
        return;
    }
    const GuildWarGetAward& waiting = War().guildWarGetAward;
    // While the award waits, its own amounts are shown. Once claimed they are worked out from the
    // table, by the guild's rank and whether the player leads the list.
    Kit::ShowItems(Ui("Awards"),
        waiting.Pending() ? IntLists { { Kit::kDiamonds, waiting.guildBattleJewels },
                                { waiting.guildBattlePieceType, waiting.guildBattlePieceCount } }
                          : WarLook::GetWarOverAward(*level, War().GetGuildWarRank(),
                                members.front().userId == PlayerProfile::Instance().ID));
    // The second request goes out only after the claim is answered, to ask afresh whether an award
    // still waits.
    Kit::ShowClaim(Ui("Claim"), Kit::ClaimOf(true, !waiting.Pending()),
        [this] { Send([] { NetManager::RequestGuildWarGetAward([] { NetManager::RequestGuildWarIsGetAward(); }); }); });
}

void GuildWarReportBox::Like(int userId)
{
    static constexpr int kLikedAlready = 450459, kNoLikesLeft = 450460;
    Send([userId] {
        NetManager::RequestGuildWarLike(userId, [] {
            // Sent whether or not the like succeeded, before the outcome is looked at.
            EventManager::Instance().SendEvent(EID_GuildWarReportRed);
            if (!War().isSuccessLiker) {
                Kit::Say(Kit::Words(War().Me() && War().Me()->likeCount < 1 ? kNoLikesLeft : kLikedAlready));
            }
        });
    });
}
