/*
 * Handles the windows in which officers decide on applicants, edit titles and terms of joining,
 * pick a medal, and share the guild's card. GuildSettingsBox collects edits in its temp fields and
 * sends them when it is dismissed, so OnClickGuildSetting has to fill those fields before the box
 * refreshes. A medal is sent as soon as it is chosen. The motto goes into Preferences, and leaves
 * the device when the card is shared.
 */
#include "screens/guild/club/GuildOffice.h"

#include "core/player/PlayerEnums.h"
#include "core/player/PlayerGuild.h"
#include "engine/controls/InputField.h"
#include "engine/storage/Preferences.h"
#include "net/requests/GuildRequests.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/guild/GuildTables.h"
#include "ui/kit/Kit.h"
#include "util/text/ChatText.h"
#include "util/text/FixedText.h"
#include "util/text/TextTools.h"

namespace {

// The id is part of the key, so a player who changes guilds doesn't carry the old motto along.
std::string GuildMottoKey() { return ToText(MyGuild::Id()) + "guild_share_str"; }

std::string GuildMotto()
{
    // An emptied motto is stored as an empty string, so it too falls back to the guild's notice.
    const std::string kept = Preferences::GetString(GuildMottoKey());
    return kept.empty() ? MyGuild::Get()->notice : kept;
}

}

// --- applicants

void GuildApplicantBox::OnClickApplyList()
{
    Show();
    NetManager::RequestGuildApplyerDetailList(MyGuild::Id());
}

void GuildApplicantBox::Refresh()
{
    static constexpr int kTitle = 20555, kLevel = 10190;
    const auto applicants = MyGuild::Get()->guildApplyerDetailsList;
    Ui("LB_Title").Text(Kit::Words(kTitle, applicants.size(), kMost));
    Kit::Fill(Ui("Applicants"), applicants, [this](View row, const Ptr<PlayerGuild::ApplyerData>& applicant) {
        const int id = applicant->UserID;
        Kit::ShowHead(row["FR_Head"], { .id = id });
        row["FR_Head"].Click([id] { Kit::OpenProfile(id, AddFriendType::公会); });
        row["LB_PlayerName"].Literal(applicant->UserName);
        row["LB_Job"].Text(Kit::Words(kLevel, applicant->Level));
        GuildLook::ShowGrade(row["FR_Group"], applicant->ScoreNormal);
        row["BT_Accept"].Click([this, id] { Decide(id, true); });
        row["BT_Refuse"].Click([this, id] { Decide(id, false); });
    });
}

void GuildApplicantBox::Decide(int userId, bool accept)
{
    // The buttons are there whatever the player's position, so the right is tested on the click.
    if (GuildLook::May(&DataGuildPosionPower::appvoteApply)) {
        Send([=] { NetManager::RequestAppvoreApply(MyGuild::Id(), userId, accept); });
    }
}

// --- settings

void GuildSettingsBox::OnClickGuildSetting()
{
    _known = *MyGuild::Get();
    // Gives each position up to kOwner an entry, empty if the guild has no title for it. The copy
    // below must come after this, as FollowGuild reads both lists by the same index.
    _known.positionNameList.resize(MyGuild::kOwner);
    tempPosNameList = _known.positionNameList;
    tempMinApplyGrade = _known.minApplyGrade;
    tempAutoApprove = _known.AutoApproveApply;
    Show();
}

/// What he hasn't changed himself is as the guild has it now: another officer may change it meanwhile.
void GuildSettingsBox::FollowGuild()
{
    // A value equal to the one last seen counts as untouched and takes the new one. If the grade
    // was 5 and another officer makes it 9, an untouched 5 becomes 9, while the player's own 7
    // stays 7. Setting a value back to the old one makes it untouched again.
    const PlayerGuild::GuildData before = std::exchange(_known, *MyGuild::Get());
    _known.positionNameList.resize(MyGuild::kOwner);
    const auto follow = [](auto& own, const auto& old, const auto& now) { own = own == old ? now : own; };
    for (size_t i = 0; i < tempPosNameList.size(); ++i) {
        follow(tempPosNameList[i], before.positionNameList[i], _known.positionNameList[i]);
    }
    follow(tempMinApplyGrade, before.minApplyGrade, _known.minApplyGrade);
    follow(tempAutoApprove, before.AutoApproveApply, _known.AutoApproveApply);
}

void GuildSettingsBox::Initialize()
{
    GuildPopUp::Initialize();
    for (int position = 1; position <= MyGuild::kOwner; ++position) {
        TitleRow(position)["FR_Input"].Get<InputField>()->onSubmit.Add(
            [this, position](const std::string& typed) { OnSubmitPositionName(position, typed); });
    }
    const View terms = Ui("FR_SetRequest/FR_RequestGroup");
    terms["BT_Up"].Click([this] { OnClickToNextGrade(); });
    terms["BT_Down"].Click([this] { OnClickToLastGrade(); });
    terms["BT_Ignore"].Click([this] { SetTerms(tempMinApplyGrade, tempAutoApprove < 1); });
    Ui("FR_SetIcon/BT_ChangeIntro").Click([this] { OnClickOpenChangeMedal(); });
}

View GuildSettingsBox::TitleRow(int position) const
{
    // Positions count from 1, while the title of position 1 is at index 0 of tempPosNameList.
    return Ui(Format("FR_SetMember/FR_SetName/Title_{0}", position));
}

void GuildSettingsBox::Refresh()
{
    FollowGuild();
    const bool names = MyGuild::Right(&DataGuildPosionPower::changePositionName) > 0;
    for (int position = 0; const std::string& title : tempPosNameList) {
        ++position;
        const std::string shown = Util::FixedText(title); // those that a guild begins with have translations
        TitleRow(position)["LB_SetName"].Show(!names).Literal(shown);
        // A field being typed in is left alone, or a change in the guild would wipe the unfinished
        // title.
        if (const auto field = TitleRow(position)["FR_Input"].Show(names).Get<InputField>(); !field->Focused()) {
            field->SetText(shown);
        }
    }
    Ui("SP_UnionIcon").Picture(MyGuild::MedalIcon(MyGuild::Get()->medalID));
    RefreshApplyGradeUI();
}

void GuildSettingsBox::RefreshApplyGradeUI()
{
    Ui("SP_RequestGroup").Picture(GradeLook::Cup(std::max(tempMinApplyGrade, 1)));
    Ui("LB_RequestGroup").Text(GradeLook::Name(std::max(tempMinApplyGrade, 1)));
    Ui("SP_Yes").Show(tempAutoApprove > 0);
}

void GuildSettingsBox::OnSubmitPositionName(int position, const std::string& typed)
{
    constexpr int kWidest = 8;
    std::string& title = tempPosNameList.at(static_cast<size_t>(position - 1));
    // Compared with the shown text, so that submitting an untouched title keeps the stored one and
    // not its translation. If the new title is refused, the old one stays and the field is set
    // back to it.
    if (Text::Trim(typed) != Util::FixedText(title)) { // a comma separates them on the wire
        title = GuildLook::Checked(Text::Trim(typed), kWidest, ",").value_or(title);
    }
    TitleRow(position)["FR_Input"].Get<InputField>()->SetText(Util::FixedText(title));
}

// Both terms depend on the one right changeMinGrade. The lower bound is min(tempMinApplyGrade, 1):
// from 0 a step down asks for -1 and stays at 0, from 1 it asks for 0 and stays at 1. From 31 a
// step up stays at 31.
void GuildSettingsBox::SetTerms(int leastGrade, bool approves)
{
    constexpr int kTopGrade = 31;
    if (GuildLook::May(&DataGuildPosionPower::changeMinGrade)) {
        // A guild that takes everybody stays at 0 until its grade is raised.
        tempMinApplyGrade = std::clamp(leastGrade, std::min(tempMinApplyGrade, 1), kTopGrade);
        tempAutoApprove = approves;
        RefreshApplyGradeUI();
    }
}

void GuildSettingsBox::OnClickOpenChangeMedal()
{
    if (GuildLook::May(&DataGuildPosionPower::changeMedal)) {
        Of<GuildMedalBox>(*this).Show();
    }
}

void GuildSettingsBox::Dismiss()
{
    Hide();
    // Takes in what others have changed meanwhile, so that sending the whole GuildData doesn't
    // undo it. `settings` is a tuple of references into `changed`, so assigning to it writes the
    // three fields there.
    FollowGuild();
    PlayerGuild::GuildData changed = _known;
    auto settings = std::tie(changed.positionNameList, changed.minApplyGrade, changed.AutoApproveApply);
    if (const auto wanted = std::tie(tempPosNameList, tempMinApplyGrade, tempAutoApprove); settings != wanted) {
        settings = wanted;
        MyGuild::SendSettings(changed);
    }
}

void GuildMedalBox::Refresh()
{
    static constexpr int kNeeds = 20596;
    std::vector<const DataGuildMedal*> medals;
    for (const DataGuildMedal& medal : TableGuildMedal::Instance().Values()) {
        if (medal.can_use_times == 0) {
            medals.push_back(&medal);
        }
    }
    Kit::Fill(Ui("FR_SetCommonIcon"), medals, [this](View cell, const DataGuildMedal* medal) {
        const int id = static_cast<int>(medal->id);
        // Medals above the guild's level are blackened but can still be clicked; Choose then names
        // the level they need.
        cell["SP_Icon"].Picture(medal->icon).Tint(MyGuild::Level() >= medal->need_level ? Color() : Color { 0, 0, 0 });
        cell["LB_IconNeed"].Text(Kit::Words(kNeeds, medal->need_level));
        cell["SP_Used"].Show(id == MyGuild::Get()->medalID);
        cell.Click([this, id, level = medal->need_level] { Choose(id, level); });
    });
}

void GuildMedalBox::Choose(int medalId, int neededLevel)
{
    constexpr int kLocked = 20562;
    // Starts from the guild's own data, so unsent edits in GuildSettingsBox stay out. Picking the
    // medal in use returns before the level test and leaves the box open.
    PlayerGuild::GuildData changed = *MyGuild::Get();
    if (std::exchange(changed.medalID, medalId) == medalId) {
        return;
    }
    if (neededLevel > MyGuild::Level()) {
        Kit::Say(Kit::Words(kLocked, neededLevel));
        return;
    }
    Hide();
    MyGuild::SendSettings(changed);
}

// --- the card

void GuildShareBox::Initialize()
{
    GuildPopUp::Initialize();
    Ui("FR_Motto").Get<InputField>()->onSubmit.Add([this](const std::string& text) { OnChangeShareStr(text); });
    Ui("BT_World").Click([this] { OnClickShard(); });
}

void GuildShareBox::OnClickOpenShare()
{
    Show();
    GuildLook::ShowCrest(Ui());
    Ui("FR_Motto").Get<InputField>()->SetText(GuildMotto());
}

void GuildShareBox::OnChangeShareStr(const std::string& text)
{
    constexpr size_t kLongest = 20;
    // Counted in UTF-16 units, so a character beyond U+FFFF takes two. A longer text isn't stored,
    // and the field returns to the motto kept before.
    if (Text::Utf16Length(text) > kLongest) {
        Kit::Say(Kit::Words("公会名片上的字不能超过20个"));
    } else {
        Preferences::SetString(GuildMottoKey(), text);
    }
    Ui("FR_Motto").Get<InputField>()->SetText(GuildMotto());
}

void GuildShareBox::OnClickShard()
{
    constexpr int kInvitation = 3316223;
    // INT32_MAX lifts the width limit, as the motto may be the guild's notice, which
    // OnChangeShareStr hasn't measured.
    const auto motto = GuildLook::Checked(GuildMotto(), INT32_MAX, "&"); // it separates the fields of a card
    if (!motto) {
        return;
    }
    if (Text::Trim(*motto).empty()) {
        Kit::Say(Kit::Words("请输入你的俱乐部宣言"));
        return;
    }
    Send([&] {
        NetManager::RequestSendGuildCard(
            Util::GetGuildCardInfoStr(Kit::Words(kInvitation, *motto), *motto), ActionCallback(this, [this] {
                Kit::Say(Kit::Words("分享成功!"));
                Hide();
            }));
    });
}
