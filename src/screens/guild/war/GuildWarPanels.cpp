/*
 * Fills the panels round the war's map: the standings, the honour list or log, and the bar for
 * enrolling or attacks. Each Refresh asks the war manager for the phase and for who is enrolled,
 * hides what doesn't fit and fills only what is left visible. The bar's clicks test the conditions
 * again, then either explain a refusal or go through Enrol, which sends the player's defence
 * along.
 */
#include "screens/guild/war/GuildWarPanels.h"

#include "core/player/PlayerProfile.h"
#include "net/ActionParam.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/guild/war/GuildWarBoxes.h"
#include "tables/guild/GuildWarTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

using WarLook::Phase;
using WarLook::War;

// --- standings

void GuildWarStandings::Initialize()
{
    Ui("FR_BattleInfo/BT_Award").Click([this] { GuildPopUp::Of<GuildWarLevelBox>(*this).Show(); });
    Ui("BT_Report").Click([this] { GuildPopUp::Of<GuildWarReportBox>(*this).Show(); });
}

void GuildWarStandings::Refresh()
{
    constexpr int kNoLevel = 450473;
    const auto level = WarLook::Level();
    Ui("FR_BattleInfo/LB_Title").Text(Kit::Words(level ? level->language_id : kNoLevel));
    // Without a level the star shows 1, as in the level box, while the title says that there is
    // none.
    Ui("LB_Star").Number(level ? level->id : 1);
    const auto me = War().Me(War().ShowsLastWar());
    // An enrolment is required because the map gives forts to enrolled members only.
    Ui("BT_MyTree").Show(me && me->enrolled && (!WarLook::Is(Phase::Enrolling) || War().GetMyGuildJoin(false)));
    RefreshReport();
    RefreshGuildRankUI();
}

void GuildWarStandings::RefreshReport()
{
    // The dot is set even while the button is hidden; it comes from the box's static test, so no
    // box has to be open.
    Ui("BT_Report")
        .Show(WarLook::Is(Phase::Enrolling) && War().GetMyGuildJoin(false))
        .Dot(GuildWarReportBox::Red_Notice());
}

void GuildWarStandings::RefreshGuildRankUI()
{
    constexpr size_t kRows = 3;
    const GuildWarManager::Entries guilds = War().SortByTotalForce();
    // A single guild has nobody to be compared with, so the ranking needs at least two.
    Ui("FR_GuildRank").Show(guilds.size() > 1 && War().GetMyGuildJoin(true));
    for (size_t place = 0; place < kRows; ++place) {
        const View row = Ui(Format("FR_Rank_{0}", place + 1)).Show(place < guilds.size());
        // Hidden rows are skipped, which also keeps guilds[place] within the list. A guild after
        // the third gets no row.
        if (!row.Shown()) {
            continue;
        }
        const GuildWarInfo& guild = *guilds[place];
        const int64_t left = WarLook::Thousands(guild.GetRankForce()),
                      all = WarLook::Thousands(guild.GetGuildEndForce());
        row["SP_GuildIcon"].Picture(MyGuild::MedalIcon(guild.guildMedalId));
        row["LB_GuildName"].Literal(guild.guildName).Tint(guild.guildId == MyGuild::Id() ? "teal-shade" : "plum");
        // While preparing, only the full force is written: with 80 of 100 left the text is "100",
        // and "80/100" in other phases.
        Kit::ShowProgress(row["FR_HPBar"], left, all, WarLook::Is(Phase::Preparing) ? "{1}" : "{0}/{1}");
    }
}

// --- honour and log

void GuildWarRecordPanel::Initialize()
{
    // The order matters: members become tab 0 and records tab 1, the number that Refresh compares
    // with.
    for (const View& tab : { Ui("BT_Members"), Ui("BT_Records") }) {
        Tabs::On(Ui()).Add(tab, [this] { Refresh(); });
    }
}

void GuildWarRecordPanel::Refresh()
{
    const bool log = Tabs::On(Ui()).Selected() == 1;
    // A hidden body is not filled; the switch between the two lists waits until it shows again.
    if (!Ui("FR_Body").Show(!WarLook::Is(Phase::Preparing) && War().GetMyGuildJoin(false)).Shown()) {
        return;
    }
    Ui("FR_Switch_Member").Show(!log);
    Ui("FR_Switch_Record").Show(log);
    log ? ShowLogRecord() : ShowLogMember();
}

void GuildWarRecordPanel::ShowLogRecord() { WarLook::ShowLog(Ui("FR_Switch_Record"), War().guildWarLogList); }

void GuildWarRecordPanel::ShowLogMember()
{
    const auto guild = War().GetGuildWarInfo(MyGuild::Id(), War().ShowsLastWar());
    // A missing guild gives an empty list, so that no rows of an earlier one remain.
    Kit::FillLong(Ui("FR_Switch_Member"), guild ? War().SortByGetForce(*guild) : std::vector<GuildWarMemberInfo>(),
        [](View row, const GuildWarMemberInfo& member, int index) {
            row["LB_Rank"].Number(index + 1);
            row["LB_Name"].Literal(member.userName);
            row["LB_Score"].Number(WarLook::Thousands(member.honor));
        });
}

// --- enrolling

void GuildWarBar::Initialize()
{
    Ui("BT_Signin_All").Click([this] { OnGuildApplyClick(); });
    Ui("BT_Signin_Each").Click([this] { OnMyApplyClick(); });
    Ui("BT_Signin_All_NotEnough").Click([] {
        Kit::Say(Kit::Words("满{0}名成员才能参战，快邀请朋友吧", GuildWarManager::kFewestEnrolled));
    });
    Ui("BT_Signin_Finish").Click([] { WarLook::SayWhenItBegins(); });
}

void GuildWarBar::Refresh()
{
    // The two frames belong to different phases, so at most one is filled; in any other phase both
    // are hidden.
    if (Ui("FR_Ticket").Show(WarLook::Is(Phase::Fighting)).Shown()) {
        ShowBottomFight();
    }
    if (Ui("FR_Buttom").Show(WarLook::Is(Phase::Enrolling)).Shown()) {
        ShowBottomApply();
    }
}

void GuildWarBar::ShowBottomFight()
{
    constexpr int kAttacks = 450467;
    // The join test comes first because it guards the access through Me(); a player outside the
    // war sees 0 attacks.
    Ui("LB_Ticket").Text(Kit::Words(kAttacks, War().GetMyJoinWar() ? War().Me()->fightNum : 0));
}

void GuildWarBar::ShowBottomApply()
{
    constexpr int kEnrolled = 450472;
    const int size = War().GetMyGuildCount(), count = War().GetGuildJoinCount();
    const bool signedUp = War().CheckGuildIsApply(MyGuild::Id()), enough = count >= GuildWarManager::kFewestEnrolled;
    const bool enrolled = War().CheckMyIsApply(), tooFew = War().HasTooFewMembers();
    // Exactly one of the four buttons shows: this one once the player is enrolled, otherwise the
    // one for too few members, otherwise the guild's or the player's own, depending on signedUp. A
    // change to one condition must keep them exclusive.
    Ui("BT_Signin_Finish").Show(enrolled);
    // Grey is only a look: the button still takes clicks, and OnGuildApplyClick then says why it
    // can't be done.
    Ui("BT_Signin_All")
        .Show(!enrolled && !tooFew && !signedUp)
        .Picture(War().MayEnrolGuild() ? "ui-btn" : "ui-btn-grey");
    Ui("BT_Signin_Each")
        .Show(!enrolled && !tooFew && signedUp)
        .Picture(War().CheckMyCanApply() ? "ui-btn" : "ui-btn-grey");
    Ui("BT_Signin_All_NotEnough")
        .Show(!enrolled && tooFew)["FR_Need"]
        .Text(Kit::Words("成员不足 {0}/{1}", size, GuildWarManager::kFewestEnrolled));
    // Of the two count labels, this one is for a number still too low. It stays away when the
    // button for too few members is shown, as that carries figures of its own.
    Ui("FR_Buttom/LB_Count").Show(!enough && (enrolled || !tooFew)).Text(Kit::Words(kEnrolled, count));
    Ui("LB_Count_Finish").Show(enough).Text(Kit::Words(kEnrolled, count));
    const auto guild = War().GetGuildWarInfo(MyGuild::Id());
    Ui("LB_Nobody").Show(War().GetMyGuildApplyCount() == 0);
    Kit::Fill(Ui("FR_SigninList"), guild ? guild->Enrolled() : std::vector<GuildWarMemberInfo>(),
        [](View cell, const GuildWarMemberInfo& member) {
            Kit::ShowHead(cell["FR_Head"], { .id = member.userId });
            cell["FR_Head"].Click({});
            cell["LB_Level"].Text(Kit::Level(member.userLevel));
            cell["LB_Name"].Literal(member.userName);
        });
}

void GuildWarBar::OnGuildApplyClick()
{
    constexpr int kEnrolledAlready = 450468, kOfficersOnly = 450469;
    // Tested again at the click, since another member may have enrolled the guild after the bar
    // was drawn.
    if (War().CheckGuildIsApply(MyGuild::Id())) {
        Kit::Say(Kit::Words(kEnrolledAlready, GuildLook::Plain(MyGuild::Get()->name)));
    } else {
        War().MayEnrolGuild() ? Enrol() : Kit::Say(Kit::Words(kOfficersOnly));
    }
}

void GuildWarBar::OnMyApplyClick()
{
    static constexpr int kWelcome = 450470;
    if (!War().CheckMyCanApply()) {
        Kit::Say(Kit::Words("报名人数已达上限"));
        return;
    }
    Enrol([](Ptr<ActionResult> reply) { // others' enrolments come here too
        // The reply may be empty, and only one with the player's own id brings the welcome.
        if (reply && reply->Get<int>("userId") == PlayerProfile::Instance().ID) {
            Kit::Say(Kit::Words(kWelcome));
        }
    });
}

// Both buttons end in this one request; enrolling the guild passes no callback and so shows no
// welcome.
void GuildWarBar::Enrol(const ActionCallback& onEnrolled)
{
    const auto defence = WarLook::OwnDefence();
    // The lambda borrows defence and onEnrolled by reference, so Send has to run it before this
    // method returns.
    Send([&] { NetManager::RequestGuildWarApply(defence.first, defence.second, onEnrolled); });
}
