/*
 * Fills the page with the total growth and coins per minute, then one row per earning animal, the
 * best earner first. The header sums the animals of `UI_Main::Pets()`, while `Speeds` builds the
 * rows from the player's income entries, so the two come from different lists. Rates stay per
 * second in the data and become a minute's worth only in `PerMinute`.
 */
#include "screens/home/yard/EarningsPage.h"

#include "core/player/PlayerHome.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "screens/home/UI_Main.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/Items.h"

namespace {

std::string PerMinute(double perSecond)
{
    constexpr int kText = 530144;
    return "+" + Kit::Words(kText, Util::PetMoneyConvert(Util::CoinsOfAMinute(perSecond)));
}

struct PetSpeed {
    int typeId = 0;
    double persecGold = 0;
};

/// Who earns most comes first.
bool SortPetSpeed(const PetSpeed& a, const PetSpeed& b)
{
    // Equal earners go by id without the grown form's offset, so a grown animal ranks where its
    // young form would.
    return a.persecGold != b.persecGold ? a.persecGold > b.persecGold : a.typeId % kHeroOffset < b.typeId % kHeroOffset;
}

/// The grown form of an animal stands for both.
std::vector<PetSpeed> Speeds()
{
    std::vector<PetSpeed> speeds;
    const auto& incomes = PlayerHome::Instance().actorHangupMoneyDic;
    for (const auto& [typeId, pieces] : incomes) {
        // An entry is passed over when its id plus `kHeroOffset` has one too: with both 5 and 5 +
        // `kHeroOffset` present, only the latter gets a row.
        if (!incomes.Contains(typeId + kHeroOffset)) {
            speeds.push_back({ typeId, Util::GetAnimalHangUpMoneyPerSec(typeId) });
        }
    }
    std::ranges::stable_sort(speeds, SortPetSpeed);
    return speeds;
}

}

void EarningsPage::ShowPetMoneyMakeUI()
{
    constexpr int kGrowth = 530143;
    double all = 0;
    for (const UIMainActorInfo& pet : UI_Main::Pets()) {
        all += Util::GetAnimalHangUpMoneyPerSec(pet.typeId);
    }
    Ui("FR_Level/LB_Value").Text(Kit::Words(kGrowth, Util::AllPetGrowLevel()));
    Ui("FR_Gold/LB_Value").Text(PerMinute(all));
    Kit::Fill(Ui("Earners"), Speeds(), [](View row, const PetSpeed& speed) {
        if (const auto kind = TableAnimals::Instance()[static_cast<uint32_t>(speed.typeId)]) {
            row["FR_AnimalPanel/SP_Animal"].Picture(kind->goodsIcon);
            row["LB_Name"].Text(Kit::Words(kind->name_id));
        }
        row["LB_SpeedUp"].Show(Util::IsSpeedingUp(speed.typeId));
        row["LB_Value"].Text(PerMinute(speed.persecGold));
        // An animal the player's units don't hold is written with growth 0.
        const Ptr<NewActorData> animal = PlayerUnits::Instance()._newActorDic.Get(speed.typeId);
        row["FR_Grow/LB_GrowLevel"].Number(animal ? animal->growStep : 0);
    });
}
