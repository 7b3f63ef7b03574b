/*
 * Shows how far one animal has grown, what it earns and its missions, and sends the requests to
 * take a reward or to grow. `Open` stores the id; `Refresh` looks everything else up by it and
 * hands the rows to `ShowEarnings` and `ShowMissions`. The click handlers are set anew each time,
 * and both kinds of request leave through `Ask`.
 */
#include "screens/home/yard/PetDetailPage.h"

#include "core/player/UnitData.h"
#include "net/requests/MissionRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tables/missions/MissionParam.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/LogManager.h"
#include "util/goods/Costs.h"
#include "util/room/FormationRules.h"
#include "util/room/Gems.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kTakeGrowthReward = 1, kGrow = 2; // what a request wants
constexpr int kMissionsOfAStage = 3;

}

void PetDetailPage::Open(int typeId)
{
    _typeId = typeId;
    Show();
    Refresh();
}

void PetDetailPage::Refresh()
{
    Ui("BT_Detail").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::petdetail); });
    const Ptr<NewActorData> animal = Util::GetActorData(_typeId);
    const auto kind = TableAnimals::Instance()[static_cast<uint32_t>(_typeId)];
    if (!animal || !kind) {
        return;
    }
    // A step of 0 reads the row of step 1, so an animal that hasn't grown yet has something to
    // show.
    const auto growth = TableActorGrowth::Instance().GetActorGrowthByActorId(_typeId, std::max(animal->growStep, 1));
    // A row without a reward counts as missing, since the reward is displayed further down. The
    // page then keeps what it showed before.
    if (!growth || growth->reward.empty()) {
        LogManager::LogError("该动物在动物成长表中找不到");
        return;
    }
    Ui("SP_Pet").Picture(kind->goodsIcon);
    Ui("LB_PetName").Text(Kit::Words(kind->name_id));
    ShowEarnings(*growth);
    ShowMissions(*animal, *growth);
}

/// Bonuses shorten a step; what it brings stays the same, else they would be told twice.
void PetDetailPage::ShowEarnings(const DataActorGrowth& growth)
{
    constexpr int kGain = 530016, kNextGain = 530017, kStep = 530018, kSeconds = 20467;
    const auto next = TableActorGrowth::Instance().GetActorGrowthByActorId(_typeId, growth.nextLevel);
    Ui("LB_GrowLevel").Number(growth.growLevel);
    Ui("LB_Stage").Text(Kit::Words("成长阶段:{0}", Util::GetGrowTypeByGrowLevel(growth.growLevel)));
    Ui("LB_Coin").Text(Kit::Words(kGain, Util::PetMoneyConvert(growth.goldGain)));
    // Without a row for the next level the line is cleared, so no text of another animal stays
    // behind.
    Ui("LB_Next").Text(next ? Kit::Words(kNextGain, Util::PetMoneyConvert(next->goldGain)) : "");
    Ui("LB_Time").Text(Kit::Words(kStep, Kit::Words(kSeconds, Format("{0:0.#}", growth.GetTrueStepLength()))));
}

void PetDetailPage::ShowMissions(const NewActorData& animal, const DataActorGrowth& growth)
{
    constexpr int kRewardsFirst = 530019, kMissionsFirst = 530020;
    auto missions = animal.actorMissionList;
    // Missions without a table row go first, because the loop below dereferences that row. The
    // list is a copy, so the animal keeps its own.
    std::erase_if(missions, [](const auto& mission) { return !mission->DataActorGrowthMission(); });
    int reached = 0, taken = 0;
    Kit::Fill(Ui("Missions"), missions, [&](View row, const Ptr<NewActorMissionInfo>& mission) {
        const DataActorGrowthMission& data = *mission->DataActorGrowthMission();
        const int target = MissionParam::Count(data.paramList);
        // `reached` counts finished missions whether claimed or not, `taken` only the claimed
        // ones. The buttons below depend on the difference.
        reached += mission->step >= target;
        taken += mission->isGetAward;
        row["LB_Name"].Text(Util::WordsOf(data.missionName));
        row["LB_Des"].Text(Util::WordsOf(data.missionDes));
        Kit::ShowProgress(row["LB_Progress"], mission->step, target);
        // Progress past the target is capped in the text: step 12 of 10 reads as 10 of 10.
        row["LB_Progress"].Text(
            Util::PetMoneyConvert(std::min(mission->step, target)) + "/" + Util::PetMoneyConvert(target));
        Kit::ShowItems(row["FR_Reward"], { data.reward });
        const Kit::Claim state = Kit::ClaimOf(mission->step >= target, mission->isGetAward);
        // Both handlers copy what they need, as they run after this loop's references are gone.
        const Callback<> claim = [this, id = mission->missionId] { Ask(kTakeGrowthReward, id); };
        const Callback<> go = [this, place = data.skipTo] {
            Hide(); // the place may be the yard
            Util::SkilCommonFunction(place, -1, -1, {});
        };
        Kit::ShowClaim(row["Claim"], state, claim, go);
        // The whole row acts like its button: it claims when ready, leads to the place when not
        // yet done, and otherwise does nothing.
        row.Click(state == Kit::Claim::Ready ? claim : state == Kit::Claim::NotYet ? go : Callback<>());
    });
    // A negative `nextLevel` marks the last step. Being grown up also takes three claimed rewards:
    // at the last step with two taken, the right side still shows, but with neither button.
    const bool grows = growth.nextLevel >= 0, grownUp = !grows && taken >= kMissionsOfAStage;
    Ui("FR_Right").Show(!grownUp);
    Ui("FR_RightMax").Show(grownUp);
    Kit::ShowItems(Ui("SP_Display").Show(grows), { growth.reward });
    Ui("BT_Cant").Show(grows && reached < kMissionsOfAStage).Click([] { Kit::Say(Kit::Words(kMissionsFirst)); });
    // With three reached and two taken, a click only says that rewards come first; with three and
    // three it asks to grow.
    Ui("BT_Upgrade").Show(grows && reached >= kMissionsOfAStage).Click([this, rewardWaits = taken < reached] {
        rewardWaits ? Kit::Say(Kit::Words(kRewardsFirst)) : Ask(kGrow, 0);
    });
}

void PetDetailPage::Ask(int type, int missionId)
{
    Send([&] { NetManager::RequestActorMissionAwardOrGrowth(type, _typeId, missionId); });
}
