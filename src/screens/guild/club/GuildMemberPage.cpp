/*
 * Shows the player's guild with its name, notice and members, and carries out what he may change
 * there. The page redraws from the shared guild record whenever a guild event arrives, and changes
 * go out as requests rather than being written into that record. A click on a member leads to
 * GuildMemberBox and from there to GuildPositionBox, each handed the member's id in
 * CurSelectPlayerID before it is shown. What a player may do follows from his position, through
 * MyGuild::Right and MayGive.
 */
#include "screens/guild/club/GuildMemberPage.h"

#include "core/events/Guild.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "engine/controls/InputField.h"
#include "engine/widget/Grid.h"
#include "features/shops/stores/StoreTable.h"
#include "net/requests/GuildRequests.h"
#include "screens/guild/club/GuildOffice.h"
#include "screens/tips/UI_Tips.h"
#include "settings/PlayerSettings.h"
#include "tables/guild/GuildTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

using GuildMember = Ptr<PlayerGuild::GuildMemberData>;

// Null where the table has no such level, as for the one after the highest; callers must test it.
Maybe<const DataGuildLevel> GuildLevelRow(int level)
{
    return TableGuildLevel::Instance().GetData(static_cast<uint32_t>(level));
}

/// How many may hold a position above that of a plain member.
int PlacesFor(int position)
{
    const auto row = GuildLevelRow(MyGuild::Level());
    // Position 2 takes level2Count, 3 level3Count, 4 level4Count, and 5 the single place at the
    // end. Call it for 2 to 5 only, since position 1 would index before the array. A missing level
    // row leaves no places for 2 to 4.
    const int places[] = { row ? row->level2Count : 0, row ? row->level3Count : 0, row ? row->level4Count : 0, 1 };
    return places[position - 2];
}

/// Whether he may give that member this position.
bool MayGive(int userId, int position)
{
    // Two conditions must hold: the player's right reaches the position, and the member stands
    // strictly below him now. The second rules out equals and the player himself.
    return MyGuild::Right(&DataGuildPosionPower::controlLevel) >= position
        && MyGuild::Get()->GetRolePosLevle(userId) < MyGuild::Get()->GetMyPosLevel();
}

/// The server's record of the player may be older than his own.
void UpdateOwnMemberRecord()
{
    // Writes through the pointer into the shared member record, so sorting and rows alike use the
    // player's current figures.
    if (const GuildMember own = MyGuild::Member(PlayerProfile::Instance().ID)) {
        own->UserName = PlayerProfile::Instance().Name;
        own->ScoreNormal = PlayerScores::Instance().Score_normal;
        own->formationPower = PlayerPower::Instance().GetPlayerPower();
        own->Grade = PlayerScores::Instance().Group();
    }
}

void OpenGuildStore()
{
    auto param = MakePtr<AllShopsParam>();
    param->ViewID = static_cast<int>(AllShopView::GuildShop);
    OpenScreen(UIID_AllShops, param);
}

}

void GuildMemberPage::Initialize()
{
    Ui("BT_Rename").Get<InputField>()->onSubmit.Add([this](const std::string& typed) { SubmitRename(typed); });
    Ui("BT_ChangeIntro").Get<InputField>()->onSubmit.Add([this](const std::string& typed) { CommitNotice(typed); });
    Ui("BT_ShowList").Click([this] { GuildPopUp::Of<GuildApplicantBox>(*this).OnClickApplyList(); });
    Ui("BT_Setting").Click([this] { GuildPopUp::Of<GuildSettingsBox>(*this).OnClickGuildSetting(); });
    Ui("BT_Share").Click([this] { GuildPopUp::Of<GuildShareBox>(*this).OnClickOpenShare(); });
    Ui("BT_Shop").Click(OpenGuildStore);
    Ui("BT_Leave").Click([this] { OnClickLevel(); });
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::guild); });
    Ui("FR_InfoTitle/BT_ChangeValue").Click([this] { OnClickChangeSort(); });
}

void GuildMemberPage::OnShow()
{
    constexpr int kFreshMinutes = 10;
    RefreshOn({ EID_GuildInfoChanged, EID_GuildSimpleApplyListUpdated, EID_GuildDetailApplyListUpdated,
        EID_GuildListChanged });
    PlayerGuild& player = PlayerGuild::Instance();
    // The former time is kept in asked so that the request below can restore it.
    const DateTime now = Util::GetCurrentDateTime(), asked = player.lastRefreshMyGuildInfoDateTime;
    if (MyGuild::Exists() && (player.NeedRefreshGuildInfo || (now - asked).TotalMinutes() > kFreshMinutes)) {
        // Stamped before the request goes out, so showing the page again meanwhile doesn't send a
        // second one. The callback puts the old time back, which lets the next showing ask again.
        player.lastRefreshMyGuildInfoDateTime = now;
        _members.Send([] { NetManager::RequsetGuildMemberInfo(MyGuild::Id()); },
            [asked] { PlayerGuild::Instance().lastRefreshMyGuildInfoDateTime = asked; });
    }
}

void GuildMemberPage::Refresh()
{
    if (MyGuild::Exists()) {
        ShowCard();
        RefreshApplyUI();
        SortMembers();
    }
}

void GuildMemberPage::ShowCard()
{
    constexpr int kRank = 20584;
    const auto guild = MyGuild::Get();
    GuildLook::ShowCrest(Ui("FR_Left"));
    Ui("LB_UnionRank").Text(Kit::Words(kRank, MyGuild::Rank())); // 0 for an unranked guild, other than on its card
    const auto next = GuildLevelRow(MyGuild::Level() + 1);
    // At the highest level there is no next row, so the guild's experience serves as its own limit
    // and the bar is full, as in (500/500).
    Kit::ShowProgress(Ui("LB_UnionExp"), guild->exp, next ? next->upgrade_exp : guild->exp, "({0}/{1})");

    // Who may change a text finds it in a field.
    const auto showText = [this](std::string_view label, std::string_view field, const std::string& text, bool may) {
        Ui(label).Show(!may).Literal(text);
        // A field that is being typed in keeps its text. This page refreshes on several events,
        // and each would otherwise wipe what the player has entered so far.
        if (const auto input = Ui(field).Show(may).Get<InputField>(); !input->Focused()) {
            input->SetText(text);
        }
    };
    const bool writes = MyGuild::Right(&DataGuildPosionPower::changeNotice) > 0;
    // The name is the owner's alone to change, while the notice goes by the changeNotice right,
    // which also decides whether the share button shows.
    showText("LB_UnionName", "BT_Rename", guild->name, guild->GetMyPosLevel() == MyGuild::kOwner);
    showText("LB_UnionIntro", "BT_ChangeIntro", guild->notice, writes);
    Ui("BT_Share").Show(writes);
    // Runs after the share button was shown or hidden, so the grid lays out the buttons that are
    // left.
    Ui("Tools").Get<Grid>()->Reposition();
}

void GuildMemberPage::RefreshApplyUI()
{
    const auto guild = MyGuild::Get();
    // The two marks exclude each other: a full list shows SP_Max, a shorter one that isn't empty
    // shows SP_New, and an empty one shows neither.
    const bool full = std::ssize(guild->guildApplyList) >= GuildApplicantBox::kMost;
    Ui("SP_New").Show(!guild->guildApplyList.empty() && !full);
    Ui("SP_Max").Show(full);
}

void GuildMemberPage::OnClickChangeSort()
{
    // Steps through the sort types and returns to 0 after the last one.
    memberSortType = (memberSortType + 1) % kSortTypes;
    Refresh();
    Kit::ScrollTo(Ui("Members"));
}

void GuildMemberPage::SortMembers()
{
    // Indexed by the sort type. The 0 stands in for contribution, whose title is written out
    // below.
    constexpr int kColumnTitles[] = { 0, 2028, 2122, 201 };
    Ui("LB_ValueTitle")
        .Text(memberSortType == kByContribution ? Kit::Words("今日贡献/总贡献")
                                                : Kit::Words(kColumnTitles[memberSortType]));
    // Must come before the sort, or the player would be ranked by the server's older figures.
    UpdateOwnMemberRecord();
    // Copies the list of pointers, so the guild's own order isn't touched.
    std::vector<GuildMember> members = MyGuild::Get()->members;
    // Sorts from high to low; the order of keys must match the values of memberSortType. By grade,
    // the score breaks ties: with equal grades, a score of 1200 stands above 900. For the other
    // types the second key is 0, and the stable sort keeps equal members in the guild's order.
    std::ranges::stable_sort(members, std::greater(), [this](const GuildMember& member) {
        const int keys[] = { member->contribution, member->Grade, member->formationPower, member->Level };
        return std::pair(keys[memberSortType], memberSortType == kByGrade ? member->ScoreNormal : 0);
    });
    Kit::FillLong(Ui("Members"), members, [this](View row, const GuildMember& member) {
        // Time since the member was last online; it is visible only in rows of members who are
        // offline.
        const auto away = Util::GetCurrentDateTime() - DateTime(member->lastOnlineTimeDate);
        GuildLook::ShowMember(row, *member, "LB_PlayerPosition");
        row["SP_PrefabBgMy"].Show(member->UserID == PlayerProfile::Instance().ID);
        row["LB_Online"].Show(member->bOnline > 0);
        row["LB_Offline"].Show(member->bOnline <= 0).Text(Util::GetTime04_Simple(ToInt(away.TotalSeconds())));
        SetMemberValue(row, *member);
        for (const View& part : { row, row["FR_Head"] }) {
            part.Click([this, id = member->UserID] { Pick(id); });
        }
    });
}

void GuildMemberPage::SetMemberValue(View row, const PlayerGuild::GuildMemberData& member) const
{
    // Each call sets the visibility of all three value fields, so a row keeps nothing from the
    // former sort type. FR_Devote serves two of them, with the level or with today's and total
    // contribution, and changes its icon to suit.
    GuildLook::ShowGrade(row["FR_Group"].Show(memberSortType == kByGrade), member.ScoreNormal);
    row["FR_Power"].Show(memberSortType == kByPower).Number(member.formationPower);
    const bool byLevel = memberSortType == kByLevel;
    const View devote = row["FR_Devote"].Show(byLevel || memberSortType == kByContribution);
    devote["SP_Icon"].Picture(byLevel ? "ui-star-on" : "guild-devotion");
    devote.Text(byLevel ? ToText(member.Level) : Format("{0}/{1}", member.todayContribution, member.contribution));
}

void GuildMemberPage::Pick(int userId)
{
    constexpr int kYourself = 20441;
    if (userId == PlayerProfile::Instance().ID) {
        Kit::Say(Kit::Words(kYourself));
        return;
    }
    auto& box = GuildPopUp::Of<GuildMemberBox>(*this);
    // The id must be set before Show, because the box looks its member up by it.
    box.CurSelectPlayerID = userId;
    box.Show();
}

void GuildMemberPage::CommitNotice(const std::string& typed)
{
    constexpr int kWidest = 199;
    // Nothing is sent if the text fails the check or equals the present notice.
    if (const auto notice = GuildLook::Checked(typed, kWidest); notice && notice != MyGuild::Get()->notice) {
        // The change is made on a copy, so the shared record keeps the old notice for now. The
        // lambda holds this local by reference, so Send has to run it before returning.
        PlayerGuild::GuildData changed = *MyGuild::Get();
        changed.notice = *notice;
        Send([&] { MyGuild::SendSettings(changed); }, { this, [this] { Refresh(); } });
    }
}

void GuildMemberPage::SubmitRename(const std::string& typed)
{
    constexpr int kBadName = 20110;
    // Copied first, because typed may refer to the field's own text, which the next line replaces.
    const std::string wanted = typed;
    Ui("BT_Rename").Get<InputField>()->SetText(MyGuild::Get()->name); // until the server has agreed
    // Submitting the present name ends quietly, with no message and no cost.
    if (wanted == MyGuild::Get()->name) {
        return;
    }
    if (wanted.empty() || Text::Contains(wanted, " ")) {
        Kit::Say(Kit::Words(kBadName));
        return;
    }
    // The question about the price comes only after the name has passed this check.
    GuildLook::CanUseName(wanted, { this, [this](const std::string& name) { AskToRename(name); } });
}

void GuildMemberPage::AskToRename(const std::string& name)
{
    constexpr int kRenameFor = 530286;
    const auto sayTaken = [] { Kit::Say(Kit::Words("没有改成，也许这个名字有人用了")); };
    // Runs after the player has agreed. It tests his diamonds then and copies the guild as it is
    // at that moment, so changes made while the question was open aren't sent back in their old
    // form.
    const auto rename = [this, name, sayTaken] {
        if (Kit::CanPay({ Kit::kDiamonds, GameDefines::CHANGE_GUILD_COST })) {
            PlayerGuild::GuildData changed = *MyGuild::Get();
            changed.name = name;
            Send([&] { MyGuild::SendSettings(changed); }, sayTaken);
        }
    };
    Kit::Ask(Kit::Words(kRenameFor, GameDefines::CHANGE_GUILD_COST), { this, rename });
}

void GuildMemberPage::OnClickLevel()
{
    constexpr int kAsMember = 20548, kAsOwner = 20549, kAsLast = 20606;
    const auto guild = MyGuild::Get();
    const int question = guild->GetMyPosLevel() == MyGuild::kOwner ? kAsOwner : kAsMember;
    // The last member gets his own question, whether or not he is the owner; otherwise the owner's
    // wording differs from a member's.
    Kit::Ask(Kit::Words(guild->members.size() == 1 ? kAsLast : question), [] {
        const int own = PlayerProfile::Instance().ID;
        // The player is both the one who removes and the one removed; GuildMemberBox sends the
        // same request with the member's id last.
        NetManager::RequestRemoveMember(MyGuild::Id(), own, own);
    });
}

// --- a member

void GuildMemberBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("BT_Detail").Click([this] {
        Hide();
        Kit::OpenProfile(CurSelectPlayerID, AddFriendType::公会);
    });
    Ui("BT_Position").Click([this] { OnClickSetMemberPosition(); });
    Ui("BT_KickOut_yes").Click([this] { OnClickRemoveMember(); });
    Ui("BT_KickOut_no").Click([this] {
        Hide();
        GuildLook::SayNotAllowed();
    });
}

void GuildMemberBox::Refresh()
{
    // If the member has left in the meantime, the box keeps what it showed.
    if (const GuildMember member = MyGuild::Member(CurSelectPlayerID)) {
        // Removal needs a right that reaches the member's position; equal is enough. One of two
        // buttons shows accordingly, and the other kind merely says that it isn't allowed.
        const bool mayRemove = MyGuild::Right(&DataGuildPosionPower::controlLevel) >= member->PositionLevel;
        GuildLook::ShowMember(Ui(), *member);
        // Tests the lowest position: if not even that can be given, the button turns grey. It
        // still opens the list of positions, where Choose refuses.
        Ui("BT_Position").Picture(MayGive(CurSelectPlayerID, 1) ? "ui-btn" : "ui-btn-grey");
        Ui("BT_KickOut_yes").Show(mayRemove);
        Ui("BT_KickOut_no").Show(!mayRemove);
    }
}

void GuildMemberBox::OnClickSetMemberPosition()
{
    Hide();
    auto& box = Of<GuildPositionBox>(*this);
    box.CurSelectPlayerID = CurSelectPlayerID;
    box.Show();
}

void GuildMemberBox::OnClickRemoveMember()
{
    constexpr int kRemove = 3080013;
    Hide();
    // Looked up afresh, since he may have left while the box was open. The question keeps his id,
    // so the answer doesn't depend on the record or on a later selection.
    if (const GuildMember member = MyGuild::Member(CurSelectPlayerID)) {
        Kit::Ask(Kit::Words(kRemove, GuildLook::Plain(member->UserName)), [id = member->UserID] {
            NetManager::RequestRemoveMember(MyGuild::Id(), PlayerProfile::Instance().ID, id);
        });
    }
}

void GuildPositionBox::Refresh()
{
    constexpr int kAnyNumber = 20585;
    Kit::FillRows(Ui("FR_Button"), MyGuild::kOwner, [this](View row, int index) {
        // Rows run from the highest position down: index 0 is the owner, the last row is position
        // 1.
        const int position = MyGuild::kOwner - index;
        row["LB_PositionName"].Literal(MyGuild::Title(position));
        // Position 1 has no limit and must not reach PlacesFor, whose array begins at position 2.
        row["LB_Count"].Text(position == 1
                ? Kit::Words(kAnyNumber)
                : Format("{0}/{1}", MyGuild::Get()->GetPositionLevelCount(position), PlacesFor(position)));
        row["SP_Rank"].Picture(Format("guild-position-{0}", position));
        row["SP_Select_no"].Show(!MayGive(CurSelectPlayerID, position));
        row["SP_Select_yes"].Show(MayGive(CurSelectPlayerID, position));
        row["SP_Held"].Show(MyGuild::Get()->GetRolePosLevle(CurSelectPlayerID) == position);
        row.Click([this, position] { Choose(position); });
    });
}

// Refuses, asks or appoints, in that order of tests. Permission comes first. The owner's position
// is handled before the count, since its single place is taken by the present owner and would read
// as full. For the positions between, as many holders as places means full: with 2 of 2 taken, the
// player gets the message instead. Position 1 goes straight through.
void GuildPositionBox::Choose(int position)
{
    constexpr int kFull = 20552, kHandOver = 20554;
    const Callback<> appoint(this, [this, position] {
        Hide();
        NetManager::RequestChangeRolePostionLevel(MyGuild::Id(), CurSelectPlayerID, position);
    });
    if (!MayGive(CurSelectPlayerID, position)) {
        GuildLook::SayNotAllowed();
    } else if (position == MyGuild::kOwner) {
        Kit::Ask(Kit::Words(kHandOver, GuildLook::Plain(MyGuild::Title(position)), GuildLook::Plain(MyGuild::Title(1))),
            appoint);
    } else if (position > 1 && MyGuild::Get()->GetPositionLevelCount(position) >= PlacesFor(position)) {
        Kit::Say(Kit::Words(kFull));
    } else {
        appoint();
    }
}
