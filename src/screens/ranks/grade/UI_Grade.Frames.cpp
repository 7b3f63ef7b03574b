/*
 * Fills the three pop-ups of the grade screen: today's award, the raising of a right, and the
 * encouragements. Each is written anew when it opens, and its button leads to a request under one
 * shared action number, with the GradeRules function passed along. Whatever costs grade coins is
 * checked here before it is sent. None of the senders redraws; that is left to the events the
 * screen listens to.
 */
#include "screens/ranks/grade/UI_Grade.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerWallet.h"
#include "features/ranks/GradeAwards.h"
#include "features/ranks/GradeRules.h"
#include "net/FunctionalSetter.h"
#include "net/requests/Request.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kGradeAction = 3453;

/// Says so when he hasn't.
bool HasGradeCoins(const Ints& cost)
{
    const bool enough = PlayerWallet::Instance().GradeCoins >= cost.at(1);
    if (!enough) {
        Kit::Say(Kit::Words("资源不足"));
    }
    return enough;
}

}

/// Below the top it shows today's award beside what the next level would bring.
void UI_Grade::DisplayAward()
{
    const TableGradeLevel& levels = TableGradeLevel::Instance();
    const int level = std::min(PlayerLevel::Instance().GradeLevel, levels.MaxLevel());
    const auto own = levels[static_cast<uint32_t>(level)], next = levels[static_cast<uint32_t>(level + 1)];
    // The screen also calls this on opening, so the pop-up comes by itself as long as today's
    // award is untaken and the level has a row.
    if (GradeAwards::IsDailyAwardTaken() || !own) {
        return;
    }
    const View frame = Ui("FR_GoldenTips");
    Kit::Pop(frame);
    Kit::ShowItem(frame["FR_ItemPrefab"], own->Gold.at(0), own->Gold.at(1));
    frame["SP_Grade"].Picture(own->Picture);
    // The item and the badge above are the player's own; the amount and label below come from the
    // next level, or from his own row when there is no next.
    const DataGradeLevel& told = next ? *next : *own;
    frame["LB_NextTitle"].Show(bool(next));
    frame["LB_Golden"].Text(Util::PetMoneyConvert(told.Gold.at(1)));
    frame["FR_Next/LB_Grade"].Text(Kit::Words(told.GradeLabel));
    frame["LB_Right"].Show(bool(next)).Text(Util::WordsOf(told.BigRightDes));
}

void UI_Grade::GetAward()
{
    Send([] { Request(kGradeAction, FunctionalSetter(GradeRules::GetAward)); });
}

void UI_Grade::DisplayUpgradePanel(int id)
{
    constexpr int kNothingYet = 3317316; // language text
    const DataGradeRight& right = *TableGradeRight::Instance()[static_cast<uint32_t>(id)];
    if (!HasGradeCoins(right.Cost)) {
        return;
    }
    const int step = PlayerLevel::Instance().GradeRightLevels.Get(id);
    const View frame = Ui("FR_UpTips");
    Kit::Pop(frame);
    frame["FR_Cost/LB_Num"].Text(Format("{0}/{1}", PlayerWallet::Instance().GradeCoins, right.Cost[1]));
    frame["SP_Funcition"].Picture(right.RightIcon);
    frame["LB_Function"].Text(Util::WordsOf(right.RightName));
    frame["LB_FunctionNowLevel"].Text(Kit::Words("{0}级", step));
    frame["LB_FunctionNextLevel"].Text(Kit::Words("{0}级", step + 1));
    // Steps count from 1, so at step 0 there is no effect to describe and a fixed text takes its
    // place, while the line below describes step 1.
    frame["LB_Now/LB_Des"].Text(step > 0 ? Describe(right, step) : Kit::Words(kNothingYet));
    frame["LB_Next/LB_Des"].Text(Describe(right, step + 1));
    frame["BT_Up"].Click([this, frame, id] {
        // The pop-up has to be hidden here, because OnSyncGradeInfo hides the other two but not
        // this one.
        frame.Hide();
        Upgrade(id);
    });
}

void UI_Grade::Upgrade(int id)
{
    // Checked a second time, as the coins may have changed while the pop-up was open.
    if (HasGradeCoins(TableGradeRight::Instance()[static_cast<uint32_t>(id)]->Cost)) {
        Send([=] { Request(kGradeAction, FunctionalSetter(GradeRules::Upgrade, id)); });
    }
}

void UI_Grade::DisplayEncourageTip()
{
    const View frame = Ui("FR_EncouageTips");
    Kit::Pop(frame);
    Kit::Countdown(frame["LB_TimeNum"], Util::GameDay().AddDays(1), {},
        [](int seconds) { return Format("{0}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60); });
    const auto all = TableGradeEncourage::Instance().Values();
    Kit::Fill(frame["Grid"], std::vector(all.begin(), all.end()), [this](View row, const DataGradeEncourage& each) {
        const auto id = static_cast<int>(each.ID);
        const bool bought = PlayerLevel::Instance().GradeEncourages.contains(id);
        // The first entry of Encourage is the id of the attribute that gives the row its icon and
        // texts; without such an attribute these are left untouched.
        if (const auto attribute = TableAttribute::Instance()[static_cast<uint32_t>(ToInt(each.Encourage.at(0)))]) {
            row["Sprite"].Picture(attribute->attrIcon);
            row["LB_Title"].Text(Util::WordsOf(attribute->name));
            row["LB_Des"].Text(Util::WordsOf(attribute->attrDes));
        }
        row["LB_Num"].Number(each.Cost.at(1));
        row["BT_Award"].Show(!bought).Click([this, id] { GetBigRight(id); });
        row["LB_Encouaged"].Show(bought);
    });
}

void UI_Grade::GetBigRight(int id)
{
    if (HasGradeCoins(TableGradeEncourage::Instance()[static_cast<uint32_t>(id)]->Cost)) {
        Send([=] { Request(kGradeAction, FunctionalSetter(GradeRules::GetBigRight, id)); });
    }
}
