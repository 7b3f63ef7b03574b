/*
 * Fills the daily challenge screen and sends off its battles and sweeps. Much of it turns on the
 * number from PaidSweeps: below 0 it counts the free sweeps left, from 0 up the sweeps already
 * paid for. Choosing a tab sets _type, then RefreshListUI fills the rows of that type and
 * ShowAction picks the button for each. A battle leaves its tab and row in DailyChallengeManager,
 * and OnPanelOpen and SelectIndexChanged take them out again. Sweep only sends; the screen listens
 * for EID_DailyChallengeUpdate to be drawn anew.
 */
#include "screens/modes/daily/UI_DailyChallenge.h"

#include "core/events/Modes.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "features/events/SpringFestivalManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/ModeScreen.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/shops/VipTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Vip.h"

namespace {

// Sent to the server as the kind of sweep, so the values 1, 2 and 3 must stay. kAllSweeps goes
// with stage 0, the other two with the id of a stage.
enum Sweeping { kFreeSweep = 1, kPaidSweep, kAllSweeps };
// Ids of language texts that run on from the first, up to 3303010 for kAskToPay. One put in
// between would shift all that follow.
enum DailyText {
    kFreeLeft = 3303000,
    kOpensAtLevel,
    kLevel,
    kPower,
    kNoMoreToday,
    kNeedsPower,
    kNeedsStageBefore,
    kNeedsVip,
    kAllSwept,
    kNothingWon,
    kAskToPay
};

DailyChallengeManager& Daily() { return DailyChallengeManager::Instance(); }
// How many sweeps this player's VIP level lets him pay for. HighestLimit is the most that the VIP
// table grants, so between the two a higher VIP level would still help him.
int PaidLimit() { return Util::GetVipPowerValueInt(static_cast<int>(Util::VipPowerType::Power14_DailyChallenge)); }
int HighestLimit() { return TableVIPNew::Instance().GetMaxDailyChallengCount(); }
int LevelOf(int type) { return TableStageDailyChallenge::Instance().GetMinLevelByType(type); }
std::string NeedsVip() { return Kit::Words(kNeedsVip, TableVIPNew::Instance().GetMoreDailyChallengLevel(PaidLimit())); }

Kit::Price NextSweep(int type)
{
    // The number already paid for picks the cost, counted from 0: after two paid sweeps it asks
    // for cost 2, that of the third. It would be negative while free sweeps are left, so
    // ShowAction asks for it from 0 up only.
    return { Kit::kDiamonds, TableTypeDailyChallenge::Instance().GetCostCount(type, Daily().PaidSweeps(type)) };
}

/// Free sweeps, or diamonds enough for the last one that he may pay for.
bool OneKeyWaits(int type)
{
    const int paid = Daily().PaidSweeps(type), left = PaidLimit() - paid;
    return Daily().IsHavePassStage(type)
        && (paid < 0
            || (left > 0
                && Kit::Owned(Kit::kDiamonds) >= TableTypeDailyChallenge::Instance().GetCostCount(type, left - 1)));
}

IntLists WithFestival(IntLists awards)
{
    // The festival's parameter is what it adds: 0 leaves the awards alone, 0.5 turns 10 into 15.
    // The lists come in by value, so the table's own awards keep their counts.
    const float factor = SpringFestivalManager::Instance().GetSpringPlayParam(SpringFestivalPlay::DailyChange) + 1;
    for (Ints& award : awards) {
        award.at(1) = ToInt(factor * static_cast<float>(award.at(1)));
    }
    return awards;
}

/// Of those that do something.
void PaintButtons(View row, const char* picture)
{
    // The three buttons for which ShowAction returns true. All are painted, though a row shows one
    // button at a time.
    for (const char* button : { "BT_5_Battle", "BT_6_SwapFree", "BT_7_SwapDiamond" }) {
        row[button].Picture(picture);
    }
}

}

void UI_DailyChallenge::Initialize()
{
    ModeScreen::Bind(*this, Ui("BT_Close"), Ui("LB_TitleIcon"), EIntroDes::DailyChallenge);
    Ui("BT_OnceSwap").Click([this] { OnOneKeySweepClick(); });
    for (const DataTypeDailyChallenge& row : TableTypeDailyChallenge::Instance().Values()) {
        const auto type = static_cast<int>(row.stageType);
        // The second function is asked first and can refuse the tab. Both keep the type, which
        // need not equal the tab's place in the row of tabs.
        Tabs::On(Ui("Stages"))
            .Add(
                Ui("FR_LeftButton")[ToText(type)], [this, type] { SelectIndexChanged(type); },
                [type] { return SelectIndexChanging(type); });
    }
}

bool UI_DailyChallenge::SelectIndexChanging(int type)
{
    const bool open = PlayerLevel::Instance().Level >= LevelOf(type);
    if (!open) {
        Kit::Say(Kit::Words(kOpensAtLevel, LevelOf(type)));
    }
    return open;
}

void UI_DailyChallenge::SelectIndexChanged(int type)
{
    // Must come first, for RefreshListUI reads it.
    _type = type;
    // Taking the fought row out leaves -1, so the list returns to that row once. After that a
    // change of tab scrolls to the last row with something to do.
    const int last = RefreshListUI(), fought = std::exchange(Daily().battleTableIndex, -1);
    Kit::ScrollTo(Ui("Stages"), fought < 0 ? last : fought);
}

void UI_DailyChallenge::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kLesson = 7100;
    ModeScreen::Visit(kLesson);
    RefreshOn({ EID_DailyChallengeUpdate });
    // This is the place of a tab, as Selected gave it before the battle, not a type. Without a
    // battle it is -1 and the first tab opens.
    Tabs::On(Ui("Stages")).Select(std::max(0, std::exchange(Daily().battleTableSelect, -1)));
    RefreshGradeIcon(Ui(), ResID());
    Screen::OnPanelOpen(param);
}

void UI_DailyChallenge::Refresh()
{
    RefreshTypeUI();
    RefreshListUI();
}

void UI_DailyChallenge::RefreshTypeUI()
{
    for (const DataTypeDailyChallenge& row : TableTypeDailyChallenge::Instance().Values()) {
        const auto type = static_cast<int>(row.stageType);
        const View tab = Ui("FR_LeftButton")[ToText(type)];
        tab["Label"].Text(Kit::Words(row.stageName));
        tab["SP_Selected/Label"].Text(Kit::Words(row.stageName));
        // With PaidSweeps at -2 the tab tells of 2 free sweeps; at 1 the negated number would be
        // -1, so it is held at 0.
        tab["LB_String"].Text(PlayerLevel::Instance().Level < LevelOf(type)
                ? Kit::Words(kOpensAtLevel, LevelOf(type))
                : Kit::Words(kFreeLeft, std::max(0, -Daily().PaidSweeps(type))));
        tab.Dot(Daily().HasSomethingFree(type));
    }
}

int UI_DailyChallenge::RefreshListUI()
{
    const int paid = Daily().PaidSweeps(_type);
    // Grey comes only when no VIP level could give more. A player at his own limit keeps the
    // normal picture, and a click tells him which VIP level he needs.
    Ui("BT_OnceSwap").Picture(paid < HighestLimit() ? "ui-btn" : "ui-btn-grey").Dot(OneKeyWaits(_type));
    int last = 0;
    View hardest;
    Kit::Fill(Ui("Stages"), Daily().dailyItemDic.Get(_type), [&](View row, const DailyChallengeItem& item, int index) {
        const auto& stage = *TableStageDailyChallenge::Instance()[static_cast<uint32_t>(item.stageId)];
        row["LB_DifficultyName"].Text(Kit::Words(stage.titleName));
        row["SP_Passed"].Show(item.isPass);
        row["SP_DifficultyBg"].Picture(stage.bgName);
        Kit::ShowItems(row["Grid"], WithFestival(stage.award));
        PaintButtons(row, "ui-btn-teal");
        // Each row that can act replaces the one before, so after the fill the last of them is
        // left. It alone gets the other picture, and its index is where the list scrolls; with
        // none, that is 0.
        if (ShowAction(row["FR_Button"], stage)) {
            last = index;
            hardest = row;
        }
    });
    if (hardest) {
        PaintButtons(hardest, "ui-btn");
    }
    return last;
}

bool UI_DailyChallenge::ShowAction(View buttons, const DataStageDailyChallenge& stage)
{
    // A row may have shown another button before, and the branches below only ever show one.
    UIHelp::SetAllChildActive(buttons.GetNode(), false);
    const auto refusing = [&](std::string_view name, std::string why) {
        return buttons[name].Show().Click([why = std::move(why)] { Kit::Say(why); });
    };
    const auto id = static_cast<int>(stage.stageId);
    const int paid = Daily().PaidSweeps(_type);
    // For a won stage, with a limit of 2 for him and 5 for the highest VIP: at -1 the sweep is
    // free, at 0 and 1 it costs diamonds, at 2 to 4 he is told of VIP, and at 5 the day is over.
    if (Daily().IsPassStage(id)) {
        if (paid < 0) {
            buttons["BT_6_SwapFree"].Show().Click([this, id] { Sweep(kFreeSweep, id); });
        } else if (paid < PaidLimit()) {
            Kit::ShowPrice(buttons["BT_7_SwapDiamond"].Show(), NextSweep(_type), [this, id] { Sweep(kPaidSweep, id); });
        } else if (paid < HighestLimit()) {
            Kit::ShowPrice(refusing("BT_8_SwapCantDiamond", NeedsVip()), NextSweep(_type));
        } else {
            refusing("BT_1_Max", Kit::Words(kNoMoreToday));
        }
        return paid < PaidLimit();
    }
    // The first thing that he lacks decides the button: level, then power, then the stage before.
    if (PlayerLevel::Instance().Level < stage.unlockLevel) {
        refusing("BT_2_Locked", Kit::Words(kOpensAtLevel, stage.unlockLevel))
            .Text(Kit::Words(kLevel, stage.unlockLevel));
    } else if (PlayerUnits::Instance().PlayerHighestPower < stage.needPower) {
        refusing("BT_3_PowerCantBattle", Kit::Words(kNeedsPower, stage.needPower))
            .Text(Kit::Words(kPower, stage.needPower));
    } else if (!Daily().IsPassStage(stage.needStage)) {
        refusing("BT_4_StageCantBattle", Kit::Words(kNeedsStageBefore));
    } else {
        // Difficulty counts from 1 and rows from 0, so difficulty 3 is row 2. The notes are
        // written before the battle loads, because this screen reads them when it opens again.
        buttons["BT_5_Battle"].Show().Click([this, id, row = stage.difficulty - 1, field = stage.challengeStageId] {
            Daily().battleStageId = id;
            Daily().battleTableSelect = Tabs::On(Ui("Stages")).Selected();
            Daily().battleTableIndex = row;
            Util::LoadDailyChallenge(field);
        });
        return true;
    }
    return false;
}

void UI_DailyChallenge::OnOneKeySweepClick()
{
    const int paid = Daily().PaidSweeps(_type);
    if (!Daily().IsHavePassStage(_type)) {
        Kit::Say(Kit::Words(kNothingWon));
    } else if (paid >= PaidLimit()) {
        // At his own limit he is pointed to a higher VIP level, unless he has reached the highest
        // limit too.
        Kit::Say(paid >= HighestLimit() ? Kit::Words(kAllSwept) : NeedsVip());
    } else if (paid < 0) {
        // Free sweeps cost nothing, so no question is asked.
        Sweep(kAllSweeps, 0);
    } else {
        const DailyChallengeManager::Sweeps rest = Daily().CheckOnekeySweep(_type);
        // Keeps the cost that the question names. Whether he can pay is tested when he agrees, not
        // when he is asked.
        const auto sweep = [this, cost = rest.cost] {
            if (Kit::CanPay({ Kit::kDiamonds, cost })) {
                Sweep(kAllSweeps, 0);
            }
        };
        Kit::Ask(Kit::Words(kAskToPay, rest.cost, rest.count), { this, sweep });
    }
}

void UI_DailyChallenge::Sweep(int how, int stageId)
{
    Send([&] { NetManager::RequestDailyChallengeSweep(_type, how, stageId); });
}
