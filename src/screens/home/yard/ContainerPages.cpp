/*
 * Shows the level of a food or water container and raises it. The shared page works only with a
 * Level, a set of numbers and finished texts that the water and food parts build from the player's
 * container and its table row. It is built anew for each drawing and each tap, so nothing here can
 * go stale. A raise goes from OnUpClick through RequestLevel to the server, and its reply sets off
 * Celebrate; the new numbers come with the events that refresh the page.
 */
#include "screens/home/yard/ContainerPages.h"

#include "core/events/Home.h"
#include "core/events/Player.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Tween.h"
#include "net/ActionParam.h"
#include "net/requests/CollectionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "tables/collections/PetTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Pets.h"

#include <cmath>

bool ContainerPage::Level::CanRise() const
{
    // A next level of 0 means the top is reached. Growth and money that just match the need are
    // enough.
    return nextLevel > 0 && Util::AllPetGrowLevel() >= needGrowth && PlayerWallet::Instance().Money >= cost;
}

void ContainerPage::Refresh()
{
    constexpr int kGrowthNeeded = 530023, kGoldNeeded = 530024;
    const std::optional<Level> level = Current();
    // Without a level the contents are hidden, and the return keeps the lines below from reading
    // an empty optional.
    if (!Ui("FR_Contents").Show(level.has_value()).Shown()) {
        return;
    }
    const int grown = Util::AllPetGrowLevel();
    const bool rises = level->nextLevel > 0;
    Ui("FR_Level").Text(level->name);
    Ui("FR_Get/LB_Value").Text(level->gain);
    Ui("FR_Max/LB_Value").Text(level->most);
    Ui("FR_Get/LB_Next").Text(level->nextGain);
    Ui("FR_Max/LB_Next").Text(level->nextMost);
    // The two buttons exclude each other, so there is one to tap in every case, and the second
    // explains what is missing.
    Ui("BT_Upgrade").Show(level->CanRise()).Click([this] { OnUpClick(); });
    Ui("BT_Cant").Show(!level->CanRise()).Click([this] { OnCantClick(); });
    // One need is told at a time. With 40 of 50 growth only this line shows; at 50 the cost takes
    // its place, and at the top level both are gone.
    Ui("LB_GrowNeed")
        .Show(rises && grown < level->needGrowth)
        .Text(Kit::Words(kGrowthNeeded, grown, level->needGrowth));
    Ui("LB_GoldCost")
        .Show(rises && grown >= level->needGrowth)
        .Text(Kit::Words(kGoldNeeded, Util::PetMoneyConvert(level->cost)))
        .Tint(PlayerWallet::Instance().Money < level->cost ? "coral-shade" : "plum");
}

void ContainerPage::OnUpClick()
{
    constexpr int kHammer = 168; // a sound
    // Checked anew, since money or level may have changed after the button was drawn.
    if (const auto level = Current(); level && level->CanRise()) {
        Send([&] {
            AudioManager::Instance().play(kHammer);
            RequestLevel(Callback<>(this, [this] { Celebrate(); }));
        });
    }
}

void ContainerPage::Celebrate()
{
    Ui("SP_Picture").Get<TweenScale>()->Restart();
    ParticleManager::Instance().CreateUIParticleEffectByName(
        Ui("FR_Get").GetNode(), "particle_ui_obj_levelup", false, false, true);
}

void ContainerPage::OnCantClick()
{
    constexpr int kNotGrown = 530022;
    // Needs a level, as value() throws without one; the button gets its handler only in a Refresh
    // that found one.
    const Level level = Current().value();
    // The same order as in CanRise, so the player hears of the first need that fails, and gold is
    // what remains for the last branch.
    if (level.nextLevel <= 0) {
        Kit::Say(Kit::Words(TopText()));
    } else if (Util::AllPetGrowLevel() < level.needGrowth) {
        Kit::Say(Kit::Words(kNotGrown, level.needGrowth));
    } else {
        Util::MoneyEnough(level.cost);
    }
}

// --- water

void WaterContainerPage::OnShow()
{
    QoDataAnalyticsManager::Instance().OnEvent("UI_ClickWater");
    RefreshOn({ EID_WaterContainerUpdate, EID_PlayerBaseDataChanged });
}

std::optional<ContainerPage::Level> WaterContainerPage::Current() const
{
    const auto& pond = PlayerHome::Instance().waterContainer;
    // Without a pond, level 0 is looked up. If there is no row, no Level comes back and the page
    // hides its contents.
    const auto row = TablePetWater::Instance()[static_cast<uint32_t>(pond ? pond->level : 0)];
    if (!row) {
        return {};
    }
    // The two empty texts at the end are the gains of the next level, and stay empty when there is
    // none.
    Level level { row->nextLevel, row->upgradeCost, row->needGrowth, Kit::Words(530025, pond->level),
        Kit::Words(530026, row->goldSec), Kit::Words(530028, Util::PetMoneyConvert(row->goldMax)), "", "" };
    if (const auto next = TablePetWater::Instance()[static_cast<uint32_t>(row->nextLevel)]) {
        // The gain is told as a difference: from 12 to 15 a second it is 3.
        level.nextGain = Kit::Words(530027, next->goldSec - row->goldSec);
        level.nextMost = Kit::Words(530029, Util::PetMoneyConvert(next->goldMax - row->goldMax));
    }
    return level;
}

void WaterContainerPage::RequestLevel(Callback<> risen)
{
    // The result itself isn't read; that it came is enough to go on.
    NetManager::RequestWaterContainerLevel(ActionCallback(this, [risen](Ptr<ActionResult>) { risen(); }));
}

// --- food

void FoodContainerPage::OnShow()
{
    QoDataAnalyticsManager::Instance().OnEvent("UI_ClickFood");
    RefreshOn({ EID_FoodContainerUpdate, EID_PlayerBaseDataChanged });
}

std::optional<ContainerPage::Level> FoodContainerPage::OfPlayer()
{
    // Rates are rounded to tenths before they are subtracted, so the shown numbers add up. For
    // 1.24 and 1.36 these are 12 and 14, shown as 1.2 with a gain of 0.2; the plain difference of
    // 0.12 would be told as 0.1, though the next level then shows 1.4.
    const auto tenths = [](const DataPetFood& row) { return std::nearbyint(row.GetTrueGoldRate() * 10); };
    const auto& bowl = PlayerHome::Instance().foodContainer;
    const auto row = TablePetFood::Instance()[static_cast<uint32_t>(bowl ? bowl->level : 0)];
    if (!row) {
        return {};
    }
    Level level { row->nextLevel, row->upgradeCost, row->needGrowth, Kit::Words(530031, bowl->level),
        Kit::Words(530032, tenths(*row) / 10), Kit::Words(530034, row->GetTrueGoldTime()), "", "" };
    if (const auto next = TablePetFood::Instance()[static_cast<uint32_t>(row->nextLevel)]) {
        // Subtracted as whole tenths and divided only at the end.
        level.nextGain = Kit::Words(530033, (tenths(*next) - tenths(*row)) / 10);
        level.nextMost = Kit::Words(530035, next->GetTrueGoldTime() - row->GetTrueGoldTime());
    }
    return level;
}

void FoodContainerPage::RequestLevel(Callback<> risen)
{
    NetManager::RequestFoodContainerLevel(ActionCallback(this, [risen](Ptr<ActionResult>) { risen(); }));
}
