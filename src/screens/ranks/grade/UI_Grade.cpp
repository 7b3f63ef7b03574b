/*
 * Lets the player leaf through the grades and see the rights that belong to each. Redraws go
 * through RefreshAll, which stores the level in _shownLevel and then writes the badges, the
 * progress, the list and the daily box from the player's data and the tables. The arrows step on
 * from _shownLevel, a grade sync returns to the player's own grade, and a change of coins redraws
 * the level in view. _oldGradeLevel keeps the last grade known, so that a rise is announced once.
 */
#include "screens/ranks/grade/UI_Grade.h"

#include "core/events/Player.h"
#include "core/events/Ranks.h"
#include "core/player/PlayerLevel.h"
#include "features/ranks/GradeAwards.h"
#include "features/ranks/GradeRules.h"
#include "screens/room/frames/UnitFrames.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "tables/ranks/GradeRightTables.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

#include <cmath>

namespace {

int TopGrade() { return TableGradeLevel::Instance().MaxLevel(); }
/// Also before the server has told it, and in a table that ends early.
int OwnGrade() { return std::max(std::min(PlayerLevel::Instance().GradeLevel, TopGrade()), 1); }
// The lookup is dereferenced at once, so the level must be one that the table holds.
const DataGradeLevel& GradeLevelRow(int level) { return *TableGradeLevel::Instance()[static_cast<uint32_t>(level)]; }
std::string BadgeOfGrade(int level) { return Format("UI_TeamGrade_{0}", level); }

int StepShown(const DataGradeRight& right)
{
    const int raised = PlayerLevel::Instance().GradeRightLevels.Get(static_cast<int>(right.ID));
    // Rights of earlier grades count as fully raised and those of later grades as untouched; only
    // at the own grade does the stored step matter. At grade 3, a right of grade 2 with four steps
    // gives 4, and one of grade 4 gives 0.
    return right.LevelID < OwnGrade() ? right.MaxLevel() : right.LevelID > OwnGrade() ? 0 : raised;
}

std::string ValueAt(const DataGradeRight& right, int step)
{
    constexpr int kPlainNumber = 1;
    constexpr double kPlaces = 1000; // what a float gathers behind them isn't shown
    const bool plain = right.ParamType == kPlainNumber;
    // Param holds a value for each step, and steps count from 1. The clamp lets step 0 read the
    // first value and a step past the end the last: with five steps, step 6 reads index 4. It
    // needs a right to have at least one step.
    const double value = right.Param.at(static_cast<size_t>(std::clamp(step, 1, right.MaxLevel()) - 1));
    // A share is turned into a percentage before it is rounded to three places: 0.075 becomes 7.5,
    // and the sign is added below.
    const std::string number = ToText(std::round(value * (plain ? 1 : 100) * kPlaces) / kPlaces);
    return plain ? number : number + "%";
}

}

std::string UI_Grade::Describe(const DataGradeRight& right, int step)
{
    return Format(Util::WordsOf(right.RightDes), ValueAt(right, step));
}

void UI_Grade::Initialize()
{
    static constexpr int kHelp = 10056;
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(static_cast<EIntroDes>(kHelp)); });
    // The arrows test no bounds themselves. SetMainIcon hides the left one at grade 1 and the
    // right one at the top, which keeps the level inside the table.
    Ui("BT_Switchleft").Click([this] { RefreshAll(_shownLevel - 1, true); });
    Ui("BT_Switchright").Click([this] { RefreshAll(_shownLevel + 1, true); });
    Ui("FR_Box/SP_Box").Click([this] { DisplayAward(); });
    Ui("BT_Encourage").Click([this] { DisplayEncourageTip(); });
    Ui("FR_GoldenTips")["BT_Award"].Click([this] { GetAward(); });
}

void UI_Grade::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    for (const char* frame : { "FR_GoldenTips", "FR_UpTips", "FR_EncouageTips" }) {
        Ui(frame).Hide();
    }
    RefreshAll(OwnGrade(), true);
    DisplayAward();
    // Set before the listener is added, so the grade the player arrives with counts as known and
    // brings no fanfare.
    _oldGradeLevel = PlayerLevel::Instance().GradeLevel;
    Listen<&UI_Grade::OnSyncGradeInfo>(EID_UserGrade);
    Listen(EID_SyncGradeCoins, { this, [this] { RefreshAll(_shownLevel, false); } }); // also as a new day begins
}

void UI_Grade::OnSyncGradeInfo()
{
    constexpr int kFanfare = 431038;
    // The comparison is made before RefreshAll overwrites _shownLevel. The list returns to its
    // start only if another grade was in view; after raising a right of his own grade the player
    // keeps his place.
    RefreshAll(OwnGrade(), _shownLevel != OwnGrade());
    Ui("FR_GoldenTips").Hide();
    Ui("FR_EncouageTips").Hide();
    const int level = PlayerLevel::Instance().GradeLevel;
    // The new grade is stored in any case, but only a rise opens the frame. A sync that leaves the
    // grade as it was, such as after a raised right, stays quiet.
    if (const int before = std::exchange(_oldGradeLevel, level); before < level) {
        TipFrame::Get<TeamGradeFrame>().Open(before, level, Kit::Words(GradeLevelRow(level).GradeLabel));
        AudioManager::Instance().play(kFanfare);
    }
    EventManager::Instance().SendEvent(EID_UpdateVit);
    EventManager::Instance().SendEvent(EID_GoldStoneFreeUpdate);
}

void UI_Grade::RefreshAll(int gradeLevel, bool reposition)
{
    _shownLevel = gradeLevel;
    SetMainIcon(gradeLevel);
    SetProgress(gradeLevel);
    RefreshList(gradeLevel, reposition);
    RefreshDaily();
}

void UI_Grade::SetMainIcon(int gradeLevel)
{
    const bool hasBelow = gradeLevel > 1;
    const bool hasAbove = gradeLevel < TopGrade();
    const bool ahead = gradeLevel > OwnGrade();
    // The flags count as 0 or 1 in the sum: at grade 1 the hidden badge is given the picture of
    // grade 1 instead of a grade 0, and likewise at the top.
    Ui("SP_Grade_Before").Show(hasBelow).Picture(BadgeOfGrade(gradeLevel - hasBelow));
    Ui("SP_Grade_Now").Picture(BadgeOfGrade(gradeLevel));
    Ui("SP_Grade_After").Show(hasAbove).Picture(BadgeOfGrade(gradeLevel + hasAbove));
    Ui("LB_GradeName").Text(Kit::Words(GradeLevelRow(gradeLevel).GradeLabel));
    // While today's award is untaken, the notice marks the arrow that leads back to the own grade,
    // the only one where the award box is shown: left from a higher grade, right from a lower one.
    Ui("BT_Switchleft").Show(hasBelow)["SP_Notice"].Show(ahead && !GradeAwards::IsDailyAwardTaken());
    Ui("BT_Switchright").Show(hasAbove)["SP_Notice"].Show(gradeLevel < OwnGrade() && !GradeAwards::IsDailyAwardTaken());
    Ui("FR_AwardBox").Show(gradeLevel == OwnGrade());
    Ui("FR_Right/SP_Te").Tint(ahead ? Color { 0, 0, 0 } : Color());
    Ui("FR_Level/LB_None").Show(ahead);
    Ui("FR_Prograss").Show(!ahead);
}

void UI_Grade::SetProgress(int level)
{
    const DataGradeLevel& row = GradeLevelRow(level);
    int done = 0, total = 0;
    for (const DataGradeRight* right : row.MiniRights()) {
        // Steps are added up over all rights of the grade: two rights of five steps, raised to 5
        // and 2, give 7 of 10.
        done += StepShown(*right);
        total += right->MaxLevel();
    }
    Ui("FR_Right/FR_Golden/LB_Num").Text(Util::PetMoneyConvert(row.Gold.at(1)));
    Ui("FR_Right/LB_Right").Text(Util::WordsOf(row.BigRightDes));
    Kit::ShowProgress(Ui("SP_Prograss"), done, total);
    // This goes by the player's own grade, not by the one in view.
    Ui("BT_Encourage").Show(OwnGrade() >= TopGrade());
}

void UI_Grade::RefreshList(int level, bool reposition)
{
    const auto rights = GradeLevelRow(level).MiniRights();
    Kit::Fill(
        Ui("Rights"), rights, [this, last = std::ssize(rights) - 1](View item, const DataGradeRight* right, int i) {
            SetScrollItem(item, *right, i == last);
        });
    if (reposition) {
        Kit::ScrollTo(Ui("Rights"));
    }
}

void UI_Grade::SetScrollItem(View item, const DataGradeRight& right, bool isLast)
{
    static constexpr int kRaiseEarlierOnes = 3317305, kSteps = 3317318; // language texts
    const int step = StepShown(right);
    const bool atTop = step >= right.MaxLevel();
    // A right is locked if its grade is still ahead, or if GradeRules finds it not yet open from
    // the steps raised so far. Of SP_Max, BT_Up and SP_None exactly one is shown.
    const bool locked = right.LevelID > OwnGrade()
        || !GradeRules::IsOpen(TableGradeRight::Instance().Values(), PlayerLevel::Instance().GradeRightLevels, right);
    item["SP_Max"].Show(!locked && atTop);
    item["BT_Up"].Show(!locked && !atTop).Click([this, id = static_cast<int>(right.ID)] { DisplayUpgradePanel(id); });
    item["SP_None"].Show(locked);
    item["SP_MissionBgMask"].Show(locked).Click([] { Kit::Say(Kit::Words(kRaiseEarlierOnes)); });
    item["SP_Arrow"].Show(!isLast && right.LevelID >= OwnGrade());
    item["SP_Funcition"].Picture(right.RightIcon);
    item["LB_Function"].Text(Util::WordsOf(right.RightName));
    item["LB_FunctionLevel"].Text(Kit::Words(kSteps, step, right.MaxLevel()));
    item["LB_FunctionDes"].Text(Describe(right, step + 1)); // what one gets next; at the top what one has
}

void UI_Grade::RefreshDaily()
{
    Ui("SP_BoxOpen").Show(GradeAwards::IsDailyAwardTaken());
    Ui("FR_Box").Show(!GradeAwards::IsDailyAwardTaken());
}
