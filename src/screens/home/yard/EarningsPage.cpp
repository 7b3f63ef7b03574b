#include "screens/home/yard/EarningsPage.h"

#include "base/Numbers.h"
#include "core/player/PetRecords.h"
#include "core/player/UnitData.h"
#include "screens/home/UI_Main.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/Items.h"

namespace {

std::string PerMinute(double perSecond)
{
    constexpr int kText = 530144, kSecondsAMinute = 60;
    const int64_t coins = ToInt<int64_t>(perSecond * kSecondsAMinute);
    return "+" + Kit::Words(kText, Util::PetMoneyConvert(coins));
}

bool RunsNow(const HuangUpMoneyInfo& piece, DateTime now)
{
    return piece.duration > 0 && piece.startTime < now && now < piece.startTime.AddSeconds(piece.duration);
}

struct PetSpeed {
    int typeId = 0;
    bool isSpeeding = false;
    double persecGold = 0;
    int growthLevel = 0;
};

PetSpeed SpeedOf(int typeId, const std::vector<Ptr<HuangUpMoneyInfo>>& pieces)
{
    constexpr double kHour = 3600;
    const DateTime now = Util::GetCurrentDateTime();
    PetSpeed speed { .typeId = typeId };
    bool hasBase = false;
    for (size_t i = pieces.size(); i-- > 0;) {
        const HuangUpMoneyInfo& piece = *pieces[i];
        if (piece.duration == 0) {
            speed.persecGold += std::exchange(hasBase, true) ? 0 : piece.moneyGain / kHour;
        } else if (RunsNow(piece, now)) {
            const Ptr<HuangUpMoneyInfo> base = Util::GetHangUpSpeedUpNearestInfo(pieces, static_cast<int>(i));
            speed.persecGold += base ? static_cast<double>(piece.rate) * base->moneyGain / kHour : 0;
            speed.isSpeeding = true;
        }
    }
    const Ptr<NewActorData> animal = PlayerData::Instance()._newActorDic.Get(typeId);
    speed.growthLevel = animal ? animal->growStep : 0;
    return speed;
}

/// Who earns most comes first.
bool SortPetSpeed(const PetSpeed& a, const PetSpeed& b)
{
    return a.persecGold != b.persecGold ? a.persecGold > b.persecGold : a.typeId % kHeroOffset < b.typeId % kHeroOffset;
}

/// The two forms of an animal count as one place.
std::vector<PetSpeed> Speeds()
{
    std::vector<PetSpeed> speeds;
    const auto& incomes = PlayerData::Instance().actorHangupMoneyDic;
    for (const auto& [typeId, pieces] : incomes) {
        if (!incomes.Contains(typeId + kHeroOffset)) {
            speeds.push_back(SpeedOf(typeId, pieces));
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
        all += static_cast<double>(Util::GetAnimalHangUpMoneyPerSec(pet.typeId));
    }
    Ui("FR_Level/LB_Value").Text(Kit::Words(kGrowth, Util::AllPetGrowLevel()));
    Ui("FR_Gold/LB_Value").Text(PerMinute(all));
    Kit::Fill(Ui("Earners"), Speeds(), [](View row, const PetSpeed& speed) {
        if (const auto animal = TableAnimals::Instance()[static_cast<uint32_t>(speed.typeId)]) {
            row["FR_AnimalPanel/SP_Animal"].Picture(animal->goodsIcon);
            row["LB_Name"].Text(Kit::Words(animal->name_id));
        }
        row["LB_SpeedUp"].Show(speed.isSpeeding);
        row["LB_Value"].Text(PerMinute(speed.persecGold));
        row["FR_Grow/LB_GrowLevel"].Number(speed.growthLevel);
    });
}
