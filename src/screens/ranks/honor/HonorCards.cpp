/*
 * Draws one card for each honour list with its leader, his feat and his days on top, and opens the
 * list when a card is clicked. Everything comes from firstRankPlayerInfoDic, where a value below 1
 * means that nobody leads. The cards hold no state of their own, so a Refresh redraws them all
 * from the manager.
 */
#include "screens/ranks/honor/HonorPages.h"

#include "engine/layout/Layout.h"
#include "features/ranks/RankAwardManager.h"
#include "screens/ranks/honor/HonorText.h"
#include "screens/ranks/honor/UI_HonorRank.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"

namespace {

constexpr int kNobodyLeads = 3318904; // language text

FirstRankPlayerInfo LeaderOf(const HonorKind& kind)
{
    return RankAwardManager::Instance().firstRankPlayerInfoDic.Get(kind.AwardKey());
}

std::string FeatOf(const HonorKind& kind, int value)
{
    constexpr int kPassedStage = 3309001, kReachedFloor = 3309003, kPower = 3301308; // language texts
    switch (kind.award) {
    case HonorRankType::rank:
        return HonorText::GradeAndStars(value);
    case HonorRankType::stage:
        return Kit::Words(kPassedStage, HonorText::StageName(value));
    case HonorRankType::tower:
        return Kit::Words(kReachedFloor, value);
    case HonorRankType::super_stage:
        return ToText(value);
    default:
        return Kit::Words(kPower, value);
    }
}

// The guild list already has the guild's name on its first line, so its owner goes here. A player
// without a guild gets an empty line.
std::string SecondLineOf(const HonorKind& kind, const FirstRankPlayerInfo& first)
{
    constexpr int kOfGuild = 3309004, kOwnedBy = 3309005; // language texts
    if (kind.award == HonorRankType::guild_power) {
        return Kit::Words(kOwnedBy, first.name);
    }
    const bool told = kind.award == HonorRankType::bestAnimal_power && !first.guildName.empty();
    return told ? Kit::Words(kOfGuild, first.guildName) : "";
}

}

void HonorCards::Initialize()
{
    // The loop variable is a reference, so each handler keeps hold of the element in kHonorKinds.
    // A copy would be gone by the time of the click.
    for (const HonorKind& kind : kHonorKinds) {
        Ui(kind.node).Click([this, &kind] { OnClickCard(kind); });
    }
}

void HonorCards::OnClickCard(const HonorKind& kind)
{
    // Only an entry that is held and has a value below 1 brings the message. With no entry at all
    // the list is opened, which also asks the server for it.
    const auto first = RankAwardManager::Instance().firstRankPlayerInfoDic.Find(kind.AwardKey());
    first && first->value < 1 ? Kit::Say(Kit::Words(kNobodyLeads)) : Owner<UI_HonorRank>().OnClickOtherRank(kind);
}

void HonorCards::InitFirstPlayerInfo()
{
    for (const HonorKind& kind : kHonorKinds) {
        FirstPlayerInfo(kind);
    }
    // Cards may have been hidden or shown in the loop, so the grid is laid out once they are all
    // settled.
    Ui("Grid").Get<Layout>()->Reposition();
}

/// The cards of the powers stay when nobody leads; the others go.
void HonorCards::FirstPlayerInfo(const HonorKind& kind)
{
    constexpr float kFigureScale = 100;
    const FirstRankPlayerInfo first = LeaderOf(kind);
    const bool led = first.value >= 1;
    const View card = Ui(kind.node).Show(led || kind.IsPower());
    if (!card.Shown()) {
        return;
    }
    const std::string& name = kind.award == HonorRankType::guild_power ? first.guildName : first.name;
    card["Lb_Name"].Literal(led ? name : Kit::Words(kNobodyLeads));
    card["Sp_red"].Show(RankAwardManager::Instance().IsShowRed(kind.AwardKey()));
    card["LB_ChampionNum"].Show(led && first.topDays > 1).Text(HonorText::DaysOnTop(first.topDays));
    card["Lb_RankDetail"].Show(led).Text(FeatOf(kind, first.value));
    if (kind.IsPower()) {
        // A power card without a leader stays visible, so its head is drawn for id 0.
        Kit::ShowHead(card["Head"], { .id = led ? first.userId : 0 });
        card["Head"].Click([this, &kind] { OnClickCard(kind); });
    } else {
        Util::SetPlayerSkelda(card["SP_RoleIcon"].GetNode(), first.leadId, 0, 0, kFigureScale, kFigureScale);
        card["Lb_Guild"].Literal(SecondLineOf(kind, first));
    }
}
