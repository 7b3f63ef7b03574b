/*
 * Gives the guild's pages their common pop-up behaviour, checks of rights and typed text, and the
 * drawing of crests, grades and members. Pop-ups live in the "FR_PopUps" node of the screen around
 * them, which HolderFor finds from any component inside. The checks tell the player why they
 * refuse, so callers just stop.
 */
#include "screens/guild/club/GuildParts.h"

#include "core/player/PlayerGuild.h"
#include "core/player/PlayerProfile.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

void GuildPopUp::Initialize()
{
    // An override has to call this, or its window can't be closed. Dismiss is virtual, so a
    // subclass can act on closing, as GuildSettingsBox does to send its edits.
    for (const View& way : { Ui("SP_Close"), Ui("SP_BgMask") }) {
        way.Click([this] { Dismiss(); });
    }
}

View GuildPopUp::HolderFor(const Component& inside)
{
    // `inside` may sit on the screen's own node, so that is tried before the nodes above. One of
    // them must have a ScreenBase, as the result is used without a test.
    const Maybe<ScreenBase> own = inside.GetNode().Get<ScreenBase>();
    return View((own ? own : inside.GetNode().GetAbove<ScreenBase>())->GetNode())["FR_PopUps"];
}

void GuildPopUp::HideAll(const Component& inside)
{
    for (const Ref<GuildPopUp>& popUp : HolderFor(inside).GetNode().AllBelow<GuildPopUp>()) {
        // Hide and not Dismiss: edits pending in GuildSettingsBox are dropped, not sent.
        popUp->Hide();
    }
}

bool GuildLook::May(int32_t DataGuildPosionPower::* right)
{
    const bool may = MyGuild::Right(right) > 0;
    if (!may) {
        SayNotAllowed();
    }
    return may;
}

void GuildLook::SayNotAllowed()
{
    constexpr int kNoRight = 20550;
    Kit::Say(Kit::Words(kNoRight));
}

std::optional<std::string> GuildLook::Checked(std::string_view typed, int widest, std::string_view forbidden)
{
    constexpr int kTooWide = 20578;
    std::string text;
    if (Util::HasBBCode(typed, text)) {
        return {};
    }
    // Each char of `forbidden` is a sign of its own and is quoted as one byte, so it has to be a
    // single-byte character. With the empty default nothing is found.
    if (const size_t sign = text.find_first_of(forbidden); sign != std::string::npos) {
        Kit::Say(Kit::Words("不能使用“{0}”", text.substr(sign, 1)));
        return {};
    }
    if (Util::GetStringByteCounts(text) > widest) {
        Kit::Say(Kit::Words(kTooWide, widest));
        return {};
    }
    return text;
}

void GuildLook::CanUseName(const std::string& typed, const Callback<const std::string&>& use)
{
    static constexpr int kWidest = 14;
    Util::WordsFilter(typed, [use](const std::string& filtered) {
        // Trimmed first, so blanks at the ends don't count towards the width. If the name is
        // refused, `use` isn't called at all.
        if (const auto name = Checked(Text::Trim(filtered), kWidest)) {
            use(*name);
        }
    });
}

std::string GuildLook::Plain(std::string_view words) { return Text::Replace(Text::Replace(words, "[", "("), "]", ")"); }

void GuildLook::ShowCrest(View crest)
{
    constexpr int kLevel = 10190, kId = 20583, kRank = 20584;
    const auto guild = MyGuild::Get();
    crest["SP_UnionIcon"].Picture(MyGuild::MedalIcon(guild->medalID));
    crest["LB_UnionName"].Literal(guild->name);
    crest["LB_UnionLevel"].Text(Kit::Words(kLevel, MyGuild::Level()));
    crest["LB_UnionID"].Text(Kit::Words(kId, guild->id));
    crest["LB_UnionRank"].Text(MyGuild::Rank() > 0 ? Kit::Words(kRank, MyGuild::Rank()) : Kit::Words("未上榜"));
    crest["LB_UnionMember"].Text(Format("({0}/{1})", guild->members.size(), MyGuild::Capacity()));
}

void GuildLook::ShowGrade(View grade, int score)
{
    grade["SP_PlayerGroupIcon"].Picture(Util::GetIconByScore(score));
    grade["LB_PlayerGroup"].Text(GradeLook::Name(GradeLook::OfScore(score)));
    grade["LB_StarCount"].Text(Format("x{0}", TableChampionConfig::Instance().GetStarCountByScore(score)));
}

void GuildLook::ShowMember(View who, const PlayerGuild::GuildMemberData& member, std::string_view job)
{
    Kit::ShowHead(who["FR_Head"],
        member.UserID == PlayerProfile::Instance().ID ? Kit::OwnHead() : Kit::Head { .id = member.UserID });
    // A caller that wants a click on the head has to set it after this call.
    who["FR_Head"].Click({});
    who["LB_PlayerName"].Literal(member.UserName);
    who[job].Literal(MyGuild::Title(member.PositionLevel));
}

std::string GuildLook::Ago(DateTime time)
{
    return Util::GetTime04(ToInt((Util::GetCurrentDateTime() - time).TotalSeconds()));
}

// 853 of 1000 gives "85.3%"; a whole of 0 gives "0.0%" instead of a division by zero.
std::string GuildLook::Percent(double part, double whole) { return Format("{0:0.0%}", whole > 0 ? part / whole : 0); }
