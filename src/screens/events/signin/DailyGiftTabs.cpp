/*
 * Shows two kinds of daily gift and requests them on a click. The stamina tab draws each meal from
 * its state in HubAwards, on ticks as well as refreshes, so a meal can change its look as time
 * passes. The chest tab has just two looks, taken or not.
 */
#include "screens/events/signin/DailyGiftTabs.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerShops.h"
#include "features/events/HubAwards.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/ShopRequests.h"
#include "settings/EventSettings.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

using HubAwards::MealState;

constexpr std::string_view kMealFrames[] = { "FR_Fiirst", "FR_Second", "FR_Third" };

// Guards the indexing in ShowMeal, which reads two hours and an award count for the meal. A meal
// that fails this has its frame hidden and is not drawn.
bool IsMealKnown(size_t meal)
{
    const IntLists& hours = GameDefines::vitGiftEventOpenTimeArr;
    return meal < hours.size() && hours[meal].size() >= 2 && meal < GameDefines::vitGiftEventAwardCountArr.size();
}

void ShowMeal(const View& frame, size_t meal)
{
    constexpr int kFirstMealsRight = 3; // of the player's grade
    const MealState state = HubAwards::StateOfMeal(meal);
    const Ints& hours = GameDefines::vitGiftEventOpenTimeArr[meal];
    // Each meal has its own grade parameter: meal 0 reads 3 and meal 2 reads 5. The bonus is added
    // to the meal's base award in the label.
    const int bonus = ToInt(PlayerLevel::Instance().GetGradeParamByType(kFirstMealsRight + static_cast<int>(meal)));
    frame["LB_Hours"].Text(Format("{0}:00 - {1}:00", hours[0], hours[1]));
    frame["SP_Tili/Label"].Text(Format("x{0}", GameDefines::vitGiftEventAwardCountArr[meal] + bonus));
    // A served meal and a late one both show their own dish, so meal 0 gets "meal-1" in either
    // state.
    frame["SP_Dish"].Picture(state == MealState::Taken ? "meal-eaten"
            : state == MealState::NotYet               ? "meal-covered"
                                                       : Format("meal-{0}", meal + 1));
    frame["FR_Get"].Show(state == MealState::Taken);
    frame["FR_Notime"].Show(state == MealState::NotYet);
    frame["FR_CanGet"].Show(state == MealState::Served);
    frame["FR_Retroactive"].Show(state == MealState::Late)["LB_Price"].Number(GameDefines::vitGiftFee);
    frame["FR_RedNotice"].Show(HubAwards::IsMealWaiting(state));
}

}

void StaminaGiftTab::Initialize()
{
    for (size_t meal = 0; meal < std::size(kMealFrames); ++meal) {
        Ui(kMealFrames[meal]).Click([this, meal] { Take(meal); });
    }
}

void StaminaGiftTab::RefreshEveryDayVit()
{
    for (size_t meal = 0; meal < std::size(kMealFrames); ++meal) {
        if (const View frame = Ui(kMealFrames[meal]).Show(IsMealKnown(meal)); frame.Shown()) {
            ShowMeal(frame, meal);
        }
    }
}

void StaminaGiftTab::Take(size_t meal)
{
    constexpr int kLateCostsFee = 3306501;
    // Holds its values by copy, because for a late meal it runs from the dialog's answer, after
    // Take has returned.
    const auto ask = [this, meal] { Send([meal] { NetManager::RequsetGetVitGift(static_cast<int>(meal)); }); };
    // A served meal is requested at once and a late one after a question about the fee. In the
    // other states a click does nothing.
    if (const MealState state = HubAwards::StateOfMeal(meal); state == MealState::Served) {
        ask();
    } else if (state == MealState::Late) {
        const auto pay = [ask] {
            // Checked on the answer and not before the question, since the diamonds may change
            // while the dialog is open.
            if (Kit::CanPay({ Kit::kDiamonds, GameDefines::vitGiftFee })) {
                ask();
            }
        };
        Kit::Ask(Kit::Words(kLateCostsFee, GameDefines::vitGiftFee), { this, pay });
    }
}

void LegendChestTab::Initialize()
{
    Ui("BT_Get").Click([this] { Send([] { NetManager::RequestChuanQiBaoXiangAward(); }); });
}

void LegendChestTab::RefreshChuanQiBaoXiang()
{
    const bool taken = PlayerShops::Instance().ChuanQiBaoXiangState > 0;
    Ui("BT_Get").Show(!taken);
    Ui("BT_Finish").Show(taken);
    Ui("SP_Rays").Show(!taken);
    Ui("SP_Chest").Picture(taken ? "legend-chest-open" : "legend-chest");
}
